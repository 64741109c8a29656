using System.Buffers.Binary;

namespace Snoutkin.Content;

/// <summary>
/// Looks at every program and library of a published folder, also at those inside the one file: what was made for another system
/// starts nowhere, and this machine would never notice.
/// </summary>
internal static class ProgramKinds
{
    /// <summary>The numbers of processors in Windows' format, which all assemblies have. Code compiled ahead for other systems mixes theirs in.</summary>
    private const int AnyProcessor = 0x14C, Intel = 0x8664, Arm = 0xAA64, ForLinux = 0x7B79, ForMac = 0x4644;

    private static readonly Dictionary<string, int[]> s_assemblies = new()
    {
        ["win-x64"] = [AnyProcessor, Intel], ["linux-x64"] = [AnyProcessor, Intel, Intel ^ ForLinux], ["osx-arm64"] = [AnyProcessor, Arm, Arm ^ ForMac],
    };

    private static readonly string[] s_needed = ["SkiaSharp", "SDL3", "HarfBuzzSharp", "e_sqlite3"];

    /// <summary>Throws a <see cref="ContentException"/> that names what does not belong there, and what is missing.</summary>
    public static void Check(string program, string system)
    {
        var wrong = new List<SourceProblem>();
        var files = Directory.GetFiles(program);
        foreach (string file in files)
        {
            byte[] bytes = File.ReadAllBytes(file);
            if (NativeSystem(bytes) is { } made && made != system)
                wrong.Add(new SourceProblem(file, 0, $"made for {made}, not for {system}"));
            foreach (int processor in Assemblies(bytes).Distinct())
                if (!s_assemblies[system].Contains(processor))
                    wrong.Add(new SourceProblem(file, 0, $"has code for processor {processor:x}"));
        }
        foreach (string library in s_needed)
            if (!files.Any(f => Path.GetFileName(f).Contains(library, StringComparison.Ordinal)))
                wrong.Add(new SourceProblem(program, 0, $"no {library}"));
        if (wrong.Count > 0)
            throw new ContentException([.. wrong]);
    }

    /// <summary>None for what is no program, and for Windows' format, which says more.</summary>
    public static string? NativeSystem(ReadOnlySpan<byte> file) => file switch
    {
        [0x7F, (byte)'E', (byte)'L', (byte)'F', ..] => file[18] == 62 ? "linux-x64" : "linux",
        [0xCF, 0xFA, 0xED, 0xFE, ..] => BinaryPrimitives.ReadInt32LittleEndian(file[4..]) == 0x0100000C ? "osx-arm64" : "osx-x64",
        // One file for several processors.
        [0xCA, 0xFE, 0xBA, 0xBE, ..] => file[..64].IndexOf("\u0001\0\0\u000C"u8) > 0 ? "osx-arm64" : "osx-x64",
        _ => null,
    };

    /// <summary>Libraries for Macs come for two kinds of processors in one file: only the part for this system is taken along.</summary>
    public static void LeaveOtherProcessorsOut(string program)
    {
        const int headBytes = 8, entryBytes = 20, arm = 0x0100000C;
        foreach (string file in Directory.GetFiles(program, "*.dylib"))
        {
            byte[] bytes = File.ReadAllBytes(file);
            if (bytes is not [0xCA, 0xFE, 0xBA, 0xBE, ..])
                continue;
            int Number(int at) => BinaryPrimitives.ReadInt32BigEndian(bytes.AsSpan(at));
            for (int n = 0, entry = headBytes; n < Number(4); n++, entry += entryBytes)
                if (Number(entry) == arm)
                    File.WriteAllBytes(file, bytes.AsSpan(Number(entry + 8), Number(entry + 12)));
        }
    }

    private static List<int> Assemblies(ReadOnlySpan<byte> file)
    {
        var processors = new List<int>();
        for (int at = 0; file[at..].IndexOf("MZ"u8) is >= 0 and var next; at += 2)
        {
            at += next;
            if (at + 0x40 > file.Length)
                break;
            int head = BinaryPrimitives.ReadInt32LittleEndian(file[(at + 0x3C)..]);
            if (head is >= 0x40 and < 0x400 && at + head + 6 < file.Length && file[(at + head)..].StartsWith("PE\0\0"u8))
                processors.Add(BinaryPrimitives.ReadUInt16LittleEndian(file[(at + head + 4)..]));
        }
        return processors;
    }
}
