namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>A part of the kit that is told of everything and does what it likes with it.</summary>
public abstract class TKPlugin : IOnUpdateObserver
{
    protected readonly ITKLogger _logger;

    protected TKPlugin() => _logger = TKLogger.GetLogger(GetType().Name);

    public HublineContext ctx { get; internal set; } = null!;

    public virtual void Initialize() { }
    public virtual void Destroy() { }
    public virtual void OnStartUp() { }

    /// <summary>Every frame, after <see cref="ScheduleUpdate"/>.</summary>
    public virtual void OnUpdate() { }
    public virtual void OnApplicationFocus(bool focusState) { }
    public virtual void OnApplicationPause(bool pauseStatus) { }

    // The session waits for these four, on another thread.
    public virtual Task OnHublineLoginParam(LogSrvLoginReq req) => Task.CompletedTask;
    public virtual Task OnHublineLoginRsp(LogSrvLoginRsp rsp) => Task.CompletedTask;
    public virtual Task OnHublinePullParam(LogSrvPullReq req) => Task.CompletedTask;
    public virtual Task OnHublinePullRsp(LogSrvPullRsp rsp) => Task.CompletedTask;

    public virtual void OnGamePlayerLogin(string uid, Dictionary<string, string>? extraParams) { }
    public virtual void OnGamePlayerLogout() { }

    protected void ScheduleUpdate() => ctx.lifecycleObserver.ScheduleUpdate(this);
    protected void UnscheduleUpdate() => ctx.lifecycleObserver.UnscheduleUpdate(this);
}

/// <summary>Brings the plug-ins to life in the order in which they came, and keeps the failures of one from the others.</summary>
public sealed class HublinePluginMgr(HublineContext ctx)
{
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<HublinePluginMgr>();

    private readonly List<TKPlugin> Plugins = [];
    private bool _isPluginInitialized, _isStartUpRequested, _isStartUpDone;

    public T? GetPlugin<T>() where T : TKPlugin => Plugins.OfType<T>().FirstOrDefault();

    /// <summary>There is one of a kind; a late one catches up.</summary>
    public T AddPlugin<T>() where T : TKPlugin, new()
    {
        if (GetPlugin<T>() is { } known)
            return known;
        var plugin = new T { ctx = ctx };
        s_logger.Event("Add plugin " + typeof(T).Name);
        Plugins.Add(plugin);
        if (_isPluginInitialized)
            plugin.Initialize();
        if (_isStartUpDone)
            plugin.OnStartUp();
        return plugin;
    }

    public void InitializePlugins()
    {
        if (_isPluginInitialized)
            return;
        _isPluginInitialized = true;
        ForEachPluginDo(static plugin => plugin.Initialize());
    }

    /// <summary>Before the plug-ins are initialized this is only a wish.</summary>
    public void StartUpPlugins()
    {
        if (_isStartUpDone)
            return;
        _isStartUpRequested = !_isPluginInitialized;
        if (_isStartUpRequested)
            return;
        ForEachPluginDo(static plugin => plugin.OnStartUp());
        _isStartUpDone = true;
    }

    public void StartUpPluginsIfRequested()
    {
        if (_isStartUpRequested)
            StartUpPlugins();
    }

    public void ForEachPluginDo(Action<TKPlugin> action)
    {
        foreach (var plugin in Plugins)
        {
            try
            {
                action(plugin);
            }
            catch (Exception e)
            {
                s_logger.Error(e);
            }
        }
    }

    /// <summary>One after the other.</summary>
    public async Task ForEachPluginDoAsync(Func<TKPlugin, Task> function)
    {
        foreach (var plugin in Plugins.ToArray())
        {
            try
            {
                await function(plugin);
            }
            catch (Exception e)
            {
                s_logger.Error(e);
            }
        }
    }

    /// <summary>The last one first.</summary>
    public void Destroy()
    {
        Plugins.Reverse();
        ForEachPluginDo(static plugin => plugin.Destroy());
        Plugins.Clear();
    }
}
