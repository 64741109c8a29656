/*
 * Sells the gold track through two windows that share one way of buying. A click in
 * UIPassBuyWindow checks that the event is online, requests the pass info and then runs Buy, which
 * takes the subclass's Product to the payment and ends in Activate. UIPassBuyPass loads the
 * product and shows its price and discount, while UIPassBuyPassTips uses the one that PassMgr
 * holds. Both fill the reward list when they open.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>What the windows that sell the gold track do when the player wants it.</summary>
public abstract class UIPassBuyWindow : UIWin
{
    [Child("Panel/Buy")] private Button _buyBtn = null!;
    [Child("Panel/Content/List/Content")] protected Node _listContent = null!;
    [Child("Item")] protected Template _rewardItemTemplate = null!;
    [Child("Panel/Content/Loading")] protected Node _loading = null!;

    /// <summary>None while nobody sells it.</summary>
    protected abstract ProductItemData? Product { get; }

    protected override void OnAwake()
    {
        base.OnAwake();
        _buyBtn.OnClick += OnBuyBtnClick;
    }

    protected void ShowRewards(RewardData rewards) => UIPassRewardItem.Fill(_listContent, _rewardItemTemplate, rewards.GetRewardItemList());

    private void OnBuyBtnClick()
    {
        if (!PassMgr.Instance.IsEventOnline)
        {
            PassMgr.ShowEventEndTips(CloseWithoutParam);
            return;
        }
        // The info is requested first, so that Buy decides by the PassUnlock that the answer
        // leaves behind. If the request fails, nothing is bought.
        CoroutineProxy.Start(PassMgr.Instance.RequestPassInfo(isHere =>
        {
            if (isHere)
                Buy();
        }, false));
    }

    private void Buy()
    {
        // A track that is unlocked already is only activated, without a payment.
        if (PassMgr.Instance.Data.PassUnlock)
        {
            Activate();
            return;
        }
        if (Product is not { } product)
            return;
        Report(product, "17");
        PassMgr.MakePassPurchase(product, () =>
        {
            Report(product, "22");
            Activate();
        });
    }

    /// <summary>
    /// Does nothing here, so a window that does not override it sends no reports.
    /// </summary>
    protected virtual void Report(ProductItemData product, string actionType) { }

    private void Activate()
    {
        PassMgr.Instance.DoActivePass();
        Close(true);
    }
}

/// <summary>Sells the gold track with everything that the season has.</summary>
public sealed class UIPassBuyPass : UIPassBuyWindow
{
    [Child("Panel/Buy/Text")] private Text _realPrice = null!;
    [Child("Panel/Buy/Before")] private Text _fakePrice = null!;
    [Child("Panel/Buy/Discount")] private Node _discountGO = null!;
    [Child("Panel/Buy/Discount/Text")] private Text _discountText = null!;

    private ProductItemData? shopItem;

    protected override ProductItemData? Product => shopItem;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.PayChannelTypeSelected, OnPayChannelSelected);
    }

    private void OnPayChannelSelected(object? _) => StartRoutine(ReloadPrice());

    private IEnumerator ReloadPrice()
    {
        // ShowPrice requests the product only when there is none, so after a change of pay channel
        // it has to be requested here first.
        yield return PassMgr.Instance.GetBuyPassShopItem();
        yield return ShowPrice();
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        ShowRewards(PassMgr.Instance.Data.AllPassReward);
        StartRoutine(Open());

        IEnumerator Open()
        {
            yield return ShowPrice();
            // Waits for ShowPrice, because the report needs the product and its price.
            if (shopItem != null)
                Report(shopItem, "2");
        }
    }

    private IEnumerator ShowPrice()
    {
        ShowPriceParts(false, false);
        _loading.SetActive(true);
        if (PassMgr.Instance.CurProductItemData == null)
            yield return PassMgr.Instance.GetBuyPassShopItem();
        shopItem = PassMgr.Instance.CurProductItemData;
        _loading.SetActive(false);
        // Without a product the price stays hidden, and Buy returns before any payment because
        // Product is null.
        if (shopItem == null)
            yield break;
        // A rate of 0.25 gives 25; the cast drops any fraction.
        _discountText.Content = StringUtils.FormatLanguage("IslandDiscount.Popup.DiscountTips", (int)(shopItem.DiscountRate * 100));
        (_realPrice.Content, _fakePrice.Content) = (shopItem.PriceLabel, shopItem.OriginalPriceLabel);
        // The new texts get one frame before they are shown.
        yield return null;
        ShowPriceParts(true, shopItem.DiscountRate > 0);
    }

    private void ShowPriceParts(bool isKnown, bool isReduced)
    {
        _realPrice.Node.SetActive(isKnown);
        _fakePrice.Node.SetActive(isReduced);
        _discountGO.SetActive(isReduced);
    }

    protected override void Report(ProductItemData product, string actionType) =>
        PassMgr.PayChannelReport(product, actionType, product.Price.ToString(CultureInfo.InvariantCulture), PurchaseMgr.Instance.PayChannel);
}

/// <summary>Reminds of the gold rewards that the player has earned already.</summary>
public sealed class UIPassBuyPassTips : UIPassBuyWindow
{
    /// <summary>
    /// Read anew at each use. This window requests no product itself, and while there is none Buy
    /// ends without a payment.
    /// </summary>
    protected override ProductItemData? Product => PassMgr.Instance.CurProductItemData;

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        var data = PassMgr.Instance.Data;
        // Counts up to the level below the current one: at a CurrentLevel of 8 the upper level
        // passed is 7.
        ShowRewards(data.GetAllRewardByLevel(data.CurrentLevel - 1, 0, true, false));
        _loading.SetActive(false);
    }
}
