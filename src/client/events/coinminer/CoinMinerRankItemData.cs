using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One miner in the ranking, or the invitation that stands there instead of friends.</summary>
public sealed class CoinMinerRankItemData
{
    public const int Invite = -1;

    public CoinMinerRankItemData(int rank, RankInfo? info)
    {
        Rank = rank;
        if (info == null)
            return;
        UID = int.TryParse(info.UID, NumberStyles.Integer, CultureInfo.InvariantCulture, out int uid) ? uid : 0;
        (Name, Score, FBPic, CurPic, PicFrameId) = (info.Name, info.Score, info.FBPic, info.CurPic, info.PicFrameId);
    }

    public int Rank { get; }
    public int UID { get; }
    public string Name { get; } = "";

    /// <summary>The deepest row.</summary>
    public long Score { get; }
    public string FBPic { get; } = "";
    public long CurPic { get; }
    public long PicFrameId { get; }
    public List<RewardItemData> Rewards { get; } = [];

    /// <summary>What the place wins at the end of the event. Several rows add up.</summary>
    public void ParseReward(IEnumerable<SnoutkinRankConfig>? rows)
    {
        Rewards.Clear();
        if (rows == null || ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner) is not { } activity)
            return;
        foreach (var row in rows.Where(row => row.RankID == Rank && row.SID == activity.SID))
            Rewards.AddRange(ExchangeItemData.OnThisIsland(row.Rewards));
    }
}
