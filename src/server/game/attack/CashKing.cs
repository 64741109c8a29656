using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>The rich player whose picture stands on the wheel until the next raid finds them.</summary>
public sealed class CashKingRecord
{
    public long Uid { get; set; }

    /// <summary>What he was crowned with. He builds on and is robbed by others, but the picture on the wheel and the raid keep to it.</summary>
    public long Money { get; set; }
}

public static class CashKing
{
    public static Player Of(Player player)
    {
        CashKingRecord record = player.Record<CashKingRecord>();
        if (record.Money == 0)
            Choose(player);
        Player king = player.World.Player(record.Uid);
        king.SetAmount(PropertyType.Money, record.Money);
        return king;
    }

    /// <summary>Crowns somebody else.</summary>
    public static void Choose(Player player)
    {
        Player king = Bots.Near(player, 1, [player.Record<CashKingRecord>().Uid, .. Bots.LookAlikes(player)])[0];
        Crown(player, king.Uid, Coins.InStepWithWheel(player, player.World.Dice.Next(450, 950) * 1000L));
    }

    public static void Crown(Player player, long uid, long money)
    {
        CashKingRecord record = player.Record<CashKingRecord>();
        (record.Uid, record.Money) = (uid, money);
    }

    public static JObject ToJson(Player player)
    {
        Player king = Of(player);
        JObject card = PlayerCard.ToJson(king);
        card["isvip1"] = Vip.IsMember(king);
        card["money"] = king.Amount(PropertyType.Money);
        return card;
    }
}
