using System.Globalization;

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
    [Child("Buy")] private Button _purchaseButton = null!;
    [Child("Buy/Text")] private Text _priceText = null!;
    [Child("Times")] private Text _leftTimesText = null!;
    private readonly List<RewardPreviewItem> _rewardItemList = [];
    private ThemePackInfo? _info;
    private ProductItemData? _product;

    protected override void Awake()
    {
        _backgroundImage = Get<Image>()!;
        _purchaseButton.OnClick += OnBuy;
    }

    public void SetItem(ThemePackInfo info, Sprite? background)
    {
        _backgroundImage.Sprite = background ?? _backgroundImage.Sprite;
        (_info, _product) = (info, null);
        _nameText.Content = Language.GetText($"ThemePack.Pack.Name_{info.TabId}_{info.Priority}");
        _tabDiscountGo.SetActive(info.TagType == ProductTagType.Discount);
        _tabRecommendGo.SetActive(info.TagType == ProductTagType.Recommend);
        SetPurchaseInfo();
        CoroutineProxy.Start(PurchaseMgr.Instance.GetProductItemByProductId(info.Pid, product =>
        {
            if (!this.IsAlive() || _info != info)
                return;
            if (product == null)
                Debug.Log($"{LogTag} Can not find productId:{info.Pid}");
            _product = product;
            (product?.Reward?.ConversionReward(product.Reward) ?? new RewardData()).ShowByAutoLoadPreviewItem(_rewardItemPrefab, _rewardParentTrans, _rewardItemList);
            SetPurchaseInfo();
        }));
    }

    private void SetPurchaseInfo()
    {
        int left = _info!.MaxBuyTimes - _info.HasBuyTimes;
        _leftTimesText.Content = StringUtils.FormatLanguage("ThemePack.Pack.Tips.LeftTimes", left, _info.MaxBuyTimes);
        _priceText.Content = _product?.PriceLabel ?? "";
        Utils.SetButtonLocked(_purchaseButton, left <= 0 || _product == null);
    }

    private void OnBuy()
    {
        if (_product is not { } product || _info is not { } info)
            return;
        Report(product, info, ReportActionType.Buy);
        GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.MakePurchase(product, 1, ["2", "10", "26", product.ReportProductId], isSucc =>
        {
            if (!isSucc)
                return;
            Report(product, info, ReportActionType.BuySucc);
            info.OnBuySuccess();
            Recount.Everything();
            if (this.IsAlive())
                SetPurchaseInfo();
        }));
    }

    private static void Report(ProductItemData product, ThemePackInfo info, string actionType)
    {
        var data = new ReportData_UserAction("2", "10", "26", actionType);
        data.SetProduct(product.ReportProductId, 1, ActivityName.ThemePack);
        data.SetModelId(info.ModelId.ToString(CultureInfo.InvariantCulture));
        data.SetPurchaseInfo(product.Price.ToString(CultureInfo.InvariantCulture), PurchaseMgr.Instance.PayChannel);
        ReportHelper.ReportUserAction(data);
    }
}
