namespace Snoutkin.Client;

/// <summary>Something that an event sells in its own small shop, so many times and no more.</summary>
public class ActivityQuickBuyProductInfo(string pid, int hasBuyTimes, int maxBuyTimes)
{
    public string Pid { get; } = pid;
    public int HasBuyTimes { get; } = hasBuyTimes;
    public int MaxBuyTimes { get; } = maxBuyTimes;
    public string ReportModule { get; protected init; } = "";
    public int LeftTimes => MaxBuyTimes - HasBuyTimes;
}
