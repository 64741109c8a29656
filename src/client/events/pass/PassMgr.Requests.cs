using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// What the server is asked, and the shop.
public sealed partial class PassMgr
{
    private static readonly List<string> s_purchaseReport = ["4", "13", "0"];

    private bool _isGetInfo;

    /// <param name="callback">Only after a success.</param>
    /// <param name="isAuto">The answer decides whether the gold track is offered; the server counts that.</param>
    public IEnumerator RequestPassInfo(Action<bool>? callback, bool isAuto)
    {
        if (_isGetInfo)
            yield break;
        PassInfoRsp? rsp = null;
        _isGetInfo = true;
        try
        {
            yield return GameSocket.Ask<PassInfoRsp>(CMD.GamePassInfoReq, new PassInfoReq { IsLogin = isAuto }, answer => rsp = answer);
        }
        finally
        {
            _isGetInfo = false;
        }
        if (rsp == null)
            yield break;
        Data.ParseData(rsp);
        callback?.Invoke(true);
        yield return GetBuyPassShopItem();
    }

    public IEnumerator GetBuyPassShopItem() => PurchaseMgr.Instance.GetProductItem(ProductItemType.PassMedal, product => CurProductItemData = product);

    public IEnumerator GetPassReward(List<PassRewardInfo> infos, Action<RewardData>? callback)
    {
        PassRewardRsp? rsp = null;
        yield return GameSocket.Ask<PassRewardRsp>(CMD.GamePassRewardReq, new PassRewardReq { Infos = { infos } }, answer => rsp = answer);
        if (rsp == null)
            yield break;
        foreach (var info in infos)
            if (Data.LevelData.Find(row => row.ID == info.ID) is { } level)
                (level.GotFreeReward, level.GotPassReward) = (level.GotFreeReward || info.FreeReward, level.GotPassReward || info.PayReward);
        var rewards = new RewardData([.. rsp.Rewards.Select(static reward => new RewardItemData(reward))]);
        foreach (var info in infos)
            EventCenter.Invoke(EventNames.PassGotReward, new GetPassRewardParams(info.ID, info.PayReward, info.FreeReward));
        callback?.Invoke(rewards);
        ActData?.RefreshNoticeStatus();
    }

    /// <summary>Levels for diamonds.</summary>
    public IEnumerator QuickBuyPass(int count, long diamond, string pid, Action<bool>? callback)
    {
        PassQuickBuyRsp? rsp = null;
        yield return GameSocket.Ask<PassQuickBuyRsp>(CMD.GamePassQuickBuyReq, new PassQuickBuyReq { Count = count, Diamond = diamond, PID = pid }, answer => rsp = answer, isTold: false);
        if (rsp == null)
        {
            TopTip.Show(Language.GetText("UIPass.BuyBoostFail"), 2);
            callback?.Invoke(false);
            yield break;
        }
        TopTip.Show(Language.GetText("UIPass.BuyBoostSucc"), 2);
        long before = Data.TotalExp;
        ActData?.SetNoticeStatus(true);
        Global.UserData.Diamond.Value = rsp.Diamond;
        Data.UpdateLevelAndExp(rsp);
        EventCenter.Invoke(EventNames.PassBuyPassBoost, (int)(Data.TotalExp - before));
        callback?.Invoke(true);
    }

    /// <param name="callback">The gold track is the player's now, or was already.</param>
    public void OnBuyPassMedalHandle(Action? callback)
    {
        StartRoutine(Buy());

        IEnumerator Buy()
        {
            yield return GetBuyPassShopItem();
            var product = CurProductItemData;
            yield return RequestPassInfo(_ => Pay(product, callback), false);
        }
    }

    private void Pay(ProductItemData? product, Action? callback)
    {
        if (Data.PassUnlock)
        {
            callback?.Invoke();
            return;
        }
        if (product == null)
            return;
        string price = product.Price.ToString(CultureInfo.InvariantCulture);
        PayChannelReport(product, "17", price, PurchaseMgr.Instance.PayChannel);
        MakePassPurchase(product, () =>
        {
            PayChannelReport(product, "22", price, PurchaseMgr.Instance.PayChannel);
            callback?.Invoke();
        });
    }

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
