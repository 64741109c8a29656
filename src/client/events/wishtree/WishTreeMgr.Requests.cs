/*
 * Sends the requests of the wish tree and writes the answers into wishTreeData and the two
 * milestone lists, which the tables fill. RequestWishTreeData creates the data and has to come
 * before a wish. A wish or a claim marks the milestones it touches, reports them through
 * TellChange and displays the rewards. RequestEntireWishTimesInfo refreshes the common milestones
 * and announces new winners one by one.
 */
using System.Collections;

namespace Snoutkin.Client;

// What the server is asked about the tree. Each step runs on the manager, so that no window can leave its mark behind.
public sealed partial class WishTreeMgr
{
    /// <summary>
    /// One flag for each kind of request, set before sending and cleared first thing in the answer,
    /// also when that is null, so a failure does not block the next try.
    /// </summary>
    private bool _isGetSelfReward, _getEntrieReward, _isWish;

    public IEnumerator RequestWishTreeData(Action? callback) => GameSocket.Take<WishTreeInfoRsp>(CMD.GameWishTreeInfoReq, new WishTreeInfoReq(), rsp =>
    {
        // Later answers are parsed into the same object, so whoever holds it sees the new state.
        if (wishTreeData == null)
            wishTreeData = new WishTreeData(rsp);
        else
            wishTreeData.Parse(rsp);
        Global.UserData.WishTreeBall.Value = wishTreeData.WishBall;
        // Comes after the parsing and before the callback, so the caller finds data that is
        // already merged.
        MergeData();
        CountCurPage();
        callback?.Invoke();
    });

    /// <param name="btnId">The table's row: a small wish or many at once.</param>
    /// <param name="callback">Gets what the wishes brought, or nothing.</param>
    public void RequestWish(int btnId, Action<RewardData?>? callback)
    {
        if (_isWish)
        {
            // A wish during a running one is not sent; its caller gets null at once, just as after
            // a failure.
            callback?.Invoke(null);
            return;
        }
        _isWish = true;
        StartRoutine(GameSocket.Ask<WishTreeDrawRsp>(CMD.GameWishTreeDrawReq, new WishTreeDrawReq { ButtonID = btnId }, rsp =>
        {
            // Cleared before the callback, which may therefore start the next wish itself.
            _isWish = false;
            callback?.Invoke(rsp == null ? null : TakeWish(rsp));
        }));
    }

    private RewardData TakeWish(WishTreeDrawRsp rsp)
    {
        var rewards = new RewardData(rsp.Rewards);
        new RewardDisplayInfo(rewards) { IsMultipleRewardAnimat = true }.Display();
        wishTreeData!.ParseWishReward(rsp.TotalRewards);
        wishTreeData.PersonWishTimes = rsp.WishTimes;
        // Only milestones newly reached are reported: at 30 wishes, with 10 already reached, the
        // one at 25 is marked and the one at 50 stays open.
        foreach (var stage in selfProgressInfoList.Where(stage => !stage.IsReach && stage.WishTimes <= rsp.WishTimes))
        {
            stage.IsReach = true;
            TellChange(stage.ID, WishTreeTargetType.Self);
        }
        // The count comes from the server rather than from subtracting the price here, and is set
        // before the events, so listeners read the new number.
        Global.UserData.WishTreeBall.Value = wishTreeData.WishBall = rsp.WishBall;
        EventCenter.Invoke(EventNames.CheckWishTreeTargetRewardStatus);
        EventCenter.Invoke(EventNames.UpdateWishTreeSelfProgress);
        return rewards;
    }

    public void RequestGetSelfReward(int id)
    {
        if (_isGetSelfReward)
            return;
        _isGetSelfReward = true;
        StartRoutine(GameSocket.Ask<WishTreePersonRewardRsp>(CMD.GameWishTreePersonRewardReq, new WishTreePersonRewardReq { ID = id }, rsp =>
        {
            _isGetSelfReward = false;
            if (rsp == null)
                return;
            selfProgressInfoList.FindAll(stage => stage.ID == id).ForEach(static stage => stage.Status = true);
            TellChange(id, WishTreeTargetType.Self);
            // The check of the targets waits until the display has completed, unlike after a wish,
            // where it is sent right away.
            new RewardDisplayInfo(rsp.Rewards) { IsForceCollectAnimat = true }
                .SetCompleteCallback(static () => EventCenter.Invoke(EventNames.CheckWishTreeTargetRewardStatus)).Display();
        }));
    }

