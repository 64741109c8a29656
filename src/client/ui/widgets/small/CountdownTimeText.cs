/*
 * Keeps an end time and drives the text from the seconds left until then; StartCountdown stores
 * the end, and OnEnable takes the count up again while it is still ahead.
 */
namespace Snoutkin.Client;

/// <summary>Counts down to a moment of the player's clock, once a second.</summary>
public sealed class CountdownTimeText : Component
{
    [Child] private Text _timeText = null!;
    [FromTemplate] private bool _isTimeoutHide;
    private Action? _endCallback;
    private long _endTimestamp;
    private Routine? _countdown;

    protected override void OnEnable()
    {
        if (NewDays.LocalTimeStamp < _endTimestamp)
            CountDown();
    }

    /// <param name="endTimestamp">Unix seconds.</param>
    public void StartCountdown(long endTimestamp, Action? callback = null)
    {
        (_endTimestamp, _endCallback) = (endTimestamp, callback);
        if (Node.IsActive)
            CountDown();
    }

    private void CountDown()
    {
        _countdown?.Stop();
        // The rest is worked out from the clock at each call: an end of 1000 at clock 940 gives
        // 60.
        _countdown = this.CountDown(_timeText, () => _endTimestamp - NewDays.LocalTimeStamp, () =>
        {
            if (_isTimeoutHide)
                Node.SetActive(false);
            // Comes after the hiding, so a callback that shows the object again has the last word.
            _endCallback?.Invoke();
        }, "");
    }
}
