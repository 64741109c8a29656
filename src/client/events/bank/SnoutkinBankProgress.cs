/*
 * Draws a fill level as the height of a mask and writes the amount as a number. SetMaxValue must
 * come before SetProgress, which works out the share from it and lets a tween drive SetMaskHeight.
 */
namespace Snoutkin.Client;

/// <summary>How high the energy stands in the bank.</summary>
public sealed class SnoutkinBankProgress : Component
{
    private const float _minSizeHeight = 11.3f, Seconds = 1.5f;

    [Child("Mask")] private Node _maskRT = null!;

    private long _maxValue;
    private float _fill;

    /// <summary>Shows the amount; it stands before the glass.</summary>
    public Text? NumText { get; set; }

    public void SetMaxValue(long maxValue) => _maxValue = maxValue;

    public void SetProgress(long value, bool needAnimation, Action? callback)
    {
        float target = _maxValue > 0 ? Math.Clamp((float)value / _maxValue, 0, 1) : 0;
        Tween.KillOf(this);
        Tween.Value(_fill, target, needAnimation ? Seconds : 0, SetMaskHeight, target: this).OnEnd(() =>
        {
            // During the tween the number is a clamped, rounded share of the maximum; the end
            // writes the exact value, even one above the maximum.
            SetNumText(value);
            callback?.Invoke();
        });
    }

    private void SetMaskHeight(float fill)
    {
        _fill = fill;
        // In a node 100 high, half full gives 11.3 + 88.7 * 0.5 = 55.65; an empty bank gets 0, not
        // 11.3.
        _maskRT.SetSize((_maskRT.Width, fill <= 0 ? 0 : _minSizeHeight + (Node.Height - _minSizeHeight) * fill));
        SetNumText((long)(fill * _maxValue));
    }

    private void SetNumText(long value)
    {
        if (NumText != null)
            NumText.Content = value.ToString(System.Globalization.CultureInfo.InvariantCulture);
    }
}
