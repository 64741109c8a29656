/*
 * Asks the server for presents and shows what it grants through RewardDisplayInfo. The start
 * checks pass their task's Complete as the callback, so a path that ends without calling it would
 * leave that task open; where nothing can be shown, the callback is called directly.
 * OnVipPurchaseSucc raises the flag that RequestVipReward lowers again once a reply is there.
 * GiftCodeExchange remembers a code between calls, to word the answer to a second try.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// The rewards of the start-of-day checks, and those for codes. Who asked hears the end of each exactly once.
public sealed partial class GameGeneralMiniLogicMgr
{
    /// <summary>
    /// VipEnergy counts for each membership bought, so two of them show 60.
    /// </summary>
    private const int VipEnergy = 30, VipPicFrame = 4;

    /// <param name="itype">1 for coming every day, 2 for coming back after a long time.</param>
    public IEnumerator RequestDiligentReward(int itype, string url, Action? callback)
    {
        JToken? reply = null;
        yield return HTTP.Ask(url, null, answer => reply = answer, isTold: false);
        // With no reply there is no display to carry the callback, so it has to be called here.
        if (reply == null)
        {
            callback?.Invoke();
            yield break;
        }
        var data = JsonUtils.GetJson(reply, "data");
        Debug.Log("RequestDiligentReward", data);
        // Only the title depends on itype: 1 gives the diligent one, any other number the one for
        // coming back.
        new RewardDisplayInfo(data) { titleStr = Language.GetText(itype == 1 ? "Reward.Title.Diligent" : "Reward.Title.BackUser", true) }
            .SetCompleteCallback(callback).Display();
        // This part of the reply is optional. The player's island record takes in the new data
        // before the island is built. Display is not waited for, so the reward may still be on the
        // screen meanwhile.
        if (JsonUtils.GetJson(reply, "orbelle") is { } island)
        {
            Player.IslandData.RefreshWithJsonData(island);
            yield return IslandMgr.Instance.CreateNewIsland();
        }
    }

    public IEnumerator RequestVipReward(Action? callback)
    {
        JToken? reply = null;
        yield return HTTP.Ask("props/reward", null, answer => reply = answer);
        var energy = Player.Energy;
        // The -1 marks a missing amount, since 0 is a possible total. A reply without "tili" thus
        // lowers the flag below, calls back and leaves the energy alone.
        long total = JsonUtils.GetLong(JsonUtils.GetJson(reply, "data"), "tili", -1);
        // Any reply counts as the reward being fetched, even one without an amount; no reply
        // leaves the flag up for another try.
        if (reply != null)
            Player.HasVipReward = false;
        // An answer without the new amount must not take the player's energy away.
        if (total < 0)
        {
            callback?.Invoke();
            yield break;
        }
        energy.realValue = total;
        // The present is the new total less what the screen still shows: with 50 on show and a
        // total of 80, the window presents 30. ResumeValue comes only when the display has ended.
        var display = ShowEnergy(total - energy.ValueOnShow).SetCompleteCallback(() =>
        {
            callback?.Invoke();
            energy.ResumeValue();
        });
        // Any other kind of detail, or none, counts as 0 days.
        long days = (Player.Vip.DetailObject as PropertyDetail_Vip)?.RemainDay ?? 0;
        yield return UIManager.Instance.OpenWin(WinID.SingleRewardPopup, null, new SingleRewardParams
        {
            rewardDisplayInfo = display,
            title = Language.GetText("Vip.Reward.Title", true),
            desc = StringUtils.FormatLanguage("Vip.Reward.RemainDays", days),
        });
        // If the window did not come up, nothing else would end the display, and the callback
        // above would be left waiting.
        if (UIManager.Instance.GetWinInstance(WinID.SingleRewardPopup) == null)
            display.Finish();
    }

    /// <summary>
    /// Only builds the display. The caller adds the callback and then shows it or hands it to a
    /// window.
    /// </summary>
    private static RewardDisplayInfo ShowEnergy(long count) =>
        new() { RewardData = new RewardData(new RewardItemData(PropertyNames.Energy, count, count)) };

    /// <param name="num">How many memberships were bought.</param>
    public void OnVipPurchaseSucc(int num)
    {
        // The membership is set only after the energy display has ended. Somebody who was a member
        // already gets the recount and nothing more.
        ShowEnergy(num * VipEnergy).SetCompleteCallback(() =>
        {
            Recount.Amounts();
            if (Player.IsVip)
                return;
            (Player.IsVip, Player.HasVipReward, Player.PicFrameId) = (true, true, VipPicFrame);
            // Premium members have a better present of their own.
            if (!Player.IsSVIP)
                StartRoutine(RequestVipReward(null));
        }).Display();
    }

    public IEnumerator GetBindReward()
    {
        Debug.Log(logTag + " GetBindReward");
        yield return Yielders.GetWaitForSeconds(1);
        yield return GameSocket.Ask<GameClaimBindRewardRsp>(CMD.GameClaimBindRewardReq, new GameClaimBindRewardReq(), static rsp =>
        {
            // No answer shows nothing. Nobody has to be told, because OnBindingHandler queues this
            // with QueueStart, which does not wait for the end.
            if (rsp != null)
                new RewardDisplayInfo(new RewardData([.. rsp.Rewards.Select(static reward => new RewardItemData(reward))])) { IsForcePlyBoxAnimat = true, isFbReward = true }.Display();
        }, isTold: false);
    }

    /// <summary>The present of this code may have come without a word.</summary>
    private string _unansweredCode = "";

    /// <summary>
    /// This is no iterator itself, so the form and its time are made at the call, not when the
    /// routine runs.
    /// </summary>
    public IEnumerator GiftCodeExchange(string gitCode, Action<bool>? callback)
    {
        var form = new WebForm { { "code", gitCode }, { "time", Utils.ConvertUTCDateTimeInt(Clock.UtcNow) } };
        return HTTP.Ask("code/rewardV4", form, (ret, reply) =>
        {
            if (ret == 0)
            {
                // Success is reported when the display has ended, a failure at once, after the
                // tip.
                new RewardDisplayInfo(JsonUtils.GetJson(reply, "reward")).SetCompleteCallback(() => callback?.Invoke(true)).Display();
                return;
            }
            // A "used" answer to the code whose last try ended in the unknown error may be that
            // try's own success, so it gets another text than CodeUsed. The other answers add
            // their ending to the prefix: -4 gives "Settings.SettingGiftCode.ExchangeLimit".
            TopTip.Show(Language.GetText(ret == 1 && gitCode == _unansweredCode ? "ERROR.3003" : "Settings.SettingGiftCode." + ret switch
            {
                -1 or -2 or -3 => "CodeInvalid",
                -4 => "ExchangeLimit",
                1 => "CodeUsed",
                _ => "ExchangeFail",
            }, true));
            // Stored after the text is chosen, so each answer is compared with an earlier try and
            // not with itself. Only the latest such code is kept.
            if (ret == HTTP.UnknowErrorCode)
                _unansweredCode = gitCode;
            callback?.Invoke(false);
        }, isTold: false);
    }
}
