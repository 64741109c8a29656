using System.Collections;

namespace Snoutkin.Client;

/// <summary>How long an event still fills boxes, as a row of the shop.</summary>
public sealed class StoreCardsBoomCountdownItem : Component
{
    [Child("Text")] private Text _countdownText = null!;
    private ActivityData? _actData;
    private Routine? _countdown;

    public void SetData(string activityId)
    {
        _actData = ActivityCenterMgr.Instance.GetActivityData(activityId);
        _countdown?.Stop();
        _countdownText.Content = "";
        if (_actData is { LeftSecond: > 0 })
            _countdown = StartRoutine(Countdown());
    }

    private IEnumerator Countdown()
    {
        while (_actData is { LeftSecond: > 0 and var left })
        {
            _countdownText.Content = StringUtils.FormatLanguage("ActivityCenter.Act.RemainTime.Tips", StringUtils.SecondToDHMS(left));
            yield return Yielders.GetWaitForSeconds(1);
        }
        _countdownText.Content = "";
        EventCenter.Invoke(EventNames.CardsBoomOffline);
    }
}
