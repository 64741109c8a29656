namespace Snoutkin.Client;

/// <summary>One tab: its closed look is a button, its open one a picture.</summary>
public sealed class TabButton : Component
{
    [Child("Off")] public Button button = null!;
    [Child("On")] public Image selectedImage = null!;
    [Child("RedMark", Optional = true)] private Node? _redIcon;

    public TabGroup? tabGroup;
    public int index;

    public void Initialize(TabGroup group, int position)
    {
        (tabGroup, index) = (group, position);
        selectedImage.Node.SetActive(false);
        button.Node.SetActive(true);
        // A tab gets a new place when one before it is taken out.
        button.OnClick -= OnClick;
        button.OnClick += OnClick;
        SetRedIconStatus(false);
    }

    public void OnClick()
    {
        SetRedIconStatus(false);
        if (tabGroup != null)
            tabGroup.SelectedIndex = index;
    }

    public void SetRedIconStatus(bool show) => _redIcon?.SetActive(show);
}
