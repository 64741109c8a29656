using System.Buffers.Binary;
using System.Text;

namespace Snoutkin.Content;

/// <summary>The program's icon as Windows and macOS want it: a PNG file for each size, behind heads of their own.</summary>
internal static class ProgramIcon
{
    private const string Drawing = "Web/app/Icon.svg";
    private static readonly int[] s_windows = [16, 20, 24, 32, 40, 48, 64, 256];

    /// <summary>Names by size; some sizes have a second one, for the half size on a fine display.</summary>
    private static readonly (string Name, int Size)[] s_mac =
        [("ic11", 32), ("ic12", 64), ("ic07", 128), ("ic13", 256), ("ic08", 256), ("ic14", 512), ("ic09", 512), ("ic10", 1024)];

    public static bool Is(SourceFile file) => file.Path == Drawing;

    public static void Write(string outputFolder, Picture icon)
    {
        var pictures = s_windows.Concat(s_mac.Select(m => m.Size)).Distinct().ToDictionary(size => size, size => Baker.ToPng(icon, size));
        SafeFile.Write(Path.Combine(outputFolder, "icon.ico"), ForWindows([.. s_windows.Select(size => (size, pictures[size]))]));
        SafeFile.Write(Path.Combine(outputFolder, "icon.icns"), ForMac([.. s_mac.Select(m => (m.Name, pictures[m.Size]))]));
    }

    private static byte[] ForWindows((int Size, byte[] Png)[] pictures)
    {
        const int headLength = 6, entryLength = 16;
        using var file = new MemoryStream();
        using var to = new BinaryWriter(file);
        foreach (int number in (int[])[0, 1, pictures.Length])
            to.Write((short)number);
        int at = headLength + entryLength * pictures.Length;
        foreach (var (size, png) in pictures)
        {
            // 256 does not fit into a byte and stands as 0.
            to.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]);
            to.Write(png.Length);
            to.Write(at);
            at += png.Length;
        }
        foreach (var (_, png) in pictures)
            to.Write(png);
        return file.ToArray();
    }

    private static byte[] ForMac((string Name, byte[] Png)[] pictures)
    {
        const int headLength = 8;
        static byte[] Head(string name, int length)
        {
            byte[] head = Encoding.ASCII.GetBytes(name + "....");
            BinaryPrimitives.WriteInt32BigEndian(head.AsSpan(4), headLength + length);
            return head;
        }
        return [.. Head("icns", pictures.Sum(p => headLength + p.Png.Length)), .. pictures.SelectMany(p => (byte[])[.. Head(p.Name, p.Png.Length), .. p.Png])];
    }
}
