/*
 * Lays out up to three islands and reuses their nodes. InitContent must run first, since it fills
 * the queue and creates the living island; SetCurrentIslandId then places the nodes, and
 * RefreshView gives them fresh miner data and starts the middle one. A node that leaves the screen
 * goes back to the queue, except the living island, which has a field of its own. Upgrade events
 * reach a node only if they concern the current island and it stands in the middle.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The islands of the mine: one in the middle, its neighbours small at the sides.</summary>
public sealed partial class MinerIslandView : Component
{
    /// <summary>
    /// Three nodes can be on the screen, and a move fetches a fourth before it gives one back.
    /// </summary>
    private const int SpareNodes = 4;

    [Child("Content")] private Node _contentTrans = null!;
    [Child("Content")] private PointerHandle _pointerHandle = null!;
    [Child("IslandNode")] private Template _islandNodePrefab = null!;
    private readonly Queue<MinerIslandNode> _minerIslandNodeQueue = [];

    /// <summary>What is on the screen, from left to right.</summary>
    private readonly List<MinerIslandNode> _actionIslandNodeList = [];
    private MinerIslandNode? _trueIslandNode, _curIslandNode;
    /// <summary>
    /// Keeps the old island during a move and changes together with _curIslandNode at its end.
    /// </summary>
    private int _currentIslandId;
    private MinerData? _minerData;

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.MinerUpgradeStart, OnMinerUpgradeStart),
        (EventNames.MinerUpgradeSucc, OnMinerUpgradeSucc),
        (EventNames.MinerUpgradeFail, OnMinerUpgradeFail),
    ];

    public int CurrentIslandId => _currentIslandId;

    private static int LastIsland => Global.UserData.MaxIsland;

    protected override void Awake()
    {
        float w = Global.CanvasSize.X, h = Global.CanvasSize.Y;
        // Left, middle and right. A canvas of 720 by 1280 gives about (-290, 307), (0, -80) and
        // (290, 160).
        _islandPositionList = [(70 - w / 2, .23958333f * h), (0, -.0625f * h), (w / 2 - 70, .125f * h)];
        _pointerHandle.PointerEventCallback = OnPointer;
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    public void SetMinerData(MinerData data) => _minerData = data;

    public IEnumerator InitContent()
    {
        // Nodes on the screen return to the queue before it is topped up, so opening the mine
        // again creates only what is missing.
        foreach (var node in _actionIslandNodeList)
            PutAway(node);
        _actionIslandNodeList.Clear();
        while (_minerIslandNodeQueue.Count < SpareNodes)
            _minerIslandNodeQueue.Enqueue(CreateNode());
        // The living island outlasts a new InitContent and is not loaded a second time.
        if (_trueIslandNode.IsAlive())
            yield break;
        _trueIslandNode = CreateNode();
        yield return _trueIslandNode.SetTrueIsland(Global.UserData.IslandData);
    }

    private MinerIslandNode CreateNode()
    {
        var node = _islandNodePrefab.Create<MinerIslandNode>(_contentTrans);
        // A waiting node is hidden by its scale and not switched off; whoever places it must set
        // the scale again.
        node.Node.Scale = 0;
        return node;
    }

    /// <summary>The node with the living island is kept apart from the others.</summary>
    private void PutAway(MinerIslandNode node)
    {
        node.Node.Scale = 0;
        if (!node.IsTrueIsland)
            _minerIslandNodeQueue.Enqueue(node);
    }

    private MinerIslandNode GetIslandNode(int islandId)
    {
        int current = Global.UserData.IslandData.IslandId;
        // Dequeue throws on an empty queue, so InitContent has to come before. Until the living
        // island exists, the current id gets an ordinary node.
        var node = islandId == current && _trueIslandNode != null ? _trueIslandNode : _minerIslandNodeQueue.Dequeue();
        // With the player on island 4 and LastIsland 4, island 3 is open, and 5 is the next one.
        node.SetIsland(islandId, islandId < current, islandId > LastIsland);
        // Replaces the data of the island that the node showed before.
        node.SetIslandMinerData(_minerData?.GetIslandMinerData(islandId));
        return node;
    }

    public void SetCurrentIslandId(int id)
    {
        _currentIslandId = id;
        // Only adds to the list. It must be empty on entry, or the indexes that Move relies on
        // would be wrong.
        for (int slot = Left; slot <= Right; slot++)
        {
            // With id 4 the slots ask for islands 3, 4 and 5; with id 1 the left slot asks for 0
            // and stays empty.
            int island = id + slot - Middle;
            // Beside a single island stands the place of the next one.
            if (island < 1 || island > LastIsland && id > 1)
                continue;
            var node = GetIslandNode(island);
            (node.Node.LocalPosition, node.Node.Scale) = (_islandPositionList[slot], s_islandScaleList[slot]);
            _actionIslandNodeList.Add(node);
            if (slot == Middle)
                _curIslandNode = node;
        }
    }

    public void RefreshView()
    {
        // The data goes to the nodes first, because OnMoveToCenter reads it to decide which miners
        // to show.
        foreach (var node in _actionIslandNodeList)
            node.SetIslandMinerData(_minerData?.GetIslandMinerData(node.IslandId));
        _curIslandNode?.OnMoveToCenter();
    }

    /// <summary>
    /// Gives null for another kind of item, for another island and during a move, when
    /// _curIslandNode is null.
    /// </summary>
    private MinerIslandNode? NodeOf(object? item) =>
        item is MinerUpgradeItemData { IslandId: var id } && id == _currentIslandId ? _curIslandNode : null;

    private void OnMinerUpgradeStart(object? item) => NodeOf(item)?.StartPlaySmoke(((MinerUpgradeItemData)item!).Level);
    private void OnMinerUpgradeFail(object? item) => NodeOf(item)?.StopPlaySmoke(((MinerUpgradeItemData)item!).Level);

    private void OnMinerUpgradeSucc(object? item)
    {
        // The manager raises only realValue of the stars. With no node from which a star could
        // fly, the counter has to be released here.
        if (NodeOf(item) is not { } node)
        {
            // Nobody sees the star fly.
            Global.UserData.Star.ResumeValue();
            return;
        }
        int level = ((MinerUpgradeItemData)item!).Level;
        node.StopPlaySmoke(level);
        node.ShowMiner(level);
        // Completeness is read from the miner data, so the new level must be stored there before
        // this event is sent.
        if (_minerData?.GetIslandMinerData(_currentIslandId)?.IsComplete == true)
            node.PlayMinerMaxLevelEffect();
        CoroutineProxy.Start(node.PlayObtainStar(level));
    }
}
