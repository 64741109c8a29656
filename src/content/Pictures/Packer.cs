namespace Snoutkin.Content;

/// <summary>Lays rectangles side by side on pages, large ones first, each in the lowest free place along the skyline.</summary>
internal static class Packer
{
    /// <summary>Around each picture its edge pixels are repeated, so that smooth drawing never takes in a neighbour.</summary>
    public const int Edge = 4;

    private const int PageSize = 2048;
    private const int Alone = 1000;

    public sealed record Page(int Width, int Height, List<(int Picture, int X, int Y)> Places);

    public static List<Page> Pack(IReadOnlyList<(int Width, int Height)> sizes)
    {
        var pages = new List<Page>();
        var rest = new List<int>();
        for (int i = 0; i < sizes.Count; i++)
        {
            // A large picture would leave half a page empty, and would keep small ones in memory with it.
            if (sizes[i].Width > Alone || sizes[i].Height > Alone)
                pages.Add(new Page(sizes[i].Width, sizes[i].Height, [(i, 0, 0)]));
            else
                rest.Add(i);
        }
        rest.Sort((a, b) => sizes[b].Height != sizes[a].Height ? sizes[b].Height.CompareTo(sizes[a].Height)
            : sizes[b].Width != sizes[a].Width ? sizes[b].Width.CompareTo(sizes[a].Width) : a.CompareTo(b));
        while (rest.Count > 0)
            pages.Add(FillPage(sizes, rest));
        return pages;
    }

    private static Page FillPage(IReadOnlyList<(int Width, int Height)> sizes, List<int> rest)
    {
        int width = PageWidth(sizes, rest);
        var skyline = new int[width / 2];
        var places = new List<(int, int, int)>();
        int height = 0;
        for (int n = 0; n < rest.Count;)
        {
            int i = rest[n], w = sizes[i].Width + 2 * Edge, h = sizes[i].Height + 2 * Edge;
            if (Place(skyline, w / 2, (PageSize - h) / 2) is not (var x, var y))
            {
                n++;
                continue;
            }
            for (int c = x; c < x + w / 2; c++)
                skyline[c] = y + h / 2;
            places.Add((i, x * 2 + Edge, y * 2 + Edge));
            height = Math.Max(height, y * 2 + h);
            rest.RemoveAt(n);
        }
        return new Page(width, height, places);
    }

    /// <summary>About square for few pictures, full width for many.</summary>
    private static int PageWidth(IReadOnlyList<(int Width, int Height)> sizes, List<int> rest)
    {
        double area = rest.Sum(i => (double)(sizes[i].Width + 2 * Edge) * (sizes[i].Height + 2 * Edge));
        int widest = rest.Max(i => sizes[i].Width) + 2 * Edge;
        return Math.Clamp(((int)Math.Sqrt(area * 1.1) + 15) / 16 * 16, (widest + 1) / 2 * 2, PageSize);
    }

    /// <summary>The lowest place for a width, then the leftmost; all in units of two pixels.</summary>
    private static (int X, int Y)? Place(int[] skyline, int width, int highest)
    {
        (int X, int Y)? best = null;
        for (int x = 0; x + width <= skyline.Length;)
        {
            int y = 0, tallest = x;
            for (int c = x; c < x + width; c++)
                if (skyline[c] >= y)
                    (y, tallest) = (skyline[c], c);
            if (y <= highest && (best == null || y < best.Value.Y))
                best = (x, y);
            // No place that still covers the tallest column can be lower.
            x = Math.Max(x + 1, y == 0 ? skyline.Length : tallest + 1);
        }
        return best;
    }
}
