namespace Snoutkin.Client;

public enum WinType { Bottom = 0, Popup = 1 }

public enum BackButtonInteractiveType { Response = 0, Block = 1, Ignore = 2 }

/// <summary>
/// Base of every window. The manager opens it, it closes itself; whatever it opened, bound or held while open
/// is given back at the close.
/// </summary>
public class UIWin : Component
{
    private const string ShownAction = "2";

    private readonly Dictionary<string, Action<object?>> _listeners = [];
    private Popup? _popup;
    private SkinUI? _skinUI;
    private SkinUIImage? _skinUIImage;
    private Action<object?>? _onCloseCallback;

    public WinType winType { get; set; } = WinType.Popup;
    public BackButtonInteractiveType _backButtonType { get; set; } = BackButtonInteractiveType.Response;
    public bool _destroyAtClose { get; set; }
    public WinID ID { get; set; }
    public bool IsOpened { get; private set; }

    /// <summary>The run that the window is about, if it is an event's: see <see cref="Features.Event"/>.</summary>
    internal ActivityData? Run { get; private set; }

    /// <summary>It has been open, and is no more.</summary>
    internal bool IsClosed { get; private set; }

    protected sealed override void Awake()
    {
        _popup = Get<Popup>();
        _skinUI = Get<SkinUI>();
        _skinUIImage = Get<SkinUIImage>();
        OnAwake();
    }

    protected sealed override void Start() => OnStart();
    protected sealed override void OnEnable() => OnWinEnable();
    protected sealed override void OnDisable() => OnWinDisable();

    protected sealed override void OnDestroy()
    {
        // A window that goes away while open, as at a logout, must not leave its handlers behind.
        RemoveListeners();
        if (IsOpened && _backButtonType != BackButtonInteractiveType.Ignore)
            EventCenter.Invoke(EventNames.CloseWindow, new BackInfo(Node.Name));
        if (UIManager.Instance != null && ID != WinID.None)
            UIManager.Instance.UnloadAssetRequest(ID);
        OnWinDestroy();
    }

    protected virtual void OnAwake() { }
    protected virtual void OnStart() { }
    protected virtual void OnWinEnable() { }
    protected virtual void OnWinDisable() { }
    protected virtual void OnOpen(object? openParams) { }
    protected virtual void OnWinDestroy() { }
    protected virtual void OnBind() { }

    /// <summary>Something is being shown here that the player sees to its end: neither the back key nor the end of an event takes it away.</summary>
    protected internal virtual bool IsBusy => false;

    /// <summary>
    /// What is shown may be old: a day has begun, a run has ended or an answer was lost. The player goes on where he is: no tab, list or friend
    /// changes by itself, nothing opens, and nothing goes that he has typed or chosen. A window that shows what the servers count asks again here.
    /// </summary>
    protected internal virtual void OnRenew() { }

    protected virtual void OnClose()
    {
        UIManager.Instance?.OnCloseWin(this);
        RemoveListeners();
    }

    private void RemoveListeners()
    {
        foreach (var (name, handler) in _listeners)
            EventCenter.RemoveListener(name, handler);
        _listeners.Clear();
    }

    public virtual void HandlerForBackButton()
    {
        if (_backButtonType == BackButtonInteractiveType.Response && !IsBusy)
            Close(null);
    }

    public void Open(Action<object?>? closeCallback = null, object? openParams = null)
    {
        // It may stand open for somebody else, who would wait for its end for ever.
        var before = _onCloseCallback;
        _onCloseCallback = closeCallback;
        before?.Invoke(null);
        (IsOpened, IsClosed) = (true, false);
        if (_popup != null)
            CoroutineProxy.Start(_popup.Show());
        _skinUI?.SetupSkin();
        _skinUIImage?.SetupSkin();
        if (_backButtonType != BackButtonInteractiveType.Ignore)
            EventCenter.Invoke(EventNames.OpenWindow, new BackInfo(Node.Name) { close = HandlerForBackButton });
        Run = Features.All.EventWindows.TryGetValue(ID, out string? id) ? ActivityCenterMgr.Instance?.GetActivityData(id) : null;
        // A door that stays behind the end leads to the rules and to what comes next.
        if (Run is { IsStay: true, LeftSecond: < 0 })
            Run = null;
        OnOpen(openParams);
        // A window that cannot use its parameters has closed itself: it binds nothing and is not the top one.
        if (IsOpened)
            OnBind();
    }

    public void Close(object? msg)
    {
        if (!this.IsAlive())
            return;
        (IsOpened, IsClosed) = (false, true);
        OnClose();
        var callback = _onCloseCallback;
        _onCloseCallback = null;
        callback?.Invoke(msg);
        // The callback may have opened this very window again: then it stays.
        if (IsOpened || !this.IsAlive())
            return;
        if (_backButtonType != BackButtonInteractiveType.Ignore)
            EventCenter.Invoke(EventNames.CloseWindow, new BackInfo(Node.Name));
        if (_popup != null)
        {
            CoroutineProxy.Start(_popup.Hide());
            if (!_destroyAtClose)
                return;
        }
        UIManager.Instance?.CleanWinCache(ID, this);
        Node.Destroy();
    }

    public void CloseWithoutParam() => Close(null);

    /// <summary>Listens until the window closes. One handler for each event.</summary>
    protected UIWin AddListener(string eventName, Action<object?> handler)
    {
        if (!_listeners.TryAdd(eventName, handler))
        {
            Debug.LogError($"[UIWin] {Node.Name} already listens to {eventName}");
            return this;
        }
        EventCenter.AddListener(eventName, handler);
        return this;
    }

    /// <summary>Tells the data centre that the player sees this window.</summary>
    /// <param name="extra">Adds what the window shows.</param>
    public static void ReportExposure(string module1, string module2, string module3, Action<ReportData_UserAction>? extra = null)
    {
        var data = new ReportData_UserAction(module1, module2, module3, ShownAction);
        extra?.Invoke(data);
        ReportHelper.ReportUserAction(data);
    }

    public void SetMaskAlpha(float alpha)
    {
        if (_popup != null)
            _popup.MaskAlpha = alpha;
    }
}
