using System.Collections;

namespace Snoutkin.Client;

/// <summary>One stage of a trail of packages, as the server tells it.</summary>
public sealed class StagePackItemData
{
    public StagePackItemData(int idx, GiftPackageItem item)
    {
        (Idx, LevelId, ProductId, ModelId) = (idx, item.LevelId, item.ProductId, item.ModelId);
        LimitBuyTimes = item.LimitBuyTimes;
        CoroutineProxy.Start(GetProduceData(null));
    }

    /// <summary>From 0.</summary>
    public int Idx { get; }
    public long LevelId { get; }
    public string ProductId { get; }
    public long ModelId { get; }
    public long LimitBuyTimes { get; }
    public long HadBuyTimes { get; set; }

    /// <summary>What buying it adds to the bar.</summary>
    public long AccumulateScore { get; set; }
    public HolidayPkgBuyType BuyType { get; private set; }

    /// <summary>None until the shop has told what it is.</summary>
    public ProductItemData? ProductData { get; private set; }
    public bool IsComplete => HadBuyTimes >= 1 && HadBuyTimes >= LimitBuyTimes;

    public IEnumerator GetProduceData(Action? callback) => PurchaseMgr.Instance.GetProductItemByProductId(ProductId, product =>
    {
        if (product == null)
        {
            Debug.Log("[StagePackItemData] Can not find productId:" + ProductId);
            return;
        }
        ProductData = product;
        BuyType = product.PurchaseType == ProductPurchaseType.Cash ? HolidayPkgBuyType.pay : HolidayPkgBuyType.exchange;
        callback?.Invoke();
    });
}
