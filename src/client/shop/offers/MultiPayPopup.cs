using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Sells the pack with the way to pay that the player has chosen.</summary>
public sealed class MultiPayPopup : UIWin
{
    private static readonly string[] s_modules = ["6", "10", "4"];

    [Child("Panel/CloseButton")] private Button _btnClose = null!;
    [Child("Panel/Buy")] private Button _btnBuy = null!;
    [Child("Panel/Buy/Price")] private RichText _priceText = null!;
    [Child("Panel/Content/Rewards")] private Node _rewardNode = null!;
    [Child("Panel/Content/Time/Text")] private Text _countDownText = null!;
    [Child("Panel/Discount")] private Node _discountNode = null!;
    [Child("Panel/Discount/Text")] private Text _discountText = null!;
    [Child("Panel/Content/Loading")] private Node _loading = null!;
    [Child("Item")] private Template _rewardItemTemplate = null!;
    private ProductItemData? _curProductItemData;

    private static MultiPayData Data => MultiPayMgr.Instance.Data;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.PayChannelTypeSelected, _ => StartRoutine(FindProduct()));
        _btnClose.OnClick += CloseWithoutParam;
        _btnBuy.OnClick += OnBuyButtonClicked;
    }

    protected override void OnWinEnable() => this.CountDown(_countDownText, static () => Data.LeftSeconds, () => Utils.SetButtonLocked(_btnBuy, true),
        "ActivityCenter.Time.CountDown", static left => Utils.GetCountdownString(left, "hh:mm:ss"));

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
        _curProductItemData = null;
        yield return FindProduct();
        _loading.SetActive(false);
        if (_curProductItemData == null)
            CloseWithoutParam();
    }

    /// <summary>A way to pay without the pack leaves what is there.</summary>
    private IEnumerator FindProduct()
    {
        ProductItemData? found = null;
        yield return PurchaseMgr.Instance.GetProductItemByProductId(Data.GetPid(PurchaseMgr.Instance.CurPurchaseType), product => found = product);
        if (found == null)
            yield break;
        _curProductItemData = found;
        SetupUI(found);
        PayChannelReport(found, ReportActionType.Exposure);
    }

    private void SetupUI(ProductItemData product)
    {
        _rewardNode.DestroyChildren();
        foreach (var item in product.Reward?.ConversionReward(product.Reward).GetRewardItemList() ?? [])
            _rewardItemTemplate.Create<RewardPreviewItem>(_rewardNode).SetItem(item);
        _btnBuy.Node.SetActive(true);
        Utils.SetButtonLocked(_btnBuy, Data.LeftSeconds < 1);
        _priceText.Content = PurchaseButton.PriceText(product);
        _discountNode.SetActive(product.DiscountRate > 0);
        _discountText.Content = MathF.Round(product.DiscountRate * 100, MidpointRounding.ToEven).ToString(CultureInfo.InvariantCulture) + "%";
    }

    private static void PayChannelReport(ProductItemData product, string actionType) =>
        OfferReport.Send(s_modules, actionType, product, "multipay", Data.modelId.ToString(CultureInfo.InvariantCulture));

    private void OnBuyButtonClicked()
    {
        if (_curProductItemData is not { } product)
            return;
        PayChannelReport(product, ReportActionType.Buy);
        PurchaseButton.Buy(product, [.. s_modules, Data.GiftId.ToString(CultureInfo.InvariantCulture)], "[MultiPayPopup]", () =>
        {
            PayChannelReport(product, ReportActionType.BuySucc);
            MultiPayMgr.Activity?.SetDoneStatus(true);
            if (this.IsAlive() && IsOpened)
                CloseWithoutParam();
        });
    }
}
