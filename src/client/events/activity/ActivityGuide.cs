/*
 * Points a finger at an event's entrance, going through the activity centre first when the event
 * is placed there. A subclass runs the enumerator from StartActivityGuide, while Update watches
 * the same id and gives up once the event is no longer active.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Leads the player to an event, wherever its entrance stands.</summary>
public abstract class ActivityGuide(GuideID type) : ForceGuideBase(type)
{
    private string? _activityId;

    protected IEnumerator StartActivityGuide(string activityId, GuideTargetID target)
    {
        _activityId = activityId;
        // Not an iterator itself: the place is read when the method is called, and a later move of
        // the event does not change the path.
        return ActivityCenterMgr.Instance.GetActivityData(activityId) is { Position: ActivityPosition.ActivityPanel }
            ? GuideInActivityPanel(activityId, target)
            : GuideInMainEntrance(target);
    }

    /// <summary>When the event is over, the finger would lead nowhere.</summary>
    public override void Update()
    {
        base.Update();
        // A missing record counts as over, a missing manager does not. Before StartActivityGuide
        // has set the id nothing is checked.
        if (_activityId != null && !IsCompleted && ActivityCenterMgr.Instance is { } center && center.GetActivityData(_activityId) is not { IsActive: true })
            GiveUp();
    }

    private IEnumerator GuideInMainEntrance(GuideTargetID target)
    {
        yield return null;
        yield return PointAt(target);
    }

    private IEnumerator GuideInActivityPanel(string activityId, GuideTargetID target)
    {
        yield return GuideInMainEntrance(GuideTargetID.ActionActivityEntrance);
        yield return Yielders.GetWaitForSeconds(1);
        EventCenter.Invoke(EventNames.MoveToActivityItem, activityId);
        yield return WaitForFingerTargetRegister(target);
        yield return Yielders.GetWaitForSeconds(.5f);
        yield return PointAt(target);
    }

    /// <summary>Nothing may slide over the target meanwhile.</summary>
    private IEnumerator PointAt(GuideTargetID target)
    {
        // Waits before locking, so gestures stay free until the target exists.
        yield return WaitForFingerTargetRegister(target);
        NoviceGuideMgr.Instance.IsLockGesture = true;
        try
        {
            yield return ShowFinger(target, 0, "", 0);
            yield return WaitFingerClickFinish();
        }
        finally
        {
            // In a finally block, so that an exception or disposal during the wait also lifts the
            // lock.
            NoviceGuideMgr.Instance.IsLockGesture = false;
        }
    }
}
