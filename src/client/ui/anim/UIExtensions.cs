/*
 * Starts tweens that run a scroll view, a fill or a number to its end value, and sets one or both
 * anchored coordinates of an element. The running methods all finish in Then, which hangs on the
 * optional callback and hands back the element, not the tween, so calls can be chained on the
 * element.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Lets an element run to a value, and sets single parts of its place.</summary>
public static class UIExtensions
{
    /// <summary>
    /// The callback has no default value, so the call with three arguments inside cannot mean this
    /// method again. Without a curve the tween keeps its own easing.
    /// </summary>
    public static ScrollView ScrollTo(this ScrollView scrollView, float endValue, float duration, bool isVertical, Action? callback, Curve? curve = null)
    {
        var tween = scrollView.ScrollTo(endValue, duration, isVertical);
        if (curve != null)
            tween.WithCurve(curve);
        return Then(scrollView, tween, callback);
    }

    public static UIFillSlicedImage ProgressTo(this UIFillSlicedImage progress, float endValue, float duration, Action? callback = null) =>
        Then(progress, progress.FillTo(endValue, duration), callback);

    /// <summary>Counts from the number that stands there.</summary>
    public static Text NumberProgressTo(this Text text, int end, float duration, Action? callback = null)
    {
        // Only a plain whole number in the range of int counts as a start: "250" starts at 250,
        // while "1,250", as SplitNumberProgressTo writes it, or an empty text starts at 0.
        long start = int.TryParse(text.Content, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;
        return Then(text, Tween.Amount(start, end, duration, v => text.Content = v.ToString(CultureInfo.InvariantCulture), target: text), callback);
    }

    /// <summary>Counts with "," between groups of three digits.</summary>
    public static Text SplitNumberProgressTo(this Text text, long start, long end, float duration, Action? callback = null) =>
        Then(text, Tween.Amount(start, end, duration, v => text.Content = StringUtils.FormatNumberWithSplit(v), target: text), callback);

    /// <summary>
    /// Giving back the element's own type T lets a caller go on with a Text or ScrollView without a
    /// cast.
    /// </summary>
    private static T Then<T>(T element, Tween tween, Action? callback)
    {
        if (callback != null)
            tween.OnEnd(callback);
        return element;
    }

    public static void SetAnchoredPos(this Node element, float x, float y) => element.AnchoredPosition = (x, y);
    /// <summary>
    /// The position is written as a pair, so the coordinate that should stay is read at this moment
    /// and written back.
    /// </summary>
    public static void SetAnchoredPosX(this Node element, float x) => element.AnchoredPosition = (x, element.AnchoredPosition.Y);
    public static void SetAnchoredPosY(this Node element, float y) => element.AnchoredPosition = (element.AnchoredPosition.X, y);
    public static void SetAnchoredPos(this Component element, float x, float y) => element.Node.SetAnchoredPos(x, y);
    public static void SetAnchoredPosX(this Component element, float x) => element.Node.SetAnchoredPosX(x);
    public static void SetAnchoredPosY(this Component element, float y) => element.Node.SetAnchoredPosY(y);
}
