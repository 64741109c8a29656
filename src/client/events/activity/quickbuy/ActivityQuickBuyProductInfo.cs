namespace Snoutkin.Client;

/// <summary>Something that an event sells in its own small shop, so many times and no more.</summary>
public class ActivityQuickBuyProductInfo(string pid, int hasBuyTimes, int maxBuyTimes)
{
    public string Pid { get; } = pid;
    public int HasBuyTimes { get; private set; } = hasBuyTimes;
    public int MaxBuyTimes { get; } = maxBuyTimes;
    public string ReportModule { get; protected init; } = "";
    public int LeftTimes => MaxBuyTimes - HasBuyTimes;

    /// <summary>Counts until the server tells its own number.</summary>
    public void OnBuySuccess() => HasBuyTimes++;
}
