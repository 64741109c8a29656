using System.IO.Compression;

namespace Snoutkin.Engine;

/// <summary>What an entry of a bundle holds. The numbers stand in the files.</summary>
public enum AssetKind : byte { Page = 1, Sprite = 2, Atlas = 3, Template = 4, Clip = 5, Sound = 6, Text = 7, Font = 8, Manifest = 9 }

/// <summary>
/// One entry in a bundle's index. <paramref name="Path"/> is the asset path below the content folder;
/// the last part of it is the name by which the bundle is asked.
/// </summary>
public sealed record BundleEntry(string Path, AssetKind Kind, long Offset, int Length, int RawLength)
{
    public string Name { get; } = Path[(Path.LastIndexOf('/') + 1)..];
    public SpriteEntry? Sprite { get; init; }
}

/// <summary>Where a picture lies: its page, its edges as shares of the page, and its measures in canvas units.</summary>
public sealed record SpriteEntry(int Page, float U0, float V0, float U1, float V1, Vec2 Size, Border Border, Vec2 Pivot);

/// <summary>A bundle file cannot be used: cut off, damaged, or none at all.</summary>
public sealed class BundleException(string message, Exception? inner = null) : Exception(message, inner);

/// <summary>
/// A bundle file: head (mark, length of the file, place and length of the index), the entries' data, the index.
/// The length comes first, so that a half-written file is known by its own word. Everything but pages and fonts is packed with
/// zlib, whose check sums find damage when an entry is read.
/// </summary>
internal static class BundleFormat
{
    public const ulong Mark = 0x31304c444e424e53; // "SNBNDL01"
    public const int HeadLength = 28;

    public static unsafe void Unzip(ReadOnlyMemory<byte> packed, Span<byte> into)
    {
        using var pin = packed.Pin();
        using var zip = new ZLibStream(new UnmanagedMemoryStream((byte*)pin.Pointer, packed.Length), CompressionMode.Decompress);
        zip.ReadExactly(into);
        // Only the end of the stream tells whether its check sum is right.
        if (zip.ReadByte() >= 0)
            throw new InvalidDataException("longer than the bundle says");
    }
}
