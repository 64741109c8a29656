/*
 * Runs a game in which darts open the boxes of a pool: it lists the pools within reach, shows one,
 * takes throws and sells a refill. Requests pass through Own, which starts the player's record for
 * the run and hands out the day's darts, and those that name a pool go on through Target, which
 * lets in the player, friends and enemies. The pools are kept by Pools, whose Of brings a pool up
 * to date whenever it is read, so refills and visits need no timer here. When somebody else takes
 * the great prize of a player's pool, Pools.Open notes a share for the owner, and List pays it.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Everybody has a pool with seven boxes behind balloons. Darts open them: in one's own pool, at friends' and at enemies'.</summary>
public sealed class LuckyPool : IFeature
{
    public const string Id = "luckyPool";
    private const int FirstDarts = 6, DailyDarts = 3, MostFound = 10, Price = 1, RefreshPrice = 15;

    /// <summary>Percent of the great prize that the pool's owner gets when somebody else wins it.</summary>
    private const int Share = 50;
    /// <summary>
    /// The limit holds for friends and enemies separately, as each list goes through Rows by
    /// itself.
    /// </summary>
    private const int MostRows = 30;
    /// <summary>
    /// These go out in ret as ordinary answers, not as refusals, and neither costs a dart.
    /// </summary>
    private const int BoxTaken = -4, SuperTaken = -5;

    /// <summary>In one of so many throws at another's pool somebody was quicker.</summary>
    private const int Quicker = 14;

    /// <summary>
    /// The numbers are sent to the client as they stand, in role.
    /// </summary>
    private enum Role { Enemy = -1, Myself, Friend }

    public void Register(Registry on)
    {
        on.Spin(static (player, outcome, _) => Count(player, outcome));
        on.Always(Id, Calendar.PoolIsland, 3 * Calendar.Day);
        on.Activity(ActivityPlace.Activity, static player => Events.Entry(player, Id).WithPrizes(() => Pools.GreatPrize(player)));
        on.Form(URLs.LuckyPoolList, static (player, _) => List(player));
        on.Form(URLs.LuckyPoolDetail, static (player, form) => Data(Show(player, Target(player, form))));
        on.Form(URLs.LuckyPoolBeatBox, Throw);
        on.Form(URLs.LuckyPoolRefresh, static (player, _) => Refresh(player));
    }

    private static JObject Data(JObject data) => new() { ["data"] = data };

    /// <summary>Whoever wins a raid on the cash king finds a dart.</summary>
    public static void Count(Player player, SpinOutcome outcome)
    {
        if (outcome == SpinOutcome.RaidKing && Events.Running(player, Id) != null)
            player.Find(PropertyType.Dart, MostFound);
    }

    /// <summary>The player's own pool. Each run begins with a full one and a handful of darts, and each day brings some more.</summary>
    private static LuckyPoolRecord Own(Player player)
    {
        long today = player.World.Day();
        // The callback that begins a run sets Day too, so the first day brings 6 darts and not 6 +
        // 3.
        LuckyPoolRecord pool = player.Record<LuckyPoolRecord>(Events.Require(player, Id), begun =>
        {
            Pools.Fill(player, begun);
            player.Give(PropertyType.Dart, FirstDarts);
            begun.Day = today;
        });
        // Missed days are not made up for: after three days away there are still just 3 darts.
        if (pool.Day != today)
            player.Give(PropertyType.Dart, DailyDarts);
        pool.Day = today;
        return Pools.Of(player);
    }

    private static JObject List(Player player)
    {
        // Own comes first, so that Counts already includes today's darts.
        Own(player);
        JObject data = Counts(player);
        data["friendList"] = Rows(player, Friends.Of(player).Friends, Role.Friend);
        // The latest enemies go first because Rows cuts the list to its limit before it sorts by
        // boxes.
        data["enemyList"] = Rows(player, player.Record<BadGuysRecord>().Guys.OrderByDescending(static guy => guy.Last).Select(static guy => guy.Uid), Role.Enemy);
        if (player.Record<PoolShareRecord>() is { Winner: not 0 } share)
            PayShare(player, share, data);
        return Data(data);
    }

    /// <summary>
    /// Pays half of the coins that Pools.Open has noted, so 2,000,000 bring 1,000,000. Clearing
    /// Winner afterwards keeps the next list from paying again.
    /// </summary>
    private static void PayShare(Player player, PoolShareRecord share, JObject data)
    {
        data["fname"] = player.World.Player(share.Winner).Record<AccountRecord>().Name;
        data["rate"] = Share;
        data["reward"] = new List<Reward> { player.Give(PropertyType.Money, share.WinnerCoins * Share / 100) }.ToJson();
        share.Winner = 0;
    }

    /// <summary>Pools with the most boxes stand first.</summary>
    private static JArray Rows(Player player, IEnumerable<long> owners, Role role) =>
        new(owners.Where(uid => role == RoleOf(player, uid)).Take(MostRows).Select(player.World.Player)
            .Select(owner => (Card: PlayerCard.ToJson(owner), Left: Pools.Left(Pools.Of(owner))))
            .OrderByDescending(static row => row.Left).Select(row =>
            {
                (row.Card["boxNum"], row.Card["role"]) = (row.Left, (int)role);
                return row.Card;
            }));

    /// <summary>
    /// Friends are checked before enemies, so somebody who is both counts as a friend and Rows
    /// leaves him out of the enemies. Null means a stranger.
    /// </summary>
    private static Role? RoleOf(Player player, long uid) =>
        uid == player.Uid ? Role.Myself
        : Friends.Of(player).Friends.Contains(uid) ? Role.Friend
        : player.Record<BadGuysRecord>().Guys.Exists(guy => guy.Uid == uid) ? Role.Enemy : null;

    /// <summary>
    /// Without tuid the player's own pool is meant. Strangers are refused here, and Show relies on
    /// that when it takes the role as given.
    /// </summary>
    private static Player Target(Player player, Form form)
    {
        Own(player);
        long uid = form.Number("tuid", player.Uid);
        return RoleOf(player, uid) == null ? throw new Refusal((int)ERROR.ErrInvalidParam) : player.World.Player(uid);
    }

    /// <summary>
    /// Tells about the player's own pool and darts, whichever pool is being shown. FullAt is 0
    /// while a pool is open, which would make freezeTime negative without the floor.
    /// </summary>
    private static JObject Counts(Player player)
    {
        LuckyPoolRecord own = Pools.Of(player);
        return new JObject
        {
            ["myDart"] = player.Amount(PropertyType.Dart),
            ["myBoxNum"] = Pools.Left(own),
            ["needDart"] = Price,
            ["freezeTime"] = Math.Max(0, own.FullAt - player.World.Now),
            ["remainTime"] = Events.Require(player, Id).Until - player.World.Now,
            ["refreshTmoney"] = RefreshPrice,
        };
    }

    private static JObject Show(Player player, Player owner)
    {
        JObject data = Counts(player);
        data["role"] = (int)RoleOf(player, owner.Uid)!;
        data["box"] = Boxes(owner);
        return data;
    }

    /// <summary>What lies in closed boxes is nobody's business.</summary>
    private static JArray Boxes(Player owner) => new(Pools.Of(owner).Boxes.Select((box, i) =>
    {
        JObject card = box.Opener == 0 ? [] : PlayerCard.ToJson(owner.World.Player(box.Opener));
        // Counted from 1, and Throw takes the same number back.
        card["number"] = i + 1;
        card["reward"] = box.Opener == 0 ? [] : new JArray(new JObject { ["type"] = PropertyNames.GetPropertyName(box.Type), ["value"] = box.Amount });
        return card;
    }));

    private static JObject Throw(Player player, Form form)
    {
        Player owner = Target(player, form);
        LuckyPoolRecord pool = Pools.Of(owner);
        // A number outside the pool finds no box and is refused before anything changes.
        PoolBox box = pool.Boxes.ElementAtOrDefault((int)form.Number("number") - 1) ?? throw new Refusal((int)ERROR.ErrInvalidParam);
        // The answer to the first throw was lost: it is given again, and costs nothing.
        if (box.Opener == player.Uid)
            return Won(player, owner, box, [.. Pools.Prizes(box).Select(prize => new Reward { PropID = prize.Type, Incr = prize.Amount, Total = player.Amount(prize.Type) })]);
        // Open leaves a box alone that is already taken, so this matters only for a closed one. If
        // the great prize goes this way, FullAt is set and the next check answers; with another
        // box it is the check after that.
        if (owner.Uid != player.Uid && player.World.Dice.Next(Quicker) == 0)
            Pools.Open(owner, box, Bots.Random(player.World));
        // Once the great prize is gone, the boxes still closed are out of reach too.
        if (pool.FullAt != 0)
            return new JObject { ["ret"] = SuperTaken };
        if (box.Opener != 0)
            return new JObject { ["ret"] = BoxTaken, ["data"] = new JObject { ["box"] = Boxes(owner) } };
        // Paid only after the checks above, so whoever comes too late keeps the dart.
        player.Pay(PropertyType.Dart, Price, ERROR.ErrPropsInsufficient);
        // Open scales coins to the thrower and writes the sum into the box, so Prizes must be read
        // after it.
        Pools.Open(owner, box, player);
        return Won(player, owner, box, [.. Pools.Prizes(box).Select(prize => player.Give(prize.Type, prize.Amount))]);
    }

    /// <summary>
    /// Serves a first answer and a repeated one alike. The box is open by now, so Show reveals what
    /// was in it.
    /// </summary>
    private static JObject Won(Player player, Player owner, PoolBox box, List<Reward> rewards)
    {
        JObject data = Show(player, owner);
        data["isBig"] = box.IsSuper ? 1 : 0;
        data["reward"] = rewards.ToJson();
        return Data(data);
    }

    /// <summary>A pool that is full already costs nothing: the answer to the first request was lost.</summary>
    private static JObject Refresh(Player player)
    {
        LuckyPoolRecord pool = Own(player);
        if (pool.FullAt != 0)
        {
            // Fill sets FullAt back to 0, and by that a repeated request is known and not charged.
            player.Pay(PropertyType.Diamond, RefreshPrice, ERROR.ErrPublicNotEnough);
            Pools.Fill(player, pool);
        }
        return Data(new JObject { ["tmoney"] = player.Amount(PropertyType.Diamond) });
    }
}
