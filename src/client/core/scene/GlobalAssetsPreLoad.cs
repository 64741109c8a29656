namespace Snoutkin.Client;

/// <summary>What the whole game shares; it stands on the template "Assets/Common/GlobalAssets".</summary>
public sealed class GlobalAssetsPreLoad : Component
{
    [Child("IslandDamageSmoke", Optional = true)] public Template? IslandDamageSmoke;
    [Child("RewardAssets")] public Template RewardAssets = null!;
    [Child("CommonMoneyText", Optional = true)] public Template? CommonMoneyTextPrefab;
    [Child("BottomTip")] public Template BottomTipPrefab = null!;
    [Child("PopupTip")] public Template PopupTipPrefab = null!;
    [Child("LogoutLoading")] public Template LogoutLoadingPrefab = null!;
    [Child("RewardPreviewDetailTips", Optional = true)] public Template? RewardPreviewDetailTipsPrefab;
    [Child("ScoreIconAssets")] public Template ScoreIconAssets = null!;

    public SpriteAtlas? CommonAtlas, CocosCommon, WheelCommonAtlas, StoreAtlas, AvatarAtlas;
    public SpriteAtlas? IslandEffect, ActivityIconAtlas, ClanIconAtlas, UniveralAtlas;
}
