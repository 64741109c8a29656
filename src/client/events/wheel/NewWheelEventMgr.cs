/*
 * Runs the wheel-score event from login to its end. Login loads the tables, and the activity
 * centre's start also loads the player's progress, which puts the scoring slots on the wheel and
 * starts WatchEnd. A spin that scores enters through OnWheelScoreHandle, is priced from the table
 * and goes to AddScore, which updates newWheelEventData and announces the gain.
 * GetReplaceWheelItems works out the changed slots from the grids in that data.
 */
using System.Collections;
using ProtoWheelEventType = Tarnwick.Com.Orbelle.Proto.WheelEventType;

namespace Snoutkin.Client;

/// <summary>The wheel-score event: some coin slots of the wheel give points, which fill levels and decide a ranking.</summary>
public sealed partial class NewWheelEventMgr : MonoSingleton<NewWheelEventMgr>
{
    private const string LogTag = "[NewWheelEventMgr]";

    private readonly List<NewWheelEventRankRewardData> _rankRewardConfigList = [];
    private SnoutkinWheelScoreRankRewardConfigAry? _wheelEventRankConfigAry;
    /// <summary>
    /// Set while WatchEnd runs and null otherwise, which keeps it to one watch at a time.
    /// </summary>
    private Routine? _endWatch;

    public SnoutkinWheelEventScoreConfigAry? WheelEventScoreConfigAry { get; private set; }

    /// <summary>None until the server has told it.</summary>
    public NewWheelEventData? newWheelEventData { get; private set; }

    private static ActivityData? Record => ActivityCenterMgr.Instance.GetActivityData(ActivityName.NewWheelEvent);

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.LoginSuccess, _ => StartRoutine(RequestConfig())),
        (EventNames.ActivityCenterInitComplete, OnActivityCenterInit),
        (EventNames.OpenNextOrbelleEvent, OnOpenNextOrbelle),
        (EventNames.WheelEventRotateWheelScore, OnWheelScoreHandle),
    ];

    /// <summary>
    /// Checks the remaining time only; an event marked as done is still valid here.
    /// </summary>
    public bool IsValid() => Record is { LeftSecond: > 0 };

    private void OnActivityCenterInit(object? _)
    {
        if (IsValid())
            StartRoutine(GetNewWheelEventInfo(null));
    }

    private void OnOpenNextOrbelle(object? _)
    {
        // Before the server has named any grids there is nothing to put on the wheel.
        if (IsValid() && newWheelEventData is { Grids.Count: > 0 })
            ReplaceWheelItems();
    }

    /// <summary>When the event is over, coins are won again where points were, and the next event may have begun.</summary>
    private IEnumerator WatchEnd()
    {
        // Looks once a second and stops when the time runs out, the event is done or the record
        // disappears.
        while (Record is { LeftSecond: > 0, IsDone: false })
            yield return Yielders.GetWaitForSeconds(1);
        // Holds the reset back while a wheel event animation is running.
        yield return Wait.While(static () => ActWheelEventMgr.Instance.IsActWheelEventAnimation);
        // Emptied before the activity list is requested, so that progress loaded for a next event
        // can start a new watch.
        _endWatch = null;
        EventCenter.Invoke(EventNames.ResetWheelItemsEvent);
        yield return ActivityCenterMgr.Instance.RequestActivityCenterList(null);
    }

    private void OnWheelScoreHandle(object? arg)
    {
        // Stricter than IsValid: a finished event takes no more points, even with time left.
        if (Record is not { LeftSecond: > 0, IsDone: false } record)
        {
            Debug.Log(LogTag + " OnWheelScoreHandle actData is done ");
            return;
        }
        if (arg is not PlayResultData result)
        {
            Debug.Log(LogTag + " OnWheelScoreHandle data is null ");
            return;
        }
        var kind = KindOf(result.ItemData.EventType);
        // Without a loaded table the points are worked out from an empty one. The spin's word goes
        // along so that the data can tell whether the server's total already holds this gain.
        AddScore((int)SpinPoints.InWheelScore(WheelEventScoreConfigAry?.Ary ?? [], record.SID, kind, result.Multiple), kind, result.Word);
    }

    /// <summary>The protocol's number for a slot that scores.</summary>
    public static ProtoWheelEventType KindOf(string slot) => slot switch
    {
        WheelEventType.WheelScore1 => ProtoWheelEventType.WheelScore1,
        WheelEventType.WheelScore2 => ProtoWheelEventType.WheelScore2,
        WheelEventType.WheelScore3 => ProtoWheelEventType.WheelScore3,
        _ => ProtoWheelEventType.Init,
    };

    public void AddScore(int score, ProtoWheelEventType eventType, long word = long.MaxValue)
    {
        if (!IsValid() || newWheelEventData == null)
        {
            Debug.Log(LogTag + "  AddScore wheelScore not online!");
            return;
        }
        newWheelEventData.AddCumulateScore(score, word);
        // Runs even when AddCumulateScore has skipped the gain because of its word: the total
        // stays as it is, but the player still sees the points. NewActWheelEvent listens for this
        // event and presents them.
        ActWheelEventMgr.Instance.ShowGain(EventNames.NewWheelEventScoreIncrease, new NewWheelEventScoreIncreaseParams(score, eventType));
    }

    /// <summary>The rows of the running event.</summary>
    public List<WheelScoreConfig> GetWheelEventConfig() => Record is { } record
        ? [.. WheelEventScoreConfigAry?.Ary.Where(row => row.SID == record.SID && row.Enable == 1) ?? []] : [];

    /// <summary>
    /// Gives 0 when the event has no record, the table is missing or no enabled row has this type.
    /// </summary>
    public int GetWheelEventScore(ProtoWheelEventType eventType) => (int)(GetWheelEventConfig().Find(row => row.EventType == eventType)?.Score ?? 0);

    /// <summary>Puts the event's slots on the wheel.</summary>
    public static void ReplaceWheelItems() => EventCenter.Invoke(EventNames.ResetWheelItemsEvent);

    /// <summary>Each grid turns one coin slot, the last of those that it names.</summary>
    public List<WheelItemData> GetReplaceWheelItems()
    {
        var slots = Global.UserData.WheelInfoData.GetLastItems();
        foreach (var grid in newWheelEventData?.Grids ?? [])
        {
            // "Last" means the place on the wheel, not the order in Indexs. If a grid names the
            // coin slots at places 1 and 6, place 6 turns. That slot is no longer Money, so a
            // second grid with the same ids turns place 1.
            int at = slots.FindLastIndex(slot => slot.EventType == WheelEventType.Money && grid.Indexs.Contains(slot.RewardId));
            if (at < 0)
                continue;
            Debug.Log(StringUtils.Format("{0} old type: {1}, new type: {2}", LogTag, slots[at].EventType, grid.EventType));
            // RewardId and Index are carried over, so the slot keeps its place and identity. The
            // type is stored as text because slots carry strings, which KindOf turns back into the
            // protocol's number after a spin.
            slots[at] = new WheelItemData { RewardId = slots[at].RewardId, Index = slots[at].Index, EventType = grid.EventType.ToString(), Value = 1 };
        }
        return slots;
    }
}
