namespace Snoutkin.Engine;

/// <summary>
/// Plays sounds, any number at once. A voice lives by the game's frames, so it begins and ends in the same way with and
/// without loudspeakers. Music steps back while a sound is heard that wants to be in front.
/// </summary>
public static class Audio
{
    /// <summary>A sound is handed on in pieces; so much of it always lies ready, even through a hitch.</summary>
    private const float SecondsAhead = .5f;

    private const float SteppedBack = .4f, StepBackSeconds = .15f, StepForwardSeconds = .9f;

    private sealed class Voice(int id, Sound sound, bool isLooping)
    {
        public readonly int Id = id;
        public readonly Sound Sound = sound;
        public readonly SoundReader Reader = new(sound, isLooping);
        public readonly bool IsLooping = isLooping;
        public float Volume, Pitch, Pan;
        public bool IsMusic, IsPaused;

        /// <summary>The share of its volume that is heard, and where that goes in so many seconds.</summary>
        public float Share = 1, FadeTo = 1, FadeSeconds, FadeWait;

        /// <summary>Seconds into the sound; negative while it waits for its start.</summary>
        public float Position;

        /// <summary>Seconds into the sound at which it begins, and the work of getting there.</summary>
        public float From;
        public Task? OnItsWay;
        public nint Stream;
        public bool HasStarted;
    }

    private static readonly List<Voice> Voices = [];

    /// <summary>As much as music unpacks at once: the next piece is ready before it is asked for.</summary>
    private static readonly float[] Piece = new float[MusicDecoder.BlockFrames * 2];

    private static int _lastId;
    private static float _musicShare = 1;

    static Audio() => Stage.BeforeDrawing += Update;

    /// <summary>Looks for loudspeakers. Without this call, and without any, everything is silent and works.</summary>
    public static void Open() => AudioDevice.Open();

    public static void Close()
    {
        StopAll();
        AudioDevice.Close();
    }

    /// <param name="delay">Seconds until it begins.</param>
    /// <param name="pan">From -1, left, to 1, right.</param>
    /// <param name="from">Seconds into the sound at which it begins.</param>
    /// <returns>The handle by which it is changed and stopped; never 0.</returns>
    public static int Play(Sound sound, float volume = 1, float pitch = 1, bool loop = false, float delay = 0, float pan = 0, bool isMusic = false, float from = 0)
    {
        var voice = new Voice(++_lastId, sound, loop) { Volume = volume, Pitch = pitch, Pan = pan, IsMusic = isMusic, Position = -delay, From = from };
        if (from > 0)
            voice.OnItsWay = Task.Run(() => voice.Reader.GoTo(from));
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

    /// <summary>Lets it grow softer or louder, to a share of its volume. At 0 it goes on unheard.</summary>
    public static void Fade(int id, float to, float seconds, float delay = 0)
    {
        if (Find(id) is { } voice)
            (voice.FadeTo, voice.FadeSeconds, voice.FadeWait) = (to, seconds, delay);
    }

    public static void StopAll()
    {
        foreach (var voice in Voices)
            End(voice, atOnce: true);
        Voices.Clear();
    }

    /// <summary>Whether it is heard now: neither over, nor paused, nor still waiting.</summary>
    public static bool IsPlaying(int id) => Find(id) is { HasStarted: true, IsPaused: false };

    /// <summary>Until the next beat of a playing sound; 0 when it has none.</summary>
    public static float SecondsToBeat(int id) =>
        Find(id) is { HasStarted: true, IsPaused: false, Sound.Beat: > 0 } voice ? voice.Sound.Beat - voice.Position % voice.Sound.Beat : 0;

    /// <summary>Where in a playing piece the next eight bars begin, in seconds; 0 when it has no beat.</summary>
    public static float NextSection(int id)
    {
        if (Find(id) is not { HasStarted: true, Sound.Beat: > 0 } voice)
            return 0;
        var sound = voice.Sound;
        // What does not divide by bars of four is a waltz.
        float section = sound.Beat * (MathF.Round(sound.Seconds / sound.Beat) % 32 == 0 ? 32 : 24);
        return MathF.Ceiling(voice.Position / section) * section % sound.Seconds;
    }

    public static void SetVolume(int id, float volume) => Change(id, v => v.Volume = volume);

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
        Tune(voice);
    }

