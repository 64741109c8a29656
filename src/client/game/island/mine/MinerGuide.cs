/*
 * Leads the player through two forced steps: first the unlock button, then the way to the map.
 * MainGuide runs them in that order, and the second step waits until the unlock panel is gone
 * before it shows its finger.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Opens the gold mine and leads to the map, from where it is entered.</summary>
public sealed class MinerGuide() : ForceGuideBase(GuideID.Miner)
{
    protected override IEnumerator MainGuide()
    {
        yield return GuideMainEntranceUnlock();
        yield return GuideToMap();
    }

    public IEnumerator GuideMainEntranceUnlock()
    {
        yield return ShowFingerLeftWithMask(GuideTargetID.UnlockButton, MaskAlpha);
        SetBackAreaMaskVisible(false);
    }

    public IEnumerator GuideToMap()
    {
        yield return UntilLeft(WinID.ModuleUnlockPanel);
        var states = GameStateMgr.Instance;
        states.SceneFingerSwipEnabled.SetValue(true, GameStateChannel.Guide);
        states.SceneFingerDragEnabled.SetValue(false, GameStateChannel.Guide);
        // Dragging is off only while the finger waits for the map. The finally block gives it back
        // even if a step throws or the iterator is disposed early.
        try
        {
            yield return ShowFingerDownWithMask(GuideTargetID.None, MaskAlpha);
            yield return Wait.Until(static () => GameSceneController.Instance.CurrentSceneType == GameSceneType.Map);
        }
        finally
        {
            states.SceneFingerDragEnabled.SetValue(true, GameStateChannel.Guide);
        }
        NoviceGuideMgr.Instance.IsLockGesture = false;
        SetBackAreaMaskVisible(false);
    }
}
