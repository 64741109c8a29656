namespace Snoutkin.Client;

/// <summary>
/// The pictures and templates that many features share. They are loaded in batches, once for the whole run, and stay.
/// Grey pictures and round heads need nothing from here: graphics and masks can do that themselves.
/// </summary>
public sealed partial class GlobalAssets
{
    /// <summary>Every atlas has it, for pictures that are missing.</summary>
    private const string FallbackSprite = "sys_clan_icon_1";

    private Node? _container;

    public CurveRecord? curves { get; private set; }
    public Template? LoadingPrefab { get; private set; }
    public Template? CommonLoadingPrefab { get; private set; }

    public Template? CGPanelPrefab { get; private set; }
    public PetCommonAssets? PetCommonRes { get; private set; }

    public Template? IslandDamageSmoke { get; private set; }
    public Template? CommonMoneyTextPrefab { get; private set; }
    public Template? BottomTipPrefab { get; private set; }
    public Template? PopupTipPrefab { get; private set; }
    public Template? LogoutLoadingPrefab { get; private set; }
    public Template? RewardPreviewDetailTipsPrefab { get; private set; }

    public SpriteAtlas? CommonAtlas { get; private set; }
    public SpriteAtlas? CocosCommon { get; private set; }
    public SpriteAtlas? StoreAtlas { get; private set; }
    public SpriteAtlas? WheelCommonAtlas { get; private set; }
    public SpriteAtlas? AvatarAtlas { get; private set; }
    public SpriteAtlas? IslandEffect { get; private set; }
    public SpriteAtlas? ActivityIconAtlas { get; private set; }
    public SpriteAtlas? ClanIconAtlas { get; private set; }
    public SpriteAtlas? UniveralAtlas { get; private set; }

    public SpriteCache? RewardAssets { get; private set; }
    public SpriteCache? ScoreIconAssets { get; private set; }
    public ObjectCache? FunctionCardAssets { get; private set; }

    /// <summary>Holds the copies that were made of shared templates.</summary>
    public Node Container => _container.IsAlive() ? _container : _container = new Node(nameof(GlobalAssets), Stage.Root);

    public static Sprite? GetSprite(SpriteAtlas? atlas, string spriteName) => atlas?.Get(spriteName) ?? atlas?.Get(FallbackSprite);

    public Sprite? GetWheelCommonSprite(string name) => GetSprite(WheelCommonAtlas, name);
    public Sprite? GetAvatarOrPicFrameSprite(string name) => GetSprite(AvatarAtlas, name);
    public Sprite? GetActivityIsonSprite(string name) => GetSprite(ActivityIconAtlas, name);
}
