using System.Security.Cryptography;
using System.Text;

namespace Snoutkin.Client;

/// <summary>The cipher of packets and of some web requests. Peers rely on its form: the start vector is the beginning of the key.</summary>
public static class AESPacketCrypto
{
    private const int BlockLength = 16;
    private const int LargestPlain = 1_048_575, LargestCipher = 2 << 20;

    /// <summary>For requests that come before any key was agreed on.</summary>
    private static string DefaultCryptoKey => DeploymentKeys.Current.PacketKey;

    public static byte[] Encrypt(ReadOnlySpan<byte> bytes, string? key)
    {
        if (bytes.Length > LargestPlain)
            throw new CryptographicException($"{bytes.Length} bytes are too many for one packet");
        using var aes = Make(key, out var iv);
        return aes.EncryptCbc(bytes, iv);
    }

    /// <summary>Throws a <see cref="CryptographicException"/> for bytes that were not made under this key.</summary>
    public static byte[] Decrypt(ReadOnlySpan<byte> bytes, string? key)
    {
        if (bytes.Length > LargestCipher)
            throw new CryptographicException($"{bytes.Length} bytes are too many for one packet");
        using var aes = Make(key, out var iv);
        return aes.DecryptCbc(bytes, iv);
    }

    /// <summary>Whether packets can be closed with it. None is the one before any was agreed on.</summary>
    public static bool IsKey(string key) => key.Length == 0 || IsKeyLength(key.Length);

    private static bool IsKeyLength(int length) => length is 16 or 24 or 32;

    private static Aes Make(string? key, out byte[] iv)
    {
        var bytes = Encoding.ASCII.GetBytes(string.IsNullOrEmpty(key) ? DefaultCryptoKey : key);
        if (!IsKeyLength(bytes.Length))
            throw new CryptographicException($"a key of {bytes.Length} characters");
        iv = bytes[..BlockLength];
        var aes = Aes.Create();
        aes.Key = bytes;
        return aes;
    }
}
