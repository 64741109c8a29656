/*
 * Shows and hides the timed prize on the bar as its event goes on and off. The online handler
 * plays the appear or the disable clip, and the animator's rest event hides the item once the
 * prize is over. ShowLimitTimeOfStage sets the item directly, without a clip, when the stage has
 * changed. Listening starts and stops with the bar being enabled and disabled.
 */
namespace Snoutkin.Client;

// The prize of the hour, above that of the stage.
public abstract partial class WheelEventBar
{
    private const string AppearClip = "limitRewardAppear", DisableClip = "limitRewardDisable", RestEvent = "wheelNormal";

    [Child("Panel/LimitTime")] private WheelEventLimitTimeItem _limitTimeItem = null!;
    [Child("Panel")] private ClipPlayer _rewardNodeAnimator = null!;

    private static WheelEventLimitTimesMgr LimitTimes => WheelEventLimitTimesMgr.Instance;

    /// <summary>As the server counts them.</summary>
    protected abstract int RoomId { get; }

    private void AwakeLimitTime()
    {
        _limitTimeItem.Node.SetActive(false);
        _rewardNodeAnimator.OnEvent = (name, _) =>
        {
            Debug.Log(Tag + " OnAnimatorHandle eventName: " + name);
            // The prize may have come back while the disable clip ran, so this is asked again
            // before hiding.
            if (name == RestEvent && !LimitTimes.IsWheelLimitTimesOnline)
                _limitTimeItem.Node.SetActive(false);
        };
    }

    private void ListenToLimitTime()
    {
        // The prize can be online before the bar listens, and that announcement is missed; the
        // handler is therefore also called directly below.
        EventCenter.AddListener(EventNames.WheelEventLimitTimeOnline, OnWheelEventLimitTimeOnlineHandle);
        // The last event's stage had another prize.
        if (LimitTimes.IsWheelLimitTimesOnline && LimitTimes.GetLimitTimeConfig(ShownLevel, RoomId) != null)
            OnWheelEventLimitTimeOnlineHandle(true);
    }

    private void StopListeningToLimitTime() => EventCenter.RemoveListener(EventNames.WheelEventLimitTimeOnline, OnWheelEventLimitTimeOnlineHandle);

    private void OnWheelEventLimitTimeOnlineHandle(object? arg)
    {
        // Null or any value other than true counts as offline.
        bool isOnline = arg is true;
        Debug.Log($"{Tag} OnWheelEventLimitTimeOnlineHandle {(isOnline ? AppearClip : DisableClip)}");
        if (isOnline)
        {
            _limitTimeItem.Node.SetActive(true);
            _limitTimeItem.SetData();
        }
        // Going offline with the item already hidden plays nothing.
        if (isOnline || _limitTimeItem.Node.ActiveSelf)
            _rewardNodeAnimator.Play(isOnline ? AppearClip : DisableClip);
    }

    /// <summary>Another stage, another prize; some have none.</summary>
    private void ShowLimitTimeOfStage()
    {
        bool isShown = LimitTimes.GetLimitTimeConfig(ShownLevel, RoomId) != null && LimitTimes.IsWheelLimitTimesOnline;
        _limitTimeItem.Node.SetActive(isShown);
        if (isShown)
            _limitTimeItem.UpdateStageReward();
    }
}
