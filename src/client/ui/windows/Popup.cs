/*
 * Drives a window's root through two coroutines, Show and Hide, and reports the start and the end
 * of each to PopupMgr, which holds input and screens accordingly. The flag visible changes before
 * any motion starts, so either coroutine can see after a wait that the other has overtaken it.
 * Slider, Fade and Drop move by a tween kept in _tween; Scale grows in Update by the clock. The
 * type must be set before OnAwake runs, since that picks durations, eases, sounds and the starting
 * pose once.
 */
using System.Collections;

namespace Snoutkin.Client;

public enum PopupType { None = 0, Slider = 1, Fade = 2, Drop = 3, Scale = 4 }

/// <summary>Shows and hides the window on whose root it stands, with one of four motions and an optional black mask.</summary>
public sealed class Popup : Component
{
    private const string PanelShow = "Assets/Audio/Common/PanelShow";
    private const string PanelHide = "Assets/Audio/Common/PanelHide";

    /// <summary>Where the fall's curve has the popup at rest, so that leaving starts there.</summary>
    private const float DropHideStart = 0.3592f;
    private const float VeilSeconds = .25f;

    private Ease _showEasy = Ease.Linear, _hideEasy = Ease.Linear;
    private string _showAudioName = "", _hideAudioName = "";
    private bool _hasAwoken, _isScaling;
    private Node? _blackMask, _veil;
    private Vec2 _restPosition;
    private float _dropHeight, _scalePercent, _dropPercent;
    private double _scaleStart;
    private Tween? _tween;

    public PopupType type { get; set; } = PopupType.Scale;
    public float showDuration { get; set; }
    public float hideDuration { get; set; }
    public Vec2 showAnchoredPosition { get; set; }
    public Vec2 hideAnchoredPosition { get; set; }
    public float MaskAlpha { get; set; } = 0.8f;
    public Action? OnShow { get; set; }

    /// <summary>Whether tasks that need a free screen wait for it.</summary>
    public bool isPopup { get; set; } = true;
    public bool autoDestory { get; set; } = true;
    public bool disableUnderPopup { get; set; } = true;
    public bool showMask { get; set; } = true;

    /// <summary>Darkens what lies behind. A template that has a "Dimmer" of its own needs no second one.</summary>
    public bool showBlackMask { get; set; } = true;
    public bool hideMainUI { get; set; } = true;
    public bool isFullScreen { get; set; }

    public bool visible { get; private set; }
    public Group canvasGroup => Node.GetOrAdd<Group>();

    protected override void Awake() => OnAwake();

    protected override void Start()
    {
        // A node that is active in its template but has not been shown yet goes off here. Show
        // sets visible before it activates the node, so a popup being shown stays on.
        if (!visible)
            Node.SetActive(false);
    }

    /// <summary>
    /// The mask is a sibling of this node, not a child, and would outlive it. PopupMgr is told
    /// last, so that a popup destroyed in mid-motion gives back what it holds.
    /// </summary>
    protected override void OnDestroy()
    {
        _tween?.Kill();
        if (_blackMask.IsAlive())
            _blackMask.Destroy();
        PopupMgr.Instance?.OnPopupDestroyed(this);
    }

    private void OnAwake()
    {
        // Runs from Awake and from Show, whichever comes first. A second pass would take a shifted
        // position for the resting one.
        if (_hasAwoken)
            return;
        _hasAwoken = true;
        // Durations set before this point are overwritten for the four moving types; those set
        // afterwards stay.
        switch (type)
        {
            case PopupType.Slider:
                (showDuration, hideDuration) = (0.23f, 0.12f);
                // The template's own place is where the slide ends. The place it comes from,
                // hideAnchoredPosition, has to be set from outside.
                showAnchoredPosition = Node.AnchoredPosition;
                break;
            case PopupType.Fade:
                (showDuration, hideDuration) = (0.3f, 0.3f);
                (_showEasy, _hideEasy) = (Ease.OutSine, Ease.OutSine);
                canvasGroup.Alpha = 0;
                break;
            case PopupType.Drop:
                (showDuration, hideDuration) = (0.56f, 0.4f);
                // One parent's height is the length of the fall, so the popup waits that far above
                // its resting place.
                _dropHeight = Node.Parent?.Height ?? Stage.CanvasHeight;
                _restPosition = Node.LocalPosition;
                Node.LocalPosition = _restPosition + (0, _dropHeight);
                break;
            case PopupType.Scale:
                (showDuration, hideDuration) = (0.45f, 0.35f);
                break;
        }
        if (type is PopupType.Slider or PopupType.Drop or PopupType.Scale)
            (_showAudioName, _hideAudioName) = (PanelShow, PanelHide);
    }

