/*
 * Keeps the state of the wheel event, turns the results of attacks, raids and energy spins into
 * points and claims the rewards of its stages. RequestDetail loads the event, tells the watcher
 * and starts WatchEnd, which asks for the list of activities once the event is no longer valid.
 * The results come in through Listeners, are rated in Count and added by AddScore, and ShowGain
 * announces them. Points count only while IsValid holds.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The wheel event: attacks, raids or all of them fill its stages.</summary>
public sealed class ActWheelEventMgr : MonoSingleton<ActWheelEventMgr>
{
    private readonly ActWheelEventData _actWheelEventData = new();
    /// <summary>
    /// _isInit is false from login until the details have come, and _isGetReward lets only one
    /// claim run at a time.
    /// </summary>
    private bool _isInit, _isGetReward;
    private Action<ActWheelEventData>? _initCallback;
    private Routine? _endWatch;
    private int _pauseGetWheelEventRewardCount;

    /// <summary>Of the last claim.</summary>
    public RewardData? actWheelRewardData { get; private set; }

    /// <summary>An event shows a gain: other gains wait.</summary>
    public bool IsActWheelEventAnimation { get; set; }

    /// <summary>While it is above 0, full stages wait for their reward.</summary>
    public int PauseGetWheelEventRewardCount
    {
        get => _pauseGetWheelEventRewardCount;
        // A resume without a pause leaves the count at 0 and so cannot eat up a later pause.
        set => _pauseGetWheelEventRewardCount = Math.Max(0, value);
    }

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.LoginSuccess, onLoginSuccess),
        (EventNames.WheelEventAttackComplete, OnAttackComplete),
        (EventNames.WheelEventStealComplete, OnStealComplete),
        (EventNames.WheelEventRotateEnergy, OnRotateEnergy),
        (EventNames.PauseWheelEventReward, OnPauseWheelEventRewardHandle),
        (EventNames.ResumeWheelEventReward, OnResumeWheelEventRewardHandle),
    ];

    public ActWheelEventData GetActWheelEventData() => _actWheelEventData;

    /// <summary>Hears of every event that begins to run.</summary>
    public void AddDataInitWatch(Action<ActWheelEventData> callback)
    {
        // There is room for one callback, so a later caller replaces the earlier one. If the event
        // is already running, the caller hears of it at once.
        _initCallback = callback;
        if (IsValid())
            callback(_actWheelEventData);
    }

    /// <summary>
    /// A MaxIslandId of 0 sets no upper limit: from 5 to 0 lets island 40 in, from 5 to 10 shuts 11
    /// out. An event whose stages are all paid is not valid either.
    /// </summary>
    public bool IsValid() => _isInit && !_actWheelEventData.IsDone && Global.UserData.IslandData is { } island
        && island.IslandId >= _actWheelEventData.MinIslandId
        && (_actWheelEventData.MaxIslandId == 0 || island.IslandId <= _actWheelEventData.MaxIslandId)
        && _actWheelEventData.TimeLeft > 0;

    public IEnumerator RequestDetail()
    {
        JToken? reply = null;
        yield return HTTP.Ask(URLs.WheelEventDetail, [], answer => reply = answer);
        // Without an answer the data and _isInit stay as they were.
        if (reply == null)
            yield break;
        _actWheelEventData.InitWithRspData(JsonUtils.GetJson(reply, "data"));
        _isInit = true;
        // Sent before the check, so the entrance is also refreshed when the new data holds no
        // valid event.
        EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
        if (!IsValid())
            yield break;
        _initCallback?.Invoke(_actWheelEventData);
        // A watch that still runs is kept, so repeated requests do not add more of them.
        _endWatch ??= StartRoutine(WatchEnd());
    }

    /// <summary>When this event is over, the next one may have begun.</summary>
    private IEnumerator WatchEnd()
    {
        // Time is not the only end: paying the last stage, leaving the range of islands or a new
        // login stops the loop too.
        while (IsValid())
            yield return Yielders.GetWaitForSeconds(1);
        yield return Wait.While(() => IsActWheelEventAnimation);
        // Cleared before the request, so that details loaded as a result of it can start a watch
        // of their own.
        _endWatch = null;
        yield return ActivityCenterMgr.Instance.RequestActivityCenterList(null);
    }

    /// <param name="callback">Hears whether rewards have come; they are in <see cref="actWheelRewardData"/>.</param>
    public IEnumerator RequestReward(int index, Action<bool>? callback)
    {
        // A second claim hears false at once and leaves the first one and its reward untouched.
        if (_isGetReward)
        {
            callback?.Invoke(false);
            yield break;
        }
        _isGetReward = true;
        yield return HTTP.Ask(URLs.WheelEventReward, new WebForm { { "index", index } }, reply =>
        {
            // Cleared before the callback, which may therefore claim again right away.
            _isGetReward = false;
            actWheelRewardData = null;
            if (reply != null)
            {
                var data = JsonUtils.GetJson(reply, "data");
                actWheelRewardData = new RewardData(PropertyUtils.ParseRewardWithJson(JsonUtils.GetJson(data, "reward")));
                // The new masks are in place before the callback runs, so whoever hears true
                // already reads the next stage.
                _actWheelEventData.UpdateDbData(JsonUtils.GetJson(data, "db"));
            }
            callback?.Invoke(reply != null);
        });
    }

    private void onLoginSuccess(object? _) => _isInit = false;

    private void OnAttackComplete(object? arg)
    {
        if (arg is AttackResultData attack)
            Count(attack.IsBlocked ? SpinOutcome.AttackBlocked : SpinOutcome.AttackHit, attack.Multiple, attack.Word);
    }

    private void OnStealComplete(object? arg)
    {
        if (arg is StealResultData raid)
            Count(raid.IsFindCashKing ? SpinOutcome.RaidKing : SpinOutcome.RaidMissed, raid.Multiple, raid.Word);
    }

    private void OnRotateEnergy(object? arg)
    {
        // This event carries only the multiple, so the word is taken from the last wheel result.
        if (arg is int multiple)
            Count(SpinOutcome.Energy, multiple, WheelMgr.Instance.LastResult?.Word ?? long.MaxValue);
    }

    private void Count(SpinOutcome outcome, int multiple, long word)
    {
        // A kind without a row in the score table is passed on as not enabled with a score of 0.
        long score = SpinPoints.InWheelEvent((int)_actWheelEventData.Type, outcome, multiple,
            kind => _actWheelEventData.GetEventScoreConfig((ActWheelEventScoreEventType)kind) is { } row ? (row.IsEnabled, row.Score) : default);
        if (score > 0)
            AddScore((int)score, word);
    }

    /// <param name="word">Of the answer that brought it.</param>
    public void AddScore(int score, long word = long.MaxValue)
    {
        if (!IsValid())
            return;
        // The score changes before the event goes out, so listeners read the new total. Points
        // that the server's last state already holds are not added twice, but their gain is still
        // shown.
        _actWheelEventData.AddCumulateScore(score, word);
        ShowGain(EventNames.WheelEventScoreIncrease, score);
    }

    /// <summary>Other gains wait for the bar below the wheel, unless no bar is there to show this one.</summary>
    internal void ShowGain(string eventName, object gain)
    {
        IsActWheelEventAnimation = true;
        EventCenter.Invoke(eventName, gain);
        // While WheelPlayInterrupt is set the flag stays up, and whoever shows the gain has to
        // lower it; WatchEnd waits for that.
        if (!GameStateMgr.Instance.WheelPlayInterrupt)
            IsActWheelEventAnimation = false;
    }

    private void OnPauseWheelEventRewardHandle(object? _)
    {
        // Pauses are counted, so two of them need two resumes before rewards go on.
        if (IsValid())
            PauseGetWheelEventRewardCount++;
    }

    private void OnResumeWheelEventRewardHandle(object? _)
    {
        if (IsValid())
            PauseGetWheelEventRewardCount--;
    }
}
