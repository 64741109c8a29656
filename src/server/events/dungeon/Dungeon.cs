/*
 * Runs the boss fights: a player enters, summons a boss or joins one by its key, and shoots. A
 * fight lies in its owner's DungeonRecord, and Find gets there from the key, whoever asks. Join
 * has to come before Shoot, because it hands out the sign that a shot must carry. Shots of players
 * and bots alike end in Hit, which lowers the boss's strength, tells the others and has
 * DungeonHelp give the prizes at zero. DungeonNeighbours moves the bots when somebody enters or
 * joins.
 */
using System.Globalization;
using System.Security.Cryptography;
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Players summon a boss and shoot at it with all who come to help. Whoever knows a fight's key has been called to it.</summary>
public sealed class Dungeon : IFeature
{
    public const string Id = "dungeon";

    private const int FirstIsland = 3;
    private const int MostFights = 8, MostMultiple = 4, KeyBytes = 8;
    private const int NoSuchFight = 171001, BadShot = 171002;

    public void Register(Registry on)
    {
        on.Always(Id, FirstIsland, 5 * Calendar.Day, when: static player => Modules.IsOpen(player, Id));
        on.Activity(ActivityPlace.Activity, Entry);
        on.Legacy<Pb.DungeonEntranceReq, Pb.DungeonEntranceRsp>(Pb.CMD.CMD_DUNGEON_ENTRANCE_REQ, static (player, _) => Enter(player));
        on.Legacy<Pb.DungeonCallReq, Pb.DungeonCallRsp>(Pb.CMD.CMD_DUNGEON_CALL_REQ, Summon);
        on.Legacy<Pb.DungeonInfoReq, Pb.DungeonInfoRsp>(Pb.CMD.CMD_DUNGEON_INFO_REQ, Join);
        on.Legacy<Pb.DungeonShotReq, Pb.DungeonShotRsp>(Pb.CMD.CMD_DUNGEON_SHOT_REQ, Shoot);
    }

    internal static Pb.RpcRspHead Fine => Clans.Fine;
    internal static Pb.DungeonNewConfig Rules(World world) => world.Tables.Get<Pb.DungeonNewConfigAry>("DungeonNew").ary[0];
    internal static Pb.DungeonNewAttackConfig Cannon(World world) => world.Tables.Get<Pb.DungeonNewAttackConfigAry>("DungeonNewAttack").ary[0];

    private static JObject? Entry(Player player)
    {
        if (!Modules.IsOpen(player, Id) || Events.Entry(player, Id) is not { } entry)
            return null;
        // Settling may add prizes, so it comes before they are counted for the red dot.
        DungeonHelp.Settle(player);
        DungeonRecord record = player.Record<DungeonRecord>();
        if (record.Prizes.Count > 0 || DungeonHelp.OpenCalls(player).Any())
            entry["redStatus"] = 1;
        // The preview shows the best case: an owner in first place who did the whole damage alone.
        return entry.WithPrizes(() => DungeonHelp.Prizes(player, rank: 1, share: 1, isOwner: true).Select(static thing => new Reward { PropID = thing.Key, Incr = thing.Value }));
    }

    /// <summary>A new day brings free summons, and every few hours the shells are filled up.</summary>
    private static DungeonRecord Of(Player player)
    {
        Events.Require(player, Id);
        DungeonRecord record = player.Record<DungeonRecord>();
        Pb.DungeonNewConfig rules = Rules(player.World);
        long now = player.World.Now;
        // The count is set back and not carried over, so free summons left from yesterday are
        // lost.
        if (record.Day != player.World.Day())
            (record.Day, record.FreeUsed) = (player.World.Day(), 0);
        // The wait counts from the last filling, and waits that were missed do not add up. Shells
        // are filled up to recoverGunNum and never taken away: if that is 20, a player with 5 gets
        // 20 and one with 35 keeps 35.
        if (record.Loaded + rules.recoverTime <= now)
        {
            record.Loaded = now;
            player.SetAmount(PropertyType.Cannonball, Math.Max(rules.recoverGunNum, player.Amount(PropertyType.Cannonball)));
        }
        return record;
    }

    /// <summary>The player's own boss, if one is alive.</summary>
    internal static DungeonFight? Running(Player player) =>
        player.Record<DungeonRecord>().Fights.LastOrDefault() is { Hp: > 0 } fight && fight.Until > player.World.Now ? fight : null;

    /// <summary>A key begins with the number of its owner.</summary>
    internal static (Player Owner, DungeonFight Fight)? Find(World world, string key)
    {
        // For a key like 123-AB12 only 123 is parsed, and a key that does not begin with plain
        // digits finds nothing. The whole key must then match a fight of that owner. Beaten and
        // expired fights are found too, so callers check Hp and Until themselves.
        if (!long.TryParse(key.Split('-')[0], NumberStyles.None, CultureInfo.InvariantCulture, out long uid))
            return null;
        Player owner = world.Player(uid);
        return owner.Record<DungeonRecord>().Fights.Find(fight => fight.Key == key) is { } fight ? (owner, fight) : null;
    }

