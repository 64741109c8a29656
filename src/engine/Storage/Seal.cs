using System.Security.Cryptography;

namespace Snoutkin.Engine;

/// <summary>
/// Encrypts what is kept on the disk under a key that belongs to this installation. The key lies in a file that only its
/// owner can read: a copied settings file alone tells nothing. A second file holds it too, as all would be lost with it.
/// </summary>
public sealed class Seal
{
    private const int KeyLength = 32, NonceLength = 12, TagLength = 16;
    private readonly string[] _files;
    private readonly List<byte[]> _known;
    private byte[] _key;

    /// <param name="keyFile">Created with a new key when there is none.</param>
    public Seal(string keyFile)
    {
        _files = [keyFile, keyFile + ".copy"];
        _known = [.. _files.Select(Read).OfType<byte[]>()];
        if (_known.Count == 0)
        {
            _known.Add(RandomNumberGenerator.GetBytes(KeyLength));
            Keep(_known[0]);
        }
        _key = _known[0];
    }

    private static byte[]? Read(string file)
    {
        byte[]? key = null;
        if (File.Exists(file))
            Log.Guard(() => key = File.ReadAllBytes(file), "key of the settings");
        return key is { Length: KeyLength } ? key : null;
    }

    private void Keep(byte[] key)
    {
        _key = key;
        foreach (string file in _files)
            if (Read(file) is not { } kept || !kept.AsSpan().SequenceEqual(key))
                Log.Guard(() => SafeFile.WritePrivate(file, key), "key of the settings");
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

    /// <summary>Throws a <see cref="CryptographicException"/> for anything that no key of this installation closed.</summary>
    public byte[] Open(ReadOnlySpan<byte> closed)
    {
        if (closed.Length < NonceLength + TagLength)
            throw new CryptographicException("too short");
        foreach (byte[] key in _known)
        {
            if (Open(key, closed) is not { } plain)
                continue;
            Keep(key);
            return plain;
        }
        throw new CryptographicException("closed by another key");
    }

    private static byte[]? Open(byte[] key, ReadOnlySpan<byte> closed)
    {
        var plain = new byte[closed.Length - NonceLength - TagLength];
        using var aes = new AesGcm(key, TagLength);
        try
        {
            aes.Decrypt(closed[..NonceLength], closed[(NonceLength + TagLength)..], closed.Slice(NonceLength, TagLength), plain);
            return plain;
        }
        catch (AuthenticationTagMismatchException)
        {
            return null;
        }
    }
}
