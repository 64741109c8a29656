using System.Collections;

namespace Snoutkin.Client;

/// <summary>One of the packs from which the player chooses.</summary>
public sealed class ChooseOneItemData(OneOfThreePidInfo info)
{
    public int Type { get; } = info.Type;
    public long ModelId { get; } = info.ModeID;
    public string Pid { get; } = info.PID;

    /// <summary>None while the shop has not told it, or does not sell it.</summary>
    internal ProductItemData? Product { get; set; }
}

/// <summary>The choice as the server offers it, with the shop's products.</summary>
public sealed class ChooseOneData
{
    private string _allBuyPid = "";

    public int BuyTimes { get; private set; } = 3;
    public int BuyLimit { get; private set; } = 4;

    /// <summary>How often the window has opened by itself, and how often it may; below 1 there is no limit.</summary>
    public int PopTimes { get; private set; }
    public int PopLimit { get; private set; }

    /// <summary>A choice of fewer packs is none.</summary>
    public int ItemCount => 3;
    public List<ChooseOneItemData> items { get; private set; } = [];

    /// <summary>In the order of the packs, with a gap for what is not sold.</summary>
    public List<ProductItemData?> prdList => items.ConvertAll(static item => item.Product);

    /// <summary>Everything at once.</summary>
    public ProductItemData? AllBuyPrd { get; private set; }

    public bool IsComplete => items.Count >= ItemCount;

    public IEnumerator Parse(OneOfThreeInfoRsp rsp)
    {
        (BuyTimes, BuyLimit, PopTimes, PopLimit) = (rsp.BuyTimes, rsp.BuyLimit, rsp.PopTimes, rsp.PopLimit);
        items = [.. rsp.Infos.Select(static info => new ChooseOneItemData(info))];
        _allBuyPid = rsp.AllBuyInfo?.PID ?? _allBuyPid;
        yield return FindProducts();
    }

    /// <summary>Asks the shop for the products and their present prices.</summary>
    public IEnumerator FindProducts()
    {
        foreach (var item in items)
            yield return Find(item.Pid, "product", product => item.Product = product);
        if (_allBuyPid.Length > 0)
            yield return Find(_allBuyPid, "allbuy product", product => AllBuyPrd = product ?? AllBuyPrd);
    }

    private static IEnumerator Find(string pid, string what, Action<ProductItemData?> callback) =>
        PurchaseMgr.Instance.GetProductItemByProductId(pid, product =>
        {
            if (product == null)
                Debug.Log($"[ChooseOneData] Not found {what}:{pid}");
            callback(product);
        });
}
