namespace Snoutkin.Client;

/// <summary>One of the packs, with its price on the button.</summary>
public sealed class ChooseOneListItem : Component
{
    [Child("Buy")] private PurchaseButton _buyBtn = null!;
    [Child("Rewards")] private Node _rewardContainer = null!;
    [Child("Item")] private Template _rewardItemTemplate = null!;
    private readonly List<ChooseOneRewardItem> _rewardItems = [];

    protected override void Awake() => _buyBtn.OnProduct = product =>
    {
        if (product != null)
            _rewardItems.Fit(_rewardItemTemplate, _rewardContainer, product.Reward?.ConversionReward(product.Reward).GetRewardItemList() ?? [],
                static (item, reward) => item.SetData(reward));
    };

    /// <summary>A pack that the shop does not know stays away.</summary>
    public void SetData(ProductItemData? product, Action onBought)
    {
        Node.SetActive(product != null);
        if (product != null)
            ChooseOnePopup.Sell(_buyBtn, product.Pid, onBought);
    }
}
