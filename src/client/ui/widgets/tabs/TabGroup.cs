namespace Snoutkin.Client;

/// <summary>A bar of tabs, one of which may be open.</summary>
public sealed class TabGroup : Component
{
    /// <summary>Called with the new index; -1 for none.</summary>
    public Action<int>? onChanged;

    private List<TabButton>? _buttons;
    private LineLayout? _group;
    private int _selectedIndex = -1;

    /// <summary>Those that stand in the bar's template, and the ones added later.</summary>
    public List<TabButton> Buttons => _buttons ?? FindButtons();
    public int ButtonCount => Buttons.Count;
    public LineLayout? Group => _group ??= Get<LineLayout>();

    public int SelectedIndex
    {
        get => _selectedIndex;
        set
        {
            if (value < 0 || value >= ButtonCount)
                value = -1;
            if (value == _selectedIndex)
                return;
            _selectedIndex = value;
            for (int i = 0; i < ButtonCount; i++)
            {
                Buttons[i].button.Node.SetActive(i != value);
                Buttons[i].selectedImage.Node.SetActive(i == value);
            }
            onChanged?.Invoke(value);
        }
    }

    protected override void Awake() => _ = Buttons;

    /// <summary>A window may open its first tab before this component is alive.</summary>
    private List<TabButton> FindButtons()
    {
        _buttons = Node.GetAllInChildren<TabButton>();
        InitializeButtons();
        return _buttons;
    }

    private void InitializeButtons()
    {
        for (int i = 0; i < ButtonCount; i++)
            Buttons[i].Initialize(this, i);
    }

    public void AddButton(TabButton tab)
    {
        Buttons.Add(tab);
        tab.Initialize(this, ButtonCount - 1);
    }

    public void RemoveButton(int i)
    {
        Buttons[i].Node.SetActive(false);
        Buttons.RemoveAt(i);
        InitializeButtons();
    }

    public void CleanAllData()
    {
        foreach (var tab in Buttons)
            tab.Node.Destroy();
        Buttons.Clear();
        _selectedIndex = -1;
    }
}

/// <summary>What a window needs to make a tab from data.</summary>
public readonly record struct TabConfig(string Id, Sprite? Sprite);
