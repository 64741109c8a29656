/*
 * Fetches the daily sign-in reward, the ranking of clans and the ranking reward. Each reward has
 * its own flag, which drops a second request while the first is on its way. The sign-in also feeds
 * the clan's activeness and so leads to the level check, and the ranking leaves behind the SID by
 * which the event's score rows are picked.
 */
using System.Collections;

namespace Snoutkin.Client;

// The daily sign-in, and the ranking of the clans.
public sealed partial class ClanMgr
{
    private bool isGetSignReward, _isGetLeaderboardReward;

    public void GetSignReward(Action? callback)
    {
        if (!isGetSignReward)
            StartRoutine(RequestSignReward(callback));
    }

    private IEnumerator RequestSignReward(Action? callback)
    {
        isGetSignReward = true;
        Pb.CommonRewardData? reward = null;
        try
        {
            // A reply without a reward is replaced by an empty one, so that null below can mean
            // just one thing: no successful reply. The sign-in then still counts.
            yield return HTTP.Take<Pb.TribeSignRsp>(Pb.CMD.CMD_TRIBE_SIGN_REQ, new Pb.TribeSignReq(), reply => reward = reply.reward ?? new Pb.CommonRewardData());
        }
        finally
        {
            isGetSignReward = false;
        }
        if (reward == null)
            yield break;
        if (SelfClanData is { } clan)
            clan.isSigned = true;
        UpdateActivenessHandler(reward.reward);
        reward.ToDisplay().SetCompleteCallback(() =>
        {
            // A rise in level is looked for when the reward display has completed, so the two do
            // not compete for the screen. The clan may be gone by then, hence the second null
            // check.
            if (SelfClanData != null)
                CheckLevelUpgrade(SelfClanData);
        }).Display();
        callback?.Invoke();
        // Sent without waiting for the reward display, which is started above but not yielded on.
        MyChatMgr.Instance.SendMessageRoom(MyChatMgr.RoomType.Union, Language.GetText("Clan.Chat.Sign.ChatMsg", true), null, "");
    }

    public void GetClanLeaderboard(int type, Action<ClanLeaderboardData>? callback) =>
        StartRoutine(HTTP.Take<Pb.RankTribeRsp>(Pb.CMD.CMD_RANK_TRIBE_REQ, new Pb.RankTribeReq { type = (Pb.RankTribeType)type, page = 0, pageNum = 100 }, reply =>
        {
            // Stored before the callback, so that a caller asking for the event scores from there
            // gets the rows of this ranking.
            SID = reply.sid;
            callback?.Invoke(new ClanLeaderboardData(reply));
        }));

    public void GetClanLeaderboardReward(int type, Action? callback)
    {
        if (!_isGetLeaderboardReward)
            StartRoutine(RequestClanLeaderboardReward(type, callback));
    }

    private IEnumerator RequestClanLeaderboardReward(int type, Action? callback)
    {
        _isGetLeaderboardReward = true;
        try
        {
            yield return HTTP.Take<Pb.RankRewardRsp>(Pb.CMD.CMD_RANK_REWARD_REQ, new Pb.RankRewardReq { type = (Pb.RankType)type }, reply =>
            {
                reply.reward.ToDisplay().Display();
                callback?.Invoke();
            }, isTold: false, static code =>
            {
                if (code == (int)Pb.RpcError.E_TRIBE_RANK_REWARD_RECEIVED)
                    Tip("Clan.Leaderboard.Reward.Claimed");
                else
                    NetworkUtils.BadNetwork();
            });
        }
        finally
        {
            // Lowered after a refusal too, so that the player can ask again.
            _isGetLeaderboardReward = false;
        }
    }
}
