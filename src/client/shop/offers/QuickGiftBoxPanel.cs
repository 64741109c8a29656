using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <param name="Callback">Runs when the player declines.</param>
public sealed record QuickGiftBoxPanelParams(Action? Callback);

/// <summary>Sells the one pack that helps right now.</summary>
public sealed class QuickGiftBoxPanel : UIWin
{
    private const string logTag = "[QuickGiftBoxPanel]";

    private static readonly string[] s_place = ["6", "10", "20"];

    [Child("CloseBtn")] private Button _closeBtn = null!;
    [Child("Buttons/BuyBtn")] private Button _buyBtn = null!;
    [Child("Buttons/PayDropList")] private PayChannelDropList _dropList = null!;
    [Child("Content")] private Node _rewardNode = null!;
    [Child("Reward")] private Template _rewardTemplate = null!;
    [Child("BG/Discount")] private Node _discountNode = null!;
    [Child("BG/Discount/Text")] private Text _discountText = null!;
    [Child("CownDownNode")] private Node _cdNode = null!;
    [Child("CownDownNode/Text")] private Text _cdWordText = null!;
    [Child("CownDownNode/CountDownText")] private Text _countDownText = null!;
    [Child("Buttons/BuyBtn/PriceText")] private Text _priceText = null!;
    [Child("BG/OriginPriceText")] private Text _originalPriceText = null!;

    private ProductItemData? _curProductItemData;
    private QuickGiftBoxPanelParams? _quickParams;

    private static QuickGiftBoxMgr Mgr => QuickGiftBoxMgr.Instance;

    protected override void OnAwake()
    {
        base.OnAwake();
        _closeBtn.OnClick += OnCloseHandler;
        _buyBtn.OnClick += OnBuyBtnClickHandler;
        this.Hear(EventNames.PayChannelTypeSelected, OnPayChannelChangeHandler);
    }

    protected override void OnWinEnable() => StartRoutine(Tick());
    protected override void OnWinDisable() => UILoading.HideLoading();

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        (_quickParams, _curProductItemData) = (openParams as QuickGiftBoxPanelParams, null);
        _rewardNode.DestroyChildren();
        _priceText.Content = "";
        _originalPriceText.Node.SetActive(false);
        _discountNode.SetActive(false);
        StartRoutine(GetData());
    }

    private IEnumerator GetData()
    {
        UILoading.ShowLoading();
        if (string.IsNullOrEmpty(Mgr.Data?.ProductId))
            yield return Mgr.RequestData((long)Pb.Scene.SceneQuickGiftTrigger);
        yield return FindProduct();
        UILoading.HideLoading();
        if (_curProductItemData != null)
            yield break;
        Debug.Log($"{logTag} productId: {Mgr.Data?.ProductId} purchaseType: {PurchaseMgr.Instance.CurPurchaseType}");
        OnCloseHandler();
    }

    private void OnPayChannelChangeHandler(object? _) => StartRoutine(FindProduct());

    private IEnumerator FindProduct()
    {
        ProductItemData? found = null;
        yield return PurchaseMgr.Instance.GetProductItemByProductId(Mgr.Data?.ProductId ?? "", product => found = product);
        if (found == null)
        {
            Debug.Log(logTag + " OnPayChannelChangeHandler _curProductItemData is null");
            yield break;
        }
        _curProductItemData = found;
        InitView(found);
        PayChannelReport(found, ReportActionType.Exposure);
    }

    private void InitView(ProductItemData product)
    {
        _rewardNode.DestroyChildren();
        foreach (var item in product.Reward?.ConversionReward(product.Reward).GetRewardItemList() ?? [])
            _rewardTemplate.Create<RewardPreviewItem>(_rewardNode).SetItem(item);
        _dropList.StandBeside(_buyBtn.Node, 80);
        _priceText.Content = product.PriceLabel;
        _originalPriceText.Content = product.OriginalPrice >= 1 ? product.OriginalPriceLabel : "";
        _originalPriceText.Node.SetActive(_originalPriceText.Content.Length > 0);
        _discountNode.SetActive(product.DiscountRate > 0);
        _discountText.Content = (product.DiscountRate * 100).ToString("N0", CultureInfo.InvariantCulture) + "%\nOFF";
    }

    private IEnumerator Tick()
    {
        while (true)
        {
            long left = Mgr.Data?.LeftSeconds ?? 0;
            _cdNode.SetActive(left >= 1);
            _cdWordText.Content = string.Concat(Language.GetText("ActivityCenter.Act.RemainTime.Tips").TakeWhile(static c => c is not ('{' or '0' or '}')));
            _countDownText.Content = left >= 1 ? Utils.GetCountdownString(left, "hh:mm:ss") : "";
            Utils.SetButtonLocked(_buyBtn, left < 1);
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    private static void PayChannelReport(ProductItemData product, string actionType) =>
        OfferReport.Send(s_place, actionType, product, ActivityName.QuickGiftBox, (Mgr.Data?.ModelId ?? 0).ToString(CultureInfo.InvariantCulture));

    private void OnBuyBtnClickHandler()
    {
        if (_curProductItemData is not { } product)
        {
            Debug.Log(logTag + " OnBuyBtnClickHandler _curProductItemData is null");
            return;
        }
        PayChannelReport(product, ReportActionType.Buy);
        GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.MakePurchase(product, 1, OfferReport.PlaceOf(s_place, product), isSucc =>
        {
            if (isSucc)
                OnPurchaseDone(product);
        }));
    }

    private void OnPurchaseDone(ProductItemData product)
    {
        PayChannelReport(product, ReportActionType.BuySucc);
        if (Mgr.Data is { } data && --data.RemainTimes <= 0)
        {
            QuickGiftBoxMgr.Activity?.SetDoneStatus(true);
            Mgr.Data = null;
        }
        CloseWithoutParam();
    }

    /// <summary>The back key leaves as the button does.</summary>
    public override void HandlerForBackButton() => OnCloseHandler();

    private void OnCloseHandler()
    {
        if (_quickParams?.Callback is { } callback)
        {
            Debug.Log(logTag + " callback");
            callback();
        }
        CloseWithoutParam();
    }
}
