using System.Collections;

namespace Snoutkin.Client;

/// <summary>Hints that the play button can be held for automatic spins. It goes when the player lets go of anything.</summary>
public sealed class SpinGuide() : OptionalGuideBase(GuideID.Spin)
{
    protected override IEnumerator MainGuide()
    {
        NoviceGuideMgr.Instance.IsLockGesture = true;
        UIGuide.Instance?.ShowText(Language.GetText("AutoPlay.GuideText"), GuideTargetID.PlayButton);
        yield return ShowFingerWithMask(GuideTargetID.PlayButton, MaskAlpha);
    }

    protected override bool IsPause()
    {
        if (!PlayerInput.WentUp)
            return false;
        var record = GameGeneralMiniLogicMgr.Instance;
        record.SetAutoSpineGuide(record.GetAutoSpineGuide(), record.GetAutoSpineGuideCount() + 1);
        _isClick = true;
        return true;
    }

    protected override void OnGuideExit()
    {
        NoviceGuideMgr.Instance.IsLockGesture = false;
        UIGuide.Instance?.HideText();
        SetBackAreaMaskVisible(false);
    }
}
