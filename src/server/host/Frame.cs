using System.Buffers.Binary;

namespace Snoutkin.Server;

/// <summary>The 16 bytes in front of every message on the game socket.</summary>
public static class Frame
{
    public const int HeaderSize = 16;
    public const int MaxBody = 1024 * 1024;
    private const ushort Magic = 0x424D;

    public static byte[] Wrap(ReadOnlySpan<byte> body)
    {
        var frame = new byte[HeaderSize + body.Length];
        BinaryPrimitives.WriteUInt16LittleEndian(frame, Magic);
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(2), body.Length);
        body.CopyTo(frame.AsSpan(HeaderSize));
        return frame;
    }

    /// <summary>The body of a frame whose header fits it; false for anything else.</summary>
    public static bool TryUnwrap(ReadOnlyMemory<byte> frame, out ReadOnlyMemory<byte> body)
    {
        body = default;
        if (frame.Length <= HeaderSize || BinaryPrimitives.ReadUInt16LittleEndian(frame.Span) != Magic
            || BinaryPrimitives.ReadInt32LittleEndian(frame.Span[2..]) != frame.Length - HeaderSize)
            return false;
        body = frame[HeaderSize..];
        return true;
    }
}
