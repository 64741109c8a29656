using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One offer a day opens by itself, and not the same as on the last days. The others wait behind their doors.</summary>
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
        UserPrefs.SetString(PrefsKeys.OpeningOffers, string.Join('|', seen.Skip(1).Where(static name => name.Length > 0).TakeLast(Others - 1).Prepend(today).Append(activity)));
        return true;
    }
}
