using System.Buffers.Binary;
using System.IO.Compression;

namespace Snoutkin.Content;

/// <summary>The one file that players download.</summary>
internal static class PlayersArchive
{
    /// <summary>As Linux and Macs write them: a file that everybody reads, and one that everybody starts.</summary>
    private const int Readable = 0x81A4, Startable = 0x81ED;

    public static void Write(string folder, string archive)
    {
        using var bytes = new MemoryStream();
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
            foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            {
                var entry = zip.CreateEntry(Path.GetRelativePath(folder, file).Replace('\\', '/'), CompressionLevel.SmallestSize);
                byte[] content = File.ReadAllBytes(file);
                entry.ExternalAttributes = (ProgramKinds.NativeSystem(content) == null ? Readable : Startable) << 16;
                using var packed = entry.Open();
                packed.Write(content);
            }
        var made = bytes.GetBuffer().AsSpan(0, (int)bytes.Length);
        TakeForUnix(made);
        using var output = File.Create(archive);
        output.Write(made);
    }

    /// <summary>An archive that says it was made on Windows would lose who may start what.</summary>
    private static void TakeForUnix(Span<byte> zip)
    {
        const int endLength = 22, headLength = 46, unix = 3;
        var end = zip[^endLength..];
        int at = BinaryPrimitives.ReadInt32LittleEndian(end[16..]);
        for (int n = BinaryPrimitives.ReadUInt16LittleEndian(end[10..]); n > 0; n--)
        {
            var head = zip[at..];
            head[5] = unix;
            at += headLength + BinaryPrimitives.ReadUInt16LittleEndian(head[28..]) + BinaryPrimitives.ReadUInt16LittleEndian(head[30..]) + BinaryPrimitives.ReadUInt16LittleEndian(head[32..]);
        }
    }
}
