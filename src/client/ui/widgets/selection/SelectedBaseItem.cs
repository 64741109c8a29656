namespace Snoutkin.Client;

public enum WidgetItemType { None, Avatar, Flag, PicFrame }

/// <summary>Says which item of which kind was chosen.</summary>
public sealed class SelectedItemData(WidgetItemType _itemType, int _itemIdx)
{
    public WidgetItemType ItemType { get; set; } = _itemType;
    public int ItemIdx { get; set; } = _itemIdx;
}

/// <summary>An item of a list in which one is chosen. All of them hear of a choice and decide whether it is theirs.</summary>
public abstract class SelectedBaseItem : Component
{
    [Child] protected Button btn = null!;
    [Child("SelectedTag")] protected Node selectedTag = null!;
    [FromTemplate] protected WidgetItemType _itemType;
    protected int _itemIdx = -1;
    private bool _isSelected;

    public bool IsSelected
    {
        get => _isSelected;
        set
        {
            _isSelected = value;
            OnSelectedHandler(value);
        }
    }

    protected override void Awake()
    {
        btn.OnClick += OnBtnClickHandler;
        selectedTag.SetActive(false);
        this.Hear(EventNames.SelectedItemEvent, OnItemSelected);
    }
    private void OnItemSelected(object? data) => UpdateStatus(data as SelectedItemData);

    protected virtual void OnSelectedHandler(bool isSelected) => selectedTag.SetActive(isSelected);

    protected virtual void OnBtnClickHandler() =>
        EventCenter.Invoke(EventNames.SelectedItemEvent, new SelectedItemData(_itemType, _itemIdx));

    public virtual void SetData(int index) { }

    public virtual void UpdateStatus(SelectedItemData? data) { }
}
