namespace Snoutkin.Engine;

/// <summary>
/// Gives the edges of pictures 16 steps of opacity instead of 256. Opacity is packed without loss, and edges are most of it; soft
/// glows keep all their steps, as those would be seen.
/// </summary>
internal static class EdgeSteps
{
    private const int Step = 17, Steep = 48;

    public static void Apply(Pixels page)
    {
        int width = page.Width, height = page.Height, row = width * 4;
        var opacity = new byte[width * height];
        for (int i = 0; i < opacity.Length; i++)
            opacity[i] = page.Bytes[i * 4 + 3];
        Parallel.For(1, height - 1, y =>
        {
            var pixels = page.Bytes.Slice(y * row, row);
            for (int x = 1; x < width - 1; x++)
            {
                int at = y * width + x, now = opacity[at];
                if (now is 0 or 255 || !IsSteep(opacity[at - 1], opacity[at + 1]) && !IsSteep(opacity[at - width], opacity[at + width]))
                    continue;
                int next = (now + Step / 2) / Step * Step;
                for (int i = x * 4; i < x * 4 + 4; i++)
                    pixels[i] = (byte)((pixels[i] * next + now / 2) / now);
            }
        });
    }

    private static bool IsSteep(byte one, byte other) => Math.Abs(one - other) > Steep;
}
