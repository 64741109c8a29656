namespace Snoutkin.Client;

/// <summary>One reward as a picture with its amount.</summary>
public class RewardPreviewItem : Component
{
    [FromTemplate] private string _numFormat = "{0}";
    [Child("Icon")] private Image _iconImage = null!;
    [Child("Num", Optional = true)] private Text? _numText = null;
    private Button _iconButton = null!;
    private bool _clickable = true;

    public RewardItemData? RewardItemData { get; set; }

    protected override void Awake()
    {
        _iconButton = _iconImage.Node.GetOrAdd<Button>();
        _iconButton.OnClick += OnBtnClickHandle;
    }

    public virtual void SetItem(RewardItemData? itemData)
    {
        Node.SetActive(itemData != null);
        if (itemData == null)
            return;
        RewardItemData = itemData;
        if (_numText != null)
            _numText.Content = StringUtils.Format(_numFormat, StringUtils.FormatBigNumber(itemData.Num));
        SetIconSprite();
    }

    private void SetIconSprite()
    {
        var item = RewardItemData!;
        if (item.PropertyName == PropertyNames.ShieldSkin)
        {
            CoroutineProxy.Start(ShieldSkinMgr.Instance.LoadFrontSprite(item.SubKey, sprite => ShowSprite(item, sprite)));
            return;
        }
        var pictures = Global.Assets.RewardAssets;
        ShowSprite(item, pictures?.Get($"{item.PropertyName}_{item.SubKey}") ?? pictures?.Get(item.PropertyName) ?? pictures?.Get("unknow"));
    }

    private void ShowSprite(RewardItemData item, Sprite? sprite)
    {
        if (_iconImage.IsAlive() && RewardItemData == item && sprite != null)
            _iconImage.Sprite = sprite;
    }

    public void DisableClick() => _clickable = false;
    public Text? GetNumText() => _numText;

    private void OnBtnClickHandle()
    {
        if (_clickable && RewardItemData is { PropertyName: PropertyNames.ShieldSkin } skin)
            UIShieldSkinRewardInfo.Show(skin.SubKey);
    }
}
