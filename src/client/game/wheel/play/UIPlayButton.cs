/*
 * Turns touches on the button into spins, one by one or in a row. A press that passes PlayCheck
 * calls Trigger, which runs the callback given to SetTriggleCallback, and then schedules
 * AutoRollStart; letting go earlier ends in StopAutoSpinStep. In Auto mode, TriggerIfStillPressed
 * has to be called between spins to start the next one. Mode, _isPressed and _onPauseAutoRoll are
 * the shared state that decides whether a touch or a follow-up may spin.
 */
namespace Snoutkin.Client;

public enum PlayButtonMode { Normal = 0, Auto = 1 }

/// <summary>The button below the wheel: a press spins once, holding it spins on and on until the player taps anywhere.</summary>
public sealed partial class UIPlayButton : Component
{
    private const float TriggerAutoInterval = 0.8f;

    private PlayButtonAuto _playButtonAuto = null!;
    private PointerHandle? _pointerHandle, _AutoRaycast;
    private BetButton _betButton = null!;
    private bool _isPressed;
    private Action? _triggleCallback;
    private Routine? _autoStartStep;
    /// <summary>
    /// Above zero, both new presses and follow-up spins are refused.
    /// </summary>
    private int _onPauseAutoRoll;

    public PlayButtonMode Mode { get; private set; }

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.RefreshPlayButton, _ => OnRefreshPlayButton()),
        (EventNames.WheelStopAutoRoll, _ => OnStopAutoRoll()),
        (EventNames.WheelPauseAutoRoll, _ => OnPauseAutoRoll()),
        (EventNames.WheelResumeAutoRoll, _ => OnResumeAutoRoll()),
        (EventNames.BetMutileChanged, _ => OnBetChangeEvent()),
        (EventNames.SVIPValueChange, _ => RefreshSVIPUpBetBtn()),
        (EventNames.BetBlastOnline, _ => RefreshSVIPUpBetBtnSoon()),
        (EventNames.ActPropsTriggerEvent, _ => RefreshSVIPUpBetBtnSoon()),
        (EventNames.ActPropsChangeEvent, _ => RefreshSVIPUpBetBtnSoon()),
        (EventNames.ActivityCenterInitComplete, _ => RefreshSVIPUpBetBtnSoon()),
        (EventNames.ActivityCenterInitComplete, _ => ShowHoldHint()),
    ];

    protected override void Awake()
    {
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    public void SetTriggleCallback(Action? callback) => _triggleCallback = callback;

    protected override void OnEnable() => SetPointerCallbacks(true);
    protected override void OnDisable() => SetPointerCallbacks(false);

    /// <summary>
    /// Called on enabling, on disabling and while the view is built, so either handle may still be
    /// missing. The node that catches taps during a series is switched on only in Auto mode.
    /// </summary>
    private void SetPointerCallbacks(bool isOn)
    {
        if (_pointerHandle.IsAlive())
            _pointerHandle.PointerEventCallback = isOn ? OnPointerEventHandle : null;
        if (!_AutoRaycast.IsAlive())
            return;
        _AutoRaycast.PointerEventCallback = isOn ? OnAutoPointerEventHandle : null;
        _AutoRaycast.Node.SetActive(isOn && Mode == PlayButtonMode.Auto);
    }

    private void OnRefreshPlayButton()
    {
        if (ModuleUnlockMgr.Instance.IsUnlocked("bet"))
            _betButton.ShowBet();
    }

    private static GameState CanSpin => GameStateMgr.Instance.WheelButonEnabled;

    private bool PlayCheck() => !_isPressed && CanSpin && _onPauseAutoRoll < 1;

    private void OnPointerEventHandle(PointEventData data)
    {
        switch (data.EventType)
        {
            case PointEventType.Down:
                OnPointDown();
                break;
            case PointEventType.Up or PointEventType.Cancel:
                _isPressed = false;
                // In Auto mode lifting the finger neither raises the button nor stops the series;
                // holding on is not needed any more.
                if (Mode == PlayButtonMode.Auto)
                    break;
                OnPointUp();
                StopAutoSpinStep();
                break;
        }
    }

    private void OnPointDown()
    {
        PlayButtonTouchAnimat(true);
        if (!PlayCheck())
        {
            AudioPlayer.Play(AudioNames.WheelButtonNotWork);
            return;
        }
        AudioPlayer.Play(AudioNames.WheelButtonDown);
        Trigger();
        _isPressed = true;
        // During the novice guide a hold stays a single spin, as AutoRollStart is not scheduled.
        if (!Global.IsNoviceGuide())
            _autoStartStep = Utils.DelayCall(AutoRollStart, TriggerAutoInterval);
    }

    private void OnPointUp()
    {
        PlayButtonTouchAnimat(false);
        _isPressed = false;
        AudioPlayer.Play(AudioNames.WheelButtonUp);
    }

    private void Trigger()
    {
        ShowGlowEffect();
        _triggleCallback?.Invoke();
    }

    /// <summary>Asked when a spin has ended and when a pause is over.</summary>
    /// <returns>Whether a spin runs now.</returns>
    public bool TriggerIfStillPressed()
    {
        // A spin already under way counts as success, and nothing is triggered a second time.
        if (WheelMgr.Instance.IsInSpin)
            return true;
        if (Global.IsNoviceGuide())
            return false;
        // Energy 4 at a multiple of 5 is too little, and a running series ends here; 5 would do.
        if (Global.UserData.Energy.Value < Global.UserData.BetData.CurMultiple)
        {
            if (Mode == PlayButtonMode.Auto)
                AutoRollEnd(false);
            return false;
        }
        if (Mode != PlayButtonMode.Auto || _onPauseAutoRoll > 0)
            return false;
        PressDown();
        Trigger();
        // Asked again rather than assumed, because the callback may be unset or may not have
        // started a spin.
        return WheelMgr.Instance.IsInSpin;
    }
}
