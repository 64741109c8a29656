namespace Snoutkin.Client;

/// <summary>The notice that runs in at the bottom.</summary>
public sealed class BottomTip : Component
{
    public static void Show(string content, Action? callback = null) { }
}
