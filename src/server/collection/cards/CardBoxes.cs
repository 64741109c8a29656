/*
 * Turns boxes and card rewards into copies in a player's album. Open draws a card for each place
 * in a box, and Draw picks first a star level and then a card of that level. Every copy goes
 * through Add, which raises the counts and, for a first copy, hands out stars and extra rewards.
 * Give is the way in for rewards of other features and leads to Open or Add according to the
 * property type.
 */
namespace Snoutkin.Server;

/// <summary>Opens card boxes, whoever gives them, and puts their cards into the album.</summary>
public static class CardBoxes
{
    private const long BestBox = 3;

    /// <summary>Puts one copy into the album. A first copy adds its stars to the player's.</summary>
    /// <returns>The card as replies carry it.</returns>
    public static GuardCardItem Add(Player player, CardRow card, bool isPresent = false)
    {
        CardsRecord record = player.Record<CardsRecord>();
        if (!record.Owned.TryGetValue(card.Id, out AlbumCard? owned))
            record.Owned[card.Id] = owned = new AlbumCard();
        // Taken before the count rises. The count decides and not the entry, so an entry with 0
        // copies is new as well.
        bool isNew = owned.Num == 0;
        if (isNew)
            owned.Found = player.World.Now;
        owned.Num++;
        if (isPresent)
            owned.Received++;
        if (isNew)
        {
            PuzzleTasks.Count(player, PuzzleTasks.CardFound, 1);
            // Diamond cards count by their factor: with 5 stars in the row and a factor of 3, the
            // player gets 15.
            player.Record<IslandRecord>().ExtraStars += card.Stars(player.World);
            // The client knows these rewards and shows them with the card.
            if (card.Row.CardType == GuardCardType.Diamond)
                player.Give(player.World.Tables.Get<SnoutkinSeasonDiamondCardConfigAry>("SnoutkinSeasonDiamondCard").Ary.Where(row => row.CardId == card.Id).SelectMany(static row => row.Rewards));
        }
        // Num is what this call added, not how many copies the player now holds.
        return new GuardCardItem { CardID = card.Id, Num = 1, Receive = isPresent ? 1 : 0, IsNew = isNew };
    }

    /// <summary>
    /// The reachable cards are looked up once for the box, but each card is added before the next
    /// is drawn, so a card just found loses its double weight at once. An unknown box, or a player
    /// with no reachable cards, gives an empty list.
    /// </summary>
    public static BoxGuardCardList Open(Player player, long box)
    {
        var opened = new BoxGuardCardList { BoxId = box };
        List<CardRow> cards = CardTables.Reachable(player);
        foreach (SnoutkinGuardCardBoxNum part in PartsOf(player, box))
            for (long i = 0; i < part.RandBoxNum && cards.Count > 0; i++)
                opened.AddCardList.Add(Add(player, Draw(player, cards, part.RandBoxId)));
        return opened;
    }

    private static IEnumerable<SnoutkinGuardCardBoxNum> PartsOf(Player player, long box)
    {
        Tables tables = player.World.Tables;
        var parts = tables.Get<SnoutkinGuardCardBoxConfigAry>("SnoutkinGuardCardBox").Ary.Where(row => row.BoxId == box).SelectMany(row => row.RandBoxList);
        // While a card boost is promised, the box's own parts stay and those of the boost table
        // for the same box come on top.
        return Boosts.Promised(player, Boosts.Cards) == null ? parts
            : parts.Concat(tables.Get<SnoutkinCardsBoomConfigAry>("SnoutkinCardsBoom").Ary.Where(row => row.BoxId == box).SelectMany(row => row.RandBoxList));
    }

    /// <summary>The table decides about the stars; among equals, missing cards come twice as often.</summary>
    private static CardRow Draw(Player player, List<CardRow> cards, long drawId)
    {
        var weights = player.World.Tables.Get<SnoutkinGuardCardRandBoxConfigAry>("SnoutkinGuardCardRandBox").Ary.First(row => row.RandBoxId == drawId).RandCards;
        CardsRecord record = player.Record<CardsRecord>();
        // Star levels without a reachable card are left out before the draw, so their weight goes
        // to the others in proportion. If no level remains, star is 0 and the next step can fall
        // back to all the cards.
        long star = Pick(player.World.Dice, weights.Where(row => cards.Exists(card => card.Row.Star == row.Star)).ToList(), static row => row.Weight)?.Star ?? 0;
        List<CardRow> equals = cards.FindAll(card => card.Row.Star == star);
        // With two missing cards and one owned, the weights are 2, 2 and 1: each missing one comes
        // in 2 of 5 draws. Open calls only with a list that is not empty, so a card is always
        // found.
        return Pick(player.World.Dice, equals.Count > 0 ? equals : cards, card => record.NumOf(card.Id) == 0 ? 2 : 1)!;
    }

    /// <summary>
    /// Takes each weight in turn from a number between 0 and the sum less one, and stops at the
    /// choice that brings it below zero. With weights 2, 1, 1 and the number 2, the first leaves 0
    /// and the second leaves -1, so the second wins. An empty list or weights of 0 give null, as
    /// Math.Max only keeps the dice from a range of zero.
    /// </summary>
    public static T? Pick<T>(Random dice, List<T> choices, Func<T, long> weight) where T : class
    {
        long left = dice.NextInt64(Math.Max(1, choices.Sum(weight)));
        return choices.Find(choice => (left -= weight(choice)) < 0);
    }

    /// <summary>For features that give cards as rewards: the record says what came out.</summary>
    public static Reward Give(Player player, PropertyType type, long amount, long id)
    {
        var reward = new Reward { PropID = type, Incr = amount, Total = amount, ID = id };
        if (type == PropertyType.DiamondRandomNewCard)
        {
            // The album hides the sets of later seasons.
            long last = player.World.Tables.Get<SnoutkinSeasonConstantConfigAry>("SnoutkinSeasonConstant").Ary[0].OpenSeasonId;
            List<CardRow> missing = [.. CardTables.Groups(player.World).Where(group => group.GroupId <= last).SelectMany(CardTables.CardsOf)
                .Where(card => card.Row.CardType == GuardCardType.Diamond && player.Record<CardsRecord>().NumOf(card.Id) == 0)];
            // With no diamond card left to find, the reward becomes as many of the best boxes. The
            // changed type leads into the next branch, so this calls itself only once.
            if (missing.Count == 0)
                return Give(player, PropertyType.GuardCardBox, amount, BestBox);
            reward.InnerReward.Add(ToReward(Add(player, missing[player.World.Dice.Next(missing.Count)])));
        }
        else if (type == PropertyType.GuardCardBox)
        {
            for (long i = 0; i < amount; i++)
                reward.InnerReward.AddRange(Open(player, id).AddCardList.Select(ToReward));
        }
        else if (CardTables.Find(player.World, id) is { } card)
        {
            // Only the first copy can be new, so its answer stands for the whole reward.
            reward.IsNew = Add(player, card).IsNew;
            for (long i = 1; i < amount; i++)
                Add(player, card);
        }
        return reward;
    }

    public static Reward ToReward(GuardCardItem card) =>
        new() { PropID = PropertyType.GuardCard, Incr = card.Num, Total = card.Num, ID = card.CardID, IsNew = card.IsNew };
}
