/*
 * Paints one page from the places that the packer chose, row by row, and repeats each picture's
 * outermost pixels Edge pixels outwards, so that sampling at its rim meets its own colours. Places
 * are painted in parallel without a lock, so their rims must not overlap.
 */
namespace Snoutkin.Content;

/// <summary>Copies baked pictures onto their page.</summary>
internal static class PagePainter
{
    /// <returns>To be disposed of.</returns>
    public static Pixels Paint(Packer.Page page, IReadOnlyList<Pixels> pictures)
    {
        var painted = new Pixels(page.Width, page.Height);
        painted.Bytes.Clear();
        Parallel.ForEach(page.Places, place =>
        {
            var from = pictures[place.Picture];
            for (int y = -Packer.Edge; y < from.Height + Packer.Edge; y++)
            {
                int toY = place.Y + y;
                if (toY < 0 || toY >= page.Height)
                    continue;
                // Rows above and below repeat the nearest one: at height 10, y = -1 takes row 0
                // and y = 10 takes row 9.
                var row = from.Bytes.Slice(Math.Clamp(y, 0, from.Height - 1) * from.Width * 4, from.Width * 4);
                var to = painted.Bytes.Slice(toY * page.Width * 4, page.Width * 4);
                row.CopyTo(to[(place.X * 4)..]);
                // Stops at the page's side: a picture at x = 1 gets one column here at most.
                for (int e = 1; e <= Packer.Edge && place.X - e >= 0; e++)
                    row[..4].CopyTo(to[((place.X - e) * 4)..]);
                for (int e = 0; e < Packer.Edge && place.X + from.Width + e < page.Width; e++)
                    row[^4..].CopyTo(to[((place.X + from.Width + e) * 4)..]);
            }
        });
        return painted;
    }
}
