using System.Text.RegularExpressions;

namespace Snoutkin.Client;

/// <summary>Takes symbols that the game's servers do not store out of a text field while they are typed.</summary>
public sealed partial class DisableInputEmoji : Component
{
    private InputField? _inputField;

    [GeneratedRegex("\uFFFD\uFFFD|[\u2600-\u27FF]")]
    private static partial Regex s_regex { get; }

    protected override void Awake() => _inputField = Get<InputField>();

    protected override void OnEnable()
    {
        if (_inputField != null)
            _inputField.OnValueChanged += OnValueChanged;
    }

    protected override void OnDisable()
    {
        if (_inputField != null)
            _inputField.OnValueChanged -= OnValueChanged;
    }

    private void OnValueChanged(string value)
    {
        if (!s_regex.IsMatch(value))
            return;
        OnDisable();
        _inputField!.Content = s_regex.Replace(value, "");
        OnEnable();
    }
}
