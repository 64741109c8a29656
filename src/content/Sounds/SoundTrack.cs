namespace Snoutkin.Content;

/// <summary>Mixes tones into one channel.</summary>
internal sealed class SoundTrack(int rate, float seconds, bool loop)
{
    private const int LongestSeconds = 180;
    private float[] _samples = new float[(int)(Math.Min(seconds, LongestSeconds) * rate)];

    public void Add(Tone tone) => Mix(tone.Render(rate), (int)(tone.At * rate), 1);

    public void Echo(float delay, float volume)
    {
        var before = (float[])_samples.Clone();
        float now = volume;
        for (int n = 1; n <= 8 && now > .01f; n++, now *= Math.Min(volume, .8f))
            Mix(before, (int)(delay * n * rate), now);
    }

    private void Mix(float[] from, int start, float volume)
    {
        bool isFixed = seconds > 0;
        if (!isFixed && start + from.Length > _samples.Length)
            Array.Resize(ref _samples, Math.Min(start + from.Length, LongestSeconds * rate));
        for (int i = 0; i < from.Length; i++)
        {
            int to = start + i;
            if (to >= _samples.Length)
            {
                if (!loop || _samples.Length == 0)
                    return;
                to %= _samples.Length;
            }
            _samples[to] += from[i] * volume;
        }
    }

    /// <summary>Brings the loudest point to the wanted volume and takes the click out of a cut-off end.</summary>
    public float[] Finish(float volume)
    {
        float peak = _samples.Length == 0 ? 0 : _samples.Max(MathF.Abs);
        int fade = loop ? 0 : Math.Min(_samples.Length, rate / 200);
        for (int i = 0; i < _samples.Length; i++)
        {
            float end = _samples.Length - i < fade ? (float)(_samples.Length - i) / fade : 1;
            _samples[i] *= peak > 0 ? volume / peak * end : 0;
        }
        return _samples;
    }
}
