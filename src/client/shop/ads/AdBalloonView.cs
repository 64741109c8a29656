namespace Snoutkin.Client;

/// <summary>The balloon over the island that offers a video for a reward.</summary>
public static class AdBalloonView
{
    public static void ShowView() { }
    public static void HideView() { }
}
