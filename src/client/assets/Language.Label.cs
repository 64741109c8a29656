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
            label.Content = GetText(key, true);
    }
}
