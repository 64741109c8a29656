using Concentus;
using Concentus.Enums;

namespace Snoutkin.Engine;

/// <summary>
/// Sound for players: Opus packets, a fifth of what <see cref="SoundFormat"/> makes of it. The first packets lead from the end of
/// a piece to its beginning, so that music can go round without a gap.
/// </summary>
internal static class MusicFormat
{
    public const int Rate = 48000, PacketFrames = Rate / 50, LeadIn = 4;

    private const int BitsPerSecond = 64_000, LargestPacket = 1500, Reach = 32;

    static MusicFormat() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    public static IOpusDecoder NewDecoder() => OpusCodecFactory.CreateDecoder(Rate, 2);

    /// <returns>Each packet behind its length in two bytes, and how many moments they last.</returns>
    public static (byte[] Packets, int Frames) Pack(Sound sound, bool isLoop)
    {
        // What is heard once has silence before its beginning.
        var samples = new float[(sound.Frames + (isLoop ? 0 : sound.Rate / 5)) * 2];
        new SoundReader(sound).Read(samples);
        samples = Resample(samples, sound.Rate);
        int frames = samples.Length / 2;
        var encoder = OpusCodecFactory.CreateEncoder(Rate, 2, OpusApplication.OPUS_APPLICATION_AUDIO);
        (encoder.Bitrate, encoder.UseVBR, encoder.Complexity) = (BitsPerSecond, true, 10);
        var packets = new MemoryStream();
        var piece = new float[PacketFrames * 2];
        var packet = new byte[LargestPacket];
        int at = encoder.Lookahead - LeadIn * PacketFrames;
        for (int n = LeadIn + (frames + PacketFrames - 1) / PacketFrames; n > 0; n--)
        {
            for (int i = 0; i < PacketFrames; i++, at++)
                samples.AsSpan(Around(at, frames) * 2, 2).CopyTo(piece.AsSpan(i * 2));
            int length = encoder.Encode(piece, PacketFrames, packet, packet.Length);
            packets.Write(BitConverter.GetBytes((ushort)length));
            packets.Write(packet, 0, length);
        }
        return (packets.ToArray(), (int)Math.Min(frames, (long)sound.Frames * Rate / sound.Rate));
    }

    private static int Around(int at, int frames) => (at % frames + frames) % frames;

    /// <summary>Each new moment is a sum of the old ones around it.</summary>
    private static float[] Resample(float[] from, int rate)
    {
        int common = (int)System.Numerics.BigInteger.GreatestCommonDivisor(rate, Rate), up = Rate / common, down = rate / common, frames = from.Length / 2;
        if (up == down)
            return from;
        float[][] shares = [.. Enumerable.Range(0, up).Select(phase => Shares((double)phase / up, Math.Min(1, (double)up / down)))];
        var to = new float[(int)((long)frames * up / down) * 2];
        Parallel.For(0, to.Length / 2, n =>
        {
            long place = (long)n * down;
            float[] share = shares[place % up];
            int first = (int)(place / up) - Reach + 1;
            float left = 0, right = 0;
            for (int i = 0; i < share.Length; i++)
            {
                int at = Around(first + i, frames) * 2;
                left += from[at] * share[i];
                right += from[at + 1] * share[i];
            }
            (to[n * 2], to[n * 2 + 1]) = (left, right);
        });
        return to;
    }

    private static float[] Shares(double phase, double band) => [.. Enumerable.Range(1 - Reach, 2 * Reach).Select(i =>
    {
        double x = i - phase, wave = Math.PI * x * band;
        return (float)(band * (x == 0 ? 1 : Math.Sin(wave) / wave) * (.5 + .5 * Math.Cos(Math.PI * x / Reach)));
    })];
}
