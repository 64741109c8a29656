namespace Snoutkin.Server;

public sealed class SnoutAdventureRecord : RunRecord
{
    /// <summary>Where the player lived when the voyage began: prices and prizes stay what they were then.</summary>
    public int Home { get; set; }

    /// <summary>The stop where the player is, from 0.</summary>
    public int Pos { get; set; }

    /// <summary>The island of that stop; at a box, of the next one.</summary>
    public List<SnoutAdventurePart> Parts { get; set; } = [];
}

public sealed class SnoutAdventureGuideRecord
{
    /// <summary>Nobody is welcomed twice, not in later runs either.</summary>
    public bool IsWelcomed { get; set; }
}

public sealed class SnoutAdventurePart
{
    public int Level { get; set; }
    public bool IsBroken { get; set; }
}
