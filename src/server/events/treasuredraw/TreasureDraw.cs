/*
 * Runs a board game in which bells open cells at random, ring by ring. Explore checks the ring,
 * takes the bells, picks a closed cell by weight, gives its reward and, behind a gate, opens the
 * next ring for a limited number of tries and minutes. Trophies and lamps found on the way
 * complete two sets, each paid once per record. When the last outer cell is open, Deal closes the
 * whole board again. TreasureDrawRecord holds this state, and Show reports it after giving the
 * day's bells.
 */
namespace Snoutkin.Server;

/// <summary>Bells open the cells of a board with three rings. Some cells are gates to the next ring inside.</summary>
public sealed class TreasureDraw : IFeature
{
    public const string Id = "treasureDraw";

    private const int Outer = 1, PresentBells = 8;
    private const PropertyType Bell = PropertyType.TreasureDrawBell;
    /// <summary>
    /// The position plus one is the set number used in Exchanged, NotSought and the tables:
    /// trophies are 1, lamps 2. Reordering would mix up stored sets. For any other reward IndexOf
    /// gives -1, hence 0, which is no set, so CellRewards leaves it alone.
    /// </summary>
    private static readonly PropertyType[] s_collections = [PropertyType.TreasureDrawTrophy, PropertyType.TreasureDrawLamp];

    public void Register(Registry on)
    {
        on.Always(Id, Calendar.FirstIsland, Treasures.Seconds, when: static player => Treasures.IsNext(player, Id));
        on.Activity(ActivityPlace.Right, static player => Events.Entry(player, Id));
        on.Command<TreasureDrawInfoReq, TreasureDrawInfoRsp>(CMD.ActionTreasureDrawInfoReq, static (player, _) => Show(player));
        on.Command<TreasureDrawExploreReq, TreasureDrawExploreRsp>(CMD.ActionTreasureDrawExploreReq, Explore);
    }

    public static long FirstIsland(World world) => world.Tables.Get<TreasureDrawRoomConfigAry>("TreasureDrawRoom").Ary.Min(static room => room.RoomLow);

    private static IList<TreasureDrawGridConfig> Cells(Player player) => player.World.Tables.Get<TreasureDrawGridConfigAry>("TreasureDrawGrid").Ary;
    private static IList<TreasureDrawRingConfig> Rings(Player player) => player.World.Tables.Get<TreasureDrawRingConfigAry>("TreasureDrawRing").Ary;
    private static IList<TreasureDrawPackConfig> Packs(Player player) => player.World.Tables.Get<TreasureDrawPackConfigAry>("TreasureDrawPack").Ary;
    private static TreasureDrawBaseConfig Base(Player player) => player.World.Tables.Get<TreasureDrawBaseConfigAry>("TreasureDrawBase").Ary[0];

    /// <summary>Nobody looks for pieces of a collection that was complete when the board was dealt.</summary>
    private static IEnumerable<Reward> CellRewards(Player player, TreasureDrawRecord draw, int cell) =>
        Coins.Scale(player, player.World.Tables.Get<TreasureDrawRoomGridConfigAry>("TreasureDrawRoomGrid").Ary.First(row => row.Level == cell).Rewards
            .Select(reward => draw.NotSought.Contains(Array.IndexOf(s_collections, reward.PropID) + 1) ? Base(player).Compensate : reward));

    private static IEnumerable<Reward> SetRewards(Player player, int set) =>
        Coins.Scale(player, player.World.Tables.Get<TreasureDrawRoomExchangeConfigAry>("TreasureDrawRoomExchange").Ary.First(row => row.Level == set).Rewards);

    private static long Needed(Player player, int set) =>
        player.World.Tables.Get<TreasureDrawExchangeConfigAry>("TreasureDrawExchange").Ary.First(row => row.Type == set).NeedNum;

