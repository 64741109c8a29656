using System.Buffers.Binary;
using System.Globalization;
using System.Text;
using Pb;

namespace Snoutkin.Protocol;

/// <summary>How the chat's messages travel: big-endian lengths, a head that names the command, and its contract.</summary>
public static class ChatFormat
{
    private const int Lengths = 8;

    public static byte[] Frame(long uid, SERVER_CMD command, object message)
    {
        byte[] head = ProtocolHelper.Serialize(new PacketHead { UID = uid.ToString(CultureInfo.InvariantCulture), Cmd = (int)command })!;
        byte[] body = ProtocolHelper.Serialize(message)!;
        var frame = new byte[Lengths + head.Length + body.Length];
        // The first length does not count itself.
        BinaryPrimitives.WriteInt32BigEndian(frame, frame.Length - 4);
        BinaryPrimitives.WriteInt32BigEndian(frame.AsSpan(4), head.Length);
        head.CopyTo(frame, Lengths);
        body.CopyTo(frame, Lengths + head.Length);
        return frame;
    }

    /// <returns>Null for what is no frame.</returns>
    public static (SERVER_CMD Command, byte[] Body)? Open(byte[] frame)
    {
        if (frame.Length < Lengths)
            return null;
        uint headLength = BinaryPrimitives.ReadUInt32BigEndian(frame.AsSpan(4));
        if (headLength > frame.Length - Lengths)
            return null;
        int bodyAt = Lengths + (int)headLength;
        try
        {
            return ((SERVER_CMD)(ProtocolHelper.Deserialize<PacketHead>(frame[Lengths..bodyAt])?.Cmd ?? 0), frame[bodyAt..]);
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>A sender's card is not readable at a glance; a secret it is not.</summary>
    public static string Scramble(string text, string key) => Convert.ToBase64String(Encoding.UTF8.GetBytes(Mix(text, key)));

    /// <exception cref="FormatException">The text was never scrambled.</exception>
    public static string Unscramble(string text, string key) => Mix(Encoding.UTF8.GetString(Convert.FromBase64String(text)), key);

    /// <summary>Done twice, it changes nothing.</summary>
    public static string Mix(string text, string key) => string.Create(text.Length, (text, key), static (result, s) =>
    {
        for (int i = 0; i < result.Length; i++)
            result[i] = (char)(s.text[i] ^ s.key[i % s.key.Length]);
    });
}
