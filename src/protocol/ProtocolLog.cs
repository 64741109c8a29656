namespace Snoutkin.Protocol;

/// <summary>Where the error lines of this project go: the program points it to its own log.</summary>
public static class ProtocolLog
{
    public static Action<string> Error { get; set; } = Console.Error.WriteLine;
}