    public IEnumerator Show() => Show(MaskAlpha);

    public IEnumerator Show(float maskAlpha)
    {
        if (visible || !this.IsAlive())
            yield break;
        OnAwake();
        visible = true;
        // Comes before the mask is made, because the mask takes over this node's sibling index.
        Node.SetAsLastSibling();
        Node.SetActive(true);
        PopupMgr.Instance.OnPopupShow(this);
        OnShow?.Invoke();
        if (_showAudioName.Length > 0)
            AudioPlayer.Play(_showAudioName, 0f);
        if (showBlackMask && Node.Find("Dimmer") == null)
            ShowBlackMask(maskAlpha);
        CloseByTapBeside(_blackMask ?? Node.Find("Dimmer"));
        // Has to come before StartShow: that sets ScalePercent to 0 at once, and the setter needs
        // _veil to be known.
        SpreadVeil();
        _tween?.Kill();
        // The local copy tells this show's tween from a later one after the wait. Scale has no
        // tween, so its wait is that of a plain null and input returns while the panel is still
        // growing.
        var tween = _tween = StartShow();
        yield return tween;
        // Hidden or shown anew meanwhile: that one gives the input back.
        if (visible && tween == _tween)
            PopupMgr.Instance?.OnPopupShowComplete(this);
    }

    /// <summary>A window's own veil darkens the whole screen at once: only the panel grows.</summary>
    private void SpreadVeil()
    {
        if ((_veil ??= Node.Find("Dimmer"))?.Get<Image>() is not { } veil || type != PopupType.Scale)
            return;
        // Completing an unfinished fade first puts the veil at its full alpha. Read in mid-fade,
        // say at 0.3 on the way to 0.8, the lower value would become the new target.
        Tween.KillOf(veil, complete: true);
        float alpha = veil.Alpha;
        veil.Alpha = 0;
        veil.FadeTo(alpha, VeilSeconds);
    }

    /// <summary>What a cross on a panel closes, a tap beside the panel closes too. Windows that spring up leave room beside them.</summary>
    private void CloseByTapBeside(Node? ground)
    {
        if (!ground.IsAlive() || Get<UIWin>() is not { _backButtonType: BackButtonInteractiveType.Response } || Node.GetInChildren<ClosesWindow>() is not { } cross)
            return;
        // A button or pointer handler already on the ground or the window keeps its taps, and no
        // second receiver is added.
        bool isTakenThere = ground.Get<Button>() != null || Get<Button>() != null || Get<PointerHandle>() != null;
        if (!isTakenThere && (type == PopupType.Scale || cross.closesBeside))
            ground.Add<BackAreaClick>();
    }

    private Tween? StartShow()
    {
        switch (type)
        {
            case PopupType.Slider:
                Node.AnchoredPosition = hideAnchoredPosition;
                return Tween.Value(0f, 1f, showDuration,
                    p => Node.AnchoredPosition = Vec2.Lerp(hideAnchoredPosition, showAnchoredPosition, p), _showEasy, Node);
            case PopupType.Fade:
                canvasGroup.Alpha = 0;
                return canvasGroup.FadeTo(1, showDuration, _showEasy);
            case PopupType.Drop:
                DropPercent = 1;
                // The percent runs backwards, from 1 to 0, along the same curve that Hide climbs.
                // With a linear ease, 0.28 of the 0.56 seconds gives 0.5.
                return Tween.Value(1f, 0f, showDuration, p => DropPercent = p, _hideEasy, Node);
            case PopupType.Scale:
                ScalePercent = 0;
                (_isScaling, _scaleStart) = (true, GameTime.Now);
                return null;
            default:
                return null;
        }
    }

