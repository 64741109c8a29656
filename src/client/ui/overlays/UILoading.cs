namespace Snoutkin.Client;

/// <summary>A small mask while something is fetched.</summary>
public static class UILoading
{
    public static void ShowLoading(object? data = null) { }
    public static void HideLoading() { }
}
