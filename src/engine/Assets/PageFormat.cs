using System.IO.Compression;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Snoutkin.Engine;

/// <summary>
/// Packs a page of pictures. There are two formats, and why: as WebP it has a fifth of the size, which players download; but
/// packing takes longer than drawing, so whoever works on the game gets zipped pixels. Those are there twice, at full and at half
/// size: a small window needs, and looks better with, the half. Bands of rows are zipped by themselves, so that all cores unpack
/// a page together; a row is kept as its difference to the row above (PNG's Up filter).
/// </summary>
public static class PageFormat
{
    private const int BandRows = 128;

    public static byte[] Pack(Pixels full, CompressionLevel level = CompressionLevel.Optimal)
    {
        using var small = Halve(full);
        ReadOnlyMemory<byte>[] bands = [.. PackBands(small, level), .. PackBands(full, level)];
        var packed = new byte[8 + bands.Sum(b => 4 + b.Length)];
        using var writer = new BinaryWriter(new MemoryStream(packed));
        writer.Write(full.Width);
        writer.Write(full.Height);
        foreach (var band in bands)
            writer.Write(band.Length);
        foreach (var band in bands)
            writer.Write(band.Span);
        return packed;
    }

    /// <summary>The same page as WebP, behind a width of 0, by which it is known. The differences are seen by nobody.</summary>
    public static byte[] PackForPlayers(byte[] page)
    {
        using Pixels full = Unpack(page, false);
        EdgeSteps.Apply(full);
        return [.. BitConverter.GetBytes(0), .. PictureFile.WriteWebP(full, quality: 76)];
    }

    private static Pixels UnpackWebP(ReadOnlySpan<byte> packed, bool halfSize) =>
        PictureFile.ReadPage(packed[4..], halfSize) ?? throw new InvalidDataException("a damaged page");

    /// <returns>To be disposed of.</returns>
    public static Pixels Unpack(ReadOnlyMemory<byte> packed, bool halfSize)
    {
        int width = BitConverter.ToInt32(packed.Span), height = BitConverter.ToInt32(packed.Span[4..]);
        if (width == 0)
            return UnpackWebP(packed.Span, halfSize);
        if (width is < 1 or > 16384 || height is < 1 or > 16384)
            throw new InvalidDataException($"a page of {width} x {height} pixels");
        int halfBands = Bands(Halving.Half(height)), allBands = halfBands + Bands(height);
        var starts = new int[allBands + 1];
        starts[0] = 8 + 4 * allBands;
        for (int i = 0; i < allBands; i++)
            starts[i + 1] = starts[i] + BitConverter.ToInt32(packed.Span[(8 + 4 * i)..]);
        (int from, int to) = halfSize ? (0, halfBands) : (halfBands, allBands);
        if (halfSize)
            (width, height) = (Halving.Half(width), Halving.Half(height));
        var pixels = new Pixels(width, height);
        int rowBytes = width * 4;
        Parallel.For(from, to, i =>
        {
            int first = (i - from) * BandRows, rows = Math.Min(BandRows, height - first);
            var band = pixels.Bytes.Slice(first * rowBytes, rows * rowBytes);
            BundleFormat.Unzip(packed[starts[i]..starts[i + 1]], band);
            for (int y = 1; y < rows; y++)
                AddRow(band.Slice(y * rowBytes, rowBytes), band.Slice((y - 1) * rowBytes, rowBytes));
        });
        return pixels;
    }

    private static int Bands(int rows) => (rows + BandRows - 1) / BandRows;

    private static ReadOnlyMemory<byte>[] PackBands(Pixels page, CompressionLevel level)
    {
        int rowBytes = page.Width * 4;
        var bands = new ReadOnlyMemory<byte>[Bands(page.Height)];
        Parallel.For(0, bands.Length, i =>
        {
            int first = i * BandRows, rows = Math.Min(BandRows, page.Height - first);
            using var copy = new Pixels(page.Width, rows);
            var band = copy.Bytes;
            page.Bytes.Slice(first * rowBytes, rows * rowBytes).CopyTo(band);
            for (int y = rows - 1; y > 0; y--)
                SubtractRow(band.Slice(y * rowBytes, rowBytes), band.Slice((y - 1) * rowBytes, rowBytes));
            using var packed = new MemoryStream(band.Length / 8);
            using (var zip = new ZLibStream(packed, level, leaveOpen: true))
                zip.Write(band);
            bands[i] = packed.GetBuffer().AsMemory(0, (int)packed.Length);
        });
        return bands;
    }

    private static void AddRow(Span<byte> row, ReadOnlySpan<byte> above)
    {
        var to = MemoryMarshal.Cast<byte, Vector<byte>>(row);
        var from = MemoryMarshal.Cast<byte, Vector<byte>>(above);
        for (int i = 0; i < to.Length; i++)
            to[i] += from[i];
        for (int i = to.Length * Vector<byte>.Count; i < row.Length; i++)
            row[i] += above[i];
    }

    private static void SubtractRow(Span<byte> row, ReadOnlySpan<byte> above)
    {
        var to = MemoryMarshal.Cast<byte, Vector<byte>>(row);
        var from = MemoryMarshal.Cast<byte, Vector<byte>>(above);
        for (int i = 0; i < to.Length; i++)
            to[i] -= from[i];
        for (int i = to.Length * Vector<byte>.Count; i < row.Length; i++)
            row[i] -= above[i];
    }

    private static Pixels Halve(Pixels full)
    {
        int width = Halving.Half(full.Width), height = Halving.Half(full.Height);
        var half = new Pixels(width, height);
        Halving.Apply(MemoryMarshal.Cast<byte, uint>(full.Bytes), full.Width, full.Height, MemoryMarshal.Cast<byte, uint>(half.Bytes));
        return half;
    }
}
