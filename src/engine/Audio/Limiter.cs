namespace Snoutkin.Engine;

/// <summary>
/// Keeps many sounds at once from tearing: where their sum grows too loud, everything becomes softer at once and comes back
/// slowly. What is quiet passes unchanged.
/// </summary>
public sealed class Limiter
{
    /// <summary>Between two samples the wave may rise a little higher.</summary>
    private const float Loudest = .91f;
    private const float SecondsBack = .25f;
    private float _level = 1;

    /// <param name="samples">All channels by turns.</param>
    public void Hold(Span<float> samples, int channels, int rate)
    {
        float back = 1 - MathF.Exp(-1 / (SecondsBack * rate));
        for (int i = 0; i + channels <= samples.Length; i += channels)
        {
            var frame = samples.Slice(i, channels);
            float peak = 0;
            foreach (float sample in frame)
                peak = Math.Max(peak, MathF.Abs(sample));
            _level += (1 - _level) * back;
            if (peak * _level > Loudest)
                _level = Loudest / peak;
            if (_level > .9999f)
                continue;
            foreach (ref float sample in frame)
                sample *= _level;
        }
    }
}
