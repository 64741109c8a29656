/*
 * Keeps the promise that a kind of box holds a new card after a set number of openings, and tells
 * clients how near that is. A reward of boxes goes from Give to Open, which picks the cards and
 * then moves two counters in the player's record. Info reads those counters against the same
 * limits, so what clients see and what Open does have to change together. Imagine plays boxes
 * through for the ranking's other collectors with local counts alone and writes to no record.
 */
namespace Snoutkin.Server;

/// <summary>For each kind of box, how many were opened since the last that held something new.</summary>
public sealed class SeasonBoxesRecord
{
    public Dictionary<long, long> WithoutNew { get; set; } = [];
    /// <summary>
    /// Only a diamond card that is new to the player sets this back; one already owned lets it
    /// climb.
    /// </summary>
    public Dictionary<long, long> WithoutDiamond { get; set; } = [];
}

/// <summary>Boxes with the season's cards. After so many of them there is a new card for sure.</summary>
public sealed class SeasonBoxes : IFeature
{
    /// <summary>The kind that events give.</summary>
    public const long Usual = 1;

    public void Register(Registry on)
    {
        on.Command<GameSeasonBoxReq, GameSeasonBoxRsp>(CMD.GameSeasonBoxReq, (player, request) => new GameSeasonBoxRsp
        {
            BoxItems = { request.BoxIds.Distinct().Select(id => Row(player, id)).OfType<SnoutkinSeasonBoxConfig>().Select(row => Info(player, row)) },
        });
        on.Gives(PropertyType.SeasonBox, Give);
    }

    /// <summary>
    /// Where rows share a box id the last one counts. An unknown id gives null, which the info
    /// command leaves out and Give refuses.
    /// </summary>
    private static SnoutkinSeasonBoxConfig? Row(Player player, long box) =>
        player.World.Tables.Get<SnoutkinSeasonBoxConfigAry>("SnoutkinSeasonBox").Ary.LastOrDefault(row => row.BoxID == box);

    /// <summary>Boxes that are opened late still hold the cards of their season.</summary>
    private static List<CardRow> CardsIn(Player player, SnoutkinSeasonBoxConfig row) =>
        [.. Seasons.Groups(player, Events.Last(player, Seasons.Id)?.Sid ?? row.SID).SelectMany(CardTables.CardsOf)
            .Where(card => row.HasDiamondCard || card.Row.CardType != GuardCardType.Diamond)];

    /// <summary>Nothing is promised to somebody who has all cards, and boxes that he opens meanwhile do not count.</summary>
    private static GameSeasonBoxItem Info(Player player, SnoutkinSeasonBoxConfig row)
    {
        SeasonBoxesRecord record = player.Record<SeasonBoxesRecord>();
        CardsRecord album = player.Record<CardsRecord>();
        List<CardRow> missing = CardsIn(player, row).FindAll(card => album.NumOf(card.Id) == 0);
        // The counters can pass their limits while nothing is missing, so they are capped one
        // short: 14 boxes with a TickCount of 10 show as 9, and the next box is indeed due.
        return new GameSeasonBoxItem
        {
            BoxId = row.BoxID, CurNum = Math.Min(record.WithoutNew.GetValueOrDefault(row.BoxID), row.TickCount - 1), MaxNum = missing.Count > 0 ? row.TickCount : 0,
            HasDiamondCard = missing.Exists(static card => card.Row.CardType == GuardCardType.Diamond),
            DiamondCardCurNum = Math.Min(record.WithoutDiamond.GetValueOrDefault(row.BoxID), row.DiamondNewCardTickCount - 1), DiamondCardMaxNum = row.DiamondNewCardTickCount,
        };
    }

    private static Reward Give(Player player, Reward reward)
    {
        SnoutkinSeasonBoxConfig row = Row(player, reward.ID) ?? throw new Refusal((int)ERROR.ErrInvalidParam);
        reward.Total = reward.Incr;
        // One box at a time, because each moves the counters that decide whether the next is due.
        for (long i = 0; i < reward.Incr; i++)
            reward.InnerReward.AddRange(Open(player, row).Select(CardBoxes.ToReward));
        return reward;
    }