    /// <summary>
    /// The set-up callback empties both collections, so that leftover pieces do not count towards
    /// the sets of this record. Bells are left as they are.
    /// </summary>
    private static TreasureDrawRecord Of(Player player) => player.Record<TreasureDrawRecord>(Events.Require(player, Id), _ =>
    {
        foreach (PropertyType collection in s_collections)
            player.SetAmount(collection, 0);
    });

    /// <summary>Rings that are open stay open.</summary>
    private static void Deal(TreasureDrawRecord draw)
    {
        // Clears the cells of all rings, not just the outer one, so inner cells can be won again
        // too.
        draw.Explored.Clear();
        // A copy, not the same set: a collection completed during this board goes into Exchanged,
        // while the cells keep the rewards they were dealt with until the next deal.
        draw.NotSought = [.. draw.Exchanged];
    }

    private static TreasureDrawInfoRsp Show(Player player)
    {
        TreasureDrawRecord draw = Of(player);
        long now = player.World.Now;
        // One present per day number, given before the reply reads the amount of bells.
        if (draw.Present != player.World.Day())
            player.Give(Bell, PresentBells);
        draw.Present = player.World.Day();
        return new TreasureDrawInfoRsp
        {
            Bell = player.Amount(Bell),
            Trophy = player.Amount(PropertyType.TreasureDrawTrophy),
            Lamp = player.Amount(PropertyType.TreasureDrawLamp),
            Grids =
            {
                Cells(player).Select(cell => new TreasureDrawGridItem
                {
                    ID = cell.GridID, RingType = cell.RingType, IsExplored = draw.Explored.Contains(cell.GridID), IsEntry = cell.IsEntry == 1,
                    Rewards = { CellRewards(player, draw, cell.GridID) },
                }),
            },
            Rings = { Rings(player).Select(ring => RingInfo(draw, ring, now)) },
            Packs = { Packs(player).Select(pack => new TreasureDrawPackInfo { PID = pack.ProductID, TimesLimit = pack.TimesLimit, CurTimes = draw.Bought.GetValueOrDefault(pack.ProductID) }) },
            TrophyReward = Set(player, draw, 1),
            LampReward = Set(player, draw, 2),
            ThemePackTab = Base(player).PackTab,
        };
    }

    /// <summary>
    /// A ring that no gate has opened has no entry: tries count as 0 and the end as now, which
    /// gives 0 seconds. An end already past is also cut to 0.
    /// </summary>
    private static TreasureDrawRingInfo RingInfo(TreasureDrawRecord draw, TreasureDrawRingConfig ring, long now)
    {
        OpenRing? open = draw.Rings.GetValueOrDefault(ring.RingType);
        return new TreasureDrawRingInfo
        {
            Type = ring.RingType, NeedBell = ring.NeedBell, TimesLimit = ring.TimesLimit, MinutesLimit = ring.MinutesLimit,
            TimesLeft = open?.Left ?? 0, SecondsLeft = (int)Math.Max(0, (open?.Until ?? now) - now),
        };
    }

    private static TreasureDrawExchangeItem Set(Player player, TreasureDrawRecord draw, int set) =>
        new() { NeedNum = Needed(player, set), IsExchanged = draw.Exchanged.Contains(set), Rewards = { SetRewards(player, set) } };

