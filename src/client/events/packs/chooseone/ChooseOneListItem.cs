namespace Snoutkin.Client;

/// <summary>One of the packs, with its price on the button.</summary>
public sealed class ChooseOneListItem : Component
{
    [Child("Buy")] private Button _buyBtn = null!;
    [Child("Buy/Text")] private Text _priceText = null!;
    [Child("Rewards")] private Node _rewardContainer = null!;
    [Child("Item")] private Template _rewardItemTemplate = null!;
    private readonly List<ChooseOneRewardItem> _rewardItems = [];
    private ProductItemData? _curProductItemData;

    protected override void Awake() => _buyBtn.OnClick += OnBuyBtnClickHandle;

    /// <summary>A pack that the shop does not know stays away.</summary>
    public void SetData(ProductItemData? product)
    {
        _curProductItemData = product;
        Node.SetActive(product != null);
        if (product == null)
            return;
        _priceText.Content = product.PriceLabel;
        var rewards = product.Reward?.ConversionReward(product.Reward).GetRewardItemList() ?? [];
        _rewardItems.Fit(_rewardItemTemplate, _rewardContainer, rewards, static (item, reward) => item.SetData(reward));
    }

    private void OnBuyBtnClickHandle() => EventCenter.Invoke(EventNames.BuyProductItemEvent, _curProductItemData);
}
