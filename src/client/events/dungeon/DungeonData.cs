namespace Snoutkin.Client;

/// <summary>The fight that the player looks at, and what is waiting in the dungeon.</summary>
public sealed class DungeonData
{
    /// <summary>Whose boss it is.</summary>
    public long uid { get; set; }
    public bool IsSelf { get; private set; } = true;

    /// <summary>The player has never shot at a boss.</summary>
    public bool IsNew { get; set; }
    public string? dungeonKey { get; private set; }

    /// <summary>Goes back to the server with every shot.</summary>
    public string? sign { get; private set; }
    public Pb.DungeonShotScene scene { get; private set; } = Pb.DungeonShotScene.DungeonShotSceneSelf;
    public float remain_hp { get; set; }

    /// <summary>When the boss runs away, in seconds of <see cref="Clock.Uptime"/>.</summary>
    public int remainTimeUse { get; private set; }
    public long gun { get; set; }
    public long summon { get; set; }
    public long freeCallTimes { get; private set; }
    public bool assistRedDot { get; set; }
    public bool rewardRedDot { get; set; }
    public int familyAssistTimes { get; private set; }
    public List<Pb.DungeonRankEntry> resultRankListData { get; private set; } = [];
    public List<DungeonXieZhuListItemData> xieZhuData { get; } = [];
    public List<DungeonRewardListItemData> jiangliListData { get; } = [];

    /// <summary>Made with the first look after each entrance, so that ticks stay.</summary>
    public List<DungeonInviteItemData>? friendList { get; private set; }

    /// <summary>Shots that the server has not answered.</summary>
    public int ShotsInFlight { get; set; }

    /// <summary>Damage of lost shots that the ranking still counts.</summary>
    public float LostDamage { get; set; }

    public int LeftSeconds => Math.Max(0, remainTimeUse - (int)Clock.Uptime);

    private void RunsFor(long seconds) => remainTimeUse = (int)(seconds + (long)Clock.Uptime);

    public void Clean()
    {
        (uid, IsSelf, IsNew, dungeonKey, sign, scene) = (0, true, false, null, null, Pb.DungeonShotScene.DungeonShotSceneSelf);
        (remain_hp, remainTimeUse, gun, summon, freeCallTimes, familyAssistTimes) = (0, 0, 0, 0, 0, 0);
        (assistRedDot, rewardRedDot, friendList, ShotsInFlight, LostDamage) = (false, false, null, 0, 0);
        // Prizes and calls are asked for by their windows, which may be open.
        resultRankListData = [];
    }

    public void ParseEntranceData(Pb.DungeonEntranceRsp reply)
    {
        RunsFor(reply.remainTime);
        (gun, summon, freeCallTimes, dungeonKey) = (reply.gun, reply.summon, reply.freeCallTimes, reply.dungeonKey);
        (rewardRedDot, assistRedDot, IsNew) = (reply.rewardRedDot, reply.assistRedDot, reply.unlockNewbie);
    }

    public void ParseCreate(Pb.DungeonCallRsp reply, Pb.DungeonNewConfig? rules)
    {
        dungeonKey = reply.dungeonKey;
        RunsFor(rules?.duration ?? 0);
        remain_hp = rules?.hp ?? 0;
        if (reply.amount != null)
            Global.UserData.Summon.Value = summon = reply.amount.num;
    }

    public void ParseJoinData(long owner, Pb.DungeonInfoRsp reply, Pb.DungeonShotScene takesPartAs)
    {
        (uid, scene, IsSelf) = (owner, takesPartAs, owner == Global.UserData.Uid);
        RunsFor(reply.remainTime);
        (gun, remain_hp, familyAssistTimes) = (reply.gun, reply.remainHp, (int)reply.familyAssistTimes);
        (dungeonKey, sign, resultRankListData) = (reply.dungeonKey, reply.sign, reply.damageRank);
        (ShotsInFlight, LostDamage) = (0, 0);
    }

    /// <summary>An answer that comes late never heals the boss.</summary>
    public void ParseAttack(Pb.DungeonShotRsp reply)
    {
        remain_hp = Math.Min(remain_hp, reply.remainHp);
        Global.UserData.Shell.Value = gun = reply.gun;
    }

    public void TakeBack(float damage)
    {
        remain_hp += damage;
        LostDamage += damage;
    }

    /// <summary>Members come first, then those with the most stars.</summary>
    public void ParseInviteList(List<GameFriendData> friends) =>
        friendList ??= [.. friends.OrderByDescending(static friend => friend.IsVip).ThenByDescending(static friend => friend.StarNum).Select(static friend => new DungeonInviteItemData(friend))];

    public void ParseXieZhuList(Pb.UserMsgDungeonAssistListRsp? reply, Pb.DungeonNewConfig? rules)
    {
        xieZhuData.Clear();
        foreach (var item in reply?.list ?? [])
            if (item.remainTime >= 1 && Read<Pb.UserMsgDungeonAssistEntry>(item.body) is { user: not null } entry)
                xieZhuData.Add(new DungeonXieZhuListItemData(entry, entry.user.uid != 0 ? entry.user.uid : item.uid, rules?.hp ?? 0));
    }

    public void ParseRewards(Pb.UserMsgDungeonRewardListRsp reply)
    {
        jiangliListData.Clear();
        foreach (var item in reply.list)
            if (Read<Pb.UserMsgDungeonRewardEntry>(item.body) is { user: not null } entry)
                jiangliListData.Add(new DungeonRewardListItemData(entry.user, Utils.getTime(false) - item.createTime, entry.dungeonKey, entry.scene));
    }

    /// <summary>An entry that cannot be read is left out.</summary>
    private static T? Read<T>(byte[]? body) where T : class
    {
        try
        {
            return Snoutkin.Protocol.ProtocolHelper.Deserialize<T>(body);
        }
        catch (Exception e) when (e is InvalidDataException or EndOfStreamException)
        {
            Debug.LogWarning($"[DungeonData] unreadable {typeof(T).Name}: {e.Message}");
            return null;
        }
    }
}

/// <summary>Somebody asks for help with a boss.</summary>
public sealed class DungeonXieZhuListItemData(Pb.UserMsgDungeonAssistEntry entry, long owner, long fullHp)
{
    private readonly int _end = (int)(entry.remainTime + (long)Clock.Uptime);

    public long uid { get; } = owner;
    public string dungeonKey { get; } = entry.dungeonKey;
    public Pb.userInfoBasic userinfo { get; } = entry.user;
    public long remainTime => Math.Max(0, _end - (int)Clock.Uptime);
    public long remain_hp { get; } = entry.remainHp;
    public long hp { get; } = fullHp;

    /// <summary>None until somebody has looked at it.</summary>
    public List<Pb.DungeonRankEntry>? paimingData { get; set; }
}

/// <param name="time">Its age in seconds.</param>
/// <param name="relation">How the player took part.</param>
public sealed record DungeonRewardListItemData(Pb.userInfoBasic userinfo, long time, string dungeonKey, Pb.DungeonShotScene relation);

public sealed class DungeonInviteItemData(GameFriendData friend)
{
    public bool isSelect { get; set; }
    public GameFriendData friendData { get; } = friend;
}
