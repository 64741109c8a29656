/*
 * Animates an element's entrance or its repeated pulse, as shakeType says. OnEnable starts Appear,
 * which either sets the shape of the pulse or starts an entrance tween that drives ScalePercent,
 * DropPercent or the node's scale. Update then counts _gap down and, for the types that pulse,
 * draws the pulse from it. Both ways write Node.Scale, so MayPulse holds the pulse back while a
 * tween runs, and the element's own clip player is switched off meanwhile.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Lets an element appear with a swing, or pulse every few seconds while its red mark shows.</summary>
public sealed class UIShaker : Component
{
    private const float Gap = 5, PulseSeconds = 0.5f;
    private const float WheelEnergyScale = 1.2f;

    /// <summary>
    /// The three inner control points of the curve that ScalePercent follows from 0 to 1; only
    /// their Y reaches the scale.
    /// </summary>
    public Vec2 markScale1 = (0.25f, 2.2f);
    public Vec2 markScale2 = (0.93f, 0.86f);
    public Vec2 markScale3 = (0.68f, 1);
    public ShakeType shakeType;
    [FromTemplate] private ClipPlayer? _targetAnimator;

    private Vec2 _initScale, _scaleMin, _scaleMax;
    /// <summary>
    /// True until the first pop-up has ended; it keeps ActiveButtonEffect from pulsing before that.
    /// </summary>
    private bool _isActive = true;
    private Tween? _tween;
    /// <summary>
    /// Seconds to the next pulse. Above 0 the element rests; from 0 down to -0.5 the pulse is
    /// running.
    /// </summary>
    private float _gap = Gap, _scalePercent, _dropPercent;
    private Image? _redPoint;
    private ClipPlayer? _ani;
    private Vec2? _originalPos;
    private Node? _childRect;

    /// <summary>
    /// Set it before the element is enabled: Appear chooses the entrance by it once per enabling,
    /// whereas Update looks at it again each time.
    /// </summary>
    public void SetShakeType(ShakeType type) => shakeType = type;

    /// <summary>The first child, which drops in.</summary>
    public Node? ChildRect
    {
        get
        {
            if (!_childRect.IsAlive() && Node.Children.Count == 0)
                Debug.LogError("there must be a child when using drop");
            return _childRect.IsAlive() ? _childRect : _childRect = Node.Children.Count > 0 ? Node.Children[0] : null;
        }
    }

    public float ScalePercent
    {
        get => _scalePercent;
        set
        {
            _scalePercent = value;
            // The scale goes from 0.6 at 0 to 1 at 1, for WheelEnergyText from 0.72 to 1.2. The
            // high second point, 2.2, carries it past the final size on the way.
            float y = Bezier.GetPoint(0, markScale1, markScale2, markScale3, 1, value).Y;
            Node.Scale = (shakeType == ShakeType.WheelEnergyText ? WheelEnergyScale : 1) * (0.6f + 0.4f * y);
        }
    }

    public float DropPercent
    {
        get => _dropPercent;
        set
        {
            _dropPercent = value;
            // The offset is a share of the child's height: at a curve value of 1, a child 70 high
            // stands 20 from its rest. Without a recorded rest position nothing moves.
            if (ChildRect is { } child && _originalPos is { } rest)
                child.AnchoredPosition = rest + (0, child.Height * CurveRecord.GetCurve("itemDrop").At(value) / 3.5f);
        }
    }

    protected override void Awake()
    {
        _initScale = Node.Scale;
        _ani = Get<ClipPlayer>();
    }

    protected override void OnEnable()
    {
        // Kept from the first enabling only, since at a later one the child might still stand
        // where an interrupted drop left it.
        if (shakeType == ShakeType.listItemAppearDrop)
            _originalPos ??= ChildRect?.AnchoredPosition;
        StartRoutine(Appear());
    }

    /// <summary>
    /// A growth or pulse cut off halfway must not leave its scale behind for the next showing.
    /// </summary>
    protected override void OnDisable() => Node.Scale = _initScale;

    private IEnumerator Appear()
    {
        switch (shakeType)
        {
            case ShakeType.gapScaleWithRedPoint:
                SetPulse((0.7f, 1.2f), (1.2f, 0.8f));
                break;
            case ShakeType.ButtonBreathAnimation:
                SetPulse((0.7f, 1.2f), (1.2f, 0.8f));
                // Shortens only the first wait, to half a second; after a pulse Update sets the
                // usual five seconds.
                _gap = PulseSeconds;
                break;
            case ShakeType.UIMainAppear:
                yield return null;
                SetPulse((0.95f, 1.1f), (1.03f, 0.9f));
                break;
            case ShakeType.ActiveButtonEffect:
                PopUp();
                SetPulse((0.6f, 1.3f), (1.3f, 0.6f));
                break;
            case ShakeType.listItemAppearScale or ShakeType.WheelEnergyText:
                TakeOver();
                // Set at once, so the element is not seen at full size before the tween's first
                // step.
                ScalePercent = 0;
                _tween = Tween.Value(0, 1, 0.4f, p => ScalePercent = p, Ease.Linear, this).OnEnd(GiveBack);
                break;
            case ShakeType.listItemAppearDrop:
                TakeOver();
                DropPercent = 1;
                // Runs backwards, from 1 to 0, so the child ends at the curve's value for 0.
                _tween = Tween.Value(1, 0, 0.3f, p => DropPercent = p, Ease.Linear, this).OnEnd(GiveBack);
                break;
            case ShakeType.Animation when _targetAnimator?.Data?.All.FirstOrDefault() is { } first:
                _targetAnimator.Enabled = true;
                _targetAnimator.Play(first.Name);
                break;
        }
    }

    private void SetPulse(Vec2 min, Vec2 max) => (_scaleMin, _scaleMax) = (min, max);

    /// <summary>While the scale is driven from here, the element's own clips keep off it.</summary>
    private void TakeOver()
    {
        // Update lets go of the player after each pulse, so it may have to be looked up again.
        _ani ??= Get<ClipPlayer>();
        EnableAnimator(false);
        _tween?.Kill();
    }

    private void GiveBack()
    {
        EnableAnimator(true);
        _tween = null;
    }

    private void EnableAnimator(bool enable)
    {
        if (_ani.IsAlive())
            _ani.Enabled = enable;
    }

    private void PopUp()
    {
        Node.Scale = 0.5f;
        TakeOver();
        // Ends other motions of this node before the new tween starts; afterwards it would end
        // that one too.
        Tween.KillOf(Node);
        _tween = Node.ScaleTo(1, 0.2f, Ease.OutBack).OnEnd(() =>
        {
            GiveBack();
            _isActive = false;
        });
    }

    private bool Pulses => shakeType switch
    {
        ShakeType.gapScaleWithRedPoint or ShakeType.UIMainAppear or ShakeType.ButtonBreathAnimation => true,
        ShakeType.ActiveButtonEffect => !_isActive,
        _ => false,
    };

    protected override void Update()
    {
        if (!Pulses)
            return;
        _gap -= GameTime.Delta;
        if (!MayPulse())
            return;
        EnableAnimator(false);
        // Turns the time below 0 into progress: at a _gap of -0.1 the pulse is at 0.2, at -0.25
        // halfway. It begins and ends at scale 1, with the two shapes from SetPulse between.
        Node.Scale = Bezier.GetPoint(1, _scaleMin, _scaleMax, 1, -_gap / PulseSeconds);
        if (_gap > -PulseSeconds)
            return;
        EnableAnimator(true);
        (_redPoint, _gap, _ani) = (null, Gap, null);
    }

    private bool MayPulse()
    {
        // A moving element is left to its tween, and one scaled to zero counts as hidden, which a
        // pulse would bring into view.
        if (_gap >= 0 || Tween.IsMoving(Node) || _tween is { IsPlaying: true } || Node.Scale == Vec2.Zero)
            return false;
        // The red mark is the image on the last child, so the order of the children matters here.
        if (!_redPoint.IsAlive())
            _redPoint = Node.Children.Count > 0 ? Node.Children[^1].Get<Image>() : null;
        // Without a visible mark the countdown starts anew, so the next look comes only after
        // another five seconds.
        if (_redPoint is { IsActiveAndEnabled: true })
            return true;
        (_redPoint, _gap) = (null, Gap);
        return false;
    }
}
