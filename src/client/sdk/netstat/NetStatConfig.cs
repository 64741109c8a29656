namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>What the log server wants counted, and how. Nothing is, before it has said so.</summary>
public static class NetStatConfig
{
    private const long UsualFileSize = 3000, UsualInterval = 60_000, UsualPeriod = 7_200_000;

    public static volatile bool IsStatEnabled;

    /// <summary>Bytes.</summary>
    public static long SingleFileSizeLimit { get; private set; } = UsualFileSize;

    // Milliseconds.
    public static long StatInterval { get; private set; } = UsualInterval;
    public static long UploadPeriodLimit { get; private set; } = UsualPeriod;

    /// <summary>Where records go at once; without it they go into files.</summary>
    public static EventReportConfig? ReportCfg { get; private set; }

    /// <summary>Which calls are counted together.</summary>
    public static IReadOnlyList<GameReqFixConfig> ReqFixCfg { get; private set; } = [];

    public static void Take(LogSrvLoginRsp reply)
    {
        // A limit of 0 would stop everything: such a server means the usual one.
        SingleFileSizeLimit = reply.Cfg.FileSizeLimit is > 0 and var size ? size : UsualFileSize;
        StatInterval = reply.Cfg.StatisticsInterval is > 0 and var interval ? interval : UsualInterval;
        UploadPeriodLimit = reply.Cfg.UploadPeriodLimit is > 0 and var period ? period : UsualPeriod;
        ReportCfg = reply.ReportCfg;
        ReqFixCfg = [.. reply.ReqFixCfg];
        IsStatEnabled = reply.Cfg.StatisticsEnable;
    }

    internal static void Reset()
    {
        IsStatEnabled = false;
        (SingleFileSizeLimit, StatInterval, UploadPeriodLimit, ReportCfg, ReqFixCfg) = (UsualFileSize, UsualInterval, UsualPeriod, null, []);
    }
}
