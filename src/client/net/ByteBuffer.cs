/*
 * Wraps a memory stream for one direction, which the constructor decides: without bytes there is a
 * writer, with bytes a reader, and methods of the other direction fail on null.
 */
using System.Text;

namespace Snoutkin.Client;

/// <summary>Writes and reads the plain numbers in front of a message, the low byte first.</summary>
public sealed class ByteBuffer
{
    private readonly MemoryStream _stream;
    private readonly BinaryWriter? _writer;
    private readonly BinaryReader? _reader;

    public ByteBuffer()
    {
        _stream = new MemoryStream();
        _writer = new BinaryWriter(_stream);
    }

    public ByteBuffer(byte[] bytes)
    {
        _stream = new MemoryStream(bytes, writable: false);
        _reader = new BinaryReader(_stream);
    }

    public void WriteShort(ushort value) => _writer!.Write(value);
    public void WriteInt(int value) => _writer!.Write(value);
    /// <summary>
    /// No length goes in front, so the reading side has to know the count from elsewhere.
    /// </summary>
    public void WriteString(string text) => WriteBytes(Encoding.UTF8.GetBytes(text));
    public void WriteBytes(byte[] bytes) => _writer!.Write(bytes);

    public byte[] ToBytes()
    {
        _writer!.Flush();
        return _stream.ToArray();
    }

    /// <summary>
    /// Throws at the end of the data, where ReadBytes returns what is left.
    /// </summary>
    public ushort ReadShort() => _reader!.ReadUInt16();
    public int ReadInt() => _reader!.ReadInt32();

    /// <summary>Fewer when the data ends first.</summary>
    public byte[] ReadBytes(int count) => _reader!.ReadBytes(count);

    public void Close() => _stream.Dispose();
}
