/*
 * Computes one tone as mono samples. For each frame Render moves a phase on by the pitch of the
 * moment, gets a value from Shape or from a PluckedString, and applies tremolo, volume and
 * envelope; the filters then run over the whole array. At is left to the caller, who places the
 * result. Noise and string draw from one generator, so changing the number or order of draws
 * changes the bytes.
 */
namespace Snoutkin.Content;

internal enum Wave { Sine, Triangle, Square, Saw, Noise, Bell, Pluck, Soft }

/// <summary>One sounding thing. Times in seconds, pitches in Hz.</summary>
internal sealed record Tone
{
    public Wave Wave { get; init; }
    public float Pitch { get; init; }
    public float To { get; init; }
    public float At { get; init; }
    public float For { get; init; }
    public float Volume { get; init; }
    public float Attack { get; init; }
    public float Decay { get; init; }
    public float Sustain { get; init; }
    public float Release { get; init; }
    public (float Speed, float Depth) Vibrato { get; init; }
    public (float Speed, float Depth) Tremolo { get; init; }

    /// <summary>Filters in Hz, gliding over the tone; 0 for none.</summary>
    public (float From, float To) LowPass { get; init; }
    public (float From, float To) HighPass { get; init; }
    /// <summary>
    /// The share by which a second wave is higher: .01 sets 444.4 Hz beside 440, and the two swell
    /// 4.4 times a second.
    /// </summary>
    public float Detune { get; init; }

    public float[] Render(int rate)
    {
        int length = Math.Max(1, (int)((For + Release) * rate));
        var samples = new float[length];
        // Every rendering of a recipe gives the same bytes, or its bundle would change its name.
        var random = new Random(length * 31 + (int)Pitch);
        // Turns are added up frame by frame, because a sine of pitch times t would jump whenever
        // the pitch moves.
        double phase = 0, second = 0;
        // Tuned once to the starting pitch; glide and vibrato do not reach it.
        var plucked = Wave == Wave.Pluck ? new PluckedString(Pitch, rate, random) : null;
        for (int i = 0; i < length; i++)
        {
            // Stops at 1, so the release stays at To. The lower limit avoids 0 / 0 when For is 0.
            float t = (float)i / rate, share = Math.Min(1, t / Math.Max(For, 1e-4f));
            // Equal times give equal ratios: from 220 to 880 it passes 440 halfway.
            float pitch = Pitch * MathF.Pow(To / Pitch, share);
            if (Vibrato.Depth > 0)
                pitch *= 1 + Vibrato.Depth * MathF.Sin(2 * MathF.PI * Vibrato.Speed * t);
            phase += pitch / rate;
            second += pitch * (1 + Detune) / rate;
            float value = plucked?.Next() ?? Shape(phase, t, random);
            if (Detune > 0)
                value = (value + Shape(second, t, random)) / 2;
            // Only ever softer: a depth of .4 moves the factor between .6 and 1.
            if (Tremolo.Depth > 0)
                value *= 1 - Tremolo.Depth * (.5f + .5f * MathF.Sin(2 * MathF.PI * Tremolo.Speed * t));
            samples[i] = value * Volume * Envelope(t);
        }
        Filter(samples, rate);
        return samples;
    }

    private float Shape(double phase, float t, Random random)
    {
        // The bell takes the whole phase instead, as its overtones are no whole multiples and
        // would jump at each turn.
        float p = (float)(phase - Math.Floor(phase));
        return Wave switch
        {
            Wave.Triangle => 1 - 4 * MathF.Abs(p - .5f),
            Wave.Square => p < .5f ? .7f : -.7f,
            Wave.Saw => 1.4f * p - .7f,
            Wave.Noise => random.NextSingle() * 2 - 1,
            // Overtones of a struck bar fade faster the higher they are.
            Wave.Bell => Sine(phase) * .6f + Sine(phase * 2.76) * .3f * MathF.Exp(-t * 6) + Sine(phase * 5.4) * .2f * MathF.Exp(-t * 14),
            Wave.Soft => Sine(phase) * .75f + Sine(phase * 2) * .18f + Sine(phase * 3) * .07f,
            _ => Sine(phase),
        };
    }

