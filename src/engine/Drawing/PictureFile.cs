using SkiaSharp;

namespace Snoutkin.Engine;

/// <summary>Reads and writes pictures in the formats that the web uses.</summary>
public static class PictureFile
{
    private const int MaxSize = 8192;

    /// <summary>Reads a PNG, JPEG or WebP file. Null when it is none, damaged, or too large to be drawn.</summary>
    /// <param name="isPage">Its pixels will be disposed of.</param>
    public static unsafe Pixels? Read(ReadOnlySpan<byte> file, bool isPage = false)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec == null || codec.Info.Width is < 1 or > MaxSize || codec.Info.Height is < 1 or > MaxSize)
            return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var pixels = isPage ? new Pixels(info.Width, info.Height) : new Pixels(info.Width, info.Height, new byte[info.BytesSize]);
        fixed (byte* bytes = pixels.Bytes)
            if (codec.GetPixels(info, (nint)bytes) == SKCodecResult.Success)
                return pixels;
        pixels.Dispose();
        return null;
    }

    public static byte[] WriteJpeg(Pixels pixels, int quality = 85) => Write(pixels, SKEncodedImageFormat.Jpeg, quality);
    public static byte[] WritePng(Pixels pixels) => Write(pixels, SKEncodedImageFormat.Png, 100);

    public static byte[] WriteWebP(Pixels pixels, int quality) => Write(pixels, SKEncodedImageFormat.Webp, quality);

    private static byte[] Write(Pixels pixels, SKEncodedImageFormat format, int quality)
    {
        var info = new SKImageInfo(pixels.Width, pixels.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var image = SKImage.FromPixelCopy(info, pixels.Bytes);
        using var data = image.Encode(format, quality);
        return data.ToArray();
    }
}
