namespace Snoutkin.Client;

/// <summary>How many members a clan has, and by whose score they are sorted.</summary>
public sealed class ClanInfoBarView : Component
{
    [Child("Count")] private Node _count = null!;
    [Child("Count/Text")] private Text _text = null!;

    public Action<object?>? OnDropDownListChange { get; set; }

    /// <summary>0 for today, 1 for this week.</summary>
    public int SelectedIndex { get; set; }

    protected override void Awake() => this.Hear(EventNames.DropDownListItemSelectedEvent, OnSelected);

    /// <summary>Tabs can stand in the place of the number.</summary>
    public void ShowCount(bool isShown) => _count.SetActive(isShown);

    public void SetData(ClanData data) => _text.Content = StringUtils.Format("{0}/{1}", data.memNum, ClanData.maxMem);

    private void OnSelected(object? choice)
    {
        if (choice is not DropDownListData data)
            return;
        SelectedIndex = data.index;
        OnDropDownListChange?.Invoke(data);
    }
}
