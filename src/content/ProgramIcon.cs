using System.Buffers.Binary;
using System.Text;

namespace Snoutkin.Content;

/// <summary>The program's icon as Windows and macOS want it: both take a PNG file of 256 pixels behind a head of their own.</summary>
internal static class ProgramIcon
{
    public static void Write(string outputFolder)
    {
        byte[] png = File.ReadAllBytes(Path.Combine(outputFolder, "server", "app", "Icon.png"));
        SafeFile.Write(Path.Combine(outputFolder, "icon.ico"), [.. ForWindows(png.Length), .. png]);
        SafeFile.Write(Path.Combine(outputFolder, "icon.icns"), [.. ForMac(png.Length), .. png]);
    }

    /// <summary>One picture; its size stands as 0 for 256, and its bytes begin behind this head.</summary>
    private static byte[] ForWindows(int length)
    {
        byte[] head = [0, 0, 1, 0, 1, 0, 0, 0, 0, 0, 1, 0, 32, 0, 0, 0, 0, 0, 22, 0, 0, 0];
        BinaryPrimitives.WriteInt32LittleEndian(head.AsSpan(14), length);
        return head;
    }

    private static byte[] ForMac(int length)
    {
        byte[] head = Encoding.ASCII.GetBytes("icns....ic08....");
        BinaryPrimitives.WriteInt32BigEndian(head.AsSpan(4), length + 16);
        BinaryPrimitives.WriteInt32BigEndian(head.AsSpan(12), length + 8);
        return head;
    }
}
