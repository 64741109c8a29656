/*
 * Gives each player separate entries in the one DevicePrefs store by adding the uid to the key.
 * The uid is read anew on each call, so after a change of player the same key leads to the new
 * player's value.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The settings of the player who is logged in now.</summary>
public static class UserPrefs
{
    /// <summary>
    /// Nothing separates key and uid: "A1" with uid 2 and "A" with uid 12 both give "A12". Keys
    /// should therefore not end in a digit.
    /// </summary>
    public static string GetKey(string key) => key + Global.UserData.Uid.ToString(CultureInfo.InvariantCulture);

    public static string GetString(string key, string defaultValue = "") => DevicePrefs.GetString(GetKey(key), defaultValue);
    public static int GetInt(string key, int defaultValue = 0) => DevicePrefs.GetInt(GetKey(key), defaultValue);
    public static float GetFloat(string key, float defaultValue = 0) => DevicePrefs.GetFloat(GetKey(key), defaultValue);

    public static void SetString(string key, string value) => DevicePrefs.SetString(GetKey(key), value);
    public static void SetInt(string key, int value) => DevicePrefs.SetInt(GetKey(key), value);
    public static void SetFloat(string key, float value) => DevicePrefs.SetFloat(GetKey(key), value);

    public static bool HasKey(string key) => DevicePrefs.HasKey(GetKey(key));
    public static void DeleteKey(string key) => DevicePrefs.DeleteKey(GetKey(key));

    public static void Save() => DevicePrefs.Save();

    /// <summary>Empties the whole store, the device's own settings and those of all players.</summary>
    public static void DeleteAll() => DevicePrefs.DeleteAll();
}
