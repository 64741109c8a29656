using System.Numerics;

namespace Snoutkin.Engine;

/// <summary>
/// Sound in a third of its size. Blocks of 32 samples, first for the middle, then for the difference of the sides: a byte that
/// names the way of guessing and the size of a step, then five bits for each sample, by how many steps the guess was off: first
/// the lower four of all, then the signs.
/// </summary>
public static class SoundFormat
{
    internal const int BlockFrames = 32, SignsAt = 1 + BlockFrames / 2, BlockBytes = SignsAt + BlockFrames / 8;
    private const int HeadBytes = 13, Ways = 16, Steps = 12, Tried = 3;
    private const byte InFront = 1, Music = 2;
    private const float LongSeconds = 1;

    /// <summary>How a sample follows from the two before it, in 4096ths: nothing, then ever lower and purer tones.</summary>
    private static readonly (int Last, int Before)[] Guesses =
    [
        (0, 0), (2400, 0), (3700, 0), (4900, -1700), (5600, -2200), (6300, -2700), (6700, -3000), (6900, -3500),
        (7200, -3300), (7400, -3700), (7500, -3500), (7700, -3700), (7800, -3950), (7950, -3900), (8080, -4020), (5200, -3600),
    ];

    private static readonly int[] s_lasts = [.. Guesses.Select(g => g.Last)], s_befores = [.. Guesses.Select(g => g.Before)];

    /// <param name="samples">Left and right by turns, from -1 to 1.</param>
    public static byte[] Pack(ReadOnlySpan<float> samples, SoundHead head)
    {
        int blocks = (head.Frames + BlockFrames - 1) / BlockFrames;
        var bytes = new byte[HeadBytes + blocks * BlockBytes * 2];
        Write(head, bytes, head.IsInFront ? InFront : (byte)0);
        Channel middle = default, side = default;
        Span<int> middles = stackalloc int[BlockFrames], sides = stackalloc int[BlockFrames];
        for (int block = 0, at = HeadBytes; block < blocks; block++, at += BlockBytes * 2)
        {
            for (int i = 0; i < BlockFrames; i++)
            {
                int from = Math.Min(block * BlockFrames + i, head.Frames - 1) * 2;
                float left = Math.Clamp(samples[from], -1, 1), right = Math.Clamp(samples[from + 1], -1, 1);
                (middles[i], sides[i]) = ((int)MathF.Round((left + right) * short.MaxValue / 2), (int)MathF.Round((left - right) * short.MaxValue / 2));
            }
            middle = Write(middles, middle, bytes.AsSpan(at, BlockBytes));
            side = Write(sides, side, bytes.AsSpan(at + BlockBytes, BlockBytes));
        }
        return bytes;
    }

    /// <summary>The same sound for players: all but the shortest get much smaller. Packing takes long.</summary>
    public static byte[] PackSmall(byte[] data, bool isLoop)
    {
        var sound = Read("", data);
        if (sound.Seconds < LongSeconds)
            return data;
        var (packets, frames) = MusicFormat.Pack(sound, isLoop);
        var head = new byte[HeadBytes];
        Write(new SoundHead(MusicFormat.Rate, frames, sound.Beat, sound.IsInFront), head, (byte)(data[12] | Music));
        return [.. head, .. packets];
    }

    private static void Write(SoundHead head, Span<byte> bytes, byte kind)
    {
        BitConverter.TryWriteBytes(bytes, head.Rate);
        BitConverter.TryWriteBytes(bytes[4..], head.Frames);
        BitConverter.TryWriteBytes(bytes[8..], head.Beat);
        bytes[12] = kind;
    }

    public static Sound Read(string name, byte[] data)
    {
        var head = new SoundHead(BitConverter.ToInt32(data), BitConverter.ToInt32(data, 4), BitConverter.ToSingle(data, 8), (data[12] & InFront) != 0);
        if ((data[12] & Music) != 0)
            return new Sound(name, head, data[HeadBytes..], isMusic: true);
        if (head.Rate is < 4000 or > 192000 || head.Frames < 0 || (head.Frames + BlockFrames - 1) / BlockFrames != (data.Length - HeadBytes) / BlockBytes / 2)
            throw new InvalidDataException($"{name}: {head} does not fit {data.Length} bytes");
        return new Sound(name, head, data[HeadBytes..]);
    }

    /// <summary>The last two samples of one channel, from which the next is guessed.</summary>
    internal struct Channel
    {
        private int _last, _before;

        public int Next(int way, int step, int off)
        {
            int guess = (Guesses[way].Last * _last + Guesses[way].Before * _before) >> 12;
            _before = _last;
            return _last = Math.Clamp(guess + (off << step), short.MinValue, short.MaxValue);
        }

        /// <summary>By how many steps the guess is off from what should come.</summary>
        public readonly int Off(int way, int step, int wanted)
        {
            int guess = (Guesses[way].Last * _last + Guesses[way].Before * _before) >> 12;
            return Math.Clamp((wanted - guess + (1 << step >> 1)) >> step, -16, 15);
        }

        /// <summary>For each way the step that its largest error needs when every sample before is exact, and that error behind it.</summary>
        public readonly void Promise(ReadOnlySpan<int> samples, Span<int> promises)
        {
            for (int way = 0; way < Ways; way += Vector<int>.Count)
            {
                var most = Vector<int>.Zero;
                int last = _last, before = _before;
                foreach (int now in samples)
                {
                    most = Vector.Max(most, Vector.Abs(Vector.Create(now) - ((new Vector<int>(s_lasts, way) * last + new Vector<int>(s_befores, way) * before) >> 12)));
                    (before, last) = (last, now);
                }
                most.CopyTo(promises[way..]);
            }
            foreach (ref int most in promises)
            {
                int step = 0;
                while (step < Steps - 1 && most > 15 << step)
                    step++;
                most = step * 0x10000 + Math.Min(most, 0xFFFF);
            }
        }
    }

    /// <summary>Tries the ways that promise most, each with its step and the finer one, and keeps what comes closest.</summary>
    private static Channel Write(ReadOnlySpan<int> samples, Channel start, Span<byte> block)
    {
        Span<int> promises = stackalloc int[Ways], ways = stackalloc int[Ways];
        for (int way = 0; way < Ways; way++)
            ways[way] = way;
        start.Promise(samples, promises);
        promises.Sort(ways);
        long best = long.MaxValue;
        var end = start;
        Span<byte> offs = stackalloc byte[BlockFrames];
        for (int n = 0; n < Tried; n++)
        {
            int least = promises[n] >> 16;
            for (int step = Math.Max(0, least - 1); step <= least; step++)
            {
                var channel = start;
                long error = 0;
                for (int i = 0; i < BlockFrames && error < best; i++)
                {
                    int off = channel.Off(ways[n], step, samples[i]);
                    long wrong = samples[i] - channel.Next(ways[n], step, off);
                    error += wrong * wrong;
                    offs[i] = (byte)(off & 31);
                }
                if (error >= best)
                    continue;
                (best, end) = (error, channel);
                block[0] = (byte)(ways[n] << 4 | step);
                block[1..].Clear();
                for (int i = 0; i < BlockFrames; i++)
                {
                    block[1 + i / 2] |= (byte)((offs[i] & 15) << i % 2 * 4);
                    block[SignsAt + i / 8] |= (byte)(offs[i] >> 4 << i % 8);
                }
            }
        }
        return end;
    }
}
