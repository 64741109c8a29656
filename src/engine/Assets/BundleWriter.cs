using System.IO.Compression;

namespace Snoutkin.Engine;

/// <summary>Puts the parts of a bundle together and writes the file.</summary>
/// <param name="isForPlayers">Packs fonts too, which takes a moment when they are read.</param>
public sealed class BundleWriter(bool isForPlayers = false)
{
    private readonly List<BundleEntry> _entries = [];
    private readonly List<ReadOnlyMemory<byte>> _parts = [];
    private long _length = BundleFormat.HeadLength;

    /// <summary>Adds a page of pictures, packed by <see cref="PageFormat"/>; its number is what sprites refer to.</summary>
    public int AddPage(byte[] packed)
    {
        int number = _entries.Count(e => e.Kind == AssetKind.Page);
        AddPacked($"page{number}", AssetKind.Page, packed, 0);
        return number;
    }

    public void AddSprite(string path, SpriteEntry sprite) =>
        _entries.Add(new BundleEntry(path, AssetKind.Sprite, 0, 0, 0) { Sprite = sprite });

    /// <summary>Names the sprites whose paths continue this one as one atlas.</summary>
    public void AddAtlas(string path) => _entries.Add(new BundleEntry(path, AssetKind.Atlas, 0, 0, 0));

    public void Add(string path, AssetKind kind, byte[] data, CompressionLevel level = CompressionLevel.Optimal)
    {
        if (kind == AssetKind.Font && !isForPlayers)
        {
            AddPacked(path, kind, data, 0);
            return;
        }
        // Packed already; what remains is the check sum.
        if (kind == AssetKind.Sound)
            level = CompressionLevel.NoCompression;
        using var packed = new MemoryStream(level == CompressionLevel.NoCompression ? data.Length + data.Length / 1000 + 100 : data.Length / 4);
        // Outlines get a quarter smaller this way; all else hardly does, and it takes long.
        using (Stream zip = kind == AssetKind.Font ? new BrotliStream(packed, CompressionLevel.SmallestSize, leaveOpen: true) : new ZLibStream(packed, level, leaveOpen: true))
            zip.Write(data);
        AddPacked(path, kind, packed.GetBuffer().AsMemory(0, (int)packed.Length), data.Length);
    }

    private void AddPacked(string path, AssetKind kind, ReadOnlyMemory<byte> packed, int rawLength)
    {
        _entries.Add(new BundleEntry(path, kind, _length, packed.Length, rawLength));
        _parts.Add(packed);
        _length += packed.Length;
    }

    public byte[] ToBytes()
    {
        byte[] index = Index(), file = new byte[_length + index.Length];
        using var writer = new BinaryWriter(new MemoryStream(file));
        writer.Write(BundleFormat.Mark);
        writer.Write(file.LongLength);
        writer.Write(_length);
        writer.Write(index.Length);
        foreach (var part in _parts)
            writer.Write(part.Span);
        writer.Write(index);
        return file;
    }

    private byte[] Index()
    {
        using var packed = new MemoryStream();
        using (var writer = new BinaryWriter(new ZLibStream(packed, CompressionLevel.Optimal)))
        {
            writer.Write(_entries.Count);
            foreach (var e in _entries)
            {
                writer.Write(e.Path);
                writer.Write((byte)e.Kind);
                writer.Write(e.Offset);
                writer.Write(e.Length);
                writer.Write(e.RawLength);
                if (e.Sprite is { } sprite)
                    Write(writer, sprite);
            }
        }
        return packed.ToArray();
    }

    private static void Write(BinaryWriter writer, SpriteEntry s)
    {
        writer.Write(s.Page);
        foreach (float number in (ReadOnlySpan<float>)
            [s.U0, s.V0, s.U1, s.V1, s.Size.X, s.Size.Y, s.Border.Left, s.Border.Top, s.Border.Right, s.Border.Bottom, s.Pivot.X, s.Pivot.Y])
            writer.Write(number);
    }
}
