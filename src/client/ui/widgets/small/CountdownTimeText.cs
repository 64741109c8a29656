using System.Collections;

namespace Snoutkin.Client;

/// <summary>Counts down to a moment of the player's clock, once a second.</summary>
public sealed class CountdownTimeText : Component
{
    [Child] private Text _timeText = null!;
    [FromTemplate] private bool _isTimeoutHide;
    private Action? _endCallback;
    private long _endTimestamp;

    protected override void OnEnable()
    {
        if (NewDays.LocalTimeStamp < _endTimestamp)
            StartRoutine(Countdown());
    }

    /// <param name="endTimestamp">Unix seconds.</param>
    public void StartCountdown(long endTimestamp, Action? callback = null)
    {
        (_endTimestamp, _endCallback) = (endTimestamp, callback);
        if (Node.IsActive)
            StartRoutine(Countdown());
    }

    private IEnumerator Countdown()
    {
        for (long left; (left = _endTimestamp - NewDays.LocalTimeStamp) > 0;)
        {
            _timeText.Content = StringUtils.SecondToDHMS(left);
            yield return Yielders.GetWaitForSeconds(1);
        }
        if (_isTimeoutHide)
            Node.SetActive(false);
        _endCallback?.Invoke();
    }
}
