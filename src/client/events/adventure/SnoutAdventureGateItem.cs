/*
 * Draws one gate of the map and leads through it. SetData sets sprite, name, glow and button by
 * the gate's status and loads the island's picture. A tap on an open gate calls the clouds, then
 * blocks input while the manager loads the island; OnIslandLoaded opens the build window, or only
 * lifts the clouds when nothing came.
 */
namespace Snoutkin.Client;

/// <summary>A gate on the map, with the island that lies behind it.</summary>
public sealed class SnoutAdventureGateItem : Component
{
    private const float CloudDelay = .3f, LongestHold = 20;

    [Child("Island")] private Image _island = null!;
    [Child("Gate")] private Image _icon = null!;
    [Child("Glow")] private Node _glow = null!;
    [Child("Name/Text")] private Text _nameText = null!;
    [Child] private Button _btn = null!;
    [FromTemplate] private List<Sprite> _iconSprites = [];
    private GameAssetRequest? _picture;
    private int _shownId;

    protected override void Awake()
    {
        (_nameText.Content, _icon.Sprite) = ("", _iconSprites[0]);
        _island.Node.SetActive(false);
        _btn.OnClick += OnItemClickHandler;
    }

    /// <summary>
    /// The shown sprite comes from this request, so it is kept as long as the gate lives.
    /// </summary>
    protected override void OnDestroy() => _picture?.Unload();

    public void SetData(SnoutAdventureGateItemData data)
    {
        // The status is the index, so the sprites in the template must stand in the order of the
        // enum.
        _icon.Sprite = _iconSprites[(int)data.Status];
        if (IslandMgr.Instance.islandConfigDict.TryGetValue(data.OrbelleId, out var island))
            _nameText.Content = island.Name;
        bool isOpen = data.Status == SnoutAdventureGateStatus.Unlock;
        _btn.Enabled = isOpen;
        _glow.SetActive(isOpen);
        _island.Look = data.Status == SnoutAdventureGateStatus.Lock ? Look.Far : Look.Normal;
        // The map calls SetData at each refresh; the picture is fetched only when the id has
        // changed.
        if (_shownId == data.OrbelleId)
            return;
        _shownId = data.OrbelleId;
        StartRoutine(IslandThumbs.Load(data.OrbelleId, ShowIsland));
    }

    private void ShowIsland(GameAssetRequest request)
    {
        _picture?.Unload();
        _picture = request;
        _island.Sprite = (Sprite)request.GetAsset(0)!;
        _island.SetNativeSize();
        _island.Node.SetActive(true);
    }

    private void OnItemClickHandler() => ScreenTransitionCloud.ShowCloud(() =>
    {
        // A download may take longer than clouds stay by themselves, but nobody is held for ever.
        bool hasCome = false;
        // This deadline only gives input back after 20 seconds; the load itself goes on.
        double end = GameTime.Now + LongestHold;
        GameStateUtils.DisableInputUntil(() => hasCome || GameTime.Now > end || !this.IsAlive());
        SnoutAdventureMgr.Instance.PreLoadIslandPrefab(SnoutAdventureMgr.Instance.AdventureData!.GetIslandId(), island =>
        {
            hasCome = true;
            OnIslandLoaded(island);
        });
    });

    private void OnIslandLoaded(Template? island)
    {
        // No island, or a gate that was destroyed or hidden during the load: no window opens, and
        // the clouds go at once.
        if (island == null || !this.IsAlive() || !IsActiveAndEnabled)
        {
            ScreenTransitionCloud.HideCloud();
            return;
        }
        // The clouds stay a moment longer, so that the window opened below can appear behind them.
        Utils.DelayCall(static () => ScreenTransitionCloud.HideCloud(), CloudDelay);
        UIManager.Open(WinID.UISnoutAdventureBuildOrbelleView);
    }
}
