/*
 * Sends the requests about trees and writes the answers into shared state. The handlers given to
 * HTTP.AskData update the trees, NewsData or the user's amounts before they call back, so a caller
 * reads the new state. Methods that return an IEnumerator leave running it to the caller, while
 * the void ones start their own routine. Data that is null counts as a failure and leaves the
 * stock of pieces as it was.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What a shot has brought.</summary>
/// <param name="reward">None after a failure.</param>
/// <param name="otherHitBoxList">Presents that others have taken meanwhile.</param>
public sealed record MagicTreeShot(bool isOk, RewardItemData? reward, List<MagicTreeBoxItemData> otherHitBoxList);

// What the server is asked about trees.
public sealed partial class MagicTreeMgr
{
    /// <summary>
    /// Result codes: the first empties the tree that was shot at, the second shows a tip instead of
    /// a reward.
    /// </summary>
    private const int NoBoxesLeft = -101, SetRefused = -21;

    /// <summary>
    /// One is set while a piece is being sent, the other while a set is being exchanged. Both are
    /// cleared before the callback, so the callback may start the next request.
    /// </summary>
    private bool _isRequest, _getExchangeReward;

    public IEnumerator RequestMagicTreeData(int uid, Action<JToken?> callback)
    {
        var form = new WebForm { { "id", ActivityName.MagicTree } };
        // The player's own tree is asked for by leaving out the target.
        if (uid != Global.UserData.Uid)
            form.Add("target", uid);
        return HTTP.AskData(URLs.MagicTreeInfo, form, data =>
        {
            // The first look at a new tree brings its snowballs, and takes the pieces of the last one.
            if (uid == Global.UserData.Uid)
                Recount.Amounts();
            callback(data);
        });
    }

    /// <summary>New presents, when the tree has recovered.</summary>
    public IEnumerator RequestRefreshBox(Action<bool>? callback) => HTTP.AskData(URLs.MagicTreeRefreshBox, [], data =>
    {
        // GiftTimeLeft is not touched here, so a present marked in the answer stays invisible
        // while that time is above 0.
        if (data != null)
        {
            MagicTreeData.UpdatePicData(JsonUtils.GetJson(data, "pic"));
            MagicTreeData.UpdateLockPicData(JsonUtils.GetJson(data, "lock"));
            MagicTreeData.UpdateBoxData(JsonUtils.GetJson(data, "box"));
        }
        callback?.Invoke(data != null);
    });

    /// <param name="tree">The tree shot at.</param>
    /// <param name="targetBoxId">The present that was hit, or -1.</param>
    /// <param name="callback">Comes once in any case.</param>
    public IEnumerator RequestShot(MagicTreeData tree, int targetBoxId, Action<MagicTreeShot> callback) =>
        HTTP.AskData(URLs.MagicTreeShot, new WebForm { { "target", tree.PlayerData?.Uid ?? 0 }, { "boxId", targetBoxId } }, (code, data) =>
        {
            // Checked apart from data, so the tree is emptied and its wait starts even if the shot
            // then counts as failed. With a GiftRecoverTime of 600, no present is visible for the
            // next 600 seconds.
            if (code == NoBoxesLeft)
            {
                tree.BoxItemList.ForEach(static box => box.HasBox = false);
                tree.GiftTimeLeft = tree.GiftRecoverTime;
            }
            callback(data == null ? new MagicTreeShot(false, null, []) : TakeShot(tree, targetBoxId, data));
        });

    private MagicTreeShot TakeShot(MagicTreeData tree, int targetBoxId, JToken data)
    {
        var user = Global.UserData;
        user.SnowBall.realValue = JsonUtils.GetInt(data, "snowBall");
        var reward = JsonUtils.GetJson(data, "reward");
        string type = JsonUtils.GetString(reward, "type");
        // The total replaces the old amount; the gain is read from "value" further down. Types
        // that map to Init have no user property to write.
        if (PropertyNames.GetPropertyType(type) != PropertyType.Init)
            user.GetUserPropertyData(type).Value = JsonUtils.GetLong(reward, "total");
        // A friend's tree keeps the protection that InitWithJson read.
        if (tree.IsSelf)
            tree.CanShot = JsonUtils.GetInt(data, "canShot") == 1;
        // Pieces belong to the player, so they go to the own tree even when a friend's was shot
        // at.
        MagicTreeData.UpdatePicData(JsonUtils.GetJson(data, "pic"));
        // Must be noted before UpdateBoxData, which changes the same objects in place. If presents
        // 1, 3 and 4 were there, 3 was the target and only 4 is left, others holds 1. A target of
        // -1 matches no index, so every present that vanished counts as taken by others.
        var before = tree.BoxItemList.FindAll(static box => box.HasBox);
        tree.UpdateBoxData(JsonUtils.GetJson(data, "targetBox"));
        var others = before.FindAll(box => !box.HasBox && box.Index != targetBoxId);
        // Must follow UpdateBoxData, as HasGifts reads the new states.
        if (!tree.HasGifts)
            tree.GiftTimeLeft = tree.GiftRecoverTime;
        long value = JsonUtils.GetLong(reward, "value");
        return new MagicTreeShot(true, new RewardItemData(type, value, value, JsonUtils.GetInt(reward, "picId")), others);
    }

    /// <param name="uid">The friend.</param>
    /// <param name="propId">The piece.</param>
    /// <param name="callback">Gets the result code.</param>
    public void RequestSendProp(int uid, int propId, Action<int>? callback)
    {
        // A second call while one is pending is dropped, and its callback never comes.
        if (_isRequest)
            return;
        _isRequest = true;
        StartRoutine(UIManager.ActOnce(HTTP.AskData(URLs.MagicTreeSendProp, new WebForm { { "target", uid }, { "picId", propId } }, (code, data) =>
        {
            _isRequest = false;
            // Runs whatever the code is; UpdatePicData ignores null and then keeps the counts.
            MagicTreeData.UpdatePicData(JsonUtils.GetJson(data, "pic"));
            callback?.Invoke(code);
        }, isTold: false), WinID.MagicTreeFriendsUI));
    }

    /// <summary>
    /// The key names the set by its piece ids, such as 1_2_3. As with sending, a call during a
    /// pending exchange is dropped without a callback.
    /// </summary>
    public void GetMagicTreeExchangeReward(string rewardKey, Action<bool>? callback)
    {
        if (_getExchangeReward)
            return;
        _getExchangeReward = true;
        StartRoutine(HTTP.AskData(URLs.MagicTreeReward, new WebForm { { "id", ActivityName.MagicTree }, { "options", rewardKey } }, (code, data) =>
        {
            _getExchangeReward = false;
            if (data != null)
            {
                // Pieces and power babies are counted anew together, since a power baby may have
                // completed the set.
                MagicTreeData.UpdateStock(data);
                new RewardDisplayInfo(JsonUtils.GetJson(data, "reward")).Display();
            }
            else if (code == SetRefused)
                TopTip.Show(Language.GetText("MagicTree.Exchange.GetReward.Tips1"));
            callback?.Invoke(data != null);
        }, ownCode: SetRefused));
    }

    public IEnumerator RequestFriendData(Action<List<MagicTreeFriendsData>?> callback) => HTTP.AskData(URLs.MagicTreeFriends, [], data =>
    {
        // Null tells the caller of a failure; an empty list means that no friend was found.
        if (data is not JArray entries)
        {
            callback(null);
            return;
        }
        var friends = new List<MagicTreeFriendsData>();
        // Entries that GameFriendMgr has no friend for are left out, so the list can be shorter
        // than the answer.
        foreach (var entry in entries)
            if (GameFriendMgr.Instance.GetFriendData(JsonUtils.GetInt(entry, "uid"), out var friend))
                friends.Add(new MagicTreeFriendsData(friend, JsonUtils.GetInt(entry, "canShot") == 1));
        callback(MagicTreeFriendsData.Sort(friends));
    });

    public IEnumerator RequestNewsData(Action<List<MagicTreeNewsItemData>>? callback) => HTTP.AskData(URLs.MagicTreeGetNewsData, [], data =>
    {
        // A failure brings no callback and keeps the old news.
        if (data is not JArray entries)
            return;
        NewsData.Clear();
        NewsData.AddRange(entries.Select(static entry => new MagicTreeNewsItemData(entry)));
        // The caller gets the shared list itself, which the next request clears and refills.
        callback?.Invoke(NewsData);
    });

    /// <summary>New presents at once.</summary>
    public IEnumerator RequestUseMagicBottle(Action<bool>? callback) => HTTP.AskData(URLs.UseMagicBottle, [], data =>
    {
        if (data != null)
        {
            // The setter turns the seconds into an end time. With 0 the presents marked below are
            // visible at once.
            MagicTreeData.GiftTimeLeft = JsonUtils.GetInt(data, "magicTime");
            Global.UserData.MagicBottle.Value = JsonUtils.GetInt(data, "magicBottle");
            MagicTreeData.UpdateBoxData(JsonUtils.GetJson(data, "box"));
        }
        callback?.Invoke(data != null);
    });

    public void UsePowerBaby(string pieceId, Action<bool>? callback) => StartRoutine(MovePowerBaby(pieceId, 1, callback));
    public void RestorePowerBaby(string pieceId, Action<bool>? callback) => StartRoutine(MovePowerBaby(pieceId, 0, callback));

    private IEnumerator MovePowerBaby(string pieceId, int type, Action<bool>? callback) =>
        HTTP.AskData(URLs.MagicTreeUsePowerBaby, new WebForm { { "index", pieceId }, { "type", type } }, data =>
        {
            // The callback comes only after a success, and then with true.
            if (data == null)
                return;
            // If the server counts 3 power babies and one of them stands in for piece 2,
            // PowerBabyNum becomes 2 and piece 2 shows one more.
            MagicTreeData.UpdateStock(data);
            callback?.Invoke(true);
        });
}
