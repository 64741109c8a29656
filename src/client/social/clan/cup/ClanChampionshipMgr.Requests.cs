using System.Collections;
using Google.Protobuf;

namespace Snoutkin.Client;

// What the championship asks the server.
public sealed partial class ClanChampionshipMgr
{
    private bool _isRankClaim, _isStageClaim;

    /// <param name="callback">Gets a successful answer, or none: the player has heard of the failure by then.</param>
    private static IEnumerator Request<T>(CMD command, IMessage request, Action<T?> callback) where T : class, IMessage
    {
        T? rsp = null;
        yield return GameSocket.SendProto((int)command, request, (_, message) => rsp = message as T);
        if (rsp == null)
            Debug.Log($"{logTag} {typeof(T).Name} is null");
        var head = rsp?.GetType().GetProperty("Head")?.GetValue(rsp) as RspHead;
        if (head is { Code: not 0 })
            NetworkUtils.ResultErrHandle(head.Code);
        callback(head?.Code == 0 ? rsp : null);
    }

    public IEnumerator RequestTabInfo(long clanId, Action<FamilyCompTapInfoRsp?> callback) =>
        Request(CMD.FamilyCompTapInfoReq, new FamilyCompTapInfoReq { FamilyID = clanId }, callback);

    public IEnumerator RequestHistoryReq(Action<FamilyCompHistoryRsp?> callback) => Request(CMD.FamilyCompHistoryReq, new FamilyCompHistoryReq(), callback);

    public IEnumerator RequestClanMemberRankReq(long sId, long clanId, Action<FamilyCompMemberRankRsp?> callback) =>
        Request(CMD.FamilyCompMemberRankReq, new FamilyCompMemberRankReq { SID = sId, FamilyID = clanId }, callback);

    public IEnumerator RequestClanRankReq(long sId, long clanId, Action<FamilyCompFamilyRankRsp?> callback) =>
        Request(CMD.FamilyCompFamilyRankReq, new FamilyCompFamilyRankReq { SID = sId, FamilyID = clanId }, callback);

    public IEnumerator RequestActivityInfoReq(long sId, Action<FamilyCompActivityInfoRsp?>? callback) =>
        Request<FamilyCompActivityInfoRsp>(CMD.FamilyCompActivityInfoReq, new FamilyCompActivityInfoReq { SID = sId, FamilyID = Global.UserData.FamilyId }, reply =>
        {
            if (reply != null)
            {
                data.Parse(reply);
                CheckClanChampionshipStatus();
                UpdateIconReadDotStatus();
            }
            callback?.Invoke(reply);
        });

    public IEnumerator RequestStageRewardReq(long sId, int stage, Action<bool>? callback)
    {
        yield return Wait.While(() => _isStageClaim);
        _isStageClaim = true;
        FamilyCompStageRewardRsp? rsp = null;
        try
        {
            yield return Request<FamilyCompStageRewardRsp>(CMD.FamilyCompStageRewardReq,
                new FamilyCompStageRewardReq { SID = sId, Stage = stage, FamilyID = Global.UserData.FamilyId }, reply => rsp = reply);
        }
        finally
        {
            _isStageClaim = false;
        }
        if (rsp != null)
        {
            new RewardDisplayInfo(rsp.Rewards).Display();
            if (data.Stages.ElementAtOrDefault(Math.Max(stage - 1, 0)) is { } taken)
                taken.Status = true;
        }
        callback?.Invoke(rsp != null);
        if (rsp == null)
            yield break;
        EventCenter.Invoke(EventNames.ClanChamiponshipGotRewardBox);
        UpdateIconReadDotStatus();
    }

    public IEnumerator RequestRankRewardReq(long sId, long clanId, Action? callback)
    {
        if (_isRankClaim)
            yield break;
        _isRankClaim = true;
        FamilyCompFamilyRankRewardRsp? rsp = null;
        try
        {
            yield return Request<FamilyCompFamilyRankRewardRsp>(CMD.FamilyCompFamilyRankRewardReq, new FamilyCompFamilyRankRewardReq { SID = sId, FamilyID = clanId }, reply => rsp = reply);
        }
        finally
        {
            _isRankClaim = false;
        }
        if (rsp == null)
            yield break;
        data.HasReward = true;
        Status = ClanChampionshipStatus.NotOpen;
        GetClanChampionshipActivityData();
        new RewardDisplayInfo(rsp.Rewards).Display();
        callback?.Invoke();
        UpdateIconReadDotStatus();
    }
}
