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

    /// <summary>For work that the plug-in starts itself: nobody else catches its failures.</summary>
    protected void InvokeWithTryCatch(Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            _logger.Error(e);
        }
    }

    protected void ScheduleUpdate() => ctx.lifecycleObserver.ScheduleUpdate(this);
    protected void UnscheduleUpdate() => ctx.lifecycleObserver.UnscheduleUpdate(this);
}

/// <summary>Brings the plug-ins to life in the order in which they came, and keeps the failures of one from the others.</summary>
public sealed class HublinePluginMgr(HublineContext ctx)
{
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<HublinePluginMgr>();

    private readonly List<TKPlugin> Plugins = [];
    private bool _isPluginInitialized, _isStartUpRequested, _isStartUpDone;

    public T? GetPlugin<T>() where T : TKPlugin => (T?)GetPlugin(typeof(T));
    public TKPlugin? GetPlugin(Type? type) => Plugins.Find(plugin => type?.IsInstanceOfType(plugin) == true);

    public T AddPlugin<T>() where T : TKPlugin, new() => (T)AddPlugin(typeof(T))!;

    /// <summary>There is one of a kind; a late one catches up.</summary>
    /// <returns>Nothing for what is no plug-in.</returns>
    public TKPlugin? AddPlugin(Type? type)
    {
        if (type?.IsAssignableTo(typeof(TKPlugin)) != true)
            return null;
        if (GetPlugin(type) is { } known)
            return known;
        var plugin = (TKPlugin)Activator.CreateInstance(type)!;
        plugin.ctx = ctx;
        s_logger.Event("Add plugin " + type.Name);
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
        {
            s_logger.Debug("Plugins already initialized");
            return;
        }
        _isPluginInitialized = true;
        ForEachPluginDo(static plugin => plugin.Initialize());
        s_logger.Debug("All Plugin initialized");
    }

    /// <summary>Before the plug-ins are initialized this is only a wish.</summary>
    public void StartUpPlugins()
    {
        if (_isStartUpDone)
        {
            s_logger.Debug("StartUpPlugins already done");
            return;
        }
        _isStartUpRequested = !_isPluginInitialized;
        if (_isStartUpRequested)
        {
            s_logger.Debug("Plugin not initialized. Set isStartUpRequested to true");
            return;
        }
        ForEachPluginDo(static plugin => plugin.OnStartUp());
        _isStartUpDone = true;
        s_logger.Debug("StartUpPlugins done");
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
