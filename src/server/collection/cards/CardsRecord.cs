namespace Snoutkin.Server;

public sealed class AlbumCard
{
    public long Num { get; set; }

    /// <summary>Those that friends sent; they cannot be passed on.</summary>
    public long Received { get; set; }

    /// <summary>Unix seconds of the first one.</summary>
    public long Found { get; set; }
}

/// <summary>A player's card album.</summary>
public sealed class CardsRecord
{
    /// <summary>By card, also those that were given away.</summary>
    public SortedDictionary<long, AlbumCard> Owned { get; set; } = [];

    /// <summary>Full sets whose rewards have been paid.</summary>
    public List<long> Claimed { get; set; } = [];

    public long NumOf(long card) => Owned.GetValueOrDefault(card)?.Num ?? 0;
}
