namespace Snoutkin.Client;

/// <summary>How long an event still fills boxes, as a row of the shop.</summary>
public sealed class StoreCardsBoomCountdownItem : Component
{
    [Child("Text")] private Text _countdownText = null!;

    private Routine? _countdown;

    public void SetData(string activityId)
    {
        _countdown?.Stop();
        _countdownText.Content = "";
        if (ActivityCenterMgr.Instance.GetActivityData(activityId) is { LeftSecond: > 0 } activity)
            _countdown = this.CountDown(_countdownText, () => activity.LeftSecond, () =>
            {
                _countdownText.Content = "";
                EventCenter.Invoke(EventNames.CardsBoomOffline);
            });
    }
}
