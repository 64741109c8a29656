using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public enum StarCompetitionType { Star = 1 }

/// <summary>Not taking part yet, ranked, over with a prize waiting, all done.</summary>
public enum StarCompetitionStatus { None = 0, Championing = 1, FinishReward = 2, Complete = 3 }

/// <summary>Hears when the competition's window closes.</summary>
public sealed record TournamentJumpParam(Action<object?>? Callback);

/// <summary>A player's place in the star competition.</summary>
public sealed record TournamentRankItemData : RankItemData
{
    public TournamentRankItemData(int rank, JToken? json)
        : base(rank, JsonUtils.GetInt(json, "uid") == Global.UserData.Uid ? Global.UserData : new PlayerBaseData(json), JsonUtils.GetInt(json, "addStar")) { }
}

/// <summary>One way to points, and how many a single bet brings.</summary>
public sealed class TournamentTipsItemData(string key, JToken? json)
{
    public string Key { get; } = key;
    public int Num { get; } = JsonUtils.GetInt(json, "value");
    public string Name { get; } = Language.GetText("Tournament.socialType." + key, true);
}

/// <summary>The star competition that runs, and the player's place in it.</summary>
public sealed class TournamentData
{
    public StarCompetitionType Type { get; private set; }
    public StarCompetitionStatus Status { get; set; }
    public int SelfRank { get; private set; }

    /// <summary>The last place that wins something.</summary>
    public int CanGetRewardRank { get; private set; }

    /// <summary>Seconds that were left when the server answered, and when they are over.</summary>
    public int ExpireTime { get; private set; }
    public long EndTimeStamp { get; private set; }

    /// <summary>What each place wins, from the first on.</summary>
    public List<CfgRewardData> RewardConfig { get; private set; } = [];
    public List<TournamentRankItemData> RankList { get; private set; } = [];
    public TournamentRankItemData? SelfRankData { get; private set; }
    public List<TournamentTipsItemData> TipsConfigItems { get; private set; } = [];
    public TournamentStageData StageData { get; } = new();

    public long TournamentLeftTime => EndTimeStamp - ActivityData.ServerSeconds;
    public bool HaveReward => Status == StarCompetitionStatus.FinishReward && SelfRank >= 0 && SelfRank <= CanGetRewardRank;

    public void Parse(JToken? data)
    {
        (SelfRank, ExpireTime) = (JsonUtils.GetInt(data, "rank"), JsonUtils.GetInt(data, "expireTime"));
        (Type, CanGetRewardRank) = ((StarCompetitionType)JsonUtils.GetInt(data, "type"), JsonUtils.GetInt(data, "maxRewardRank"));
        Status = (StarCompetitionStatus)JsonUtils.GetInt(data, "status");
        EndTimeStamp = ActivityData.ServerSeconds + ExpireTime;
        RewardConfig = [.. JsonUtils.GetArray(data, "cfgReward").Select(static row => new CfgRewardData(row))];
        RewardConfig.ForEach(SortRewards);
        TipsConfigItems = JsonUtils.GetJson(data, "zhuanpanCfg") is JObject points
            ? [.. points.Properties().Select(static way => new TournamentTipsItemData(way.Name, way.Value))] : [];
        StageData.Parse(data);
    }

    /// <summary>Energy stands first, then coins.</summary>
    private static void SortRewards(CfgRewardData row)
    {
        var sorted = row.RewardList.OrderBy(static item => item.PropertyName switch { PropertyNames.Energy => 0, PropertyNames.Money => 1, _ => 2 }).ToList();
        row.RewardList.Clear();
        row.RewardList.AddRange(sorted);
    }

    public void SetRankList(List<TournamentRankItemData> list)
    {
        RankList = list;
        foreach (var row in list)
            row.rewards.AddRange(RewardConfig.ElementAtOrDefault(row.Rank - 1)?.RewardList ?? []);
        SelfRankData = list.Find(static row => row.playerData.Uid == Global.UserData.Uid);
        SelfRank = SelfRankData?.Rank ?? SelfRank;
    }
}
