namespace Snoutkin.Content;

/// <summary>One sample and how it is played: what the instrument's zone says, and what the preset's zone adds to it.</summary>
internal sealed class SoundZone(Sample sample, Dictionary<Setting, int> inner, Dictionary<Setting, int> outer)
{
    private const float Inaudible = 1e-4f, FadeSeconds = .005f, LowestKey = 8.176f;

    /// <summary>The sound cards that these files were made for took less than half of the written softening.</summary>
    private const float SofteningShare = .4f;

    /// <summary>Two simple filters in a row begin to soften lower than the one that is meant.</summary>
    private const float EdgeOfTwo = 1.55f;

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
    public float[] Render(int key, int tune, int velocity, float seconds, float longest, int rate)
    {
        float cents = (key - this[Setting.RootKey]) * this[Setting.KeyTuning] + this[Setting.CoarseTune] * 100 + this[Setting.FineTune] + sample.Cents + tune;
        double at = 0, step = Math.Pow(2, cents / 1200) * sample.Rate / rate;
        bool loops = (this[Setting.Loops] & 1) == 1;
        float length = Math.Min(longest, seconds + Seconds(Setting.Release));
        var samples = new float[(int)Math.Min(length * rate, loops ? int.MaxValue : (sample.Data.Length - 2) / step)];

        float attack = Seconds(Setting.Attack) * rate, hold = attack + Seconds(Setting.Hold) * rate;
        float decay = Fall(Setting.Decay, rate), release = Fall(Setting.Release, rate), sustain = Level(this[Setting.Sustain]);
        float level = 1, volume = velocity * velocity / (127f * 127) * Level(this[Setting.Softening] * SofteningShare);
        float cutoff = LowestKey * MathF.Pow(2, (this[Setting.FilterCutoff] + (velocity < 64 ? this[Setting.SoftCutoff] * (127 - velocity) / 127f : 0)) / 1200);
        float share = 1 - MathF.Exp(-2 * MathF.PI * cutoff * EdgeOfTwo / rate), first = 0, second = 0;
        for (int i = 0; i < samples.Length && level > Inaudible; i++, at += step)
        {
            if (loops && at >= sample.LoopEnd)
                at -= sample.LoopEnd - sample.LoopStart;
            if (i > seconds * rate)
                level *= release;
            else if (i > hold && level > sustain)
                level *= decay;
            float edges = Math.Min(1, i / attack) * Math.Min(1, (samples.Length - i) / (FadeSeconds * rate));
            first += share * (Between(sample.Data, at) - first);
            second += share * (first - second);
            samples[i] = second * level * volume * edges;
        }
        return samples;
    }

    private float Seconds(Setting setting) => MathF.Pow(2, this[setting] / 1200f);
    private float Fall(Setting setting, int rate) => MathF.Pow(1e-5f, 1 / (Seconds(setting) * rate));
    private static float Level(float tenthsOfDecibel) => MathF.Pow(10, -tenthsOfDecibel / 200);

    /// <summary>A smooth curve through the four samples around.</summary>
    private static float Between(float[] data, double at)
    {
        int i = (int)at;
        float part = (float)(at - i), before = data[Math.Max(0, i - 1)], from = data[i], to = data[i + 1], after = data[i + 2];
        float bend = (after - before) / 2 + 1.5f * (from - to);
        return ((bend * part + before - 2.5f * from + 2 * to - after / 2) * part + (to - before) / 2) * part + from;
    }
}
