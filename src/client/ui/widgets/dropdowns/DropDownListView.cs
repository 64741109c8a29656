namespace Snoutkin.Client;

/// <summary>Shows the chosen of several words; a tap drops the others down. Windows hear of a choice by its event.</summary>
public sealed class DropDownListView : Component
{
    [Child("Button")] private Button _dropBtn = null!;
    [Child("Text")] private Text _dropDownText = null!;
    [Child("Text")] private Button _txtBtn = null!;
    [Child("List")] private Node _listView = null!;
    [Child("List/Board")] private Node _boardView = null!;
    [Child("List/Item")] private Template _listItemPrefab = null!;
    private Node? _mask;
    private bool _isDroped;

    /// <summary>The text keys of the choices.</summary>
    public string[] itemKeys = [];

    protected override void Awake()
    {
        _dropBtn.OnClick += OnDropBtnClickHandler;
        _txtBtn.OnClick += OnDropBtnClickHandler;
        for (int i = 0; i < itemKeys.Length; i++)
            _listItemPrefab.Create<DropDownListItem>(_boardView).SetData(Language.GetText(itemKeys[i].Trim(), true), i);
        this.Hear(EventNames.DropDownListItemSelectedEvent, OnItemSelected);
    }

    protected override void OnDisable()
    {
        // An invisible mask that stayed behind would eat the next tap.
        if (_isDroped)
            OnBtnClickHandlder();
    }

    protected override void OnDestroy() => _mask?.Destroy();

    /// <summary>For a window that begins anew; nobody hears of a choice.</summary>
    public void ShowFirst() => _dropDownText.Content = Language.GetText(itemKeys[0].Trim(), true);

    private void OnItemSelected(object? data)
    {
        if (data is not DropDownListData chosen)
            return;
        _dropDownText.Content = chosen.content;
        OnBtnClickHandlder();
    }

    private void OnDropBtnClickHandler()
    {
        ToggleList();
        SetBackMask();
    }

    private void OnBtnClickHandlder()
    {
        ToggleList();
        _mask?.SetActive(_isDroped);
    }

    private void ToggleList()
    {
        _isDroped = !_isDroped;
        _listView.SetActive(_isDroped);
    }

    /// <summary>A tap beside the list closes it.</summary>
    private void SetBackMask()
    {
        if (!_mask.IsAlive())
        {
            _mask = new Node("MaskLayer", Node.Parent) { SizeDelta = Screens.Size };
            _mask.Add<LayoutElement>().IgnoreLayout = true;
            _mask.Add<HitArea>();
            var button = _mask.Add<Button>();
            button.Moves = false;
            button.OnClick += OnBtnClickHandlder;
            Node.SetAsLastSibling();
        }
        _mask.Position = Vec2.Zero;
        _mask.SetActive(_isDroped);
    }
}
