/*
 * Opens a bundle file, checks its head and unpacks its index in the constructor; the entries' data
 * are read later, when asked for, through the handle that stays open until Dispose. Each read is
 * first checked against the file's length by CheckPlace and then done by ReadInto, at an offset of
 * its own, so that no shared file position has to be kept. ReadPacked and ReadPackedNative give
 * the stored bytes, ReadData the unpacked ones.
 */
using System.IO.Compression;
using Microsoft.Win32.SafeHandles;

namespace Snoutkin.Engine;

/// <summary>Reads the head, the index and the data of a bundle file. Every damage ends as a <see cref="BundleException"/>.</summary>
public sealed class BundleIndex : IDisposable
{
    private readonly SafeFileHandle _file;
    private readonly string _path;

    public List<BundleEntry> Entries { get; }

    public BundleIndex(string path)
    {
        _path = path;
        try
        {
            // FileShare.Delete lets the file be deleted or renamed while the bundle is open, which
            // Windows would otherwise refuse.
            _file = File.OpenHandle(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            throw new BundleException($"{path}: {e.Message}", e);
        }
        // A constructor that throws leaves nobody an object to dispose, so both handlers below
        // close the handle themselves.
        try
        {
            Entries = Read();
        }
        catch (Exception e) when (e is not BundleException)
        {
            _file.Dispose();
            throw new BundleException($"{path} is damaged: {e.Message}", e);
        }
        catch
        {
            _file.Dispose();
            throw;
        }
    }

    private List<BundleEntry> Read()
    {
        long length = RandomAccess.GetLength(_file);
        if (length < BundleFormat.HeadLength)
            throw new BundleException($"{_path} is no bundle: {length} bytes");
        // The 28 bytes are the mark at 0, the file's length at 8, the offset of the index at 16
        // and its packed length at 24.
        var head = ReadBytes(0, BundleFormat.HeadLength);
        if (BitConverter.ToUInt64(head, 0) != BundleFormat.Mark)
            throw new BundleException($"{_path} is no bundle");
        if (BitConverter.ToInt64(head, 8) != length)
            throw new BundleException($"{_path} has {length} bytes and should have {BitConverter.ToInt64(head, 8)}");
        byte[] index = ReadBytes(BitConverter.ToInt64(head, 16), BitConverter.ToInt32(head, 24));
        using var reader = new BinaryReader(new ZLibStream(new MemoryStream(index), CompressionMode.Decompress));
        int count = reader.ReadInt32();
        var entries = new List<BundleEntry>();
        for (int i = 0; i < count; i++)
        {
            // Fields come in the order in which BundleWriter writes them. A sprite has 13 more
            // numbers behind it; left unread, they would be taken for the next entry.
            var entry = new BundleEntry(reader.ReadString(), (AssetKind)reader.ReadByte(), reader.ReadInt64(), reader.ReadInt32(), reader.ReadInt32());
            entries.Add(entry.Kind == AssetKind.Sprite ? entry with { Sprite = ReadSprite(reader) } : entry);
        }
        return entries;
    }

    private static SpriteEntry ReadSprite(BinaryReader r) => new(
        r.ReadInt32(), r.ReadSingle(), r.ReadSingle(), r.ReadSingle(), r.ReadSingle(),
        new Vec2(r.ReadSingle(), r.ReadSingle()),
        new Border(r.ReadSingle(), r.ReadSingle(), r.ReadSingle(), r.ReadSingle()),
        new Vec2(r.ReadSingle(), r.ReadSingle()));

    /// <summary>The bytes as they stand in the file.</summary>
    public byte[] ReadPacked(BundleEntry entry) => ReadBytes(entry.Offset, entry.Length);

    /// <summary>The same outside the managed heap.</summary>
    internal NativeBytes ReadPackedNative(BundleEntry entry)
    {
        // Checked before the memory is taken, so a damaged length allocates nothing. The caller
        // disposes the result.
        CheckPlace(entry.Offset, entry.Length);
        var bytes = new NativeBytes(entry.Length);
        ReadInto(bytes.GetSpan(), entry.Offset);
        return bytes;
    }

    public byte[] ReadData(BundleEntry entry)
    {
        // BundleWriter stores a font unpacked with raw length 0; any other raw length means
        // Brotli.
        if (entry is { Kind: AssetKind.Font, RawLength: 0 })
            return ReadPacked(entry);
        using var packed = ReadPackedNative(entry);
        // RawLength must be exact: both ways of unpacking refuse data that turn out shorter or
        // longer.
        var data = new byte[entry.RawLength];
        if (entry.Kind != AssetKind.Font)
            BundleFormat.Unzip(packed.Memory, data);
        else if (!BrotliDecoder.TryDecompress(packed.Memory.Span, data, out int length) || length != data.Length)
            throw new BundleException($"{_path} is damaged: {entry.Path} cannot be unpacked");
        return data;
    }

    private byte[] ReadBytes(long offset, int length)
    {
        CheckPlace(offset, length);
        // May start with leftover memory, as ReadInto fills all of it or throws.
        var bytes = GC.AllocateUninitializedArray<byte>(length);
        ReadInto(bytes, offset);
        return bytes;
    }

    private void CheckPlace(long offset, int length)
    {
        if (offset < 0 || length < 0 || offset + length > RandomAccess.GetLength(_file))
            throw new BundleException($"{_path} is damaged: no {length} bytes at {offset}");
    }

    private void ReadInto(Span<byte> bytes, long offset)
    {
        // One read may bring less than asked: if 60 of 100 bytes come, the next goes to
        // bytes[60..] from offset + 60.
        for (int done = 0; done < bytes.Length;)
        {
            int read = RandomAccess.Read(_file, bytes[done..], offset + done);
            if (read == 0)
                throw new BundleException($"{_path} ends early");
            done += read;
        }
    }

    public void Dispose() => _file.Dispose();
}