    private static void Tune(Voice voice)
    {
        if (voice.Stream != 0)
            AudioDevice.Tune(voice.Stream, voice.Volume * voice.Share * (voice.IsMusic ? _musicShare : 1), voice.Pitch);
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
        voice.Position += voice.From;
        voice.OnItsWay?.GetAwaiter().GetResult();
        if (voice.Reader.IsOver || (voice.Stream = AudioDevice.Start(voice.Sound.Rate)) == 0)
            return;
        Tune(voice);
        Feed(voice);
    }

    private static void End(Voice voice, bool atOnce)
    {
        if (voice.Stream == 0)
            return;
        // Game time may run ahead of the loudspeakers.
        while (!atOnce && !voice.Reader.IsOver)
            Feed(voice);
        AudioDevice.Stop(voice.Stream, atOnce);
        voice.Stream = 0;
    }

    private static void Update()
    {
        StepMusic();
        for (int i = Voices.Count - 1; i >= 0; i--)
        {
            var voice = Voices[i];
            if (voice.IsPaused)
                continue;
            voice.Position += GameTime.FrameSeconds * (voice.HasStarted ? voice.Pitch : 1);
            if (!voice.HasStarted && voice.Position >= 0)
                Start(voice);
            if (voice.Share != voice.FadeTo)
                Fade(voice);
            bool isOver = voice.Sound.IsDestroyed || !voice.IsLooping && voice.Position >= voice.Sound.Seconds;
            if (isOver)
            {
                Voices.RemoveAt(i);
                End(voice, atOnce: voice.IsLooping);
            }
            else if (voice.Stream != 0 && AudioDevice.Waiting(voice.Stream, voice.Sound.Rate) < SecondsAhead * Math.Max(1, voice.Pitch))
                Feed(voice);
        }
    }

    private static void Fade(Voice voice)
    {
        voice.FadeWait -= GameTime.FrameSeconds;
        if (voice.FadeWait > 0)
            return;
        float step = GameTime.FrameSeconds / voice.FadeSeconds;
        voice.Share += Math.Clamp(voice.FadeTo - voice.Share, -step, step);
        Tune(voice);
    }

    private static void StepMusic()
    {
        bool stepsBack = false;
        foreach (var voice in Voices)
            stepsBack |= voice is { HasStarted: true, IsPaused: false, Volume: > 0, Share: > 0, Sound.IsInFront: true };
        float before = _musicShare, speed = GameTime.FrameSeconds * (1 - SteppedBack);
        _musicShare = Math.Clamp(_musicShare + (stepsBack ? -speed / StepBackSeconds : speed / StepForwardSeconds), SteppedBack, 1);
        if (_musicShare == before)
            return;
        foreach (var voice in Voices)
            if (voice.IsMusic)
                Tune(voice);
    }

    private static void Feed(Voice voice)
    {
        if (voice.Reader.IsOver)
            return;
        var piece = Piece.AsSpan(0, voice.Reader.Read(Piece));
        Place(piece, voice.Pan);
        AudioDevice.Put(voice.Stream, piece, isLast: voice.Reader.IsOver);
    }

    private static void Place(Span<float> samples, float pan)
    {
        if (pan == 0)
            return;
        float left = Math.Min(1, 1 - pan), right = Math.Min(1, 1 + pan);
        for (int i = 0; i < samples.Length; i += 2)
            (samples[i], samples[i + 1]) = (samples[i] * left, samples[i + 1] * right);
    }
}
