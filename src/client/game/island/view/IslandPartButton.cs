namespace Snoutkin.Client;

/// <summary>The button over a part: repairs it on the own island, aims at it on another one.</summary>
public sealed class IslandPartButton : Component
{
    [Child("Icon")] private Image _icon = null!;
    [Child("Price")] private Node _price = null!;
    [Child("Price/Text")] private Text _priceText = null!;
    [Child] private Button _button = null!;
    private IslandPartData? _islandPartData;
    private Action<IslandPartData>? _onButtonClickCallback;

    protected override void Awake() => _button.OnClick += OnClick;

    protected override void OnEnable() => GuideMgr.Instance.SetTarget(GuideTargetID.RepairButton, Node, GuideTargetType.UI);

    public void SetIslandPartData(IslandPartData partData) => _islandPartData = partData;
    public void SetButtonClickCallback(Action<IslandPartData> callback) => _onButtonClickCallback = callback;

    public void SetIcon(Sprite? sprite)
    {
        _icon.Sprite = sprite;
        _icon.SetNativeSize();
    }

    /// <summary>What the repair costs; nothing over another player's island.</summary>
    public void ShowPrice(long price)
    {
        _price.SetActive(price > 0);
        _priceText.Content = StringUtils.FormatBigNumber(price, 1);
    }

    private void OnClick()
    {
        if (_islandPartData != null)
            _onButtonClickCallback?.Invoke(_islandPartData);
    }
}
