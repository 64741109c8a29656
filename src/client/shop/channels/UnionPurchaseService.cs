using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A payment app takes over with the order, and says how it went.</summary>
public class UnionPurchaseService : BasePurchaseService
{
    private const int Paid = 1;

    /// <summary>The apps know them in this language only.</summary>
    internal static string GetProductItemDesc(ProductItemData product) => product.ProductItemType switch
    {
        ProductItemType.Diamond => "可以购买游戏内任意物品",
        ProductItemType.GiftPack or ProductItemType.MultiPay or ProductItemType.FestiveGift => "大礼包",
        ProductItemType.PassMedal => "通行证",
        _ => "游戏内道具",
    };

    protected override IEnumerator? Pay(Purchase purchase, PayOrderRsp order)
    {
        var product = purchase.Product;
        HandOver(new JObject
        {
            ["ptype"] = PurchaseMgr.Instance.PayChannel, ["amount"] = GameSettings.GameCgiType == CgiType.Release ? product.Price : 1, ["ext"] = "",
            ["desc"] = GetProductItemDesc(product), ["name"] = product.GetStoreName(), ["order"] = order.OrderId, ["url"] = order.CallBackUrl,
        }, order.OrderId, purchase);
        return null;
    }

    /// <param name="orderId">Empty where nobody can be asked for the goods: they come by themselves.</param>
    protected void HandOver(JObject pay, string orderId, Purchase purchase)
    {
        Await(orderId, purchase);
        // The parameters let anybody pay or cancel the order: only its number is written down.
        Debug.Log($"[{GetType().Name}] pay order {orderId}");
        NativeInterface.DoPay(pay.ToString(Formatting.None), result =>
        {
            if (JsonUtils.GetInt(result, "ret") != Paid)
            {
                OnPayFail(purchase, orderId);
                return;
            }
            Debug.Log($"[{GetType().Name}] OnPaySuccess");
            if (orderId.Length > 0)
                OnSocketDeliveryHandler(orderId, purchase);
            else
                PurchaseMgr.Instance.OnDeliveryHandler(orderId, new RewardData());
        });
    }

    protected void OnPayFail(Purchase purchase, string orderId = "")
    {
        Debug.Log($"[{GetType().Name}] OnPayFail");
        TopTip.Show(Language.GetText("Purchasing.PurchaseFailed"), 2);
        PurchaseMgr.Instance.Cancel(orderId);
        purchase.End(null);
    }
}

public sealed class BliBayPurchaseService : UnionPurchaseService
{
    public override PayType GetPayType() => PayType.Ali;
}
