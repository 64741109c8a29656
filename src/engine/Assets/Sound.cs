namespace Snoutkin.Engine;

/// <summary>A sound ready to play: one channel of samples from -1 to 1.</summary>
public sealed class Sound(string name, float[] samples, int rate) : Asset(name)
{
    public float[] Samples { get; private set; } = samples;
    public int Rate { get; } = rate;
    public float Seconds { get; } = (float)samples.Length / rate;

    protected override void OnDestroy() => Samples = [];
}
