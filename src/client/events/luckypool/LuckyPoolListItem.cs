namespace Snoutkin.Client;

/// <summary>Somebody's pool, and how many boxes are left in it.</summary>
public sealed class LuckyPoolListItem : Component
{
    [Child("PlayerInfo")] private PlayerInfoNode _infoNode = null!;
    [Child] private Button _btn = null!;
    [Child("Visit")] private Button _enterButton = null!;
    [Child("Left")] private Text _remainText = null!;
    private Action<LuckyPoolListItemData>? _callback;
    private LuckyPoolListItemData? _data;

    protected override void Awake()
    {
        _btn.OnClick += OnButtonClicked;
        _enterButton.OnClick += OnButtonClicked;
    }

    private void OnButtonClicked()
    {
        if (_data != null)
            _callback?.Invoke(_data);
    }

    public void SetCallback(Action<LuckyPoolListItemData> callback) => _callback = callback;

    public void SetData(LuckyPoolListItemData data)
    {
        _data = data;
        _infoNode.SetPlayerData(data);
        _remainText.Content = StringUtils.FormatLanguage("LuckyPool.RemainCount", data.RemainCount);
    }
}

/// <summary>Invites a guest to link an account, and so to find friends.</summary>
public sealed class LuckyPoolListItemInvite : Component
{
    [Child] private Button _btn = null!;
    [Child("Invite")] private Button _inviteButton = null!;
    private Action? _callback;

    protected override void Awake()
    {
        _btn.OnClick += OnButtonClicked;
        _inviteButton.OnClick += OnButtonClicked;
    }

    private void OnButtonClicked() => _callback?.Invoke();
    public void SetCallback(Action? action) => _callback = action;
}
