using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Sells the party's own pack.</summary>
public sealed class SnoutkinPartyPackagePopup : UIWin
{
    private const float BesideChannels = 106;

    [Child("Panel/Buy")] private Button _btnBuy = null!;
    [Child("Panel/Content/Rewards")] private Node _rewardNode = null!;
    [Child("Panel/Content/Time/Text")] private Text _countDownText = null!;
    [Child("Panel/Buy/Text")] private Text _priceText = null!;
    [Child("Panel/Buy/Before")] private Node _originalPriceNode = null!;
    [Child("Panel/Buy/Before/Text")] private Text _originalPriceText = null!;
    [Child("Panel/Discount")] private Node _discountNode = null!;
    [Child("Panel/Discount/Text")] private Text _discountText = null!;
    [Child("Panel/Content/Loading")] private Node _loading = null!;
    [Child("Panel/Content/Remain")] private Text _remainTimesTxt = null!;
    [Child("Item")] private Template _rewardItemPrefab = null!;

    /// <summary>For platforms on which players choose how to pay.</summary>
    [Child("Panel/Channels", Optional = true)] private Node? _dropList = null;
    private ProductItemData? _curProductItemData;
    private GiftPackageItem? _packageItem;

    private static ActivityData? Offer => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SnoutkinPartyPackage);

    protected override void OnAwake()
    {
        base.OnAwake();
        _dropList?.SetActive(false);
        _btnBuy.OnClick += OnBuyButtonClicked;
        this.Hear(EventNames.PayChannelTypeSelected, _ => StartRoutine(FindProduct()));
    }

    protected override void OnWinEnable()
    {
        base.OnWinEnable();
        StartRoutine(Tick());
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        StartRoutine(GetData());
    }

    private IEnumerator GetData()
    {
        _loading.SetActive(true);
        _btnBuy.Node.SetActive(false);
        _rewardNode.DestroyChildren();
        (_packageItem, _curProductItemData) = (SnoutkinPartyMgr.Instance.snoutkinPartyData?.PackInfo, null);
        if (_packageItem != null)
            yield return FindProduct();
        _loading.SetActive(false);
        if (_curProductItemData == null)
            CloseWithoutParam();
    }

    private IEnumerator FindProduct()
    {
        if (_packageItem is not { } pack)
            yield break;
        yield return PurchaseMgr.Instance.GetProductItemByProductId(pack.ProductId, product => _curProductItemData = product);
        if (_curProductItemData is not { } found)
            yield break;
        InitDropList(found);
        SetupUI(found, pack);
    }

    private void InitDropList(ProductItemData product)
    {
        bool isChoice = _dropList != null && PurchaseMgr.Instance.IsShowDropList();
        _dropList?.SetActive(isChoice);
        _btnBuy.Node.LocalPosition = (isChoice ? BesideChannels : 0, _btnBuy.Node.LocalPosition.Y);
        Report(product, "2");
    }

    private void SetupUI(ProductItemData product, GiftPackageItem pack)
    {
        _remainTimesTxt.Content = StringUtils.FormatLanguage("DailyPackage.RemainTimes.Tips", pack.LimitBuyTimes - pack.HadBuyTimes);
        _rewardNode.DestroyChildren();
        foreach (var item in product.Reward?.ConversionReward(product.Reward).GetRewardItemList() ?? [])
            _rewardItemPrefab.Create<RewardPreviewItem>(_rewardNode).SetItem(item);
        _btnBuy.Node.SetActive(true);
        _priceText.Content = product.PriceLabel;
        _originalPriceNode.SetActive(product.OriginalPriceLabel.Length > 0);
        _originalPriceText.Content = product.OriginalPriceLabel;
        _discountNode.SetActive(product.DiscountRate > 0);
        _discountText.Content = (product.DiscountRate * 100).ToString("N0", CultureInfo.InvariantCulture) + "%";
        LockUnlessOnSale();
    }

    private void LockUnlessOnSale() => Utils.SetButtonLocked(_btnBuy, !IsCanBuy());

    private bool IsCanBuy() => Offer is { LeftSecond: >= 1 } && _packageItem is { } pack && pack.HadBuyTimes < pack.LimitBuyTimes;

    private IEnumerator Tick()
    {
        while (Offer is { LeftSecond: > 0 } offer)
        {
            _countDownText.Content = StringUtils.FormatLanguage("ActivityCenter.Act.RemainTime.Tips", Utils.GetCountdownString(offer.LeftSecond, "hh:mm:ss"));
            yield return Yielders.GetWaitForSeconds(1);
        }
        _countDownText.Content = "";
        LockUnlessOnSale();
    }

    private void OnBuyButtonClicked()
    {
        if (_curProductItemData is not { } product)
            return;
        Report(product, "17");
        GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.MakePurchase(product, 1, ["2", ReportModule2.SnoutkinParty, ReportModule3.SnoutkinPartyPackage, product.ReportProductId], isSucc =>
        {
            if (isSucc)
                OnPurchaseDone(product);
        }));
    }

    private void OnPurchaseDone(ProductItemData product)
    {
        CoroutineProxy.Start(SnoutkinPartyMgr.Instance.RequestLotteryInfo());
        Report(product, "22");
        if (_packageItem is { } pack)
        {
            if (pack.HadBuyTimes + 1 >= pack.LimitBuyTimes)
                Offer?.SetDoneStatus(true);
            if (pack.HadBuyTimes < pack.LimitBuyTimes)
                pack.HadBuyTimes++;
        }
        if (this.IsAlive() && IsOpened)
            CloseWithoutParam();
    }

    private void Report(ProductItemData product, string actionType) =>
        SnoutkinPartyReports.Tell(product, actionType, ReportModule3.SnoutkinPartyPackage, "snoutkinPartyPack", _packageItem?.ModelId ?? 0);
}

internal static class SnoutkinPartyReports
{
    public static void Tell(ProductItemData product, string actionType, string module3, string kind, long modelId)
    {
        var data = new ReportData_UserAction("2", ReportModule2.SnoutkinParty, module3, actionType);
        data.SetProduct(product.ReportProductId, 1, kind);
        data.SetIconId(product.ImageId.ToString(CultureInfo.InvariantCulture));
        data.SetModelId(modelId.ToString(CultureInfo.InvariantCulture));
        data.SetPurchaseInfo(product.Price.ToString(CultureInfo.InvariantCulture), PurchaseMgr.Instance.PayChannel);
        ReportHelper.ReportUserAction(data);
    }
}
