/*
 * Makes digests of texts and files and passes chat messages through ChatFormat. The digests are
 * MD5 in lower-case hex; encoding and decoding share one key from GameConfig, so messages can be
 * read only where both sides have the same key.
 */
using System.Security.Cryptography;

namespace Snoutkin.Client;

// Digests and the coding of chat messages.
public static partial class Utils
{
    public static string StringToMD5(string value) => StringUtils.GetMD5WithString(value);

    /// <param name="shorten">Only the 16 digits in the middle.</param>
    public static string MD5File(string file, bool shorten = false)
    {
        try
        {
            // Hashes from the stream, so a large file need not fit into memory.
            using var stream = File.OpenRead(file);
            string digest = Convert.ToHexStringLower(MD5.HashData(stream));
            return shorten ? digest.Substring(8, 16) : digest;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Denied access also surfaces as an IOException, so callers catch one type; the cause
            // stays inside.
            throw new IOException("md5 file fail, error:" + e.Message, e);
        }
    }

    /// <summary>Keeps the rooms of different servers apart.</summary>
    public static string GetMD5RoomId(string roomId) => StringToMD5(GameConfig.CgiBaseUrl)[..10] + roomId;

    /// <summary>
    /// Gives upper-case digits, unlike the digests above.
    /// </summary>
    public static string ByteToHexStr(byte[]? bytes) => bytes == null ? "" : Convert.ToHexString(bytes);

    public static string XOR(string input, string key) => ChatFormat.Mix(input, key);

    /// <summary>
    /// Null and empty messages come back unchanged, without reaching ChatFormat.
    /// </summary>
    public static string? EncodeChatData(string? msg) => string.IsNullOrEmpty(msg) ? msg : ChatFormat.Scramble(msg, GameConfig.XOR_KEY_FOR_IM);
    public static string? DecodeChatData(string? msg) => string.IsNullOrEmpty(msg) ? msg : ChatFormat.Unscramble(msg, GameConfig.XOR_KEY_FOR_IM);
}
