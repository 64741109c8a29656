namespace Snoutkin.Client;

/// <summary>A counter that counts up to a new amount, and throbs while it does.</summary>
public sealed class UserAssetNode : Component
{
    private const float FrameTime = 1f / 30;
    private static readonly float[] Growth = [1.225f, 1.25f, 1.275f, 1.3f, 1.35f, 1.4f];

    [Child("Display")] private Text _display = null!;

    /// <summary>A second copy of the number, behind it, that flies off when the counting begins to rest.</summary>
    [Child("Animat")] private Text _animat = null!;

    private readonly List<Tween> _tweenList = [];
    private long _lastValue, _goal;

    /// <summary>What the counter shows, or showed before it began to count.</summary>
    public long Value => _lastValue;

    /// <summary>As far as the counter has room: a long number would grow over its icon.</summary>
    private float Grown(float scale) => Math.Clamp(_display.Node.Width / Math.Max(1, _display.PreferredWidth), 1.04f, scale);

    protected override void Start()
    {
        SetValue(_lastValue);
        _animat.Node.SetActive(false);
    }

    public void SetValue(long value)
    {
        _lastValue = _goal = value;
        _display.Content = _animat.Content = StringUtils.FormatNumberWithSplit(value);
    }

    public void TweenTo(long toValue)
    {
        if (toValue == _lastValue)
        {
            // A price that was refused comes back while it is still being counted off.
            if (_goal != toValue)
                Settle(toValue);
            return;
        }
        StopAllTween();
        _goal = toValue;
        var number = _display.Node;
        _tweenList.Add(Tween.Sequence([
            number.ScaleTo(Grown(1.2f), 2 * FrameTime, Ease.Linear),
            Tween.Call(() => Count(toValue)),
            .. Growth.Select(scale => number.ScaleTo(Grown(scale), 2 * FrameTime, Ease.Linear)),
            number.ScaleTo(1, 2 * FrameTime, Ease.Linear),
            Tween.Call(FlyOff),
        ]));
    }

    private void Settle(long value)
    {
        StopAllTween();
        SetValue(value);
        _display.Node.Scale = 1;
    }

    private void Count(long toValue) => _tweenList.Add(Tween.Amount(_lastValue, toValue, 25 * FrameTime,
        value => _display.Content = _animat.Content = StringUtils.FormatNumberWithSplit(value), Ease.Linear, _display)
        .OnEnd(() =>
        {
            _lastValue = toValue;
            _display.Content = _animat.Content = StringUtils.FormatNumberWithSplit(toValue);
        }));

    private void FlyOff()
    {
        // Without room around it, it would only blur the number.
        if (Grown(1.8f) < 1.3f)
            return;
        var copy = _animat.Node;
        (copy.Scale, _animat.Alpha) = (Grown(1.4f), 0.6f);
        copy.SetActive(true);
        _tweenList.Add(Tween.Sequence(
            Tween.Together(copy.ScaleTo(Grown(1.6f), 3 * FrameTime, Ease.Linear), _animat.FadeTo(0.5f, 3 * FrameTime, Ease.Linear)),
            Tween.Together(copy.ScaleTo(Grown(1.8f), 7 * FrameTime, Ease.Linear), _animat.FadeTo(0, 7 * FrameTime, Ease.Linear)))
            .OnGone(HideCopy));
    }

    private void HideCopy()
    {
        if (!_animat.IsAlive())
            return;
        _animat.Alpha = 1;
        _animat.Node.SetActive(false);
    }

    public void StopAllTween()
    {
        foreach (var tween in _tweenList.ToArray())
            tween.Kill();
        _tweenList.Clear();
    }
}
