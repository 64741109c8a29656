using System.Security.Cryptography;
using System.Text;

namespace Snoutkin.Client;

/// <summary>Check sums of what is sent, and texts that stand for bytes.</summary>
public static class TKCryptoUtils
{
    /// <summary>The digest of the text's ASCII form: 32 hexadecimal digits.</summary>
    public static string MD5EncodeString32(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes(text)));

    public static string MD5EncodeString16(string text) => MiddleOf(MD5EncodeString32(text));

    /// <summary>Nothing when there is no such file.</summary>
    public static string MD5File32(string path)
    {
        if (!File.Exists(path))
            return "";
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        return Convert.ToHexStringLower(MD5.HashData(file));
    }

    public static string MD5File16(string path) => MiddleOf(MD5File32(path));

    private static string MiddleOf(string digest) => digest[8..24];

    public static byte[] Base64Decode(string base64String) => Convert.FromBase64String(base64String);

    /// <summary>Two digits for each byte; a single one at the end does not count.</summary>
    public static byte[] HexStringDecode(string hexString) => Convert.FromHexString(hexString.AsSpan(0, hexString.Length & ~1));
}
