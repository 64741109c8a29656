namespace Snoutkin.Client;

/// <summary>The chosen way to pay beside a price; a tap shows the others. It is there only where there is a choice.</summary>
public sealed class PayChannelDropList : Component
{
    private const int MostInColumn = 5;

    private static readonly Vec2 Frame = (16, 24);

    [Child("Drop")] private Button _dropBtn = null!;
    [Child("Drop/Icon")] private Image _channelIcon = null!;
    [Child("List")] private Node _listView = null!;
    [Child("List/Content")] private Node _content = null!;
    [Child("Mask")] private Button _mask = null!;
    [Child("Item")] private Template _itemTemplate = null!;
    /// <summary>How far the button beside it steps aside, and how wide it is then; 0 keeps its width.</summary>
    [FromTemplate] private float _room = 50, _width = 0;

    private List<string> _channelList = [];
    private float _usualWidth;
    private bool _isDroped;
    private int _curIdx;

    protected override void Awake()
    {
        _channelList = PurchaseMgr.Instance.GetPayChannelList();
        _dropBtn.OnClick += Toggle;
        _mask.OnClick += Toggle;
        for (int i = 0; i < _channelList.Count; i++)
            _itemTemplate.Create<PayChannelDropListItem>(_content).SetData(_channelList[i], i);
        // It grows upwards, and sideways when there are many.
        var grid = _content.Get<GridLayout>()!;
        grid.Columns = _channelList.Count > MostInColumn ? 2 : 1;
        _listView.SizeDelta = new Vec2(grid.CellSize.X * grid.Columns, grid.CellSize.Y * ((_channelList.Count + grid.Columns - 1) / grid.Columns)) + Frame;
        this.Hear(EventNames.PayChannelDropListItemSelected, OnSelectedHandler);
        Show(isDropped: false);
        Node.SetActive(PurchaseMgr.Instance.IsShowDropList());
    }

    protected override void OnEnable()
    {
        int at = _channelList.IndexOf(PayTypeLook.Current);
        _curIdx = at >= 0 ? at : _curIdx;
        PayTypeLook.SetIcon(_channelIcon, PayTypeLook.Current);
        // Whoever shows prices has those of the present way already.
        if (_channelList.ElementAtOrDefault(_curIdx) is { } channel && channel != PayTypeLook.Current)
            PayTypeLook.Choose(channel);
    }

    /// <summary>Shows it where there is a choice, and lets the button beside it make room.</summary>
    public void StandBeside(Node button, bool isForMoney)
    {
        bool isShown = isForMoney && PurchaseMgr.Instance.IsShowDropList();
        Node.SetActive(isShown);
        button.LocalPosition = (isShown ? _room : 0, button.LocalPosition.Y);
        if (_usualWidth == 0)
            _usualWidth = button.Size.X;
        if (_width > 0)
            button.SizeDelta = (isShown ? _width : _usualWidth, button.SizeDelta.Y);
    }

    private void Toggle() => Show(!_isDroped);

    private void Show(bool isDropped)
    {
        _isDroped = isDropped;
        _listView.SetActive(isDropped);
        _mask.Node.SetActive(isDropped);
        if (isDropped)
            Node.SetAsLastSibling();
    }

    private void OnSelectedHandler(object? position)
    {
        if (!_isDroped)
            return;
        Show(isDropped: false);
        if (position is not int idx || idx == _curIdx || _channelList.ElementAtOrDefault(idx) is not { } channel)
            return;
        _curIdx = idx;
        PayTypeLook.SetIcon(_channelIcon, channel);
        PayTypeLook.Choose(channel);
    }
}

/// <summary>One of the ways in the list.</summary>
public sealed class PayChannelDropListItem : Component
{
    [Child("Icon")] private Image _icon = null!;
    private int _idx;

    protected override void Awake() => Node.Get<Button>()!.OnClick += () => EventCenter.Invoke(EventNames.PayChannelDropListItemSelected, _idx);

    public void SetData(string key, int idx)
    {
        _idx = idx;
        PayTypeLook.SetIcon(_icon, key);
    }
}
