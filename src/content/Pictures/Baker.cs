using SkiaSharp;
using Svg.Skia;

namespace Snoutkin.Content;

/// <summary>Draws a picture's SVG into pixels.</summary>
internal static class Baker
{
    /// <returns>To be disposed of.</returns>
    public static Pixels Bake(Picture picture) => Bake(picture, picture.PixelWidth, picture.PixelHeight);

    private static Pixels Bake(Picture picture, int width, int height)
    {
        using var svg = new SKSvg();
        if (svg.FromSvg(picture.Svg) is not { } drawing)
            throw new InvalidDataException("the drawing cannot be read");
        var pixels = new Pixels(width, height);
        unsafe
        {
            fixed (byte* bytes = pixels.Bytes)
            {
                using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)bytes);
                surface.Canvas.Clear();
                surface.Canvas.Scale(width / picture.Width, height / picture.Height);
                surface.Canvas.DrawPicture(drawing);
                surface.Flush();
            }
        }
        return pixels;
    }

    /// <summary>One pixel for each canvas unit: whoever downloads a picture shows it in its own size.</summary>
    /// <param name="isForPlayers">In a format that takes a quarter; whoever reads pictures looks at their bytes and not at their name.</param>
    public static byte[] ToFile(Picture picture, bool isForPlayers)
    {
        using var pixels = Bake(picture, (int)(picture.PixelWidth / Picture.PixelsPerUnit), (int)(picture.PixelHeight / Picture.PixelsPerUnit));
        return isForPlayers ? PictureFile.WriteWebP(pixels, quality: 80) : PictureFile.WritePng(pixels, isQuick: true);
    }

    public static byte[] ToPng(Picture picture, int size)
    {
        using var pixels = Bake(picture, size, size);
        return PictureFile.WritePng(pixels);
    }
}
