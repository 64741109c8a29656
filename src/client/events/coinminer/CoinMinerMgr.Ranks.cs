/*
 * Fetches the two rank lists and the player's own entry. Each request clears its list at once,
 * fills it when the answer comes and passes that same list to the callback, so a later request
 * also empties what an earlier caller kept. CreateSelfRankData and the world ranking attach
 * rewards through WithRewards; friends get none.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// Who has dug deepest.
public sealed partial class CoinMinerMgr
{
    /// <summary>
    /// The player's rank until the server has named one, and after a failed request.
    /// </summary>
    private const int Unranked = 999;

    public List<CoinMinerRankItemData> rankList { get; } = [];
    public List<CoinMinerRankItemData> friendRankList { get; } = [];
    public CoinMinerRankItemData SelfRankData { get; private set; } = new(Unranked, null);

    public IEnumerator GetRankInfo(Action<List<CoinMinerRankItemData>> callback)
    {
        // Runs when the method is called, not when the coroutine starts, as this is no iterator.
        CreateSelfRankData(Unranked, 0);
        rankList.Clear();
        return GameSocket.Ask<GameMiningRankRsp>(CMD.GameMiningRankReq, new GameMiningRankReq(), rsp =>
        {
            if (rsp != null)
            {
                // Cleared again, since the answer to an overlapping request may have filled it
                // meanwhile.
                rankList.Clear();
                foreach (var info in rsp.List)
                    rankList.Add(WithRewards(new CoinMinerRankItemData(rankList.Count + 1, info)));
                CreateSelfRankData(rsp.SelfRank, rsp.SelfRow);
            }
            callback(rankList);
        });
    }

    public IEnumerator GetFriendsRankInfo(Action<List<CoinMinerRankItemData>> callback)
    {
        friendRankList.Clear();
        return GameSocket.Ask<GameMiningRankFriendRsp>(CMD.GameMiningFriendReq, new GameMiningRankFriendReq(), rsp =>
        {
            friendRankList.Clear();
            if (rsp == null)
                friendRankList.Add(GetInviteItem());
            foreach (var info in rsp?.List ?? Enumerable.Empty<RankInfo>())
                friendRankList.Add(new CoinMinerRankItemData(friendRankList.Count + 1, info));
            callback(friendRankList);
        });
    }

    public CoinMinerRankItemData GetInviteItem() => new(CoinMinerRankItemData.Invite, null);

    public void CreateSelfRankData(long rank, long score)
    {
        var self = Global.UserData;
        SelfRankData = WithRewards(new CoinMinerRankItemData((int)rank, new RankInfo
        {
            UID = self.Uid.ToString(CultureInfo.InvariantCulture), Name = self.Name, Score = score,
            FBPic = self.HeadUrl, CurPic = self.HeadDefaultId, PicFrameId = self.PicFrameId,
        }));
    }

    private CoinMinerRankItemData WithRewards(CoinMinerRankItemData item)
    {
        // Without a loaded configuration null is passed on.
        item.ParseReward(rankConfigAry?.Ary);
        return item;
    }
}
