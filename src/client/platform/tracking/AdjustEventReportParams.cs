namespace Snoutkin.Client;

/// <summary>What an attribution service calls this device.</summary>
public sealed class AdjustEventReportParams
{
    public string googleAdid { get; set; } = "";
    public string idfa { get; set; } = "";
    public string AdjustId { get; set; } = "";
    public string trackerName { get; set; } = "";
}
