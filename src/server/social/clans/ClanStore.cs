/*
 * Tells which shop goods are clan goods, shows how many a player may still take today, and takes
 * the payment. Limit and Pay both read the counts through Bought, which empties them when the day
 * has changed. Pay checks clan level and daily limit before it charges.
 */
namespace Snoutkin.Server;

public sealed class ClanStoreRecord
{
    public long Day { get; set; }

    /// <summary>How often each product was taken today.</summary>
    public Dictionary<string, long> Bought { get; set; } = [];
}

/// <summary>Goods of the shop that are paid with what was earned for the clan: some need a higher clan, all run out for the day.</summary>
public static class ClanStore
{
    public static bool Sells(SnoutkinProductConfig product) => product.TakeType is TakeType.Contribution or TakeType.FamilyLimitScore;

    /// <summary>
    /// Hands out the record's own dictionary, so what Pay writes there is seen by the next call.
    /// </summary>
    private static Dictionary<string, long> Bought(Player player)
    {
        ClanStoreRecord record = player.Record<ClanStoreRecord>();
        if (record.Day != player.World.Day())
        {
            record.Day = player.World.Day();
            record.Bought.Clear();
        }
        return record.Bought;
    }

    public static SnoutkinPayItem Limit(Player player, SnoutkinPayItem item)
    {
        if (item.BuyLimit > 0)
            item.RemainTimes = item.BuyLimit - Bought(player).GetValueOrDefault(item.Pid);
        return item;
    }

    public static void Pay(Player player, SnoutkinProductConfig product, long times)
    {
        Clan clan = Clans.LedBy(player, ClanRank.Member);
        Dictionary<string, long> bought = Bought(player);
        // With a BuyLimit of 5 and 3 taken, 2 more pass, while 3 more are refused as a whole.
        long count = bought.GetValueOrDefault(product.Pid) + times;
        if (clan.Level < product.LimitExtra || count > product.BuyLimit)
            throw new Refusal((int)ERROR.ErrPublicLocked);
        long price = product.TakePrice * times;
        if (product.TakeType == TakeType.FamilyLimitScore)
            player.Pay(PropertyType.FamilyLimitScore, price, ERROR.ErrPublicNotEnough);
        else
        {
            MembershipRecord own = player.Record<MembershipRecord>();
            if (own.Points < price)
                throw new Refusal((int)ERROR.ErrPublicNotEnough);
            own.Points -= price;
        }
        // Written last, so a refusal above leaves the day's count as it was.
        bought[product.Pid] = count;
    }
}
