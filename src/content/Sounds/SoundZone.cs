using System.Runtime.Intrinsics;

namespace Snoutkin.Content;

/// <summary>One sample and how it is played: what the instrument's zone says, and what the preset's zone adds to it.</summary>
internal sealed class SoundZone(Sample sample, Dictionary<Setting, int> inner, Dictionary<Setting, int> outer)
{
    private const int AtOnce = 4096;
    private const float Inaudible = 1e-4f, FadeSeconds = .005f, LowestKey = 8.176f;

    /// <summary>The sound cards that these files were made for took less than half of the written softening.</summary>
    private const float SofteningShare = .4f;

    /// <summary>Two simple filters in a row begin to soften lower than the one that is meant.</summary>
    private const float EdgeOfTwo = 1.55f;

    /// <summary>A piece has thousands of notes, each as long as a picture is large.</summary>
    [ThreadStatic]
    private static float[]? s_samples;

    public int this[Setting setting] => outer.GetValueOrDefault(setting) + inner.GetValueOrDefault(setting, setting switch
    {
        Setting.FilterCutoff => 13500,
        Setting.SoftCutoff => -2400,
        Setting.Attack or Setting.Hold or Setting.Decay or Setting.Release => -12000,
        Setting.KeyTuning => 100,
        Setting.RootKey => sample.Key,
        _ => 0,
    });

    /// <param name="tune">Cents to add.</param>
    /// <param name="seconds">Until the key is let go.</param>
    /// <param name="longest">Until another sound silences this one.</param>
    /// <param name="voices">What has been played for notes before.</param>
    /// <returns>Good until this thread renders the next.</returns>
    public ReadOnlySpan<float> Render(int key, int tune, int velocity, float seconds, float longest, int rate, Dictionary<(Sample, double Step, float Keep), Voice> voices)
    {
        float cents = (key - this[Setting.RootKey]) * this[Setting.KeyTuning] + this[Setting.CoarseTune] * 100 + this[Setting.FineTune] + sample.Cents + tune;
        double step = Math.Pow(2, cents / 1200) * sample.Rate / rate;
        bool loops = (this[Setting.Loops] & 1) == 1;
        float length = Math.Min(longest, seconds + Seconds(Setting.Release));
        int frames = (int)Math.Min(length * rate, loops ? int.MaxValue : sample.Length / step);
        float[] samples = s_samples?.Length >= frames ? s_samples : s_samples = new float[frames * 2];

        float attack = Seconds(Setting.Attack) * rate, fade = FadeSeconds * rate;
        int held = (int)(attack + Seconds(Setting.Hold) * rate), letGo = (int)Math.Min(seconds * rate, frames);
        float decay = Fall(Setting.Decay, rate), release = Fall(Setting.Release, rate), sustain = Level(this[Setting.Sustain]);
        float level = 1, volume = velocity * velocity / (127f * 127) * Level(this[Setting.Softening] * SofteningShare);
        float cutoff = LowestKey * MathF.Pow(2, (this[Setting.FilterCutoff] + (velocity < 64 ? this[Setting.SoftCutoff] * (127 - velocity) / 127f : 0)) / 1200);
        float keep = MathF.Exp(-2 * MathF.PI * cutoff * EdgeOfTwo / rate);
        if (!voices.TryGetValue((sample, step, keep), out var voice))
            voices[(sample, step, keep)] = voice = new Voice(sample, loops, step, keep);
        int i = 0;
        while (i < frames && level > Inaudible)
        {
            var (factor, least, end) = i > letGo ? (release, 0, frames) : i > held ? (decay, Math.Min(level, sustain), letGo + 1) : (1, 0, Math.Min(held, letGo) + 1);
            end = Math.Min(Math.Min(end, frames), i + AtOnce);
            level = Soften(voice.Play(end, frames)[i..], samples.AsSpan(i), level, factor, least, volume);
            i = end;
        }
        for (int n = 0; n < Math.Min(i, attack); n++)
            samples[n] *= n / attack;
        for (int n = Math.Max(0, frames - (int)fade); n < i; n++)
            samples[n] *= (frames - n) / fade;
        return samples.AsSpan(0, i);
    }

    /// <summary>From frame to frame it falls by the same factor, but not below the least.</summary>
    /// <returns>The last level.</returns>
    private static float Soften(ReadOnlySpan<float> from, Span<float> to, float level, float factor, float least, float volume)
    {
        float two = factor * factor, four = two * two, eight = four * four;
        var falls = Vector256.Create(factor, two, two * factor, four, four * factor, four * two, four * two * factor, eight);
        int i = 0;
        for (; i <= from.Length - 8; i += 8, level *= eight)
            (Vector256.Create(from[i..]) * Vector256.Max(falls * level, Vector256.Create(least)) * volume).CopyTo(to[i..]);
        for (; i < from.Length; i++)
            to[i] = from[i] * Math.Max(level *= factor, least) * volume;
        return Math.Max(level, least);
    }

    private float Seconds(Setting setting) => MathF.Pow(2, this[setting] / 1200f);
    private float Fall(Setting setting, int rate) => MathF.Pow(1e-5f, 1 / (Seconds(setting) * rate));
    private static float Level(float tenthsOfDecibel) => MathF.Pow(10, -tenthsOfDecibel / 200);
}
