using System.Runtime.InteropServices;

namespace Snoutkin.Engine;

/// <summary>A sound in a bundle: short ones are plain 16-bit samples, which begin at once, all others are packed by <see cref="MusicFormat"/>.</summary>
public static class SoundFormat
{
    private const int HeadBytes = 13;
    private const byte InFront = 1, Packed = 2;
    private const float LongSeconds = .5f;

    /// <param name="samples">Left and right by turns, from -1 to 1.</param>
    /// <param name="isLoop">Whether its end goes on into its beginning.</param>
    public static byte[] Pack(float[] samples, SoundHead head, bool isLoop = false)
    {
        byte kind = head.IsInFront ? InFront : (byte)0;
        if (head.Frames < LongSeconds * head.Rate)
            return [.. ToBytes(head, kind), .. MemoryMarshal.AsBytes<short>([.. samples.Select(ToShort)])];
        var (packets, frames) = MusicFormat.Pack(samples, head.Rate, isLoop);
        return [.. ToBytes(head with { Rate = MusicFormat.Rate, Frames = frames }, (byte)(kind | Packed)), .. packets];
    }

    private static short ToShort(float sample) => (short)MathF.Round(Math.Clamp(sample, -1, 1) * short.MaxValue);

    private static byte[] ToBytes(SoundHead head, byte kind) =>
        [.. BitConverter.GetBytes(head.Rate), .. BitConverter.GetBytes(head.Frames), .. BitConverter.GetBytes(head.Beat), kind];

    public static Sound Read(string name, byte[] data)
    {
        var head = new SoundHead(BitConverter.ToInt32(data), BitConverter.ToInt32(data, 4), BitConverter.ToSingle(data, 8), (data[12] & InFront) != 0);
        bool isPacked = (data[12] & Packed) != 0;
        if (head.Rate is < 4000 or > 192000 || head.Frames < 0 || !isPacked && head.Frames * 2 * sizeof(short) != data.Length - HeadBytes)
            throw new InvalidDataException($"{name}: {head} does not fit {data.Length} bytes");
        return new Sound(name, head, data[HeadBytes..], isPacked);
    }
}
