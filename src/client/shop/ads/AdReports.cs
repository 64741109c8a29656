using System.Globalization;

namespace Snoutkin.Client;

/// <summary>What a report about a film says.</summary>
public static class AdReportType
{
    public const string POP_AD = "1";
    public const string AD_INCOMPLETE = "2";
    public const string AD_COMPLETE = "3";
    public const string AD_ON_THE_WAY = "4";
    public const string AD_FILE_ERROR = "5";
    public const string AD_CLICK_WATCH = "6";
}

/// <summary>What the present film earns, as its network says.</summary>
public sealed class ADRevenueData
{
    public string AdGroupName { get; private set; } = "";
    public float PublisherRevenue { get; private set; }
    public string Currency { get; private set; } = "";

    public void SetData(string group, float revenue, string currency) => (AdGroupName, PublisherRevenue, Currency) = (group, revenue, currency);
    public void Reset() => SetData("", 0, "");

    /// <summary>The values of a report, in its table's order.</summary>
    internal string[] Values(string sceneName, string status) =>
        [sceneName, status, AdGroupName, PublisherRevenue.ToString(CultureInfo.InvariantCulture), Currency];
}
