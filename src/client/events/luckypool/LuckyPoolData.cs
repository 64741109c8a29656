using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What the player is to a pool's owner.</summary>
public enum LuckyPoolRoleType { Enemy = -1, Myself = 0, Friend = 1 }

/// <summary>A pool in the lists, with its owner.</summary>
public sealed class LuckyPoolListItemData : PlayerBaseData
{
    public LuckyPoolListItemData(JToken? json) : base(json) =>
        (RemainCount, Role) = (JsonUtils.GetInt(json, "boxNum"), JsonUtils.GetInt(json, "role"));

    public int RemainCount { get; }
    public int Role { get; }
}

/// <summary>A box of the pool on show, with the player who has opened it. Nobody has, while the uid is 0.</summary>
public sealed class LuckyPoolDetailBoxData : PlayerBaseData
{
    public LuckyPoolDetailBoxData(JToken? json) : base(json)
    {
        Number = JsonUtils.GetInt(json, "number");
        if (JsonUtils.GetArray(json, "reward") is [var reward, ..])
            Reward = new RewardItemData(JsonUtils.GetString(reward, "type"), JsonUtils.GetLong(reward, "value"), JsonUtils.GetLong(reward, "value"));
    }

    public int Number { get; }
    public RewardItemData? Reward { get; }
}

/// <summary>The player's share of a prize that somebody else has won in his pool.</summary>
public sealed record LuckyPoolFriendReward(RewardDisplayInfo reward, string friendName, int rate);

public sealed record LuckyPoolShootBalloonResult(bool isBig, RewardDisplayInfo rewardDisplay);

/// <summary>The pool on show, the darts, and the pools of others. What a reply does not name stays as it was.</summary>
public sealed class LuckyPoolData
{
    public int DartsCount { get; set; }

    /// <summary>Boxes that are left in the player's own pool.</summary>
    public int BoxCount { get; private set; }
    public int NeedDart { get; private set; }
    public int RefreshNeedDiamond { get; private set; }
    public List<LuckyPoolListItemData> FriendList { get; } = [];
    public List<LuckyPoolListItemData> EnemyList { get; } = [];
    public List<string> SuperType { get; } = [];

    /// <summary>The pool on show: its owner, what the player is to him, and its boxes in the order of the balloons.</summary>
    public int Role { get; private set; }
    public int Uid { get; set; }
    public List<LuckyPoolDetailBoxData> Boxs { get; } = [];

    public DateTime EndTime { get; private set; } = Clock.UtcNow;
    public DateTime FreezeTime { get; private set; } = Clock.UtcNow;

    /// <summary>Seconds.</summary>
    public int RemainTime => Until(EndTime);
    public int FreezeRemainTime => Until(FreezeTime);

    private static int Until(DateTime time) => Math.Max(0, (int)(time - Clock.UtcNow).TotalSeconds);

    public void ParseData(JToken? json)
    {
        DartsCount = JsonUtils.GetInt(json, "myDart", DartsCount);
        BoxCount = JsonUtils.GetInt(json, "myBoxNum", BoxCount);
        NeedDart = JsonUtils.GetInt(json, "needDart", NeedDart);
        if (JsonUtils.GetJson(json, "freezeTime") is { } freeze)
            FreezeTime = Clock.UtcNow.AddSeconds(JsonUtils.ToInt(freeze));
        if (JsonUtils.GetJson(json, "remainTime") is { } remain)
            EndTime = Clock.UtcNow.AddSeconds(JsonUtils.ToInt(remain));
        RefreshNeedDiamond = JsonUtils.GetInt(json, "refreshTmoney", RefreshNeedDiamond);
        Role = JsonUtils.GetInt(json, "role", Role);
        Global.UserData.Dart.Value = DartsCount;
        Fill(FriendList, json, "friendList", static entry => new LuckyPoolListItemData(entry));
        Fill(EnemyList, json, "enemyList", static entry => new LuckyPoolListItemData(entry));
        Fill(SuperType, json, "superType", JsonUtils.ToString);
        ParseBoxData(JsonUtils.GetJson(json, "box"));
    }

    public void ParseBoxData(JToken? array) => Fill(Boxs, array, static entry => new LuckyPoolDetailBoxData(entry));

    private static void Fill<T>(List<T> list, JToken? json, string key, Func<JToken, T> read) => Fill(list, JsonUtils.GetJson(json, key), read);

    private static void Fill<T>(List<T> list, JToken? array, Func<JToken, T> read)
    {
        if (array is not JArray entries)
            return;
        list.Clear();
        list.AddRange(entries.Select(read));
    }
}
