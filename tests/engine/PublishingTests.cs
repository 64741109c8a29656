/*
 * Builds a small Mac program and a small Linux one in a temporary folder and runs the publishing
 * steps on them. For the Mac, MacBundle first moves the data files out of the program's folder,
 * then Seal signs the bundle and Check compares it with the disk; the test damages one thing at a
 * time and expects Check to name it. For Linux, PlayersArchive packs a folder, and the unpacked
 * files must still know which of them may be started.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;
using Snoutkin.Content;
using Snoutkin.Protocol;

namespace Snoutkin.Engine.Tests;

/// <summary>What players get, without publishing: a program of a few bytes with the few files that it needs.</summary>
public sealed class PublishingTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("publishing").FullName;

    private string App => Path.Combine(_folder, "Snoutkin.app");
    private string Program => Path.Combine(App, "Contents", "MacOS");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private void Write(string name, byte[] bytes)
    {
        string file = Path.Combine(_folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, bytes);
    }

    /// <summary>A head, a last segment that holds only the signature, and that with empty sums: enough for two pages.</summary>
    private static byte[] MacProgram()
    {
        // The signature starts at 5000, so pages of 4096 give two sums, one over 4096 bytes and
        // one over the remaining 904. Its length is 12 + 16 for the index, 117 for the sums' block
        // (44 head, 9 name, 64 sums) and 12 for the demands, 157 in all.
        const int signature = 5000, page = 4096, sumsLength = 44 + 9 + 2 * 32, demandsLength = 12, length = 12 + 2 * 8 + sumsLength + demandsLength;
        var file = new byte[signature + length];
        void Low(int at, params ReadOnlySpan<int> numbers)
        {
            foreach (int number in numbers)
            {
                BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(at), number);
                at += 4;
            }
        }
        // The signature is big-endian, unlike the headers before it, which go through Low.
        void High(int at, params ReadOnlySpan<int> numbers)
        {
            foreach (int number in numbers)
            {
                BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(at), number);
                at += 4;
            }
        }
        Low(0, unchecked((int)0xFEEDFACF), 0x0100000C, 0, 2, 3);
        // The commands must follow each other without gaps: 32 + 72 = 104 and 104 + 24 = 128.
        Low(32, 0x19, 72);
        Encoding.ASCII.GetBytes("__LINKEDIT").CopyTo(file, 40);
        Low(32 + 40, signature, 0, length);
        Low(104, 0x32, 24, 1, 12 << 16);
        Low(128, 0x1D, 16, signature, length);
        // Both offsets count from the start of the signature: 28, and 28 + 117 = 145. The last
        // block then ends at 145 + 12 = 157, the full length.
        int sums = 12 + 2 * 8, demands = sums + sumsLength;
        High(signature, unchecked((int)0xFADE0CC0), length, 2, 0, sums, 2, demands);
        High(signature + sums, unchecked((int)0xFADE0C02), sumsLength, 0x20400, 2, 44 + 9, 44, 0, 2, signature);
        file[signature + sums + 36] = 32;
        file[signature + sums + 37] = 2;
        file[signature + sums + 39] = (byte)int.Log2(page);
        // Eight letters and the zero after them fill the 9 bytes before the sums.
        Encoding.ASCII.GetBytes("Snoutkin").CopyTo(file, signature + sums + 44);
        High(signature + demands, unchecked((int)0xFADE0C01), demandsLength, 0);
        return file;
    }

    [Fact]
    public void AMacBundleIsSealedWhole()
    {
        Write("Snoutkin.app/Contents/MacOS/Snoutkin", MacProgram());
        Write("Snoutkin.app/Contents/MacOS/tables/talks/English.txt", "hello"u8.ToArray());
        Write("Snoutkin.app/Contents/MacOS/licences/some.package/1.0.0/LICENCE", "free"u8.ToArray());
        string files = Path.Combine(App, "Contents", "Resources"), talks = Path.Combine(files, "tables", "talks", "English.txt");
        var bundle = new MacBundle(Program);
        bundle.MoveFiles();
        Assert.Equal(["Snoutkin"], Directory.EnumerateFileSystemEntries(Program).Select(Path.GetFileName));
        Assert.Equal(files, GameFiles.FolderOf(Program + "/"));
        bundle.Seal("1.2.3");
        bundle.Check();
        Assert.Contains("<key>LSMinimumSystemVersion</key>\n    <string>12.0</string>", File.ReadAllText(Path.Combine(App, "Contents", "Info.plist")));

        string Complaint() => Assert.Throws<ContentException>(bundle.Check).Message;
        File.WriteAllText(talks, "Hello");
        Assert.Contains("English.txt", Complaint());
        File.Delete(talks);
        Assert.Contains("English.txt", Complaint());
        File.WriteAllText(talks, "hello");
        // With the old text back Check passes again, so it goes by content and not by the time of
        // writing.
        bundle.Check();
        File.WriteAllText(Path.Combine(files, "new.txt"), "");
        Assert.Contains("new.txt", Complaint());
        File.Delete(Path.Combine(files, "new.txt"));
        File.AppendAllText(Path.Combine(App, "Contents", "Info.plist"), " ");
        Assert.Contains("Info.plist", Complaint());
        // Sealing anew accepts the changed Info.plist, so the next complaint can only come from
        // the program.
        bundle.Seal("1.2.3");
        byte[] program = File.ReadAllBytes(Path.Combine(Program, "Snoutkin"));
        // Byte 4500 lies in the second page and before the signature at 5000, so a sum no longer
        // fits while the signature itself is untouched.
        program[4500]++;
        File.WriteAllBytes(Path.Combine(Program, "Snoutkin"), program);
        Assert.Contains("MacOS/Snoutkin", Complaint());
    }

    [Fact]
    public void AnArchiveKeepsWhoMayStartWhat()
    {
        Write("linux-x64/Snoutkin/Snoutkin", [0x7F, (byte)'E', (byte)'L', (byte)'F', .. new byte[60]]);
        Write("linux-x64/Read me.txt", "Welcome"u8.ToArray());
        string archive = Path.Combine(_folder, "game.zip"), unpacked = Path.Combine(_folder, "unpacked");
        // Writing the files gave neither of them the right to be started, so the archive has to
        // set it for the program.
        PlayersArchive.Write(Path.Combine(_folder, "linux-x64"), archive);
        ZipFile.ExtractToDirectory(archive, unpacked);
        Assert.Equal("Welcome", File.ReadAllText(Path.Combine(unpacked, "Read me.txt")));
        if (OperatingSystem.IsWindows())
            return;
        bool CanStart(string name) => (File.GetUnixFileMode(Path.Combine(unpacked, name)) & UnixFileMode.UserExecute) != 0;
        Assert.True(CanStart("Snoutkin/Snoutkin"));
        Assert.False(CanStart("Read me.txt"));
    }
}
