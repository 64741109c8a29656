using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// From the buy button to the goods.
public sealed partial class PurchaseMgr
{
    private const float VipDelay = 1;

    /// <summary>The thanks lie over the counters: first the player sees them grow.</summary>
    private const float UntilCounted = 1.5f;

    private Purchase? _purchase;

    internal bool IsBuying => _purchase is { IsOver: false };

    /// <summary>Somebody who comes back from paying elsewhere can buy again.</summary>
    private void OnApplicationFocus(bool focused)
    {
        if (!focused)
            return;
        _purchase = null;
        if (Global.GameStatus == GameStatus.Playing)
            NativeInterface.CheckOrder();
    }

    /// <summary>Ends when the payment has begun; the callback comes with its result. A second purchase meanwhile fails at once.</summary>
    /// <param name="show">For a buyer who shows the goods in a way of its own.</param>
    public IEnumerator MakePurchase(ProductItemData product, int num, List<string>? reportParams, Action<bool>? callback, Action<RewardData>? show = null)
    {
        if (IsBuying)
        {
            Debug.LogWarning("is Purchasing !");
            callback?.Invoke(false);
            yield break;
        }
        // Paid already, but nobody has heard of its goods yet: they are asked for, not paid again.
        if (_orders.Values.Any(order => order is { IsOver: true, IsAbandoned: false } && order.Product.Pid == product.Pid))
        {
            NativeInterface.CheckOrder();
            callback?.Invoke(false);
            yield break;
        }
        if (CurService is not { } service)
        {
            TopTip.Show(Language.GetText("Purchasing.PurchaseFailed"), 2);
            callback?.Invoke(false);
            yield break;
        }
        var purchase = _purchase = new Purchase(product, reportParams, isSucc =>
        {
            Debug.Log(StringUtils.Format("MakePurchase CurService : {0}, isSucc: {1}", service.GetType().Name, isSucc));
            callback?.Invoke(isSucc);
        }, show);
        // On the manager: a window that closes meanwhile must not leave an order without its question.
        yield return StartRoutine(product.PurchaseType == ProductPurchaseType.Cash ? service.MakePurchase(purchase)
            : MakeExchange(product.Pid, num, (isSucc, _) => purchase.End(isSucc ? new RewardData() : null), paidWith: product.TakeType));
    }

    /// <summary>For goods that are paid with a property.</summary>
    /// <param name="paidWith">Without an answer what is left of it tells. Whether a present was taken only its offer can find out, which asks the server after every purchase.</param>
    public IEnumerator MakeExchange(string pid, int num, Action<bool, ExchangeRsp?>? callback, bool isShowSuccTip = true,
        ProductPurchaseType paidWith = ProductPurchaseType.Diamond)
    {
        var request = new ExchangeReq { Pid = pid, Num = num, CommonPayParam = new CommonPayParam { PullUpPaymentsTime = Global.UserData.ServerTime } };
        long diamonds = paidWith == ProductPurchaseType.Diamond ? Global.UserData.Diamond.realValue : 0;
        long coins = paidWith == ProductPurchaseType.Money ? Global.UserData.Money.realValue : 0;
        return GameSocket.Ask<ExchangeRsp>(CMD.PayExchangeReq, request, (code, rsp) =>
        {
            if (code != 0)
            {
                NetworkUtils.ResultErrHandle(code);
                callback?.Invoke(false, null);
            }
            else
                TakeExchange(rsp);
        }, lost: () => CoroutineProxy.Start(FindOut(diamonds, coins, isBought => callback?.Invoke(isBought || paidWith == ProductPurchaseType.Free, null), isShowSuccTip)));

        void TakeExchange(ExchangeRsp rsp)
        {
            foreach (var cost in rsp.Consume)
                Global.UserData.GetUserPropertyData(PropertyNames.GetPropertyName(cost.PropID)).Value = cost.Total;
            foreach (var membership in rsp.Reward.Where(static reward => PropertyNames.GetPropertyName(reward.PropID) == PropertyNames.Vip))
                OnMembership(membership, num);
            new RewardDisplayInfo(ParseRewards(rsp.Reward)).SetCompleteCallback(() => Complete(rsp)).Display();
        }

        void Complete(ExchangeRsp rsp)
        {
            callback?.Invoke(true, rsp);
            if (isShowSuccTip)
                Utils.DelayCall(static () => TopTip.Show(Language.GetText("Purchasing.PurchaseSuccess"), 2), UntilCounted);
        }
    }

    /// <summary>The answer is lost: whether it was bought shows in what the player has left.</summary>
    internal static IEnumerator FindOut(long diamonds, long coins, Action<bool>? callback, bool isShowSuccTip = true)
    {
        // Whoever waits for the result cannot buy again before; a cover is not held that long.
        yield return callback == null ? Ask(null) : PurchaseCount.Take(Ask);
        bool isBought = Global.UserData.Diamond.realValue < diamonds || Global.UserData.Money.realValue < coins;
        callback?.Invoke(isBought);
        if (isBought && isShowSuccTip)
            TopTip.Show(Language.GetText("Purchasing.PurchaseSuccess"), 2);

        static IEnumerator Ask(Action<bool>? known) => Recount.Request(guide: 0, isTold: false, reply => known?.Invoke(reply != null));
    }

    private static void OnMembership(Reward membership, int num)
    {
        Global.UserData.Vip.PropertyDetail = new JObject { ["isvip1"] = 1, ["vip1Reward"] = 1, ["vip1_expire"] = membership.Total };
        Utils.DelayCall(() => GameGeneralMiniLogicMgr.Instance.OnVipPurchaseSucc(num), VipDelay);
    }

    public IEnumerator RequestOrder(Purchase purchase, PayType payType, Action<PayOrderRsp?> callback)
    {
        var request = new PayOrderReq { Type = payType, Pid = purchase.Product.Pid };
        if (purchase.ReportParams is { } place)
        {
            (request.Mod1, request.Mod2, request.Mod3) = (Number(0), Number(1), Number(2));
            request.PkgID = place.ElementAtOrDefault(3) ?? "";

            long Number(int i) => long.TryParse(place.ElementAtOrDefault(i), out long value) ? value : 0;
        }
        return GameSocket.Ask(CMD.PayOrderReq, request, callback);
    }
}
