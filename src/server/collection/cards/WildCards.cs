/*
 * Keeps the wild cards a player holds and swaps them for album cards. Ordinary ones share one
 * kind, one count and one end time, while each diamond one has its own id and end time. No timer
 * removes them: Of clears out what is over when it is called, and Give, Held and Diamonds go
 * through it. Both exchanges check the wild card, then the wanted card with Wanted, and only then
 * take the one and add the other through CardBoxes.
 */
namespace Snoutkin.Server;

public sealed class DiamondWildCard
{
    public int Id { get; set; }

    /// <summary>Unix seconds.</summary>
    public long Until { get; set; }
}

/// <summary>Cards that stand for any other. One kind of the ordinary ones is in force at a time.</summary>
public sealed class WildCardsRecord
{
    public PropertyType Kind { get; set; }
    public long Num { get; set; }
    public long Until { get; set; }
    public List<DiamondWildCard> Diamonds { get; set; } = [];
    /// <summary>
    /// The last id handed out, not a count. It only grows here, so the id of a used or expired card
    /// is not given to a new one.
    /// </summary>
    public int LastDiamond { get; set; }
}

/// <summary>Wild cards: getting them, and turning them into missing cards.</summary>
public sealed class WildCards : IFeature
{
    private static readonly PropertyType[] s_kinds = [PropertyType.GuardMagicCard, PropertyType.PurpleMagicCard, PropertyType.DiamondMagicCard];

    public void Register(Registry on)
    {
        on.Command<GuardCardMagicTriggerReq, GuardCardMagicTriggerRsp>(CMD.GameGuardCardMagicTriggerReq, (player, _) => new GuardCardMagicTriggerRsp { MagicCard = Held(player) });
        on.Command<GuardCardMagicExchangeReq, GuardCardMagicExchangeRsp>(CMD.GameGuardCardMagicExchangeReq, Exchange);
        on.Command<DiamondMagicCardInfoReq, DiamondMagicCardInfoRsp>(CMD.DiamondMagicCardInfoReq, (player, _) => new DiamondMagicCardInfoRsp { Cards = { Diamonds(player) } });
        on.Command<DiamondMagicCardExchangeReq, DiamondMagicCardExchangeRsp>(CMD.DiamondMagicCardExchangeReq, ExchangeDiamond);
        foreach (PropertyType kind in s_kinds)
            on.Gives(kind, static (player, card) => Give(player, card.PropID, card.Incr));
    }

    /// <summary>As of now: what has run out is gone, and the album's news tell of it.</summary>
    internal static WildCardsRecord Of(Player player)
    {
        WildCardsRecord record = player.Record<WildCardsRecord>();
        long now = player.World.Now;
        // Num alone tells whether ordinary cards are held; Kind and Until keep their old values
        // afterwards. A card is already over in the second that Until names.
        if (record.Num > 0 && record.Until <= now)
        {
            CardGifts.TellOfExpired(player, record.Kind, record.Until);
            record.Num = 0;
        }
        // FindAll makes a list of its own, which is why the loop can remove from Diamonds.
        foreach (DiamondWildCard card in record.Diamonds.FindAll(card => card.Until <= now))
        {
            CardGifts.TellOfExpired(player, PropertyType.DiamondMagicCard, card.Until);
            record.Diamonds.Remove(card);
        }
        return record;
    }

    /// <summary>
    /// First throws when the table has no row for the kind, so each entry of s_kinds needs one.
    /// </summary>
    private static long LastsFor(Player player, PropertyType kind) =>
        player.World.Tables.Get<SnoutkinGuardCardMagicTimeConfigAry>("SnoutkinGuardCardMagicTime").Ary.First(row => row.PropID == kind).CardExpireTime;

