/*
 * Passes the wishes of guides on to the widgets of the overlay. The widgets are optional children,
 * so a call for a missing one does nothing, and a routine for a missing one ends at once; guides
 * can yield on either without asking. ShowMask and HideMask swap the mask with the back mask. In
 * the other direction, a tap on the mask button goes back to the guides as an event.
 */
using System.Collections;

namespace Snoutkin.Client;

// What guides ask the overlay to show.
public sealed partial class UIGuide
{
    private const float TextHeight = 116, TextMargin = 56, BesideStroke = -190, BelowStroke = -300;

    /// <summary>The overlay keeps the player from the game.</summary>
    public bool IsCovering => _backMask is { IsActive: true } || _mask is { Node.IsActive: true };

    /// <summary>Something on the overlay asks the player to act.</summary>
    public bool IsAsking => _finger is { IsAsking: true } || _dialog is { Node.IsActive: true } || _maskBtn is { Node.IsActive: true };

    public void SetBackMaskVisible(bool isVisible) => _backMask?.SetActive(isVisible);

    public void ShowMask(bool animation, GuideTargetID maskKey, float alpha)
    {
        // Leaves before the back mask is taken away, so an overlay without a mask does not uncover
        // the game here.
        if (_mask == null)
            return;
        _mask.Show(animation, maskKey, alpha);
        SetBackMaskVisible(false);
    }

    public void HideMask(bool animation)
    {
        _mask?.Hide(animation);
        // The back mask takes over, so the game stays covered after the hole is gone.
        // SetBackMaskVisible(false) uncovers it.
        SetBackMaskVisible(true);
    }

    /// <summary>Two holes; the first one must be above the second.</summary>
    public void ShowTopMask(GuideTargetID maskKey, GuideTargetID maskKey2)
    {
        // The second key belongs to the main mask. Its upper strip ends at that hole, and the top
        // mask gets just this area, which is why the first target has to lie above.
        _mask?.Show(false, maskKey2, .6f);
        _mask?.SetTopMaskActive(true, maskKey);
    }

    /// <summary>
    /// Closes the main mask as well, since SetTopMaskActive hides it when given false. The key is
    /// not read in that case.
    /// </summary>
    public void HideTopMask() => _mask?.SetTopMaskActive(false, GuideTargetID.None);

    /// <summary>Whether taps reach what shows through the hole.</summary>
    public void SetMaskCanClick(bool canclick) => _mask?.SetCanClick(!canclick);

    public void ShowFinger(GuideTargetID fingerKey, float showDelay) => _finger?.ShowFinger(fingerKey, showDelay);
    public void ShowFingerLeft(GuideTargetID fingerKey, float showDelay) => _finger?.ShowFingerLeft(fingerKey, showDelay);
    public bool IsHandTapped(Vec2 place) => _finger?.IsTapped(place) == true;
    public void HideFinger() => _finger?.Hide();

    /// <summary>
    /// A routine that is over at once, for widgets that are not there.
    /// </summary>
    private static IEnumerator Nothing() => Enumerable.Empty<object>().GetEnumerator();

    public IEnumerator ShowFingerDragRight(GuideTargetID fingerKey, float showDelay) => _finger?.ShowFingerDragRight(fingerKey, showDelay) ?? Nothing();
    public IEnumerator ShowFingerDragLeft(GuideTargetID fingerKey, float showDelay) => _finger?.ShowFingerDragLeft(fingerKey, showDelay) ?? Nothing();
    public IEnumerator ShowFingerDragDown(GuideTargetID fingerKey, float showDelay) => _finger?.ShowFingerDragDown(fingerKey, showDelay) ?? Nothing();

    public IEnumerator ShowFingerDragUp(GuideTargetID fingerKey, Vec2 modifyPos, float showDelay, bool useFingerKeyPos) =>
        _finger?.ShowFingerDragUp(fingerKey, modifyPos, showDelay, useFingerKeyPos) ?? Nothing();

