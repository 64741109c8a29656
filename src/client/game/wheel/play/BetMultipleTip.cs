/*
 * Shows a short message about the chosen multiplier. Show closes a tip that is still open and
 * opens the window with new parameters; OnOpen then writes the text and starts the animation,
 * whose end closes the window.
 */
using System.Collections;

namespace Snoutkin.Client;

public enum BetMultipleTipType { Enough = 0, Lack = 1 }

public sealed class BetMultipleTipParam(BetMultipleTipType type, int multiple)
{
    public BetMultipleTipType Type { get; } = type;
    public int Multiple { get; } = multiple;
}

/// <summary>Tells the player whether the multiplier just chosen can be paid, then closes by itself.</summary>
public sealed class BetMultipleTip : UIWin
{
    [Child("Container")] private Node _conTrans = null!;
    [Child("Container/Text")] private Text _text = null!;
    [Child("Container")] private Group _canvasGroup = null!;
    private BetMultipleTipParam? _param;
    private Tween? _tween;

    /// <summary>
    /// Closing first lets quick taps replace the message instead of waiting for the old one.
    /// </summary>
    public static IEnumerator Show(BetMultipleTipParam param)
    {
        UIManager.Instance.CloseWin(WinID.BetMultipleTip);
        yield return UIManager.Instance.OpenWin(WinID.BetMultipleTip, null, param);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Parameters of another type become null, and the text is then left as it was.
        _param = openParams as BetMultipleTipParam;
        SetContent();
        PlayAppearAnimat();
    }

    private void SetContent()
    {
        // The last run faded the group to 0, so it has to be made visible again.
        _canvasGroup.Alpha = 1;
        if (_param != null)
            _text.Content = StringUtils.FormatLanguage(_param.Type == BetMultipleTipType.Enough ? "Bet.Tip.Enough" : "Bet.Tip.Lack", _param.Multiple);
    }

    private void PlayAppearAnimat()
    {
        _tween?.Kill();
        _conTrans.Scale = 0.4f;
        // Takes 1.9 seconds: 0.3 to grow, 1.2 to be read and 0.4 to shrink. The fade waits 0.36
        // and fills the last 0.04 of the shrinking.
        _tween = Tween.Sequence(
            _conTrans.ScaleTo(1, 0.3f, Ease.OutBack),
            Tween.Wait(1.2f),
            Tween.Together(_conTrans.ScaleTo(0.4f, 0.4f, Ease.InBack), _canvasGroup.FadeTo(0, 0.04f).After(0.36f)))
            .OnEnd(CloseWithoutParam);
    }
}
