namespace Snoutkin.Client;

/// <summary>Counts how single requests go.</summary>
public sealed class NetStat4ShortConn
{
    public void ReportAPICallSuccess(string url, long fileSize, int costTime) { }
}
