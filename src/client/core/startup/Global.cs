namespace Snoutkin.Client;

/// <summary>The state of the game that every feature reads.</summary>
public static partial class Global
{
    public static UserData UserData { get; set; } = new();
}
