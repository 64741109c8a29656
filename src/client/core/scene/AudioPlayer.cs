using System.Collections;

namespace Snoutkin.Client;

/// <summary>Plays all sounds and music by their asset paths. It lives for the whole run.</summary>
public sealed partial class AudioPlayer : Component
{
    private static readonly Dictionary<int, PlayingAudio> Playing = [];
    private const float WidestPan = .5f;

    /// <summary>A sound that comes again so soon is played a little higher or lower and softer, or many would be like one machine.</summary>
    private const float RepeatSeconds = 2, RepeatStray = .012f, RepeatSoftness = .25f;

    /// <summary>Two of the same sound so close together are not heard as two, only as one that is too loud.</summary>
    private const float DoubledSeconds = .04f;

    private static AudioPlayer? s_instance;

    private readonly Dictionary<string, int> _dictAudioId = [];
    private readonly Dictionary<string, double> _lastPlayed = [];
    private GameAssetRequest? _preloadRequest;

    public static AudioPlayer Instance => s_instance.IsAlive() ? s_instance : s_instance = new Node(nameof(AudioPlayer), Stage.Root).Add<AudioPlayer>();

    protected override void Awake()
    {
        Playing.Clear();
        ReadSwitches();
        Stage.FocusChanged += OnApplicationFocus;
    }

    protected override void Start() => StartRoutine(DropFinished());

    protected override void OnDestroy()
    {
        StopAll();
        Stage.FocusChanged -= OnApplicationFocus;
    }

    /// <returns>The id for stopping it; never 0.</returns>
    public static int Play(string path, bool loop = false) => Instance.Play(new AudioParms(path, AudioType.Sound, loop));
    public static int Play(string path, float delay) => Instance.Play(new AudioParms(path, AudioType.Sound, delay));

    /// <summary>Plays a sound where the object stands on the screen.</summary>
    public static int PlayAt(string path, Node place, float delay = 0) =>
        Instance.Play(new AudioParms(path) { delay = delay, pan = Math.Clamp(place.Position.X / (Stage.CanvasWidth * Stage.WorldPerUnit / 2), -1, 1) * WidestPan });

    public int Play(AudioParms parms)
    {
        var audio = new PlayingAudio(parms);
        Playing[audio.id] = audio;
        audio.request = GameAssetsManager.LoadAsset<Sound>(parms.path, assets => Begin(audio, assets.FirstOrDefault()));
        return audio.id;
    }

    private void Begin(PlayingAudio audio, Sound? sound)
    {
        if (!Playing.ContainsKey(audio.id))
            return;
        if (sound == null)
        {
            Stop(audio.id);
            return;
        }
        audio.Seconds = sound.Seconds;
        bool isMusic = audio.parms.type == AudioType.Music;
        if (isMusic)
        {
            BeginMusic(audio, sound);
            return;
        }
        audio.startTime = GameTime.Now + audio.parms.delay;
        double sinceLast = audio.parms.loop ? double.MaxValue : audio.startTime - LastStart(audio.parms.path);
        if (Math.Abs(sinceLast) < DoubledSeconds)
        {
            Stop(audio.id);
            return;
        }
        bool strays = sinceLast < RepeatSeconds;
        _lastPlayed[audio.parms.path] = audio.startTime;
        float pitch = strays ? 1 + (Random.Shared.NextSingle() * 2 - 1) * RepeatStray : 1, softer = strays ? Random.Shared.NextSingle() * RepeatSoftness : 0;
        audio.source = Audio.Play(sound, _soundVolume * (1 - softer), pitch, audio.parms.loop, audio.parms.delay, audio.parms.pan);
    }

    /// <summary>Game time at which a sound began last.</summary>
    internal double LastStart(string path) => _lastPlayed.GetValueOrDefault(path, double.MinValue);

    /// <summary>Does nothing while the same sound, started in this way, is still to be heard.</summary>
    public void PlayWithoutCover(string audioName)
    {
        if (!_dictAudioId.TryGetValue(audioName, out int id) || !Playing.ContainsKey(id))
            _dictAudioId[audioName] = Play(audioName, false);
    }

    public static void StopAudio(int audioId) => Instance.Stop(audioId);

    public void Stop(int id)
    {
        if (!Playing.Remove(id, out var audio))
            return;
        if (audio.source != 0)
            Audio.Stop(audio.source);
        audio.request?.Unload();
    }

    /// <summary>Lets a sound end softly, after a wait.</summary>
    public void FadeOut(int id, float seconds, float wait = 0)
    {
        if (!Playing.TryGetValue(id, out var audio))
            return;
        if (audio.source == 0)
        {
            Stop(id);
            return;
        }
        Audio.Fade(audio.source, 0, seconds, wait);
        audio.FadedAt = GameTime.Now + wait + seconds;
    }

    public void StopAllSound() => StopWhere(static a => a.parms.type == AudioType.Sound);
    public void StopAll() => StopWhere(static _ => true);

    private void StopWhere(Func<PlayingAudio, bool> choice)
    {
        foreach (var audio in Playing.Values.Where(choice).ToArray())
            Stop(audio.id);
    }

    public void Pause(int id) => SetPaused(id, true);
    public void Resume(int id) => SetPaused(id, false);

    private static void SetPaused(int id, bool isPaused)
    {
        if (Playing.TryGetValue(id, out var audio) && audio.source != 0)
            Audio.Pause(audio.source, isPaused);
    }

    public bool IsPlaying(int id) => Playing.TryGetValue(id, out var audio) && audio.source != 0 && Audio.IsPlaying(audio.source);

    private IEnumerator DropFinished()
    {
        while (true)
        {
            yield return Yielders.GetWaitForSeconds(1);
            if (Playing.Count > 0)
                StopWhere(static a => a.IsOver);
        }
    }

    /// <summary>Loads sounds that must not come late. Only the first call counts.</summary>
    public void PreloadAudio(List<string> audioPaths) => _preloadRequest ??= GameAssetsManager.LoadAsset<Sound>(audioPaths,
        static assets => Debug.Log("Audio preload completed. Loaded count: " + assets.Count(static a => a != null)));

    public void OnRestartGame()
    {
        StopAll();
        _preloadRequest?.Unload();
        _preloadRequest = null;
    }
}
