using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What the server is asked. It knows the cards. Failures stay quiet: the player can try again at once.
public sealed partial class BetCardMgr
{
    private bool _requestExitReward;

    public static RewardItemData GetRewardItemData(JToken? json)
    {
        long num = JsonUtils.GetLong(json, "Num");
        return new RewardItemData(JsonUtils.GetString(json, "Key"), num, num, JsonUtils.GetInt(json, "Param"));
    }

    /// <param name="isInit">A game that was interrupted puts a red dot on the entrance.</param>
    public IEnumerator RequestInfo(Action<bool>? callback, bool isInit) => HTTP.AskData(URLs.GuessGetInfo, [], data =>
    {
        if (data != null)
        {
            _betCardData.UpdateWithJsonData(data);
            if (isInit && _betCardData.CurStatus is BetCardStatus.WaitRevive or BetCardStatus.ReviveSuccess)
                _entranceData?.SetNoticeStatus(true);
            EventCenter.Invoke(EventNames.BetCardInfoUpdate);
        }
        callback?.Invoke(data != null);
    }, isTold: false);

    /// <param name="callback">Gets the code, what the level's cards hold (nothing: the joker), which of it was won, and whether that is the best.</param>
    public IEnumerator RequestFlipCard(int cardPos, Action<int, JArray?, int, bool>? callback) =>
        HTTP.AskData(URLs.GuessOpenCard, new WebForm { { "pos", cardPos } }, (ret, data) =>
        {
            if (data == null)
            {
                callback?.Invoke(ret == 0 ? int.MinValue : ret, null, 0, false);
                return;
            }
            _betCardData.ActionReport((BetCardStatus)JsonUtils.GetInt(data, "status"));
            _betCardData.UpdateWithJsonData(data);
            var loot = JsonUtils.GetJson(data, "lootRewards") as JArray;
            int won = JsonUtils.GetInt(data, "winRewardIdx");
            if (loot is { Count: > 0 } && (won < 0 || won >= loot.Count))
                callback?.Invoke(int.MinValue, null, 0, false);
            else
                callback?.Invoke(0, loot, won, loot is { Count: > 0 } && won == 0);
        }, isTold: false);

    /// <summary>Ends the game and shows what it has brought.</summary>
    /// <param name="callback">When everything has been shown.</param>
    /// <param name="reqFinishCallback">When the server has answered.</param>
    public void ExitGame(Action? callback, Action? reqFinishCallback)
    {
        if (!_requestExitReward)
            StartRoutine(RequestExitReward(Show));

        void Show(RewardDisplayInfo? rewards)
        {
            reqFinishCallback?.Invoke();
            if (rewards == null)
                Complete();
            else
                rewards.SetCompleteCallback(Complete).Display();
        }

        void Complete()
        {
            callback?.Invoke();
            if (UIManager.Instance.IsWinOpened(WinID.UIBetCardReadyGoPanel))
                UIManager.Instance.CloseWin(WinID.UIBetCardReadyGoPanel);
            StartRoutine(RequestInfo(null, false));
        }
    }

    private IEnumerator RequestExitReward(Action<RewardDisplayInfo?> callback)
    {
        _requestExitReward = true;
        return HTTP.AskData(URLs.GuessExitGame, [], data =>
        {
            _requestExitReward = false;
            RewardDisplayInfo? rewards = null;
            if (data != null)
            {
                if (JsonUtils.GetJson(data, "reward") is JObject won)
                    rewards = new RewardDisplayInfo(won);
                _betCardData.UpdateWithJsonData(data);
            }
            callback(rewards);
        }, isTold: false);
    }

    public void Revive(BetCardReviveType reviveType, Action<bool>? callback)
    {
        if (reviveType == BetCardReviveType.ReviveByAd)
            ReviveByAd(callback);
        else
            StartRoutine(ReviveByDiamond(callback));
    }

    private IEnumerator ReviveByDiamond(Action<bool>? callback)
    {
        const int Pid = 100;
        Debug.Log("ReviveByDiamond");
        bool isDone = false;
        yield return HTTP.Ask(URLs.GuessRevive, new WebForm { { "pid", Pid } }, reply =>
        {
            isDone = reply != null;
            if (!isDone)
                return;
            _betCardData.ActionReport(BetCardStatus.ReviveSuccess);
            var diamonds = Global.UserData.Diamond;
            diamonds.realValue = JsonUtils.GetLong(JsonUtils.GetJson(reply, "data"), "tmoney", diamonds.realValue);
            _betCardData.CurStatus = BetCardStatus.ReviveSuccess;
        });
        yield return EndRevival(isDone, callback);
    }

    /// <summary>The server revives the game itself when it hears of the film.</summary>
    private void ReviveByAd(Action<bool>? callback) =>
        SceneSubsidyMgr.Instance.Trigger(SceneSubsidyNames.GuessRevive, (_, isSucc, _) => StartRoutine(EndRevival(isSucc, callback)));

    /// <summary>Without an answer the joker may have been paid all the same.</summary>
    private IEnumerator EndRevival(bool isDone, Action<bool>? callback)
    {
        if (!isDone)
            yield return RequestInfo(_ => isDone = _betCardData.CurStatus == BetCardStatus.ReviveSuccess, false);
        TopTip.Show(Language.GetText(isDone ? "BetCard.Revival.Success" : "BetCard.Revival.Fail"), 2);
        callback?.Invoke(isDone);
    }
}
