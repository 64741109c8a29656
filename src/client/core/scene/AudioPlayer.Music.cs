namespace Snoutkin.Client;

// One piece at a time. Places such as the night raid bring their own; behind them the game's piece plays on unheard.
public sealed partial class AudioPlayer
{
    private const float FadeSeconds = .9f;

    /// <summary>A place belongs to the game's piece behind which it was entered, and is not heard over another.</summary>
    private readonly List<(object Place, string Path, string Home)> _places = [];

    /// <summary>Where the pieces of places go on at the next visit, in seconds.</summary>
    private readonly Dictionary<string, float> _nextSections = [];
    private string _homeMusic = "";
    private int _homeId, _placeId;

    /// <summary>The path of the piece in front.</summary>
    public string MusicHeard => Playing.TryGetValue(_placeId, out var place) ? place.parms.path : Playing.TryGetValue(_homeId, out var home) ? home.parms.path : "";

    public int PlayMusic(string path, bool loop = true)
    {
        if (_homeMusic == path && Playing.ContainsKey(_homeId))
            return _homeId;
        Leave(_homeId);
        _homeMusic = path;
        _homeId = Play(new AudioParms(path, AudioType.Music, loop));
        PlayLastPlace();
        return _homeId;
    }

    public void StopMusic()
    {
        _homeMusic = "";
        StopWhere(static a => a.parms.type == AudioType.Music);
    }

    /// <summary>Plays a place's own piece until the place is left; of several the last one entered is heard.</summary>
    public void EnterPlace(object place, string path)
    {
        _places.Add((place, path, _homeMusic));
        PlayLastPlace();
    }

    public void LeavePlace(object place)
    {
        _places.RemoveAll(p => p.Place == place);
        PlayLastPlace();
    }

    private void PlayLastPlace()
    {
        string wanted = _places.LastOrDefault(p => p.Home == _homeMusic).Path ?? "";
        if (Playing.TryGetValue(_placeId, out var now) && now.parms.path == wanted)
            return;
        if (now != null && Audio.IsPlaying(now.source))
            _nextSections[now.parms.path] = Audio.NextSection(now.source);
        Leave(_placeId);
        _placeId = wanted.Length > 0 ? Play(new AudioParms(wanted, AudioType.Music, true)) : 0;
        if (_placeId == 0 && Playing.TryGetValue(_homeId, out var home))
            Audio.Fade(home.source, 1, FadeSeconds, Audio.SecondsToBeat(home.source));
    }

    /// <summary>Lets a piece go on to its next beat and fade from there.</summary>
    private void Leave(int id)
    {
        if (Playing.TryGetValue(id, out var audio))
            FadeOut(id, FadeSeconds, audio.source == 0 ? 0 : Audio.SecondsToBeat(audio.source));
    }

    private void BeginMusic(PlayingAudio audio, Sound sound)
    {
        float wait = WaitForBeat(audio), from = audio.id == _placeId ? _nextSections.GetValueOrDefault(audio.parms.path) : 0;
        audio.startTime = GameTime.Now + wait;
        audio.source = Audio.Play(sound, _musicVolume, 1, audio.parms.loop, wait, isMusic: true, from: from);
        if (audio.id == _homeId && Playing.ContainsKey(_placeId))
            Audio.Fade(audio.source, 0, FadeSeconds);
    }

    /// <summary>A new piece begins on a beat of the one that is heard.</summary>
    private float WaitForBeat(PlayingAudio next)
    {
        // Behind a place's piece the game's own goes on unheard, with other beats.
        var heard = Playing.Values.Where(a => a != next && a.parms.type == AudioType.Music && a.source != 0).MaxBy(static a => a.id);
        float wait = heard == null ? 0 : Audio.SecondsToBeat(heard.source);
        if (next.id == _placeId && Playing.TryGetValue(_homeId, out var home))
            Audio.Fade(home.source, 0, FadeSeconds, wait);
        return wait;
    }
}
