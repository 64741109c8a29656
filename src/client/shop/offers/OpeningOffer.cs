using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One offer a day opens by itself, and not the same as on the last days. The others wait behind their doors, on a player's first day all of them.</summary>
internal static class OpeningOffer
{
    /// <summary>An offer comes again after so many others.</summary>
    private const int Others = 3;

    /// <returns>Whether this offer is the one.</returns>
    public static bool Take(string activity)
    {
        string today = Clock.LocalNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        string[] seen = UserPrefs.GetString(PrefsKeys.OpeningOffers).Split('|');
        if (seen[0] == today || seen.Skip(1).Contains(activity))
            return false;
        bool isFirstDay = seen[0].Length == 0;
        UserPrefs.SetString(PrefsKeys.OpeningOffers, isFirstDay ? today : string.Join('|', seen.Skip(1).TakeLast(Others - 1).Prepend(today).Append(activity)));
        return !isFirstDay;
    }
}
