/*
 * Keeps a player's stock of cards and applies one to a spin. Each card is an entry with its own
 * expiry in the player's record: rewards append entries, a spin takes one out, and the info
 * command drops the expired ones before it lists the rest. A spin must call Use first, because
 * that turns the kind the client names into one the player really holds, or into Init. The result
 * can then go to both Change and CoinFactor, as each treats kinds that are not its own as no card.
 */
namespace Snoutkin.Server;

public sealed class OwnedCard
{
    public PropertyType Kind { get; set; }

    /// <summary>Unix seconds.</summary>
    public long Expires { get; set; }
}

/// <summary>Cards that change the wheel for one spin.</summary>
public sealed class FunctionCardsRecord
{
    public List<OwnedCard> Cards { get; set; } = [];
}

public sealed class FunctionCards : IFeature
{
    private static readonly WheelResultType[] s_special =
        [WheelResultType.Shield, WheelResultType.Steal, WheelResultType.Energy, WheelResultType.Fire];

    private static readonly PropertyType[] s_kinds =
    [
        PropertyType.TwoTimesGoldCard, PropertyType.FiveTimesGoldCard, PropertyType.TenTimesGoldCard,
        PropertyType.FireCard, PropertyType.StealCard, PropertyType.ShieldCard,
    ];

    public void Register(Registry on)
    {
        on.Command<FunctionCardInfoReq, FunctionCardInfoRsp>(CMD.FunctionCardInfoReq, Info);
        foreach (PropertyType kind in s_kinds)
            on.Gives(kind, static (player, card) => Give(player, card.PropID, card.Incr));
    }

    /// <summary>Cards won last a day.</summary>
    private static Reward Give(Player player, PropertyType kind, long count)
    {
        // One entry per card, so that each is used up singly; a count of zero or less adds none.
        for (long i = 0; i < count; i++)
            Give(player, kind, TimeSpan.FromDays(1));
        return new Reward { PropID = kind, Incr = count, Total = player.Record<FunctionCardsRecord>().Cards.Count(card => card.Kind == kind) };
    }

    /// <summary>
    /// The lifetime is cut to whole seconds: one day makes Expires = Now + 86400.
    /// </summary>
    public static void Give(Player player, PropertyType kind, TimeSpan lasts) =>
        player.Record<FunctionCardsRecord>().Cards.Add(new OwnedCard { Kind = kind, Expires = player.World.Now + (long)lasts.TotalSeconds });

    /// <summary>
    /// Uses up a card of this kind, the oldest first. A card that is gone counts as none: during automatic spins the client
    /// can name one again that the spin before has used.
    /// </summary>
    public static PropertyType Use(Player player, PropertyType kind)
    {
        List<OwnedCard> cards = player.Record<FunctionCardsRecord>().Cards;
        // A card whose Expires equals Now is already gone, just as in Info. The order goes by the
        // nearest expiry, not by when a card was given.
        OwnedCard? card = cards.Where(card => card.Kind == kind && card.Expires > player.World.Now).MinBy(card => card.Expires);
        return card != null && cards.Remove(card) ? kind : PropertyType.Init;
    }

    /// <summary>
    /// Init and the slot cards give 1, so a coin payout can multiply without asking first.
    /// </summary>
    public static int CoinFactor(PropertyType card) => card switch
    {
        PropertyType.TwoTimesGoldCard => 2,
        PropertyType.FiveTimesGoldCard => 5,
        PropertyType.TenTimesGoldCard => 10,
        _ => 1,
    };

    /// <summary>The slot as the wheel shows it while the card is in use.</summary>
    public static SnoutkinWheelGridItem Change(SnoutkinWheelGridItem slot, PropertyType card)
    {
        WheelResultType target = card switch
        {
            PropertyType.FireCard => WheelResultType.Fire,
            PropertyType.StealCard => WheelResultType.Steal,
            PropertyType.ShieldCard => WheelResultType.Shield,
            _ => WheelResultType.Default,
        };
        // Only the four special types are swapped: a FireCard turns a Steal slot into Fire, while
        // a Money slot stays. The swap builds a new item because the slot can belong to the shared
        // wheel table.
        return target != WheelResultType.Default && s_special.Contains(slot.ResultType)
            ? new SnoutkinWheelGridItem { ResultType = target, Count = 1 }
            : slot;
    }

    private static FunctionCardInfoRsp Info(Player player, FunctionCardInfoReq request)
    {
        List<OwnedCard> cards = player.Record<FunctionCardsRecord>().Cards;
        cards.RemoveAll(card => card.Expires <= player.World.Now);
        // Clients get the seconds left, not the moment of expiry: a card with Expires = Now + 3600
        // is sent as 3600, with Now as its Timestamp.
        IEnumerable<FunctionCard> Of(PropertyType kind) => cards.Where(card => card.Kind == kind).Select(card =>
            new FunctionCard { PropID = kind, Expire = card.Expires - player.World.Now, Timestamp = (uint)player.World.Now });
        return new FunctionCardInfoRsp
        {
            Data = new FunctionCardData
            {
                Fires = { Of(PropertyType.FireCard) },
                Steals = { Of(PropertyType.StealCard) },
                Shields = { Of(PropertyType.ShieldCard) },
                Twos = { Of(PropertyType.TwoTimesGoldCard) },
                Fives = { Of(PropertyType.FiveTimesGoldCard) },
                Tens = { Of(PropertyType.TenTimesGoldCard) },
            },
        };
    }
}
