/*
 * Builds the sea around the picture as a list of coloured quads in window pixels. Screen.FitArea
 * asks for it whenever the picture area is fitted, keeps the result and paints it at the start of
 * each picture, without a texture. The list order is the paint order: first the sea over the whole
 * window, then waves, then the dark rims. Add gives each corner a colour that depends only on its
 * height in the window, so neighbouring quads blend.
 */
namespace Snoutkin.Engine;

/// <summary>What stands beside the picture in a window of another shape: a calm sea, darker where the picture begins.</summary>
internal static class Margins
{
    /// <summary>Canvas units.</summary>
    private const float Shade = 26, WaveEvery = 118, RowEvery = 74, WaveWidth = 44, WaveHeight = 7, Stroke = 3.4f;
    private const int WaveParts = 8;
    private const float WaveLight = .13f;
    private static readonly (float R, float G, float B) Top = (.11f, .26f, .6f), Low = (.05f, .1f, .32f);

    /// <summary>Four corners for each quad, all opaque; none when the picture fills the window.</summary>
    public static Corner[] Of(PixelBox window, PixelBox area, float scale)
    {
        if (area == window)
            return [];
        var corners = new List<Corner>();
        float height = window.Height;
        Add(corners, (0, 0), (window.Width, 0), (window.Width, height), (0, height), height);
        int row = 0;
        // Shifts each row so the waves form no grid: row 0 starts at -.6 * 118 = -70.8 units, row
        // 1 at .04 * 118 = 4.72. Scale must be above zero, or neither loop would advance.
        for (float y = RowEvery / 2 * scale; y < height; y += RowEvery * scale, row++)
            for (float x = (row % 2 * .5f + row * 7 % 5 * .07f - .6f) * WaveEvery * scale; x < window.Width; x += WaveEvery * scale)
                if (x + WaveWidth * scale < area.X || x > area.Right || y < area.Y - 20 * scale || y > area.Bottom)
                    AddWave(corners, x, y, scale, height);
        float shade = Shade * scale;
        AddShade(corners, (area.X, area.Y), (area.X, area.Bottom), (-shade, 0), height);
        AddShade(corners, (area.Right, area.Y), (area.Right, area.Bottom), (shade, 0), height);
        AddShade(corners, (area.X, area.Y), (area.Right, area.Y), (0, -shade), height);
        AddShade(corners, (area.X, area.Bottom), (area.Right, area.Bottom), (0, shade), height);
        return [.. corners];
    }

    /// <summary>Two small arcs, one after the other.</summary>
    private static void AddWave(List<Corner> corners, float x, float y, float scale, float height)
    {
        // One full sine over the eight parts: part 2 lies 7 units above y, part 6 as far below.
        Vec2 At(int part, float lower) =>
            (x + WaveWidth * scale * part / WaveParts, y + (lower - WaveHeight * MathF.Sin(MathF.Tau * part / WaveParts)) * scale);

        for (int i = 0; i < WaveParts; i++)
            Add(corners, At(i, 0), At(i + 1, 0), At(i + 1, Stroke), At(i, Stroke), height, light: WaveLight);
    }

    private static void AddShade(List<Corner> corners, Vec2 from, Vec2 to, Vec2 outwards, float height)
    {
        int first = corners.Count;
        Add(corners, from, to, to + outwards, from + outwards, height);
        for (int i = first; i < first + 2; i++)
        {
            // The first two corners lie on the picture's edge; the outer two keep the sea's
            // colour, so the shade fades out.
            var corner = corners[i];
            (corner.R, corner.G, corner.B) = (corner.R * .45f, corner.G * .45f, corner.B * .45f);
            corners[i] = corner;
        }
    }

    private static void Add(List<Corner> corners, Vec2 a, Vec2 b, Vec2 c, Vec2 d, float height, float light = 0)
    {
        foreach (var place in (ReadOnlySpan<Vec2>)[a, b, c, d])
        {
            float depth = place.Y / height;
            // Light pulls towards white: at the top, blue .6 becomes .6 * .87 + .13 = .652.
            float Mix(float top, float low) => (top + (low - top) * depth) * (1 - light) + light;
            corners.Add(new Corner { X = place.X, Y = place.Y, R = Mix(Top.R, Low.R), G = Mix(Top.G, Low.G), B = Mix(Top.B, Low.B), A = 1 });
        }
    }
}
