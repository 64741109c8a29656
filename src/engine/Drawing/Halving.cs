namespace Snoutkin.Engine;

/// <summary>Makes a picture half as large, for small drawing.</summary>
internal static class Halving
{
    public static int Half(int length) => (length + 1) / 2;

    /// <summary>Each pixel is the mean of four. Colours are multiplied by opacity, so edges stay clean.</summary>
    public static void Apply(ReadOnlySpan<uint> from, int width, int height, Span<uint> to)
    {
        for (int y = 0; y < Half(height); y++)
        {
            var upper = from.Slice(2 * y * width, width);
            var lower = from.Slice(Math.Min(2 * y + 1, height - 1) * width, width);
            var row = to.Slice(y * Half(width), Half(width));
            for (int x = 0; x < row.Length; x++)
            {
                int left = 2 * x, right = Math.Min(left + 1, width - 1);
                row[x] = Mean(upper[left], upper[right], lower[left], lower[right]);
            }
        }
    }

    /// <summary>Two of the four colours are counted at once, each with room for its sum.</summary>
    private static uint Mean(uint a, uint b, uint c, uint d)
    {
        const uint two = 0x00FF00FF, rounding = 0x00020002;
        uint even = (a & two) + (b & two) + (c & two) + (d & two) + rounding;
        uint odd = (a >> 8 & two) + (b >> 8 & two) + (c >> 8 & two) + (d >> 8 & two) + rounding;
        return (even >> 2 & two) | (odd >> 2 & two) << 8;
    }
}
