namespace Snoutkin.Client;

public enum SystemMsgType { Common = 0 }

/// <summary>The line of news that runs across the top.</summary>
public sealed class SystemMsg : Component
{
    public static void Show(string message, SystemMsgType type, int priority, Action? callback = null) { }

    /// <summary>Shown when the line gets there.</summary>
    public static void InsertSystemMessage(string message, SystemMsgType type, int priority, Action? callback = null) { }
}
