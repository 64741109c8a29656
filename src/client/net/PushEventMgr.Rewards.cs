/*
 * Shows bought goods, rewards and other players' wins that the server announces. Each handler
 * reads its own JSON layout, mostly through ReadRewards, and passes the result to a reward
 * display, a purchase panel or the system messages. Party and scratch card news carry their list
 * as JSON text inside "content", which ReadContent unpacks.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Deliveries, and what players won.
public sealed partial class PushEventMgr
{
    private static RewardData ReadRewards(JToken[] rewards) => new(rewards.Select(static r => new RewardItemData(r)).ToList());

    internal static void OnBroadDelivery(JObject json)
    {
        if (Debug.enabled)
            Debug.Log("OnBroadDelivery jsonStr: " + JsonLog.Describe(json));
        string order = JsonUtils.GetString(json, "OrderID");
        // An order that IsNews turns down ends here, before any panel or goods. Deliveries without
        // an order number skip this check.
        if (order.Length > 0 && !PurchaseMgr.Instance.IsNews(order))
            return;
        var goods = ReadRewards(JsonUtils.GetArray(json, "Rewards"));
        // With a regional service ShowDelivery is handed to the result panel as a callback;
        // otherwise it runs at once.
        if (CheckLocalPay(PurchaseMgr.Instance.CurService))
            PayResultPanel.Show(new PayResultData(true, Language.GetText("PayResultPanel.PaySuccessDesc"), ShowDelivery, true));
        else
            ShowDelivery(true);

        // The flag matters only without an order number, where it goes out with the event.
        void ShowDelivery(bool isHandled)
        {
            // A server that names the order means its buyer, all others the last one.
            if (order.Length > 0)
            {
                PurchaseMgr.Instance.OnDeliveryHandler(order, goods);
                return;
            }
            Purchase.Show(goods);
            EventCenter.Invoke(EventNames.BroadcastPurchaseDelivery, isHandled);
        }
    }

    /// <summary>Regional channels show a result of their own.</summary>
    private static bool CheckLocalPay(IPurchaseService? service) =>
        service is MolPurchaseService or TrueWalletPurchaseService or CodaPurchaseService;

    /// <summary>It names no totals.</summary>
    internal static void OnPublicRewards(JObject json)
    {
        // With no total in the message, the increase stands in for both numbers of the item.
        // Recount.Amounts, set below as the completion callback, sees to the real amounts.
        var rewards = JsonUtils.GetArray(json, "reward").Select(static r =>
        {
            int num = JsonUtils.GetInt(r, "Incr");
            return new RewardItemData(PropertyNames.GetPropertyName((PropertyType)JsonUtils.GetInt(r, "PropID")), num, num);
        });
        object[] names = [.. JsonUtils.GetArray(json, "params").Select(JsonUtils.ToString)];
        new RewardDisplayInfo(new RewardData(rewards.ToList()))
        {
            // The reward type picks the text: type 2 reads "SocialSystem.Reward.Tip2", with the
            // params filled in as its arguments.
            titleStr = StringUtils.FormatLanguage("SocialSystem.Reward.Tip" + JsonUtils.GetInt(json, "rewardType"), names),
            IsForcePlyBoxAnimat = true,
        }.SetCompleteCallback(Recount.Amounts).Display();
    }

    internal static void OnBuildScoreMsgHandle(JObject json)
    {
        // Rewards of several levels are merged, so that one display shows them together.
        var total = new RewardData();
        foreach (var level in JsonUtils.GetArray(json, "levelRewards"))
            total.Merge(ReadRewards(JsonUtils.GetArray(level, "Reward")));
        new RewardDisplayInfo(total).Display();
        // The rewards above are shown in any case, but level and score are written only while the
        // activity has time left and its id matches. News of another round must not overwrite the
        // current score.
        if (ActivityCenterMgr.Instance.GetActivityData("buildingScore") is not { LeftSecond: > 0 } activity || activity.UniqueID != JsonUtils.GetString(json, "uniqueId"))
            return;
        if (BuildMadnessMgr.Instance.buildMadnessData is { } score)
            (score.awardLevel, score.score) = (JsonUtils.GetLong(json, "awardLevel"), JsonUtils.GetLong(json, "score"));
    }

    /// <summary>
    /// The field is a string that itself holds a JSON array, hence the second parse.
    /// </summary>
    private static JToken[] ReadContent(JObject json) => JsonUtils.ToArray(JsonUtils.Parse(JsonUtils.GetString(json, "content")));

    internal static void OnSnoutkinPartyFinalRewardMsgHandle(JObject json)
    {
        var lines = Array.ConvertAll(ReadContent(json), DescribePartyWin);
        // Every line but the last is inserted and the last is shown: of three wins, the first two
        // go to InsertSystemMessage and the third to Show. An empty list shows nothing.
        for (int i = 0; i < lines.Length; i++)
            if (i < lines.Length - 1)
                SystemMsg.InsertSystemMessage(lines[i], SystemMsgType.Common, 0);
            else
                SystemMsg.Show(lines[i], SystemMsgType.Common, 0);
    }

    private static string DescribePartyWin(JToken win) => SnoutkinPartyTopMessage.Describe(JsonUtils.GetString(win, "Name"), JsonUtils.GetInt(win, "Priority"),
        JsonUtils.GetBool(win, "IsFinal"), ReadRewards(JsonUtils.GetArray(win, "Rewards")).GetRewardItemList());

    internal static void OnScratchCardMsgHandle(JObject json)
    {
        foreach (var win in ReadContent(json).Select(static w => new ScratchCardBroadcast(w)))
        {
            SystemMsg.Show(StringUtils.FormatLanguage("ScratchCard.Broadcast.WorldContent", win.Name, win.PatterId), SystemMsgType.Common, 0);
            // The message appears for every win, but the event is raised only for those of other
            // players.
            if (win.Uid != Global.UserData.Uid)
                EventCenter.Invoke(EventNames.ScratchCardBroadcast, win);
        }
    }
}
