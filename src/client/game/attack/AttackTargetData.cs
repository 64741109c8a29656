namespace Snoutkin.Client;

/// <summary>A player whose island can be attacked.</summary>
public sealed class AttackTargetData
{
    public int Uid { get; init; }
}
