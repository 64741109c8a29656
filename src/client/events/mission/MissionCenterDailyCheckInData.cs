/*
 * Holds the check-in state that the daily check-in window draws. ParseData refills all of it from
 * an answer, ParseSumData only the part for the boxes. The other methods adjust single values in
 * place, without a new answer.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>
/// The numbers are those of the answer's status list, which is cast to this type as it is.
/// </summary>
public enum MissionCenterDailyCheckInGiftBoxStatus { UnOpen = -1, CanOpen = 0, Openned = 1 }

/// <summary>How far the player's row of days has come.</summary>
public sealed class MissionCenterDailyCheckInData
{
    public int CheckInCount { get; private set; }
    public bool IsCheckInToday { get; private set; }

    /// <summary>Days counted towards the boxes.</summary>
    public int SumRewardDays { get; private set; }

    /// <summary>One for each box.</summary>
    public List<int> SumRewardStatus { get; private set; } = [];

    /// <summary>One for each day, with its picture at the same place of the other list.</summary>
    public List<RewardItemData> RewardList { get; } = [];
    public List<int> RewardImgList { get; } = [];

    public void ParseData(JToken? data)
    {
        CheckInCount = JsonUtils.GetInt(data, "count");
        IsCheckInToday = JsonUtils.GetInt(data, "isReward") == 1;
        ParseSumData(data);
        RewardList.Clear();
        RewardImgList.Clear();
        foreach (var day in JsonUtils.GetArray(data, "rewardList"))
        {
            // The first property of a day names the reward and holds num and img. A day of another
            // shape still adds to both lists, so that their places keep matching.
            var reward = (day as JObject)?.Properties().FirstOrDefault();
            long num = JsonUtils.GetLong(reward?.Value, "num");
            RewardList.Add(new RewardItemData(reward?.Name ?? "", num, num));
            RewardImgList.Add(JsonUtils.GetInt(reward?.Value, "img"));
        }
    }

    public void ParseSumData(JToken? data)
    {
        var sum = JsonUtils.GetJson(data, "sumRewardList");
        SumRewardDays = JsonUtils.GetInt(sum, "sumDays");
        SumRewardStatus = [.. JsonUtils.GetArray(sum, "status").Select(static status => (int)JsonUtils.ToLong(status))];
    }

    public void UpdateSumDays(int days) => SumRewardDays = days;

    /// <param name="box">Counted from 1.</param>
    public void DoGetGiftBox(int box)
    {
        // Box 1 is at place 0; a number outside the list is ignored.
        if (box >= 1 && box <= SumRewardStatus.Count)
            SumRewardStatus[box - 1] = (int)MissionCenterDailyCheckInGiftBoxStatus.Openned;
    }

    public void DoCheckIn()
    {
        // A second call on the same day must not raise the count again.
        if (IsCheckInToday)
            return;
        IsCheckInToday = true;
        CheckInCount++;
    }

    public void SetCheckInToday(bool isCheckIn) => IsCheckInToday = isCheckIn;
}
