/*
 * Runs a three-day event in which party coins buy draws from a weighted ring of prizes. Coins come
 * from raids, a daily present and the shop; Draw spends them, and DrawForFilm gives one draw
 * without payment. Both end in the same private Draw, which raises three counts in the
 * PartyRecord: Luck towards a certain great prize, Progress towards the stages, and Hits, which
 * choose each cell's next prize. Stages are paid by PayStage on request or by the rest handler
 * after the run, and Paid keeps either from paying one twice.
 */
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>For three days in a week everybody dances: party coins light up a ring of prizes, and each draw fills the star and the way to the presents.</summary>
public sealed class Party : IFeature
{
    public const string Id = "snoutkinParty", PackId = "snoutkinPartyPackage";

    /// <summary>The place of the free draw's film.</summary>
    public const string Film = "snoutkinPartyLotteryNum";

    private const int FirstIsland = 6, ManyDraws = 10, FirstCoins = 10, DailyCoins = 5, MostFound = 25;
    private const PropertyType Coin = PropertyType.SnoutkinPartyCoin;

    public void Register(Registry on)
    {
        on.Always(Id, FirstIsland, 3 * Calendar.Day);
        // The filter itself marks a stage as paid while it picks it, so the sequence yields its
        // rewards only the first time it is run through.
        on.Rest<PartyRecord>(Id, static (player, party) => Stages(player).Where(stage => party.Progress >= stage.Times && party.Paid.Add(stage.Times))
            .SelectMany(stage => Coins.Scale(player, stage.Rewards)), "Mail.Party");
        // The entry shows the last stage as the top prize, which relies on the order of the table.
        on.Activity(ActivityPlace.Activity, static player => Events.Entry(player, Id).WithPrizes(() => Coins.Scale(player, Stages(player)[^1].Rewards)));
        // The pack is sold inside the party.
        on.Activity(ActivityPlace.Activity, static player => Pack(player) is { } pack && Events.Running(player, Id) is { } run && Left(player, pack) > 0
            ? PackEntry(player, run) : null);
        on.Spin(static (player, outcome, _) => Count(player, outcome));
        on.Sells(static (_, product) => product.BuyType is BuyType.SnoutkinPartyPackage or BuyType.SnoutkinPartyCoin, MayBuy, static (player, product) =>
        {
            // Coins are sold without a limit, so only packs are counted. The check for a running
            // party comes first because Of requires one.
            if (product.BuyType == BuyType.SnoutkinPartyPackage && Events.Running(player, Id) != null)
                Of(player).BoughtPacks++;
        }, static (_, product) => WorthOf(product.Pid));
        on.Command<SnoutkinPartyInfoReq, SnoutkinPartyInfoRsp>(CMD.SnoutkinPartyInfoReq, static (player, _) => Show(player));
        on.Command<SnoutkinPartyDrawReq, SnoutkinPartyDrawRsp>(CMD.SnoutkinPartyDrawReq, Draw);
        on.Command<SnoutkinPartyProgressRewardReq, SnoutkinPartyProgressRewardRsp>(CMD.SnoutkinPartyProgressRewardReq, static (player, request) =>
            new SnoutkinPartyProgressRewardRsp { Rewards = { PayStage(player, request.Progress) } });
    }

    private static SnoutkinPartyBaseConfig Base(Player player) => player.World.Tables.Get<SnoutkinPartyBaseConfigAry>("SnoutkinPartyBase").Ary[0];
    private static IList<SnoutkinPartyWheelConfig> Cells(Player player) => player.World.Tables.Get<SnoutkinPartyWheelConfigAry>("SnoutkinPartyWheel").Ary;
    private static IList<SnoutkinPartyProgressConfig> Stages(Player player) => player.World.Tables.Get<SnoutkinPartyProgressConfigAry>("SnoutkinPartyProgress").Ary;
    private static SnoutkinPartyPackageConfig? Pack(Player player) => player.World.Tables.Get<SnoutkinPartyPackageConfigAry>("SnoutkinPartyPackage").Ary.FirstOrDefault();

    /// <summary>What the player has done at the running party.</summary>
    private static PartyRecord Of(Player player) => player.Record<PartyRecord>(Events.Require(player, Id));

