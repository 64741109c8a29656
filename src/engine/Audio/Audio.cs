namespace Snoutkin.Engine;

/// <summary>
/// Plays sounds, any number at once. A voice lives by the game's frames, so it begins and ends in the same way with and
/// without loudspeakers.
/// </summary>
public static class Audio
{
    /// <summary>A looping sound is handed on in pieces; so much of it always lies ready, even through a hitch.</summary>
    private const float LoopAhead = .5f;

    private sealed class Voice(int id, Sound sound)
    {
        public readonly int Id = id;
        public readonly Sound Sound = sound;
        public float Volume, Pitch;
        public bool IsLooping, IsPaused;

        /// <summary>Seconds into the sound; negative while it waits for its start.</summary>
        public float Position;
        public nint Stream;
        public bool HasStarted;
    }

    private static readonly List<Voice> Voices = [];
    private static int _lastId;

    static Audio() => Stage.BeforeDrawing += Update;

    /// <summary>Looks for loudspeakers. Without this call, and without any, everything is silent and works.</summary>
    public static void Open() => AudioDevice.Open();

    public static void Close()
    {
        StopAll();
        AudioDevice.Close();
    }

    /// <param name="delay">Seconds until it begins.</param>
    /// <returns>The handle by which it is changed and stopped; never 0.</returns>
    public static int Play(Sound sound, float volume = 1, float pitch = 1, bool loop = false, float delay = 0)
    {
        var voice = new Voice(++_lastId, sound) { Volume = volume, Pitch = pitch, IsLooping = loop, Position = -delay };
        Voices.Add(voice);
        if (delay <= 0)
            Start(voice);
        return voice.Id;
    }

    public static void Stop(int id)
    {
        if (Find(id) is not { } voice)
            return;
        Voices.Remove(voice);
        End(voice, atOnce: true);
    }

    public static void StopAll()
    {
        foreach (var voice in Voices)
            End(voice, atOnce: true);
        Voices.Clear();
    }

    /// <summary>Whether it is heard now: neither over, nor paused, nor still waiting.</summary>
    public static bool IsPlaying(int id) => Find(id) is { HasStarted: true, IsPaused: false };

    public static void SetVolume(int id, float volume) => Change(id, v => v.Volume = volume);
    public static void SetPitch(int id, float pitch) => Change(id, v => v.Pitch = pitch);

    public static void Pause(int id, bool isPaused = true)
    {
        if (Find(id) is not { } voice || voice.IsPaused == isPaused)
            return;
        voice.IsPaused = isPaused;
        if (voice.Stream != 0)
            AudioDevice.Pause(voice.Stream, isPaused);
    }

    private static void Change(int id, Action<Voice> change)
    {
        if (Find(id) is not { } voice)
            return;
        change(voice);
        if (voice.Stream != 0)
            AudioDevice.Tune(voice.Stream, voice.Volume, voice.Pitch);
    }

    private static Voice? Find(int id)
    {
        foreach (var voice in Voices)
            if (voice.Id == id)
                return voice;
        return null;
    }

    private static void Start(Voice voice)
    {
        voice.HasStarted = true;
        if (voice.Sound.Samples.Length == 0 || (voice.Stream = AudioDevice.Start(voice.Sound.Rate)) == 0)
            return;
        AudioDevice.Tune(voice.Stream, voice.Volume, voice.Pitch);
        AudioDevice.Put(voice.Stream, voice.Sound.Samples, isLast: !voice.IsLooping);
    }

    private static void End(Voice voice, bool atOnce)
    {
        if (voice.Stream != 0)
            AudioDevice.Stop(voice.Stream, atOnce);
        voice.Stream = 0;
    }

    private static void Update()
    {
        for (int i = Voices.Count - 1; i >= 0; i--)
        {
            var voice = Voices[i];
            if (voice.IsPaused)
                continue;
            voice.Position += GameTime.FrameSeconds * (voice.HasStarted ? voice.Pitch : 1);
            if (!voice.HasStarted && voice.Position >= 0)
                Start(voice);
            bool isOver = voice.Sound.IsDestroyed || !voice.IsLooping && voice.Position >= voice.Sound.Seconds;
            if (isOver)
            {
                Voices.RemoveAt(i);
                End(voice, atOnce: voice.IsLooping);
            }
            else if (voice.IsLooping && voice.Stream != 0)
                KeepFed(voice);
        }
    }

    private static void KeepFed(Voice voice)
    {
        var samples = voice.Sound.Samples;
        while (samples.Length > 0 && AudioDevice.Waiting(voice.Stream, voice.Sound.Rate) < LoopAhead * Math.Max(1, voice.Pitch))
            AudioDevice.Put(voice.Stream, samples, isLast: false);
    }
}
