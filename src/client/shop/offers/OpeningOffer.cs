using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One offer opens by itself when the game starts, and each of them once a day. The others wait behind their doors.</summary>
internal static class OpeningOffer
{
    private static object? s_session;

    /// <returns>Whether this offer is the one.</returns>
    public static bool Take(string activity)
    {
        string today = Clock.LocalNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture), seen = UserPrefs.GetString(PrefsKeys.OpeningOffers);
        if (!seen.StartsWith(today, StringComparison.Ordinal))
            seen = today;
        // Every login has managers of its own.
        if (ReferenceEquals(s_session, PurchaseMgr.Instance) || seen.Split('|').Contains(activity))
            return false;
        s_session = PurchaseMgr.Instance;
        UserPrefs.SetString(PrefsKeys.OpeningOffers, seen + "|" + activity);
        return true;
    }
}
