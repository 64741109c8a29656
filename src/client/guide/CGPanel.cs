namespace Snoutkin.Client;

/// <summary>The comic that opens a new player's game.</summary>
public sealed class CGPanel : Component
{
    /// <summary>It stands, or nobody needs it.</summary>
    public static bool IsInit => true;
}
