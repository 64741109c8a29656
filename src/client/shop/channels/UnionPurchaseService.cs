using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A payment app takes over with the order, and says how it went.</summary>
public class UnionPurchaseService : OrderPurchaseService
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

    protected override IEnumerator? Pay(ProductItemData product, PayOrderRsp order)
    {
        HandOver(new JObject
        {
            ["ptype"] = PurchaseMgr.Instance.PayChannel, ["amount"] = GameSettings.GameCgiType == CgiType.Release ? product.Price : 1, ["ext"] = "",
            ["desc"] = GetProductItemDesc(product), ["name"] = product.GetStoreName(), ["order"] = order.OrderId, ["url"] = order.CallBackUrl,
        }, order.OrderId);
        return null;
    }

    /// <param name="orderId">Empty where nobody can be asked for the goods: they come by themselves.</param>
    protected void HandOver(JObject pay, string orderId)
    {
        if (orderId.Length > 0)
            Await(orderId);
        // The parameters let anybody pay or cancel the order: only its number is written down.
        Debug.Log($"[{GetType().Name}] pay order {orderId}");
        NativeInterface.DoPay(pay.ToString(Formatting.None), result =>
        {
            if (JsonUtils.GetInt(result, "ret") != Paid)
            {
                OnPayFail();
                return;
            }
            Debug.Log($"[{GetType().Name}] OnPaySuccess");
            if (orderId.Length > 0)
                OnSocketDeliveryHandler(orderId);
            else
                TellResult(true);
        });
    }

    protected void OnPayFail()
    {
        Debug.Log($"[{GetType().Name}] OnPayFail");
        TopTip.Show(Language.GetText("Purchasing.PurchaseFailed"), 2);
        EndOrder(isDelivered: false);
    }
}

public sealed class BliBayPurchaseService : UnionPurchaseService
{
    public override PayType GetPayType() => PayType.Ali;
}