    /// <summary>Whoever comes home from a raid has a party coin in the pocket.</summary>
    private static void Count(Player player, SpinOutcome outcome)
    {
        // The two outcomes form one pattern, so the check for a running party applies to both.
        if (outcome is SpinOutcome.RaidKing or SpinOutcome.RaidMissed && Events.Running(player, Id) != null)
            player.Find(Coin, MostFound);
    }

    private static SnoutkinPartyInfoRsp Show(Player player)
    {
        PartyRecord party = Of(player);
        // Comes before the reply is built, so that the coin amount sent already holds the present.
        GivePresent(player, party);
        // Fills the news up to the table's limit, so a new guest doesn't see an empty list. Add
        // cuts at the same limit, so the count reaches it and the loop ends.
        while (PartyNews.TellsOfOthers(player) && party.Wins.Count < Base(player).Broadcast)
            PartyNews.Add(party, PartyNews.OfSomebody(player, Cells(player)), Base(player).Broadcast);
        SnoutkinPartyBaseConfig table = Base(player);
        return new SnoutkinPartyInfoRsp
        {
            Coin = player.Amount(Coin), Luck = party.Luck, Progress = party.Progress, PIDs = { table.PID },
            PackInfo = Pack(player) is { } pack
                ? new GiftPackageItem { LevelId = pack.LevelID, ModelId = pack.ModelID, ProductId = pack.PID, LimitBuyTimes = pack.LimitTimes, HadBuyTimes = party.BoughtPacks }
                : null,
            Broadcasts = { PartyNews.All(party) },
            Levels = { Stages(player).Select(stage => new SnoutkinPartyProgressInfo { Times = stage.Times, HasReward = party.Paid.Contains(stage.Times), Rewards = { Coins.Scale(player, stage.Rewards) } }) },
            Wheels = { Wheel(player, party) },
        };
    }

    private static void GivePresent(Player player, PartyRecord party)
    {
        // The present is given at most once a day and only when the party is opened; missed days
        // are not made up. A Present of 0 marks the first one, which is 10 coins instead of 5.
        long today = player.World.Day();
        if (party.Present != today)
            player.Give(Coin, party.Present == 0 ? FirstCoins : DailyCoins);
        party.Present = today;
    }

    private static IEnumerable<SnoutkinPartyWheelInfo> Wheel(Player player, PartyRecord party) => Cells(player).Select(cell => new SnoutkinPartyWheelInfo
    {
        Index = cell.Index, Priority = cell.Priority, IsFinal = cell.IsFinal, Weight = cell.Weight, Reward = PrizeOf(player, party, cell),
    });

    /// <summary>A cell that was won shows its next prize, and after the last one the first.</summary>
    private static Reward PrizeOf(Player player, PartyRecord party, SnoutkinPartyWheelConfig cell)
    {
        // The remainder starts the prizes over after the last range. With ranges 0 to 1 and 2 to
        // 4, a cell won 6 times has 6 % 5 = 1 and shows its first prize again. A gap between
        // ranges falls back to the first prize.
        int hits = party.Hits.GetValueOrDefault(cell.Index) % (cell.Rewards[^1].Max + 1);
        return Coins.Scale(player, [(cell.Rewards.FirstOrDefault(prize => hits >= prize.Min && hits <= prize.Max) ?? cell.Rewards[0]).Reward]).First();
    }

    private static SnoutkinPartyDrawRsp Draw(Player player, SnoutkinPartyDrawReq request)
    {
        // The free draw is for those who have seen a film.
        if (request.IsFree || request.Times is not (1 or ManyDraws))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        PartyRecord party = Of(player);
        // Paid before anything is drawn, so a refusal leaves luck, progress and hits untouched.
        player.Pay(Coin, request.Times == 1 ? Base(player).One : Base(player).Ten, ERROR.ErrPublicNotEnough);
        SnoutkinPartyDrawResult result = Draw(player, party, request.Times);
        return new SnoutkinPartyDrawRsp
        {
            Index = result.Index, Coin = result.Coin, Luck = result.Luck, Progress = result.Progress,
            Rewards = { result.Rewards }, Wheels = { result.Wheels }, Broadcasts = { result.Broadcasts },
        };
    }

    /// <summary>
    /// Takes no coins, but counts for luck, progress and hits like a paid draw.
    /// </summary>
    public static SnoutkinPartyDrawResult DrawForFilm(Player player) => Draw(player, Of(player), 1);

