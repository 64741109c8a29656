/*
 * Passes the program's events on to the kit and calls the registered observers once a frame. Awake
 * hooks the Stage events, and OnDestroy unhooks them before it raises DestroyEvent. Update walks
 * the observer list without holding the lock; while it does, _isUpdateRunning sends changes into
 * two waiting lists, which are merged when the walk is over.
 */
namespace Snoutkin.Client;

/// <summary>Wants to be called every frame.</summary>
public interface IOnUpdateObserver
{
    void OnUpdate();
}

/// <summary>Tells the kit what happens to the program.</summary>
public sealed class HublineLifecycleObserver : Component
{
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<HublineLifecycleObserver>();

    private readonly Lock IsUpdateRunningLock = new();
    /// <summary>
    /// The first list changes only under the lock and outside the walk in Update; the other two
    /// hold wishes made during the walk.
    /// </summary>
    private readonly List<IOnUpdateObserver> UpdateObservers = [], ToAddUpdateObservers = [], ToRemoveUpdateObservers = [];
    private bool _isUpdateRunning;

    public event Action? StartEvent, DestroyEvent, OnEnableEvent, OnDisableEvent, OnApplicationQuitEvent;
    public event Action<bool>? OnApplicationPauseEvent, OnApplicationFocusEvent;

    protected override void Awake()
    {
        Stage.MinimisedChanged += OnPause;
        Stage.FocusChanged += OnFocus;
        Stage.Quitting += OnQuit;
    }

    protected override void OnEnable() => OnEnableEvent?.Invoke();
    protected override void OnDisable() => OnDisableEvent?.Invoke();
    protected override void Start() => StartEvent?.Invoke();

    protected override void OnDestroy()
    {
        // The Stage events are static and would otherwise keep this component reachable and go on
        // calling it after its end.
        Stage.MinimisedChanged -= OnPause;
        Stage.FocusChanged -= OnFocus;
        Stage.Quitting -= OnQuit;
        DestroyEvent?.Invoke();
    }

    private void OnPause(bool paused)
    {
        s_logger.Event($"OnApplicationPause {paused}");
        OnApplicationPauseEvent?.Invoke(paused);
    }

    private void OnFocus(bool focused)
    {
        s_logger.Event($"OnApplicationFocus {focused}");
        OnApplicationFocusEvent?.Invoke(focused);
    }

    private void OnQuit()
    {
        s_logger.Event("OnApplicationQuit");
        OnApplicationQuitEvent?.Invoke();
    }

    protected override void Update()
    {
        // Taking the lock lets a change under way on another thread finish before the walk; later
        // ones see the flag and wait in the lists.
        lock (IsUpdateRunningLock)
            _isUpdateRunning = true;
        // Nobody changes this list meanwhile.
        foreach (var observer in UpdateObservers)
        {
            // Caught per observer, so one that throws is logged and the others still get their
            // frame.
            try
            {
                observer.OnUpdate();
            }
            catch (Exception e)
            {
                Log.Exception(e, nameof(HublineLifecycleObserver));
            }
        }
        lock (IsUpdateRunningLock)
        {
            // Adding before removing does no harm, because Change keeps an observer in at most one
            // of the two waiting lists.
            foreach (var observer in ToAddUpdateObservers)
                Add(UpdateObservers, observer);
            foreach (var observer in ToRemoveUpdateObservers)
                UpdateObservers.Remove(observer);
            ToAddUpdateObservers.Clear();
            ToRemoveUpdateObservers.Clear();
            _isUpdateRunning = false;
        }
    }

    /// <summary>From any thread. A change during a frame counts from the next one on.</summary>
    public void ScheduleUpdate(IOnUpdateObserver observer) => Change(observer, ToAddUpdateObservers, ToRemoveUpdateObservers);

    /// <summary>
    /// An observer taken out during the walk may still be called in that frame, if its turn is yet
    /// to come.
    /// </summary>
    public void UnscheduleUpdate(IOnUpdateObserver observer) => Change(observer, ToRemoveUpdateObservers, ToAddUpdateObservers);

    private void Change(IOnUpdateObserver observer, List<IOnUpdateObserver> wish, List<IOnUpdateObserver> opposite)
    {
        lock (IsUpdateRunningLock)
        {
            if (_isUpdateRunning)
            {
                // The last wish wins: removed and then added again within one frame, an observer
                // is left only in the list to add, and stays registered once.
                opposite.Remove(observer);
                Add(wish, observer);
            }
            else if (wish == ToAddUpdateObservers)
            {
                Add(UpdateObservers, observer);
            }
            else
            {
                UpdateObservers.Remove(observer);
            }
        }
    }

    private static void Add(List<IOnUpdateObserver> list, IOnUpdateObserver observer)
    {
        // Keeps an observer from being called twice a frame when it is scheduled twice.
        if (!list.Contains(observer))
            list.Add(observer);
    }
}
