/*
 * Asks the server for the state of the pass, for rewards and for bought levels, and runs the
 * purchase of the gold track. Answers are written into the shared Data first; callbacks and events
 * follow, so that listeners read the new state. A purchase goes from OnBuyPassMedalHandle through
 * a fresh product and fresh pass info to Pay, which reports it and hands it to MakePassPurchase.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// What the server is asked, and the shop.
public sealed partial class PassMgr
{
    private static readonly List<string> s_purchaseReport = ["4", "13", "0"];

    private readonly Turn _info = new();

    /// <param name="callback">Whether the pass is known.</param>
    /// <param name="isAuto">The answer decides whether the gold track is offered; the server counts that.</param>
    public IEnumerator RequestPassInfo(Action<bool>? callback, bool isAuto)
    {
        bool isHere = false;
        yield return _info.Take(() => GameSocket.Ask<PassInfoRsp>(CMD.GamePassInfoReq, new PassInfoReq { IsLogin = isAuto }, rsp =>
        {
            isHere = rsp != null;
            if (rsp != null)
                Data.ParseData(rsp);
            callback?.Invoke(isHere);
        }));
        // The shop is asked only after a usable answer; without one the callback has already heard
        // false.
        if (isHere)
            yield return GetBuyPassShopItem();
    }

    public IEnumerator GetBuyPassShopItem() => PurchaseMgr.Instance.GetProductItem(ProductItemType.PassMedal, product => CurProductItemData = product);

    public IEnumerator GetPassReward(List<PassRewardInfo> infos, Action<RewardData>? callback) =>
        GameSocket.Ask<PassRewardRsp>(CMD.GamePassRewardReq, new PassRewardReq { Infos = { infos } }, rsp =>
        {
            // Without an answer no flag changes and the callback is not called.
            if (rsp == null)
                return;
            // The flags are joined with "or": an info that asks only for the gold reward has
            // FreeReward false, and that must not undo a free reward taken earlier.
            foreach (var info in infos)
                if (Data.LevelData.Find(row => row.ID == info.ID) is { } level)
                    (level.GotFreeReward, level.GotPassReward) = (level.GotFreeReward || info.FreeReward, level.GotPassReward || info.PayReward);
            var rewards = new RewardData([.. rsp.Rewards.Select(static reward => new RewardItemData(reward))]);
            // Sent in a second loop, when the flags of all asked levels are set.
            foreach (var info in infos)
                EventCenter.Invoke(EventNames.PassGotReward, new GetPassRewardParams(info.ID, info.PayReward, info.FreeReward));
            callback?.Invoke(rewards);
            ActData?.RefreshNoticeStatus();
        });

    /// <summary>Levels for diamonds.</summary>
    public IEnumerator QuickBuyPass(int count, long diamond, string pid, Action<bool>? callback)
    {
        (long before, long level) = (Data.TotalExp, Data.CurrentLevel);
        bool isAnswered = false;
        yield return GameSocket.Ask<PassQuickBuyRsp>(CMD.GamePassQuickBuyReq, new PassQuickBuyReq { Count = count, Diamond = diamond, PID = pid }, rsp =>
        {
            if (rsp == null)
                return;
            isAnswered = true;
            Global.UserData.Diamond.Value = rsp.Diamond;
            Data.UpdateLevelAndExp(rsp);
        }, isTold: false);
        // Without an answer the levels may have been bought all the same: nobody pays for them twice.
        if (!isAnswered)
        {
            yield return PurchaseCount.Take(known => RequestPassInfo(known, false));
            // RequestPassInfo ends in ParseData, which sets LastLevel to the new level. The old
            // one is put back so that the window can show the rise.
            Data.LastLevel = level;
        }
        // Judged by the medals, not by the answer, so a purchase whose answer was lost still
        // counts. From 120 to 180 it is a success, and the event carries 60.
        bool isBought = Data.TotalExp > before;
        TopTip.Show(Language.GetText(isBought ? "UIPass.BuyBoostSucc" : "UIPass.BuyBoostFail"), 2);
        if (isBought)
        {
            ActData?.SetNoticeStatus(true);
            EventCenter.Invoke(EventNames.PassBuyPassBoost, (int)(Data.TotalExp - before));
        }
        callback?.Invoke(isBought);
    }

    /// <param name="callback">The gold track is the player's now, or was already.</param>
    public void OnBuyPassMedalHandle(Action? callback)
    {
        StartRoutine(Buy());

        IEnumerator Buy()
        {
            yield return GetBuyPassShopItem();
            // Kept in a local, so that Pay works with this product whatever a later shop answer
            // puts into the property.
            var product = CurProductItemData;
            // Asked again just before paying, so that PassUnlock is current; if that fails,
            // nothing is bought and the callback stays silent.
            yield return RequestPassInfo(isHere =>
            {
                if (isHere)
                    Pay(product, callback);
            }, false);
        }
    }

    private void Pay(ProductItemData? product, Action? callback)
    {
        // Already the player's: the caller goes on as after a purchase, but nothing is charged.
        if (Data.PassUnlock)
        {
            callback?.Invoke();
            return;
        }
        if (product == null)
            return;
        // The invariant culture keeps the decimal point the same in each player's language.
        string price = product.Price.ToString(CultureInfo.InvariantCulture);
        PayChannelReport(product, "17", price, PurchaseMgr.Instance.PayChannel);
        MakePassPurchase(product, () =>
        {
            PayChannelReport(product, "22", price, PurchaseMgr.Instance.PayChannel);
            callback?.Invoke();
        });
    }

    /// <summary>
    /// A failed purchase ends here without a call to onBought.
    /// </summary>
    internal static void MakePassPurchase(ProductItemData product, Action onBought) =>
        GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.MakePurchase(product, 1, s_purchaseReport, isSucc =>
        {
            if (isSucc)
                onBought();
        }));

    public static void PayChannelReport(ProductItemData item, string actionType, string price, int channel)
    {
        var data = new ReportData_UserAction("6", "10", "6", actionType);
        data.SetProduct(item.ReportProductId, 1, "pass");
        data.SetPurchaseInfo(price, channel);
        ReportHelper.ReportUserAction(data);
    }
}
