using System.Collections;

namespace Snoutkin.Client;

// What the wheel-score event asks the server, and its tables.
public sealed partial class NewWheelEventMgr
{
    public IEnumerator RequestConfig()
    {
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
        if (_rankRewardConfigList.Count == 0 && _wheelEventRankConfigAry is { } table)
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
        yield return GameSocket.SendProto((int)CMD.WheelScoreInfoReq, new WheelScoreInfoReq(), (_, message) => rsp = message as WheelScoreInfoRsp);
        if (!IsSuccess(rsp, rsp?.Head))
            yield break;
        (newWheelEventData ??= new NewWheelEventData()).Parse(rsp!);
        ReplaceWheelItems();
        if (IsValid())
            _endWatch ??= StartRoutine(WatchEnd());
        callback?.Invoke();
    }

    /// <summary>Claims every full level.</summary>
    public IEnumerator GetWheelScoreReward(Action<WheelScoreRewardRsp?>? callback)
    {
        WheelScoreRewardRsp? rsp = null;
        yield return GameSocket.SendProto((int)CMD.WheelScoreRewardReq, new WheelScoreRewardReq(), (_, message) => rsp = message as WheelScoreRewardRsp);
        if (IsSuccess(rsp, rsp?.Head) && rsp!.Levels.Count > 0)
            WheelEventPassStageMgr.Instance.OnWheelEventPassStage(rsp.Levels.Count);
        callback?.Invoke(rsp);
    }

    public IEnumerator GetWheelScoreRank(Action<WheelScoreRankRsp?>? callback)
    {
        WheelScoreRankRsp? rsp = null;
        yield return GameSocket.SendProto((int)CMD.WheelScoreRankReq, new WheelScoreRankReq(), (_, message) => rsp = message as WheelScoreRankRsp);
        IsSuccess(rsp, rsp?.Head);
        callback?.Invoke(rsp);
    }

    /// <summary>The socket itself tells the player when no answer comes.</summary>
    private static bool IsSuccess<T>(T? rsp, RspHead? head)
    {
        if (rsp == null)
            Debug.Log($"pb3.{typeof(T).Name} is null");
        else if (head is { Code: not 0 })
            NetworkUtils.ResultErrHandle(head.Code);
        return rsp != null && head is null or { Code: 0 };
    }
}