    public void ShowDrag(Vec2 startAnchorPos, Vec2 endAnchorPos, float delay) => guideDrag?.Show(startAnchorPos, endAnchorPos, delay);
    public void HideDrag() => guideDrag?.Hide();

    /// <summary>A short hint above a control.</summary>
    public void ShowText(string text, GuideTargetID key)
    {
        if (_guideText == null || _guideWords == null)
            return;
        _guideWords.Content = text;
        // The words are set first because the width is measured from them. Words 400 wide give
        // 456; words 980 wide on an overlay of 1000 give 1000, not 1036.
        _guideText.Width = Math.Min(_guideWords.PreferredWidth + TextMargin, Node.Width);
        _guideText.SetActive(true);
        // Without a living target the hint still shows, at the place it had before.
        if (GuideMgr.Instance.IsTargetAlive(key))
            _guideText.LocalPosition = Node.WorldToLocal(GuideMgr.Instance.GetTarget(key)!.transform.Position) + (0, TextHeight);
    }

    /// <summary>Beside the hand that strokes: where the stroke leads.</summary>
    public void ShowWay(GameSceneType? destination)
    {
        // Null and scenes without a sign give an empty key, which hides the sign.
        string key = destination switch
        {
            GameSceneType.Wheel => "Newbie.Guide.ToWheel",
            GameSceneType.Island => "Newbie.Guide.ToIsland",
            GameSceneType.Map => "Newbie.Guide.ToMap",
            _ => "",
        };
        // Comes before the return, or an empty key would leave the former sign standing.
        _way?.SetActive(key.Length > 0);
        if (_way == null || _wayText == null || key.Length == 0)
            return;
        _way.AnchoredPosition = (0, destination == GameSceneType.Map ? BelowStroke : BesideStroke);
        _wayText.Content = Language.GetText(key);
    }

    /// <summary>A tap beside the hand is answered, too.</summary>
    public void StressWay() => _way?.ScaleTo(1.12f, .1f).OnEnd(() => _way?.ScaleTo(1, .15f));

    public void HideText() => _guideText?.SetActive(false);

    /// <summary>Guides that only run through their lists show nothing: dialogs that are seen block.</summary>
    public IEnumerator ShowDialog(DialogConfigItem item) => Nothing();

    public IEnumerator ShowDialogBlock(DialogConfigItem item) => _dialog?.ShowDialog(item) ?? Nothing();

    /// <summary>The next tap anywhere closes the dialog and is told to the guides.</summary>
    public void ShowDialogSynWithButton(DialogConfigItem item)
    {
        if (_dialog == null || _maskBtn == null)
            return;
        _maskBtn.Node.SetActive(true);
        // Set, not added, so showing several dialogs does not make one tap count several times.
        _maskBtn.OnClick = OnMaskBtnClickHandler;
        // Runs beside the caller, which gets control back at once and learns of the end through
        // MaskBtnClick.
        StartRoutine(_dialog.ShowDialog(item));
    }

    private void OnMaskBtnClickHandler()
    {
        // Switched off before the event goes out, so that one dialog is not reported twice. The
        // button cannot be null here: the handler is attached after that was checked.
        _maskBtn!.Node.SetActive(false);
        Tell(GuideEvent.MaskBtnClick);
        HideDialog();
    }

    public void HideDialog() => _dialog?.Hide();
    public void ExitDialog() => _dialog?.ExitDialog();

    public IEnumerator PlayIslandAppear() => _cloudView?.PlayIslandAppearAnimation() ?? Nothing();
    public IEnumerator PlayBuildButtonAppear() => _buildButton?.ShowBuildButton() ?? Nothing();

    public IEnumerator PlayWheelAppearAnimation()
    {
        if (_wheel == null)
            yield break;
        // Hiding has to wait for the end of this routine, or the wheel would vanish while it
        // appears.
        yield return _wheel.ShowWheelAppear();
        _wheel.Hide();
    }
}
