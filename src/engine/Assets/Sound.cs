namespace Snoutkin.Engine;

/// <summary>A sound ready to play. It stays packed: minutes of music take few megabytes, and a <see cref="SoundReader"/> unpacks what is heard next.</summary>
public sealed class Sound(string name, SoundHead head, byte[] data, bool isPacked) : Asset(name)
{
    internal byte[] Data { get; private set; } = data;

    /// <summary>By <see cref="MusicFormat"/>; otherwise the data are 16-bit samples.</summary>
    internal bool IsPacked => isPacked;
    public int Rate => head.Rate;

    /// <summary>Moments in time, each with a sample for the left and one for the right.</summary>
    public int Frames => head.Frames;
    public float Seconds => (float)head.Frames / head.Rate;

    /// <summary>Seconds between two beats; 0 where none can be felt.</summary>
    public float Beat => head.Beat;

    /// <summary>Whether music steps back while it is heard.</summary>
    public bool IsInFront => head.IsInFront;

    protected override void OnDestroy() => Data = [];
}

public readonly record struct SoundHead(int Rate, int Frames, float Beat, bool IsInFront);
