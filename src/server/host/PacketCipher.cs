using System.Security.Cryptography;
using System.Text;

namespace Snoutkin.Server;

/// <summary>AES-CBC under a key text whose first 16 characters are also the start vector, as every client speaks it.</summary>
public static class PacketCipher
{
    public static byte[] Encrypt(ReadOnlySpan<byte> plain, string key)
    {
        using Aes aes = Make(key, out byte[] iv);
        return aes.EncryptCbc(plain, iv);
    }

    /// <exception cref="CryptographicException">The bytes were not made under this key.</exception>
    public static byte[] Decrypt(ReadOnlySpan<byte> cipher, string key)
    {
        using Aes aes = Make(key, out byte[] iv);
        return aes.DecryptCbc(cipher, iv);
    }

    private static Aes Make(string key, out byte[] iv)
    {
        byte[] bytes = Encoding.ASCII.GetBytes(key);
        Aes aes = Aes.Create();
        aes.Key = bytes;
        iv = bytes[..16];
        return aes;
    }
}
