namespace Snoutkin.Server;

/// <summary>One player who has done harm, and how much.</summary>
public sealed class BadGuy
{
    public long Uid { get; set; }
    public int Attacks { get; set; }
    public int Raids { get; set; }
    public long Money { get; set; }

    /// <summary>Unix seconds of the last time.</summary>
    public long Last { get; set; }

    /// <summary>Weeks since 1970, and what was done in that one.</summary>
    public long Week { get; set; }
    public int WeekAttacks { get; set; }
    public int WeekRaids { get; set; }
}

/// <summary>Who has attacked and raided a player.</summary>
public sealed class BadGuysRecord
{
    private const int Remembered = 50;

    public List<BadGuy> Guys { get; set; } = [];

    /// <summary>Those who have deleted the account are out of reach.</summary>
    public static List<BadGuy> Of(Player player) =>
        player.Record<BadGuysRecord>().Guys.FindAll(guy => player.World.Player(guy.Uid).Record<AccountRecord>().Registered != 0);

    private BadGuy Remember(long uid, long now)
    {
        BadGuy? guy = Guys.Find(guy => guy.Uid == uid);
        if (guy == null)
        {
            Guys.Add(guy = new BadGuy { Uid = uid });
            if (Guys.Count > Remembered)
                Guys.RemoveAt(0);
        }
        guy.Last = now;
        if (guy.Week != WorldDays.WeekOf(now))
            (guy.Week, guy.WeekAttacks, guy.WeekRaids) = (WorldDays.WeekOf(now), 0, 0);
        return guy;
    }

    public void RememberAttack(long uid, long now)
    {
        BadGuy guy = Remember(uid, now);
        guy.Attacks++;
        guy.WeekAttacks++;
    }

    public void RememberRaid(long uid, long now, long money)
    {
        BadGuy guy = Remember(uid, now);
        guy.Raids++;
        guy.WeekRaids++;
        guy.Money += money;
    }
}
