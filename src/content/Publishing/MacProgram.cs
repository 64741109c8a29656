/*
 * Reads the signature of a 64-bit Mach-O file, checks it and makes a new one. The constructor
 * walks the load commands to find the signature and splits it into parts by kind; the other
 * members work on those parts. With returns a new file and leaves this object as it was, so
 * checking the result takes a new MacProgram. The program's own headers are little-endian and the
 * signature is big-endian, hence Low and High.
 */
using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Snoutkin.Content;

/// <summary>
/// A program or library for Macs with the signature at its end: a sum for each page of the file, and for a program also of what lies
/// around it. "Ad hoc", as here, it names nobody, but no Mac starts a program without.
/// </summary>
internal sealed class MacProgram
{
    private const int FirstCommand = 32, Segment = 0x19, Signature = 0x1D, System = 0x32;
    /// <summary>
    /// PartsHead is the signature's first four bytes, its length and the number of parts; PartHead
    /// is a part's kind and place.
    /// </summary>
    private const int Sum = SHA256.HashSizeInBytes, MemoryPage = 0x4000, PartsHead = 12, PartHead = 8;

    /// <summary>The parts of a signature: the sums of the pages, before which stand those of Info.plist, of the demands and of the seal.</summary>
    private const int Pages = 0, Info = 1, Demands = 2, Seal = 3;

    private readonly byte[] _file;
    /// <summary>
    /// Positions in the file. Commands begin at 32, so a _signatureCommand of 0 means that none was
    /// found. The bytes before _start are what the signature covers.
    /// </summary>
    private readonly int _signatureCommand, _lastSegment, _start;
    private readonly SortedDictionary<int, byte[]> _parts = [];

    public MacProgram(byte[] file)
    {
        _file = file;
        // Each command gives its own length four bytes in, which leads to the next.
        for (int n = 0, at = FirstCommand; n < Low(16); n++, at += Low(at + 4))
            switch (Low(at))
            {
                case Segment when Encoding.ASCII.GetString(file, at + 8, 10) == "__LINKEDIT":
                    _lastSegment = at;
                    break;
                case System:
                    // Major and minor are packed in one number: 0x000C0300 gives "12.3".
                    OldestSystem = $"{Low(at + 12) >> 16}.{(Low(at + 12) >> 8) & 255}";
                    break;
                case Signature:
                    (_signatureCommand, _start) = (at, Low(at + 8));
                    break;
            }
        if (_signatureCommand == 0)
            throw new InvalidDataException("it is not signed");
        for (int i = 0; i < High(file, _start + 8); i++)
        {
            // A part's place counts from the signature's start, and its length stands four bytes
            // into the part itself.
            int entry = _start + PartsHead + i * PartHead, at = _start + High(file, entry + 4);
            _parts[High(file, entry)] = file[at..(at + High(file, at + 4))];
        }
    }

    public string OldestSystem { get; } = "";

    /// <summary>By this a seal knows a library.</summary>
    public byte[] Name => SHA256.HashData(_parts[Pages])[..20];

    private int Low(int at) => BinaryPrimitives.ReadInt32LittleEndian(_file.AsSpan(at));
    private static int High(byte[] from, int at) => BinaryPrimitives.ReadInt32BigEndian(from.AsSpan(at));

