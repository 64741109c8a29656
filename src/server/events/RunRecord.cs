namespace Snoutkin.Server;

/// <summary>What a player has done in one run of an event. The next run begins with a new one: whatever lasts longer has a record of its own.</summary>
public abstract class RunRecord
{
    public int Run { get; set; }
}
