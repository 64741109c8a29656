/*
 * Keeps the state of the board between the server's answers. On initialisation the record hands
 * itself to TreasureDrawMgr, which asks for the board and passes the answer to ParseInfo. An
 * exploration first takes its price through CostCurrency; success then goes to ParseExploreResult,
 * failure back to CostCurrency with a negative amount. Bells live in the global user data and not
 * in the record, so a new record goes on with the same count.
 */
namespace Snoutkin.Client;

/// <summary>The treasure draw's record: the bells that the player has, and the board that they open.</summary>
public sealed class TreasureDrawActData : ActivityData
{
    private readonly List<ActivityQuickBuyProductInfo> _productList = [];
    private readonly Dictionary<int, TreasureDrawCellInfo> _cells = [];
    private readonly Dictionary<TreasureDrawRoundType, TreasureDrawRoundInfo> _rounds = [];
    private readonly Dictionary<string, TreasureDrawCollectionInfo> _collections = [];

    private static UserPropertyData Bells => Global.UserData.GetUserPropertyData(PropertyNames.TreasureDrawCurrency);

    /// <summary>Bells, as the player sees them: those that were won count when they have arrived.</summary>
    public long CurrencyCount => Bells.ValueOnShow;

    public int ThemePackTab { get; private set; }

    protected override void onInitFinish()
    {
        base.onInitFinish();
        // InitMgr drops the manager's earlier record and its loaded state, and requests the board
        // if this one is active.
        TreasureDrawMgr.Instance.InitMgr(this);
    }

    protected override void SetOwnValues()
    {
        ReportModule2ID = ReportModule2.TreasureDraw;
        // Lets bells that were won elsewhere reach OnCurrencyRewardGain when their display is
        // done.
        RewardDataStageEventHandler.Instance.RegisterRewardDisplayDoneActionDict(PropertyNames.TreasureDrawCurrency, OnCurrencyRewardGain);
    }

    public override void HandleEntranceClick()
    {
        base.HandleEntranceClick();
        Jump(JumpType.TreasureDraw);
    }

    public override bool IsShowNotice() => base.IsShowNotice() || CurrencyCount > 0;

    /// <summary>
    /// This and the next two lookups give null for an unknown key, so callers must check.
    /// </summary>
    public TreasureDrawCellInfo? GetCellInfo(int id) => _cells.GetValueOrDefault(id);
    public TreasureDrawRoundInfo? GetRoundInfo(TreasureDrawRoundType type) => _rounds.GetValueOrDefault(type);
    public TreasureDrawCollectionInfo? GetCollectionInfo(string propertyType) => _collections.GetValueOrDefault(propertyType);
    public List<ActivityQuickBuyProductInfo> GetProductInfoList() => _productList;

    /// <summary>
    /// Replaces the whole board. An answer without cells returns false and changes nothing; the
    /// manager then does not count the board as loaded.
    /// </summary>
    public bool ParseInfo(TreasureDrawInfoRsp rsp)
    {
        if (rsp.Grids.Count == 0)
            return false;
        (Bells.Value, ThemePackTab) = (rsp.Bell, rsp.ThemePackTab);
        _productList.Clear();
        _productList.AddRange(rsp.Packs.Select(static pack => new TreasureDrawProductInfo(pack)));
        // Cells, rings and collections become new objects here. Whoever holds an old one no longer
        // sees changes and must fetch it again.
        _cells.Clear();
        foreach (var cell in rsp.Grids)
            _cells[cell.ID] = new TreasureDrawCellInfo(cell);
        _rounds.Clear();
        foreach (var ring in rsp.Rings)
            _rounds[(TreasureDrawRoundType)ring.Type] = new TreasureDrawRoundInfo(ring);
        _collections.Clear();
        AddCollection(PropertyNames.TreasureDrawTrophy, rsp.TrophyReward, rsp.Trophy);
        AddCollection(PropertyNames.TreasureDrawLamp, rsp.LampReward, rsp.Lamp);
        return true;
    }

    /// <summary>
    /// A missing exchange becomes an empty one, so that the collection can still be looked up.
    /// </summary>
    private void AddCollection(string property, TreasureDrawExchangeItem? exchange, long count) =>
        _collections[property] = new TreasureDrawCollectionInfo(property, exchange ?? new TreasureDrawExchangeItem(), count);

    /// <param name="cost">What <see cref="CostCurrency"/> has taken for it.</param>
    public void ParseExploreResult(TreasureDrawExploreRsp rsp, long cost)
    {
        // Settles the amount that was held before the request, then takes over the server's count.
        Bells.Paid(cost);
        Bells.Value = rsp.Bell;
        if (GetCellInfo(rsp.GridID) is { } cell)
        {
            cell.SetExplored();
            // A gate in ring 1 opens ring 2 with fresh turns and time. If no such ring exists,
            // nothing happens.
            if (cell.IsEntry)
                GetRoundInfo(cell.RoundType + 1)?.OnEnter();
        }
        Collect(PropertyNames.TreasureDrawTrophy, rsp.TrophyExchangeReward.Count > 0, rsp.Trophy);
        Collect(PropertyNames.TreasureDrawLamp, rsp.LampExchangeReward.Count > 0, rsp.Lamp);
    }

    private void Collect(string property, bool isComplete, long count)
    {
        if (GetCollectionInfo(property) is not { } collection)
            return;
        // On completion the count is not taken over; HasExchanged alone makes the icons count as
        // owned.
        if (isComplete)
            collection.SetHasExchanged();
        else
            collection.SetOwnCount(count);
    }

    /// <summary>Takes what an exploration costs, or gives it back: a negative cost returns the turn too.</summary>
    public void CostCurrency(long costCount, TreasureDrawRoundType exploreType)
    {
        if (costCount > 0)
            Bells.Hold(costCount);
        else
            Bells.GiveBack(-costCount);
        // A price of 5 holds 5 bells and uses one turn; -5 gives back 5 and returns the turn. Both
        // calls must name the same ring.
        GetRoundInfo(exploreType)?.CostTimes(costCount > 0 ? 1 : -1);
    }

    /// <summary>Something is left to find there or further inside; gates do not count.</summary>
    public bool IsRoundCanExplore(TreasureDrawRoundType roundType) =>
        _cells.Values.Any(cell => !cell.IsExplored && !cell.IsEntry && cell.RoundType >= roundType);

    /// <summary>Rewards usually bring their total, which counts by itself.</summary>
    public static void OnCurrencyRewardGain(RewardItemData reward)
    {
        // A reward of 3 with no total is foretold as 3; one that brings a total is left alone, or
        // it would count twice.
        if (reward.Total == 0)
            Bells.Foretell(reward.Num);
    }
}
