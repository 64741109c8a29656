/*
 * Keeps the calls for help a player has received and the prizes waiting for them, both in that
 * player's DungeonRecord. A call holds just the key and time, and the fight is looked up through
 * Dungeon.Find when needed. Prizes arise when Dungeon.Hit brings a boss to zero and calls
 * GivePrizes; they wait until the player takes them with Pay or newer ones push them out. Settle
 * has to run before old calls are removed, because it finds unfinished fights through them.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Calls for help in the dungeon, and the prizes of all who came.</summary>
public sealed class DungeonHelp : IFeature
{
    private const int MostCalled = 50, MostPrizes = 30;

    /// <summary>For a share of the damage of one hundred percent.</summary>
    private const long AllCoins = 3_000_000;

    /// <summary>By rank; the last one is for all others.</summary>
    private static readonly long[] s_energy = [15, 10, 8, 5];

    public void Register(Registry on)
    {
        on.Legacy<Pb.UserMsgDungeonAssistReq, Pb.UserMsgDungeonAssistRsp>(Pb.CMD.CMD_DUNGEON_ASSIST_REQ, static (player, request) =>
        {
            CallFriends(player, request.dstUID);
            return new Pb.UserMsgDungeonAssistRsp { Head = Dungeon.Fine };
        });
        on.Legacy<Pb.UserMsgDungeonAssistListReq, Pb.UserMsgDungeonAssistListRsp>(Pb.CMD.CMD_DUNGEON_ASSIST_LIST_REQ, static (player, _) =>
        {
            var reply = new Pb.UserMsgDungeonAssistListRsp { Head = Dungeon.Fine };
            reply.list.AddRange(OpenCalls(player).Select(call => ToItem(player.World, call.Call, call.Owner, call.Fight)));
            return reply;
        });
        on.Legacy<Pb.UserMsgDungeonRewardListReq, Pb.UserMsgDungeonRewardListRsp>(Pb.CMD.CMD_DUNGEON_REWARD_LIST_REQ, static (player, _) =>
        {
            // A boss that is settled now adds its prize in time for this list.
            Settle(player);
            var reply = new Pb.UserMsgDungeonRewardListRsp { Head = Dungeon.Fine };
            reply.list.AddRange(player.Record<DungeonRecord>().Prizes.AsEnumerable().Reverse().Select(prize => ToItem(player, prize)));
            return reply;
        });
        on.Legacy<Pb.DungeonRewardInfoReq, Pb.DungeonRewardInfoRsp>(Pb.CMD.CMD_DUNGEON_REWARD_INFO_REQ, static (player, request) =>
        {
            var reply = new Pb.DungeonRewardInfoRsp { Head = Dungeon.Fine };
            // Ranking and prize are looked up separately, and either may be gone: the fight when
            // its owner has begun enough new ones, the prize once it is taken. The reply then
            // simply lacks that part.
            if (Dungeon.Find(player.World, request.dungeonKey) is var (_, fight))
                reply.damageRank.AddRange(Dungeon.Ranking(player.World, fight));
            if (Prize(player, request.dungeonKey) is { } prize)
                reply.rewards.AddRange(prize.Things.Select(static thing => ClanRewards.Item(thing.Key, thing.Value)));
            return reply;
        });
        on.Legacy<Pb.DungeonRewardReq, Pb.DungeonRewardRsp>(Pb.CMD.CMD_DUNGEON_REWARD_REQ, Pay);
    }

    private static DungeonPrize? Prize(Player player, string key) => player.Record<DungeonRecord>().Prizes.Find(prize => prize.Key == key);

    /// <summary>Calls to bosses that have not run away; beaten ones stay for a look at the ranking.</summary>
    internal static IEnumerable<(DungeonCall Call, Player Owner, DungeonFight Fight)> OpenCalls(Player player)
    {
        // Before their calls are forgotten.
        Settle(player);
        List<DungeonCall> calls = player.Record<DungeonRecord>().Calls;
        // As this method is an iterator, nothing here happens until a caller reads from it. Even a
        // mere Any() settles and clears the list before the first call comes out.
        calls.RemoveAll(call => Dungeon.Find(player.World, call.Key) is not var (_, fight) || fight.Until <= player.World.Now);
        // AsEnumerable picks the Reverse that yields a turned copy, newest first. The list's own
        // Reverse would turn the stored calls around.
        foreach (DungeonCall call in calls.AsEnumerable().Reverse())
            if (Dungeon.Find(player.World, call.Key) is var (owner, fight))
                yield return (call, owner, fight);
    }

    private static Pb.UserMsgItem ToItem(World world, DungeonCall call, Player owner, DungeonFight fight) => new()
    {
        uid = owner.Uid, createTime = call.Time, modEnum = Pb.UserMsgMod.UserMsgModDungeonAssist, remainTime = fight.Until - world.Now,
        body = ProtocolHelper.Serialize(new Pb.UserMsgDungeonAssistEntry
        {
            user = Clans.Profile(owner), remainHp = (uint)fight.Hp, dungeonKey = fight.Key, remainTime = fight.Until - world.Now,
        }),
    };

    /// <summary>
    /// If the fight has dropped out of its owner's list, the player's own profile stands in for the
    /// owner's.
    /// </summary>
    private static Pb.UserMsgItem ToItem(Player player, DungeonPrize prize) => new()
    {
        uid = player.Uid, createTime = prize.Time, modEnum = Pb.UserMsgMod.UserMsgModDungeonReward,
        body = ProtocolHelper.Serialize(new Pb.UserMsgDungeonRewardEntry
        {
            dungeonKey = prize.Key, scene = prize.Scene, user = Clans.Profile(Dungeon.Find(player.World, prize.Key) is var (owner, _) ? owner : player),
        }),
    };

    private static void CallFriends(Player player, IEnumerable<long> called)
    {
        // Only the caller's own living boss can be called to. Intersect drops strangers and
        // repeated numbers. The limit of 50 applies before the check of who takes part, so fewer
        // may be left, and with nobody left the request is refused.
        DungeonFight fight = Dungeon.Running(player) ?? throw new Refusal((int)ERROR.ErrInvalidParam);
        // Whose event does not run could not come.
        List<Player> friends = [.. called.Intersect(Friends.Of(player).Friends).Take(MostCalled).Select(player.World.Player)
            .Where(static friend => Events.TakesPart(friend, Dungeon.Id))];
        if (friends.Count == 0)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // Real friends get a call they can answer. Bots get none, and the active ones among them
        // are sent to shoot by Come instead.
        foreach (Player friend in friends.Where(static friend => !Bots.IsBot(friend.Uid)))
            Call(player, fight, friend);
        DungeonNeighbours.Come(player, fight, friends.FindAll(Bots.IsActive), Pb.DungeonShotScene.DungeonShotSceneFriend);
    }

    /// <summary>A call that has come already is not told again.</summary>
    internal static void Call(Player owner, DungeonFight fight, Player friend)
    {
        List<DungeonCall> calls = friend.Record<DungeonRecord>().Calls;
        // The key decides, so calling twice to the same boss leaves one entry, while a new boss of
        // the same owner is told again.
        if (calls.Exists(call => call.Key == fight.Key))
            return;
        long now = owner.World.Now;
        calls.Add(new DungeonCall { Key = fight.Key, Time = now });
        Messages.Tell(friend, MessageCenterType.DungeonInviteNew, owner, new JObject
        {
            ["createtime"] = now,
            ["body"] = new JObject { ["user"] = new JObject { ["uid"] = owner.Uid }, ["remainTime"] = fight.Until - now, ["dungeonKey"] = fight.Key },
        });
        owner.World.Notify(friend.Uid, new JObject { ["msgType"] = SocketMessageType.MsgTypeDungeonAssist });
    }

    /// <summary>Bosses of the inhabitants that the player has helped with are always beaten in the end.</summary>
    internal static void Settle(Player player)
    {
        // When a bot's boss has expired with strength left and the player has damaged it, the
        // owner shoots away all the rest in one hit. That brings Hp to zero, so Hit gives the
        // prizes, and the check for Hp above zero keeps a later Settle from giving them again. The
        // rest counts as the owner's damage and can put the bot ahead of the player.
        foreach (DungeonCall call in player.Record<DungeonRecord>().Calls.ToList())
            if (Dungeon.Find(player.World, call.Key) is var (owner, fight) && Bots.IsBot(owner.Uid) && fight.Hp > 0 && fight.Until <= player.World.Now
                && fight.Fighters.GetValueOrDefault(player.Uid)?.Damage > 0)
                Dungeon.Hit(owner, fight, owner, fight.Hp, Pb.DungeonShotScene.DungeonShotSceneSelf);
    }

    internal static void GivePrizes(Player owner, DungeonFight fight)
    {
        World world = owner.World;
        Pb.DungeonNewConfig rules = Dungeon.Rules(world);
        // Bots get no prizes but keep their places, so a player behind one bot is paid as second.
        // The share is measured against the boss's full strength: 250 of 1000 is 0.25, and Max
        // keeps a strength of zero from dividing.
        foreach (Pb.DungeonRankEntry entry in Dungeon.Ranking(world, fight).ToList())
            if (entry.damage >= rules.rankRewardMinDamage && !Bots.IsBot(entry.uid))
                Give(owner, fight, world.Player(entry.uid), entry, entry.damage / (double)Math.Max(1, rules.hp));
    }

    /// <param name="share">Of the boss's strength, what the player has shot away.</param>
    internal static Dictionary<PropertyType, long> Prizes(Player player, int rank, double share, bool isOwner) => new()
    {
        [PropertyType.Money] = Coins.Scale(player, (long)(AllCoins * share)),
        [PropertyType.Energy] = s_energy[Math.Min(rank, s_energy.Length) - 1],
        [isOwner ? PropertyType.Diamond : PropertyType.Cannonball] = 5,
    };

    private static void Give(Player owner, DungeonFight fight, Player player, Pb.DungeonRankEntry entry, double share)
    {
        // The scene is that of the fighter's latest shot. The entry must exist, as the ranking is
        // drawn from the same fighters.
        var prize = new DungeonPrize { Key = fight.Key, Time = owner.World.Now, Scene = fight.Fighters[player.Uid].Scene };
        // A share of 0.25 comes to 750,000 coins before scaling. Second place brings 10 energy,
        // and fourth place and all below bring 5.
        foreach (var (type, amount) in Prizes(player, entry.rank, share, owner.Uid == player.Uid))
            prize.Things[type] = amount;
        List<DungeonPrize> prizes = player.Record<DungeonRecord>().Prizes;
        prizes.Add(prize);
        // The 31st prize makes room by paying out the oldest at once, so it is not lost.
        if (prizes.Count > MostPrizes)
            Take(player, prizes[0]);
        Messages.Tell(player, MessageCenterType.DungeonRewardNew, owner, new JObject
        {
            ["body"] = new JObject { ["user"] = new JObject { ["uid"] = owner.Uid }, ["dungeonKey"] = fight.Key, ["scene"] = prize.Scene.ToString() },
        });
        owner.World.Notify(player.Uid, new JObject { ["msgType"] = SocketMessageType.MsgTypeDungeonReward });
    }

    /// <summary>
    /// A prize leaves the list when it is taken, so a repeated request finds none and is refused as
    /// already rewarded. An unknown key gets the same answer.
    /// </summary>
    private static Pb.DungeonRewardRsp Pay(Player player, Pb.DungeonRewardReq request) => new()
    {
        Head = Dungeon.Fine,
        rewards = Take(player, Prize(player, request.dungeonKey) ?? throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded)),
    };

    private static Pb.CommonRewardData Take(Player player, DungeonPrize prize)
    {
        player.Record<DungeonRecord>().Prizes.Remove(prize);
        // The message about the prize goes with it, found by the fight's key. One without a body
        // compares as null and stays.
        Messages.Forget(player, MessageCenterType.DungeonRewardNew, message => (string?)message.Details["body"]?["dungeonKey"] == prize.Key);
        return ClanRewards.Give(player, 0, [.. prize.Things.Select(static thing => (thing.Key, thing.Value))]);
    }
}
