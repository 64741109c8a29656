using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Sells the package of the day.</summary>
public sealed class DailyPackagePopup : UIWin
{
    private static readonly string[] s_place = ["6", "10", "3"];

    [Child("Panel/Buy")] private Button _btnBuy = null!;
    [Child("Panel/Content/Rewards")] private Node _rewardNode = null!;
    [Child("Panel/Content/Time/Text")] private Text _countDownText = null!;
    [Child("Panel/Buy/Text")] private Text _priceText = null!;
    [Child("Panel/Buy/Before")] private Text _originalPriceText = null!;
    [Child("Panel/Discount/Text")] private Text _discountText = null!;
    [Child("Panel/Discount")] private Node _discountNode = null!;
    [Child("Panel/Content/Loading")] private Node _loading = null!;
    [Child("Item")] private Template _rewardItemTemplate = null!;
    [Child("Panel/Content/Remain")] private Text _remainTimesTxt = null!;

    private ProductItemData? _curProductItemData;

    private static DailyPackageMgr Mgr => DailyPackageMgr.Instance;
    private static DailyPackageData Data => Mgr.Data;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.PayChannelTypeSelected, OnPayChannelChangeHandler);
        this.Hear(EventNames.OnProductRequestServerBack, OnPayChannelChangeHandler);
        _btnBuy.OnClick += OnBuyButtonClicked;
    }

    protected override void OnWinEnable() => StartRoutine(Tick());

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        StartRoutine(GetData());
    }

    private void OnPayChannelChangeHandler(object? _) => StartRoutine(FindProduct());

    private IEnumerator GetData()
    {
        _loading.SetActive(true);
        _btnBuy.Node.SetActive(false);
        _rewardNode.DestroyChildren();
        if (Data.Pid.Length == 0)
            yield return Mgr.RequestData(null);
        yield return FindProduct();
        _loading.SetActive(false);
        if (_curProductItemData == null)
            CloseWithoutParam();
    }

    private IEnumerator FindProduct()
    {
        yield return PurchaseMgr.Instance.GetProductItemByProductId(Data.Pid, product => _curProductItemData = product);
        if (_curProductItemData == null)
            yield break;
        SetupUI(_curProductItemData);
        PayChannelReport(_curProductItemData, "2");
    }

    private void SetupUI(ProductItemData product)
    {
        _remainTimesTxt.Content = StringUtils.FormatLanguage("DailyPackage.RemainTimes.Tips", Data.LimitTimes - Data.BuyTimes);
        _rewardNode.DestroyChildren();
        if (product.Reward is { } reward)
        {
            _rewardNode.Get<GridLayout>()!.Columns = reward.RewardCount == 4 ? 2 : 3;
            foreach (var item in reward.ConversionReward(reward).GetRewardItemList())
                _rewardItemTemplate.Create<RewardPreviewItem>(_rewardNode).SetItem(item);
        }
        _btnBuy.Node.SetActive(true);
        _priceText.Content = product.PriceLabel;
        _originalPriceText.Node.SetActive(product.OriginalPrice >= 1);
        _originalPriceText.Content = product.OriginalPriceLabel;
        _discountNode.SetActive(product.DiscountRate > 0);
        _discountText.Content = (product.DiscountRate * 100).ToString("N0", CultureInfo.InvariantCulture) + "%";
        Utils.SetButtonLocked(_btnBuy, !IsCanBuy());
    }

    private static bool IsCanBuy() => DailyPackageMgr.Activity is { LeftSecond: >= 1 } && Data.BuyTimes < Data.LimitTimes;

    private IEnumerator Tick()
    {
        while (DailyPackageMgr.Activity is { LeftSecond: > 0 } activity)
        {
            _countDownText.Content = StringUtils.FormatLanguage("ActivityCenter.Act.RemainTime.Tips", Utils.GetCountdownString(activity.LeftSecond, "hh:mm:ss"));
            yield return Yielders.GetWaitForSeconds(1);
        }
        _countDownText.Content = "";
        Utils.SetButtonLocked(_btnBuy, !IsCanBuy());
    }

    private static void PayChannelReport(ProductItemData product, string actionType) =>
        OfferReport.Send(s_place, actionType, product, "superpack", Data.ModelId.ToString(CultureInfo.InvariantCulture));

    private void OnBuyButtonClicked()
    {
        if (_curProductItemData is not { } product)
            return;
        PayChannelReport(product, "17");
        GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.MakePurchase(product, 1, OfferReport.PlaceOf(s_place, product), isSucc =>
        {
            if (isSucc)
                OnPurchaseDone(product);
        }));
    }

    private void OnPurchaseDone(ProductItemData product)
    {
        PayChannelReport(product, "22");
        if (Data.BuyTimes + 1 >= Data.LimitTimes)
            DailyPackageMgr.Activity?.SetDoneStatus(true);
        Mgr.Forget();
        CloseWithoutParam();
    }
}