    private static Reward Give(Player player, PropertyType kind, long amount)
    {
        // Of drops expired cards before new ones are added; otherwise the longer time would bring
        // them back.
        WildCardsRecord record = Of(player);
        long lasts = LastsFor(player, kind), until = player.World.Now + lasts;
        var reward = new Reward { PropID = kind, Incr = amount, Min = amount, Max = amount, Expire = lasts };
        if (kind == PropertyType.DiamondMagicCard)
        {
            for (long i = 0; i < amount; i++)
                record.Diamonds.Add(new DiamondWildCard { Id = ++record.LastDiamond, Until = until });
            // A reward has room for one id, that of the last card: three cards after id 7 get 8, 9
            // and 10, and the reward says 10.
            reward.ID = record.LastDiamond;
        }
        else if (Held(player) == null)
        {
            (record.Kind, record.Num, record.Until) = (kind, amount, until);
        }
        else
        {
            // A new one lasts its whole time, and those before it with it. Purple ones can do all that the others can.
            (record.Num, record.Until) = (record.Num + amount, until);
            // Two ordinary cards and a purple one become three purple ones. The other way round
            // Kind stays purple, so the count never has to be split.
            if (kind == PropertyType.PurpleMagicCard)
                record.Kind = kind;
        }
        return reward;
    }

    /// <summary>
    /// Null when nothing is held. The count goes into PurpleNum or Num depending on the kind, and
    /// ExpiredTime is the seconds left, not a point in time.
    /// </summary>
    public static GuardCardMagic? Held(Player player)
    {
        WildCardsRecord record = Of(player);
        if (record.Num < 1)
            return null;
        var held = new GuardCardMagic { CurCardId = record.Kind, ExpiredTime = record.Until - player.World.Now };
        if (record.Kind == PropertyType.PurpleMagicCard)
            held.PurpleNum = record.Num;
        else
            held.Num = record.Num;
        return held;
    }

    private static IEnumerable<DiamondMagicCardItem> Diamonds(Player player) =>
        Of(player).Diamonds.Select(card => new DiamondMagicCardItem { ID = card.Id, RemainSeconds = card.Until - player.World.Now });

    /// <summary>The ordinary ones do not reach into seasons, and none of these becomes a diamond.</summary>
    private static GuardCardMagicExchangeRsp Exchange(Player player, GuardCardMagicExchangeReq request)
    {
        WildCardsRecord record = player.Record<WildCardsRecord>();
        // Held also drops expired cards from the record, so Kind and Num are up to date below.
        if (Held(player) == null)
            throw new Refusal((int)ERROR.ErrPropsInsufficient);
        CardRow card = Wanted(player, request.CardId);
        // The && binds first: a diamond is refused whatever is held, a season card only when the
        // held kind is not purple.
        if (card.Row.CardType == GuardCardType.Diamond || CardTables.IsSeason(card.Group.GroupId) && record.Kind != PropertyType.PurpleMagicCard)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        record.Num--;
        CardBoxes.Add(player, card);
        return new GuardCardMagicExchangeRsp { MagicCard = Held(player) };
    }

    private static DiamondMagicCardExchangeRsp ExchangeDiamond(Player player, DiamondMagicCardExchangeReq request)
    {
        // Expired cards are gone from this list, so an id that has run out is refused just like
        // one that never existed.
        List<DiamondMagicCardItem> held = [.. Diamonds(player)];
        if (!held.Exists(card => card.ID == request.DiamondMagicCardID))
            throw new Refusal((int)ERROR.EDiamondMagicCardExpire);
        CardRow card = Wanted(player, request.DiamondCardID);
        if (card.Row.CardType != GuardCardType.Diamond)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        player.Record<WildCardsRecord>().Diamonds.RemoveAll(wild => wild.Id == request.DiamondMagicCardID);
        bool isNew = CardBoxes.Add(player, card).IsNew;
        return new DiamondMagicCardExchangeRsp
        {
            ExchangedCard = new Reward { PropID = PropertyType.GuardCard, Incr = 1, Total = 1, ID = card.Id, IsNew = isNew },
            Cards = { Diamonds(player) },
        };
    }

    /// <summary>
    /// An unknown card and one that belongs to a later island get the same refusal.
    /// </summary>
    private static CardRow Wanted(Player player, long id) =>
        CardTables.Find(player.World, id) is { } card && card.Row.UnlockOrbelle <= player.Record<IslandRecord>().Id ? card : throw new Refusal((int)ERROR.ErrPublicLocked);
}
