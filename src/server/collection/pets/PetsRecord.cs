namespace Snoutkin.Server;

/// <summary>The pets that live with a player, and everything that belongs to them. Times are unix seconds.</summary>
public sealed class PetsRecord
{
    public SortedDictionary<int, Pet> Pets { get; set; } = [];

    /// <summary>The pet at the player's side, and up to when its walk has been counted.</summary>
    public int Follower { get; set; }
    public long WalkedUntil { get; set; }

    /// <summary>When the next egg hatches for nothing.</summary>
    public long FreeEgg { get; set; }

    public SortedDictionary<int, Toy> Toys { get; set; } = [];
    public int Wands { get; set; }
    public int Puppets { get; set; }

    /// <summary>When the next toy costs nothing.</summary>
    public long FreeToy { get; set; }
}

public sealed class Pet
{
    public int Level { get; set; } = 1;
    public int Exp { get; set; }
    public int Energy { get; set; }
}

public sealed class Toy
{
    public int Level { get; set; } = 1;

    /// <summary>When playing with it gives energy again.</summary>
    public long Ready { get; set; }
}
