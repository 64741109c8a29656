/*
 * Gives guide scripts their building blocks: static helpers that pass show and hide calls to the
 * UIGuide overlay, and coroutines that hold a script until a dialog, condition, event, tap or
 * press is done. With no overlay the show and hide calls do nothing. WaitForClick and
 * WaitForPointDown look the target up in GuideMgr, hook a handler to a control found from it and
 * poll a flag which that handler sets. Both keep the target in _fingerTarget, so a guide can run
 * only one of them at a time.
 */
using System.Collections;

namespace Snoutkin.Client;

// What every guide can show and wait for.
public abstract partial class GuideBase
{
    protected const float MaskAlpha = .6f;

    private Node? _fingerTarget;
    private Button? _curButton;
    private PointerHandle? _pointerHandler;
    private bool _isPointerDown;

    /// <summary>The tap that the guide waits for has come.</summary>
    protected bool _isClick;

    /// <summary>
    /// Looked up on each use, because logout destroys the manager's node and the getter then makes
    /// a new one.
    /// </summary>
    private static GuideMgr Manager => GuideMgr.Instance;

    protected static void ShowMask(GuideTargetID key, bool animation) => UIGuide.Instance?.ShowMask(animation, key, MaskAlpha);
    protected static void HideMask() => UIGuide.Instance?.HideMask(false);
    protected static void ShowTopMask(GuideTargetID key1, GuideTargetID key2) => UIGuide.Instance?.ShowTopMask(key1, key2);
    protected static void HideDialog() => UIGuide.Instance?.HideDialog();
    protected static void ExitDialog() => UIGuide.Instance?.ExitDialog();
    protected static void HideFinger() => UIGuide.Instance?.HideFinger();
    protected static void HideDrag() => UIGuide.Instance?.HideDrag();
    protected static void SetBackAreaMaskVisible(bool visible) => UIGuide.Instance?.SetBackMaskVisible(visible);

    /// <summary>A dialog that nobody has written is skipped.</summary>
    private static DialogConfigItem? FindDialog(int id)
    {
        var item = GuideConfig.Instance.GetDialogConfigItem(id);
        if (item == null)
            Debug.LogWarning($"[Guide] there is no dialog {id}");
        return item;
    }

    private static IEnumerator Speak(DialogConfigItem item)
    {
        if (UIGuide.Instance is { } overlay)
            yield return overlay.ShowDialogBlock(item);
    }

    protected static IEnumerator ShowDialog(int id)
    {
        // The lookup comes before any mask, so a missing dialog leaves the screen as it was.
        if (FindDialog(id) is not { } item)
            yield break;
        if (item.HadMask)
            ShowMask(GuideTargetID.None, false);
        SetBackAreaMaskVisible(true);
        yield return Speak(item);
    }

    /// <summary>
    /// Unlike the version with two targets, this leaves its mask for the caller, or the handler of
    /// a following tap, to hide.
    /// </summary>
    protected static IEnumerator ShowDialogWithMask(int id, GuideTargetID key)
    {
        if (FindDialog(id) is not { } item)
            yield break;
        ShowMask(key, false);
        yield return Speak(item);
    }

    protected static IEnumerator ShowDialogWithTwoMask(int id, GuideTargetID key1, GuideTargetID key2)
    {
        if (FindDialog(id) is not { } item)
            yield break;
        ShowTopMask(key1, key2);
        yield return Speak(item);
        UIGuide.Instance?.HideTopMask();
    }

    /// <summary>Returns at once; the tap that closes it raises <see cref="GuideEvent.MaskBtnClick"/>.</summary>
    protected static void ShowDialogWithButton(int id)
    {
        if (FindDialog(id) is not { } item)
            return;
        if (item.HadMask)
            ShowMask(GuideTargetID.None, false);
        UIGuide.Instance?.ShowDialogSynWithButton(item);
    }

    protected static IEnumerator ShowFingerDragRight(GuideTargetID key, float showDelay)
    {
        SetBackAreaMaskVisible(true);
        yield return UIGuide.Instance?.ShowFingerDragRight(key, showDelay);
    }

