using System.Text;

namespace Snoutkin.Content;

/// <summary>Keeps what took long to make in a folder, each behind the hash of what it was made from.</summary>
internal sealed class Kept(string folder)
{
    /// <param name="madeFrom">Asked again afterwards: what it is made with may have been fetched only then.</param>
    public byte[] Get(string name, Func<string> madeFrom, Func<byte[]> make)
    {
        string file = Path.Combine(folder, name.Replace('/', '~'));
        byte[] Head() => Encoding.ASCII.GetBytes(Hashes.Of([madeFrom()]));
        byte[] head = Head(), before = File.Exists(file) ? File.ReadAllBytes(file) : [];
        if (before.AsSpan().StartsWith(head))
            return before[head.Length..];
        byte[] made = make();
        SafeFile.Write(file, [.. Head(), .. made]);
        return made;
    }
}
