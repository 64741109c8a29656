/*
 * Shows one island as a placeholder, a loaded thumbnail or the living island. The view uses nodes
 * again for other islands, so SetIsland stops a running load before it starts the next, and a new
 * thumbnail replaces and unloads the old one. SetTrueIsland binds a node to the living island for
 * good; from then on SetIsland leaves it alone. The miner data comes separately and must be set
 * before the node moves to the centre.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>One island of the mine, with room for five miners.</summary>
public sealed partial class MinerIslandNode : Component
{
    private const int EffectOrder = 201;

    [Child("Default")] private Node _defaultGo = null!;
    [Child("Next")] private Node _nextGo = null!;
    [Child("Thumb")] private Image _thumbImage = null!;
    [Child("TrueIsland")] private Node _trueIsland = null!;
    [Child("Lock")] private Node _lockGo = null!;
    private IslandMinerData? _islandMinerData;
    /// <summary>
    /// Owned by this node: unloaded when another thumbnail takes its place or when the node is
    /// destroyed.
    /// </summary>
    private GameAssetRequest? _thumbRequest;
    private Routine? _thumbLoad;
    private int _islandId;
    private bool _isOpened;

    public int IslandId => _islandId;

    /// <summary>It shows the island where the player is, as it stands.</summary>
    public bool IsTrueIsland { get; private set; }
    public IslandView? IslandView { get; private set; }

    protected override void Awake()
    {
        _nextGo.SetActive(false);
        _lockGo.SetActive(false);
        _thumbImage.Node.SetActive(false);
        FindMiners();
    }

    protected override void OnDestroy() => _thumbRequest?.Unload();

    public void SetIsland(int islandId, bool isOpened, bool isNext)
    {
        // The view calls this for the living island too, and with isOpened false. Without this way
        // out it would get a lock and a thumbnail on top.
        if (IsTrueIsland)
            return;
        (_islandId, _isOpened) = (islandId, isOpened);
        _nextGo.SetActive(isNext);
        _lockGo.SetActive(!isOpened && !isNext);
        // A node from the queue may still be loading its former island, whose picture would
        // otherwise appear here late.
        _thumbLoad?.Stop();
        if (!isNext)
            _thumbLoad = StartRoutine(LoadThumbAsset());
    }

    public IEnumerator LoadThumbAsset() => IslandThumbs.Load(_islandId, request =>
    {
        _thumbRequest?.Unload();
        _thumbRequest = request;
        _defaultGo.SetActive(false);
        _thumbImage.Node.SetActive(true);
        _thumbImage.Sprite = (Sprite)request.GetAsset(0)!;
        _thumbImage.SetNativeSize();
        _thumbImage.Look = _isOpened ? Look.Normal : Look.Far;
    });

    public IEnumerator SetTrueIsland(IslandData islandData)
    {
        (IsTrueIsland, _islandId, _isOpened) = (true, islandData.IslandId, true);
        _defaultGo.SetActive(false);
        // The node already counts as the true island while the prefab loads; IslandView stays null
        // until that is done.
        yield return CreateIslandView(islandData);
    }

    public IEnumerator CreateIslandView(IslandData islandData)
    {
        var loader = new IslandAssetHelper(islandData.IslandId);
        yield return loader.LoadIslandPrefab(null);
        IslandView = IslandView.CreateIsland(loader, islandData, _trueIsland);
    }

    public void SetIslandMinerData(IslandMinerData? data) => _islandMinerData = data;

    /// <summary>Shines behind the island, which stands above the darkened screen meanwhile.</summary>
    public void PlayMinerMaxLevelEffect()
    {
        // The extra canvas lifts the island for as long as the effect needs it; the callback given
        // to the window takes it off again.
        var canvas = Node.Add(new Canvas { OverrideSorting = true, SortingOrder = EffectOrder });
        UIManager.Open(WinID.MinerMaxLevelEffect, Node.Position, _ => canvas.Remove());
    }

    public IEnumerator PlayObtainStar(int level) => StarFlight.Play(Mark(level), Vec2.Zero, scale: .7f, restSeconds: 1.5f);
}
