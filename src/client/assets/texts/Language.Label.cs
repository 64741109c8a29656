namespace Snoutkin.Client;

// Beside a text label, it puts the words of its key there.
public sealed partial class Language : Component
{
    public string key = "";

    protected override void Awake() => Refresh();

    private void Refresh()
    {
        Initialize();
        key = key.Trim();
        if (key.Length > 0 && Get<Text>() is { } label)
            label.Content = IsKey(key) ? GetText(key, true) : key;
    }

    /// <summary>Keys have dots and no blanks; anything else in a template is meant as it stands, such as an amount.</summary>
    private static bool IsKey(string text) => text.Contains('.') && !text.Contains(' ');
}
