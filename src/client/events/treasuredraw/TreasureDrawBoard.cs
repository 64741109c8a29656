/*
 * Turns the server's answers into the objects that the board's views read. ParseInfo in
 * TreasureDrawActData builds cells, rings, collections and products, and later changes only mark a
 * cell, spend or renew a ring's turns, or update a collection. TreasureDrawExploreResult is
 * separate: it carries the rewards of one exploration from TreasureDrawMgr to the window.
 */
namespace Snoutkin.Client;

/// <summary>A ring of the board; larger values lie further inside.</summary>
public enum TreasureDrawRoundType { Outer = 1, Inner = 2, Center = 3, Max = 4 }

/// <summary>
/// Views keep a reference to this object, so SetExplored reaches them without a new assignment;
/// they still have to redraw. Only the first reward of the cell is used.
/// </summary>
public sealed class TreasureDrawCellInfo(TreasureDrawGridItem cell)
{
    public int Id { get; } = cell.ID;
    public TreasureDrawRoundType RoundType { get; } = (TreasureDrawRoundType)cell.RingType;
    public bool IsExplored { get; private set; } = cell.IsExplored;

    /// <summary>A gate to the next ring inside.</summary>
    public bool IsEntry { get; } = cell.IsEntry;
    public RewardItemData? Reward { get; } = cell.Rewards.Count > 0 ? new RewardItemData(cell.Rewards[0]) : null;

    public void SetExplored() => IsExplored = true;
}

/// <summary>
/// Turns and time are two independent limits, and the ring is usable only while both allow it.
/// LeftSecond follows the server clock and needs no ticking; it goes below zero once the end has
/// passed.
/// </summary>
public sealed class TreasureDrawRoundInfo(TreasureDrawRingInfo ring)
{
    /// <summary>For each time that a gate opens the ring; 0 for no limit.</summary>
    private readonly int _limitTimes = ring.TimesLimit, _limitSecond = ring.MinutesLimit * 60;

    public TreasureDrawRoundType Type { get; } = (TreasureDrawRoundType)ring.Type;
    public long CostCurrencyCount { get; } = ring.NeedBell;
    public int LeftTimes { get; private set; } = ring.TimesLeft;

    /// <summary>Server time in seconds.</summary>
    public long EndTimestamp { get; private set; } = Now + ring.SecondsLeft;

    private static long Now => ActivityData.ServerSeconds;
    public long LeftSecond => EndTimestamp - Now;
    public bool HasTimeLimit => _limitSecond > 0;

    /// <summary>
    /// With a limit of 3 turns and 0 left this is false, however much time remains. With both
    /// limits 0 it is true, whatever the remaining values say.
    /// </summary>
    public bool IsEffective() => (_limitTimes <= 0 || LeftTimes >= 1) && (_limitSecond <= 0 || LeftSecond >= 1);

    /// <summary>
    /// A negative number gives turns back: with 2 left, -1 makes 3. Rings without a limit keep
    /// their value.
    /// </summary>
    public void CostTimes(int times)
    {
        if (_limitTimes > 0)
            LeftTimes -= times;
    }

    /// <summary>
    /// Restarts both limits in full instead of adding to the rest: a limit of 2 minutes ends 120
    /// seconds from now.
    /// </summary>
    public void OnEnter() => (LeftTimes, EndTimestamp) = (_limitTimes, Now + _limitSecond);
}

public sealed class TreasureDrawCollectionInfo(string propertyType, TreasureDrawExchangeItem exchange, long ownCount)
{
    public string PropertyType { get; } = propertyType;
    public long NeedCount { get; } = exchange.NeedNum;
    public long OwnCount { get; private set; } = ownCount;
    public RewardItemData? Reward { get; } = exchange.Rewards.Count > 0 ? new RewardItemData(exchange.Rewards[0]) : null;

    /// <summary>The prize for the whole collection has been paid.</summary>
    public bool HasExchanged { get; private set; } = exchange.IsExchanged;

    public void SetOwnCount(long count) => OwnCount = count;
    /// <summary>
    /// Leaves OwnCount as it is, so readers must check HasExchanged first.
    /// </summary>
    public void SetHasExchanged() => HasExchanged = true;
}

public sealed class TreasureDrawProductInfo : ActivityQuickBuyProductInfo
{
    public TreasureDrawProductInfo(TreasureDrawPackInfo pack) : base(pack.PID, pack.CurTimes, pack.TimesLimit) => ReportModule = ReportModule2.TreasureDraw;
}

/// <summary>What one exploration has brought.</summary>
public sealed class TreasureDrawExploreResult(TreasureDrawExploreRsp rsp)
{
    public int TargetCellId { get; } = rsp.GridID;
    public RewardDisplayInfo? CellReward { get; } = Of(rsp.GridReward);

    /// <summary>The board is used up, and the server has dealt a new one.</summary>
    public bool NeedRefresh { get; } = rsp.NeedRefresh;
    public RewardDisplayInfo? CollectionTrophyReward { get; } = Of(rsp.TrophyExchangeReward);
    public RewardDisplayInfo? CollectionLampReward { get; } = Of(rsp.LampExchangeReward);

    /// <summary>
    /// No rewards become null, so that callers can skip the display with a null check.
    /// </summary>
    private static RewardDisplayInfo? Of(ICollection<Reward> rewards) => rewards.Count > 0 ? new RewardDisplayInfo(rewards) : null;
}
