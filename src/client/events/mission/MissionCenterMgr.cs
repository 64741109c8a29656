/*
 * Keeps the daily check-in of the mission centre in step with the server. RequestDailyBonusData
 * loads DailyCheckInData, and the two claims, for the day and for a summed-days box, go through
 * Claim, which changes that data after an answer and then tells the caller. The requests are
 * coroutines, so the caller has to run the returned enumerator. IsEntryRedPoint is worked out from
 * the same data.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What the player can do every day: come back, and bring friends along.</summary>
public sealed partial class MissionCenterMgr : MonoSingleton<MissionCenterMgr>
{
    private const double StampMilliseconds = 600_000;

    private DateTime _lastRequestDailyBonusTime;

    public MissionCenterDailyCheckInData DailyCheckInData { get; } = new();
    public bool IsEntryRedPoint => !DailyCheckInData.IsCheckInToday;

    protected override void OnAwake()
    {
        base.OnAwake();
        _lastRequestDailyBonusTime = Clock.LocalNow;
    }

    /// <summary>Both claims carry it, for ten minutes the same.</summary>
    private int TakeToken()
    {
        var now = Clock.LocalNow;
        // The stamp does not slide: a claim within the ten minutes leaves it where it was. A stamp
        // taken 250 ms into a second gives token 250 until a claim comes more than 600,000 ms
        // later.
        if ((now - _lastRequestDailyBonusTime).TotalMilliseconds > StampMilliseconds)
            _lastRequestDailyBonusTime = now;
        return _lastRequestDailyBonusTime.Millisecond;
    }

    public IEnumerator RequestDailyBonusData(Action<JToken?>? callback) =>
        ActivityCenterMgr.Instance.RequestActivityDetail(ActivityName.DailyCheckIn, reply =>
        {
            // No reply leaves the old data standing, but the callback still runs, with null.
            if (reply != null)
                DailyCheckInData.ParseData(JsonUtils.GetJson(reply, "data"));
            callback?.Invoke(reply);
        });

    public IEnumerator RequestGetDailyBonus(Action<JToken?>? callback) =>
        Claim("dailybonus/reward", new WebForm { { "token", TakeToken() } }, data =>
        {
            DailyCheckInData.ParseSumData(data);
            DailyCheckInData.DoCheckIn();
        }, callback);

    /// <param name="rewardId">The box, counted from 1.</param>
    /// <param name="callback">Gets the answer, or none after a failure.</param>
    public IEnumerator RequestGetLeijiBonus(int rewardId, Action<JToken?>? callback) =>
        Claim("dailybonus/getSumReward", new WebForm { { "rewardId", rewardId }, { "token", TakeToken() } }, data =>
        {
            DailyCheckInData.UpdateSumDays(JsonUtils.GetInt(data, "sumDays"));
            DailyCheckInData.DoGetGiftBox(rewardId);
        }, callback);

    private static IEnumerator Claim(string path, WebForm form, Action<JToken?> onSuccess, Action<JToken?>? callback) => HTTP.Ask(path, form, reply =>
    {
        // The data is changed before the callback, so a caller that redraws there sees the claim
        // done.
        if (reply != null)
            onSuccess(JsonUtils.GetJson(reply, "data"));
        callback?.Invoke(reply);
    });
}