    public IEnumerator Hide()
    {
        if (!visible)
            yield break;
        // Set before anything else, so a second Hide during the motion ends at once and a new Show
        // is let in.
        visible = false;
        PopupMgr.Instance.OnPopupHide(this);
        if (_hideAudioName.Length > 0)
            AudioPlayer.Play(_hideAudioName, 0f);
        if (showBlackMask)
            HideBlackMask();
        // A slider panel inside that is already on its way out gets a third of a second before the
        // window itself moves.
        if (type == PopupType.Slider && Node.GetInChildren<SliderPanel>() is { visible: false })
            yield return Yielders.GetWaitForSeconds(0.33f);
        // Show may have run, or the node may have been destroyed, during the wait above; then
        // there is nothing left to move.
        if (!visible && this.IsAlive())
        {
            _tween?.Kill();
            _tween = StartHide();
            yield return _tween;
            if (!visible && this.IsAlive())
                Node.SetActive(false);
        }
        // Told even if a new Show has come in between: PopupMgr looks at visible itself and then
        // leaves the holds with the new show.
        PopupMgr.Instance?.OnPopupHideComplete(this);
    }

    private Tween? StartHide()
    {
        switch (type)
        {
            case PopupType.Slider:
                return Node.MoveTo(hideAnchoredPosition, hideDuration, _hideEasy);
            case PopupType.Fade:
                return canvasGroup.FadeTo(0, hideDuration, _hideEasy);
            case PopupType.Drop:
                // Leaves out the part of the curve below the resting point. Halfway through the
                // 0.4 seconds the percent is 0.3592 + 0.6408 / 2 = 0.6796.
                DropPercent = DropHideStart;
                return Tween.Value(DropHideStart, 1f, hideDuration, p => DropPercent = p, _hideEasy, Node);
            // Scale has no leaving motion: Hide switches the node off right after the wait.
            default:
                return null;
        }
    }

    public float DropPercent
    {
        get => _dropPercent;
        set
        {
            _dropPercent = value;
            if (type == PopupType.Drop)
                Node.LocalPosition = _restPosition + (0, CurveRecord.GetPopupCurve(PopupType.Drop).At(value) * _dropHeight);
        }
    }

    public float ScalePercent
    {
        get => _scalePercent;
        set
        {
            _scalePercent = value;
            float scale = CurveRecord.GetPopupCurve(PopupType.Scale).At(value);
            Node.Scale = scale;
            // The veil is a child and would shrink with the panel. At scale 0.5 it gets 2, so it
            // keeps its full size; a scale of 0 is left out because of the division.
            if (_veil.IsAlive() && scale > 0)
                _veil.Scale = 1 / scale;
        }
    }

    protected override void Update()
    {
        if (!_isScaling)
            return;
        float percent = (float)(GameTime.Now - _scaleStart) / showDuration;
        // Judged before the clamp, so the last frame still sets exactly 1: after 0.09 of 0.45
        // seconds the percent is 0.2, after 0.46 it is 1.02 and is cut to 1.
        _isScaling = percent < 1;
        ScalePercent = Math.Min(1, percent);
    }

    public void ShowBlackMask(float alpha)
    {
        if (Node.Parent == null)
        {
            Debug.LogError("parent == null:" + Node.Name);
            return;
        }
        if (_blackMask.IsAlive())
            _blackMask.Destroy();
        _blackMask = UIManager.CreateMaskObject();
        _blackMask.SetParent(Node.Parent);
        // Taking the popup's own index puts the mask directly behind the panel and in front of
        // what was there before.
        _blackMask.SiblingIndex = Node.SiblingIndex;
        (_blackMask.Scale, _blackMask.LocalPosition, _blackMask.SizeDelta) = (1, 0, Node.Parent.Size);
        _blackMask.Get<Image>()!.FadeTo(alpha, 0.4f);
    }

    public void HideBlackMask()
    {
        if (Node.Parent == null)
        {
            Debug.LogError("parent == null:" + Node.Name);
            return;
        }
        if (!_blackMask.IsAlive())
            return;
        var mask = _blackMask;
        // The field is emptied before the fade, so a Show that comes meanwhile makes a mask of its
        // own and this one removes only itself. It stops taking taps at once, though it can still
        // be seen.
        _blackMask = null;
        var image = mask.Get<Image>()!;
        Tween.KillOf(image);
        image.RaycastTarget = false;
        image.FadeTo(0, 0.4f).OnGone(mask.Destroy);
    }
}
