namespace Snoutkin.Client;

/// <summary>What the whole game shares; it stands on the template "Assets/Common/GlobalAssets".</summary>
public sealed class GlobalAssetsPreLoad : Component
{
    public Template? IslandDamageSmoke, CommonMoneyTextPrefab;
    public Template? BottomTipPrefab, PopupTipPrefab, LogoutLoadingPrefab, RewardPreviewDetailTipsPrefab;

    /// <summary>Each has a <see cref="SpriteCache"/>.</summary>
    public Template? RewardAssets, ScoreIconAssets;

    public SpriteAtlas? CommonAtlas, CocosCommon, WheelCommonAtlas, StoreAtlas, AvatarAtlas;
    public SpriteAtlas? IslandEffect, ActivityIconAtlas, ClanIconAtlas, UniveralAtlas;
}
