/*
 * Adds reverberation to a stereo signal, one moment for each call of Next. Each side passes four
 * short delays in Blurred, then both enter the eight long ones kept in _past, whose damped ends
 * feed back and make the output. All state moves on with every call, so moments must come in order
 * and separate signals need separate rooms.
 */
using System.Numerics;
using System.Runtime.Intrinsics;

namespace Snoutkin.Content;

/// <summary>
/// A small hall. Sound is blurred and runs through eight delays of different length; what comes out, a little duller, goes
/// back into all of them.
/// </summary>
internal sealed class Room(int rate, float ringing)
{
    private const float Blur = .7f, Dullness = .35f;
    private static readonly float[] Blurs = [.0031f, .0047f, .0089f, .0127f, .0037f, .0053f, .0079f, .0139f];
    private static readonly float[] Delays = [.0371f, .0437f, .0503f, .0571f, .0641f, .0727f, .0811f, .0907f];

    private static readonly Vector256<float> s_left = Vector256.Create(1f, 0, -1, 0, 1, 0, -1, 0), s_right = Vector256.Create(0f, 1, 0, -1, 0, 1, 0, -1);

    private readonly Delay[] _blurs = [.. Blurs.Select(s => new Delay((int)(s * rate)))];
    private readonly int[] _delays = [.. Delays.Select(s => (int)(s * rate))];
    /// <summary>
    /// After ringing seconds a sound is down to a thousandth. With ringing 2, the delay of .0503
    /// keeps about .84 on each pass.
    /// </summary>
    private readonly Vector256<float> _shares = Vector256.Create([.. Delays.Select(s => MathF.Pow(.001f, s / ringing))]);

    /// <summary>What went into the delays, eight numbers for each moment, round and round.</summary>
    private readonly float[] _past = new float[BitOperations.RoundUpToPowerOf2((uint)(Delays[^1] * rate) + 1) * 8];
    private Vector256<float> _ends;
    private int _now;

    public (float Left, float Right) Next(float left, float right)
    {
        left = Blurred(left, 0);
        right = Blurred(right, 1);
        var old = Vector256.Create(Old(0), Old(1), Old(2), Old(3), Old(4), Old(5), Old(6), Old(7));
        _ends += (old * _shares - _ends) * (1 - Dullness);
        // Taking a quarter of the sum from all eight mixes them without adding energy: eight ones
        // become eight times -1. Loss comes from _shares and Dullness alone.
        var next = Vector256.Create(left, right, left, right, left, right, left, right) + _ends - Vector256.Create(Vector256.Sum(_ends) / 4);
        // The length is a power of two, so the mask wraps the place, even after _now * 8
        // overflows.
        next.CopyTo(_past, _now * 8 & _past.Length - 1);
        _now++;
        return (Vector256.Dot(_ends, s_left), Vector256.Dot(_ends, s_right));
    }

    private float Old(int delay) => _past[((_now - _delays[delay]) * 8 & _past.Length - 1) + delay];

    private float Blurred(float value, int side)
    {
        for (int i = side * 4; i < side * 4 + 4; i++)
        {
            float held = _blurs[i].Oldest, now = value - Blur * held;
            // A single 1 comes out as .7 at once and .51 after the delay; over time no pitch gets
            // louder or softer.
            value = held + Blur * now;
            _blurs[i].Next(now);
        }
        return value;
    }

    private sealed class Delay(int length)
    {
        private readonly float[] _values = new float[length];
        private int _at;

        public float Oldest => _values[_at];

        public void Next(float value)
        {
            _values[_at] = value;
            if (++_at == _values.Length)
                _at = 0;
        }
    }
}
