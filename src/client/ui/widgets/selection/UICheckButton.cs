/*
 * Flips a stored flag at each click, shows or hides the mark to match and then tells one callback,
 * while SetCheckBtnStatus does the same without the callback.
 */
namespace Snoutkin.Client;

/// <summary>A button with a check mark that comes and goes.</summary>
[With(typeof(Image), typeof(Button))]
public sealed class UICheckButton : Component
{
    [Child] private Button _button = null!;
    [Child("Mark")] private Node _checkIcon = null!;
    [FromTemplate] private bool _checked;
    private Action<bool>? _valueChangeCallback;

    public bool IsChecked
    {
        get => _checked;
        set
        {
            SetCheckBtnStatus(value);
            // Runs after the flag is stored, so a callback that reads IsChecked gets the new
            // value; setting an equal value calls it too.
            _valueChangeCallback?.Invoke(value);
        }
    }

    protected override void Awake()
    {
        _button.OnClick += OnButtonClicked;
        SetCheckBtnStatus(_checked);
    }

    public void OnButtonClicked() => IsChecked = !IsChecked;

    public void SetValueChangeCallback(Action<bool>? callback) => _valueChangeCallback = callback;

    /// <summary>Tells nobody.</summary>
    public void SetCheckBtnStatus(bool isChecked)
    {
        _checked = isChecked;
        _checkIcon.SetActive(isChecked);
    }
}
