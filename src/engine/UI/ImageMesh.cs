/*
 * Turns a sprite and a rectangle into textured quads, with one method for each way an Image can be
 * drawn. Image.OnPopulateMesh picks the method and passes an emptied mesh, to which the quads are
 * appended. Most places are worked out as shares of a unit square, then applied both to the
 * rectangle and, through Uv, to the sprite, so position and texture stay in step. Shares count
 * upward from the lower left corner while V0 is the sprite's upper edge, so Uv runs from V1 to V0.
 * Nothing is kept between calls.
 */
namespace Snoutkin.Engine;

/// <summary>The quads of stretched, repeated and partly filled pictures.</summary>
internal static class ImageMesh
{
    /// <summary>
    /// Measured by area: tiles of 10 by 10 in a rectangle of 1000 by 1000 make 10000, so Tiled adds
    /// no quads at all.
    /// </summary>
    private const int MaxTiles = 4096;

    public static void Sliced(Mesh mesh, Sprite sprite, Rect rect, Color color)
    {
        var b = sprite.Border;
        // Borders of 30 and 30 in a width of 40 give 2/3: each shrinks to 20 and the middle column
        // has no width, so the loop skips it. The texture cuts below stay unshrunk, so the whole
        // border is squeezed rather than cropped.
        float x = Fit(rect.Width, b.Left + b.Right), y = Fit(rect.Height, b.Top + b.Bottom);
        float du = (sprite.U1 - sprite.U0) / sprite.Size.X, dv = (sprite.V1 - sprite.V0) / sprite.Size.Y;
        ReadOnlySpan<float> px = [rect.X, rect.X + b.Left * x, rect.Right - b.Right * x, rect.Right];
        ReadOnlySpan<float> py = [rect.Y, rect.Y + b.Bottom * y, rect.Top - b.Top * y, rect.Top];
        ReadOnlySpan<float> u = [sprite.U0, sprite.U0 + b.Left * du, sprite.U1 - b.Right * du, sprite.U1];
        ReadOnlySpan<float> v = [sprite.V1, sprite.V1 - b.Bottom * dv, sprite.V0 + b.Top * dv, sprite.V0];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                if (px[column + 1] > px[column] && py[row + 1] > py[row])
                    mesh.Add(new Vec2(px[column], py[row]), new Vec2(px[column + 1], py[row + 1]),
                        new Vec2(u[column], v[row]), new Vec2(u[column + 1], v[row + 1]), color);
    }

    /// <summary>Borders that do not fit shrink together.</summary>
    private static float Fit(float size, float borders) => borders > size && borders > 0 ? Math.Max(size, 0) / borders : 1;

    /// <param name="shift">How far the tiles have moved.</param>
    public static void Tiled(Mesh mesh, Sprite sprite, Rect rect, Color color, Vec2 shift)
    {
        var (w, h) = sprite.Size;
        if (w <= 0 || h <= 0 || rect.Width / w * (rect.Height / h) > MaxTiles)
            return;
        for (float y = First(rect.Y, shift.Y, h); y < rect.Top; y += h)
            for (float x = First(rect.X, shift.X, w); x < rect.Right; x += w)
            {
                // The shares of this tile that lie inside the rectangle. A tile 50 wide that
                // starts 20 before the left edge gets min.X = .4, so its quad starts exactly at
                // the edge and its texture 40% in.
                var min = new Vec2(Math.Max(0, (rect.X - x) / w), Math.Max(0, (rect.Y - y) / h));
                var max = new Vec2(Math.Min(1, (rect.Right - x) / w), Math.Min(1, (rect.Top - y) / h));
                var corner = new Vec2(x, y);
                mesh.Add(corner + sprite.Size * min, corner + sprite.Size * max, Uv(sprite, min.X, min.Y), Uv(sprite, max.X, max.Y), color);
            }
    }

    private static float First(float edge, float shift, float size)
    {
        // The remainder keeps the sign of the shift, so a positive one is moved back by a tile.
        // With size 50, a shift of 130 gives 30, then -20; -130 gives -30. The first tile thus
        // never starts after the edge, which would leave a gap.
        float into = shift % size;
        return edge + (into > 0 ? into - size : into);
    }

