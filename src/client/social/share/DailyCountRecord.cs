/*
 * Keeps named counters for one local day and stores them in UserPrefs as one text, such as
 * "yyyyMMdd:a_2|b_1". InitRecord must come first, as it sets the key under which RefreshRecord
 * saves. Counts of another day are not loaded, and GetRecordCount drops them when the day turns.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Counts by name what happens on one day, and remembers it over a restart.</summary>
public sealed class DailyCountRecord
{
    private readonly Dictionary<string, int> _countDict = [];
    private string _prefsKey = "", _recordDate = "";

    private static string Today => Clock.LocalNow.ToString("yyyyMMdd", CultureInfo.InvariantCulture);

    public void InitRecord(string prefsKey)
    {
        _prefsKey = prefsKey;
        string[] parts = UserPrefs.GetString(prefsKey).Split(':');
        if (parts.Length < 2 || parts[0] != Today)
            return;
        _recordDate = parts[0];
        foreach (string[] entry in parts[1].Split('|').Select(static entry => entry.Split('_')))
            if (entry.Length > 1 && int.TryParse(entry[1], NumberStyles.Integer, CultureInfo.InvariantCulture, out int count))
                _countDict[entry[0]] = count;
    }

    public int GetRecordCount(string key)
    {
        if (_recordDate == Today)
            return _countDict.GetValueOrDefault(key);
        // The new day begins in memory only; the stored text changes at the next RefreshRecord.
        _recordDate = Today;
        _countDict.Clear();
        return 0;
    }

    public void RefreshRecord(string key, int increment)
    {
        // GetRecordCount runs before the entry is stored, so it clears old counts and sets the
        // date saved below.
        _countDict[key] = increment + GetRecordCount(key);
        string entries = string.Join('|', _countDict.Select(static entry => StringUtils.Format("{0}_{1}", entry.Key, entry.Value)));
        UserPrefs.SetString(_prefsKey, StringUtils.Format("{0}:{1}", _recordDate, entries));
    }
}
