namespace Snoutkin.Client;

public static partial class GameConfig
{
    /// <summary>The server's offset from UTC in whole hours.</summary>
    public static int TimeZone { get; set; } = 1;
}
