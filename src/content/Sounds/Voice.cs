using System.Buffers;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Snoutkin.Content;

/// <summary>
/// A sample at one pitch and one brightness, played as far as any note has needed it: a piece strikes the same keys again and again.
/// </summary>
/// <param name="step">Samples for each frame.</param>
/// <param name="keep">How much of its last value the filter keeps.</param>
internal sealed class Voice(Sample sample, bool loops, double step, float keep) : IDisposable
{
    private float[] _frames = [];
    private int _played;
    private double _at;
    private float _first, _second;

    /// <summary>The first frames of it.</summary>
    /// <param name="longest">As many as may be asked for next.</param>
    public ReadOnlySpan<float> Play(int frames, int longest)
    {
        if (frames > _frames.Length)
        {
            float[] longer = ArrayPool<float>.Shared.Rent(longest);
            _frames.AsSpan(0, _played).CopyTo(longer);
            Dispose();
            _frames = longer;
        }
        for (; _played < frames; _played++, _at += step)
        {
            if (loops && _at >= sample.LoopEnd)
                _at -= sample.LoopEnd - sample.LoopStart;
            _first = MathF.FusedMultiplyAdd(_first, keep, (1 - keep) * Between(sample.Data, _at));
            _second = MathF.FusedMultiplyAdd(_second, keep, (1 - keep) * _first);
            _frames[_played] = _second;
        }
        return _frames.AsSpan(0, frames);
    }

    public void Dispose()
    {
        if (_frames.Length > 0)
            ArrayPool<float>.Shared.Return(_frames);
        _frames = [];
    }

    /// <summary>A smooth curve through the four samples around.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Between(float[] data, double at)
    {
        int i = (int)at;
        var part = Vector128.Create((float)(at - i));
        var shares = ((Vector128.Create(-.5f, 1.5f, -1.5f, .5f) * part + Vector128.Create(1, -2.5f, 2, -.5f)) * part + Vector128.Create(-.5f, 0, .5f, 0)) * part + Vector128.Create(0f, 1, 0, 0);
        return Vector128.Sum(shares * Vector128.Create(data.AsSpan(i, 4)));
    }
}
