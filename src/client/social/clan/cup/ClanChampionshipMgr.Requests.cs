/*
 * Sends the championship's requests and applies the replies that change the manager's state. The
 * lookups of tabs, history and ranks hand the reply straight to the callback.
 * RequestActivityInfoReq also renews data, status and red dot, which the popup, the periodic
 * update and the score show build on. The two claims go through a Turn each, show the rewards and
 * record them as taken.
 */
using System.Collections;

namespace Snoutkin.Client;

// What the championship asks the server.
public sealed partial class ClanChampionshipMgr
{
    private readonly Turn _rankClaim = new(), _stageClaim = new();

    public IEnumerator RequestTabInfo(long clanId, Action<FamilyCompTapInfoRsp?> callback) =>
        GameSocket.Ask(CMD.FamilyCompTapInfoReq, new FamilyCompTapInfoReq { FamilyID = clanId }, callback);

    public IEnumerator RequestHistoryReq(Action<FamilyCompHistoryRsp?> callback) => GameSocket.Ask(CMD.FamilyCompHistoryReq, new FamilyCompHistoryReq(), callback);

    public IEnumerator RequestClanMemberRankReq(long sId, long clanId, Action<FamilyCompMemberRankRsp?> callback) =>
        GameSocket.Ask(CMD.FamilyCompMemberRankReq, new FamilyCompMemberRankReq { SID = sId, FamilyID = clanId }, callback);

    public IEnumerator RequestClanRankReq(long sId, long clanId, Action<FamilyCompFamilyRankRsp?> callback) =>
        GameSocket.Ask(CMD.FamilyCompFamilyRankReq, new FamilyCompFamilyRankReq { SID = sId, FamilyID = clanId }, callback);

    public IEnumerator RequestActivityInfoReq(long sId, Action<FamilyCompActivityInfoRsp?>? callback) =>
        GameSocket.Ask<FamilyCompActivityInfoRsp>(CMD.FamilyCompActivityInfoReq, new FamilyCompActivityInfoReq { SID = sId, FamilyID = Global.UserData.FamilyId }, reply =>
        {
            if (reply != null)
            {
                // The order matters: the status is worked out from the parsed data, and the dot
                // from both. The callback comes last and so sees the new state.
                data.Parse(reply);
                CheckClanChampionshipStatus();
                UpdateIconReadDotStatus();
            }
            callback?.Invoke(reply);
        });

    public IEnumerator RequestStageRewardReq(long sId, int stage, Action<bool>? callback) => _stageClaim.Take(() =>
        GameSocket.Ask<FamilyCompStageRewardRsp>(CMD.FamilyCompStageRewardReq,
            new FamilyCompStageRewardReq { SID = sId, Stage = stage, FamilyID = Global.UserData.FamilyId }, rsp =>
            {
                if (rsp != null)
                {
                    new RewardDisplayInfo(rsp.Rewards).Display();
                    // Stages count from 1, so stage 3 is found at index 2. Stage 0 falls to index
                    // 0 as well, and a number past the end marks nothing.
                    if (data.Stages.ElementAtOrDefault(Math.Max(stage - 1, 0)) is { } taken)
                        taken.Status = true;
                }
                callback?.Invoke(rsp != null);
                if (rsp == null)
                    return;
                EventCenter.Invoke(EventNames.ClanChamiponshipGotRewardBox);
                UpdateIconReadDotStatus();
            }));

    /// <summary>Who comes during a claim hears of its end; it is paid once.</summary>
    /// <param name="callback">When the claim has ended, whichever way.</param>
    public IEnumerator RequestRankRewardReq(long sId, long clanId, Action? callback)
    {
        // HasReward is read when the turn runs this function, not when the caller asks. Once the
        // reward is paid the function gives null and no request goes out, but the callback still
        // follows.
        yield return _rankClaim.Take(() => data.HasReward ? null : GameSocket.Ask<FamilyCompFamilyRankRewardRsp>(CMD.FamilyCompFamilyRankRewardReq,
            new FamilyCompFamilyRankRewardReq { SID = sId, FamilyID = clanId }, TakeRankReward));
        callback?.Invoke();
    }

    private void TakeRankReward(FamilyCompFamilyRankRewardRsp? rsp)
    {
        if (rsp == null)
            return;
        // HasReward means that the reward has been taken, so HasRankReward is false from here on.
        // The status is set while actData is still the finished match, whose end time the setter
        // clears; only then may another match be chosen, and the dot is set on that one.
        data.HasReward = true;
        Status = ClanChampionshipStatus.NotOpen;
        GetClanChampionshipActivityData();
        new RewardDisplayInfo(rsp.Rewards).Display();
        UpdateIconReadDotStatus();
    }
}
