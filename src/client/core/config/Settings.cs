/*
 * Keeps sound, music and vibration settings in DevicePrefs and passes changes of volume to
 * AudioPlayer. Each value is read from the store on first use and then served from a static field.
 * Volume and mute switch are stored apart, so muting does not lose the volume. Setters that change
 * nothing neither save nor call the player.
 */
namespace Snoutkin.Client;

/// <summary>Volumes and vibration of this device.</summary>
public static class Settings
{
    private const float defaultSound = 0.8f;
    private const float defaultMusic = 0.8f;

    /// <summary>
    /// Null means not yet read from the store.
    /// </summary>
    private static float? s_sound, s_music;
    private static bool? s_soundOff, s_musicOff, s_vibrate;

    /// <summary>0 to 1; reads 0 while muted.</summary>
    public static float sound
    {
        // Muting leaves the volume untouched: at 0.8 this reads 0 while muted and 0.8 again
        // afterwards.
        get => soundOff ? 0 : s_sound ??= DevicePrefs.GetFloat(nameof(sound), defaultSound);
        set
        {
            // Compares with the kept volume, not with the property, which would read 0 while
            // muted.
            if (SetVolume(nameof(sound), value, s_sound ??= DevicePrefs.GetFloat(nameof(sound), defaultSound)) is not { } changed)
                return;
            s_sound = changed;
            // Sends the property instead of the new value, so a change made while muted stays
            // silent.
            AudioPlayer.Instance.SetSoundVolume(sound);
        }
    }

    public static float music
    {
        get => musicOff ? 0 : s_music ??= DevicePrefs.GetFloat(nameof(music), defaultMusic);
        set
        {
            if (SetVolume(nameof(music), value, s_music ??= DevicePrefs.GetFloat(nameof(music), defaultMusic)) is not { } changed)
                return;
            s_music = changed;
            AudioPlayer.Instance.SetMusicVolume(music);
        }
    }

    public static bool soundOff
    {
        get => s_soundOff ??= DevicePrefs.GetInt(nameof(soundOff)) == 1;
        set
        {
            if (!SetSwitch(nameof(soundOff), value, soundOff))
                return;
            s_soundOff = value;
            // Reads sound after the switch is updated: 0 when muting, the kept volume when
            // unmuting.
            AudioPlayer.Instance.SetSoundVolume(sound);
        }
    }

    public static bool musicOff
    {
        get => s_musicOff ??= DevicePrefs.GetInt(nameof(musicOff)) == 1;
        set
        {
            if (!SetSwitch(nameof(musicOff), value, musicOff))
                return;
            s_musicOff = value;
            AudioPlayer.Instance.SetMusicVolume(music);
        }
    }

    public static bool vibrate
    {
        // On until the player turns it off, as the default is 1.
        get => s_vibrate ??= DevicePrefs.GetInt(nameof(vibrate), 1) == 1;
        set
        {
            if (SetSwitch(nameof(vibrate), value, vibrate))
                s_vibrate = value;
        }
    }

    /// <summary>Silence is the switch's business: a volume of 0 is not stored.</summary>
    private static float? SetVolume(string key, float value, float current)
    {
        // 1.7 is stored as 1; -0.5 becomes 0 and is therefore ignored.
        value = Math.Clamp(value, 0, 1);
        if (value == 0 || value == current)
            return null;
        DevicePrefs.SetFloat(key, value);
        DevicePrefs.Save();
        return value;
    }

    private static bool SetSwitch(string key, bool value, bool current)
    {
        if (value == current)
            return false;
        DevicePrefs.SetInt(key, value ? 1 : 0);
        DevicePrefs.Save();
        return true;
    }

    /// <summary>A new process, as tests see it.</summary>
    internal static void Forget() => (s_sound, s_music, s_soundOff, s_musicOff, s_vibrate) = (null, null, null, null, null);
}
