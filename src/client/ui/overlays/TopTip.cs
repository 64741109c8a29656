namespace Snoutkin.Client;

/// <summary>The notice that slides down from the top.</summary>
public sealed class TopTip : Component
{
    public static void Show(string text, float seconds = 2, Action? clickAction = null) { }
}
