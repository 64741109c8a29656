/*
 * Lists the coin offers of the party and buys the one that is tapped. On opening, GetList waits
 * for the shop and its products, keeps those the party's config names and deals them out to the
 * item slots found in OnAwake. Each slot passes its product to BuyProductItem, which reports the
 * purchase and, on success, asks the manager for fresh party data.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Sells party coins.</summary>
public sealed class SnoutkinPartyQuickBuyPanel : UIWin
{
    [Child("Panel/Content/Offers")] private Node _offers = null!;
    private readonly List<ProductItemData> _productList = [];
    private List<SnoutkinPartyQuickBuyItem> _productItems = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _productItems = _offers.GetAllInChildren<SnoutkinPartyQuickBuyItem>();
        // Slots stay hidden until GetList has a product for them, and also if no shop is found.
        _productItems.ForEach(static item => item.Node.SetActive(false));
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        StartRoutine(GetList());
    }

    private IEnumerator GetList()
    {
        IPurchaseService? shop = null;
        yield return PurchaseMgr.Instance.GetService(service => shop = service);
        if (shop == null)
            yield break;
        List<ProductItemData>? goods = null;
        // A failed call gives an empty list instead of null, because null means "no answer yet" to
        // the wait below.
        shop.GetPayList((isSucc, products) => goods = isSucc ? products : []);
        yield return Wait.Until(() => goods != null);
        _productList.Clear();
        var pids = SnoutkinPartyMgr.Instance.snoutkinPartyData?.Pids ?? [];
        // A product must be of the party coin type and also be named in Pids; without party data
        // nothing passes.
        _productList.AddRange(goods!.Where(product => product.ProductItemType == ProductItemType.SnoutkinPartyCoin && pids.Contains(product.Pid)));
        for (int i = 0; i < _productItems.Count; i++)
        {
            // With 3 slots and 2 products the third slot is hidden. Products beyond the last slot
            // are not shown.
            _productItems[i].Node.SetActive(i < _productList.Count);
            if (i < _productList.Count)
                _productItems[i].SetData(_productList[i]);
        }
    }
}

/// <summary>So many party coins for one price.</summary>
public sealed class SnoutkinPartyQuickBuyItem : Component
{
    [Child("Cell")] private StoreProductItemView _storeItem = null!;
    [Child("Tag")] private Node _tagImg = null!;
    [Child("Tag/Text")] private Text _tagText = null!;

    public void SetData(ProductItemData product)
    {
        _storeItem.SetItemData(product);
        _storeItem.SetItemClickHandle(BuyProductItem);
        _tagImg.SetActive(product.DiscountRate > 0);
        // The rate is a share, so .25 is written as 25, without decimals.
        _tagText.Content = StringUtils.FormatLanguage("IslandDiscount.Popup.DiscountTips", (product.DiscountRate * 100).ToString("N0", CultureInfo.InvariantCulture));
    }

    private static void BuyProductItem(ProductItemData product)
    {
        var report = new OfferReport("2", ReportModule2.SnoutkinParty, ReportModule3.None, "SnoutkinPartyCoin")
        {
            Model = DailyPackageMgr.Instance.Data.ModelId.ToString(CultureInfo.InvariantCulture),
        };
        report.Tell(ReportActionType.Buy, product);
        // Buy is reported before the purchase and BuySucc just after a success, so a broken-off
        // purchase leaves the first alone.
        GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.MakePurchase(product, 1, report.PlaceOf(product), isSucc =>
        {
            if (!isSucc)
                return;
            // Runs apart from the panel, which may be closed before the answer comes.
            CoroutineProxy.Start(SnoutkinPartyMgr.Instance.RequestLotteryInfo());
            report.Tell(ReportActionType.BuySucc, product);
        }));
    }
}
