using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public enum IndentMissionBatchStatus { Collecting = 0, Reach = 1, Waiting = 2, Done = 3 }

/// <summary>The orders that are out together, with a reward for all of them. The next ones come after a while.</summary>
public sealed class IndentMissionBatchData
{
    private long _leftTime, _backTime, _lastTimestamp;

    public IndentMissionBatchData() { }

    public IndentMissionBatchData(JToken? json)
    {
        ParseTime(json);
        RefreshPrice = JsonUtils.GetInt(json, "price");
        var reward = JsonUtils.GetJson(json, "reward");
        ListMission.AddRange(JsonUtils.GetArray(reward, "simple").Select(static order => new IndentMissionData(order)));
        Reward = new RewardData(JsonUtils.GetJson(JsonUtils.GetJson(reward, "final"), "reward"));
        CalculateStatus();
    }

    public IndentMissionBatchStatus BatchStatus { get; private set; }
    public List<IndentMissionData> ListMission { get; } = [];
    public RewardData Reward { get; } = new();

    /// <summary>How often more orders will come; 0 while waiting: no more.</summary>
    public int RemainNum { get; private set; }

    /// <summary>Diamonds that bring the next orders at once.</summary>
    public int RefreshPrice { get; }
    public long CountDownTotal { get; private set; }

    public int MissionCount => ListMission.Count;
    public int DoneNum => ListMission.Count(static order => order.MissionStatus == IndentMissionStatus.Done);
    public float FloatMissionSchedule => MissionCount == 0 ? 0 : (float)DoneNum / MissionCount;
    public string StringMissionSchedule => StringUtils.Format("{0}/{1}", DoneNum, MissionCount);

    /// <summary>Seconds until the next orders, by the device's clock.</summary>
    public long Countdown => _leftTime + _backTime - NewDays.LocalTimeStamp;
    public float FloatCountdownSchedule => CountDownTotal == 0 ? 0 : (float)(CountDownTotal - Countdown) / CountDownTotal;

    public bool HasAnyReward => BatchStatus switch
    {
        IndentMissionBatchStatus.Reach => true,
        IndentMissionBatchStatus.Waiting => false,
        _ => ListMission.Exists(static order => order.MissionStatus == IndentMissionStatus.Reach),
    };

    private static long ServerSeconds => GameManager.Instance.gameSocket.ServerTime() / 1000;

    public void ParseTime(JToken? json)
    {
        RemainNum = JsonUtils.GetInt(json, "cdNum");
        (_leftTime, _backTime, _lastTimestamp) = (JsonUtils.GetLong(json, "cdTime"), NewDays.LocalTimeStamp, ServerSeconds);
        if (json?["totalTime"] != null)
            CountDownTotal = JsonUtils.GetLong(json, "totalTime");
    }

    /// <summary>Seconds until the next orders, by the server's clock.</summary>
    public long RealCountDown() => _leftTime - (ServerSeconds - _lastTimestamp);

    /// <summary>Makes the countdown stand at so many seconds now.</summary>
    public void SetBackTime(long seconds) => _backTime = NewDays.LocalTimeStamp + seconds - _leftTime;

    public void CalculateStatus() => BatchStatus =
        RemainNum == 0 && _leftTime >= 1 ? IndentMissionBatchStatus.Done
        : Countdown >= 1 ? IndentMissionBatchStatus.Waiting
        : DoneNum == MissionCount ? IndentMissionBatchStatus.Reach
        : IndentMissionBatchStatus.Collecting;

    public IndentMissionData GetDataById(int id) => ListMission.Find(order => order.MissionId == id) ?? new IndentMissionData();

    /// <summary>The order took its fruits, so others of the kind may lack some now.</summary>
    public void FinishMission(int id)
    {
        int kind = GetDataById(id).SubKey;
        foreach (var order in ListMission.Where(order => order.SubKey == kind))
            order.RefreshStatus(order.MissionId == id);
    }

    public void RefreshMissionStatus(int kind)
    {
        foreach (var order in ListMission.Where(order => order.SubKey == kind))
            order.RefreshStatus(false);
    }
}
