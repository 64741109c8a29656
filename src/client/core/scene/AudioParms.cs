namespace Snoutkin.Client;

public enum AudioType { Sound = 0, Music = 1 }

/// <summary>What to play and how.</summary>
public sealed class AudioParms
{
    public string name = "";
    public string path = "";
    public AudioType type;
    public float duration;

    /// <summary>Seconds between the sound being loaded and its start.</summary>
    public float delay;
    public bool loop;

    /// <summary>From -1, left, to 1, right.</summary>
    public float pan;

    public AudioParms(string path, AudioType type = AudioType.Sound, bool loop = false) => (this.path, this.type, this.loop) = (path, type, loop);
    public AudioParms(string path, AudioType type, float delay) => (this.path, this.type, this.delay) = (path, type, delay);

    public AudioParms Type(AudioType value) { type = value; return this; }
    public AudioParms Duration(float seconds) { duration = seconds; return this; }
    public AudioParms Delay(float seconds) { delay = seconds; return this; }
    public AudioParms Loop() { loop = true; return this; }
}

/// <summary>One sound from the wish to play it to its end.</summary>
public sealed class PlayingAudio(AudioParms parms)
{
    /// <summary>A loaded sound begins at the latest a moment after the wish; one that has not will never be heard.</summary>
    private const float LongestStart = 1;

    private static int s_lastId;

    public readonly int id = ++s_lastId;
    public readonly AudioParms parms = parms;
    private readonly double _askedAt = GameTime.Now;

    /// <summary>Game time at which it is heard first.</summary>
    public double startTime;

    /// <summary>The engine's voice; 0 until the sound is loaded.</summary>
    public int source;
    public GameAssetRequest? request;
    public float Seconds;

    /// <summary>Game time at which a piece that another has replaced is no longer heard.</summary>
    public double FadedAt = double.MaxValue;

    public bool IsOver => FadedAt < GameTime.Now || (source == 0 ? IsLost : !parms.loop && startTime + Seconds < GameTime.Now);

    /// <summary>A logout drops the answers of loads that were about to come.</summary>
    private bool IsLost => request?.IsLoadComplete() == true && _askedAt + LongestStart < GameTime.Now;
}
