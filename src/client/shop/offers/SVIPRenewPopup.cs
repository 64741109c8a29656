using System.Collections;

namespace Snoutkin.Client;

/// <summary>Sells a member more days, for less than the first ones.</summary>
public sealed class SVIPRenewPopup : UIWin
{
    private const string logTag = "[SVIPRenewPopup]";

    [Child("Panel/Buttons")] private Node _btnNode = null!;
    [Child("Panel/Buttons/Buy")] private Button _buyBtn = null!;
    [Child("Panel/PayDropList")] private PayChannelDropList _dropList = null!;
    [Child("Panel/Content/Text")] private Text _contentText = null!;
    [Child("Panel/Content/Show/Days")] private Text _daysText = null!;
    [Child("Panel/Content/Before")] private Text _originPriceText = null!;
    [Child("Panel/Buttons/Buy/Text")] private Text _priceText = null!;

    private ProductItemData? _curProductItemData;

    private static SVIPData Data => SVIPMgr.Instance.svipData;

    protected override void OnAwake()
    {
        base.OnAwake();
        _buyBtn.OnClick += OnBuyClickHandle;
        this.Hear(EventNames.PayChannelTypeSelected, _ => StartRoutine(GetProductItem()));
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _curProductItemData = null;
        InitView();
        StartRoutine(GetProductItem());
    }

    private IEnumerator GetProductItem()
    {
        yield return PurchaseMgr.Instance.GetProductItemByProductId(Data.DiscountPID, product => _curProductItemData = product);
        InitView();
        if (_curProductItemData is { } product)
        {
            OfferReport.Send(SVIPDetailPopup.Place, ReportActionType.Exposure, product, ActivityName.SVIP, product.Pid);
            yield break;
        }
        TopTip.Show(Language.GetText("Purchase.GetProduct.NotFound"), 2);
        Debug.Log($"{logTag} GetProductItemByProductId coundn't found product: {Data.DiscountPID}");
    }

    private void InitView()
    {
        _contentText.Content = StringUtils.FormatLanguage("SVIP.DetailView.Buy.Tips", StringUtils.Format("{0}%", Data.DiscountPercent));
        _daysText.Content = StringUtils.FormatLanguage("SVIP.DetailView.Term", SVIPMgr.SvipExpireDay);
        _originPriceText.Content = _curProductItemData?.OriginalPriceLabel ?? "";
        _originPriceText.Node.SetActive(_originPriceText.Content.Length > 0);
        _priceText.Content = _curProductItemData?.PriceLabel ?? "";
        Utils.SetButtonLocked(_buyBtn, _curProductItemData == null);
        _dropList.StandBeside(_btnNode, 26);
    }

    private void OnBuyClickHandle()
    {
        if (_curProductItemData is { } product)
            GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.MakePurchase(product, 1, OfferReport.PlaceOf(SVIPDetailPopup.Place, product), OnPurchaseDone));
    }

    private void OnPurchaseDone(bool isSucc)
    {
        if (!isSucc)
            return;
        CoroutineProxy.Start(SVIPMgr.Instance.RequestSVIPDailyReward(null));
        CoroutineProxy.Start(SVIPMgr.Instance.RequestLotteryInfo(static _ => EventCenter.Invoke(EventNames.SVIPRenew)));
        CloseWithoutParam();
    }
}
