/*
 * Ties the log manager to the plugin's life cycle: Initialize creates it and begins to receive,
 * OnStartUp starts its loops, a pause asks for a flush and Destroy ends it. The pull request tells
 * the server who is playing, and the answer sets the hours to send. Initialize must run before
 * OnStartUp, which relies on the manager being there.
 */
namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>Keeps a copy of the log for support, and sends the hours that the log server asks for.</summary>
public sealed class TKLoggerPlugin : TKPlugin
{
    public TKLogManager? logManager { get; private set; }

    public override void Initialize()
    {
        logManager = new TKLogManager(ctx);
        logManager.StartReceiving();
    }

    public override void OnStartUp() => logManager!.StartWorker();

    public override void OnApplicationPause(bool pauseStatus)
    {
        if (pauseStatus)
            logManager?.FlushToFile();
    }

    public override void Destroy() => logManager?.Destroy();

    public override Task OnHublinePullParam(LogSrvPullReq req)
    {
        (req.UID, req.Platform) = (logManager?.gamePlayerUID ?? "", logManager?.gamePlatform ?? "");
        return Task.CompletedTask;
    }

    public override Task OnHublinePullRsp(LogSrvPullRsp rsp)
    {
        // A missing or disabled configuration becomes an empty one with times of 0, which clears
        // the window of an earlier answer and asks for no upload.
        var wanted = rsp.ClientLogCfg is { Enabled: true } window ? window : new LogSrvClientLogReportConfig();
        logManager?.SetUploadWindow(wanted.LogTimeStart, wanted.LogTimeEnd);
        return Task.CompletedTask;
    }

    public override void OnGamePlayerLogin(string uid, Dictionary<string, string>? extraParams) =>
        logManager?.OnGamePlayerLogin(uid, extraParams?.GetValueOrDefault("Platform") ?? "", extraParams?.GetValueOrDefault("Environment") ?? "");

    public override void OnGamePlayerLogout() => logManager?.OnGamePlayerLogout();
}
