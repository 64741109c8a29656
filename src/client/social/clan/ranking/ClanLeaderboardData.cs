namespace Snoutkin.Client;

/// <summary>A ranking of the clans as the server sent it.</summary>
public sealed class ClanLeaderboardData
{
    public ClanLeaderboardData(Pb.RankTribeRsp reply)
    {
        RankList = [.. reply.rankList.Select(static item => new ClanLeaderBoardItemData(item))];
        (RemainTime, Receive) = (reply.remainTime, reply.receive);
        if (Global.UserData.FamilyId > 0)
            SelfRank = RankList.Find(static row => row.FamilyId == Global.UserData.FamilyId);
    }

    public List<ClanLeaderBoardItemData> RankList { get; }

    /// <summary>Seconds until the running period ends.</summary>
    public long RemainTime { get; set; }

    /// <summary>The reward of the last period waits.</summary>
    public bool Receive { get; set; }

    /// <summary>The own clan's row; none when it is not ranked.</summary>
    public ClanLeaderBoardItemData? SelfRank { get; }
}

public sealed class ClanLeaderBoardItemData
{
    public ClanLeaderBoardItemData(Pb.RankTribeItem item)
    {
        (Rank, FamilyId, FamilyName) = (item.rank, item.familyID, item.name);
        (FamilyIcon, Activeness, Level) = (Math.Max(1, item.icon), item.activeness, item.level);
        rewards = ClanMgr.Instance.FamilyRankRewardConfigAry?.ary.FindLast(row => row.minRank <= Rank && (row.maxRank == 0 || Rank <= row.maxRank))?
            .rewardList.FirstOrDefault()?.ToItem();
    }

    public int Rank { get; }
    public long FamilyId { get; }
    public string FamilyName { get; }
    public int FamilyIcon { get; }
    public long Activeness { get; }
    public long Level { get; }

    /// <summary>What this rank brings at the end of the period.</summary>
    public RewardItemData? rewards { get; }
}
