using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Three packs side by side: the player buys one of them, or all together for less.</summary>
public sealed class ChooseOnePopup : UIWin
{
    private const string Tag = "[ChooseOnePopup]";
    private const float CloseButtonSeconds = 0.2f;

    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/Time/Text")] private Text _countdownText = null!;
    [Child("Panel/Content/Tips")] private Text _tipsText = null!;
    [Child("Panel/Content/Packs/Pack0")] private ChooseOneListItem _item0 = null!;
    [Child("Panel/Content/Packs/Pack1")] private ChooseOneListItem _item1 = null!;
    [Child("Panel/Content/Packs/Pack2")] private ChooseOneListItem _item2 = null!;
    [Child("Panel/Content/Packs")] private ClipPlayer _animator = null!;
    [Child("Panel/BuyAll")] private Button _buyAll = null!;
    [Child("Panel/BuyAll/Price")] private Text _allBuyPriceText = null!;
    [Child("Panel/BuyAll/Discount/Text")] private Text _discountText = null!;

    private bool isAuto;

    private static ChooseOneData _data => ChooseOneMgr.Instance.Data;

    protected override void OnAwake()
    {
        base.OnAwake();
        _closeBtn.OnClick += CloseWithoutParam;
        _buyAll.OnClick += OnBuyAllClick;
        _animator.OnEvent = (name, _) => OnAnimationEvent(name);
        this.Hear(EventNames.BuyProductItemEvent, OnBuyHandle);
        this.Hear(EventNames.PayChannelTypeSelected, OnPayChannelChangeHandler);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        isAuto = openParams is 1;
        Debug.Log($"{Tag} isAuto: {isAuto}");
        _closeBtn.Node.SetActive(false);
        _animator.Play("open");
        _tipsText.Node.SetActive(true);
        UpdatePriceLabel();
        StartRoutine(CountDown());
    }

    private void UpdatePriceLabel()
    {
        var products = _data.prdList;
        ChooseOneListItem[] items = [_item0, _item1, _item2];
        for (int i = 0; i < items.Length; i++)
            items[i].SetData(products.ElementAtOrDefault(i));
        SetAllBuyInfo();
    }

    private void SetAllBuyInfo()
    {
        _buyAll.Node.SetActive(_data.AllBuyPrd != null);
        if (_data.AllBuyPrd is not { } all)
            return;
        _allBuyPriceText.Content = all.PriceLabel;
        _discountText.Content = StringUtils.FormatLanguage("OneOfThreePackage.AllBuy.Discount", all.DiscountRate * 100);
    }

    private void OnAnimationEvent(string eventName)
    {
        Debug.Log($"{Tag} OnAnimationEvent: {eventName}");
        if (eventName == "showClose")
            CloseBtnShow();
    }

    private void CloseBtnShow()
    {
        _closeBtn.Node.SetActive(true);
        _closeBtn.Node.Scale = 0;
        _closeBtn.Node.ScaleTo(1, CloseButtonSeconds);
    }

    private IEnumerator CountDown()
    {
        var record = ChooseOneMgr.Activity;
        while (record is not { LeftSecond: < 0 })
        {
            _countdownText.Content = StringUtils.FormatLanguage("ActivityCenter.Act.RemainTime.Tips", Utils.GetCountdownString(record?.LeftSecond ?? 0, "hh:mm:ss"));
            yield return Yielders.GetWaitForSeconds(1);
        }
        CloseWithoutParam();
    }

    private void OnPayChannelChangeHandler(object? _) => StartRoutine(ReloadPrices());

    private IEnumerator ReloadPrices()
    {
        yield return _data.FindProducts();
        UpdatePriceLabel();
    }

    private void OnBuyHandle(object? product) => Buy(product as ProductItemData);
    private void OnBuyAllClick() => Buy(_data.AllBuyPrd);

    private void Buy(ProductItemData? product)
    {
        if (product == null)
        {
            Debug.Log(Tag + " _buyProductItemData is null");
            return;
        }
        PayChannelReport(product, "17");
        GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.MakePurchase(product, 1, ["6", "10", "21", product.ReportProductId], isSucc => OnPurchaseDone(product, isSucc)));
    }

    /// <summary>Whoever has chosen is done with the offer, also when its window has closed meanwhile.</summary>
    private void OnPurchaseDone(ProductItemData product, bool isSucc)
    {
        Debug.Log(StringUtils.Format("{0} OnPurchaseDone: {1}", Tag, isSucc));
        if (!isSucc)
            return;
        ChooseOneMgr.Activity?.SetDoneStatus(true);
        PayChannelReport(product, "22");
        if (this.IsAlive() && IsOpened)
            CloseWithoutParam();
    }

    private static void PayChannelReport(ProductItemData product, string actionType)
    {
        var data = new ReportData_UserAction("6", "10", "21", actionType);
        data.SetProduct(product.ReportProductId, 1, "chooseOnePackage");
        data.SetIconId(product.ImageId.ToString(CultureInfo.InvariantCulture));
        data.SetModelId(_data.items.Find(item => item.Pid == product.Pid)?.ModelId.ToString(CultureInfo.InvariantCulture) ?? "");
        data.SetPurchaseInfo(product.Price.ToString(CultureInfo.InvariantCulture), PurchaseMgr.Instance.PayChannel);
        ReportHelper.ReportUserAction(data);
    }
}
