/*
 * Drives an on/off switch with a sliding knob. A click starts a slide toward the other state, and
 * Arrive, at its end, records the state and tells the callback. SetSwitch takes the same path
 * without a slide, so it calls the callback as well. While _isBusy is set, _isOn still holds the
 * old state and clicks are ignored.
 */
namespace Snoutkin.Client;

/// <summary>A switch whose knob slides over. The whole of it is the button.</summary>
public sealed class SettingPanelSwitchItem : Component
{
    private const float SlideSeconds = .2f;
    /// <summary>
    /// The fill goes from 0 to -70 and the knob from 35 to -35: both cover 70 in the same time, so
    /// they move together.
    /// </summary>
    private const float FillOff = -70;
    private const float KnobOn = 35;

    [FromTemplate] private Button _button = null!;
    [Child("Mask")] private Node _maskGo = null!;
    [Child("Mask/On")] private Node _onTrans = null!;
    [Child("Knob")] private Node _iconTrans = null!;

    private bool _isOn, _isBusy;
    private Action<bool>? _callback;

    protected override void Awake()
    {
        _button = Get<Button>()!;
        _button.OnClick += OnButtonClick;
    }

    /// <summary>A window that closes in the middle of a slide finds the switch where it was going.</summary>
    protected override void OnDisable()
    {
        // In mid-slide the target is the opposite of _isOn. Setting it at once also runs the
        // callback, so the player's choice is not lost.
        if (_isBusy)
            SetSwitch(!_isOn);
    }

    public void SetSwitchCallback(Action<bool>? callback) => _callback = callback;

    public void SetSwitch(bool isOn)
    {
        if (isOn)
            SetSwitchOn(hasAnimat: false);
        else
            SetSwitchOff(hasAnimat: false);
    }

    public void SetSwitchOn(bool hasAnimat)
    {
        // The mask must be visible before the fill slides in.
        _maskGo.SetActive(true);
        Move(true, 0, KnobOn, hasAnimat);
    }

    public void SetSwitchOff(bool hasAnimat)
    {
        // With a slide the mask stays active, or the fill would vanish before it has moved out.
        if (!hasAnimat)
            _maskGo.SetActive(false);
        Move(false, FillOff, -KnobOn, hasAnimat);
    }

    private void Move(bool isOn, float fill, float knob, bool hasAnimat)
    {
        // An earlier slide must stop first, or it would go on pulling the nodes away from their
        // new places.
        Tween.KillOf(_onTrans);
        Tween.KillOf(_iconTrans);
        if (!hasAnimat)
        {
            _onTrans.AnchoredPosition = (fill, 0);
            _iconTrans.AnchoredPosition = (knob, 0);
            Arrive(isOn);
            return;
        }
        _onTrans.MoveXTo(fill, SlideSeconds, Ease.Linear);
        // The end is taken from the knob's slide alone, so one slide calls Arrive once.
        _iconTrans.MoveXTo(knob, SlideSeconds, Ease.Linear).OnEnd(() => Arrive(isOn));
    }

    private void Arrive(bool isOn)
    {
        (_isOn, _isBusy) = (isOn, false);
        _callback?.Invoke(isOn);
    }

    public void OnButtonClick()
    {
        if (_isBusy)
            return;
        _isBusy = true;
        if (_isOn)
            SetSwitchOff(hasAnimat: true);
        else
            SetSwitchOn(hasAnimat: true);
    }
}