    public void RequestGetEntireReward(int id)
    {
        if (_getEntrieReward)
            return;
        _getEntrieReward = true;
        StartRoutine(GameSocket.Ask<WishTreeStaffRewardRsp>(CMD.GameWishTreeStaffRewardReq, new WishTreeStaffRewardReq { ID = id }, rsp =>
        {
            _getEntrieReward = false;
            if (rsp == null)
                return;
            // StaffList holds what the server has sent, so the milestone may be missing there;
            // then only the progress list is marked.
            wishTreeData?.StaffList.FindAll(stage => stage.ID == id).ForEach(WriteMeIn);
            entrieProgressInfoList.FindAll(stage => stage.ID == id).ForEach(static stage => stage.Status = true);
            TellChange(id, WishTreeTargetType.Entire);
            new RewardDisplayInfo(rsp.Rewards) { IsForceCollectAnimat = true }.Display();
        }));
    }

    /// <summary>
    /// Turns the entry into one won by this player: with the own UID in it, IsMine becomes true.
    /// Photo gets the address if there is one, else the number of the default picture.
    /// </summary>
    private static void WriteMeIn(StaffWishTimesReward stage)
    {
        var me = Global.UserData;
        stage.Status = true;
        (stage.UID, stage.Player) = (me.Uid.ToString(), me.Name);
        stage.Photo = me.HeadUrl.Length > 0 ? me.HeadUrl : me.HeadDefaultId.ToString();
    }

    /// <summary>Looks what all players together have reached, and tells who has won something since the last look.</summary>
    public IEnumerator RequestEntireWishTimesInfo(Action? callback)
    {
        List<StaffWishTimesReward>? winners = null;
        yield return GameSocket.Ask<WishTreeStaffTimesRsp>(CMD.GameWishTreeStaffTimesReq, new WishTreeStaffTimesReq(), rsp =>
        {
            if (rsp != null && wishTreeData != null)
                winners = TakeEntire(rsp);
        }, isTold: false);
        // No answer, or no wishTreeData yet, ends here without the callback. An answer without new
        // winners passes, skips the loop and still calls it.
        if (winners == null)
            yield break;
        // The winners are a list of their own, so StaffList can be refilled during the pauses
        // without breaking this loop.
        foreach (var winner in winners)
        {
            TellChange(winner.ID, WishTreeTargetType.Entire);
            EventCenter.Invoke(EventNames.UpdateWishTreeEntireProgress);
            EventCenter.Invoke(EventNames.WishTreeEntireRewardBroadcast, winner);
            yield return null;
        }
        callback?.Invoke();
    }

    private List<StaffWishTimesReward> TakeEntire(WishTreeStaffTimesRsp rsp)
    {
        // The IDs are collected first, because ParseStaffReward empties the list. With 1 and 2
        // known and 1, 2 and 3 in the answer, only the entry for 3 is returned.
        var known = wishTreeData!.StaffList.Select(static stage => stage.ID).ToHashSet();
        wishTreeData.StaffWishTimes = rsp.TotalWishTimes;
        wishTreeData.ParseStaffReward(rsp.Result);
        // IsReach can only rise here: a milestone once reached stays so, even if another player is
        // its winner.
        foreach (var winner in wishTreeData.StaffList)
            foreach (var stage in entrieProgressInfoList.FindAll(stage => stage.ID == winner.ID))
                (stage.Status, stage.IsReach, stage.Rewards) = (winner.Status, stage.IsReach || winner.IsMine, winner.Rewards);
        return wishTreeData.StaffList.FindAll(winner => !known.Contains(winner.ID));
    }
}
