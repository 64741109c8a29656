using System.Collections;

namespace Snoutkin.Client;

/// <summary>Plays all sounds and music by their asset paths. It lives for the whole run.</summary>
public sealed partial class AudioPlayer : Component
{
    private static readonly Dictionary<int, PlayingAudio> Playing = [];
    private static AudioPlayer? s_instance;

    private readonly Dictionary<string, int> _dictAudioId = [];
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
        audio.startTime = GameTime.Now + audio.parms.delay;
        audio.source = Audio.Play(sound, VolumeOf(audio.parms.type), loop: audio.parms.loop, delay: audio.parms.delay, isMusic: audio.parms.type == AudioType.Music);
    }

    public int PlayMusic(string path, bool loop = true)
    {
        StopMusic();
        return Play(new AudioParms(path, AudioType.Music, loop));
    }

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

    public void StopMusic()
    {
        if (Playing.Values.FirstOrDefault(static a => a.parms.type == AudioType.Music) is { } music)
            Stop(music.id);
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