    private static List<GuardCardItem> Open(Player player, SnoutkinSeasonBoxConfig row)
    {
        SeasonBoxesRecord record = player.Record<SeasonBoxesRecord>();
        CardsRecord album = player.Record<CardsRecord>();
        List<CardRow> cards = CardsIn(player, row);
        List<GuardCardItem> opened = [];
        // The card rain fills these boxes too.
        long num = row.CardNum + (Boosts.Promised(player, Boosts.Cards) == null ? 0 : player.World.Tables.Get<SnoutkinCardsBoomConfigAry>("SnoutkinCardsBoom").Ary
            .Where(boom => boom.BoxId == row.BoxID).SelectMany(static boom => boom.RandBoxList).Sum(static part => part.RandBoxNum));
        for (long i = 0; i < num && cards.Count > 0; i++)
        {
            // Promises wait for the last card, so that the earlier ones can still bring something
            // new by luck.
            bool isLast = i == num - 1;
            List<CardRow> due = [];
            // The 1 is the box being opened: with a limit of 5 and a counter at 4, this box is
            // due. If no diamond card is missing, the list stays empty and the check below takes
            // over.
            if (isLast && row.HasDiamondCard && record.WithoutDiamond.GetValueOrDefault(row.BoxID) + 1 >= row.DiamondNewCardTickCount)
                due = cards.FindAll(card => card.Row.CardType == GuardCardType.Diamond && album.NumOf(card.Id) == 0);
            if (due.Count == 0 && isLast && !opened.Exists(card => card.IsNew) && record.WithoutNew.GetValueOrDefault(row.BoxID) + 1 >= row.TickCount)
                due = cards.FindAll(card => album.NumOf(card.Id) == 0);
            opened.Add(CardBoxes.Add(player, due.Count > 0 ? due[player.World.Dice.Next(due.Count)] : Draw(player.World.Dice, row, cards)));
        }
        // Counted once per box after all its cards, even if there was no card to draw.
        Count(record.WithoutNew, row.BoxID, opened.Exists(card => card.IsNew));
        Count(record.WithoutDiamond, row.BoxID, opened.Exists(card => card.IsNew && CardTables.Find(player.World, card.CardID)!.Row.CardType == GuardCardType.Diamond));
        return opened;
    }

    private static void Count(Dictionary<long, long> counters, long box, bool isReset) => counters[box] = isReset ? 0 : counters.GetValueOrDefault(box) + 1;

    /// <summary>What somebody else has found in as many boxes, by the same rules: every card with the number of its box.</summary>
    internal static Dictionary<long, int> Imagine(World world, Random dice, int boxes, List<CardRow> all)
    {
        SnoutkinSeasonBoxConfig row = world.Tables.Get<SnoutkinSeasonBoxConfigAry>("SnoutkinSeasonBox").Ary[0];
        List<CardRow> cards = all.FindAll(card => row.HasDiamondCard || card.Row.CardType != GuardCardType.Diamond);
        var found = new Dictionary<long, int>();
        // All chance comes from the given dice, so an equal seed finds equal cards in equal boxes.
        // An extra draw here would shift all later finds.
        for (int box = 0, without = 0; box < boxes; box++)
        {
            int before = found.Count;
            for (long i = 0; i < row.CardNum; i++)
                found.TryAdd(Draw(dice, row, cards).Id, box);
            without = found.Count > before ? 0 : without + 1;
            // Here the count already includes this box, hence no 1 is added. The first missing
            // card in list order is given, without dice.
            if (without >= row.TickCount && cards.Find(card => !found.ContainsKey(card.Id)) is { } due)
                (found[due.Id], without) = (box, 0);
        }
        return found;
    }

    /// <summary>
    /// Draws a star by weight, then evenly among the cards with that star, or among all if none has
    /// it. The list must not be empty, or the index fails.
    /// </summary>
    private static CardRow Draw(Random dice, SnoutkinSeasonBoxConfig row, List<CardRow> cards)
    {
        long star = CardBoxes.Pick(dice, [.. row.Weights], static weight => weight.Weight)?.Rarity ?? 1;
        List<CardRow> equals = cards.FindAll(card => card.Row.Star == star);
        return (equals.Count > 0 ? equals : cards)[dice.Next(Math.Max(1, equals.Count > 0 ? equals.Count : cards.Count))];
    }
}
