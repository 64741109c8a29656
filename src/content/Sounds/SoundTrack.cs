using System.Runtime.Intrinsics;

namespace Snoutkin.Content;

/// <summary>Mixes tones, left and right by turns. In a loop, what rings on at the end sounds at the beginning.</summary>
/// <param name="seconds">0 for as long as its parts.</param>
internal sealed class SoundTrack(int rate, float seconds, bool loop)
{
    private const int LongestSeconds = 180;
    private const float HardlyHeard = .005f, Silent = .002f, CutSeconds = .005f, RingSeconds = .1f;
    private float[] _samples = new float[(int)(Math.Min(seconds, LongestSeconds) * rate) * 2];
    private bool _isInRoom;

    public int Rate => rate;

    /// <param name="pan">From -1, left, to 1, right.</param>
    public void Mix(ReadOnlySpan<float> from, float at, float volume, float pan)
    {
        int to = (int)(at * rate), length = _samples.Length / 2;
        if (seconds == 0 && to + from.Length > length)
        {
            length = Math.Min(to + from.Length, LongestSeconds * rate);
            Array.Resize(ref _samples, length * 2);
        }
        float angle = (Math.Clamp(pan, -1, 1) + 1) * MathF.PI / 4, left = MathF.Cos(angle) * volume, right = MathF.Sin(angle) * volume;
        to = loop && length > 0 ? (to + length) % length : Math.Max(0, to);
        while (from.Length > 0 && to < length)
        {
            int fits = Math.Min(from.Length, length - to);
            Add(from[..fits], _samples.AsSpan(to * 2, fits * 2), left, right);
            from = from[fits..];
            to = loop ? 0 : length;
        }
    }

    private static void Add(ReadOnlySpan<float> from, Span<float> to, float left, float right)
    {
        int i = 0;
        var shares = Vector128.Create(left, right, left, right);
        for (; i <= from.Length - 4; i += 4)
        {
            var four = Vector128.Create(from[i..]);
            Span<float> first = to[(i * 2)..], second = to[(i * 2 + 4)..];
            (Vector128.Create(first) + Vector128.Shuffle(four, Vector128.Create(0, 0, 1, 1)) * shares).CopyTo(first);
            (Vector128.Create(second) + Vector128.Shuffle(four, Vector128.Create(2, 2, 3, 3)) * shares).CopyTo(second);
        }
        for (; i < from.Length; i++)
            (to[i * 2], to[i * 2 + 1]) = (to[i * 2] + from[i] * left, to[i * 2 + 1] + from[i] * right);
    }

    /// <summary>Repeats everything so far, ever softer, from side to side.</summary>
    public void Echo(float delay, float volume)
    {
        float[] before = (float[])_samples.Clone(), left = new float[before.Length / 2], right = new float[before.Length / 2];
        for (int i = 0; i < left.Length; i++)
            (left[i], right[i]) = (before[i * 2], before[i * 2 + 1]);
        float now = volume;
        for (int n = 1; n <= 8 && now > .01f; n++, now *= Math.Min(volume, .8f))
        {
            Mix(left, delay * n, now, n % 2 == 0 ? -.3f : -1);
            Mix(right, delay * n, now, n % 2 == 0 ? 1 : .3f);
        }
    }

    /// <summary>Puts everything so far into a room.</summary>
    /// <param name="ringing">Seconds until it is silent again.</param>
    public void AddRoom(float ringing, float volume)
    {
        _isInRoom = true;
        if (seconds == 0)
            Array.Resize(ref _samples, _samples.Length + (int)(ringing * rate) * 2);
        var room = new Room(rate, ringing);
        // A loop goes round once before, so that its end already rings when it begins.
        for (int i = 0; loop && i < _samples.Length; i += 2)
            room.Next(_samples[i], _samples[i + 1]);
        for (int i = 0; i < _samples.Length; i += 2)
        {
            var (left, right) = room.Next(_samples[i], _samples[i + 1]);
            (_samples[i], _samples[i + 1]) = (_samples[i] + left * volume, _samples[i + 1] + right * volume);
        }
    }

    /// <summary>Brings the loudest point to the wanted volume. What has no length begins with its first sound and ends where it is hardly heard any more.</summary>
    public float[] Finish(float volume)
    {
        float peak = _samples.Length == 0 ? 0 : _samples.Max(MathF.Abs);
        if (seconds == 0 && peak > 0)
            _samples = _samples[(Array.FindIndex(_samples, s => MathF.Abs(s) > peak * Silent) & ~1)..((Array.FindLastIndex(_samples, s => MathF.Abs(s) > peak * HardlyHeard) | 1) + 1)];
        float fade = loop ? 1 : Math.Min(_samples.Length, (_isInRoom ? RingSeconds : CutSeconds) * rate * 2);
        for (int i = 0; i < _samples.Length; i++)
            _samples[i] *= peak > 0 ? volume / peak * Math.Min(1, (_samples.Length - i) / fade) : 0;
        return _samples;
    }
}
