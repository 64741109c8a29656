namespace Snoutkin.Server;

/// <summary>Which multiples a player may put on a spin.</summary>
public static class Bets
{
    /// <summary>Energy decides what the bet button offers. A multiple that was chosen stays good as long as it can be paid.</summary>
    public static bool MayUse(Player player, long multiple)
    {
        Tables tables = player.World.Tables;
        int island = player.Record<IslandRecord>().Id;
        if (multiple == 1 || Rows(player).Any(row => row.Multiple == multiple && row.MinOrbelle <= island))
            return true;
        return Membership.IsMember(player)
            && tables.Get<SnoutkinBetMultipleConfigAry>("SnoutkinBetMultipleSvip").Ary.Any(row => row.Multiple == multiple);
    }

    /// <summary>The rows of a running bet blast take the place of the plain ones.</summary>
    internal static IEnumerable<SnoutkinBetMultipleConfig> Rows(Player player)
    {
        Tables tables = player.World.Tables;
        var plain = tables.Get<SnoutkinBetMultipleConfigAry>("SnoutkinBetMultiple").Ary;
        if (Boosts.Promised(player, Boosts.Bets) is not { } blast)
            return plain;
        // A blast that has begun on one side only must not cost the player a spin.
        return tables.Get<SnoutkinBetMultipleBlastConfigAry>("SnoutkinBetMultipleBlastNew").Ary.Where(row => row.SID == blast.Sid).Concat(plain);
    }
}
