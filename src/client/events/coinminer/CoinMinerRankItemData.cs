namespace Snoutkin.Client;

/// <summary>One miner in the ranking by the deepest row, or the invitation that stands there instead of friends.</summary>
public sealed record CoinMinerRankItemData : RankItemData
{
    public const int Invite = -1;

    public CoinMinerRankItemData(int rank, RankInfo? info) : base(rank, info ?? new RankInfo()) { }

    /// <summary>What the place wins at the end of the event. Several rows add up.</summary>
    public void ParseReward(IEnumerable<SnoutkinRankConfig>? rows)
    {
        rewards.Clear();
        if (rows == null || ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner) is not { } activity)
            return;
        foreach (var row in rows.Where(row => row.RankID == Rank && row.SID == activity.SID))
            rewards.AddRange(ExchangeItemData.OnThisIsland(row.Rewards));
    }
}
