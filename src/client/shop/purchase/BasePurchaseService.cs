using System.Collections;

namespace Snoutkin.Client;

/// <summary>What all ways to pay share: the catalogue, exchanges, and the road from a payment to its goods.</summary>
public abstract partial class BasePurchaseService : IPurchaseService
{
    private const float DeliverySeconds = 5;

    private Action<bool>? _onPurchaseResult;
    private string _orderId = "";
    private bool _isDelivery;
    private Routine? _timeoutCor;

    protected List<string>? ReportParams { get; private set; }

    public virtual bool IsServiceEnable() => false;
    public virtual PayType GetPayType() => Utils.IsIPhone() ? PayType.Ios : PayType.Android;

    public virtual IEnumerator MakePurchase(ProductItemData product, int num, List<string>? reportParams, Action<bool>? callback, bool showRewardAnimation, bool isShowSuccTip)
    {
        ReportParams = reportParams;
        if (product.PurchaseType != ProductPurchaseType.Cash)
        {
            yield return PurchaseMgr.Instance.MakeExchange(product.Pid, num, (isSucc, _) => callback?.Invoke(isSucc), showRewardAnimation, isShowSuccTip);
            yield break;
        }
        if (_isIapInitialized)
        {
            _onPurchaseResult = callback;
            _isDelivery = false;
            yield break;
        }
        callback?.Invoke(false);
        Debug.LogError("IAP service not Initialized.");
    }

    public virtual void OnDeliveryHandler(bool isSucc, bool isFromPayment)
    {
        _isDelivery = isSucc;
        CoroutineProxy.Stop(_timeoutCor);
        _timeoutCor = null;
        if (isFromPayment)
            TellResult(isSucc);
    }

    /// <summary>A purchase is paid once: later deliveries belong to somebody else. After a failure the goods may still come.</summary>
    protected void TellResult(bool isSucc)
    {
        var callback = _onPurchaseResult;
        if (isSucc)
        {
            _onPurchaseResult = null;
            Forget();
        }
        callback?.Invoke(isSucc);
    }

    /// <summary>The order is under way: it is remembered until its goods have come.</summary>
    protected void Await(string orderId)
    {
        _orderId = orderId;
        NativeInterface.KeepOrder(orderId, GetPayType());
    }

    public bool Awaits(string orderId) => orderId.Length > 0 && orderId == _orderId;

    private void Forget()
    {
        NativeInterface.ForgetOrder(_orderId);
        _orderId = "";
    }

    /// <summary>Nothing will come for this purchase any more: whatever is delivered later was bought otherwise.</summary>
    protected void Fail()
    {
        Forget();
        TellResult(false);
        _onPurchaseResult = null;
    }

    /// <summary>The server has said how the order ended.</summary>
    public void EndOrder(bool isDelivered)
    {
        if (isDelivered)
            OnDeliveryHandler(true, isFromPayment: true);
        else
            Fail();
    }

    /// <summary>For payments that the system reports: the server usually tells by itself, and is asked when it does not.</summary>
    public virtual void OnSocketDeliveryHandler(string orderId) => _timeoutCor = CoroutineProxy.Start(OnPaySuccess(orderId));

    private IEnumerator OnPaySuccess(string orderId)
    {
        yield return Yielders.GetWaitForSeconds(DeliverySeconds);
        Debug.Log(StringUtils.Format("_isDelivery: {0} orderId:{1}", _isDelivery, orderId));
        if (!_isDelivery)
            yield return PurchaseMgr.Instance.RequestDlivery(GetPayType(), orderId, TellResult);
        _timeoutCor = null;
    }
}
