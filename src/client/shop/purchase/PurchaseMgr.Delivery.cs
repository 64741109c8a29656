using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Goods that were paid for.
public sealed partial class PurchaseMgr
{
    private const int AlreadyDelivered = 155010, NoSuchOrder = 155011, DeliveryTries = 3;

    private void OnBroadcastPurchaseDeliveryHandle(object? isFromPayment) => CurService?.OnDeliveryHandler(true, isFromPayment is true);

    private readonly HashSet<string> _shownOrders = [];

    /// <summary>A push and an answer can tell of the same goods: the first counts.</summary>
    internal bool IsNews(string orderId) => _shownOrders.Add(orderId);

    /// <summary>Whoever bought it hears how it ended. Goods that nobody waits for any more have moved offers on all the same.</summary>
    internal void EndOrder(string orderId, bool isDelivered)
    {
        NativeInterface.ForgetOrder(orderId);
        if (_supportPurchaseDict.Values.OfType<BasePurchaseService>().FirstOrDefault(service => service.Awaits(orderId)) is { } buyer)
        {
            buyer.EndOrder(isDelivered);
            if (!isDelivered)
                TopTip.Show(Language.GetText("PayResultPanel.PayFailedDesc"), 2);
        }
        else if (isDelivered)
            Recount.Everything();
    }

    /// <summary>Asks for the goods of an order whose delivery nobody has told yet.</summary>
    public IEnumerator RequestDlivery(PayType payType, string orderId, Action<bool>? callback)
    {
        var request = new PayDeliveryCallbackReq
        {
            Type = payType, OrderId = orderId, CommonPayParam = new CommonPayParam { PullUpPaymentsTime = Global.UserData.ServerTime },
        };
        PayDeliveryCallbackRsp? goods = null;
        bool isAnswered = false;
        for (int i = 0; i < DeliveryTries && !isAnswered; i++)
            yield return GameSocket.Ask<PayDeliveryCallbackRsp>(CMD.PayDeliveryCallBackReq, request, (code, rsp) =>
            {
                isAnswered = rsp != null;
                // When the first answer was lost, the second one tells the goods again.
                if (code == 0 || i > 0 && code == AlreadyDelivered)
                    goods = rsp;
            });
        if (goods != null && !IsDelivery && IsNews(orderId))
        {
            IsDelivery = true;
            rewardData = ParseRewards(goods.Reward);
            if (_showsRewards)
                new RewardDisplayInfo(rewardData).Display();
        }
        callback?.Invoke(goods != null);
    }

    private void OnUnFinishOrderHandle(object? report)
    {
        if (JsonUtils.Parse(report as string ?? "") is JObject orders)
            StartRoutine(_unfinishedTurn.Take(() => RequestDlivery(orders)));
    }

    private readonly Turn _unfinishedTurn = new();

    /// <summary>Orders that were paid but not confirmed, as the system reports them. Each that is settled is marked, and the report handed back.</summary>
    public IEnumerator RequestDlivery(JObject report)
    {
        foreach (var order in JsonUtils.GetArray(report, "list"))
        {
            int code = 0;
            PayDeliveryCallbackRsp? rsp = null;
            var request = new PayDeliveryCallbackReq
            {
                Type = order["type"] is { } way ? (PayType)JsonUtils.ToLong(way) : CurService?.GetPayType() ?? PayType.Android,
                OrderId = JsonUtils.GetString(order, "orderId"), ThirdOrderID = JsonUtils.GetString(order, "thirdOrderID"),
            };
            yield return GameSocket.Ask<PayDeliveryCallbackRsp>(CMD.PayDeliveryCallBackReq, request, (ret, answer) => (code, rsp) = (ret, answer));
            if (rsp == null)
                yield break;
            if (code is 0 or AlreadyDelivered or NoSuchOrder)
                order["isFinish"] = true;
            // Goods that were given while nobody looked are told with the refusal.
            bool isDelivered = code == 0 || rsp.Reward.Count > 0;
            if (isDelivered && IsNews(request.OrderId))
                new RewardDisplayInfo(ParseRewards(rsp.Reward)).Display();
            if (isDelivered || code == NoSuchOrder)
                EndOrder(request.OrderId, isDelivered);
        }
        NativeInterface.CompleteOrder(report.ToString(Formatting.None), true);
    }
}