    /// <summary>The same program with a signature that also holds for what lies around it.</summary>
    public byte[] With(byte[] info, byte[] seal)
    {
        byte[] old = _parts[Pages];
        // The old head ends where its extra sums begin: with page sums at 200 and 2 extra ones,
        // head is 200 - 64 = 136. Room for 3 extra sums puts the new page sums at 136 + 96 = 232.
        int head = High(old, 16) - Sum * High(old, 24), count = High(old, 28), pages = head + Seal * Sum;
        byte[] sums = new byte[pages + count * Sum];
        old.AsSpan(0, head).CopyTo(sums);
        foreach (var (at, value) in ((int, int)[])[(4, sums.Length), (16, pages), (24, Seal)])
            BinaryPrimitives.WriteInt32BigEndian(sums.AsSpan(at), value);
        // Extra sums are counted backwards from the page sums: Info lies 32 bytes before them,
        // Seal 96. Without demands, that sum stays zero.
        foreach (var (place, of) in ((int, byte[]?)[])[(Info, info), (Demands, _parts.GetValueOrDefault(Demands)), (Seal, seal)])
            if (of != null)
                SHA256.HashData(of, sums.AsSpan(pages - place * Sum));

        int length = PartsHead + _parts.Sum(p => PartHead + (p.Key == Pages ? sums : p.Value).Length);
        byte[] made = new byte[_start + length];
        // Only what precedes the old signature is kept; the new one takes its place.
        _file.AsSpan(0, _start).CopyTo(made);
        // These say how long the signature is, and they are signed too.
        long segment = made.Length - BinaryPrimitives.ReadInt64LittleEndian(made.AsSpan(_lastSegment + 40));
        BinaryPrimitives.WriteInt32LittleEndian(made.AsSpan(_signatureCommand + 12), length);
        // Size in memory goes up to whole pages of 16384: 20000 bytes become 32768. The size in
        // the file, below, stays exact.
        BinaryPrimitives.WriteInt64LittleEndian(made.AsSpan(_lastSegment + 32), (segment + MemoryPage - 1) / MemoryPage * MemoryPage);
        BinaryPrimitives.WriteInt64LittleEndian(made.AsSpan(_lastSegment + 48), segment);
        // The pages must be hashed after the sizes above are set, since those lie in the hashed
        // bytes. The number of pages stays, as the signature begins where it did.
        for (int i = 0; i < count; i++)
            SHA256.HashData(PageOf(made, old, i), sums.AsSpan(pages + i * Sum));
        WriteParts(made.AsSpan(_start), sums);
        return made;
    }

    private void WriteParts(Span<byte> to, byte[] sums)
    {
        _file.AsSpan(_start, 4).CopyTo(to);
        BinaryPrimitives.WriteInt32BigEndian(to[4..], to.Length);
        BinaryPrimitives.WriteInt32BigEndian(to[8..], _parts.Count);
        // The parts follow the table: with three of them the first lies at 12 + 3 * 8 = 36.
        int entry = PartsHead, at = PartsHead + _parts.Count * PartHead;
        foreach (var (kind, before) in _parts)
        {
            byte[] part = kind == Pages ? sums : before;
            BinaryPrimitives.WriteInt32BigEndian(to[entry..], kind);
            BinaryPrimitives.WriteInt32BigEndian(to[(entry + 4)..], at);
            part.CopyTo(to[at..]);
            (entry, at) = (entry + PartHead, at + part.Length);
        }
    }

    private static ReadOnlySpan<byte> PageOf(byte[] file, byte[] sums, int number)
    {
        // The page size is stored as a power of two, and the last page may be shorter: with 12 and
        // an end of 10000, page 2 starts at 8192 and has 1808 bytes.
        int size = 1 << sums[39], end = High(sums, 32);
        return file.AsSpan(number * size, Math.Min(size, end - number * size));
    }

    public bool HasRightPages
    {
        get
        {
            byte[] sums = _parts[Pages];
            int first = High(sums, 16);
            // The signed range must end exactly where the signature begins, and the signature must
            // lie within the file, before the sums are compared.
            return High(sums, 32) == _start && _start + High(_file, _start + 4) <= _file.Length
                && Enumerable.Range(0, High(sums, 28)).All(i => SHA256.HashData(PageOf(_file, sums, i)).AsSpan().SequenceEqual(sums.AsSpan(first + i * Sum, Sum)));
        }
    }

    public bool HoldsFor(byte[] info, byte[] seal)
    {
        byte[] sums = _parts[Pages];
        // A signature with too few extra sums gives false; otherwise bytes of something else would
        // be compared.
        bool IsAt(int place, byte[] of) => High(sums, 24) >= place && SHA256.HashData(of).AsSpan().SequenceEqual(sums.AsSpan(High(sums, 16) - place * Sum, Sum));
        return IsAt(Info, info) && IsAt(Seal, seal);
    }
}