    private static SnoutkinPartyDrawResult Draw(Player player, PartyRecord party, int times)
    {
        // The coins among the prizes are counted when they have been shown.
        var result = new SnoutkinPartyDrawResult { Coin = player.Amount(Coin) };
        int limit = Base(player).LuckLimit, best = 0;
        bool isFull = false;
        for (int i = 0; i < times; i++)
        {
            // A full star wins the great prize, and begins anew with the next draw that is paid.
            bool isStar = !isFull && ++party.Luck >= limit;
            // Once set, the short circuit above stops counting luck for the rest of this request,
            // so ten draws win at most one star. A final cell that Pick hits by weight doesn't
            // touch the star.
            isFull |= isStar;
            SnoutkinPartyWheelConfig cell = isStar ? Cells(player).Last(static cell => cell.IsFinal) : Pick(player);
            // Has to be read before Hits is raised, so that the player gets the prize the ring was
            // showing.
            Reward prize = PrizeOf(player, party, cell);
            party.Hits[cell.Index] = party.Hits.GetValueOrDefault(cell.Index) + 1;
            result.Rewards.Add(new SnoutkinPartyDrawReward { Times = 1, Priority = cell.Priority, IsFinal = cell.IsFinal, Rewards = { player.Give([prize]) } });
            // The ring stops at the draw with the highest priority; among equals the first one
            // stays.
            if (cell.Priority > best)
                (best, result.Index) = (cell.Priority, cell.Index);
            if (cell.Priority > 1)
                PartyNews.Add(party, PartyNews.Of(player, cell, prize), Base(player).Broadcast);
        }
        // The client is shown the full star while the record starts again at 0. With a limit of 50
        // and a luck of 47, ten draws win the star on the third, report 50 and save 0.
        result.Luck = isFull ? limit : party.Luck;
        if (isFull)
            party.Luck = 0;
        // Counts all draws, also those after the star.
        result.Progress = party.Progress += times;
        if (PartyNews.TellsOfOthers(player))
            PartyNews.Add(party, PartyNews.Spread(player, PartyNews.OfSomebody(player, Cells(player))), Base(player).Broadcast);
        // Built after the loop, so the cells already show their next prizes.
        result.Wheels.AddRange(Wheel(player, party));
        result.Broadcasts.AddRange(PartyNews.All(party));
        return result;
    }

    private static SnoutkinPartyWheelConfig Pick(Player player)
    {
        long left = player.World.Dice.NextInt64(Cells(player).Sum(static cell => cell.Weight));
        // Walks along the weights until the number is used up. With weights 50, 30 and 20, a 63
        // leaves 13 after the first cell and falls below 0 at the second. A cell of weight 0 is
        // never picked.
        return Cells(player).First(cell => (left -= cell.Weight) < 0);
    }

    private static List<Reward> PayStage(Player player, int times)
    {
        PartyRecord party = Of(player);
        if (Stages(player).FirstOrDefault(stage => stage.Times == times) is not { } stage || party.Progress < times)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // Comes after the check above, because Add marks the stage: a stage not yet reached must
        // not be marked as paid.
        if (!party.Paid.Add(times))
            throw new Refusal((int)ERROR.ErrSnoutkinPartyStageHasFinished);
        return player.Give(Coins.Scale(player, stage.Rewards));
    }

    /// <summary>
    /// Needs a running party through Of, so callers check for one first.
    /// </summary>
    private static long Left(Player player, SnoutkinPartyPackageConfig pack) => pack.LimitTimes - Of(player).BoughtPacks;

    private static bool MayBuy(Player player, SnoutkinProductConfig product) => Events.Running(player, Id) != null
        && (product.BuyType == BuyType.SnoutkinPartyCoin || (Pack(player) is { } pack && pack.PID == product.Pid && Left(player, pack) > 0));

    /// <summary>What it would cost without a discount; 0 for what has none.</summary>
    private static long WorthOf(string pid) => pid switch { "partyCoin2" => 100, "partyCoin3" => 300, "partyPack1" => 599, _ => 0 };

    /// <summary>
    /// The pack has no run of its own and borrows the party's, so both entries rest on the same
    /// run.
    /// </summary>
    private static Newtonsoft.Json.Linq.JObject PackEntry(Player player, RunningEvent run)
    {
        var entry = Events.Entry(player, PackId, run);
        entry["location"] = ActivityList.Nowhere;
        return entry;
    }
}
