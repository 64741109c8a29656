/*
 * Starts the named sound when the component is enabled during play, and uses the id it kept to
 * stop that sound when the component is disabled.
 */
namespace Snoutkin.Client;

/// <summary>Plays a sound while its object is shown.</summary>
public sealed class PlayAudioOnAwake : Component
{
    private const int NoAudio = -1;

    public string audioName = "";
    public bool loop;

    private int _audioId = NoAudio;

    protected override void OnEnable()
    {
        if (audioName.Length > 0 && Global.GameStatus == GameStatus.Playing)
            _audioId = AudioPlayer.Play(audioName, loop);
    }

    protected override void OnDisable()
    {
        if (_audioId != NoAudio)
            AudioPlayer.StopAudio(_audioId);
    }
}