    private static TreasureDrawExploreRsp Explore(Player player, TreasureDrawExploreReq request)
    {
        TreasureDrawRecord draw = Of(player);
        TreasureDrawRingConfig ring = Rings(player).FirstOrDefault(row => row.RingType == request.Type) ?? throw new Refusal((int)ERROR.ErrInvalidParam);
        // Taken before the new cell is opened, so the count includes it; further down, a count of
        // 1 therefore means that this was the last one.
        var closed = Cells(player).Where(cell => cell.RingType == ring.RingType && !draw.Explored.Contains(cell.GridID)).ToList();
        if (closed.Count == 0)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // The outer ring is open to everyone. Other rings need a gate found before, and entering
        // uses up one try.
        if (ring.RingType != Outer)
            Enter(draw, ring.RingType, player.World.Now);
        player.Pay(Bell, ring.NeedBell, ERROR.ErrPublicNotEnough);

        TreasureDrawGridConfig cell = Pick(player, closed);
        draw.Explored.Add(cell.GridID);
        // The bells that a cell brings are counted when they have been shown.
        var reply = new TreasureDrawExploreRsp { Bell = player.Amount(Bell), GridID = cell.GridID, IsEntry = cell.IsEntry == 1 };
        // Must come before Deal, which may change NotSought and with it what this cell is worth.
        reply.GridReward.AddRange(player.Give(CellRewards(player, draw, cell.GridID)));
        // Finding a gate again replaces the old entry: tries and time start afresh and are not
        // added up. With 5 minutes, Until becomes now + 300. A gate without a ring behind it opens
        // nothing.
        if (cell.IsEntry == 1 && Rings(player).FirstOrDefault(row => row.RingType == ring.RingType + 1) is { } inside)
            draw.Rings[inside.RingType] = new OpenRing { Left = inside.TimesLimit, Until = player.World.Now + inside.MinutesLimit * 60 };
        // Checked after the cell's reward is given, since that may be the missing piece.
        reply.TrophyExchangeReward.AddRange(Complete(player, draw, 1));
        reply.LampExchangeReward.AddRange(Complete(player, draw, 2));
        (reply.Trophy, reply.Lamp) = (player.Amount(PropertyType.TreasureDrawTrophy), player.Amount(PropertyType.TreasureDrawLamp));
        // Inner rings do not trigger a new board. An inner ring with all cells open stays refused
        // until the outer one is finished.
        reply.NeedRefresh = ring.RingType == Outer && closed.Count == 1;
        if (reply.NeedRefresh)
            Deal(draw);
        return reply;
    }

    private static void Enter(TreasureDrawRecord draw, int ring, long now)
    {
        // Both limits must hold: at least one try left and an end still in the future. At the very
        // second of Until the ring is shut.
        if (draw.Rings.GetValueOrDefault(ring) is not { Left: > 0 } open || open.Until <= now)
            throw new Refusal((int)ERROR.ErrPublicLocked);
        open.Left--;
    }

    /// <summary>A gate is never the last cell of its ring: nobody would have time to go through.</summary>
    private static TreasureDrawGridConfig Pick(Player player, List<TreasureDrawGridConfig> closed)
    {
        var gates = closed.FindAll(static cell => cell.IsEntry == 1);
        // When a single plain cell is left beside the gates, the draw is limited to the gates.
        // With 2 gates and 1 plain cell closed, 3 == 2 + 1 picks a gate; with 2 and 2 all four
        // take part.
        var choice = gates.Count > 0 && closed.Count == gates.Count + 1 ? gates : closed;
        int left = player.World.Dice.Next(choice.Sum(static cell => cell.Weight));
        // Find visits the cells in order and each takes its weight off the draw. With weights 5
        // and 15 and a draw of 7, the first leaves 2 and the second goes below 0 and is picked.
        return choice.Find(cell => (left -= cell.Weight) < 0) ?? choice[^1];
    }

    /// <summary>
    /// Add comes last, so a set is marked only when enough pieces are there, and it returns false
    /// once the set was paid. The pieces are counted here, not taken away.
    /// </summary>
    private static List<Reward> Complete(Player player, TreasureDrawRecord draw, int set) =>
        player.Amount(s_collections[set - 1]) >= Needed(player, set) && draw.Exchanged.Add(set) ? player.Give(SetRewards(player, set)) : [];

    /// <summary>Refuses a pack that the player has bought too often; counts it otherwise.</summary>
    public static void Buy(Player player, string pid, long times)
    {
        // An unknown pid is ignored without an error; a known one may reach TimesLimit but not
        // pass it.
        if (Packs(player).FirstOrDefault(pack => pack.ProductID == pid) is not { } pack)
            return;
        TreasureDrawRecord draw = Of(player);
        int bought = draw.Bought.GetValueOrDefault(pid);
        if (bought + times > pack.TimesLimit)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        draw.Bought[pid] = bought + (int)times;
    }
}
