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
}

/// <summary>Who has attacked and raided a player.</summary>
public sealed class BadGuysRecord
{
    private const int Remembered = 50;

    public List<BadGuy> Guys { get; set; } = [];

    public BadGuy Remember(long uid, long now)
    {
        BadGuy? guy = Guys.Find(guy => guy.Uid == uid);
        if (guy == null)
        {
            Guys.Add(guy = new BadGuy { Uid = uid });
            if (Guys.Count > Remembered)
                Guys.RemoveAt(0);
        }
        guy.Last = now;
        return guy;
    }
}
