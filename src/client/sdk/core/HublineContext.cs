namespace Snoutkin.Client;

/// <summary>
/// Root of the maker's kit, through which support and operations see running clients: its session with the log server, its
/// plug-ins, and their share of each frame. Nothing of it is ever waited for by the game.
/// </summary>
public sealed class HublineContext : IOnUpdateObserver
{
    /// <summary>At the end the files get what is left, but the player does not wait for a disk that hangs.</summary>
    private const int LongestGoodbye = 1500;

    private static readonly ITKLogger s_logger = TKLogger.GetLogger<HublineContext>();
    private static readonly Lock Gate = new();
    private static HublineContext? s_instance;

    private readonly CancellationTokenSource mainCancellationTokenSource = new();
    private readonly TKRunActionThrottleQueue RunOnMainThreadActionQueue = new();
    private readonly TaskCompletionSource _isSetUp = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly List<Task> _lastWork = [];

    private HublineContext(HublineLifecycleObserver observer)
    {
        lifecycleObserver = observer;
        sessionMgr = new HublineSessionMgr(this);
        pluginMgr = new HublinePluginMgr(this);
        observer.StartEvent += OnStart;
        observer.DestroyEvent += OnDestroy;
        observer.ScheduleUpdate(this);
        observer.OnApplicationPauseEvent += paused => pluginMgr.ForEachPluginDo(plugin => plugin.OnApplicationPause(paused));
        observer.OnApplicationFocusEvent += focused => pluginMgr.ForEachPluginDo(plugin => plugin.OnApplicationFocus(focused));
        observer.OnApplicationQuitEvent += observer.Node.DestroyNow;
        RunOnMainThreadActionQueue.Enqueue(SetUp);
    }

    /// <summary>Made when first asked for, on the main thread.</summary>
    public static HublineContext Instance
    {
        get
        {
            if (s_instance is { } instance)
                return instance;
            lock (Gate)
                return s_instance ??= Create();
        }
    }

    /// <summary>None before the first frame, and in a build without one.</summary>
    public HublineCoreConfig? config { get; private set; }
    public HublineSessionMgr sessionMgr { get; }
    public HublinePluginMgr pluginMgr { get; }
    public HublineLifecycleObserver lifecycleObserver { get; }

    private static HublineContext Create()
    {
        AsyncUtils.Install();
        var context = new HublineContext(new Node("HublineContextHolder", Stage.Root).Add<HublineLifecycleObserver>());
        s_logger.Debug("singleton instance created");
        return context;
    }

    private void SetUp()
    {
        HublineCoreConfig.APPLICATION_PERSISTENT_DATA_PATH = DataFolder.Path;
        config = HublineCoreConfig.Load();
        if (config == null)
            s_logger.Error("HublineCoreConfig not found!");
        else
            s_logger.Info(config.ToString);
        _isSetUp.SetResult();
    }

    /// <summary>Ends when the configuration has been read, found or not.</summary>
    internal Task IsSetUp => _isSetUp.Task;

    public T AddPlugin<T>() where T : TKPlugin, new() => pluginMgr.AddPlugin<T>();
    public TKPlugin? AddPlugin(Type? type) => pluginMgr.AddPlugin(type);
    public T? GetPlugin<T>() where T : TKPlugin => pluginMgr.GetPlugin<T>();
    public TKPlugin? GetPlugin(Type? type) => pluginMgr.GetPlugin(type);

    public void StartUp()
    {
        s_logger.Event("StartUp");
        pluginMgr.StartUpPlugins();
        var token = mainCancellationTokenSource.Token;
        AsyncUtils.RunAsync(() => sessionMgr.StartWorker(token));
    }

    public void OnGamePlayerLogin(string uid, Dictionary<string, string> extraParams) =>
        pluginMgr.ForEachPluginDo(plugin => plugin.OnGamePlayerLogin(uid, extraParams));

    public void OnGamePlayerLogout() => pluginMgr.ForEachPluginDo(static plugin => plugin.OnGamePlayerLogout());

    /// <summary>At once on the main thread, else in one of the next frames, as far as there is time.</summary>
    public static void RunOnMainThreadLimited(Action action)
    {
        if (AsyncUtils.IsInMainThread)
            Log.Guard(action, nameof(HublineContext));
        else if (s_instance is { } context)
            context.RunOnMainThreadActionQueue.Enqueue(action);
        else
            s_logger.Warn("HublineContext instance is null");
    }

    public void OnUpdate() => RunOnMainThreadActionQueue.ExecuteTimeAtMost();

    /// <summary>Work that has been told to end, and that the end of the program waits for.</summary>
    internal void FinishBeforeEnd(Task work) => _lastWork.Add(work);

    private void OnStart()
    {
        pluginMgr.InitializePlugins();
        pluginMgr.StartUpPluginsIfRequested();
    }

    private void OnDestroy()
    {
        mainCancellationTokenSource.Cancel();
        pluginMgr.Destroy();
        Log.Guard(() => Task.WaitAll([.. _lastWork], LongestGoodbye), nameof(HublineContext));
        RunOnMainThreadActionQueue.Clear();
        if (s_instance == this)
            s_instance = null;
        // Whatever begins after this begins anew.
        TKSingleton.Clear();
        NetStatConfig.Reset();
    }
}
