namespace Snoutkin.Engine;

/// <summary>
/// Tells its listeners of a tap, and gives way under the finger. A button with a clip player beside it that knows
/// the clip "Pressed" leaves the motion to that one.
/// </summary>
[With(typeof(Image))]
public class Button : Selectable, IPointerDown, IPointerUp, IPointerClick, IPointerCancel, IPointerEnter, IPointerExit
{
    public const string Normal = "Normal", Highlighted = "Highlighted", Pressed = "Pressed", Disabled = "Disabled";

    private static readonly Vec2 Squashed = new(1.03f, .94f), Stretched = new(.97f, 1.05f);

    /// <summary>From then on silence looks like a fault.</summary>
    private const float PatienceSeconds = 2;

    private static Button? s_lastTapped;
    private static double s_tapTime;
    private static Routine? s_work;
    private static bool s_isTelling;

    private bool _isPressed, _isOver, _isMoving;
    private Vec2 _restScale;
    private Tween? _motion;

    /// <summary>Called in order of adding. Listeners may come and go while a click is being told; the change counts from the next one.</summary>
    public Action? OnClick { get; set; }

    /// <summary>Called when a button is tapped again whose work has been running for a while: that tap does nothing, and deserves a word.</summary>
    public static Action? OnStillWorking { get; set; }

    /// <summary>Whether it is squashed under the finger.</summary>
    public bool Moves { get; set; } = true;

    /// <summary>"Normal", "Highlighted", "Pressed" or "Disabled".</summary>
    public string State => !Interactable ? Disabled : _isPressed && _isOver ? Pressed : _isOver && !_isPressed ? Highlighted : Normal;

    private bool IsHeld => s_lastTapped == this && s_work is { IsDone: false };

    /// <summary>Does what a tap would do.</summary>
    public void Click()
    {
        if (!CanBeUsed)
            return;
        if (IsHeld)
        {
            if (GameTime.UnscaledNow - s_tapTime > PatienceSeconds)
                OnStillWorking?.Invoke();
            return;
        }
        (s_lastTapped, s_work, s_isTelling, s_tapTime) = (this, null, true, GameTime.UnscaledNow);
        Log.GuardAll(OnClick, Node.Name);
        s_isTelling = false;
    }

    /// <summary>For work that a tap starts: a second tap on the same button does nothing while it runs. A tap on another one ends that, and so does <see cref="LetGo"/>.</summary>
    public static void HoldWhile(Routine work)
    {
        if (s_isTelling)
            s_work = work;
    }

    /// <summary>The last tap has led elsewhere: what is started from here on is not its own, and whoever comes back may tap again.</summary>
    public static void LetGo() => (s_lastTapped, s_isTelling) = (null, false);

    public void OnPointerDown(PointerData pointer)
    {
        if (!CanBeUsed)
            return;
        (_isPressed, _isOver) = (true, true);
        ShowPressed();
    }

    public void OnPointerUp(PointerData pointer) => Release();
    public void OnPointerCancel(PointerData pointer) => Release();
    public void OnPointerClick(PointerData pointer) => Click();

    public void OnPointerEnter(PointerData pointer)
    {
        _isOver = true;
        if (_isPressed)
            ShowPressed();
    }

    public void OnPointerExit(PointerData pointer)
    {
        _isOver = false;
        if (_isPressed)
            ShowReleased();
    }

    private void Release()
    {
        if (_isPressed && _isOver)
            ShowReleased();
        _isPressed = false;
    }

    private ClipPlayer? OwnMotion => Node.Get<ClipPlayer>() is { } player && player.Has(Pressed) ? player : null;

    private void ShowPressed()
    {
        if (OwnMotion is { } player)
        {
            player.Trigger(Pressed);
            return;
        }
        if (!Moves)
            return;
        if (!_isMoving)
            (_restScale, _isMoving) = (Node.Scale, true);
        _motion?.Kill();
        _motion = Node.ScaleTo(_restScale * Squashed, .05f).InRealTime();
    }

    private void ShowReleased()
    {
        if (OwnMotion is { IsPlaying: false } player)
            player.Trigger(Normal);
        if (!_isMoving)
            return;
        _motion?.Kill();
        _motion = Tween.Sequence(
            Node.ScaleTo(_restScale * Stretched, .06f),
            Node.ScaleTo(_restScale, .1f, Ease.OutBack)).InRealTime().OnEnd(() => _isMoving = false);
    }

    protected internal override void OnDisable()
    {
        _motion?.Kill();
        if (_isMoving)
            Node.Scale = _restScale;
        (_isPressed, _isOver, _isMoving) = (false, false, false);
    }
}
