/*
 * Gives forced guides their building blocks and a watchdog. Subclasses can string the protected
 * routines together: show a mask and a finger on a target, wait for the tap, take both away, or
 * play dialogs. The drawing is left to UIGuide, which may be absent, and the targets are looked up
 * through GuideMgr. Meanwhile Update checks whether the player has anything to act on, and calls
 * GiveUp when that has not been so for longer than Patience.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Covers the screen and leads the player tap by tap.</summary>
public abstract class ForceGuideBase : GuideBase
{
    /// <summary>So long may nothing on the screen ask the player to act. The longest show takes half of it.</summary>
    private const double Patience = 30;

    /// <summary>
    /// The last time at which Update found nothing wrong; the wait is measured from here.
    /// </summary>
    private double _lastAsked;

    protected ForceGuideBase(GuideID type) : base(type) => ProType = GuidePropertyType.Force;

    public override void Init()
    {
        base.Init();
        IsCompleted = false;
        // Starts the measure anew, so time before Init does not count.
        _lastAsked = GameTime.Now;
    }

    protected override IEnumerator Start()
    {
        yield return base.Start();
        UIGuide.Instance?.Show();
    }

    /// <summary>Nobody is kept behind the mask of a guide that does not know how to go on.</summary>
    public override void Update()
    {
        base.Update();
        // Time counts only while the loaded guide runs in play and asks nothing. Each other case
        // resets it, so 20 idle seconds, a moment of asking and 20 more do not end the guide.
        if (!_isLoadUI || IsCompleted || Global.GameStatus != GameStatus.Playing || CanPlayerAct())
            _lastAsked = GameTime.Now;
        else if (GameTime.Now - _lastAsked > Patience)
            GiveUp();
    }

    /// <summary>
    /// True if the overlay asks for something or leaves the screen free. Without an overlay neither
    /// pattern matches, the answer is false and the time runs.
    /// </summary>
    protected virtual bool CanPlayerAct() => UIGuide.Instance is { IsAsking: true } or { IsCovering: false };

    protected internal virtual void GiveUp()
    {
        Debug.LogWarning($"[Guide] {Type} does not go on and ends");
        // Keeps Update from counting on and giving up again.
        IsCompleted = true;
        Exit();
    }

    /// <summary>For a control that is there already; without it the guide ends.</summary>
    protected IEnumerator ShowFinger(GuideTargetID fingerKey, float showDelayTime, string audioName, int dialogId)
    {
        if (!GuideMgr.Instance.IsContainTargetKey(fingerKey))
        {
            Exit();
            yield break;
        }
        UIGuide.Instance?.ShowMask(true, fingerKey, 0);
        UIGuide.Instance?.ShowFinger(fingerKey, showDelayTime);
        // Run by GuideMgr on the side, so the dialog can show while this routine already waits for
        // the tap. An id of 0 or less means no dialog.
        if (dialogId > 0)
            GuideMgr.Instance.StartRoutine(ShowDialog(dialogId));
        yield return WaitForClick(fingerKey);
        HideFinger();
    }

    protected IEnumerator ShowFingerWithMask(GuideTargetID fingerKey, float alpha)
    {
        // Has no time limit of its own; should the target stay away, ending the guide is left to
        // Update.
        yield return UntilAlive(fingerKey);
        UIGuide.Instance?.ShowMask(false, fingerKey, alpha);
        UIGuide.Instance?.ShowFinger(fingerKey, 0);
        yield return WaitForClick(fingerKey);
        HideMask();
        HideFinger();
    }

    protected IEnumerator ShowFingerLeftWithMask(GuideTargetID fingerKey, float alpha)
    {
        yield return UntilAlive(fingerKey);
        UIGuide.Instance?.ShowMask(false, fingerKey, alpha);
        yield return null;
        UIGuide.Instance?.ShowFingerLeft(fingerKey, 0);
        yield return WaitForClick(fingerKey);
        HideMask();
        HideFinger();
    }

    protected IEnumerator ShowFingerOnPointerHandle(GuideTargetID fingerKey, float alpha)
    {
        yield return UntilAlive(fingerKey);
        UIGuide.Instance?.ShowMask(false, fingerKey, alpha);
        UIGuide.Instance?.ShowFinger(fingerKey, 0);
        // Ends when the finger goes down, not on a click as in ShowFingerWithMask, so it suits a
        // control that is held.
        yield return WaitForPointDown(fingerKey);
        HideMask();
        HideFinger();
    }

    /// <summary>Returns as soon as mask and finger show; the caller hides them.</summary>
    protected static IEnumerator ShowFingerWithMaskSync(GuideTargetID fingerKey, float alpha)
    {
        yield return WaitForFingerTargetRegister(fingerKey);
        UIGuide.Instance?.ShowMask(false, fingerKey, alpha);
        UIGuide.Instance?.ShowFinger(fingerKey, 0);
    }

    /// <summary>Taps beside the hand are answered by its words.</summary>
    protected static IEnumerator ShowFingerDownWithMask(GuideTargetID fingerKey, float alpha)
    {
        SetBackAreaMaskVisible(true);
        // Without an overlay this yields null and goes on after a frame, as do the similar
        // routines below.
        yield return UIGuide.Instance?.ShowFingerDragDown(fingerKey, 0);
    }

    protected static IEnumerator ShowFingerUpWithMask(GuideTargetID fingerKey, Vec2 modifyPos, float alpha, bool useFingerKeyPos)
    {
        yield return UIGuide.Instance?.ShowFingerDragUp(fingerKey, modifyPos, alpha, useFingerKeyPos);
    }

    /// <summary>For the window that the player's last tap has opened, and none other.</summary>
    protected static Wait UntilLeft(WinID window) => Wait.While(() => UIManager.Instance.IsWinOpened(window));

    private static Wait UntilAlive(GuideTargetID key) => Wait.Until(() => GuideMgr.Instance.IsTargetAlive(key));

    /// <summary>
    /// An id for which the config returns null is dropped by OfType, and the other dialogs still
    /// play.
    /// </summary>
    protected static IEnumerator ShowDialogList(params int[] idList) =>
        ShowDialogList(idList.Select(GuideConfig.Instance.GetDialogConfigItem).OfType<DialogConfigItem>().ToList());

    protected static IEnumerator ShowDialogList(List<DialogConfigItem> dialogList)
    {
        // The overlay is looked up anew for each item, so the rest are skipped if it goes away in
        // between.
        foreach (var item in dialogList)
            if (UIGuide.Instance is { } overlay)
                yield return GameStateUtils.DisableInputUntil(overlay.ShowDialog(item));
        HideDialog();
    }

    protected static IEnumerator ShowDialogListOnMask(params int[] idList) => OnMask(ShowDialogList(idList));
    protected static IEnumerator ShowDialogListOnMask(List<DialogConfigItem> dialogList) => OnMask(ShowDialogList(dialogList));

    private static IEnumerator OnMask(IEnumerator dialogs)
    {
        ShowMask(GuideTargetID.None, true);
        yield return dialogs;
        UIGuide.Instance?.HideMask(true);
    }

    /// <summary>The target shows through the mask but cannot be tapped meanwhile.</summary>
    protected static IEnumerator ShowDialogListMaskTarget(GuideTargetID key, params int[] idList)
    {
        ShowMask(key, false);
        UIGuide.Instance?.SetMaskCanClick(false);
        yield return ShowDialogList(idList);
        // Tapping is switched back on before the mask goes, or the setting would stay behind for
        // the next mask.
        UIGuide.Instance?.SetMaskCanClick(true);
        HideMask();
    }

    protected static IEnumerator ShowIslandAnimation()
    {
        yield return UIGuide.Instance?.PlayIslandAppear();
    }

    protected static IEnumerator ShowBuildButtonAnimation()
    {
        yield return UIGuide.Instance?.PlayBuildButtonAppear();
    }

    protected static IEnumerator ShowWheelAppearAnimation()
    {
        yield return UIGuide.Instance?.PlayWheelAppearAnimation();
    }

    protected static IEnumerator WaitForCanAtiveGuide()
    {
        yield return Wait.Until(static () => GameStateMgr.Instance.ContentEnabled);
    }
}