    private static Pb.DungeonEntranceRsp Enter(Player player)
    {
        DungeonRecord record = Of(player);
        DungeonHelp.Settle(player);
        DungeonFight? fight = Running(player);
        // The neighbours call before the reply is built, so a call they make now already shows in
        // assistRedDot.
        if (player.World.HasNeighbours)
            DungeonNeighbours.Call(player);
        return new Pb.DungeonEntranceRsp
        {
            Head = Fine,
            remainTime = fight == null ? 0 : fight.Until - player.World.Now,
            gun = player.Amount(PropertyType.Cannonball),
            summon = player.Amount(PropertyType.Summon),
            freeCallTimes = Math.Max(0, Rules(player.World).dailyCall - record.FreeUsed),
            rewardRedDot = record.Prizes.Count > 0,
            assistRedDot = DungeonHelp.OpenCalls(player).Any(),
            dungeonKey = fight?.Key ?? "",
            unlockNewbie = !record.HasFought,
        };
    }

    /// <summary>Who has a boss already gets that one, and pays nothing: the first answer was lost.</summary>
    private static Pb.DungeonCallRsp Summon(Player player, Pb.DungeonCallReq request)
    {
        DungeonRecord record = Of(player);
        DungeonFight? fight = Running(player);
        if (fight == null)
        {
            // Free summons go first, whatever type the client asked for. The cost is settled
            // before Begin, so a refused request leaves no fight behind.
            Pb.DungeonNewConfig rules = Rules(player.World);
            // A client that has not heard of the new day pays nothing while a free one is left.
            if (record.FreeUsed < rules.dailyCall)
                record.FreeUsed++;
            else if (request.type == Pb.DungeonCallType.DungeonCallTypePay)
                player.Pay(PropertyType.Summon, rules.summonConsume, ERROR.ErrPublicNotEnough);
            else
                throw new Refusal((int)ERROR.ErrPublicNotEnough);
            fight = Begin(player);
        }
        return new Pb.DungeonCallRsp
        {
            Head = Fine, dungeonKey = fight.Key,
            amount = new Pb.CommonAmountItem { type = PropertyNames.Summon, num = player.Amount(PropertyType.Summon) },
        };
    }

    internal static DungeonFight Begin(Player owner)
    {
        // Callers look for a living boss first, since nothing here prevents a second one. The new
        // fight has to go to the end of the list because Running looks only at the last. A ninth
        // fight pushes out the oldest, which Find then no longer knows, so calls to it vanish as
        // well.
        Pb.DungeonNewConfig rules = Rules(owner.World);
        List<DungeonFight> fights = owner.Record<DungeonRecord>().Fights;
        var fight = new DungeonFight { Key = $"{owner.Uid}-{NewSecret()}", Until = owner.World.Now + rules.duration, Hp = rules.hp };
        fights.Add(fight);
        if (fights.Count > MostFights)
            fights.RemoveAt(0);
        return fight;
    }

    /// <summary>
    /// Eight random bytes become 16 hex digits. They serve both as the tail of a fight's key and as
    /// a fighter's sign.
    /// </summary>
    private static string NewSecret() => Convert.ToHexString(RandomNumberGenerator.GetBytes(KeyBytes));

    private static Pb.DungeonInfoRsp Join(Player player, Pb.DungeonInfoReq request)
    {
        // The result is not needed, but the call checks the event and fills up the shells before
        // their number goes into the reply.
        Of(player);
        if (Find(player.World, request.dungeonKey) is not var (owner, fight) || fight.Hp <= 0 || fight.Until <= player.World.Now)
            throw new Refusal(NoSuchFight);
        DungeonFighter fighter = Fighter(fight, player.Uid);
        // Each join replaces the sign, so shots that carry the one from an earlier join are
        // refused. Joining also enters the player among the fighters with no damage yet, and from
        // then on Hit tells them of the others' shots.
        fighter.Sign = NewSecret();
        if (player.World.HasNeighbours)
            DungeonNeighbours.Join(owner, fight);
        var reply = new Pb.DungeonInfoRsp
        {
            Head = Fine, remainHp = (uint)fight.Hp, remainTime = fight.Until - player.World.Now, gun = player.Amount(PropertyType.Cannonball),
            familyAssistTimes = (uint)fight.ClanCalls, dungeonKey = fight.Key, sign = fighter.Sign,
        };
        reply.damageRank.AddRange(Ranking(player.World, fight));
        return reply;
    }

