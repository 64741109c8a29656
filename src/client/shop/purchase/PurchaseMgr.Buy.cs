using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// From the buy button to the goods.
public sealed partial class PurchaseMgr
{
    private const float VipDelay = 1;

    private bool _isPurchasing;

    /// <summary>The buyer does not want to show the goods in a way of its own.</summary>
    private bool _showsRewards = true;

    /// <summary>The goods of the present order have come: it is not delivered twice.</summary>
    public bool IsDelivery { get; set; }

    /// <summary>What was bought without being shown: the caller shows it.</summary>
    public RewardData? rewardData { get; private set; }

    /// <summary>Somebody who comes back from paying elsewhere can buy again.</summary>
    private void OnApplicationFocus(bool focused)
    {
        _isPurchasing &= !focused;
        if (focused && Global.GameStatus == GameStatus.Playing)
            NativeInterface.CheckOrder();
    }

    /// <summary>Ends when the payment has begun; the callback comes with its result. A second purchase meanwhile fails at once.</summary>
    public IEnumerator MakePurchase(ProductItemData product, int num, List<string>? reportParams, Action<bool>? callback, bool showRewardAnimation = true, bool isShowSuccTip = true)
    {
        if (_isPurchasing)
        {
            Debug.LogWarning("is Purchasing !");
            callback?.Invoke(false);
            yield break;
        }
        if (CurService is not { } service)
        {
            TopTip.Show(Language.GetText("Purchasing.PurchaseFailed"), 2);
            callback?.Invoke(false);
            yield break;
        }
        _isPurchasing = true;
        _showsRewards = showRewardAnimation;
        rewardData = null;
        // On the manager: a window that closes meanwhile must not leave an order without its question.
        yield return StartRoutine(service.MakePurchase(product, num, reportParams, isSucc =>
        {
            _isPurchasing = false;
            Debug.Log(StringUtils.Format("MakePurchase CurService : {0}, isSucc: {1}", service.GetType().Name, isSucc));
            callback?.Invoke(isSucc);
        }, showRewardAnimation, isShowSuccTip));
    }

    /// <summary>For goods that are paid with a property.</summary>
    public IEnumerator MakeExchange(string pid, int num, Action<bool, ExchangeRsp?>? callback, bool showRewardAnimation = true, bool isShowSuccTip = true)
    {
        var request = new ExchangeReq { Pid = pid, Num = num, CommonPayParam = new CommonPayParam { PullUpPaymentsTime = Global.UserData.ServerTime } };
        return GameSocket.Ask<ExchangeRsp>(CMD.PayExchangeReq, request, rsp =>
        {
            if (rsp == null)
                callback?.Invoke(false, null);
            else
                TakeExchange(rsp);
        });

        void TakeExchange(ExchangeRsp rsp)
        {
            foreach (var cost in rsp.Consume)
                Global.UserData.GetUserPropertyData(PropertyNames.GetPropertyName(cost.PropID)).Value = cost.Total;
            foreach (var membership in rsp.Reward.Where(static reward => PropertyNames.GetPropertyName(reward.PropID) == PropertyNames.Vip))
                OnMembership(membership, num);
            var rewards = ParseRewards(rsp.Reward);
            if (showRewardAnimation)
                new RewardDisplayInfo(rewards).SetCompleteCallback(() => Complete(rsp)).Display();
            else
            {
                rewardData = rewards;
                Complete(rsp);
            }
        }

        void Complete(ExchangeRsp rsp)
        {
            callback?.Invoke(true, rsp);
            if (isShowSuccTip)
                TopTip.Show(Language.GetText("Purchasing.PurchaseSuccess"), 2);
        }
    }

    private static void OnMembership(Reward membership, int num)
    {
        Global.UserData.Vip.PropertyDetail = new JObject { ["isvip1"] = 1, ["vip1Reward"] = 1, ["vip1_expire"] = membership.Total };
        Utils.DelayCall(() => GameGeneralMiniLogicMgr.Instance.OnVipPurchaseSucc(num), VipDelay);
    }

    /// <param name="reportParams">Three numbers of the place where the player bought, and the package.</param>
    public IEnumerator RequestOrder(ProductItemData product, PayType payType, List<string>? reportParams, Action<PayOrderRsp?> callback)
    {
        var request = new PayOrderReq { Type = payType, Pid = product.Pid };
        if (reportParams != null)
        {
            (request.Mod1, request.Mod2, request.Mod3) = (Number(0), Number(1), Number(2));
            request.PkgID = reportParams.ElementAtOrDefault(3) ?? "";
        }
        return GameSocket.Ask(CMD.PayOrderReq, request, callback);

        long Number(int i) => long.TryParse(reportParams.ElementAtOrDefault(i), out long value) ? value : 0;
    }
}
