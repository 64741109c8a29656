namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>Counts how the game's connections and calls go, for the log server.</summary>
public sealed class NetStatPlugin : TKPlugin
{
    public const string VERSION_NAME = "0.0.4";
    public const int VERSION_CODE = 4;

    private static readonly Dictionary<string, long> EventBeginTimes = [];

    private readonly CancellationTokenSource _end = new();

    /// <summary>The player in the game; nothing while nobody is logged in.</summary>
    public static string? PlayerID { get; private set; }

    public static NetStat4LongConn GetLongConnectionStat() => TKSingleton.GetInstance<NetStat4LongConn>();
    public static NetStat4ShortConn GetShortConnectionStat() => TKSingleton.GetInstance<NetStat4ShortConn>();

    public override void Initialize()
    {
        DeviceInfoCollector.Locale = Host.Current.Language;
        TKNetworkWatcher.Instance.StartWatch(ctx);
        ScheduleUpdate();
    }

    public override void Destroy()
    {
        _end.Cancel();
        PlayerID = null;
        TKNetworkWatcher.Instance.StopWatch(ctx);
        NetStatWorker.DestroyInstance();
        RealtimeReporter.Stop();
        UnscheduleUpdate();
    }

    public override void OnUpdate()
    {
        if (!NetStatConfig.IsStatEnabled)
            return;
        GetLongConnectionStat().CheckInterval();
        GetShortConnectionStat().CheckInterval();
    }

    public override void OnApplicationFocus(bool focusState)
    {
        GetLongConnectionStat().ResetInterval();
        GetShortConnectionStat().ResetInterval();
    }

    public override void OnApplicationPause(bool pauseStatus)
    {
        GetLongConnectionStat().ForceFlushAll();
        GetShortConnectionStat().ForceFlushAll();
    }

    public override Task OnHublineLoginParam(LogSrvLoginReq req)
    {
        req.RuntimeInfo = DeviceInfoCollector.GetRuntimeInfo();
        req.TaskID = DetectTaskRunner.GetMaxCompletedTaskID();
        return Task.CompletedTask;
    }

    public override Task OnHublineLoginRsp(LogSrvLoginRsp rsp)
    {
        if (rsp is { Head.Code: 0, Cfg: not null })
        {
            NetStatSessionMgr.Instance.uploadedMaxSeq = rsp.UploadSeq;
            NetStatConfig.Take(rsp);
            DetectTaskRunner.Instance.AddDetectTasks(rsp.NetworkDetectTaskList);
            NetStatWorker.Instance.Start(ctx);
        }
        return Task.CompletedTask;
    }

    public override Task OnHublinePullParam(LogSrvPullReq req)
    {
        req.TaskID = DetectTaskRunner.GetMaxCompletedTaskID();
        return Task.CompletedTask;
    }

    public override async Task OnHublinePullRsp(LogSrvPullRsp rsp)
    {
        if (rsp is not { Head.Code: 0, NetworkDetectTaskList.Count: > 0 })
            return;
        DetectTaskRunner.Instance.AddDetectTasks(rsp.NetworkDetectTaskList);
        await DetectTaskRunner.Instance.RunTasks(_end.Token);
    }

    public override void OnGamePlayerLogin(string uid, Dictionary<string, string>? extraParams)
    {
        if (!NetStatConfig.IsStatEnabled || PlayerID == uid)
            return;
        PlayerID = uid;
        MsgQueue.Instance.AddRuntimeInfo(DeviceInfoCollector.GetRuntimeInfo());
    }

    public override void OnGamePlayerLogout() => PlayerID = null;

    /// <summary>Measures how long a step of the login takes.</summary>
    public static void LogEventBegin(string evtName) => EventBeginTimes[evtName] = TKTimeUtils.GetUptime();

    public static void LogEventEnd(string evtName)
    {
        if (EventBeginTimes.Remove(evtName, out long begin))
            LogEvent(evtName, TKTimeUtils.GetUptime() - begin);
    }

    public static void LogEvent(string evtName, long value) =>
        MsgQueue.Instance.AddAppEvent(new AppEvent { EventType = AppEventType.Metric, EventName = evtName, IntVal = value });
}
