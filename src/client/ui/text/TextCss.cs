namespace Snoutkin.Client;

/// <summary>Fixed looks of texts.</summary>
public static class TextCss
{
    private static readonly Color Red = Color.Parse("#df2604");

    /// <summary>Red with a white rim: how many of a reward there are.</summary>
    public static void UpdateFontColor(Text numText)
    {
        numText.Color = Red;
        if (numText.Node.Get<Gradient>() is { } gradient)
            gradient.Enabled = false;
        numText.Node.GetOrAdd<Outline>().Color = Color.White;
        numText.Node.GetOrAdd<Shadow>().Color = Color.White;
    }
}
