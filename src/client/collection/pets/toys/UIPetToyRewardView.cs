/*
 * Presents one prize with its icon, title and number, while a light grows and then turns behind
 * it. Each opening replaces the running animation, and disabling the window ends it.
 */
namespace Snoutkin.Client;

/// <summary>Shows what was in the ball.</summary>
public sealed class UIPetToyRewardView : UIWin
{
    [Child("Spot/Icon")] private Image _icon = null!;
    [Child("Podium")] private PrizePodium _podium = null!;
    [Child("Light")] private Node _lightBg = null!;
    [Child("Ribbon/Title")] private Text _titleTxt = null!;
    [Child("Num")] private Text _numTxt = null!;
    [Child("Confirm")] private Button _btn = null!;
    private Tween? _turning;

    protected override void OnAwake()
    {
        base.OnAwake();
        _btn.OnClick += CloseWithoutParam;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not UIPetToyRewardViewParam reward)
            return;
        (_icon.Sprite, _titleTxt.Content) = (reward.Icon, reward.Title);
        _icon.SetNativeSize();
        _podium.Appear(reward.Icon);
        // A comparison with null is false, so a prize without a number hides the text, as does 0.
        _numTxt.Node.SetActive(reward.Num > 0);
        _numTxt.Content = reward.Num == null ? "" : "+" + reward.Num;
        _turning?.Kill();
        _lightBg.Scale = .1f;
        // When the light has grown, the endless turn takes over the field, so that a later Kill
        // reaches the turn and not the finished sequence.
        _turning = Tween.Sequence(_lightBg.ScaleTo(.8f, .3f), Tween.Call(() => _turning = _lightBg.RotateBy(-360, 8, Ease.Linear).Loop()));
    }

    protected override void OnWinDisable() => _turning?.Kill();
}
