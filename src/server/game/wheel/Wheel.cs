using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>What testers have chosen for the next spin; 0 leaves it to the dice.</summary>
public sealed class NextSpinRecord
{
    public int Slot { get; set; }
}

/// <summary>The wheel of a player's island: its ten slots, how often each comes, and the caps of energy and shields.</summary>
public static class Wheel
{
    /// <summary>How often each slot comes, in thousandths. The dearest slots are the rarest.</summary>
    private static readonly int[] s_odds = [190, 95, 115, 20, 210, 55, 55, 140, 100, 20];

    public static SnoutkinWheelGridContentConfig Config(Player player)
    {
        int island = player.Record<IslandRecord>().Id;
        var rows = player.World.Tables.Get<SnoutkinWheelGridContentConfigAry>("SnoutkinWheelGridContent").Ary;
        return rows.LastOrDefault(row => row.Orbelle <= island) ?? rows[0];
    }

    /// <summary>The slot of this spin, numbered from 1.</summary>
    public static int Draw(Player player)
    {
        NextSpinRecord next = player.Record<NextSpinRecord>();
        int chosen = next.Slot;
        next.Slot = 0;
        return chosen >= 1 && chosen <= s_odds.Length ? chosen : Draw(player.World.Dice);
    }

    /// <summary>The first slot that gives this; 0 when the wheel has none.</summary>
    public static int SlotOf(Player player, WheelResultType type) => Config(player).Grids.ToList().FindIndex(slot => slot.ResultType == type) + 1;

    /// <summary>Picks a slot by its odds; slots are numbered from 1, as clients know them.</summary>
    public static int Draw(Random dice)
    {
        int roll = dice.Next(s_odds.Sum());
        int slot = 0;
        while ((roll -= s_odds[slot]) >= 0)
            slot++;
        return slot + 1;
    }

    /// <summary>Up to here energy comes back by itself.</summary>
    public static int MaxEnergy(Player player) => Membership.MaxEnergy(player, Config(player).MaxEnergy);

    /// <summary>The wheel as login data and the step to the next island carry it.</summary>
    public static JObject ToJson(Player player)
    {
        SnoutkinWheelGridContentConfig config = Config(player);
        return new JObject
        {
            ["info"] = new JArray(config.Grids.Select((slot, index) =>
                new JObject { ["id"] = index + 1, ["type"] = NameOf(slot.ResultType), ["value"] = slot.Count })),
            // What a membership adds to it clients know from the membership.
            ["maxTili"] = config.MaxEnergy,
            ["tili"] = player.Amount(PropertyType.Energy),
            ["recover"] = config.RecoverEnergy * 3600 / config.RecoverInterval,
            ["time"] = Energy.RegainIn(player),
            ["stealTarget"] = CashKing.ToJson(player),
        };
    }

    public static long MaxShields(Player player) => Membership.MaxShields(player, Config(player).MaxShield);

    private static string NameOf(WheelResultType type) => type switch
    {
        WheelResultType.Money => "money",
        WheelResultType.Fire => "fire",
        WheelResultType.Steal => "steal",
        WheelResultType.Shield => "shield",
        WheelResultType.Energy => "tili",
        WheelResultType.StarMul => "starMutiple",
        _ => type.ToString(),
    };
}
