/*
 * Goes through the active texts of an open window that hold a letter or digit, and yields a
 * printable line for each one that is too small or too wide; one text can give both.
 */
using Snoutkin.Client;
using Snoutkin.Engine;

namespace Snoutkin.Preview;

/// <summary>Words of a window that are too small to be read, or wider than their place.</summary>
internal static class Words
{
    private const float Smallest = 15.9f, Tolerance = 6;

    public static IEnumerable<string> HardToRead(UIWin win)
    {
        foreach (var text in win.Node.GetAllInChildren<Text>().Where(static text => text.Node.IsActive && text.Content.Any(char.IsLetterOrDigit)))
        {
            // Dividing by the window's own scale leaves the size in the window's units, however
            // large the stage shows it.
            float size = text.ShownSize * text.Node.WorldScale.Y / win.Node.WorldScale.Y;
            // PreferredWidth belongs to FontSize: 200 at size 40, shown at 20, makes 100.
            float width = text.PreferredWidth * text.ShownSize / text.FontSize;
            if (size < Smallest)
                yield return $"  {size:0.#} high: {text.Node} \"{text.Content}\"";
            if (!text.Wrap && text.Node.Width > 0 && width > text.Node.Width + Tolerance)
                yield return $"  {width - text.Node.Width:0} too wide: {text.Node} \"{text.Content}\"";
        }
    }
}
