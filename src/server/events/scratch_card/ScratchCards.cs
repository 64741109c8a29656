/*
 * Runs a scratch-card event: cards are paid for, drawn by weight, and fill both a row of their own
 * pattern and a shared stage bar. Show hands out the day's free cards and reports the state; Open
 * pays, draws, collects the rows, then pays the stages and reports again. Both work on the
 * ScratchCardsRecord of the current run, while ScratchGuideRecord is fetched without a run and
 * tells whether the player still needs the guide. Buy is public and keeps the purchase counts that
 * Show lists.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

public sealed class ScratchCardsRecord : RunRecord
{
    /// <summary>How many places of each pattern are filled.</summary>
    public Dictionary<int, int> Patterns { get; set; } = [];
    /// <summary>
    /// Index into the stage table of the stage being filled. Once it equals the table's length all
    /// stages are paid, and both Stage and FillStages find no row.
    /// </summary>
    public int Stage { get; set; }
    /// <summary>
    /// Points towards the current stage alone: FillStages subtracts the price of a stage when it is
    /// full and carries the rest over.
    /// </summary>
    public long Score { get; set; }

    /// <summary>The day, counted since 1970, of the last present.</summary>
    public long Present { get; set; }

    /// <summary>How often each pack was bought.</summary>
    public Dictionary<string, int> Bought { get; set; } = [];
}

public sealed class ScratchGuideRecord
{
    /// <summary>When the guide was offered first; 0 before, in Unix seconds.</summary>
    public long Guided { get; set; }
    /// <summary>
    /// Set by the first paid opening and not reset here; from then on KnowsTheWay is true whatever
    /// the clock says.
    /// </summary>
    public bool HasPlayed { get; set; }
}

/// <summary>Each card shows one of six creatures. A full row of one kind pays, and every card fills the stage.</summary>
public sealed class ScratchCards : IFeature
{
    public const string Id = "scratchCard";

    private const int ManyCards = 5, PresentCards = 3;
    private const int LeastScore = 8, MostScore = 13;

    /// <summary>Whoever left the guide alone for so long does not want it.</summary>
    private const int GuideSeconds = 600;

    public void Register(Registry on)
    {
        on.Always(Id, Calendar.ScratchIsland, 4 * Calendar.Day);
        on.Activity(ActivityPlace.Right, static player => Events.Entry(player, Id).WithPrizes(() => Coins.Scale(player, Rows(player).Last().Rewards)));
        on.Command<ScratchCardInfoReq, ScratchCardInfoRsp>(CMD.ScratchCardInfoReq, static (player, _) => Show(player));
        on.Command<ScratchCardOpenReq, ScratchCardOpenRsp>(CMD.ScratchCardOpenReq, Open);
    }

    /// <summary>Until then a guide leads from the main screen to the cards.</summary>
    public static bool KnowsTheWay(Player player) =>
        player.Record<ScratchGuideRecord>() is var guide && (guide.HasPlayed || (guide.Guided != 0 && player.World.Now - guide.Guided > GuideSeconds));

    /// <summary>
    /// Level is the pattern number that Draw returns and Condition the number of places in its row,
    /// so each ID in the weight table needs a row here, or First in Collect throws.
    /// </summary>
    private static IEnumerable<RoomRewardConfig> Rows(Player player) => player.World.Tables.Get<ScratchCardCollectConfigAry>("ScratchCardCollect").Ary;
    private static IList<RoomRewardConfig> Stages(Player player) => player.World.Tables.Get<ScratchCardStageConfigAry>("ScratchCardStage").Ary;
    private static IEnumerable<ScratchCardProductConfig> Packs(Player player) => player.World.Tables.Get<ScratchCardProductConfigAry>("ScratchCardProduct").Ary;

    private static ScratchCardsRecord Of(Player player) => player.Record<ScratchCardsRecord>(Events.Require(player, Id));

    private static ScratchCardInfoRsp Show(Player player)
    {
        ScratchCardsRecord cards = Of(player);
        // The present depends on the day number, not on hours passed, so a second look on the same
        // day gives nothing. It must come before the reply, which reads the card amount.
        if (cards.Present != player.World.Day())
            player.Give(PropertyType.ScratchCard, PresentCards);
        cards.Present = player.World.Day();
        ScratchGuideRecord guide = player.Record<ScratchGuideRecord>();
        // Starts the guide's clock at the first look. KnowsTheWay is asked afterwards and sees 0
        // seconds passed, so a player who has not played still gets the guide in this reply.
        if (guide.Guided == 0)
            guide.Guided = player.World.Now;
        return new ScratchCardInfoRsp
        {
            CurPatterns = { Patterns(player, cards) },
            ScratchCardRemainNum = player.Amount(PropertyType.ScratchCard),
            CurStageReward = Stage(player, cards),
            Products = { Packs(player).Select(pack => new ScratchCardProduct { Pid = pack.Pid, PurchaseNum = cards.Bought.GetValueOrDefault(pack.Pid), PurchaseMaxLimit = pack.MaxLimit }) },
            IsNewbieDone = KnowsTheWay(player),
            ModelID = 1,
        };
    }

    /// <summary>
    /// Walks the table rather than the record, so a pattern without cards is still listed, with 0
    /// places filled.
    /// </summary>
    private static IEnumerable<ScratchCardPattern> Patterns(Player player, ScratchCardsRecord cards) => Rows(player).Select(row => new ScratchCardPattern
    {
        ID = row.Level, Num = cards.Patterns.GetValueOrDefault(row.Level), Reward = { Coins.Scale(player, row.Rewards) },
    });

    /// <summary>After the last stage the bar is gone.</summary>
    private static ScratchCardStageReward? Stage(Player player, ScratchCardsRecord cards) =>
        Stages(player).ElementAtOrDefault(cards.Stage) is { } row
            ? new ScratchCardStageReward { Stage = row.Level, CurScore = cards.Score, NeedScore = row.Condition, Reward = { Coins.Scale(player, row.Rewards) } }
            : null;

    private static ScratchCardOpenRsp Open(Player player, ScratchCardOpenReq request)
    {
        ScratchCardsRecord cards = Of(player);
        int count = request.IsFiveOpen ? ManyCards : 1;
        // Payment comes before the first draw and before any progress is written, so a refusal
        // here leaves rows, stages and guide as they were.
        player.Pay(PropertyType.ScratchCard, count, ERROR.ErrPublicNotEnough);
        player.Record<ScratchGuideRecord>().HasPlayed = true;
        var reply = new ScratchCardOpenRsp();
        for (int i = 0; i < count; i++)
        {
            int pattern = Draw(player);
            reply.OpenPatterns.Add(pattern);
            Collect(player, cards, pattern, reply);
            cards.Score += player.World.Dice.Next(LeastScore, MostScore);
        }
        // After all rows, as the client shows it: each total holds what was shown before.
        FillStages(player, cards, reply);
        reply.CurPatterns.AddRange(Patterns(player, cards));
        reply.CurStageReward = Stage(player, cards);
        TellOfOthers(player);
        return reply;
    }

    private static int Draw(Player player)
    {
        var rows = player.World.Tables.Get<ScratchCardWeightConfigAry>("ScratchCardWeight").Ary;
        // Weighted draw: a number below the sum of weights is reduced row by row until it turns
        // negative. With weights 10, 20 and 30 and a draw of 25, the first row leaves 15 and the
        // second gives -5, so the second row wins.
        int left = player.World.Dice.Next(rows.Sum(static row => row.Weights[0]));
        foreach (ScratchCardWeightConfig row in rows)
            if ((left -= row.Weights[0]) < 0)
                return row.ID;
        return rows[0].ID;
    }

    /// <summary>Cards that still fly to a row when it is full stay on its last place.</summary>
    private static void Collect(Player player, ScratchCardsRecord cards, int pattern, ScratchCardOpenRsp reply)
    {
        RoomRewardConfig row = Rows(player).First(row => row.Level == pattern);
        // The new card is counted before the test. In a row of 3 places, a third card makes 3,
        // which is stored as 0, and the reward follows; a second card is just stored as 2.
        int filled = cards.Patterns.GetValueOrDefault(pattern) + 1;
        cards.Patterns[pattern] = filled < row.Condition ? filled : 0;
        if (filled < row.Condition)
            return;
        reply.ReceivedCollectReward.AddRange(player.Give(Coins.Scale(player, row.Rewards)));
        Announce(player, player, pattern);
    }

    private static void FillStages(Player player, ScratchCardsRecord cards, ScratchCardOpenRsp reply)
    {
        // A loop, since five cards can fill several stages at once. With 25 points and stages of
        // 10 and 12, the first leaves 15, the second leaves 3, and Stage has moved by two.
        while (Stages(player).ElementAtOrDefault(cards.Stage) is { } row && cards.Score >= row.Condition)
        {
            cards.Score -= row.Condition;
            cards.Stage++;
            reply.ReceivedStageReward.Add(new ScratchCardStageReward
            {
                Stage = row.Level, CurScore = row.Condition, NeedScore = row.Condition, Reward = { player.Give(Coins.Scale(player, row.Rewards)) },
            });
        }
    }

    /// <summary>The other inhabitants scratch too.</summary>
    private static void TellOfOthers(Player player)
    {
        // About one opening in three also announces a random neighbour's win. Its pattern is drawn
        // with the same weights but touches neither the cards nor the rewards of the player.
        if (player.World.HasNeighbours && player.World.Dice.Next(3) == 0)
            Announce(player, Bots.Random(player.World), Draw(player));
    }

    private static void Announce(Player hearer, Player winner, int pattern) => hearer.World.Notify(hearer.Uid, new JObject
    {
        ["msgType"] = "ScratchCard",
        ["content"] = new JArray(new JObject { ["UID"] = winner.Uid, ["Name"] = winner.Record<AccountRecord>().Name, ["Pattern"] = pattern })
            .ToString(Newtonsoft.Json.Formatting.None),
    });

    /// <summary>Refuses a pack that the player has bought too often; counts it otherwise.</summary>
    public static void Buy(Player player, string pid, long times)
    {
        // A pid that is not in this table is passed over without an error and without a count.
        if (Packs(player).FirstOrDefault(pack => pack.Pid == pid) is not { } pack)
            return;
        ScratchCardsRecord cards = Of(player);
        int bought = cards.Bought.GetValueOrDefault(pid);
        // The limit itself is still allowed: with a limit of 3 and 2 bought, one more passes and
        // two more are refused before the count changes.
        if (bought + times > pack.MaxLimit)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        cards.Bought[pid] = bought + (int)times;
    }
}
