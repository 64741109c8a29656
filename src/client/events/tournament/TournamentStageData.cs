using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Its score has not been reached, it waits to be opened, it is open.</summary>
public enum TournamentStageRewardStatus { None = 0, Complete = 1, Claimed = 2 }

/// <summary>A chest on the way through the star competition.</summary>
public sealed class TournamentStageRewardItemData
{
    private readonly TournamentStageData? _track;

    public TournamentStageRewardItemData() { }

    public TournamentStageRewardItemData(TournamentStageData track, JToken? json)
    {
        _track = track;
        (Idx, NeedScore) = (JsonUtils.GetInt(json, "index"), JsonUtils.GetInt(json, "needScore"));
        IsGetReward = JsonUtils.GetInt(json, "hasOpend") != 0;
        Rewards.AddRange(PropertyUtils.ParseRewardWithJson(JsonUtils.GetJson(json, "newReward")));
    }

    /// <summary>Its number for the server.</summary>
    public int Idx { get; set; }

    /// <summary>The player's whole score at which it opens.</summary>
    public int NeedScore { get; set; }
    public bool IsGetReward { get; set; }
    public List<RewardItemData> Rewards { get; } = [];

    private bool IsReached => _track?.Current >= NeedScore;
    public bool CanGetReward => !IsGetReward && IsReached;
    public TournamentStageRewardStatus Status => !IsReached ? TournamentStageRewardStatus.None
        : CanGetReward ? TournamentStageRewardStatus.Complete : TournamentStageRewardStatus.Claimed;
}

/// <summary>The chests on the player's way through the star competition, three to a page.</summary>
public sealed class TournamentStageData
{
    public const int PageCount = 3;

    /// <summary>There are chests in this competition.</summary>
    public bool StageRewardOpend { get; private set; }

    /// <summary>The player's whole score.</summary>
    public int Current { get; private set; }
    public int Total { get; private set; }
    public int CurrentPage { get; set; } = 1;
    public int TotalPage { get; private set; } = 1;
    public List<TournamentStageRewardItemData> StageRewardItems { get; } = [];

    public void Parse(JToken? data)
    {
        Current = JsonUtils.GetInt(data, "totalScore");
        StageRewardItems.Clear();
        var cfg = JsonUtils.GetJson(data, "cfg");
        StageRewardOpend = JsonUtils.GetInt(cfg, "savingOpened") == 1;
        StageRewardItems.AddRange(JsonUtils.GetArray(cfg, "savingRewardCfg").Select(stage => new TournamentStageRewardItemData(this, stage)));
        Total = StageRewardItems.Sum(static stage => stage.NeedScore);
        TotalPage = (StageRewardItems.Count + PageCount - 1) / PageCount;
        CurrentPage = Math.Min(TotalPage, GetRewardCount() / PageCount + 1);
    }

    public List<TournamentStageRewardItemData> PageStages => [.. StageRewardItems.Skip((CurrentPage - 1) * PageCount).Take(PageCount)];

    public bool GetAllReward() => StageRewardItems.TrueForAll(static stage => stage.IsGetReward);
    public bool HadReward() => StageRewardItems.Exists(static stage => stage.CanGetReward);
    public int GetRewardCount() => StageRewardItems.Count(static stage => stage.IsGetReward);
}
