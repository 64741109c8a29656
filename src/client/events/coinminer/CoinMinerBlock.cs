/*
 * Draws one cell of the map and keeps what it shows. SetData reads the value at a point, then
 * picks the crack, sprite, edges, find and tint, and can be called again to redraw the cell after
 * a dig. Cracks, snow and light are kept in the manager's data by position, not in the block, so a
 * block can be reset and given another point without changing how the mine looks. CheckIsLight
 * decides both whether the find is shown and how the cell is tinted.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One cell of the mine: ice, rock, something frozen in ice, or nothing.</summary>
public sealed partial class CoinMinerBlock : Component
{
    private const string Ice = "Ice", Rock = "Rock";
    /// <summary>
    /// Limits for the crack roll: .95 gives 2, .6 gives 1 and .3 gives 0, so about 10, 50 and 40
    /// percent of the ice.
    /// </summary>
    private const float CrackedMost = .9f, Cracked = .4f;

    /// <summary>Where no light falls.</summary>
    private static readonly Color colorGray = new(.7f, .7f, .7f, 1);

    [Child("Barrier")] private Image _barrier = null!;
    [Child("Barrier/Top")] private Image _topEdge = null!;
    [Child("Barrier/Bottom")] private Image _bottomEdge = null!;
    [Child("Barrier/Left")] private Image _leftEdge = null!;
    [Child("Barrier/Right")] private Image _rightEdge = null!;
    [Child("Find")] private RewardPreviewItem _rewardItem = null!;
    [Child("Focus")] private Node _focusGo = null!;
    [Child("Effect")] private Node _effectGo = null!;
    [Child] private SpriteCache _spriteCache = null!;

    private List<Graphic> _graphics = [];
    private CoinMiner.ItemEnum _data;
    private int _barrierIdx;
    /// <summary>
    /// Filled by SetCover from coverDict; false as long as nothing has been rolled for this
    /// position.
    /// </summary>
    private bool hadCover;

    public CoinMiner.Point pos { get; private set; }

    /// <summary>What is frozen in it, known as soon as light falls on it.</summary>
    public RewardItemData? RewardItem { get; private set; }

    private static CoinMinerData Mine => CoinMinerMgr.Instance.Data;
    private static CoinMinerMapData _mapData => Mine.mapData;

    protected override void Awake()
    {
        // Gathered once; SetEnableColor tints only the graphics found here.
        _graphics = Node.GetAllInChildren<Graphic>();
        _effectGo.SetActive(false);
        SetFocusStatus(false);
    }

    /// <summary>
    /// Without this the dig effect would still be switched on when the block is next enabled.
    /// </summary>
    protected override void OnDisable() => _effectGo.SetActive(false);

    public void SetData(CoinMiner.Point point)
    {
        pos = point;
        // The order matters from here: the crack roll reads pos, SetBarrier reads _data and the
        // crack index, and SetEnableColor looks at the RewardItem that SetBarrier may just have
        // made.
        _data = (CoinMiner.ItemEnum)_mapData.GetPosValue(point);
        SetFocusStatus(false);
        RandomBarrierIdx();
        SetBarrier();
        SetEnableColor();
    }

    public void SetFocusStatus(bool show) => _focusGo.SetActive(show);
    public void SetRewardNum(RewardItemData item) => RewardItem = item;

    public void PlayDigAnim()
    {
        // Off and on again, so that a second dig restarts an effect that is still active.
        _effectGo.SetActive(false);
        _effectGo.SetActive(true);
        AudioPlayer.Instance.PlayWithoutCover(AudioNames.CoinMinerCrash);
    }

    /// <summary>As it lies in the pool.</summary>
    public void ResetData()
    {
        (pos, _data, _barrierIdx, hadCover, RewardItem) = (default, CoinMiner.ItemEnum.Reward, 0, false, null);
        foreach (var edge in (ReadOnlySpan<Image>)[_topEdge, _bottomEdge, _leftEdge, _rightEdge])
            edge.Sprite = null;
        SetFocusStatus(false);
        _rewardItem.Node.SetActive(false);
    }

    /// <summary>Some ice is cracked more than other, and stays so for the round.</summary>
    private void RandomBarrierIdx()
    {
        int index = _mapData.GetPointIndex(pos);
        // A cell rolled before keeps its crack, whichever block draws it now.
        if (_mapData.barrierIdxDict.TryGetValue(index, out int known))
        {
            _barrierIdx = known;
            return;
        }
        if (!_mapData.CheckPosIsIce(pos))
            return;
        float chance = Random.Shared.NextSingle();
        _mapData.barrierIdxDict[index] = _barrierIdx = chance > CrackedMost ? 2 : chance > Cracked ? 1 : 0;
    }

    private void SetBarrier()
    {
        // Both are hidden first, so an empty or reward cell needs no more work and nothing of an
        // earlier cell stays visible.
        _barrier.Node.SetActive(false);
        _rewardItem.Node.SetActive(false);
        switch (_data)
        {
            case CoinMiner.ItemEnum.Empty or CoinMiner.ItemEnum.Reward:
                break;
            case CoinMiner.ItemEnum.Rock:
                ShowBarrier(Rock, Rock);
                break;
            // Values from IceCoin up are ice with a find on top: IceEnergy, for example, looks up
            // the row with ID 5 and is then drawn with the same ice sprite as a plain cell.
            default:
                if (_data != CoinMiner.ItemEnum.Ice)
                    SetReward(GetPropertyName((int)_data));
                ShowBarrier(Ice + _barrierIdx.ToString(CultureInfo.InvariantCulture), Ice);
                break;
        }
    }

    private void ShowBarrier(string sprite, string prefix)
    {
        _barrier.Sprite = _spriteCache.Get(sprite);
        _barrier.Node.SetActive(true);
        SetBlockEdge(prefix);
    }

    private void SetReward(string propertyName)
    {
        if (!CheckIsLight() || propertyName.Length == 0)
            return;
        // Must come before the early return below, because SetBarrier has just hidden the node
        // even if the find is unchanged.
        _rewardItem.Node.SetActive(true);
        // Lit cells are drawn anew after every dig; the find stays the same.
        if (RewardItem?.PropertyName == propertyName)
            return;
        RewardItem = new RewardItemData(propertyName, 1, 1);
        _rewardItem.SetItem(RewardItem);
    }

    private void SetEnableColor()
    {
        // For a top-row cell other than rock this call also enters it in the lit list.
        bool isLight = CheckIsLight();
        foreach (var graphic in _graphics)
            graphic.Color = isLight ? Color.White : colorGray;
        // Empty cells, plain ice and rock are left out; SetBarrier has already hidden their find.
        if (_data > CoinMiner.ItemEnum.Rock)
            _rewardItem.Node.SetActive(isLight && RewardItem != null);
    }

    /// <summary>
    /// Answers whether the cell is lit, and changes shared state on the way: a top-row cell adds
    /// itself to lightPosList.
    /// </summary>
    public bool CheckIsLight()
    {
        // Rock is never greyed. It is not put in the list here, so IsLit, which reads only the
        // list, can still answer false for it.
        if (_data == CoinMiner.ItemEnum.Rock)
            return true;
        // The check before adding keeps the position from being listed twice when the cell is
        // redrawn.
        if (pos.y == 0 && !Mine.lightPosList.Contains(pos))
            Mine.lightPosList.Add(pos);
        return Mine.lightPosList.Contains(pos);
    }

    /// <summary>
    /// Looks the cell value up as a row ID; without the table or a matching row the answer is
    /// "unknow".
    /// </summary>
    public static string GetPropertyName(int id) =>
        CoinMinerMgr.Instance.cellConfigAry?.Ary.FirstOrDefault(row => row.ID == id) is { } row ? PropertyNames.GetPropertyName(row.PropID) : "unknow";
}
