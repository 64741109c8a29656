/*
 * Shows the box held by QuickGiftBoxMgr and sells it, asking the server for one first if no
 * product is known. OnOpen starts GetData, the buy button answers through OnProduct, and InitView
 * draws the pack, while Tick follows the remaining time on its own. A purchase sets _isBought
 * before closing; any other way of closing makes OnClose run the callback from the open
 * parameters.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <param name="Callback">Runs when the player declines.</param>
public sealed record QuickGiftBoxPanelParams(Action? Callback);

/// <summary>Sells the one pack that helps right now.</summary>
public sealed class QuickGiftBoxPanel : UIWin
{
    private const string logTag = "[QuickGiftBoxPanel]";

    [Child("Buttons/BuyBtn")] private PurchaseButton _buyBtn = null!;
    [Child("Content")] private Node _rewardNode = null!;
    [Child("Reward")] private Template _rewardTemplate = null!;
    [Child("BG/Discount")] private Node _discountNode = null!;
    [Child("BG/Discount/Text")] private Text _discountText = null!;
    [Child("CownDownNode")] private Node _cdNode = null!;
    [Child("CownDownNode/Text")] private Text _cdWordText = null!;
    [Child("CownDownNode/CountDownText")] private Text _countDownText = null!;
    [Child("BG/OriginPriceText")] private Text _originalPriceText = null!;

    private QuickGiftBoxPanelParams? _quickParams;
    /// <summary>
    /// _isLoading lasts from OnOpen to the first call of OnProduct, with or without a product.
    /// _isBought keeps OnClose from treating a purchase as a refusal.
    /// </summary>
    private bool _isLoading, _isBought;

    private static QuickGiftBoxMgr Mgr => QuickGiftBoxMgr.Instance;

    /// <summary>
    /// Built anew at each use, so Model follows the current box; it is "0" when there is no data.
    /// </summary>
    private static OfferReport Report => new("6", "10", "20", ActivityName.QuickGiftBox) { Model = (Mgr.Data?.ModelId ?? 0).ToString(CultureInfo.InvariantCulture) };

    protected override void OnAwake()
    {
        base.OnAwake();
        _buyBtn.OnProduct = OnProduct;
    }

    protected override void OnWinEnable() => StartRoutine(Tick());

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _quickParams = openParams as QuickGiftBoxPanelParams;
        _rewardNode.DestroyChildren();
        _originalPriceText.Node.SetActive(false);
        _discountNode.SetActive(false);
        // Has to be set before GetData starts: with a known product that routine does not wait,
        // and OnProduct may clear the flag before the loading view first looks at it.
        _isLoading = true;
        StartRoutine(GetData());
        UILoading.ShowLoading(this, () => !_isLoading);
    }

    protected override void OnClose()
    {
        base.OnClose();
        // This also covers the window closing by itself because no product was found.
        if (!_isBought)
            _quickParams?.Callback?.Invoke();
    }

    private IEnumerator GetData()
    {
        if (string.IsNullOrEmpty(Mgr.Data?.ProductId))
            yield return Mgr.RequestData((long)Pb.Scene.SceneQuickGiftTrigger);
        // Looked up afresh, since the request above may have filled in the box. Having no product
        // id takes the same way out as a product the shop does not find.
        if (Mgr.Data is { ProductId: { Length: > 0 } pid })
        {
            _buyBtn.Init(logTag, OnPurchaseDone, Report);
            _buyBtn.SetContent(pid);
        }
        else
            OnProduct(null);
    }

    private void OnProduct(ProductItemData? product)
    {
        if (!IsOpened)
            return;
        // Remembered before the flag is cleared, because only a missing product on the first
        // answer closes the window; a later one leaves the pack in view.
        bool isFirst = _isLoading;
        _isLoading = false;
        if (product != null)
        {
            InitView(product);
            Report.Tell(ReportActionType.Exposure, product);
        }
        else if (isFirst)
        {
            Debug.Log($"{logTag} productId: {Mgr.Data?.ProductId} purchaseType: {PurchaseMgr.Instance.CurPurchaseType}");
            CloseWithoutParam();
        }
    }

    private void InitView(ProductItemData product)
    {
        _rewardNode.DestroyChildren();
        foreach (var item in product.Reward?.ConversionReward(product.Reward).GetRewardItemList() ?? [])
            _rewardTemplate.Create<RewardPreviewItem>(_rewardNode).SetItem(item);
        _originalPriceText.Content = product.OriginalPrice >= 1 ? product.OriginalPriceLabel : "";
        _originalPriceText.Node.SetActive(_originalPriceText.Content.Length > 0);
        _discountNode.SetActive(product.DiscountRate > 0);
        _discountText.Content = StringUtils.FormatLanguage("IslandDiscount.Popup.DiscountTips", (product.DiscountRate * 100).ToString("N0", CultureInfo.InvariantCulture));
    }

    private IEnumerator Tick()
    {
        while (true)
        {
            // Without data the time counts as 0, which hides the countdown and disables the
            // button.
            long left = Mgr.Data?.LeftSeconds ?? 0;
            _cdNode.SetActive(left >= 1);
            // The time has a text of its own, so only the words before the placeholder are kept:
            // "Ends in {0}" gives "Ends in ". A plain 0 in the words would end them as well.
            _cdWordText.Content = string.Concat(Language.GetText("ActivityCenter.Act.RemainTime.Tips").TakeWhile(static c => c is not ('{' or '0' or '}')));
            _countDownText.Content = left >= 1 ? Utils.GetCountdownString(left, "hh:mm:ss") : "";
            _buyBtn.SetStatus(left >= 1);
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    /// <summary>What is left of the box, and until when, is the server's to say.</summary>
    private void OnPurchaseDone()
    {
        _isBought = true;
        // Runs on CoroutineProxy and not on this window, which closes right afterwards.
        CoroutineProxy.Start(Mgr.RequestData((long)Pb.Scene.SceneAction));
        if (this.IsAlive() && IsOpened)
            CloseWithoutParam();
    }
}
