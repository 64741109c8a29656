namespace Snoutkin.Client;

public enum ClanChampionshipStatus { None = 0, NotOpen = 1, Open = 2, Join = 3, NotJoin = 4, Close = 5 }

/// <summary>The running match as the server sees it.</summary>
public sealed class ClanChampionshipData
{
    private long _familyScoreRank;

    /// <summary>The clan's, by which the boxes open.</summary>
    public long Score { get; private set; }
    public bool IsJoin { get; private set; }

    /// <summary>The reward for the rank was taken, or there is none.</summary>
    public bool HasReward { get; set; }

    public long FamilyScoreRank
    {
        get => _familyScoreRank;
        set
        {
            if (_familyScoreRank == value)
                return;
            _familyScoreRank = value;
            EventCenter.Invoke(EventNames.ClanChamiponshipRankChange);
        }
    }

    /// <summary>What a player must score to take part.</summary>
    public long EnterScore { get; private set; } = 10;
    public long MemberScore { get; private set; }
    public List<FamilyCompStageDetail> Stages { get; private set; } = [];

    public void Parse(FamilyCompActivityInfoRsp reply)
    {
        (Score, IsJoin, HasReward) = (reply.Score, reply.IsJoin, reply.HasReward);
        FamilyScoreRank = reply.FamilyScoreRank;
        (EnterScore, MemberScore) = (reply.EnterScore, reply.MemberScore);
        Stages = [.. reply.Stages];
    }
}

/// <summary>What one kind of result scores.</summary>
public sealed record ClanChampionshipTipsItemData(string Group, string Key, int Num)
{
    public string Name => Language.GetText("Clan.ChampionShip.ScoreType." + Key, true);
}

/// <param name="SID">Which match.</param>
/// <param name="IsBalance">It runs, and the player takes part.</param>
public sealed record ClanChampionshipInfoPanelParams(int SID, bool IsBalance);

/// <summary>What a rank brings.</summary>
public sealed record RankConfig(long Rank, List<RewardItemData> Rewards);
