using System.Security.Cryptography;

namespace Snoutkin.Engine;

/// <summary>
/// Encrypts what is kept on the disk under a key that belongs to this installation. The key lies in a file that only its
/// owner can read: a copied settings file alone tells nothing.
/// </summary>
public sealed class Seal
{
    private const int KeyLength = 32, NonceLength = 12, TagLength = 16;
    private readonly byte[] _key;

    /// <param name="keyFile">Created with a new key when it is missing or no key.</param>
    public Seal(string keyFile)
    {
        byte[] key = File.Exists(keyFile) ? File.ReadAllBytes(keyFile) : [];
        if (key.Length != KeyLength)
        {
            key = RandomNumberGenerator.GetBytes(KeyLength);
            SafeFile.WritePrivate(keyFile, key);
        }
        _key = key;
    }

    public byte[] Close(ReadOnlySpan<byte> plain)
    {
        var closed = new byte[NonceLength + TagLength + plain.Length];
        var nonce = closed.AsSpan(0, NonceLength);
        RandomNumberGenerator.Fill(nonce);
        using var aes = new AesGcm(_key, TagLength);
        aes.Encrypt(nonce, plain, closed.AsSpan(NonceLength + TagLength), closed.AsSpan(NonceLength, TagLength));
        return closed;
    }

    /// <summary>Throws a <see cref="CryptographicException"/> for anything that this key did not close.</summary>
    public byte[] Open(ReadOnlySpan<byte> closed)
    {
        if (closed.Length < NonceLength + TagLength)
            throw new CryptographicException("too short");
        var plain = new byte[closed.Length - NonceLength - TagLength];
        using var aes = new AesGcm(_key, TagLength);
        aes.Decrypt(closed[..NonceLength], closed[(NonceLength + TagLength)..], closed.Slice(NonceLength, TagLength), plain);
        return plain;
    }
}