    /// <summary>A disc with a soft rim.</summary>
    public static void Disc(Mesh mesh, Sprite sprite, Rect rect, Color color)
    {
        // Must stay even, because each wedge below spans two steps.
        const int steps = 48;
        // A share of the square: one unit of the shorter side, so .01 for 100, and at most a
        // quarter for tiny discs.
        float rim = Math.Min(.25f, 1 / Math.Max(Math.Min(rect.Width, rect.Height), 1));
        var clear = color.WithAlpha(0);
        Vertex At(int step, float radius, Color c)
        {
            var (sin, cos) = MathF.SinCos(-step * MathF.Tau / steps);
            var place = new Vec2(.5f + cos * radius, .5f + sin * radius);
            return new Vertex(rect.Min + rect.Size * place, Uv(sprite, place.X, place.Y), c);
        }
        for (int i = 0; i < steps; i++)
        {
            var ring = mesh.Add();
            (ring[0], ring[1], ring[2], ring[3]) = (At(i, .5f, clear), At(i + 1, .5f, clear), At(i + 1, .5f - rim, color), At(i, .5f - rim, color));
            if (i % 2 != 0)
                continue;
            // One quad from the middle over two steps, hence only for even i. Its outer corners
            // are those of the rings' inner edge, so no seam shows.
            var wedge = mesh.Add();
            (wedge[0], wedge[1], wedge[2], wedge[3]) = (At(0, 0, color), At(i, .5f - rim, color), At(i + 1, .5f - rim, color), At(i + 2, .5f - rim, color));
        }
    }

    public static void Straight(Mesh mesh, Sprite sprite, Rect rect, Color color, float amount, FillMethod method, FillOrigin origin)
    {
        if (amount <= 0)
            return;
        // Cutting the unit square lets the same part select place and texture: the picture is
        // uncovered, not squeezed. A quarter from the right gives X = .75 and Width = .25.
        var part = Part(new Rect(0, 0, 1, 1), amount, method, origin);
        mesh.Add(rect.Min + rect.Size * part.Min, rect.Min + rect.Size * part.Max, Uv(sprite, part.X, part.Y), Uv(sprite, part.Right, part.Top), color);
    }

    /// <summary>The filled part of a rectangle.</summary>
    public static Rect Part(Rect rect, float amount, FillMethod method, FillOrigin origin)
    {
        // Right and Top both mean the far end, whichever the method, so a horizontal filling with
        // Top starts at the right.
        bool fromEnd = origin is FillOrigin.Right or FillOrigin.Top;
        if (method == FillMethod.Horizontal)
            return rect with { X = fromEnd ? rect.Right - rect.Width * amount : rect.X, Width = rect.Width * amount };
        return rect with { Y = fromEnd ? rect.Top - rect.Height * amount : rect.Y, Height = rect.Height * amount };
    }

    /// <summary>Sweeps around the middle like the hand of a clock.</summary>
    public static void Radial(Mesh mesh, Sprite sprite, Rect rect, Color color, float amount, FillOrigin origin, bool clockwise)
    {
        if (amount <= 0)
            return;
        // Turns count counter-clockwise from the right, so the bottom is .75.
        float start = origin switch { FillOrigin.Right => 0, FillOrigin.Top => .25f, FillOrigin.Left => .5f, _ => .75f };
        // Eighths of a turn end at corners and at the middles of edges, so between them the border is straight.
        float done = 0;
        while (done < amount)
        {
            // Goes on to the next eighth or stops at the amount: .3 is done in steps to .125, .25
            // and .3.
            float next = Math.Min(amount, MathF.Floor(done * 8 + 1.001f) / 8);
            Vec2 a = OnEdge(start + (clockwise ? -done : done)), b = OnEdge(start + (clockwise ? -next : next));
            var quad = mesh.Add();
            // The last corner is doubled, which folds the quad into a triangle.
            ReadOnlySpan<Vec2> places = [Vec2.Half, a, b, b];
            for (int i = 0; i < 4; i++)
                quad[i] = new Vertex(rect.Min + rect.Size * places[i], Uv(sprite, places[i].X, places[i].Y), color);
            done = next;
        }
    }

    /// <summary>Where a ray from the middle meets the edge of the unit square; a whole turn is 1.</summary>
    private static Vec2 OnEdge(float turn)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        // Stretches the ray until its longer component is .5. At an eighth of a turn both are
        // about .707, which lands on the corner (1, 1). The two are never both near zero, so the
        // division holds.
        float reach = .5f / Math.Max(MathF.Abs(sin), MathF.Abs(cos));
        return new Vec2(.5f + cos * reach, .5f + sin * reach);
    }

    /// <summary>A place in the sprite, from its lower left corner.</summary>
    private static Vec2 Uv(Sprite s, float x, float y) => new(s.U0 + (s.U1 - s.U0) * x, s.V1 + (s.V0 - s.V1) * y);
}
