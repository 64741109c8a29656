using System.Text;

namespace Snoutkin.Engine;

/// <summary>A text or any other plain file.</summary>
public sealed class TextAsset(string name, byte[] bytes) : Asset(name)
{
    public byte[] Bytes { get; } = bytes;
    public string Text => Encoding.UTF8.GetString(Bytes);
}
