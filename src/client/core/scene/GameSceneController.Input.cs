/*
 * Turns swipes into view switches and moves the view when the main menu opens or closes. OnAwake
 * subscribes OnFingerSwipe, which asks IsFingerSwipeEnable and hands the stroke to the method for
 * its direction. That method first raises its event and then decides by CurrentSceneType whether
 * to start a switch routine. The menu methods also go by CurrentSceneType, but touch neither it
 * nor the four part flags.
 */
using System.Collections;

namespace Snoutkin.Client;

// Swipes, and the main menu that pushes the view aside.
public sealed partial class GameSceneController
{
    private const float MenuSeconds = 0.3f;

    public bool IsFingerSwipeEnable()
    {
        bool isAuto = WheelMgr.Instance.IsWheelModeAuto(), isFingerEnable = NoviceGuideMgr.Instance.IsFingerEnable();
        if (Debug.enabled)
            Debug.Log(StringUtils.Format("IsWheelModeAuto(): {0}, IsFingerEnable(): {1}", isAuto, isFingerEnable));
        // All four must hold: the view is free, swiping is enabled, the wheel is not in auto mode
        // and the guide admits the finger.
        return PhysicalBtnBack.IsViewFree && GameStateMgr.Instance.SceneFingerSwipEnabled && !isAuto && isFingerEnable;
    }

    public void OnFingerSwipe(Swipe finger)
    {
        if (!IsFingerSwipeEnable())
        {
            Debug.Log("IsFingerSwipeEnable is false");
            return;
        }
        switch (finger.Direction)
        {
            case SwipeDirection.Left: OnSwipeLeft(); break;
            case SwipeDirection.Right: OnSwipeRight(); break;
            case SwipeDirection.Down: OnSwipeDown(); break;
            case SwipeDirection.Up: OnSwipeUp(); break;
        }
    }

    /// <summary>For the arrow, which leads back also while a guide holds strokes off.</summary>
    public void LeaveIsland()
    {
        // Leaves out the SceneFingerSwipEnabled and auto mode tests that a stroke must pass. Going
        // through OnSwipeRight still raises SlideToRight, and in the wheel view it would lead to
        // the menu branch there.
        if (PhysicalBtnBack.IsViewFree && NoviceGuideMgr.Instance.IsFingerEnable())
            OnSwipeRight();
    }

    private void OnSwipeLeft()
    {
        // Raised before the view is looked at, so listeners hear of the stroke even when no switch
        // follows.
        EventCenter.Invoke(EventNames.SlideToLeft);
        if (CurrentSceneType == GameSceneType.Wheel && GameStateMgr.Instance.SceneFingerDragEnabled)
            StartRoutine(SwitchWheelToIsland());
    }

    private void OnSwipeRight()
    {
        EventCenter.Invoke(EventNames.SlideToRight);
        // The way back from the island asks neither for the guide nor for SceneFingerDragEnabled;
        // the menu on the wheel needs both to agree.
        if (CurrentSceneType == GameSceneType.Island)
            StartRoutine(SwitchIslandToWheel());
        else if (CurrentSceneType == GameSceneType.Wheel && !Global.IsNoviceGuide() && GameStateMgr.Instance.SceneFingerDragEnabled)
            UIMainMenuPanel.Instance?.TryOpenMainMenuPanel();
    }

    private void OnSwipeDown()
    {
        EventCenter.Invoke(EventNames.SlideToDown);
        // The pattern takes in both views before the guide test is applied, so a running guide
        // blocks the way from either.
        if (CurrentSceneType is GameSceneType.Wheel or GameSceneType.Island && !Global.IsNoviceGuide())
            StartRoutine(EnterMapOrMiner());
    }

    private void OnSwipeUp()
    {
        EventCenter.Invoke(EventNames.SlideToUp);
        // No view test is needed here: CheckExitMapOrMiner returns false unless the map view is
        // current.
        if (!Global.IsNoviceGuide())
            CheckExitMapOrMiner();
    }

    /// <summary>
    /// In the island view the island alone moves, with true, and its extras go. In the wheel view
    /// play button, wheel and island move together, the island with false. In other views nothing
    /// happens.
    /// </summary>
    public void OnMainMenuOpen()
    {
        if (CurrentSceneType == GameSceneType.Island)
        {
            StartRoutine(Island.OnMenuOpen(MenuSeconds, true));
            ShowIslandExtras(false);
        }
        else if (CurrentSceneType == GameSceneType.Wheel)
        {
            Run(PlayButton?.OnMenuOpen(MenuSeconds));
            Run(Wheel?.OnMenuOpen(MenuSeconds));
            Run(Island.OnMenuOpen(MenuSeconds, false));
        }
    }

    /// <summary>
    /// Chooses by the view at the time of closing, so it undoes OnMainMenuOpen only if
    /// CurrentSceneType is the same as it was then.
    /// </summary>
    public void OnMainMenuClose()
    {
        if (CurrentSceneType == GameSceneType.Island)
        {
            StartRoutine(Island.OnMenuClose(MenuSeconds, true));
            ShowIslandExtras(true);
        }
        else if (CurrentSceneType == GameSceneType.Wheel)
        {
            Run(PlayButton?.OnMenuClose(MenuSeconds));
            Run(Wheel?.OnMenuClose(MenuSeconds));
            Run(Island.OnMenuClose(MenuSeconds, false));
        }
    }

    /// <summary>
    /// Unlike Move this raises no flag for a missing part, as nothing waits for the menu motions.
    /// </summary>
    private void Run(IEnumerator? motion)
    {
        if (motion != null)
            StartRoutine(motion);
    }
}
