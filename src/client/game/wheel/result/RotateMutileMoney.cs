/*
 * Shows the multiplier of a spin beside a copy of the winning slot, while the slot itself is made
 * invisible. Either public routine runs Play with its own way to measure the copy and closes the
 * window when Play is over. Play moves the copy aside, snaps the label in, starts the echo and
 * restores everything in its finally block. The label and the echo's label are both laid out by
 * MultipleItem.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Lifts the slot that won out of the wheel and puts its multiplier beside it.</summary>
public sealed class RotateMutileMoney : UIWin
{
    /// <summary>The pictures of the digits are wider than what is seen of them.</summary>
    private const float Air = 12;

    [Child("Content")] private Node _trans = null!;
    [Child("Content/Multiple")] private Node _itemTrans = null!;
    [Child("Content/Echo")] private Group _echo = null!;
    [Child("Content/Echo/Multiple")] private Node _echoLabel = null!;

    /// <summary>The label that snaps in: the sign and the digits.</summary>
    private sealed class MultipleItem(Node trans)
    {
        private readonly Text xImage = trans.Find("XImage")!.Get<Text>()!;
        private readonly Text multiple = trans.Find("Multiple")!.Get<Text>()!;

        /// <summary>The label is as wide as what it says, and begins at its node's place.</summary>
        public void SetMultiple(int value)
        {
            multiple.Content = value.ToString(CultureInfo.InvariantCulture);
            // Widths are read after the text is set, as they depend on it. With a sign of 20 and
            // digits of 50 the label is 70 wide, the sign placed at 10 and the digits at 45.
            float sign = xImage.PreferredWidth, digits = multiple.PreferredWidth;
            trans.SetSize((sign + digits, trans.Height));
            xImage.Node.LocalPosition = (sign * 0.5f, 0);
            multiple.Node.LocalPosition = (sign + digits * 0.5f, 0);
        }

        public Tween Fade(float alpha, float seconds, Ease ease = Ease.OutQuad) =>
            Tween.Together(xImage.FadeTo(alpha, seconds, ease), multiple.FadeTo(alpha, seconds, ease));

        public Tween Scale(float scale, float seconds, Ease ease) =>
            Tween.Together(xImage.Node.ScaleTo(scale, seconds, ease), multiple.Node.ScaleTo(scale, seconds, ease));

        /// <summary>
        /// Starts at twice the size, so that Scale makes the label shrink into place while Fade
        /// shows it.
        /// </summary>
        public void Hide() => (xImage.Alpha, multiple.Alpha, xImage.Node.Scale, multiple.Node.Scale) = (0, 0, 2, 2);
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        _itemTrans.SetActive(false);
        _echo.Node.SetActive(false);
    }

    /// <summary>For coins. A single bet has no multiplier to show.</summary>
    public IEnumerator PlayMultipleAnimat(PlayResultData playResultData)
    {
        if (playResultData.Multiple != 1)
            yield return StartRoutine(Play(playResultData, CalculateWheelItemWidth));
        CloseWithoutParam();
    }

    /// <summary>For event points, whose label is one picture.</summary>
    public IEnumerator PlayItemMultipleAnimat(PlayResultData playResultData)
    {
        yield return StartRoutine(Play(playResultData, static label => label.Width));
        CloseWithoutParam();
    }

    public static float CalculateWheelItemWidth(Node trans) => trans.Children.Sum(static part => part.Width);

    private IEnumerator Play(PlayResultData result, Func<Node, float> measure)
    {
        var wheel = WheelMgr.Instance.WheelView;
        // Without a living wheel or slot nothing is shown, and the caller goes straight on to
        // close the window.
        if (!wheel.IsAlive() || !wheel.ItemTransDict.TryGetValue(result.ItemData.Index, out var slot) || !slot.IsAlive())
            yield break;
        var slotGroup = slot.GetOrAdd<Group>();
        var copy = CopyOf(slot, _trans);
        Node? echo = null;
        // Hidden by alpha, not deactivated, so the copy takes its place by sight while the slot
        // stays in the wheel.
        slotGroup.Alpha = 0;
        try
        {
            var label = ShowLabel(result.Multiple);
            float width = measure(copy), labelWidth = _itemTrans.Width;
            // Set from the copy's place before it slides. A copy 100 wide puts the label 50 - 12 =
            // 38 to its right; a label 70 wide then sends the copy 35 to the left.
            _itemTrans.LocalPosition = copy.LocalPosition + (width * 0.5f - Air, 0);
            yield return Tween.Sequence(
                copy.LocalMoveTo(copy.LocalPosition - (labelWidth * 0.5f, 0), 0.2f, Ease.Linear),
                Tween.Call(static () => AudioPlayer.Play(AudioNames.WheelMutipleMoney)),
                Tween.Wait(0.026666667f),
                Tween.Together(label.Fade(1, 0.083333336f, Ease.InSine), label.Scale(0.75f, 0.083333336f, Ease.InSine)),
                Tween.Call(() => echo = PlayEcho(slot.Position, copy, result.Multiple)),
                label.Scale(0.9f, 0.033333335f, Ease.InSine),
                Tween.Wait(0.85f),
                label.Fade(0, 0.2f));
        }
        finally
        {
            // Also runs if a step throws, so the wheel does not keep an invisible slot.
            slotGroup.Alpha = 1;
            copy.Destroy();
            echo?.Destroy();
            _echo.Node.SetActive(false);
            _itemTrans.SetActive(false);
        }
    }

    private MultipleItem ShowLabel(int multiple)
    {
        _itemTrans.SetActive(true);
        var label = new MultipleItem(_itemTrans);
        // Sets the width of _itemTrans, which Play reads right after this method.
        label.SetMultiple(multiple);
        label.Hide();
        return label;
    }

    /// <summary>Slot and label swell once more and fade, as if the sound could be seen.</summary>
    private Node PlayEcho(Vec2 place, Node slot, int multiple)
    {
        var mirror = _echo.Node;
        // The echo takes 1.15 seconds but Play ends about 1.08 after starting it, so an earlier
        // echo's tween may still hold the mirror.
        Tween.KillOf(mirror);
        (mirror.Position, mirror.Scale, _echo.Alpha) = (place, 1, 0);
        mirror.SetActive(true);
        new MultipleItem(_echoLabel).SetMultiple(multiple);
        // Placed after the mirror, whose own move would carry its children along.
        _echoLabel.Position = _itemTrans.Position;
        Tween.Sequence(
            Tween.Wait(0.15f),
            Tween.Call(() => _echo.Alpha = 1),
            Tween.Together(_echo.FadeTo(0, 1, Ease.OutSine), mirror.ScaleTo(1.8f, 1, Ease.OutSine))).Of(mirror);
        return CopyOf(slot, mirror);
    }

    /// <summary>Stands upright at the same place, whatever the angle of the disc.</summary>
    private static Node CopyOf(Node node, Node parent)
    {
        var copy = UIWheelItem.CopyPictures(node, parent);
        (copy.Position, copy.Rotation) = (node.Position, 0);
        return copy;
    }
}
