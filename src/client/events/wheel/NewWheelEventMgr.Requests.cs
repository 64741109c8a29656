/*
 * Loads the event's two config tables and sends its three server requests. GetNewWheelEventInfo
 * chains the tables and the progress, so the callback finds both steps finished. Answers go into
 * newWheelEventData before anybody is told, which lets callbacks read the new state.
 */
using System.Collections;

namespace Snoutkin.Client;

// What the wheel-score event asks the server, and its tables.
public sealed partial class NewWheelEventMgr
{
    public IEnumerator RequestConfig()
    {
        // A table of another type becomes null through the cast, which readers treat as having no
        // rows.
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinWheelEventScoreConfigAry>(ConfigKeys.SnoutkinWheelEventScoreConfig,
            table => WheelEventScoreConfigAry = table as SnoutkinWheelEventScoreConfigAry);
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinWheelScoreRankRewardConfigAry>(ConfigKeys.SnoutkinWheelScoreRankRewardConfig, table =>
        {
            _wheelEventRankConfigAry = table as SnoutkinWheelScoreRankRewardConfigAry;
            GetRankRewardList();
        });
    }

    public List<NewWheelEventRankRewardData> GetRankRewardList()
    {
        // The same list is returned on each call, so a caller that still holds it sees it emptied
        // and refilled. The reward items are built anew from the table before they are converted.
        _rankRewardConfigList.Clear();
        if (_wheelEventRankConfigAry is { } table)
            _rankRewardConfigList.AddRange(table.Ary.Select(static row =>
            {
                var rewards = new RewardData(row.Rewards).GetRewardItemList();
                rewards.ForEach(static reward => reward.ConversionCoefficient());
                return new NewWheelEventRankRewardData(row.Rank, rewards);
            }));
        return _rankRewardConfigList;
    }

    public IEnumerator GetNewWheelEventInfo(Action? callback)
    {
        yield return RequestConfig();
        yield return GetWheelScoreInfo(callback);
    }

    public IEnumerator GetWheelScoreInfo(Action? callback)
    {
        WheelScoreInfoRsp? rsp = null;
        yield return GameSocket.Ask<WheelScoreInfoRsp>(CMD.WheelScoreInfoReq, new WheelScoreInfoReq(), answer => rsp = answer);
        // Without an answer the old data stays and the callback is not called.
        if (rsp == null)
            yield break;
        (newWheelEventData ??= new NewWheelEventData()).Parse(rsp);
        // Has to come after Parse, because the replaced slots are worked out from the new Grids.
        ReplaceWheelItems();
        // The field holds the running watch, so repeated answers do not start a second one;
        // WatchEnd empties it.
        if (IsValid())
            _endWatch ??= StartRoutine(WatchEnd());
        callback?.Invoke();
    }

    /// <summary>Claims every full level.</summary>
    public IEnumerator GetWheelScoreReward(Action<WheelScoreRewardRsp?> callback) =>
        GameSocket.Ask<WheelScoreRewardRsp>(CMD.WheelScoreRewardReq, new WheelScoreRewardReq(), rsp =>
        {
            // The server's total is taken before the banner and the callback, so both run with the
            // new score in place.
            if (rsp != null)
                newWheelEventData?.TakeScore(rsp.Score);
            if (rsp is { Levels.Count: > 0 })
                WheelEventPassStageMgr.Instance.OnWheelEventPassStage(rsp.Levels.Count);
            callback(rsp);
        });

    public IEnumerator GetWheelScoreRank(Action<WheelScoreRankRsp?> callback) =>
        GameSocket.Ask(CMD.WheelScoreRankReq, new WheelScoreRankReq(), callback);
}
