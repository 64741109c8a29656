/*
 * Shows one place of the world map as a live island, a thumbnail or the place after the last
 * island. SetData chooses the look, and must come before the avatar is set or a picture is wished
 * for. MapView calls StartLoadThumbIfNeed when the node comes near the screen; until the picture
 * is there, a default image stands in its place. The portrait methods let the player's head leave
 * one node and appear on another.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>What the map knows of one of its islands.</summary>
public sealed class MapIslandData
{
    public int islandId;

    /// <summary>Shown as it stands, not as a small picture.</summary>
    public bool isCurIsland;

    /// <summary>The player has left it behind.</summary>
    public bool isOpened;

    /// <summary>The place after the last island.</summary>
    public bool isFinal;
}

/// <summary>An island on the world map.</summary>
public sealed class MapIslandNode : Component
{
    private const float AvatarHeight = 108, LiveAvatarHeight = 96, LiveScale = .35f;

    [Child("Default")] private Node _default = null!;
    [Child("NextIsland")] private Node _nextIsland = null!;
    [Child("Thumb")] private Image _thumb = null!;
    [Child("AvatarContainer")] private Node _avatarContainer = null!;
    [Child("AvatarContainer/Portrait")] private Node _portrait = null!;
    [Child("AvatarContainer/Portrait/Avatar")] private PlayerAvatar _avatar = null!;
    private MapIslandData? _mapIslandData;
    private Node? _trueIslandGo;
    private Routine? _loadThumCoroutine;
    /// <summary>
    /// Handed over by IslandThumbs.Load, so this node owns it and unloads it in OnDestroy.
    /// </summary>
    private GameAssetRequest? _request;

    /// <summary>Set with the first wish for the picture; there is no second one.</summary>
    public bool IsStartLoadThumb { get; private set; }

    protected override void Awake()
    {
        // The portrait is hidden by its scale alone; SetAvatar and PlayShowAvatar make it visible.
        _portrait.Scale = 0;
        _thumb.Node.SetActive(false);
        _default.SetActive(false);
        _nextIsland.SetActive(false);
    }

    protected override void OnEnable()
    {
        // Builds the live island anew from the present data. The first build comes from SetData,
        // so a node without a live island does nothing here.
        if (_trueIslandGo.IsAlive())
            SetTrueIsland();
    }

    protected override void OnDestroy()
    {
        // The load was started through CoroutineProxy and not on this component, so it is stopped
        // by hand.
        _loadThumCoroutine?.Stop();
        _request?.Unload();
    }

    public void SetData(MapIslandData data)
    {
        _mapIslandData = data;
        _nextIsland.SetActive(data.isFinal);
        // The current island shows neither this image nor the final place, since its live view
        // takes their room.
        _default.SetActive(data is { isFinal: false, isCurIsland: false });
        _thumb.Node.SetActive(false);
        SetThumbMaterial(data.isOpened ? Look.Normal : Look.Far);
        if (data.isCurIsland)
            SetTrueIsland();
        else
            _trueIslandGo?.SetActive(false);
    }

    /// <summary>
    /// Both images get the look, so it does not change when the thumbnail takes over from the
    /// default image.
    /// </summary>
    public void SetThumbMaterial(Look look)
    {
        _thumb.Look = look;
        _default.Get<Image>()!.Look = look;
    }

    private void SetTrueIsland()
    {
        _trueIslandGo?.Destroy();
        // While the new island loads the field stays null, so an OnEnable in that time starts no
        // second build.
        _trueIslandGo = null;
        StartRoutine(CreateTrueIsland(Global.UserData.IslandData));
    }

    public IEnumerator CreateTrueIsland(IslandData islandData)
    {
        var loader = new IslandAssetHelper(islandData.IslandId);
        yield return loader.LoadIslandPrefab(null);
        if (IslandView.CreateIsland(loader, islandData, Node) is not { } island)
            yield break;
        _trueIslandGo = island.Node;
        (_trueIslandGo.Scale, _trueIslandGo.SiblingIndex) = (LiveScale, 0);
    }

    public void StartLoadThumbIfNeed()
    {
        // The current island and the final place return before the flag is set, so MapView asks
        // them again at each check and nothing is loaded.
        if (IsStartLoadThumb || _mapIslandData is not { isFinal: false, isCurIsland: false } data)
            return;
        IsStartLoadThumb = true;
        _loadThumCoroutine = CoroutineProxy.Start(LoadIslandThumb(data.islandId));
    }

    public IEnumerator LoadIslandThumb(int islandId) => IslandThumbs.Load(islandId, request =>
    {
        _request = request;
        OnLoadAssetResult((Sprite)request.GetAsset(0)!);
    });

    private void OnLoadAssetResult(Sprite picture)
    {
        // SetData may have made this the current island while the picture was loading; the live
        // view then stays.
        if (_mapIslandData?.isCurIsland == true)
            return;
        _default.SetActive(false);
        _thumb.Node.SetActive(true);
        _thumb.Sprite = picture;
        _thumb.SetNativeSize();
    }

    /// <summary>
    /// Scale 1 shows the head at once, and 0 only prepares it for PlayShowAvatar. The head stands
    /// at 96 over a live island and at 108 over a picture.
    /// </summary>
    public void SetAvatar(PlayerBaseData player, float scale)
    {
        _avatar.SetPlayerData(player);
        _avatarContainer.LocalPosition = new Vec2(0, _mapIslandData?.isCurIsland == true ? LiveAvatarHeight : AvatarHeight);
        _portrait.Scale = scale;
    }

    public IEnumerator PlayHideAvatar()
    {
        _avatarContainer.LocalMoveTo(Vec2.Zero, .3f, Ease.InSine);
        // Move and scaling take the same .3 seconds, so waiting for one covers both.
        yield return _portrait.ScaleTo(0, .3f, Ease.InSine);
    }

    public IEnumerator PlayShowAvatar()
    {
        _avatarContainer.LocalPosition = new Vec2(0, AvatarHeight);
        yield return _portrait.ScaleTo(1, .3f, Ease.OutSine);
    }
}
