/*
 * Runs a hunt in which coins buy spins on a ring of cells that give coins or points. Spin checks
 * the bet against the stage, takes the price, draws a cell and books the result; Claim then opens
 * one chest per request once the score reaches the next grade. TakeRest collects the chests that
 * were earned but left closed, and Buy trades diamonds for a limited amount of coins. All of them
 * share the TreasureHuntRecord, whose card is chosen at its set-up, and count stages by their
 * place in the grade table.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>Coins buy spins on a ring of cells. Points fill stage after stage; a rare card waits at the last one.</summary>
public sealed class TreasureHunt : IFeature
{
    public const string Id = "treasureHunt";
    /// <summary>
    /// Cell numbers are in ten-thousandths of the stake: 15000 at bet 2 gives 15000 * 2 / 10000 = 3
    /// points, or 300 coins if a single spin costs 100.
    /// </summary>
    private const long Factor = 10000;

    public void Register(Registry on)
    {
        on.Activity(ActivityPlace.Right, Entry);
        on.Always(Id, Calendar.FirstIsland, Treasures.Seconds, when: static player => Treasures.IsNext(player, Id));
        on.Rest<TreasureHuntRecord>(Id, TakeRest, "Mail.TreasureHunt");
        on.Command<TreasureInfoReq, TreasureInfoRsp>(CMD.GameTreasureInfoReq, static (player, _) => new TreasureInfoRsp { Data = Show(player) });
        on.Command<TreasureSpinReq, TreasureSpinRsp>(CMD.GameTreasureSpinReq, Spin);
        on.Command<TreasureBuyReq, TreasureBuyRsp>(CMD.GameTreasureBuyReq, Buy);
        on.Command<TreasureAwardReq, TreasureAwardRsp>(CMD.GameTreasureRewardReq, static (player, _) => Claim(player));
    }

    /// <summary>The door calls once a day, and is gone when everything has been found.</summary>
    private static JObject? Entry(Player player)
    {
        // Hides the door when there is no entry at all or when the last chest has been opened.
        if (Events.Entry(player, Id) is not { } entry || IsOver(player))
            return null;
        entry["isFirstRp"] = 1;
        return entry;
    }

    private static SnoutkinTreasureRoomConfig Room(World world) => world.Tables.Get<SnoutkinTreasureRoomConfigAry>("SnoutkinTreasureRoom").Ary[0];
    private static IList<SnoutkinTreasureAwardConfig> Cells(Player player) => player.World.Tables.Get<SnoutkinTreasureAwardConfigAry>("SnoutkinTreasureAward").Ary;
    private static IList<SnoutkinTreasureBetConfig> Bets(Player player) => player.World.Tables.Get<SnoutkinTreasureBetConfigAry>("SnoutkinTreasureBet").Ary;
    private static IList<SnoutkinTreasureBuyConfig> Offers(Player player) => player.World.Tables.Get<SnoutkinTreasureBuyConfigAry>("SnoutkinTreasureBuy").Ary;

    /// <summary>The first one is where everybody begins; it pays nothing.</summary>
    private static IList<SnoutkinTreasureGradeConfig> Grades(Player player) => player.World.Tables.Get<SnoutkinTreasureGradeConfigAry>("SnoutkinTreasureGrade").Ary;

    public static long FirstIsland(World world) => Room(world).MinOrbelleId;

    /// <summary>
    /// Cost of a spin at bet 1. Spin multiplies it by the bet, and coin wins are measured by it
    /// too.
    /// </summary>
    private static long Price(Player player) => Coins.Scale(player, Room(player.World).BasePrice);

    /// <summary>
    /// The card is chosen in the set-up callback and kept in the record, so the prize shown stays
    /// the same even if the player finds that card elsewhere meanwhile.
    /// </summary>
    private static TreasureHuntRecord Of(Player player) => player.Record<TreasureHuntRecord>(Events.Require(player, Id), hunt => hunt.Card = ChooseCard(player));

    /// <summary>
    /// Compares the run because the stored record may belong to an earlier hunt, whose finished
    /// stages must not hide the new one. Grade 0 pays nothing, so with 5 grades the hunt is over at
    /// 4 stages.
    /// </summary>
    private static bool IsOver(Player player) =>
        player.Record<TreasureHuntRecord>() is var hunt && hunt.Run == Events.Running(player, Id)?.Run && hunt.Stages >= Grades(player).Count - 1;

    /// <summary>The rarest card of the album that the player lacks.</summary>
    private static long ChooseCard(Player player)
    {
        CardsRecord album = player.Record<CardsRecord>();
        // False sorts before true, so lacking cards come first, then more stars, then the lower
        // id. A missing card of 3 stars beats an owned one of 5; if none is missing, the owned one
        // with the most stars is taken. No candidate gives 0.
        return CardTables.Reachable(player).Where(static card => !CardTables.IsSeason(card.Group.GroupId))
            .OrderBy(card => album.NumOf(card.Id) > 0).ThenByDescending(static card => card.Row.Star).ThenBy(static card => card.Id).FirstOrDefault()?.Id ?? 0;
    }

    /// <summary>
    /// The table names a card prize without saying which; a copy of the reward gets the id kept in
    /// the record. With no card chosen, id 0, that prize is dropped and the others remain.
    /// </summary>
    private static IEnumerable<Reward> Prizes(Player player, TreasureHuntRecord hunt, SnoutkinTreasureGradeConfig grade) =>
        Coins.Scale(player, grade.Rewards).Select(reward => reward.PropID == PropertyType.GuardCard ? new Reward(reward) { ID = hunt.Card } : reward)
            .Where(static reward => reward.PropID != PropertyType.GuardCard || reward.ID > 0);

    private static TreasureInfo Show(Player player)
    {
        TreasureHuntRecord hunt = Of(player);
        return new TreasureInfo
        {
            Pos = hunt.Stages, Score = hunt.Score, CellPos = hunt.Cell, SpinGold = Price(player), NewGuide = IsGuided(player, hunt),
            Cells = { Cells(player).Select(static cell => new TreasureCell { AwardType = cell.AwardType, Num = cell.Num, Lucky = cell.Lucky > 0 }) },
            Rewards =
            {
                Grades(player).Select(grade => new TreasureAward
                {
                    ID = grade.ID, Score = grade.Score, MinBet = grade.MinBet, MaxBet = grade.MaxBet, CardLogo = grade.CardLogo > 0, BoxIcon = grade.BoxIcon,
                    Rewards = { Prizes(player, hunt, grade) },
                }),
            },
            BetList = { Bets(player).Select(static bet => bet.Bet) },
            BuyList = { OfferList(player, hunt) },
        };
    }

    /// <summary>
    /// True before the first spin unless the constants switch the guide off. The flag is in a
    /// record of its own, fetched without a run; score and stages must also still be 0.
    /// </summary>
    private static bool IsGuided(Player player, TreasureHuntRecord hunt) =>
        !player.Record<TreasureHuntGuideRecord>().IsGuided && hunt is { Score: 0, Stages: 0 } && !player.World.Tables.Get<SnoutkinTreasureConstantConfigAry>("SnoutkinTreasureConstant").Ary[0].PassNewGuide;

    private static IEnumerable<TreasureBuyMsg> OfferList(Player player, TreasureHuntRecord hunt) => Offers(player).Select(offer => new TreasureBuyMsg
    {
        ID = offer.ID, Diamond = offer.Diamond, Gold = Coins.Scale(player, offer.Gold), LimitNum = offer.LimitNum, BuyNum = hunt.Bought.GetValueOrDefault(offer.ID),
    });

    private static TreasureSpinRsp Spin(Player player, TreasureSpinReq request)
    {
        TreasureHuntRecord hunt = Of(player);
        // The stage being played is one past those claimed, cut to the last grade: with 5 grades,
        // 0 stages give grade 1, and 4 stages stay at grade 4. Unclaimed chests therefore leave
        // the bet limits unchanged.
        SnoutkinTreasureGradeConfig stage = Grades(player)[Math.Min(hunt.Stages + 1, Grades(player).Count - 1)];
        SnoutkinTreasureBetConfig? bet = Bets(player).FirstOrDefault(row => row.Bet == request.Bet);
        // A bet must be in the list and within the limits of the stage, ends included.
        if (bet == null || bet.Bet < stage.MinBet || bet.Bet > stage.MaxBet)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // Kept in a variable because the flag is set below, while the choice of the cell still
        // needs the old answer. A guided spin is free and lands on a fixed cell.
        bool isGuided = IsGuided(player, hunt);
        if (!isGuided)
            player.Pay(PropertyType.Money, Price(player) * bet.Bet, ERROR.ErrPublicNotEnough);
        player.Record<TreasureHuntGuideRecord>().IsGuided = true;
        hunt.Cell = isGuided ? (int)player.World.Tables.Get<SnoutkinTreasureConstantConfigAry>("SnoutkinTreasureConstant").Ary[0].GuideFirstHit : Draw(player, bet);
        SnoutkinTreasureAwardConfig cell = Cells(player)[hunt.Cell];
        var reply = new TreasureSpinRsp { CellPos = hunt.Cell };
        if (cell.AwardType == TreasureCellAwardType.Gold)
        {
            // Multiplies before dividing, so fractions are cut off once, at the end.
            reply.SpinReward = player.Give(PropertyType.Money, cell.Num * bet.Bet * Price(player) / Factor);
        }
        else
        {
            long points = cell.Num * bet.Bet / Factor;
            hunt.Score += points;
            reply.SpinReward = new Reward { PropID = PropertyType.TreasureHuntScore, Incr = points, Total = hunt.Score };
        }
        // Read after the price and any win are booked, so it is the final balance.
        reply.Gold = new Reward { PropID = PropertyType.Money, Total = player.Amount(PropertyType.Money) };
        return reply;
    }

    private static int Draw(Player player, SnoutkinTreasureBetConfig bet)
    {
        // The position in the weights is the cell index, so both lists must keep the same order.
        // With weights 4, 6 and 10 and a draw of 9, the first leaves 5 and the second gives -1, so
        // cell 1 is hit.
        long left = player.World.Dice.NextInt64(bet.Weights.Sum());
        for (int i = 0; i < bet.Weights.Count; i++)
            if ((left -= bet.Weights[i]) < 0)
                return i;
        return 0;
    }

    /// <summary>The last spin's chest may be opened when the time is up.</summary>
    private static TreasureAwardRsp Claim(Player player)
    {
        // A record of the last run is used as it is, even after the end; otherwise Of asks for the
        // current event.
        TreasureHuntRecord hunt = player.Record<TreasureHuntRecord>() is var last && last.Run == Events.Last(player, Id)?.Run ? last : Of(player);
        // Scores are totals and are not used up. With grades at 0, 10 and 30, a score of 35 allows
        // two claims, one per request; past the last grade there is no row and the claim is
        // refused.
        if (Grades(player).ElementAtOrDefault(hunt.Stages + 1) is not { } grade || hunt.Score < grade.Score)
            throw new Refusal((int)ERROR.ErrPublicNotEnoughScore);
        // Moves on before the prize is given; grade was read earlier and still means the chest
        // just opened.
        hunt.Stages++;
        return new TreasureAwardRsp { Pos = hunt.Stages, Score = hunt.Score, Rewards = { player.Give(Prizes(player, hunt, grade)) } };
    }

    private static List<Reward> TakeRest(Player player, TreasureHuntRecord hunt)
    {
        var left = new List<Reward>();
        // Stages moves after each chest is collected, so the list holds each earned chest once and
        // a second call finds none of them. The rewards are returned, not given here.
        for (; Grades(player).ElementAtOrDefault(hunt.Stages + 1) is { } grade && hunt.Score >= grade.Score; hunt.Stages++)
            left.AddRange(Prizes(player, hunt, grade));
        return left;
    }

    private static TreasureBuyRsp Buy(Player player, TreasureBuyReq request)
    {
        TreasureHuntRecord hunt = Of(player);
        long bought = hunt.Bought.GetValueOrDefault(request.ID);
        // Num below 1 is refused, as it would make the price zero or negative. Comparing with what
        // is left avoids a sum that could overflow: with a limit of 5 and 3 bought, 2 pass and 3
        // do not.
        if (request.Num < 1 || Offers(player).FirstOrDefault(row => row.ID == request.ID) is not { } offer || request.Num > offer.LimitNum - bought)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        player.Pay(PropertyType.Diamond, offer.Diamond * request.Num, ERROR.ErrPublicNotEnough);
        // Counted after the payment has gone through and before the reply, whose offer list shows
        // the new number.
        hunt.Bought[request.ID] = bought + request.Num;
        return new TreasureBuyRsp
        {
            Consume = new Reward { PropID = PropertyType.Diamond, Total = player.Amount(PropertyType.Diamond) },
            Reward = player.Give(PropertyType.Money, Coins.Scale(player, offer.Gold) * request.Num),
            BuyList = { OfferList(player, hunt) },
        };
    }
}
