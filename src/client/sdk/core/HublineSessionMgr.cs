/*
 * Runs the client's session with the log server. StartWorker is the path through it: wait for the
 * configuration, log in with retries, then pull until the token is cancelled. Both kinds of
 * message go through a HublineRequest, whose callbacks here build the request and judge the reply,
 * and the plug-ins get a look at each of them. A good login stores the access token that later
 * pulls carry in their address.
 */
namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>Tells the log server that this client runs, and asks it from time to time whether it wants something.</summary>
public sealed class HublineSessionMgr
{
    /// <summary>
    /// Seconds.
    /// </summary>
    private const int FirstPause = 10, LongestPause = 120;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<HublineSessionMgr>();

    private readonly HublineContext ctx;
    private readonly HublineRequest<LogSrvLoginReq, LogSrvLoginRsp> loginRequest;
    private readonly HublineRequest<LogSrvPullReq, LogSrvPullRsp> pullRequest;
    /// <summary>
    /// Written by the worker and read from other threads, hence volatile, as is the flag below.
    /// </summary>
    private volatile string _accessToken = "";
    private volatile bool _isLoggedIn;

    public HublineSessionMgr(HublineContext ctx)
    {
        this.ctx = ctx;
        loginRequest = new HublineRequest<LogSrvLoginReq, LogSrvLoginRsp>("HublineLogin", "login", cacheSuccessResult: true)
            .RequestParam(MakeLogin).ResponseParser(LogSrvLoginRsp.Parser).OnResponse(TakeLogin);
        // The lambda reads the token at the time of sending, so a pull carries the one the login
        // brought, not the empty one of this moment.
        pullRequest = new HublineRequest<LogSrvPullReq, LogSrvPullRsp>("HublinePull", "pull", cacheSuccessResult: false)
            .RequestParam(MakePull).ResponseParser(LogSrvPullRsp.Parser).OnResponse(TakePull).QueryString(() => "AccessToken=" + accessToken);
    }

    /// <summary>Empty before the login; never logged.</summary>
    public string accessToken => _accessToken;
    public bool isLoggedIn => _isLoggedIn;

    private async Task<LogSrvLoginReq> MakeLogin(CancellationToken token)
    {
        // Set-up also ends when no configuration was found. This exception then passes through the
        // retry loop, which doesn't catch it, and ends the worker.
        var config = ctx.config ?? throw new InvalidOperationException("no log server is set");
        var request = new LogSrvLoginReq
        {
            AppID = config.appId,
            AppSecret = config.appSecret,
            DeviceID = await TKDeviceInfo.DeviceID.WaitAsync(token),
            DeviceInfo = TKDeviceInfo.GetDeviceInfo(),
            AppInfo = TKDeviceInfo.GetAppInfo(),
        };
        // Awaited before the request is returned, so what plug-ins put into it is sent along.
        await ctx.pluginMgr.ForEachPluginDoAsync(plugin => plugin.OnHublineLoginParam(request));
        return request;
    }

    private async Task<bool> TakeLogin(LogSrvLoginRsp reply)
    {
        // Without its settings a reply is worth nothing, and the next attempt may bring them.
        bool isGood = false;
        if (reply is { Head.Code: 0, Cfg: { } settings })
        {
            isGood = true;
            // The setter ignores values of 0 or less: a reply with 0 leaves the interval at, say,
            // 300000 ms.
            HublineCoreConfig.pullInterval = settings.PullInterval;
            TKTimeUtils.UpdateServerTime(reply.SvrTimeStamp);
            // Stored before the flag, so whoever sees isLoggedIn as true also finds the token.
            _accessToken = reply.AccessToken;
            _isLoggedIn = true;
        }
        // Plug-ins hear of a refused login too, and must look at the reply themselves.
        await ctx.pluginMgr.ForEachPluginDoAsync(plugin => plugin.OnHublineLoginRsp(reply));
        return isGood;
    }

    private async Task<LogSrvPullReq> MakePull(CancellationToken token)
    {
        var request = new LogSrvPullReq();
        await ctx.pluginMgr.ForEachPluginDoAsync(plugin => plugin.OnHublinePullParam(request));
        return request;
    }

    private async Task<bool> TakePull(LogSrvPullRsp reply)
    {
        await ctx.pluginMgr.ForEachPluginDoAsync(plugin => plugin.OnHublinePullRsp(reply));
        return true;
    }

    public async Task StartWorker(CancellationToken token)
    {
        try
        {
            // The first frame reads the configuration, and the next ones belong to the game alone.
            await ctx.IsSetUp.WaitAsync(token);
            await Awaiters.Seconds(1, token);
            await WaitForHublineLoggedInTillDeath(token);
            await Awaiters.Seconds(10, token);
            await PullLoop(token);
        }
        catch (OperationCanceledException)
        {
            s_logger.Info("worker stopped");
        }
    }

    /// <summary>Tries once.</summary>
    public async Task<bool> WaitForHublineLoggedIn(CancellationToken token) => isLoggedIn || (await loginRequest.GetResultAsync(token)).Success;

    /// <summary>Tries until it succeeds, with longer and longer pauses.</summary>
    public async Task WaitForHublineLoggedInTillDeath(CancellationToken token)
    {
        // Failed attempts are followed by pauses of 10, 20, 30 seconds and so on; from the twelfth
        // on it stays at 120.
        for (int pause = FirstPause; !isLoggedIn; pause = Math.Min(pause + FirstPause, LongestPause))
        {
            token.ThrowIfCancellationRequested();
            if (await WaitForHublineLoggedIn(token))
                return;
            await Awaiters.Seconds(pause, token);
        }
    }

    private async Task PullLoop(CancellationToken token)
    {
        while (true)
        {
            token.ThrowIfCancellationRequested();
            // The result is not looked at: a pull without a usable reply is simply followed by the
            // next one after the usual pause.
            await pullRequest.GetResultAsync(token);
            // Read anew in each round, so a changed interval counts from the next pause.
            await Awaiters.Milliseconds(HublineCoreConfig.pullInterval, token);
        }
    }
}
