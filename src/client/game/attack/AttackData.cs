/*
 * Turns the server's fire target into two lists of targets and the one chosen at first. The
 * constructor fills both lists at once, then starts AddFriendDetail, which completes and sorts the
 * friends when their data has loaded. CurrentTargetData starts as the same object as the first
 * entry of RevengeList.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Whom the player may attack this time.</summary>
public sealed class AttackData
{
    public AttackData(JToken fireTargetJson)
    {
        CurrentTargetData = new AttackTargetData(fireTargetJson, AttackTargetType.Random);
        // Only this target gets its island here. AttackMgr.StartAttack has checked that "orbelle"
        // is present.
        CurrentTargetData.SetIslandData(new IslandData(JsonUtils.GetJson(fireTargetJson, "orbelle"), false));
        RevengeList.Add(CurrentTargetData);
        var revenge = JsonUtils.GetJson(fireTargetJson, "revenge");
        // Wanted players and avengers' targets share the type Revenge; the server type and
        // IsWanted tell them apart.
        AddAttackTargetData(RevengeList, JsonUtils.GetArray(revenge, "tongji"), AttackTargetType.Revenge, ServerAttackType.Wanted, true);
        AddAttackTargetData(RevengeList, JsonUtils.GetArray(revenge, "list"), AttackTargetType.Revenge, ServerAttackType.Revenge, false);
        AddAttackTargetData(FriendList, JsonUtils.GetArray(fireTargetJson, "friend"), AttackTargetType.Friend, ServerAttackType.Friend, false);
        CoroutineProxy.Start(AddFriendDetail());
        WarrantRewardNum = JsonUtils.GetLong(JsonUtils.GetJson(revenge, "tongji_reward"), "money");
    }

    /// <summary>Whose island is shown and will be hit.</summary>
    public AttackTargetData CurrentTargetData { get; set; }

    /// <summary>The random target, the wanted, then those who have done harm.</summary>
    public List<AttackTargetData> RevengeList { get; } = [];
    public List<AttackTargetData> FriendList { get; } = [];

    /// <summary>What hitting a wanted player pays on top.</summary>
    public long WarrantRewardNum { get; }

    public static void AddAttackTargetData(List<AttackTargetData> list, JToken[] entries, AttackTargetType type, ServerAttackType attackType, bool isWanted) =>
        list.AddRange(entries.Select(entry => new AttackTargetData(entry, type) { ServerAttackType = attackType, IsWanted = isWanted }));

    public IEnumerator AddFriendDetail()
    {
        yield return GameFriendMgr.Instance.LoadFriendData();
        // A friend without loaded data keeps what the reply said, and is still sorted with the
        // others.
        foreach (var target in FriendList)
            if (GameFriendMgr.Instance.GetFriendData(target.PlayerData.Uid, out var friend))
                target.PlayerData.UpdateWithPlayerData(friend);
        FriendList.Sort(SortFun);
        EventCenter.Invoke(EventNames.DownloadRevengeListIslandEvent, RevengeList);
    }

    /// <summary>Islands worth an attack first, then the richer, the more hostile, and members.</summary>
    public static int SortFun(AttackTargetData a, AttackTargetData b) => RankOf(a).CompareTo(RankOf(b));

    /// <summary>
    /// Tuples compare from left to right and false comes before true, hence the negations. An
    /// island with EmptyFlag false and 20 stars ranks before one with the flag set and 50; between
    /// equal flags, -50 comes before -20.
    /// </summary>
    private static (bool, int, int, bool, bool) RankOf(AttackTargetData target) =>
        (target.EmptyFlag, -target.PlayerData.StarNum, -target.AttackCount, !target.PlayerData.IsSVIP, !target.PlayerData.IsVip);
}