    protected static IEnumerator ShowFingerDragLeft(GuideTargetID key, float showDelay)
    {
        SetBackAreaMaskVisible(true);
        yield return UIGuide.Instance?.ShowFingerDragLeft(key, showDelay);
    }

    protected static IEnumerator ShowDragOutMask(Vec2 startAnchorPos, Vec2 endAnchorPos, Func<bool> condition)
    {
        UIGuide.Instance?.ShowDrag(startAnchorPos, endAnchorPos, 0);
        yield return Wait.Until(condition);
        HideDrag();
    }

    /// <summary>
    /// A target whose view has been destroyed does not count, so this waits until a live one is
    /// set.
    /// </summary>
    protected static IEnumerator WaitForFingerTargetRegister(GuideTargetID fingerKey)
    {
        yield return Wait.Until(() => Manager.IsContainTargetKey(fingerKey));
    }

    /// <summary>
    /// GuideMgr stores events, so one raised before the wait began still ends it; one raised with
    /// false as its first argument does not.
    /// </summary>
    protected static IEnumerator WaitForGuideEventTrue(GuideEvent type) => Manager.WaitForGuideEventTrue(type);

    /// <summary>Watches the target's button; the tap still does what it always does.</summary>
    protected IEnumerator WaitForClick(GuideTargetID targetId)
    {
        _isClick = false;
        _fingerTarget = Manager.GetTarget(targetId)?.transform;
        // Drops the handler of an earlier wait before _curButton is overwritten; otherwise that
        // button would keep it, and its tap could end this wait.
        StopWatching();
        // With no button found the wait goes on all the same, until OnClickCallBack is given the
        // target or a subclass sets _isClick.
        _curButton = _fingerTarget.IsAlive() ? _fingerTarget.GetInChildren<Button>() : null;
        if (_curButton != null)
            _curButton.OnClick += OnClickCurButton;
        try
        {
            yield return WaitFingerClickFinish();
        }
        finally
        {
            // After a tap the handler is already off and this does nothing; it matters when the
            // iterator is disposed before the tap.
            StopWatching();
        }
    }

    private void StopWatching()
    {
        if (_curButton != null)
            _curButton.OnClick -= OnClickCurButton;
        _curButton = null;
    }

    private void OnClickCurButton()
    {
        StopWatching();
        HideFinger();
        HideMask();
        OnClickCallBack(_fingerTarget);
    }

    protected void OnClickCallBack(Node? go)
    {
        if (go == _fingerTarget)
            _isClick = true;
    }

    /// <summary>
    /// Does not clear _isClick, so a tap already noted ends it; WaitForClick clears the flag before
    /// it comes here.
    /// </summary>
    protected IEnumerator WaitFingerClickFinish()
    {
        yield return Wait.Until(() => _isClick);
    }

    /// <summary>For controls that react to the press already.</summary>
    protected IEnumerator WaitForPointDown(GuideTargetID targetId)
    {
        _isPointerDown = false;
        _fingerTarget = Manager.GetTarget(targetId)?.transform;
        _pointerHandler = _fingerTarget.IsAlive() ? _fingerTarget.GetInChildren<PointerHandle>() : null;
        // Unlike in WaitForClick, a target without a handler ends the step, and the script goes on
        // without a press.
        if (_pointerHandler == null)
        {
            Debug.LogWarning($"[Guide] {targetId} does not tell of presses");
            yield break;
        }
        _pointerHandler.PointerEventCallback += OnPointerEventHandle;
        try
        {
            yield return Wait.Until(() => _isPointerDown);
        }
        finally
        {
            _pointerHandler.PointerEventCallback -= OnPointerEventHandle;
        }
    }

    private void OnPointerEventHandle(PointEventData eventData)
    {
        // Only a Down whose hit is the target itself counts; other event types, or a press that
        // hit another node, leave the wait running.
        if (eventData.EventType != PointEventType.Down || eventData.PointerEventData.Hit != _fingerTarget)
            return;
        _isPointerDown = true;
        HideFinger();
        HideMask();
    }
}
