/*
 * Builds and holds the visible part of the mine, as pooled blocks kept by row in _blockDict.
 * CreateMap takes the manager's data, works out from the cells what is open and lit, sets the
 * first visible row and only then creates blocks. The other parts of the class aim, dig and slide
 * on this shared state, and rows that leave the view are recycled. What is open and lit is derived
 * from the cells, so it is rebuilt with each CreateMap.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The mine itself: seven rows of a deep shaft, into which the player drags tools. It moves down as the player digs.</summary>
public sealed partial class CoinMinerMap : Component
{
    private const string logTag = "[CoinMinerMap]";
    private const int MostIdleBlocks = 49;
    private const float Cell = 100;

    /// <summary>Rows from the upper edge of what is seen down to the one that the deepest hollow may reach.</summary>
    private const int DeepestSeen = CoinMinerMapData.MaxRow - 2;

    [Child("Mine")] private Node _window = null!;
    [Child("Mine/Root")] private Node _rootTrans = null!;
    [Child("Mine/Root/Blocks")] private Node _blockContainer = null!;
    [Child("Mine/Root/Wall")] private Node _bgTrans = null!;
    [Child("Mine/Root/LuckyBox")] private Node _finalRewardGo = null!;
    [Child("Mine/Block")] private Template _blockTemplate = null!;
    [Child("Moving")] private Node _movingPropGo = null!;
    [Child("Moving")] private Image _movingPropImg = null!;
    [Child("Depth/RowIndex")] private CoinMinerRowIndex _rowIndex = null!;

    /// <summary>
    /// Hollows whose neighbours LightNear has yet to look at; it runs until the queue is empty.
    /// </summary>
    private readonly Queue<CoinMiner.Point> _checkPos = [];
    /// <summary>
    /// Keyed by row, with the list index as the column. It holds drawn rows, so a missing key means
    /// there is no block to show.
    /// </summary>
    private readonly Dictionary<int, List<CoinMinerBlock>> _blockDict = [];
    /// <summary>
    /// The highlighted blocks, which are also the targets of the next dig; their order decides the
    /// order of the request.
    /// </summary>
    private List<CoinMinerBlock> _focusList = [];
    private List<CoinMinerPropBtn> _propBtns = [];
    private ObjectPool _itemPool = null!;
    /// <summary>
    /// An empty stand-by until CreateMap takes over the manager's object; from then on changes made
    /// here are changes to the manager's data.
    /// </summary>
    private CoinMinerData _minerData = new();
    /// <summary>
    /// Where collected rewards fly to. While it is null they are not animated.
    /// </summary>
    private Node? _exchangeBtnTransform;

    /// <summary>The deepest row that anything open has reached in this round.</summary>
    private int _openMaxRow;

    private CoinMinerMapData Map => _minerData.mapData;

    protected override void Awake()
    {
        _finalRewardGo.SetActive(false);
        _movingPropGo.SetActive(false);
        // Blocks do not return by themselves: RecycleBlock has to hand them back.
        _itemPool = new ObjectPool(_blockTemplate, MostIdleBlocks, autoRecycle: false);
        _propBtns = Node.GetAllInChildren<CoinMinerPropBtn>();
        foreach (var button in _propBtns)
            button.Init(OnPropBtnHandle);
    }

    protected override void OnDisable()
    {
        // Recycling goes first, because it finds its rows through _blockDict, which ClearBlocks
        // empties. The blocks still in the container are then destroyed.
        RecycleBlock();
        ClearBlocks();
    }

    protected override void OnDestroy() => _itemPool.Destroy();

    private void ClearBlocks()
    {
        _focusList.Clear();
        _blockDict.Clear();
        _blockContainer.DestroyChildren();
    }

    public void SetExchangeBtnTransform(Node transform) => _exchangeBtnTransform = transform;

    /// <summary>
    /// Gives null for a row that is not drawn and for a column outside it, so callers may pass
    /// neighbours unchecked.
    /// </summary>
    private CoinMinerBlock? BlockAt(CoinMiner.Point p) => _blockDict.GetValueOrDefault(p.y)?.ElementAtOrDefault(p.x);

    /// <summary>Builds what is seen of the present round's mine, and finds out how far it is open.</summary>
    public void CreateMap(List<int> _)
    {
        // The list passed in is ignored; the cells come from the manager.
        _minerData = CoinMinerMgr.Instance.Data;
        if (Map.maps.Count == 0)
            return;
        // Old blocks and derived lists go before the spread. LightNear then finds no blocks and
        // just fills the lists, and UpdateLightStatus draws the light once the cells exist.
        ClearBlocks();
        _checkPos.Clear();
        _minerData.openPosList.Clear();
        _minerData.lightPosList.Clear();
        OpenFirstRow();
        LightNear();
        CountOpenMaxRow();
        // A mine that is open further down than its start row allows is moved at once, without a
        // slide. With startRow 2 and row 9 open, 9 - 9 + 2 = 2 makes the first row 4.
        int addLine = Math.Max(0, GetAddLine());
        Map.startRow += addLine;
        Debug.Log($"{logTag} CreateMap  addLine: {addLine}, startRow: {Map.startRow}, mapMaxRow: {Map.mapMaxRow}, mapMaxCol: {Map.mapMaxCol}");
        CreateCells(Map.startRow, Math.Min(Map.mapMaxRow, Map.ShowMapMaxRow));
        _rootTrans.AnchoredPosition = (0, RestHeight);
        _bgTrans.AnchoredPosition = (_bgTrans.AnchoredPosition.X, -RestHeight);
        _rowIndex.Node.SetActive(true);
        _rowIndex.Refresh(RowsBelow);
        UpdateLightStatus();
        GetGuideBlock();
        foreach (var button in _propBtns)
            button.InitAdView();
        // A lucky box that already lies open is claimed when the mine is built.
        OnFinalRewardHandle();
    }

    /// <summary>
    /// Brings the first visible row to the top: with startRow 3 the root rests at 800, which puts
    /// row 3, anchored at -200, at 600 and row 9 at 0.
    /// </summary>
    private float RestHeight => Cell * (Map.startRow + DeepestSeen);
    /// <summary>
    /// With 50 rows and startRow 3, 50 - 10 = 40 rows are still out of sight.
    /// </summary>
    private int RowsBelow => Map.mapMaxRow - Map.ShowMapMaxRow;

    private void OpenFirstRow()
    {
        for (int x = 0; x < Map.mapMaxCol; x++)
        {
            var cell = new CoinMiner.Point(x, Map.startRow);
            // The light enters through the hollows of the first row, from where LightNear carries
            // on.
            if (Map.CheckPosIsEmpty(cell))
                _checkPos.Enqueue(cell);
            // At the surface the whole row is lit, hollow above it or not, so there is something
            // to dig at the start.
            if (Map.startRow == 0)
                _minerData.lightPosList.Add(cell);
        }
    }

    private void CreateCells(int first, int end)
    {
        // The end row is left out, which lets Move continue at the old ShowMapMaxRow without
        // drawing a row twice.
        for (int y = first; y < end; y++)
        {
            var row = _blockDict[y] = [];
            for (int x = 0; x < Map.mapMaxCol; x++)
                row.Add(CreateBlock(new CoinMiner.Point(x, y)));
        }
        InitFinalRewardView(first, end);
    }

    private CoinMinerBlock CreateBlock(CoinMiner.Point cell)
    {
        var node = _itemPool.Retrive();
        node.SetParent(_blockContainer);
        // Rows go downwards from 100: cell (2,3) lies at (200, -200). CellAt reverses this, so the
        // two must change together.
        node.AnchoredPosition = (Cell * cell.x, Cell - Cell * cell.y);
        var block = node.Get<CoinMinerBlock>()!;
        // A block from the pool may have served another cell, so its state is reset before the new
        // cell is set.
        block.ResetData();
        block.SetData(cell);
        return block;
    }

    /// <summary>What has scrolled out at the top goes back to the pool.</summary>
    private void RecycleBlock()
    {
        // Goes by startRow, so that must be raised first. Rows handed back earlier are no longer
        // in the dictionary and are skipped.
        for (int y = Map.startRow - 1; y >= 0; y--)
        {
            if (!_blockDict.Remove(y, out var row))
                continue;
            foreach (var block in row.Where(static block => block.IsAlive()))
            {
                block.ResetData();
                _itemPool.Recycle(block.Node);
            }
        }
    }

    private void InitFinalRewardView(int first, int end)
    {
        int row = GetFinalRewardRow(first, end);
        if (row == -1)
            return;
        LuckyBoxRewardPanel.PreloadLuckBox(MineBox);
        _finalRewardGo.SetActive(true);
        // In a mine of 50 rows, a box found in row 48 is placed at -4700, level with that row's
        // blocks; in other rows it is placed one cell lower.
        float y = row + 2 == Map.mapMaxRow ? Cell * (1 - row) : -Cell * row;
        _finalRewardGo.AnchoredPosition = (_finalRewardGo.AnchoredPosition.X, y);
    }

    public int GetFinalRewardRow(int first, int end)
    {
        // Searches upwards, so of several rows with the box the lowest is returned, and -1 if
        // there is none. The rows must lie in the map.
        for (int y = end - 1; y >= first; y--)
            for (int x = 0; x < Map.mapMaxCol; x++)
                if (Map.CheckPosIsFinalReward(new CoinMiner.Point(x, y)))
                    return y;
        return -1;
    }

    /// <summary>The first dig is shown on ice that lies away from the edges.</summary>
    private void GetGuideBlock()
    {
        if (!_minerData.NewGuild)
            return;
        // Columns 1 to 4 are tried from the left, and the first ice with a block becomes the
        // target. Without any, no target is set.
        for (int x = 1; x < Map.mapMaxCol - 1; x++)
        {
            var cell = new CoinMiner.Point(x, 0);
            if (!Map.CheckPosIsIce(cell) || BlockAt(cell) is not { } block)
                continue;
            GuideMgr.Instance.SetTarget(GuideTargetID.CoinMinerBlock, block.Node, GuideTargetType.UI);
            return;
        }
    }

    private static string PrintPointList(List<CoinMiner.Point> points) =>
        string.Concat(points.Select(static p => string.Create(CultureInfo.InvariantCulture, $"(row:{p.y},col:{p.x}),")));
}
