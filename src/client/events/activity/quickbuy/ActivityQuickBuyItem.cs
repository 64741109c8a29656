using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One offer of an event's own shop.</summary>
public sealed class ActivityQuickBuyItem : Component
{
    private const string LogTag = "[ActivityQuickBuyItem]";

    [Child("Reward")] private RewardPreviewItem _rewardItem = null!;
    [Child("Best")] private Node _bestTagGo = null!;
    [Child("Buy")] private Button _buyButton = null!;
    [Child("Buy/Price")] private RichText _priceText = null!;
    [Child("Left")] private Text _leftTimesText = null!;
    private WinID _currentWinId;
    private ActivityData? _data;
    private ActivityQuickBuyProductInfo? _productInfo;
    private ProductItemData? _productItem;

    private List<string> GetReportModule() => ["2", _productInfo?.ReportModule ?? "", "14"];

    protected override void Awake()
    {
        _buyButton.OnClick += OnBuyClicked;
        this.Hear(EventNames.PayChannelTypeSelected, OnPayChannelSelected);
    }
    private void OnPayChannelSelected(object? _) => SetProductContent();

    public void Show(WinID winId, ActivityData? data, ActivityQuickBuyProductInfo? product, bool isBest)
    {
        Node.SetActive(data != null && product != null);
        if (data == null || product == null)
            return;
        (_currentWinId, _data, _productInfo, _productItem) = (winId, data, product, null);
        _leftTimesText.Content = StringUtils.FormatLanguage("Activity.QuickBuy.Tips.LeftTimes", product.LeftTimes, product.MaxBuyTimes);
        _bestTagGo.SetActive(isBest);
        Utils.SetGreyStatusRecursively(_buyButton.Node, product.LeftTimes > 0);
        SetProductContent();
    }

    private void SetProductContent()
    {
        if (_productInfo is not { } wanted)
            return;
        StartRoutine(PurchaseMgr.Instance.GetProductItemByProductId(wanted.Pid, product =>
        {
            if (_productInfo != wanted)
                return;
            _productItem = product;
            if (product == null)
            {
                Debug.Log($"{LogTag} Can not find productId:{wanted.Pid}");
                return;
            }
            _rewardItem.SetItem(product.Reward?.GetRewardByIndex(0));
            _priceText.Content = PurchaseButton.PriceText(product);
        }));
    }

    private void OnBuyClicked()
    {
        if (_data is not { IsActive: true })
        {
            TopTip.Show(_data?.HasOverTips ?? "");
            return;
        }
        if (_productItem is not { } product || _productInfo is not { } info)
            return;
        if (info.LeftTimes <= 0)
        {
            TopTip.Show(Language.GetText("Activity.BuyLimit.Tips"));
            return;
        }
        if (PurchaseButton.IsMissing(product, GetReportModule()))
            return;
        bool isCash = product.TakeType == ProductPurchaseType.Cash;
        ReportAction(product, isCash ? "17" : "18");
        PurchaseButton.Buy(product, GetReportModule(), LogTag, () =>
        {
            info.OnBuySuccess();
            Recount.Everything();
            UIManager.Instance.CloseWin(_currentWinId);
            ReportAction(product, isCash ? "22" : "23");
        });
    }

    private void ReportAction(ProductItemData product, string actionType)
    {
        var module = GetReportModule();
        var data = new ReportData_UserAction(module[0], module[1], module[2], actionType);
        data.SetProduct(product.ReportProductId, 1, "");
        data.SetPurchaseInfo(product.Price.ToString(CultureInfo.InvariantCulture), PurchaseMgr.Instance.PayChannel);
        ReportHelper.ReportUserAction(data);
    }
}
