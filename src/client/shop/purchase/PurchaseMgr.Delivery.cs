using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Goods that were paid for.
public sealed partial class PurchaseMgr
{
    private const int NotPaid = 155009, AlreadyDelivered = 155010, NoSuchOrder = 155011, DeliveryTries = 3;
    private const float BetweenLooks = 20;

    /// <summary>Under way, by their orders, the last one last.</summary>
    private readonly OrderedDictionary<string, Purchase> _orders = [];
    private readonly HashSet<string> _shownOrders = [];

    /// <summary>From here on the goods can come, also when the game is closed meanwhile.</summary>
    internal void Await(string orderId, Purchase purchase, PayType way)
    {
        _orders[orderId] = purchase;
        if (orderId.Length > 0)
            NativeInterface.KeepOrder(orderId, way);
    }

    /// <summary>A push and an answer can tell of the same goods: the first counts.</summary>
    internal bool IsNews(string orderId) => _shownOrders.Add(orderId);

    /// <summary>Whoever bought them shows them. Goods that nobody waits for any more have moved offers on all the same.</summary>
    internal void OnDeliveryHandler(string orderId, RewardData goods)
    {
        NativeInterface.ForgetOrder(orderId);
        if (_orders.Remove(orderId, out var purchase) && !purchase.IsPaid)
        {
            purchase.End(goods);
            return;
        }
        Purchase.Show(goods);
        Recount.Everything();
    }

    /// <summary>Nothing will ever come for it.</summary>
    /// <returns>Whether somebody was waiting.</returns>
    internal bool Cancel(string orderId)
    {
        NativeInterface.ForgetOrder(orderId);
        if (!_orders.Remove(orderId, out var purchase) || purchase.IsOver)
            return false;
        purchase.End(null);
        return true;
    }

    /// <summary>News without an order mean the last purchase; the goods have been shown.</summary>
    private void OnBroadcastPurchaseDeliveryHandle(object? isFromPayment)
    {
        if (isFromPayment is true && _orders.Count > 0)
            OnDeliveryHandler(_orders.GetAt(_orders.Count - 1).Key, new RewardData());
    }

    /// <summary>Asks for the goods of an order whose delivery nobody has told yet. After a failure they may still come.</summary>
    public IEnumerator RequestDlivery(PayType payType, string orderId)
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
                isAnswered = true;
                NotePayment(orderId, code);
                // When the first answer was lost, the second one tells the goods again.
                if (code == 0 || i > 0 && code == AlreadyDelivered)
                    goods = rsp;
            });
        if (goods == null)
        {
            _orders.GetValueOrDefault(orderId)?.End(null);
            LookAgain();
        }
        else if (IsNews(orderId))
            OnDeliveryHandler(orderId, ParseRewards(goods.Reward));
    }

    private void NotePayment(string orderId, int code)
    {
        if (_orders.TryGetValue(orderId, out var purchase))
            purchase.IsAbandoned = code == NotPaid;
    }

    private void OnUnFinishOrderHandle(object? report)
    {
        if (JsonUtils.Parse(report as string ?? "") is JObject orders)
            StartRoutine(_unfinishedTurn.Take(() => RequestDlivery(orders)));
    }

    private readonly Turn _unfinishedTurn = new();

    /// <summary>Whoever has paid does not wait for the next login.</summary>
    private static void LookAgain() => Utils.DelayCall(static () =>
    {
        if (Global.GameStatus == GameStatus.Playing)
            NativeInterface.CheckOrder();
    }, BetweenLooks);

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
            if (rsp == null || OwnQuestions.IsTrouble(code))
            {
                LookAgain();
                yield break;
            }
            NotePayment(request.OrderId, code);
            if (code is 0 or AlreadyDelivered or NoSuchOrder)
                order["isFinish"] = true;
            // Goods that were given while nobody looked are told with the refusal, if no others came since.
            bool isDelivered = code is 0 or AlreadyDelivered;
            if (isDelivered && IsNews(request.OrderId))
                OnDeliveryHandler(request.OrderId, ParseRewards(rsp.Reward));
            else if (code == NoSuchOrder && Cancel(request.OrderId))
                TopTip.Show(Language.GetText("PayResultPanel.PayFailedDesc"), 2);
        }
        NativeInterface.CompleteOrder(report.ToString(Formatting.None), true);
    }
}
