/*
 * Builds the play button from a skin or the default template and moves and lights its parts.
 * CreatePlayButtonView loads the template, InitView looks up the parts that the rest of the class
 * works on, and the extra bet button follows last. The pointer code calls PlayButtonTouchAnimat
 * for the press and the release, and Trigger calls ShowGlowEffect, whose end brings the steady
 * shine back through OnGlowEffectComplete. _originX and _originY, read once in InitView, are the
 * place to which the moves return.
 */
using System.Collections;

namespace Snoutkin.Client;

// How the button is built, gives way under the finger and shines.
public sealed partial class UIPlayButton
{
    private const string DefaultTemplate = "Assets/PlayButton/PlayButton";
    private const float PressedY = -15, NormalY = 8, FrameInterval = 0.025f;

    [FromTemplate] private Template? _shineEffectTemplate = null, _glowEffectTemplate = null;
    private Node _containerTrans = null!;
    private Image _handle = null!, _cover = null!;
    private ClipPlayer? _shineEffect, _glowEffect;
    private float _originX, _originY;

    public IEnumerator CreatePlayButtonView()
    {
        var skins = WheelAssetsMgr.Instance;
        string path = skins.playButtonSkinId.Length > 0 && skins.CheckSkinTemplateExists() ? skins.GetPlayButtonTemplateName() : DefaultTemplate;
        Debug.Log("[UIPlayButton] template " + path);
        Node? view = null;
        yield return LoadView(path, made => view = made);
        // A skin that fails to load falls back to the default; if the default itself failed, it is
        // not tried again.
        if (view == null && path != DefaultTemplate)
            yield return LoadView(DefaultTemplate, made => view = made);
        if (view == null)
            yield break;
        InitView(view);
        yield return CreateSVIPUpBetBtn();
    }

    /// <summary>
    /// Hands the view over through take, since an iterator cannot return it; take gets null if the
    /// asset is no Template.
    /// </summary>
    private IEnumerator LoadView(string path, Action<Node?> take)
    {
        var request = GameAssetsManager.LoadAsset<Template>(path);
        yield return Wait.Until(request.IsLoadComplete);
        take((request.GetAsset(0) as Template)?.Create(Node));
    }

    /// <summary>The tutorial plays every spin by hand.</summary>
    private void ShowHoldHint() => _handle?.Node.Find("Hold")?.SetActive(!Global.IsNoviceGuide());

    private void InitView(Node view)
    {
        _betButton = Node.GetOrAdd<BetButton>();
        _playButtonAuto = Node.GetOrAdd<PlayButtonAuto>();
        _containerTrans = view.Find("Container")!;
        // The offset grows with the canvas: a height of 960 gives 100, one of 1920 gives 200.
        _containerTrans.AnchoredPosition = (0, Global.CanvasSize.Y * 100 / 960);
        _handle = _containerTrans.Find("Handle")!.Get<Image>()!;
        _cover = _containerTrans.Find("Cover")!.Get<Image>()!;
        _cover.Node.SetActive(false);
        ShowHoldHint();
        _pointerHandle = _containerTrans.Find("PointerHandle")!.Get<PointerHandle>();
        _shineEffect = _shineEffectTemplate?.Create(_handle.Node.Find("SpineEffect")).Get<ClipPlayer>();
        _shineEffect?.Play("button_shine", loop: true);
        _glowEffect = _glowEffectTemplate?.Create(_containerTrans.Find("GlowEffect")).Get<ClipPlayer>();
        if (_glowEffect != null)
        {
            _glowEffect.Node.SetActive(false);
            _glowEffect.OnComplete = OnGlowEffectComplete;
        }
        _AutoRaycast = view.Find("AutoRaycast")!.Get<PointerHandle>()!;
        // Moved out of the button's own tree, so it does not go down with the button and OnDestroy
        // has to remove it.
        _AutoRaycast.Node.SetParent(Global.Canvas.Content.Node);
        _AutoRaycast.Node.SetActive(false);
        // OnEnable may have run before the handles were found, and then it set no callbacks; this
        // makes up for it.
        SetPointerCallbacks(IsActiveAndEnabled);
        _playButtonAuto.InitView(view);
        _betButton.InitView(view);
        (_originX, _originY) = (Node.AnchoredPosition.X, Node.AnchoredPosition.Y);
        GuideMgr.Instance.SetTarget(GuideTargetID.PlayButton, _handle.Node, GuideTargetType.UI);
    }

    protected override void OnDestroy()
    {
        if (_AutoRaycast.IsAlive())
            _AutoRaycast.Node.Destroy();
        if (Mode == PlayButtonMode.Auto)
            Host.Current.KeepAwake = false;
    }

    private void ShowGlowEffect()
    {
        if (_glowEffect == null)
            return;
        _cover.Node.SetActive(true);
        _shineEffect?.Node.SetActive(false);
        _glowEffect.Node.SetActive(true);
        _glowEffect.Play("blue_shine2");
    }

    private void OnGlowEffectComplete(string clip)
    {
        if (clip != "blue_shine2")
            return;
        _cover.Node.SetActive(false);
        _glowEffect?.Node.SetActive(false);
        if (_shineEffect == null)
            return;
        _shineEffect.Node.SetActive(true);
        _shineEffect.Play("button_shine", loop: true);
    }

    private void PlayButtonTouchAnimat(bool isPress)
    {
        foreach (var part in (Node[])[_handle.Node, _cover.Node])
        {
            // Stops a move still under way, or a quick tap would have press and release pull at
            // the same part.
            Tween.KillOf(part);
            if (isPress)
                Press(part);
            else
                Release(part);
        }
    }

    private void PressDown()
    {
        _handle.Node.MoveYTo(PressedY, FrameInterval);
        _cover.Node.MoveYTo(PressedY, FrameInterval);
    }

    /// <summary>A button that cannot be used gives way only a little.</summary>
    private static void Press(Node part)
    {
        if (CanSpin)
        {
            part.MoveYTo(PressedY, FrameInterval);
            return;
        }
        // From NormalY this is a dip of 6 units, against 23 for a button that can be used.
        part.MoveYTo(2, FrameInterval, Ease.OutSine);
        part.ScaleTo((1.02f, 0.97f), FrameInterval, Ease.OutSine);
    }

    private static void Release(Node part)
    {
        // Overshoots, then settles at NormalY: usable, up to 16 and back to 8 in 0.1 seconds;
        // otherwise up to 10 and back in 0.125.
        var (height, stretch, back) = CanSpin ? (16f, new Vec2(0.97f, 1.1f), 0.05f) : (10f, new Vec2(0.98f, 1.04f), 0.075f);
        Tween.Sequence(part.MoveYTo(height, 0.05f, Ease.OutSine), part.MoveYTo(NormalY, back, Ease.OutSine));
        Tween.Sequence(part.ScaleTo(stretch, 0.05f, Ease.OutSine), part.ScaleTo(1, back, Ease.OutSine));
    }
}
