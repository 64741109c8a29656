using System.Runtime.Intrinsics;
using Concentus;
using Concentus.Enums;

namespace Snoutkin.Engine;

/// <summary>
/// Opus packets, a fifteenth of the samples. The first ones lead from the end of a piece to its beginning, so that music can go
/// round without a gap.
/// </summary>
internal static class MusicFormat
{
    public const int Rate = 48000, PacketFrames = Rate / 50, LeadIn = 4;

    private const int BitsPerSecond = 64_000, LargestPacket = 1500, Reach = 32;

    static MusicFormat() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    public static IOpusDecoder NewDecoder() => OpusCodecFactory.CreateDecoder(Rate, 2);

    /// <returns>Each packet behind its length in two bytes, and how many moments they last.</returns>
    public static (byte[] Packets, int Frames) Pack(float[] samples, int rate, bool isLoop)
    {
        int length = (int)(samples.LongLength / 2 * Rate / rate);
        // What is heard once has silence before its beginning.
        samples = Resample(isLoop ? samples : [.. samples, .. new float[rate / 5 * 2]], rate);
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
            int bytes = encoder.Encode(piece, PacketFrames, packet, packet.Length);
            packets.Write(BitConverter.GetBytes((ushort)bytes));
            packets.Write(packet, 0, bytes);
        }
        return (packets.ToArray(), length);
    }

    private static int Around(int at, int frames) => (at % frames + frames) % frames;

    /// <summary>Each new moment is a sum of the old ones around it (a windowed sinc).</summary>
    private static float[] Resample(float[] from, int rate)
    {
        int common = (int)System.Numerics.BigInteger.GreatestCommonDivisor(rate, Rate), up = Rate / common, down = rate / common, frames = from.Length / 2;
        if (up == down)
            return from;
        Vector256<float>[][] shares = [.. Enumerable.Range(0, up).Select(phase => Shares((double)phase / up, Math.Min(1, (double)up / down)))];
        var around = new float[(frames + 2 * Reach) * 2];
        for (int i = 0; i < around.Length; i += 2)
            from.AsSpan(Around(i / 2 - Reach, frames) * 2, 2).CopyTo(around.AsSpan(i));
        var to = new float[(int)((long)frames * up / down) * 2];
        Parallel.For(0, to.Length / 2, n =>
        {
            long place = (long)n * down;
            var near = around.AsSpan((int)(place / up + 1) * 2);
            var sum = Vector256<float>.Zero;
            foreach (var share in shares[place % up])
            {
                sum += Vector256.Create(near) * share;
                near = near[Vector256<float>.Count..];
            }
            var both = sum.GetLower() + sum.GetUpper();
            (to[n * 2], to[n * 2 + 1]) = (both[0] + both[2], both[1] + both[3]);
        });
        return to;
    }

    /// <summary>Of each moment around, first for the left, then for the right.</summary>
    private static Vector256<float>[] Shares(double phase, double band)
    {
        float[] shares = [.. Enumerable.Range(1 - Reach, 2 * Reach).SelectMany(i =>
        {
            double x = i - phase, wave = Math.PI * x * band;
            float share = (float)(band * (x == 0 ? 1 : Math.Sin(wave) / wave) * (.5 + .5 * Math.Cos(Math.PI * x / Reach)));
            return (float[])[share, share];
        })];
        return System.Runtime.InteropServices.MemoryMarshal.Cast<float, Vector256<float>>(shares).ToArray();
    }
}
