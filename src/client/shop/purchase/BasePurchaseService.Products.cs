/*
 * Loads the goods from the game server and keeps them for the shop. PrepareService is the gate: it
 * lets one load run at a time and makes later callers wait for it, while LoadProductFromServer
 * gathers the catalogue, the exchange goods and the island ratios and stores them once none is
 * missing or empty. Fill builds the products and merges both kinds into _productList by Pid. The
 * ready flags decide whether the getters answer at once or load first. After a change of island
 * ReloadProduct only recounts the coins and asks the server nothing.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// The goods, from the server to the shelf.
public abstract partial class BasePurchaseService
{
    private const float CoefficientFactor = 10000;

    /// <summary>After that the shop counts as closed, until somebody asks again.</summary>
    private const float LongestLoad = 15;

    /// <summary>
    /// _payList and _exchangeList hold the goods of the last complete load. _productList joins
    /// both, with one entry for each Pid.
    /// </summary>
    private readonly List<ProductItemData> _productList = [], _payList = [], _exchangeList = [];
    /// <summary>
    /// Keyed by OrbelleID and looked up with the player's IslandId.
    /// </summary>
    private readonly Dictionary<long, SnoutkinCoefficientConfig> _payRatioDict = [];
    private bool _isIapInitialized, _isExchangeReady, _isInPrepareService;

    /// <summary>What money the store takes.</summary>
    public string payCurrency { get; private set; } = "USD";

    public List<ProductItemData> GetAllProductList() => _productList;
    public virtual bool IsPayListEnable() => _isIapInitialized;
    public virtual bool IsExchangeListEnable() => _isExchangeReady;
    public bool IsLoadedProduct() => _isIapInitialized && _isExchangeReady;

    public virtual void InitService() => CoroutineProxy.Start(PrepareService(null));
    public virtual void ReloadProduct() => RefreshExchangeListPayRatio();

    public virtual IEnumerator GetProductList()
    {
        if (!IsLoadedProduct())
            yield return PrepareService(null);
    }

    public virtual IEnumerator ReGetProductList()
    {
        yield return PrepareService(null);
        EventCenter.Invoke(EventNames.OnProductRequestServerBack);
    }

    /// <summary>
    /// When the goods are ready the callback runs inside this call, otherwise after a load, with
    /// false if that failed. The list is the live, joined one, so it holds exchange goods too.
    /// </summary>
    public virtual void GetPayList(Action<bool, List<ProductItemData>> callback)
    {
        if (_isIapInitialized)
            callback(true, _productList);
        else
            CoroutineProxy.Start(PrepareService(() => callback(_isIapInitialized, _productList)));
    }

    public virtual void GetExchangeList(Action<bool, List<ProductItemData>> callback)
    {
        if (_isExchangeReady)
            callback(true, _exchangeList);
        else
            CoroutineProxy.Start(PrepareService(() => callback(_isExchangeReady, _exchangeList)));
    }

    /// <summary>One at a time; whoever comes meanwhile waits for the same goods.</summary>
    protected virtual IEnumerator PrepareService(Action? callback)
    {
        if (_isInPrepareService)
        {
            // Looks again each frame. A latecomer starts no load of its own, even when the one it
            // waited for failed; its callback has to read the flags.
            while (_isInPrepareService)
                yield return null;
            callback?.Invoke();
            yield break;
        }
        _isInPrepareService = true;
        try
        {
            // A failed reload leaves the flag as it was, so goods from an earlier load stay on
            // sale.
            yield return LoadProductFromServer(isLoaded => _isIapInitialized |= isLoaded);
        }
        finally
        {
            // Cleared before the callback runs: a callback that asks for goods again then starts a
            // new load instead of waiting as a latecomer.
            _isInPrepareService = false;
        }
        callback?.Invoke();
    }

    protected virtual IEnumerator LoadProductFromServer(Action<bool> callback)
    {
        IReadOnlyList<SnoutkinPayItem>? exchange = null;
        IReadOnlyList<SnoutkinCoefficientConfig>? ratios = null;
        // These two run beside the catalogue request below and leave their answers in the locals,
        // which stay null until then.
        CoroutineProxy.Start(PurchaseMgr.Instance.GetExchangeList(items => exchange = items));
        CoroutineProxy.Start(PurchaseMgr.Instance.GetCoefficientConfig(rows => ratios = rows));
        ShopRsp? rsp = null;
        yield return GameSocket.Ask<ShopRsp>(CMD.PayExchangeListReq, new ShopReq { Type = GetPayType() }, answer => rsp = answer);
        if (rsp == null)
        {
            callback(false);
            yield break;
        }
        payCurrency = rsp.LocalPayCurrency;
        // Counted from the catalogue's answer, so that request's own time comes on top of the 15
        // seconds.
        double end = GameTime.Now + LongestLoad;
        while ((exchange == null || ratios == null) && GameTime.Now < end)
            yield return null;
        // An empty list counts as a failure like a missing one. The check stands before the lists
        // are touched, so the earlier goods survive it.
        if (rsp.PayList.Count == 0 || exchange is not { Count: > 0 } || ratios is not { Count: > 0 })
        {
            Debug.LogWarning("[BasePurchaseService] the catalogue is not complete");
            callback(false);
            yield break;
        }
        // The order matters: exchange goods come second and take the place of pay goods with the
        // same Pid in _productList, and the ratios can only be applied when both the products and
        // the rows are there.
        InitPayList(rsp.PayList);
        InitExchangeList(exchange);
        InitRatio(ratios);
        RefreshExchangeListPayRatio();
        _isExchangeReady = true;
        callback(true);
    }

    private void InitRatio(IReadOnlyList<SnoutkinCoefficientConfig> rows)
    {
        _payRatioDict.Clear();
        // Of two rows for one island the later counts.
        foreach (var row in rows)
            _payRatioDict[row.OrbelleID] = row;
    }

    private void InitPayList(IEnumerable<SnoutkinPayItem> items) => Fill(_payList, items);

    private void InitExchangeList(IEnumerable<SnoutkinPayItem> items) => Fill(_exchangeList, items);

    private void Fill(List<ProductItemData> list, IEnumerable<SnoutkinPayItem> items)
    {
        // Only the list passed in is emptied. _productList keeps its entries, so a Pid that the
        // server no longer sends stays in it, and a known one keeps its position.
        list.Clear();
        foreach (var item in items)
        {
            var product = new ProductItemData(item, GetPayType());
            list.Add(product);
            int at = _productList.FindIndex(known => known.Pid == product.Pid);
            if (at < 0)
                _productList.Add(product);
            else
                _productList[at] = product;
        }
    }

    private void RefreshExchangeListPayRatio()
    {
        long island = Global.UserData.IslandData.IslandId;
        if (!_payRatioDict.TryGetValue(island, out var row))
        {
            // Without a row the products keep the ratio they have, which is 1 for freshly built
            // ones.
            Debug.LogError(StringUtils.Format("island {0} not exist rotio config...", island));
            return;
        }
        // A coefficient of 12500 gives a ratio of 1.25. PropertyType is empty for packs of several
        // things, so only goods with coins as their single reward are scaled.
        foreach (var product in _exchangeList)
            if (IsProductItemMatchType(product) && product.PropertyType == PropertyNames.Money)
                product.IslandRatio = row.Coefficient / CoefficientFactor;
    }

    protected virtual bool IsProductItemMatchType(ProductItemData product) =>
        product.IsShowInStore || product.ProductItemType is ProductItemType.ClanExchangeProps or ProductItemType.ClanLimitTimeExchange;

    /// <summary>
    /// Searches the pay goods only: for an exchange Pid the label is empty and the price 0.
    /// </summary>
    private ProductItemData? PayProduct(string pid) => _payList.Find(product => product.Pid == pid);

    public string GetProductPriceLabel(string pid) => PayProduct(pid)?.PriceLabel ?? "";

    public float GetProductPrice(string pid)
    {
        // Keeps digits and points, so "USD 1,299.99" becomes "1299.99". An empty text or one with
        // two points does not parse and gives 0.
        string digits = string.Concat(GetProductPriceLabel(pid).Where(static c => char.IsAsciiDigit(c) || c == '.'));
        return float.TryParse(digits, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out float price) ? price : 0;
    }
}
