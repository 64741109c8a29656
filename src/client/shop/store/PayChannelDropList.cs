namespace Snoutkin.Client;

/// <summary>The chosen way to pay beside a price; a tap shows the others. It is there only where there is a choice.</summary>
public sealed class PayChannelDropList : Component
{
    [Child("Drop")] private Button _dropBtn = null!;
    [Child("Drop/Icon")] private Image _channelIcon = null!;
    [Child("List")] private Node _listView = null!;
    [Child("List/Content")] private Node _content = null!;
    [Child("Mask")] private Button _mask = null!;
    [Child("Item")] private Template _itemTemplate = null!;
    private List<string> _channelList = [];
    private bool _isDroped;
    private int _curIdx;

    protected override void Awake()
    {
        _channelList = PurchaseMgr.Instance.GetPayChannelList();
        _dropBtn.OnClick += Toggle;
        _mask.OnClick += Toggle;
        for (int i = 0; i < _channelList.Count; i++)
            _itemTemplate.Create<PayChannelDropListItem>(_content).SetData(_channelList[i], i);
        this.Hear(EventNames.PayChannelDropListItemSelected, OnSelectedHandler);
        Show(isDroped: false);
        Node.SetActive(PurchaseMgr.Instance.IsShowDropList());
    }

    protected override void OnEnable()
    {
        int at = _channelList.IndexOf(PayTypeLook.Current);
        _curIdx = at >= 0 ? at : _curIdx;
        PayTypeLook.SetIcon(_channelIcon, PayTypeLook.Current);
        if (_channelList.ElementAtOrDefault(_curIdx) is { } channel)
            PayTypeLook.Choose(channel);
    }

    /// <summary>Shows it where there is a choice, and lets the button beside it make room.</summary>
    public void StandBeside(Node button, float room, bool isOnSale = true)
    {
        bool isShown = isOnSale && PurchaseMgr.Instance.IsShowDropList();
        Node.SetActive(isShown);
        button.LocalPosition = (isShown ? room : 0, button.LocalPosition.Y);
    }

    private void Toggle() => Show(!_isDroped);

    private void Show(bool isDroped)
    {
        _isDroped = isDroped;
        _listView.SetActive(isDroped);
        _mask.Node.SetActive(isDroped);
        if (isDroped)
            Node.SetAsLastSibling();
    }

    private void OnSelectedHandler(object? position)
    {
        if (!_isDroped)
            return;
        Show(isDroped: false);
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