    /// <summary>
    /// Whole turns are dropped while still a double, or a long tone would lose precision as a
    /// float.
    /// </summary>
    private static float Sine(double phase) => MathF.Sin((float)((phase - Math.Floor(phase)) * 2 * Math.PI));

    /// <summary>Falls fast at first and ever slower, as struck things do.</summary>
    private float Envelope(float t)
    {
        // With attack .005, decay .08 and sustain .6, the level at .045 is .6 + .4 * .25 = .7.
        float level = t < Attack ? t / Attack
            : t < Attack + Decay ? Sustain + (1 - Sustain) * Fall((t - Attack) / Decay)
            : Sustain;
        // The level keeps following attack or decay during the release, so a tone let go early
        // does not jump.
        return t <= For ? level : level * Fall((t - For) / Math.Max(Release, 1e-4f));
    }

    /// <summary>
    /// Beyond 1 the square would rise again, hence the 0.
    /// </summary>
    private static float Fall(float share) => share >= 1 ? 0 : (1 - share) * (1 - share);

    private void Filter(float[] samples, int rate)
    {
        if (LowPass.From > 0)
        {
            float held = 0;
            for (int i = 0; i < samples.Length; i++)
                samples[i] = held += Share(LowPass, i, samples.Length, rate) * (samples[i] - held);
        }
        if (HighPass.From > 0)
        {
            float held = 0;
            for (int i = 0; i < samples.Length; i++)
            {
                // Held follows the low part, and taking it away leaves the high one.
                held += Share(HighPass, i, samples.Length, rate) * (samples[i] - held);
                samples[i] -= held;
            }
        }
    }

    private static float Share((float From, float To) filter, int at, int length, int rate)
    {
        // Glides over the whole length, release included, while the pitch arrives at the end of
        // For.
        float hertz = filter.From == filter.To ? filter.From : filter.From * MathF.Pow(filter.To / filter.From, (float)at / length);
        return 1 - MathF.Exp(-2 * MathF.PI * hertz / rate);
    }
}

/// <summary>A string: soft noise that runs round a loop of one wave length and is smoothed at each pass.</summary>
internal sealed class PluckedString
{
    // Smoothing looks half a sample ahead, which shortens the loop.
    private const float SmoothingAhead = .5f;

    private readonly float[] _loop;
    private readonly float _share;
    private int _at;
    private float _lastIn, _lastOut;

    public PluckedString(float pitch, int rate, Random random)
    {
        float length = rate / pitch + SmoothingAhead;
        // Taking off .1 keeps the rest at .1 or more. At 440 Hz and rate 32000 the length is
        // 73.23, the loop 73 and the rest .23.
        _loop = new float[Math.Max(2, (int)(length - .1f))];
        // The rest of the length, less than a sample, or high strings are out of tune.
        float rest = Math.Max(.1f, length - _loop.Length);
        _share = (1 - rest) / (1 + rest);
        for (int i = 0; i < _loop.Length; i++)
            _loop[i] = random.NextSingle() * 2 - 1;
        for (int pass = 0; pass < 3; pass++)
            for (int i = 0; i < _loop.Length; i++)
                _loop[i] = (_loop[i] + _loop[(i + 1) % _loop.Length]) / 2;
        // Centred and brought to a peak of 1, so that strings start equally loud whatever the
        // noise was.
        float middle = _loop.Average(), loudest = _loop.Max(v => MathF.Abs(v - middle));
        for (int i = 0; i < _loop.Length; i++)
            _loop[i] = (_loop[i] - middle) / Math.Max(loudest, 1e-3f);
    }

    public float Next()
    {
        int next = (_at + 1) % _loop.Length;
        // Slightly under half, so the string loses a little at each pass and dies away.
        float value = _loop[_at], smooth = .498f * (value + _loop[next]);
        // Delays by the rest of a sample without changing loudness. It needs the previous input,
        // so _lastIn is set afterwards.
        _lastOut = _share * smooth + _lastIn - _share * _lastOut;
        _lastIn = smooth;
        _loop[_at] = _lastOut;
        _at = next;
        return value;
    }
}
