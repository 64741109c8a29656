/*
 * Keeps a volume and an on/off switch for music and for sounds, and stores the switches in
 * DevicePrefs. Awake calls ReadSwitches, after which Begin and BeginMusic take the volume of a new
 * voice from these fields. A later change goes through SetMusicVolume or SetSoundVolume, where
 * Tune passes it on to voices that already exist.
 */
namespace Snoutkin.Client;

// The two channels and their switches.
public sealed partial class AudioPlayer
{
    private float _soundVolume = 1, _musicVolume = 1;
    private bool _isMusicOn = true, _isSoundOn = true;

    public bool IsMusicOn => _isMusicOn;
    public bool IsSoundOn => _isSoundOn;

    /// <summary>
    /// A switch that was not stored yet reads as 1, so it is on. The fields are set without Tune
    /// because Awake has just emptied Playing.
    /// </summary>
    private void ReadSwitches()
    {
        _isMusicOn = DevicePrefs.GetInt(PrefsKeys.SettingMusicSwitchValue, 1) == 1;
        _isSoundOn = DevicePrefs.GetInt(PrefsKeys.SettingSoundSwitchValue, 1) == 1;
        (_musicVolume, _soundVolume) = (_isMusicOn ? 1 : 0, _isSoundOn ? 1 : 0);
    }

    private float VolumeOf(AudioType type) => type == AudioType.Music ? _musicVolume : _soundVolume;

    public void SetMusicSwitchValue(bool isOn)
    {
        _isMusicOn = isOn;
        DevicePrefs.SetInt(PrefsKeys.SettingMusicSwitchValue, isOn ? 1 : 0);
        SetMusicVolume(isOn ? 1 : 0);
    }

    public void SetSoundSwitchValue(bool isOn)
    {
        _isSoundOn = isOn;
        DevicePrefs.SetInt(PrefsKeys.SettingSoundSwitchValue, isOn ? 1 : 0);
        SetSoundVolume(isOn ? 1 : 0);
    }

    public void SetMusicVolume(float volume)
    {
        _musicVolume = volume;
        Tune(AudioType.Music);
    }

    public void SetSoundVolume(float volume)
    {
        _soundVolume = volume;
        Tune(AudioType.Sound);
    }

    private void Tune(AudioType type)
    {
        // An entry with source 0 is still loading and has no voice to tune; it takes the volume
        // when it begins.
        foreach (var audio in Playing.Values)
            if (audio.parms.type == type && audio.source != 0)
                Audio.SetVolume(audio.source, VolumeOf(type));
    }

    /// <summary>Music plays only for a player who is there.</summary>
    private void OnApplicationFocus(bool focused)
    {
        // Changes the volume but not _isMusicOn or the stored switch, so the player's choice is
        // still known when focus returns.
        if (!focused)
            SetMusicVolume(0);
        else if (_isMusicOn)
            SetMusicVolume(1);
    }
}
