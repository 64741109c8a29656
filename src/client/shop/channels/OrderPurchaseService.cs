using System.Collections;

namespace Snoutkin.Client;

/// <summary>Ways to pay that begin with an order of the game server. What follows is each way's own.</summary>
public abstract class OrderPurchaseService : BasePurchaseService
{
    public sealed override IEnumerator MakePurchase(ProductItemData product, int num, List<string>? reportParams, Action<bool>? callback, bool showRewardAnimation, bool isShowSuccTip)
    {
        bool isRefused = false;
        yield return base.MakePurchase(product, num, reportParams, isSucc =>
        {
            isRefused = !isSucc;
            callback?.Invoke(isSucc);
        }, showRewardAnimation, isShowSuccTip);
        if (product.PurchaseType != ProductPurchaseType.Cash || isRefused)
            yield break;
        PurchaseMgr.Instance.IsDelivery = false;
        yield return Begin(product);
    }

    /// <summary>Has the game server open an order.</summary>
    protected virtual IEnumerator Begin(ProductItemData product)
    {
        PayOrderRsp? order = null;
        yield return PurchaseMgr.Instance.RequestOrder(product, GetPayType(), ReportParams, rsp => order = rsp);
        if (order == null)
        {
            Debug.Log("pay order Error!");
            OnNoOrder();
        }
        else
            yield return Pay(product, order);
    }

    /// <summary>The server has said why, if it had a reason.</summary>
    protected virtual void OnNoOrder() => Fail();

    /// <summary>Ends when the payment has begun: whoever runs the purchase holds the input until then.</summary>
    protected abstract IEnumerator? Pay(ProductItemData product, PayOrderRsp order);

    /// <summary>Leads to the page where the player pays. The delivery comes by itself, or the news that it will not.</summary>
    protected void OpenPage(string address, string orderId)
    {
        Await(orderId);
        // Addresses come from settings and servers: nothing but a web page may be opened with them.
        if (Host.IsWebAddress(address) && Host.Current.OpenAddress(address))
            return;
        Debug.LogWarning($"[{GetType().Name}] no page for order {orderId}");
        EndOrder(isDelivered: false);
        TellFailure();
    }

    protected static void TellFailure() => TopTip.Show(Language.GetText("PayResultPanel.PayFailedDesc"), 2);
}
