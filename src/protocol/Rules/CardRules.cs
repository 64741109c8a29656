namespace Snoutkin.Protocol;

/// <summary>What the album's client shows and its server pays.</summary>
public static class CardRules
{
    /// <summary>Seasons have sets of their own, with numbers above this one.</summary>
    public const long LastAlbumGroup = 10000;

    /// <summary>How many copies can be given away: one always stays, and what friends sent is not passed on.</summary>
    public static long Spare(long owned, long received) => owned - Math.Max(1, received);

    /// <summary>The reward of a full set while the event raises it, rounded up to steps of five.</summary>
    /// <param name="rate">Percent; 0 changes nothing.</param>
    public static long Blasted(long amount, long rate) =>
        rate <= 0 ? amount : (long)(Math.Ceiling(Math.Ceiling((double)(rate + 100) * amount / 100) / 5) * 5);
}
