using System.Collections;

namespace Snoutkin.Client;

/// <summary>What all ways to pay share: the catalogue, and an order of the game server to begin with. What follows is each way's own.</summary>
public abstract partial class BasePurchaseService : IPurchaseService
{
    private const float DeliverySeconds = 5;

    public virtual bool IsServiceEnable() => false;
    public virtual PayType GetPayType() => Utils.IsIPhone() ? PayType.Ios : PayType.Android;

    public IEnumerator MakePurchase(Purchase purchase)
    {
        if (_isIapInitialized)
        {
            yield return Begin(purchase);
            yield break;
        }
        Debug.LogError("IAP service not Initialized.");
        purchase.End(null);
    }

    /// <summary>Has the game server open an order.</summary>
    protected virtual IEnumerator Begin(Purchase purchase)
    {
        PayOrderRsp? order = null;
        yield return PurchaseMgr.Instance.RequestOrder(purchase, GetPayType(), rsp => order = rsp);
        if (order == null)
        {
            Debug.Log("pay order Error!");
            OnNoOrder(purchase);
        }
        else
            yield return Pay(purchase, order);
    }

    /// <summary>The server has said why, if it had a reason.</summary>
    protected virtual void OnNoOrder(Purchase purchase) => purchase.End(null);

    /// <summary>Ends when the payment has begun: whoever runs the purchase holds the input until then.</summary>
    protected abstract IEnumerator? Pay(Purchase purchase, PayOrderRsp order);

    protected void Await(string orderId, Purchase purchase) => PurchaseMgr.Instance.Await(orderId, purchase, GetPayType());

    /// <summary>Leads to the page where the player pays. The delivery comes by itself, or the news that it will not.</summary>
    protected void OpenPage(string address, string orderId, Purchase purchase)
    {
        Await(orderId, purchase);
        // Addresses come from settings and servers: nothing but a web page may be opened with them.
        if (Host.IsWebAddress(address) && Host.Current.OpenAddress(address))
            return;
        Debug.LogWarning($"[{GetType().Name}] no page for order {orderId}");
        PurchaseMgr.Instance.Cancel(orderId);
        TellFailure();
    }

    protected static void TellFailure() => TopTip.Show(Language.GetText("PayResultPanel.PayFailedDesc"), 2);

    /// <summary>For payments that the system reports: the server usually tells by itself, and is asked when it does not.</summary>
    protected void OnSocketDeliveryHandler(string orderId, Purchase purchase) => CoroutineProxy.Start(OnPaySuccess(orderId, purchase));

    private IEnumerator OnPaySuccess(string orderId, Purchase purchase)
    {
        yield return Yielders.GetWaitForSeconds(DeliverySeconds);
        Debug.Log(StringUtils.Format("_isDelivery: {0} orderId:{1}", purchase.IsOver, orderId));
        if (!purchase.IsOver)
            yield return PurchaseMgr.Instance.RequestDlivery(GetPayType(), orderId);
    }
}
