namespace Snoutkin.Client;

// One piece at a time. Places such as the night raid bring their own; behind them the game's piece plays on unheard.
public sealed partial class AudioPlayer
{
    private const float FadeSeconds = .9f;

    private readonly List<(object Place, string Path)> _places = [];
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
        return _homeId = Play(new AudioParms(path, AudioType.Music, loop));
    }

    public void StopMusic()
    {
        _homeMusic = "";
        StopWhere(static a => a.parms.type == AudioType.Music);
    }

    /// <summary>Plays a place's own piece until the place is left; of several the last one entered is heard.</summary>
    public void EnterPlace(object place, string path)
    {
        _places.Add((place, path));
        PlayLastPlace();
    }

    public void LeavePlace(object place)
    {
        _places.RemoveAll(p => p.Place == place);
        PlayLastPlace();
    }

    private void PlayLastPlace()
    {
        string wanted = _places.LastOrDefault().Path ?? "";
        if (Playing.TryGetValue(_placeId, out var now) && now.parms.path == wanted)
            return;
        Leave(_placeId);
        _placeId = wanted.Length > 0 ? Play(new AudioParms(wanted, AudioType.Music, true)) : 0;
        if (_placeId == 0 && Playing.TryGetValue(_homeId, out var home))
            Audio.Fade(home.source, 1, FadeSeconds, Audio.SecondsToBeat(home.source));
    }

    /// <summary>Lets a piece go on to its next beat and fade from there.</summary>
    private void Leave(int id)
    {
        if (!Playing.TryGetValue(id, out var audio))
            return;
        if (audio.source == 0)
        {
            Stop(id);
            return;
        }
        float wait = Audio.SecondsToBeat(audio.source);
        Audio.Fade(audio.source, 0, FadeSeconds, wait);
        audio.FadedAt = GameTime.Now + wait + FadeSeconds;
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
