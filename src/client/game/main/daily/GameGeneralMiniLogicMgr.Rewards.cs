using System.Collections;

namespace Snoutkin.Client;

// The rewards of the start-of-day checks, and those for codes. Who asked hears the end of each exactly once.
public sealed partial class GameGeneralMiniLogicMgr
{
    private const int VipEnergy = 30, VipPicFrame = 4;

    /// <param name="itype">1 for coming every day, 2 for coming back after a long time.</param>
    public IEnumerator RequestDiligentReward(int itype, string url, Action? callback)
    {
        var operation = HTTP.SendRequest(url, null, false, RequestSeconds);
        yield return operation;
        var reply = operation.GetJsonData();
        if (JsonUtils.GetRequestRet(reply) != 0)
        {
            callback?.Invoke();
            yield break;
        }
        var data = JsonUtils.GetJson(reply, "data");
        Debug.Log("RequestDiligentReward", data);
        new RewardDisplayInfo(data) { titleStr = Language.GetText(itype == 1 ? "Reward.Title.Diligent" : "Reward.Title.BackUser", true) }
            .SetCompleteCallback(callback).Display();
        if (JsonUtils.GetJson(reply, "orbelle") is { } island)
        {
            Player.IslandData.RefreshWithJsonData(island);
            yield return IslandMgr.Instance.CreateNewIsland();
        }
    }

    public IEnumerator RequestVipReward(Action? callback)
    {
        var operation = HTTP.SendRequest("props/reward", null, true, RequestSeconds);
        yield return operation;
        var reply = operation.GetJsonData();
        var energy = Player.Energy;
        long total = JsonUtils.GetLong(JsonUtils.GetJson(reply, "data"), "tili", -1);
        if (JsonUtils.GetRequestRet(reply) == 0)
            Player.HasVipReward = false;
        // An answer without the new amount must not take the player's energy away.
        if (JsonUtils.GetRequestRet(reply) != 0 || total < 0)
        {
            callback?.Invoke();
            yield break;
        }
        energy.realValue = total;
        var display = ShowEnergy(total - energy.ValueOnShow).SetCompleteCallback(() =>
        {
            callback?.Invoke();
            energy.ResumeValue();
        });
        long days = (Player.Vip.DetailObject as PropertyDetail_Vip)?.RemainDay ?? 0;
        yield return UIManager.Instance.OpenWin(WinID.SingleRewardPopup, null, new SingleRewardParams
        {
            rewardDisplayInfo = display,
            title = Language.GetText("Vip.Reward.Title", true),
            desc = StringUtils.FormatLanguage("Vip.Reward.RemainDays", days),
        });
        if (UIManager.Instance.GetWinInstance(WinID.SingleRewardPopup) == null)
            display.Finish();
    }

    private static RewardDisplayInfo ShowEnergy(long count) =>
        new() { RewardData = new RewardData(new RewardItemData(PropertyNames.Energy, count, count)) };

    /// <param name="num">How many memberships were bought.</param>
    public void OnVipPurchaseSucc(int num)
    {
        ShowEnergy(num * VipEnergy).SetCompleteCallback(() =>
        {
            Recount.Amounts();
            if (Player.IsVip)
                return;
            (Player.IsVip, Player.HasVipReward, Player.PicFrameId) = (true, true, VipPicFrame);
            StartRoutine(RequestVipReward(null));
        }).Display();
    }

    public IEnumerator GetBindReward()
    {
        Debug.Log(logTag + " GetBindReward");
        yield return Yielders.GetWaitForSeconds(1);
        GameClaimBindRewardRsp? rsp = null;
        yield return GameSocket.SendProto((int)CMD.GameClaimBindRewardReq, new GameClaimBindRewardReq(), (_, message) => rsp = message as GameClaimBindRewardRsp);
        if (rsp?.Head?.Code != 0)
            yield break;
        var items = rsp.Rewards.Select(static reward => new RewardItemData(reward)).ToList();
        new RewardDisplayInfo(new RewardData(items)) { IsForcePlyBoxAnimat = true, isFbReward = true }.Display();
    }

    public IEnumerator GiftCodeExchange(string gitCode, Action<bool>? callback)
    {
        var form = new WebForm { { "code", gitCode }, { "time", Utils.ConvertUTCDateTimeInt(Clock.UtcNow) } };
        var operation = HTTP.SendRequest("code/rewardV4", form, false, RequestSeconds);
        yield return operation;
        var reply = operation.GetJsonData();
        int ret = JsonUtils.GetRequestRet(reply);
        if (ret == 0)
        {
            new RewardDisplayInfo(JsonUtils.GetJson(reply, "reward")).SetCompleteCallback(() => callback?.Invoke(true)).Display();
            yield break;
        }
        TopTip.Show(Language.GetText("Settings.SettingGiftCode." + ret switch
        {
            -1 or -2 or -3 => "CodeInvalid",
            -4 => "ExchangeLimit",
            1 => "CodeUsed",
            _ => "ExchangeFail",
        }, true));
        callback?.Invoke(false);
    }
}
