namespace Snoutkin.Client;

// What is heard of the disc: a rattle while it is fast, then every peg by itself, and how it comes to rest.
public sealed partial class WheelRollAniamt
{
    /// <summary>Degrees a frame; the pegs of a faster disc are the rattle.</summary>
    private const float FastestPeg = 12;

    private const float RattleFade = 0.08f;

    private int _audioId, _stopAudioId;

    private void PlayStopSound(string sound)
    {
        if (_audioId > 0)
            AudioPlayer.StopAudio(_audioId);
        _audioId = 0;
        _stopAudioId = AudioPlayer.Play(sound);
    }

    /// <summary>A peg stands on each border between two slots.</summary>
    private void PlayPeg(float angleBefore)
    {
        bool isSlow = MathF.Abs(_lastDiscAngleZ - angleBefore) < FastestPeg;
        if (isSlow && MathF.Floor(_lastDiscAngleZ / _divAngle) != MathF.Floor(angleBefore / _divAngle))
            AudioPlayer.Play(AudioNames.WheelPeg);
    }

    private void PlayRest()
    {
        AudioPlayer.Instance.FadeOut(_stopAudioId, RattleFade);
        AudioPlayer.Play(AudioNames.WheelRest);
    }
}
