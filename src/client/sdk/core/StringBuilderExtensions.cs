using System.Text;

namespace Snoutkin.Client;

public static class StringBuilderExtensions
{
    /// <summary>Fills up to a width, with whole fills: the last one may reach beyond it.</summary>
    public static StringBuilder AppendFixedWidth(this StringBuilder sb, string? msg, int fixedWidth, bool isLeftPendding = true, string fill = " ")
    {
        string text = msg ?? "null";
        int fills = fill.Length == 0 ? 0 : Math.Max(0, (fixedWidth - text.Length + fill.Length - 1) / fill.Length);
        if (!isLeftPendding)
            sb.Append(text);
        for (int i = 0; i < fills; i++)
            sb.Append(fill);
        return isLeftPendding ? sb.Append(text) : sb;
    }
}
