/*
 * Fades the automatic look of the play button in and out and shows a tip with a turning icon and
 * running dots. ShowAutoEffect starts the fade, and the tip follows when it is done;
 * HideAutoEffect removes the tip at once and switches the images off after fading. Each stops the
 * other's fade first, so the two can follow each other at any moment.
 */
namespace Snoutkin.Client;

/// <summary>How the play button looks while it spins by itself.</summary>
public sealed class PlayButtonAuto : Component
{
    private const int MostDots = 3;

    private Image _handleAuto = null!, _coverAuto = null!;
    private Node _tipNodeGo = null!, _icon = null!;

    /// <summary>How to start what runs already.</summary>
    private Node? _hint;
    private Text _tipTex = null!;
    private Tween? _iconTween, _tipTween, _showTween, _hideTween;

    public void InitView(Node view)
    {
        _handleAuto = view.Find("Container/Handle/Auto")!.Get<Image>()!;
        _coverAuto = view.Find("Container/Cover/Auto")!.Get<Image>()!;
        // The one node that may be missing, hence the checks wherever it is used.
        _hint = view.Find("Container/Handle/Hold");
        _tipNodeGo = view.Find("Container/TipNode")!;
        _icon = _tipNodeGo.Find("BackGround/Container/Icon")!;
        _tipTex = _tipNodeGo.Find("BackGround/Container/Tips")!.Get<Text>()!;
        SetImagesActive(false);
        _tipNodeGo.SetActive(false);
    }

    private void SetImagesActive(bool active)
    {
        _handleAuto.Node.SetActive(active);
        _coverAuto.Node.SetActive(active);
    }

    private Tween Fade(float alpha) =>
        Tween.Together(_handleAuto.FadeTo(alpha, 0.5f, Ease.Linear), _coverAuto.FadeTo(alpha, 0.5f, Ease.Linear));

    /// <summary>
    /// A fade out left running would switch the images off in the middle of a new show, and a fade
    /// in would bring up the tip after a hide.
    /// </summary>
    private void StopFading()
    {
        _showTween?.Kill();
        _hideTween?.Kill();
    }

    public void ShowAutoEffect()
    {
        StopFading();
        (_handleAuto.Alpha, _coverAuto.Alpha) = (0, 0);
        SetImagesActive(true);
        _hint?.SetActive(false);
        _showTween = Fade(1).OnEnd(ShowTipNode);
    }

    public void HideAutoEffect()
    {
        StopFading();
        _iconTween?.Kill();
        _tipTween?.Kill();
        _tipNodeGo.SetActive(false);
        // The hint comes back unless the novice guide is running.
        _hint?.SetActive(!Global.IsNoviceGuide());
        // Inactive only after half a second, or the fade would not be seen.
        _hideTween = Fade(0).OnEnd(() => SetImagesActive(false));
    }

    private void ShowTipNode()
    {
        // Both tweens loop, so old ones are stopped before new ones take their place.
        _iconTween?.Kill();
        _tipTween?.Kill();
        _tipNodeGo.SetActive(true);
        _icon.Rotation = 0;
        _iconTween = _icon.RotateBy(-360, 2, Ease.Linear).Loop();
        string rolling = Language.GetText("Wheel.Auto.Rolling");
        int count = 0;
        // Draws the first state now, since the tween calls it only after a second has passed.
        ShowDots();
        _tipTween = Tween.Wait(1).Of(_tipTex).Loop().OnPass(ShowDots);

        // Blanks stand for the missing dots, so that the words do not move.
        void ShowDots()
        {
            // With count 1 this gives one dot and two blanks, so the tail is three characters long
            // in each state.
            _tipTex.Content = rolling + "...".Remove(count) + new string(' ', MostDots - count);
            // Runs through 0, 1, 2, 3 and back to 0.
            count = (count + 1) % (MostDots + 1);
        }
    }
}
