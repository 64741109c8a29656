/*
 * Runs a digging game in which tools clear cells of a shaft until its box is reached, and the box
 * pays prizes and leads to a deeper shaft after a wait. Dig checks and charges a tool, then Break
 * clears each cell and Find pays what lay there; OpenBox pays the box and draws the next shaft,
 * and SkipWait buys off the wait. The state of the current run is in the CoinMinerRecord, which is
 * reached through Mine, while MiningToolsRecord holds the welcome gift and the shovel clock.
 * Pieces that are found can be traded in sets by TradeSet.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>An event in which players dig down to a lucky box, round after round, and trade what they find.</summary>
public sealed class CoinMiner : IFeature
{
    public const string Id = "mining";

    private const int Variants = 2;
    private const int FirstRows = 12, MoreRows = 2, MostRows = 24;

    /// <summary>The client's clock may be ahead.</summary>
    private const int Early = 3;
    private const int ShovelEvery = 15 * 60, MostSuppliedShovels = 10;

    private static readonly PropertyType[] s_tools = [PropertyType.MiningItemShovel, PropertyType.MiningItemBomb, PropertyType.MiningItemMissile];
    /// <summary>
    /// The order matters: the sets in the exchange table name pieces by their place here, counted
    /// from 1.
    /// </summary>
    private static readonly PropertyType[] s_pieces =
    [
        PropertyType.MiningBaby1, PropertyType.MiningBaby2, PropertyType.MiningBaby3,
        PropertyType.MiningBaby4, PropertyType.MiningBaby5, PropertyType.MiningBaby6,
    ];

    public void Register(Registry on)
    {
        on.Spin(static (player, outcome, _) => Count(player, outcome));
        on.Always(Id, Calendar.CoinMineIsland, 5 * Calendar.Day, variants: Variants);
        on.Activity(ActivityPlace.Left, static player => Events.Running(player, Id) is not { } run ? null : new JObject
        {
            ["id"] = Id, ["SID"] = run.Sid, ["uniqueID"] = $"{Id}:{run.Sid}", ["countdown"] = run.Until - player.World.Now,
        }.WithPrizes(() => Coins.Scale(player, Grade(player, AwardGradeType.Final))));
        // A box that was reached but not opened is still paid when the run is over. One that was
        // opened is not paid again, since OpenBox has already moved on to the next shaft.
        on.Rest<CoinMinerRecord>(Id, static (player, mine) =>
        {
            MineRanks.Pay(player);
            return HasReached(mine) ? BoxPrizes(player) : [];
        });
        on.Command<GameMiningDetailReq, GameMiningDetailRsp>(CMD.GameMiningDetailReq, (player, _) => Show(player));
        on.Command<GameMiningUseItemReq, GameMiningUseItemRsp>(CMD.GameMiningUseItemReq, Dig);
        // Answered with an empty reply and without any change: the whole shaft is already sent by
        // Show and OpenBox.
        on.Command<GameMiningAddRowReq, GameMiningAddRowRsp>(CMD.GameMiningAddRowReq, static (_, _) => new GameMiningAddRowRsp());
        on.Command<GameMiningRewardReq, GameMiningRewardRsp>(CMD.GameMiningFinalAwardReq, (player, _) => OpenBox(player));
        on.Command<GameMiningFlushReq, GameMiningFlushRsp>(CMD.GameMiningFlushReq, (player, _) => SkipWait(player));
        on.Command<GameMiningBabyTradeReq, GameMiningBabyTradeRsp>(CMD.GameMiningTradeReq, TradeSet);
    }

    private static SnoutkinMiningConstantConfig Rules(Player player) => player.World.Tables.Get<SnoutkinMiningConstantConfigAry>("SnoutkinMiningConstant").Ary[0];
    private static long FlushPrice(Player player) => long.Parse(Rules(player).FlushPrice, System.Globalization.CultureInfo.InvariantCulture);

    private static IEnumerable<Reward> Grade(Player player, AwardGradeType grade) =>
        player.World.Tables.Get<SnoutkinMiningGradeAwardConfigAry>("SnoutkinMiningGradeAward").Ary.Where(row => row.GradeType == grade).SelectMany(static row => row.Rewards);

    /// <summary>Takes away what is left from an earlier run.</summary>
    internal static void Renew(Player player)
    {
        // Called only for its effect: asking for the record of the running event replaces one of
        // an earlier run.
        if (Events.Running(player, Id) != null)
            Mine(player);
    }

    /// <summary>The player's mine in the running event; each run begins at the surface.</summary>
    private static CoinMinerRecord Mine(Player player) => player.Record<CoinMinerRecord>(Events.Require(player, Id), mine => NextShaft(player, mine));

    private static void NextShaft(Player player, CoinMinerRecord mine)
    {
        // The round is raised after it is used, so the first shaft has 12 rows, the second 14, and
        // from the seventh on each has 24.
        mine.Cells = MineShaft.Draw(player.World.Dice, Math.Min(MostRows, FirstRows + MoreRows * mine.Round++));
        (mine.IsBoxHit, mine.Deepest) = (false, 0);
    }

    private static IEnumerable<int> Cells(Player player, CoinMinerRecord mine) =>
        MineShaft.Encode(mine.Cells, player.World.Tables.Get<SnoutkinMiningCellConfigAry>("SnoutkinMiningCell").Ary.Count);

    private static long Wait(Player player, CoinMinerRecord mine) => Math.Max(0, mine.Opens - player.World.Now);

    private static GameMiningDetailRsp Show(Player player)
    {
        CoinMinerRecord mine = Mine(player);
        MiningToolsRecord tools = player.Record<MiningToolsRecord>();
        // The gift is given once per player record and before Supply, so that shovels in it
        // already count towards the supply limit.
        if (!tools.HasGift)
            player.Give(Grade(player, AwardGradeType.NewGuide));
        tools.HasGift = true;
        Supply(player, tools);
        long wait = Wait(player, mine);
        var reply = new GameMiningDetailRsp
        {
            Cells = { Cells(player, mine) },
            Items = { s_tools.Concat(s_pieces).Select(type => Held(player, type)) },
            FlushTime = wait, FlushDiamond = FlushPrice(player),
            TradeNum = mine.Trades, MaxTradeNum = MostTrades(player, mine),
            NewGuild = !tools.HasDug && wait == 0 && player.Amount(PropertyType.MiningItemShovel) > 0,
        };
        // These are only shown to the client; the gift itself was given above.
        if (reply.NewGuild)
            reply.NewGuideRewards.AddRange(Grade(player, AwardGradeType.NewGuide));
        return reply;
    }

    private static Reward Held(Player player, PropertyType type) => new() { PropID = type, Total = player.Amount(type) };

    /// <summary>Whoever attacks and raids finds shovels on the way.</summary>
    public static void Count(Player player, SpinOutcome outcome)
    {
        // The pattern covers both outcomes before the event is checked, so neither gives a shovel
        // while no event runs.
        if (outcome is SpinOutcome.AttackHit or SpinOutcome.RaidKing && Events.Running(player, Id) != null)
            player.Give(PropertyType.MiningItemShovel, 1);
    }

    /// <summary>Who has few shovels gets one every quarter of an hour.</summary>
    private static void Supply(Player player, MiningToolsRecord tools)
    {
        // Supply is worked out only when the mine is shown, from the whole quarters of an hour
        // since the clock was last set.
        long now = player.World.Now, due = (now - tools.Supplied) / ShovelEvery;
        long missing = MostSuppliedShovels - player.Amount(PropertyType.MiningItemShovel);
        // The first visit and a full stock both set the clock to now, so time spent with 10 or
        // more shovels earns nothing later.
        if (tools.Supplied == 0 || missing <= 0)
        {
            tools.Supplied = now;
            return;
        }
        if (due < 1)
            return;
        player.Give(PropertyType.MiningItemShovel, Math.Min(due, missing));
        // The clock moves by whole quarters only and keeps the rest. After 2000 seconds with 6
        // shovels, 2 are given and 200 seconds count towards the next. Quarters beyond the limit
        // lapse: with 9 shovels and 5 due, 1 is given and the clock still moves by 5.
        tools.Supplied += due * ShovelEvery;
    }

    private static GameMiningUseItemRsp Dig(Player player, GameMiningUseItemReq request)
    {
        CoinMinerRecord mine = Mine(player);
        // The most cells that one use of the tool may clear. Anything else gets 0 and is refused
        // below, since at least one cell is required.
        int most = request.ItemType switch
        {
            PropertyType.MiningItemShovel => 1,
            PropertyType.MiningItemBomb => 8,
            PropertyType.MiningItemMissile => 5,
            _ => 0,
        };
        // Repeated cells count once, against the tool's limit as well as for what is found.
        List<int> cells = [.. request.DestroyCells.Distinct()];
        // All checks come before the payment, so a refused request costs no tool. The index bounds
        // are tested before the cell is read.
        if (cells.Count < 1 || cells.Count > most || Wait(player, mine) > Early
            || cells.Exists(cell => cell < 0 || cell >= mine.Cells.Length || mine.Cells[cell] == MineShaft.Rock))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        var reply = new GameMiningUseItemRsp();
        // All dug already: the answer to the first request was lost.
        if (cells.Exists(cell => mine.Cells[cell] != MineShaft.Empty))
        {
            player.Pay(request.ItemType, 1, ERROR.ErrPublicNotEnough);
            player.Record<MiningToolsRecord>().HasDug = true;
            // Digging may begin up to 3 seconds early, so the wait is ended here. Forgetting the
            // last box is what lets OpenBox pay the next one; until this first paid dig it repeats
            // its old answer.
            mine.Opens = 0;
            mine.LastBox.Clear();
        }
        foreach (int cell in cells)
            Break(player, mine, cell, reply);
        // What a bomb finds may be the tool itself.
        reply.Consume = Held(player, request.ItemType);
        // Totals are set again after all cells are done, because a later find of the same type
        // makes an earlier total stale.
        foreach (Reward found in reply.UpdateItems.Values)
            found.Total = player.Amount(found.PropID);
        return reply;
    }

    private static void Break(Player player, CoinMinerRecord mine, int cell, GameMiningUseItemRsp reply)
    {
        int kind = mine.Cells[cell];
        // Rows count from 1, and the deepest one never goes back within a shaft.
        mine.Deepest = Math.Max(mine.Deepest, cell / MineShaft.Columns + 1);
        // The box cell stays as it is instead of becoming empty; only the flag records the hit.
        if (kind == MineShaft.Box)
        {
            mine.IsBoxHit = true;
            return;
        }
        mine.Cells[cell] = MineShaft.Empty;
        if (kind >= MineShaft.FirstFind)
            reply.UpdateItems[cell] = Find(player, kind);
    }

    private static Reward Find(Player player, int kind)
    {
        PropertyType type = player.World.Tables.Get<SnoutkinMiningCellConfigAry>("SnoutkinMiningCell").Ary.First(row => row.ID == kind).PropID;
        // The upper bounds are exclusive: 40,000 to 120,000 coins before scaling, 1 to 3 energy, 2
        // to 5 diamonds. MiningBaby only stands for a piece, and Piece draws which one.
        return type switch
        {
            PropertyType.Money => player.Give(type, Coins.Scale(player, player.World.Dice.Next(4, 13) * 10_000L)),
            PropertyType.Energy => player.Give(type, player.World.Dice.Next(1, 4)),
            PropertyType.Diamond => player.Give(type, player.World.Dice.Next(2, 6)),
            PropertyType.MiningBaby => player.Give(Piece(player), 1),
            _ => player.Give(type, 1),
        };
    }

    private static PropertyType Piece(Player player)
    {
        var rows = player.World.Tables.Get<SnoutkinMiningBabyConfigAry>("SnoutkinMiningBaby").Ary;
        // A draw by weight. With weights 5, 3 and 2, a roll of 6 leaves 1 after the first row and
        // -2 after the second, so the second is taken.
        long left = player.World.Dice.NextInt64(rows.Sum(static row => row.Weight));
        foreach (SnoutkinMiningBabyConfig row in rows)
            if ((left -= row.Weight) < 0)
                return row.PropID;
        // Reached when the weights add up to 0, as no row can then bring the rest below zero.
        return s_pieces[0];
    }

    private static bool HasReached(CoinMinerRecord mine) => mine.IsBoxHit || MineShaft.IsBoxOpen(mine.Cells);

    /// <summary>
    /// Each call draws a new piece, so the outcome has to be kept if it is to be shown again.
    /// </summary>
    private static IEnumerable<Reward> BoxPrizes(Player player) =>
        Coins.Scale(player, Grade(player, AwardGradeType.Final)).Append(new Reward { PropID = Piece(player), Incr = 1 });

    private static GameMiningRewardRsp OpenBox(Player player)
    {
        CoinMinerRecord mine = Mine(player);
        // A filled LastBox means that this box is paid already: a repeated request gets the same
        // gains with current totals, and nothing is given twice.
        if (mine.LastBox.Count == 0)
        {
            if (!HasReached(mine))
                throw new Refusal((int)ERROR.ErrInvalidParam);
            foreach (Reward reward in player.Give(BoxPrizes(player)))
                mine.LastBox[reward.PropID] = reward.Incr;
            // Must come before NextShaft, which replaces the cells whose rows are counted here.
            mine.RowsBefore += mine.Cells.Length / MineShaft.Columns;
            NextShaft(player, mine);
            mine.Opens = player.World.Now + Rules(player).FlushTime;
        }
        return new GameMiningRewardRsp
        {
            Rewards = { mine.LastBox.Select(gain => new Reward { PropID = gain.Key, Incr = gain.Value, Total = player.Amount(gain.Key) }) },
            FlushTime = Math.Max(1, Wait(player, mine)),
            Cells = { Cells(player, mine) },
        };
    }

    private static GameMiningFlushRsp SkipWait(Player player)
    {
        CoinMinerRecord mine = Mine(player);
        // Costs diamonds only while there is something to wait for, so a repeated request is free.
        if (Wait(player, mine) > 0)
            player.Pay(PropertyType.Diamond, FlushPrice(player), ERROR.ErrPublicNotEnough);
        mine.Opens = 0;
        return new GameMiningFlushRsp { Diamond = Held(player, PropertyType.Diamond), FlushDiamond = FlushPrice(player) };
    }

    /// <summary>
    /// Extra trades are kept in the record of the run, so they do not carry over into the next one.
    /// </summary>
    private static long MostTrades(Player player, CoinMinerRecord mine) => Rules(player).TradeNum + mine.MoreTrades;

    /// <returns>How many sets may be swapped now.</returns>
    public static long AllowMoreTrades(Player player)
    {
        CoinMinerRecord mine = Mine(player);
        mine.MoreTrades++;
        return MostTrades(player, mine);
    }

    private static GameMiningBabyTradeRsp TradeSet(Player player, GameMiningBabyTradeReq request)
    {
        CoinMinerRecord mine = Mine(player);
        long sid = Events.Running(player, Id)!.Sid;
        // Sets belong to one run variant by its SID; an index that is not offered in it is
        // refused.
        SnoutkinMiningExchangeConfig set = player.World.Tables.Get<SnoutkinMiningExchangeConfigAry>("SnoutkinMiningExchange").Ary
            .FirstOrDefault(row => row.SID == sid && row.Index == request.GroupId) ?? throw new Refusal((int)ERROR.ErrInvalidParam);
        if (mine.Trades >= MostTrades(player, mine))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // An index of 1_3 asks for the first and third piece. A number that occurs twice costs one
        // piece only.
        PropertyType[] pieces = [.. set.Index.Split('_').Select(static number => s_pieces[int.Parse(number, System.Globalization.CultureInfo.InvariantCulture) - 1]).Distinct()];
        foreach (PropertyType piece in pieces)
            player.Pay(piece, 1, ERROR.ErrPublicNotEnough);
        mine.Trades++;
        // Coins are scaled to the player, while other rewards are given as they stand in the
        // table.
        return new GameMiningBabyTradeRsp
        {
            GroupId = set.Index,
            Rewards = { set.Rewards.Select(reward => player.Give(reward.PropID, reward.PropID == PropertyType.Money ? Coins.Scale(player, reward.Incr) : reward.Incr, reward.ID)) },
            Items = { pieces.Select(piece => Held(player, piece)) },
            TradeNum = mine.Trades, MaxTradeNum = MostTrades(player, mine),
        };
    }
}
