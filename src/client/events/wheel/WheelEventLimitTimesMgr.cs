/*
 * Finds the hour in which the player's stage has an extra prize, and switches that prize on and
 * off. A search routine looks at the activity centre's list each second, stores the matching
 * activity and table row, and sends WheelEventLimitTimeOnline with true. The manager hears its own
 * event, sets IsWheelLimitTimesOnline and starts a countdown to the end of the hour. The countdown
 * sends the same event with false, and that starts the search again.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>At certain hours the next stage of a wheel event carries one more prize. The tables say when and which.</summary>
public sealed class WheelEventLimitTimesMgr : MonoSingleton<WheelEventLimitTimesMgr>
{
    /// <summary>
    /// Handles of the search and the countdown. A new routine is started only when its handle is
    /// null or done, so repeated events do not pile up routines.
    /// </summary>
    private Routine? _limitCorId, _countdownId;

    public SnoutkinWheelEventLimitTimeConfigAry? WheelEventLimitTimeConfig { get; private set; }

    /// <summary>The prize is there to be won now.</summary>
    public bool IsWheelLimitTimesOnline { get; private set; }

    /// <summary>The hours that the last search found, and the prize for the player's stage.</summary>
    public ActivityConfig? LimitTargetItem { get; private set; }
    public SnoutkinWheelEventLimitTimeConfig? LimitTimeConfig { get; private set; }

    private static ActivityCenterMgr Center => ActivityCenterMgr.Instance;

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.WheelEventLimitTimeOnline, OnWheelEventLimitTimeOnlineHandle),
        (EventNames.ConfigChangeEvent, _ => StartRoutine(LoadAndCheck(onlyWhenOffline: true))),
        (EventNames.CheckWheelLimitTimeEvent, _ => StartRoutine(LoadAndCheck(onlyWhenOffline: false))),
        (EventNames.ActivityCenterInitComplete, _ => StartActCountdown()),
        (EventNames.OpenNextOrbelleEvent, _ => StartRoutine(CheckBackAtTheWheel())),
    ];

    private IEnumerator LoadAndCheck(bool onlyWhenOffline)
    {
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinWheelEventLimitTimeConfigAry>(ConfigKeys.SnoutkinWheelEventLimitTimeConfig,
            table => WheelEventLimitTimeConfig = table as SnoutkinWheelEventLimitTimeConfigAry);
        // A changed table does not start a search while a prize is online;
        // CheckWheelLimitTimeEvent starts one in either case.
        if (!onlyWhenOffline || !IsWheelLimitTimesOnline)
            StartCheckLimitTimesEvent();
    }

    private IEnumerator CheckBackAtTheWheel()
    {
        yield return Wait.Until(TaskPredicate.GameSceneAtPlay);
        StartCheckLimitTimesEvent();
    }

    private void OnWheelEventLimitTimeOnlineHandle(object? arg)
    {
        // A repeat of the present state is dropped, as is an argument that is not a bool, so only
        // a real change starts the countdown or the search.
        if (arg is not bool isOnline || isOnline == IsWheelLimitTimesOnline)
            return;
        IsWheelLimitTimesOnline = isOnline;
        if (isOnline)
        {
            StartActCountdown();
            return;
        }
        Debug.Log("[WheelEventLimitTimesMgr] WheelLimitTimes offline!");
        StartCheckLimitTimesEvent();
    }

    public void StartCheckLimitTimesEvent()
    {
        if (_limitCorId is not { IsDone: false })
            _limitCorId = StartRoutine(CheckLimitTimeEvent());
    }

    /// <summary>Looks every second, until the hour has come and the player's stage has a prize.</summary>
    private IEnumerator CheckLimitTimeEvent()
    {
        // An empty list ends the search for good; one of the events above has to start it again.
        while (Center.wheelLimitTimeEventList.Count > 0)
        {
            // When several activities match, the last in the list wins; when none does, this
            // becomes null and no row can be found below.
            LimitTargetItem = Center.wheelLimitTimeEventList.LastOrDefault(static row => Center.CheckActivityMatch(row, ActivityName.WheelEventLimitTime));
            var (level, room) = PlayerStage;
            // While a prize is online the condition stops before GetLimitTimeConfig, so
            // LimitTimeConfig keeps the row that was announced.
            if (!IsWheelLimitTimesOnline && GetLimitTimeConfig(level, room) != null)
            {
                // A row is found only when LimitTargetItem is set, hence the "!". The activity is
                // appended before the event goes out, so that listeners can already find it.
                Center.AppendNewActivityData(ActivityName.WheelEventLimitTime, LimitTargetItem!);
                EventCenter.Invoke(EventNames.WheelEventLimitTimeOnline, true);
                yield break;
            }
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    /// <summary>Of the event that runs now.</summary>
    private static (int Level, int Room) PlayerStage => NewWheelEventMgr.Instance is { newWheelEventData: { } score } hunt && hunt.IsValid()
        ? (score.GetCurProgressLevel(), score.RoomID)
        : (ActWheelEventMgr.Instance.GetActWheelEventData().GetCurStage() + 1, ActWheelEventMgr.Instance.GetActWheelEventData().RoomId);

    public List<SnoutkinWheelEventLimitTimeConfig> GetSnoutkinWheelEventLimitTimeConfigBySID(long sid) =>
        [.. WheelEventLimitTimeConfig?.Ary.Where(row => row.SID == sid) ?? []];

    /// <summary>The prize for a stage, counted from 1.</summary>
    public SnoutkinWheelEventLimitTimeConfig? GetLimitTimeConfig(int level, int roomId)
    {
        // RoomIds is a list parted by commas, and its entries are compared whole: room 2 is found
        // in "1,2" but not in "1,12".
        string room = roomId.ToString(CultureInfo.InvariantCulture);
        // Not a mere lookup: each call overwrites LimitTimeConfig, with null too when no hour is
        // set, the table is not loaded or no row fits.
        return LimitTimeConfig = LimitTargetItem is not { } hours ? null
            : GetSnoutkinWheelEventLimitTimeConfigBySID(hours.SID).Find(row => row.Level == level && row.RoomIds.Split(',').Contains(room));
    }

    /// <summary>Watches the end of the hour, also when the list of activities is built anew meanwhile.</summary>
    public void StartActCountdown()
    {
        // A countdown that is still running keeps the end time it was started with.
        if (IsWheelLimitTimesOnline && LimitTargetItem is { } hours && _countdownId is not { IsDone: false })
            _countdownId = StartRoutine(CountDown(hours.EndTime));
    }

    private static IEnumerator CountDown(long end)
    {
        // An end that has already passed skips the loop, and the prize goes offline at once.
        while (ActivityData.ServerSeconds < end)
            yield return Yielders.GetWaitForSeconds(1);
        EventCenter.Invoke(EventNames.WheelEventLimitTimeOnline, false);
    }
}
