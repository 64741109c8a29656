using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public enum IndentMissionStatus { Collecting = 0, Reach = 1, Done = 2 }

/// <summary>One order: so many fruits of a kind, for a reward.</summary>
public sealed class IndentMissionData
{
    /// <summary>What look-ups give for an order that does not exist.</summary>
    public IndentMissionData() { }

    public IndentMissionData(JToken? json)
    {
        (SubKey, MissionId, NeedNum) = (JsonUtils.GetInt(json, "subType"), JsonUtils.GetInt(json, "id"), JsonUtils.GetInt(json, "number"));
        Reward = new RewardData(JsonUtils.GetJson(json, "reward"));
        RefreshStatus(JsonUtils.GetInt(json, "status") == (int)IndentMissionStatus.Done);
    }

    /// <summary>The kind of fruit, from 1 on.</summary>
    public int SubKey { get; }
    public int MissionId { get; }
    public int NeedNum { get; }
    public IndentMissionStatus MissionStatus { get; private set; }
    public RewardData Reward { get; } = new();

    public int OwnNum => IndentMissionMgr.Instance.GetPropNum(SubKey);
    public string StringSchedule => StringUtils.Format("{0}/{1}", OwnNum, NeedNum);

    public void RefreshStatus(bool isDone)
    {
        if (MissionStatus != IndentMissionStatus.Done)
            MissionStatus = isDone ? IndentMissionStatus.Done : OwnNum >= NeedNum ? IndentMissionStatus.Reach : IndentMissionStatus.Collecting;
    }
}
