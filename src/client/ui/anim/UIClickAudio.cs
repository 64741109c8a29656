/*
 * Plays the sounds of a press and keeps the button's clip player switched off between presses.
 * OnPointerDown switches the player on and triggers the pressed clip; Update switches it off again
 * once the pointer is up and the player is back in its normal state. The flag _isPointerDown links
 * the two, and it also decides whether sliding on or off the button makes a sound.
 */
namespace Snoutkin.Client;

/// <summary>Gives a button its press sound, and lets its own clips ("Button") play only while they are needed.</summary>
public sealed class UIClickAudio : Component, IPointerDown, IPointerUp, IPointerCancel, IPointerEnter, IPointerExit
{
    private const string ControllerName = "Button";

    [FromTemplate] private ClipPlayer? _ani;
    [FromTemplate] private Button? _button;
    private bool _isPointerDown;
    private Vec2 _initScale;
    private string _animatorName = "";

    protected override void Awake()
    {
        _ani ??= Node.GetInChildren<ClipPlayer>();
        _button ??= Get<Button>();
        _initScale = Node.Scale;
    }

    public string AnimatorName
    {
        get
        {
            // The name is read while the player is enabled and then kept, because Update has to
            // compare it later while the player is switched off.
            if (_animatorName.Length > 0 || _ani is not { Enabled: true })
                return _animatorName;
            _animatorName = _ani.ControllerName;
            if (_animatorName.Length == 0)
                Debug.LogError("runtimeAnimatorController is Null : " + _ani.Node.Name);
            return _animatorName;
        }
    }

    public void OnPointerDown(PointerData pointer)
    {
        EnableAnimator();
        _isPointerDown = true;
        AudioPlayer.PlayAt(AudioNames.UIClick, Node);
    }

    public void EnableAnimator()
    {
        // A button that cannot be pressed plays no clip, though OnPointerDown still gives the
        // sound.
        if (_ani == null || _button is not { Enabled: true, Interactable: true })
            return;
        _ani.Enabled = true;
        _ani.Trigger(Button.Pressed);
    }

    public void OnPointerEnter(PointerData pointer)
    {
        if (_isPointerDown)
            AudioPlayer.PlayAt(AudioNames.UIClick, Node);
    }

    public void OnPointerExit(PointerData pointer)
    {
        if (_isPointerDown)
            AudioPlayer.PlayAt(AudioNames.UIClickOn, Node);
    }

    public void OnPointerUp(PointerData pointer) => _isPointerDown = false;
    public void OnPointerCancel(PointerData pointer) => _isPointerDown = false;

    protected override void Update()
    {
        if (_ani == null)
            return;
        // A player on another node, or with another controller, is not this component's to switch
        // off. Letting go of it also ends the work of EnableAnimator, which needs _ani.
        if (!ReferenceEquals(_ani.Node, Node) || AnimatorName != ControllerName)
        {
            _ani = null;
            return;
        }
        if (_isPointerDown || !_ani.Enabled || _ani.State != Button.Normal)
            return;
        _ani.Enabled = false;
        // The clips may leave a scale of their own, so the one read in Awake returns after the
        // player is off.
        Node.Scale = _initScale;
    }
}
