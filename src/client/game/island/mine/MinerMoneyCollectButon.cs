/*
 * Runs a lever with two states, locked and glowing, and reports its clicks to one callback. The
 * owner calls SetLocked as often as it likes, and only a change of state starts or stops the glow.
 * A click dips ball and pole, stops the glow and then calls back.
 */
namespace Snoutkin.Client;

/// <summary>The lever that empties the money box. It glows while there is enough in it.</summary>
public sealed class MinerMoneyCollectButon : Component
{
    private const float KnobDip = 36, PoleDip = 6, DipSeconds = .15f;

    [Child("Ball")] private Image _ball = null!;
    [Child("Pole")] private Node _pole = null!;
    [Child("Button")] private Button _button = null!;
    [Child("Effect")] private Node _effctGo = null!;
    [Child("Effect/Ring1")] private Image _firstRing = null!;
    [Child("Effect/Ring2")] private Image _secondRing = null!;
    private Action? _callback;
    private Tween? _ballTween, _tween1;
    /// <summary>
    /// Heights at rest, read once in Awake. Dips return to these and not to the current height, so
    /// a click during a dip can't make the lever drift.
    /// </summary>
    private float _poleOriginY, _ballOriginY;

    public bool IsLocked { get; private set; }

    protected override void Awake()
    {
        (_ballOriginY, _poleOriginY) = (_ball.Node.LocalPosition.Y, _pole.LocalPosition.Y);
        _button.OnClick += OnClick;
        // IsLocked starts as false, so this call passes the check in SetLocked and really greys
        // the ball and disables the button.
        SetLocked(true);
    }

    public void SetClickCallback(Action callback) => _callback = callback;

    public void SetLocked(bool isLocked)
    {
        // Without this return, a caller that repeats its state each frame would restart the glow
        // each frame.
        if (isLocked == IsLocked)
            return;
        IsLocked = isLocked;
        _ball.Look = isLocked ? Look.Grey : Look.Normal;
        _button.Interactable = !isLocked;
        if (isLocked)
            StopEffect();
        else
            PlayEffect();
    }

    private void PlayEffect()
    {
        StopEffect();
        _effctGo.SetActive(true);
        _ballTween = Tween.Sequence(_ball.Node.ScaleTo(1.05f, .6f, Ease.OutSine), _ball.Node.ScaleTo(1, .6f, Ease.InSine)).Loop();
        // The second ring starts .44 s after the first, and the wait leaves a pause before both
        // pulse again.
        _tween1 = Tween.Sequence(
            Tween.Together(Pulse(_firstRing, 1.52f, .88f), Pulse(_secondRing, 1.5f, .72f).After(.12f + .32f)),
            Tween.Wait(1.2f)).Loop();
    }

    /// <summary>
    /// The ring is made small and invisible as soon as the tween is built, so the delayed one stays
    /// unseen until its turn.
    /// </summary>
    private static Tween Pulse(Image ring, float end, float seconds)
    {
        (ring.Node.Scale, ring.Alpha) = (.88f, 0);
        return Tween.Sequence(
            Tween.Together(ring.Node.ScaleTo(1.08f, .12f), ring.FadeTo(1, .12f)),
            Tween.Together(ring.Node.ScaleTo(end, seconds), ring.FadeTo(0, seconds)));
    }

    private void StopEffect()
    {
        _ballTween?.Kill();
        _tween1?.Kill();
        // A killed tween can leave the ball at any size between 1 and 1.05.
        _ball.Node.Scale = 1;
        _effctGo.SetActive(false);
    }

    private void OnClick()
    {
        Dip(_ball.Node, _ballOriginY, KnobDip);
        Dip(_pole, _poleOriginY, PoleDip);
        // IsLocked stays false here, so the glow comes back only after a lock followed by an
        // unlock.
        StopEffect();
        _callback?.Invoke();
    }

    private static void Dip(Node part, float rest, float depth)
    {
        float x = part.LocalPosition.X;
        Tween.Sequence(
            part.LocalMoveTo((x, rest - depth), DipSeconds, Ease.Linear),
            Tween.Wait(.2f),
            part.LocalMoveTo((x, rest), DipSeconds, Ease.Linear));
    }
}
