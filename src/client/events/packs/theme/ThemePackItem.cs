/*
 * Fills a row of the theme page and sells its pack. The list calls SetItem whenever it asks for a
 * row, so one row object can pass from pack to pack. The field _info holds the pack on show, while
 * the purchase callback keeps the pack it was made for. After a purchase the manager fetches the
 * new count, and the row is written again only if it still shows that pack.
 */
namespace Snoutkin.Client;

/// <summary>A pack of a theme with its price.</summary>
public sealed class ThemePackItem : Component
{
    private const string LogTag = "ThemePackItem";

    [Child("Name")] private Text _nameText = null!;
    private Image _backgroundImage = null!;
    [Child("Recommend")] private Node _tabRecommendGo = null!;
    [Child("Discount")] private Node _tabDiscountGo = null!;
    [Child("Reward")] private Template _rewardItemPrefab = null!;
    [Child("Rewards")] private Node _rewardParentTrans = null!;
    [Child("Buy")] private PurchaseButton _purchaseButton = null!;
    [Child("Times")] private Text _leftTimesText = null!;
    private readonly List<RewardPreviewItem> _rewardItemList = [];
    private ThemePackInfo? _info;

    protected override void Awake()
    {
        _backgroundImage = Get<Image>()!;
        _purchaseButton.OnProduct = SetRewards;
    }

    public void SetItem(ThemePackInfo info, Sprite? background)
    {
        // A null background keeps the sprite that the row already has.
        _backgroundImage.Sprite = background ?? _backgroundImage.Sprite;
        _info = info;
        _purchaseButton.Init(LogTag, () => OnPurchaseSuccess(info), "2", "10", "26");
        _nameText.Content = Language.GetText($"ThemePack.Pack.Name_{info.TabId}_{info.Priority}");
        _tabDiscountGo.SetActive(info.TagType == ProductTagType.Discount);
        _tabRecommendGo.SetActive(info.TagType == ProductTagType.Recommend);
        SetPurchaseInfo();
    }

    /// <summary>
    /// A missing product or reward becomes an empty RewardData, so the preview call always has an
    /// object to work on.
    /// </summary>
    private void SetRewards(ProductItemData? product) =>
        (product?.Reward?.ConversionReward(product.Reward) ?? new RewardData()).ShowByAutoLoadPreviewItem(_rewardItemPrefab, _rewardParentTrans, _rewardItemList);

    private void SetPurchaseInfo()
    {
        // With 5 allowed and 2 bought, 3 are left; at 0 the button's status becomes false.
        int left = _info!.MaxBuyTimes - _info.HasBuyTimes;
        _leftTimesText.Content = StringUtils.FormatLanguage("ThemePack.Pack.Tips.LeftTimes", left, _info.MaxBuyTimes);
        _purchaseButton.SetContent(_info.Pid, _info.ModelId);
        _purchaseButton.SetStatus(left > 0);
    }

    /// <summary>The row may show another pack by now.</summary>
    private void OnPurchaseSuccess(ThemePackInfo info)
    {
        // A pack can hold what an event counts.
        Recount.Everything();
        CoroutineProxy.Start(ThemePackMgr.Instance.TakeCount(info, () =>
        {
            if (this.IsAlive() && _info == info)
                SetPurchaseInfo();
        }));
    }
}