    internal static DungeonFighter Fighter(DungeonFight fight, long uid)
    {
        // Creates the entry on first use. One without damage stays out of the ranking and so gets
        // no prize.
        if (!fight.Fighters.TryGetValue(uid, out DungeonFighter? fighter))
            fight.Fighters[uid] = fighter = new DungeonFighter();
        return fighter;
    }

    /// <summary>
    /// The query runs anew each time it is read, so a caller that needs a fixed order must copy it.
    /// Equal damage still gets different ranks: 300, 200 and 200 become 1, 2 and 3.
    /// </summary>
    internal static IEnumerable<Pb.DungeonRankEntry> Ranking(World world, DungeonFight fight) =>
        fight.Fighters.Where(static fighter => fighter.Value.Damage > 0).OrderByDescending(static fighter => fighter.Value.Damage)
            .Select((fighter, place) => Row(world.Player(fighter.Key), fighter.Value.Damage, place + 1));

    private static Pb.DungeonRankEntry Row(Player player, long damage, int rank) =>
        new() { uid = player.Uid, name = player.Record<AccountRecord>().Name, damage = (uint)damage, rank = rank };

    /// <summary>A shell that finds the boss dead already stays in the cannon.</summary>
    private static Pb.DungeonShotRsp Shoot(Player player, Pb.DungeonShotReq request)
    {
        Of(player);
        Pb.DungeonNewAttackConfig cannon = Cannon(player.World);
        // Here request.uid names the owner of the boss, not the shooter. The shooter needs the
        // sign from the latest Join, and the damage may be at most four times the larger of the
        // two table values: with 300 and 500 the limit is 2000.
        if (Find(player.World, request.dungeonKey) is not var (owner, fight) || owner.Uid != request.uid
            || fight.Fighters.GetValueOrDefault(player.Uid) is not { Sign.Length: > 0 } fighter || fighter.Sign != request.sign
            || request.damage > Math.Max(cannon.maxDamage, cannon.maxPerfectDamage) * MostMultiple)
            throw new Refusal(BadShot);
        if (fight.Hp > 0)
        {
            if (fight.Until <= player.World.Now)
                throw new Refusal(NoSuchFight);
            player.Pay(PropertyType.Cannonball, 1, ERROR.ErrPublicNotEnough);
            player.Record<DungeonRecord>().HasFought = true;
            // On one's own boss the scene is Self whatever the client says. Of the client's scenes
            // only Family is taken over, and the rest count as Friend.
            Hit(owner, fight, player, request.damage, owner.Uid == player.Uid ? Pb.DungeonShotScene.DungeonShotSceneSelf
                : request.scene == Pb.DungeonShotScene.DungeonShotSceneFamily ? request.scene : Pb.DungeonShotScene.DungeonShotSceneFriend);
        }
        return new Pb.DungeonShotRsp { Head = Fine, remainHp = (uint)fight.Hp, gun = player.Amount(PropertyType.Cannonball) };
    }

    internal static void Hit(Player owner, DungeonFight fight, Player shooter, long damage, Pb.DungeonShotScene scene)
    {
        // The last shot counts only for what was left: 500 against 120 is booked as 120. So Hp
        // ends at exactly zero and the fighters' damage adds up to what the boss lost. Callers
        // must not hit a boss that is dead already, or the prizes would be given again.
        damage = Math.Min(damage, fight.Hp);
        fight.Hp -= damage;
        DungeonFighter fighter = Fighter(fight, shooter.Uid);
        fighter.Scene = scene;
        fighter.Damage += damage;
        // The owner hears of shots even without having joined, and Distinct keeps an owner who did
        // join from being told twice. The shooter is left out.
        foreach (long uid in fight.Fighters.Keys.Append(owner.Uid).Distinct().Where(uid => uid != shooter.Uid && !Bots.IsBot(uid)))
            owner.World.Notify(uid, Tell(fight, shooter, damage, fighter.Damage));
        if (fight.Hp == 0)
            DungeonHelp.GivePrizes(owner, fight);
    }

    /// <summary>
    /// The outer damage is that of this shot, while the one inside rank is the shooter's total in
    /// this fight.
    /// </summary>
    private static JObject Tell(DungeonFight fight, Player shooter, long damage, long total)
    {
        string name = shooter.Record<AccountRecord>().Name;
        return new JObject
        {
            ["msgType"] = SocketMessageType.MsgTypeDungeonShot, ["dungeonKey"] = fight.Key, ["uid"] = shooter.Uid, ["nick"] = name,
            ["damage"] = damage, ["remainHp"] = fight.Hp, ["rank"] = new JObject { ["uid"] = shooter.Uid, ["name"] = name, ["damage"] = total },
        };
    }
}
