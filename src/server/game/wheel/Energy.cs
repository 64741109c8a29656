namespace Snoutkin.Server;

/// <summary>When the energy last grew by itself.</summary>
public sealed class EnergyRecord
{
    /// <summary>Unix seconds of the last regain; 0 while the energy is full.</summary>
    public long Since { get; set; }
}

/// <summary>Energy comes back by itself up to the player's cap; what is won beyond the cap stays.</summary>
public static class Energy
{
    /// <summary>Seconds until the next regain; 0 only when the energy is full.</summary>
    public static long RegainIn(Player player)
    {
        Regain(player);
        long since = player.Record<EnergyRecord>().Since;
        return since == 0 ? 0 : Math.Max(1, since + Wheel.Config(player).RecoverInterval - player.World.Now);
    }

    /// <summary>Adds what has come back since the player was last looked at.</summary>
    internal static void Regain(Player player)
    {
        SnoutkinWheelGridContentConfig config = Wheel.Config(player);
        EnergyRecord energy = player.Record<EnergyRecord>();
        Dictionary<PropertyType, long> amounts = player.Record<PurseRecord>().Amounts;
        long held = amounts.GetValueOrDefault(PropertyType.Energy);
        long now = player.World.Now;
        int most = Wheel.MaxEnergy(player);
        if (held >= most)
        {
            energy.Since = 0;
            return;
        }
        // A clock that was set back must not stop the energy for days.
        if (energy.Since == 0 || energy.Since > now)
            energy.Since = now;
        long steps = (now - energy.Since) / config.RecoverInterval;
        held = Math.Min(most, held + steps * config.RecoverEnergy);
        amounts[PropertyType.Energy] = held;
        energy.Since = held >= most ? 0 : energy.Since + steps * config.RecoverInterval;
    }
}
