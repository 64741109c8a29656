using SkiaSharp;

namespace Snoutkin.Engine;

/// <summary>Reads and writes pictures in the formats that the web uses.</summary>
public static class PictureFile
{
    private const int MaxSize = 8192;

    /// <summary>Reads a PNG, JPEG or WebP file. Null when it is none, damaged, or too large to be drawn.</summary>
    public static Pixels? Read(ReadOnlySpan<byte> file) => Read(file, static (width, height) => new Pixels(width, height, new byte[width * height * 4]));

    /// <summary>The same for a page of pictures, at half size if wanted, which takes a third of the time. To be disposed of.</summary>
    public static Pixels? ReadPage(ReadOnlySpan<byte> file, bool halfSize) =>
        Read(file, halfSize ? static (width, height) => new Pixels(Halving.Half(width), Halving.Half(height)) : static (width, height) => new Pixels(width, height));

    private static unsafe Pixels? Read(ReadOnlySpan<byte> file, Func<int, int, Pixels> make)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec == null || codec.Info.Width is < 1 or > MaxSize || codec.Info.Height is < 1 or > MaxSize)
            return null;
        var pixels = make(codec.Info.Width, codec.Info.Height);
        fixed (byte* bytes = pixels.Bytes)
            if (codec.GetPixels(new SKImageInfo(pixels.Width, pixels.Height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)bytes) == SKCodecResult.Success)
                return pixels;
        pixels.Dispose();
        return null;
    }

    public static byte[] WriteJpeg(Pixels pixels, int quality = 85) => Write(pixels, SKEncodedImageFormat.Jpeg, quality);

    /// <param name="isQuick">In a third of the time, but a little larger.</param>
    public static unsafe byte[] WritePng(Pixels pixels, bool isQuick = false)
    {
        if (!isQuick)
            return Write(pixels, SKEncodedImageFormat.Png, 100);
        fixed (byte* bytes = pixels.Bytes)
        {
            using var map = new SKPixmap(new SKImageInfo(pixels.Width, pixels.Height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)bytes);
            using var data = map.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1))!;
            return data.ToArray();
        }
    }

    public static byte[] WriteWebP(Pixels pixels, int quality) => Write(pixels, SKEncodedImageFormat.Webp, quality);

    private static byte[] Write(Pixels pixels, SKEncodedImageFormat format, int quality)
    {
        var info = new SKImageInfo(pixels.Width, pixels.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var image = SKImage.FromPixelCopy(info, pixels.Bytes);
        using var data = image.Encode(format, quality);
        return data.ToArray();
    }
}
