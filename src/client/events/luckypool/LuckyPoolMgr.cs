using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>How a shot can end besides with a prize.</summary>
public enum LuckyPoolErrorCode { ShotByOtherNormal = -4, ShotByOtherSuper = -5, ShotToFast = -100000 }

/// <summary>Asks the server about the pools.</summary>
public sealed class LuckyPoolMgr : MonoSingleton<LuckyPoolMgr>
{
    private const int DefaultRate = 50;

    private bool _isShoot;

    public LuckyPoolData Data { get; } = new();

    /// <param name="callback">Gets the share of a prize that somebody has won in the player's pool, if there is one.</param>
    public IEnumerator RequestPoolData(Action<bool, LuckyPoolFriendReward?>? callback) => HTTP.Ask(URLs.LuckyPoolList, [], (_, reply) =>
    {
        bool isOk = JsonUtils.GetRequestRet(reply) == 0;
        LuckyPoolFriendReward? share = null;
        if (isOk && JsonUtils.GetJson(reply, "data") is { } data)
        {
            Data.ParseData(data);
            if (JsonUtils.GetJson(data, "reward") is { } reward)
                share = new LuckyPoolFriendReward(new RewardDisplayInfo(reward), JsonUtils.GetString(data, "fname"), JsonUtils.GetInt(data, "rate", DefaultRate));
        }
        callback?.Invoke(isOk, share);
    });

    /// <param name="playerData">Whose pool; none for the player's own.</param>
    public IEnumerator RequestPoolDetailData(LuckyPoolListItemData? playerData, Action<JToken?>? callback)
    {
        int uid = playerData?.Uid ?? Global.UserData.Uid, role = playerData?.Role ?? (int)LuckyPoolRoleType.Myself;
        return HTTP.Ask(URLs.LuckyPoolDetail, new WebForm { { "tuid", uid }, { "role", role } }, (_, reply) =>
        {
            if (JsonUtils.GetRequestRet(reply) == 0)
            {
                Data.Uid = uid;
                Data.ParseData(JsonUtils.GetJson(reply, "data"));
            }
            callback?.Invoke(reply);
        });
    }

    /// <param name="callback">Comes once in any case: with a prize and 0, or with what went wrong.</param>
    public IEnumerator RequestShootBalloon(int balloonIndex, LuckyPoolData data, Action<int, LuckyPoolShootBalloonResult?>? callback)
    {
        if (_isShoot)
        {
            Debug.Log($"[LuckyPoolMgr] _isShoot true uid: {data.Uid} role: {data.Role} balloonIndex: {balloonIndex}");
            callback?.Invoke((int)LuckyPoolErrorCode.ShotToFast, null);
            yield break;
        }
        int uid = data.Uid;
        JToken? reply = null;
        _isShoot = true;
        try
        {
            yield return HTTP.Ask(URLs.LuckyPoolBeatBox, new WebForm { { "tuid", uid }, { "role", data.Role }, { "number", balloonIndex } }, (_, json) => reply = json, isTold: false);
        }
        finally
        {
            _isShoot = false;
        }
        EventCenter.Invoke(EventNames.TaskProgressEvent, new TaskParams(TaskType.MoreConsume, data.NeedDart, (long)PropertyType.Dart));
        int code = JsonUtils.GetRequestRet(reply);
        var answer = JsonUtils.GetJson(reply, "data") as JObject;
        // The player may have gone on to another pool.
        if (uid != Data.Uid)
        {
            answer?.Remove("box");
            answer?.Remove("role");
        }
        callback?.Invoke(code, TakeShot(code, answer));
    }

    private LuckyPoolShootBalloonResult? TakeShot(int code, JToken? data)
    {
        if (code == (int)LuckyPoolErrorCode.ShotByOtherNormal)
            Data.ParseBoxData(JsonUtils.GetJson(data, "box"));
        if (code != 0)
            return null;
        Data.ParseData(data);
        return new LuckyPoolShootBalloonResult(JsonUtils.GetInt(data, "isBig") == 1, new RewardDisplayInfo(JsonUtils.GetJson(data, "reward")));
    }

    /// <summary>A frozen pool opens at once, for diamonds.</summary>
    public IEnumerator RequestRefreshPool(Action<bool>? callback) => HTTP.Ask(URLs.LuckyPoolRefresh, [], (_, reply) =>
    {
        bool isOk = JsonUtils.GetRequestRet(reply) == 0;
        if (isOk)
            Global.UserData.Diamond.Value = JsonUtils.GetLong(JsonUtils.GetJson(reply, "data"), "tmoney");
        callback?.Invoke(isOk);
    });
}
