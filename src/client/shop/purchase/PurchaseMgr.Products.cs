using System.Collections;

namespace Snoutkin.Client;

// What is sold.
public sealed partial class PurchaseMgr
{
    private const int CoefficientUnit = 10000;

    private IReadOnlyList<SnoutkinPayItem> _exchangeList = [];
    private readonly Turn _exchangeListTurn = new();
    private SnoutkinCoefficientConfigAry? coefficientConfig;

    /// <param name="callback">Gets none when nobody sells it, or the shop does not open.</param>
    public IEnumerator GetProductItemByProductId(string pid, Action<ProductItemData?> callback) => Find(product => product.Pid == pid, callback);

    public IEnumerator GetProductItem(ProductItemType type, Action<ProductItemData?> callback) => Find(product => product.ProductItemType == type, callback);

    private IEnumerator Find(Predicate<ProductItemData> isIt, Action<ProductItemData?> callback)
    {
        yield return GetService(static _ => { });
        if (CurService is { } service)
            yield return service.GetProductList();
        callback(CurService?.GetAllProductList().Find(isIt));
    }

    /// <summary>The player's way to pay. When nobody could tell it at the login, the servers are asked again; none after another failure.</summary>
    public IEnumerator GetService(Action<IPurchaseService?> callback)
    {
        if (CurService == null)
            PreparePurchaseService(OnPreparePurchaseServiceCallback);
        double end = GameTime.Now + LongestLookup;
        while (CurService == null && _isPurchasingReady && GameTime.Now < end)
            yield return null;
        callback(CurService);
    }

    private void ReLoadProductItem(object? _)
    {
        _exchangeList = [];
        if (CurService is { } service)
            StartRoutine(service.ReGetProductList());
    }

    private void OnFindNewIsland(object? _) => StartRoutine(ReloadProcuctHandle());

    private IEnumerator ReloadProcuctHandle()
    {
        foreach (var service in _supportPurchaseDict.Values.ToArray())
        {
            service.ReloadProduct();
            yield return null;
        }
    }

    /// <summary>Goods for diamonds and coins, asked for once in a session. None after a failure.</summary>
    public IEnumerator GetExchangeList(Action<IReadOnlyList<SnoutkinPayItem>> callback)
    {
        yield return _exchangeListTurn.Take(() => _exchangeList.Count > 0 ? null
            : GameSocket.Ask<ExchangeListRsp>(CMD.ExchangeListReq, new ExchangeListReq(), rsp =>
            {
                if (rsp == null)
                    Debug.Log(logTag + "pb3.ExchangeListRsp is null");
                else
                    _exchangeList = rsp.ExchangeList;
            }, isTold: false));
        callback(_exchangeList);
    }

    public IEnumerator GetCoefficientConfig(Action<IReadOnlyList<SnoutkinCoefficientConfig>> callback) =>
        ConfigCenterMgr.Instance.RequestConfig<SnoutkinCoefficientConfigAry>(ConfigKeys.SnoutkinCoefficientConfig, table =>
        {
            coefficientConfig = table;
            if (table != null)
                callback(table.Ary);
        });

    /// <summary>An amount of coins as it counts on the player's island; as it is in the frames of a logout, when there is none.</summary>
    public long ConversionCoefficient(long amount) =>
        coefficientConfig?.Ary.LastOrDefault(static row => row.OrbelleID == Global.UserData.IslandData?.IslandId) is { } row
            ? (long)((Int128)amount * row.Coefficient / CoefficientUnit)
            : amount;

    public static RewardData ParseRewards(IEnumerable<Reward> rewards) => new([.. rewards.Select(static reward => new RewardItemData(reward))]);
}
