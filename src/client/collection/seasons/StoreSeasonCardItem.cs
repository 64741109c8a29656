/*
 * Shows one pack of the shop and keeps its purchase count current. SetData stores the product and
 * its index, while the offer is looked up by that index in the manager's box list at each use, so
 * a renewed list is read without another SetData. When this product has been bought, the season is
 * asked for again and the count rewritten. A click goes to the shop's handler unless the limit is
 * reached.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A pack of season boxes in the shop, with how often it can still be bought.</summary>
public sealed class StoreSeasonCardItem : Component
{
    [Child("Buy")] private Button _buyBtn = null!;
    [Child("Buy/Text")] private Text _priceText = null!;
    [Child("Times/Text")] private Text _timesText = null!;
    [Child("Before")] private Text _beforePriceText = null!;
    [Child("RewardRow")] private RewardTipsView _rewards = null!;
    private ProductItemData? _product;
    private Action<ProductItemData>? _onClick;
    private int _index;

    /// <summary>
    /// Null while the index lies outside the list, for instance before the boxes are loaded; the
    /// count text is then left as it is.
    /// </summary>
    private GiftPackageItem? Offer => SeasonCardMgr.Instance.boxItemList.ElementAtOrDefault(_index);

    protected override void Awake()
    {
        _buyBtn.OnClick += OnBuyClickHandle;
        this.Hear(EventNames.BuyShopProductEvent, OnBought);
    }
    public void SetData(ProductItemData? product, int index, Action<ProductItemData> onClick)
    {
        (_product, _index, _onClick) = (product, index, onClick);
        _buyBtn.Node.SetActive(product != null);
        if (product == null)
            return;
        _rewards.SetData(product.Reward?.GetRewardItemList() ?? []);
        _beforePriceText.Content = product.OriginalPriceLabel is "" or "0" ? "" : product.OriginalPriceLabel;
        _priceText.Content = product.PriceLabel;
        InitBuyTimesText();
    }

    private void InitBuyTimesText()
    {
        // With a limit of 5 and 2 bought the text reads 3/5. Max keeps the first number at 0
        // should the count exceed the limit.
        if (Offer is { } offer)
            _timesText.Content = StringUtils.Format("{0}/{1}", Math.Max(0, offer.LimitBuyTimes - offer.HadBuyTimes), offer.LimitBuyTimes);
    }

    private void OnBought(object? bought)
    {
        if (bought is ProductItemData product && product.Pid == _product?.Pid)
            CoroutineProxy.Start(TakeCount());
    }

    private IEnumerator TakeCount()
    {
        // This runs on the proxy and can outlast the component, which is why the text is touched
        // only after the check below.
        yield return PurchaseCount.Take(static callback => SeasonCardMgr.Instance.GetSeasonInfo(() => callback(true)));
        if (this.IsAlive())
            InitBuyTimesText();
    }

    private void OnBuyClickHandle()
    {
        if (Offer is { } offer && offer.HadBuyTimes >= offer.LimitBuyTimes)
            TopTip.Show(Language.GetText("Store.BuyTimes.Limit"));
        else if (_product != null)
            _onClick?.Invoke(_product);
    }
}
