using System.Globalization;
using System.Numerics;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What scores in a wheel event.</summary>
public enum ActWheelEventType { Steal = 1, Attack = 3, Score = 5 }

public enum ActWheelEventScoreEventType { None = 0, AttackBuilding = 1, AttackDefence = 2, StealFindCk = 3, StealMissCk = 4, RotateEnergy = 5 }

/// <summary>One stage: the score that it takes from the end of the one before, and what it pays.</summary>
public sealed class ActWheelEventRewardConfigItem(JToken? json)
{
    public int Score { get; } = JsonUtils.GetInt(json, "param");
    public RewardItemData ItemData { get; } = PropertyUtils.ParseRewardWithJson(JsonUtils.GetJson(json, "newReward"))[0];
}

public sealed class ActWheelEventScoreConfigItem(ActWheelEventScoreEventType type, JToken? json)
{
    public ActWheelEventScoreEventType EventType { get; } = type;
    public bool IsEnabled { get; } = JsonUtils.GetInt(json, "enabled") == 1;

    /// <summary>For a single bet.</summary>
    public int Score { get; } = JsonUtils.GetInt(json, "score");
}

/// <summary>The running wheel event and how far the player is. Stages are kept as masks with one bit for each, from the lowest on.</summary>
public sealed class ActWheelEventData
{
    private long _bitDone, _bitecv, _endTimestamp, _cumulateScore;
    private int _roomId;
    private LastWord _told;

    public int MinIslandId { get; set; }

    /// <summary>0 for no end.</summary>
    public int MaxIslandId { get; set; }
    public ActWheelEventType Type { get; set; }
    public List<ActWheelEventRewardConfigItem> rewardConfigList { get; } = [];
    public Dictionary<ActWheelEventScoreEventType, ActWheelEventScoreConfigItem> scoreConfigDict { get; } = [];

    /// <summary>Stages that the score has passed.</summary>
    public long BitDone { get => _bitDone; set => _bitDone = value; }

    /// <summary>Stages whose reward has been taken.</summary>
    public long Bitecv { get => _bitecv; set => _bitecv = value; }
    public int RoomId { get => _roomId; set => _roomId = value; }

    public void InitWithRspData(JToken? data) => Parse(data);

    public void Parse(JToken? data)
    {
        _endTimestamp = ActivityData.ServerSeconds + (ActivityCenterMgr.Instance.GetActivityData(ActivityName.WheelEvent)?.LeftSecond ?? 0);
        if (JsonUtils.GetJson(data, "orbelle") is { } islands)
            (MinIslandId, MaxIslandId) = (JsonUtils.GetInt(islands, "minOrbelle"), JsonUtils.GetInt(islands, "maxOrbelle"));
        if (JsonUtils.GetJson(data, "db") is { } db)
        {
            Type = (ActWheelEventType)JsonUtils.GetInt(db, "eventId");
            UpdateDbData(db);
        }
        InitRewardConfig(JsonUtils.GetArray(data, "config"));
        if (JsonUtils.GetJson(data, "score") is JObject scores)
            InitScoreConfig(scores);
    }

    public void UpdateDbData(JToken? db)
    {
        (_cumulateScore, _bitDone) = (JsonUtils.GetLong(db, "cumuTimes"), JsonUtils.GetLong(db, "bitDone"));
        (_bitecv, _roomId) = (JsonUtils.GetLong(db, "bitecv"), JsonUtils.GetInt(db, "roomId"));
        _told.Hear();
    }

    public void InitRewardConfig(IEnumerable<JToken> stages)
    {
        rewardConfigList.Clear();
        rewardConfigList.AddRange(stages.Select(static stage => new ActWheelEventRewardConfigItem(stage)));
    }

    public void InitScoreConfig(JObject scores)
    {
        scoreConfigDict.Clear();
        foreach (var (name, row) in scores)
        {
            if (!int.TryParse(name, NumberStyles.Integer, CultureInfo.InvariantCulture, out int key)
                || !scoreConfigDict.TryAdd((ActWheelEventScoreEventType)key, new ActWheelEventScoreConfigItem((ActWheelEventScoreEventType)key, row)))
            {
                Debug.LogError($"[ActWheelEventData] the score table has no use for a row \"{name}\"");
                return;
            }
        }
    }

    /// <summary>Seconds.</summary>
    public long TimeLeft => Math.Max(0, _endTimestamp - ActivityData.ServerSeconds);

    private static int StagesIn(long mask) => 64 - BitOperations.LeadingZeroCount((ulong)mask);

    /// <summary>Counted from 0: the next stage to be paid.</summary>
    public int GetCurStage() => StagesIn(_bitecv);
    public int GetDoneStage() => StagesIn(_bitDone);

    private ActWheelEventRewardConfigItem? CurStage => rewardConfigList.ElementAtOrDefault(GetCurStage());

    /// <summary>The score inside the current stage; more than it needs until it is paid.</summary>
    public long GetCurStageValidScore() => _cumulateScore - rewardConfigList.Take(GetCurStage()).Sum(static stage => (long)stage.Score);
    public int GetCurStageLimitScore() => CurStage?.Score ?? 0;
    public RewardItemData? GetCurStageReward() => CurStage?.ItemData;
    public bool IsCanGetReward => GetCurStageValidScore() >= GetCurStageLimitScore();
    public bool IsDone => GetCurStage() >= rewardConfigList.Count;

    /// <summary>The mask of the stages that the whole score passes.</summary>
    public long GetBitDone()
    {
        long left = _cumulateScore;
        return (1L << rewardConfigList.TakeWhile(stage => (left -= stage.Score) >= 0).Count()) - 1;
    }

    public void AddBitecv() => _bitecv = _bitecv * 2 + 1;
    public void AddCumulateScore(int score, long word = long.MaxValue) => _cumulateScore += _told.Holds(word) ? 0 : score;
    public long GetCumulateScore() => _cumulateScore;

    public ActWheelEventScoreConfigItem? GetEventScoreConfig(ActWheelEventScoreEventType type) => scoreConfigDict.GetValueOrDefault(type);
}
