/*
 * Loads the four tables of the event one after another and builds the milestone lists from two of
 * them; the requests later mark progress in these lists. The getters read prices and counts
 * straight from the tables and fall back to fixed numbers as long as a table or row is missing.
 */
using System.Collections;

namespace Snoutkin.Client;

// Prices, milestones and the few settings of the event.
public sealed partial class WishTreeMgr
{
    private WishTreeButtonConfigAry? wishTreeBtnConfigAry;
    private WishTreeBaseConfigAry? wishTreeBaseConfigAry;
    private SnoutkinPersonWishTimesRewardConfigAry? personWishTimesConfigAry;
    private SnoutkinStaffWishTimesRewardConfigAry? staffWishTimesConfigAry;

    /// <summary>Milestones on a page.</summary>
    public int pageCount { get; private set; } = 5;

    /// <summary>Seconds between two looks at what all players have wished.</summary>
    public float refreshInterval { get; private set; } = 5;

    /// <summary>
    /// On a first load this turns true with the staff table, the last to be requested.
    /// </summary>
    private bool HasTables => wishTreeBtnConfigAry != null && wishTreeBaseConfigAry != null && personWishTimesConfigAry != null && staffWishTimesConfigAry != null;

    private IEnumerator LoadConfig()
    {
        var tables = ConfigCenterMgr.Instance;
        yield return tables.RequestConfig<WishTreeButtonConfigAry>(ConfigKeys.SnoutkinWishTreeButtonConfig, table => wishTreeBtnConfigAry = table);
        yield return tables.RequestConfig<WishTreeBaseConfigAry>(ConfigKeys.SnoutkinWishTreeBaseConfig, table =>
        {
            wishTreeBaseConfigAry = table;
            // An empty table leaves the defaults of 5. Smaller values are raised to 1, so a page
            // holds at least one milestone and the looks are at least a second apart.
            if (table.Ary is [var row, ..])
                (pageCount, refreshInterval) = (Math.Max(1, row.PageSize), Math.Max(1, row.RefreshInterval));
        });
        yield return tables.RequestConfig<SnoutkinPersonWishTimesRewardConfigAry>(ConfigKeys.SnoutkinPersonWishTimesRewardConfig, table =>
            Fill(selfProgressInfoList, (personWishTimesConfigAry = table).Ary));
        yield return tables.RequestConfig<SnoutkinStaffWishTimesRewardConfigAry>(ConfigKeys.SnoutkinStaffWishTimesRewardConfig, table =>
            Fill(entrieProgressInfoList, (staffWishTimesConfigAry = table).Ary));
    }

    /// <summary>
    /// Refills the same list object, so references to it stay good. The new entries start with
    /// Status and IsReach false; those marks come from the server's answers, not from the tables.
    /// </summary>
    private static void Fill(List<WishTimesRewardBase> stages, IEnumerable<WishTimesRewardConfig> rows)
    {
        stages.Clear();
        foreach (var row in rows)
        {
            var stage = new WishTimesRewardBase
            {
                ID = row.ID, WishTimes = row.WishTimes, Value = (int)row.WishTimes, Rewards = [.. row.Rewards.Select(static reward => new RewardItemData(reward))],
            };
            stage.Rewards.ForEach(static reward => reward.ConversionCoefficient());
            stages.Add(stage);
        }
    }

    /// <summary>0 for the small wish, 1 for the big one.</summary>
    public WishTreeButtonConfig? ButtonRow(int index) => wishTreeBtnConfigAry?.Ary.ElementAtOrDefault(index);

    public long GetDailySendCount() => wishTreeBaseConfigAry?.Ary.FirstOrDefault()?.DailySend ?? 0;
    /// <summary>
    /// The fallback covers both a table not yet loaded and a missing row: with a single row, the
    /// left button uses its numbers while the right one costs 18 for 10 wishes.
    /// </summary>
    public long GetLeftWishCost() => ButtonRow(0)?.WishBall ?? 2;
    public long GetRightWishCost() => ButtonRow(1)?.WishBall ?? 18;
    public long GetLeftWishTimes() => ButtonRow(0)?.WishTimes ?? 1;
    public long GetRightWishTimes() => ButtonRow(1)?.WishTimes ?? 10;
}
