using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>The rich player whose picture stands on the wheel until the next raid finds them.</summary>
public sealed class CashKingRecord
{
    public long Uid { get; set; }
}

public static class CashKing
{
    public static Player Of(Player player)
    {
        CashKingRecord record = player.Record<CashKingRecord>();
        if (record.Uid == 0)
            Choose(player);
        return player.World.Player(record.Uid);
    }

    /// <summary>Crowns somebody else.</summary>
    public static void Choose(Player player)
    {
        World world = player.World;
        CashKingRecord record = player.Record<CashKingRecord>();
        Player king = Bots.Near(player, 1, record.Uid)[0];
        king.SetAmount(PropertyType.Money, Coins.InStepWithWheel(player, world.Dice.Next(450, 950) * 1000L));
        record.Uid = king.Uid;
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
