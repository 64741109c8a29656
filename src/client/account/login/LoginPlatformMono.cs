/*
 * Ties a login platform, which is a plain object, to a scene node so that it can run routines and
 * hear of focus changes. InitializePlatform makes the node under the stage root, attaches the stub
 * component and points the stub's delegates at the platform's virtual methods. The stub forwards
 * each event through those delegates until DestroyPlatform clears them and removes the node. A
 * subclass overrides just the hooks it needs.
 */
namespace Snoutkin.Client;

/// <summary>A platform that wants to hear when the program starts, rests and gets the focus.</summary>
public abstract class LoginPlatformMono : LoginPlatformBase
{
    private Node? _gameObject;
    protected LoginPlatformMonoStub? _monoScript;

    public override void InitializePlatform()
    {
        // A second call while the node lives keeps that node and its hooks, so there are never two
        // stubs reporting to one platform.
        if (_gameObject.IsAlive())
            return;
        _gameObject = new Node(GetType().Name, Stage.Root);
        _monoScript = AttachMonoComponent(_gameObject);
        _monoScript.OnStubAwake = OnStubAwake;
        _monoScript.OnStubStart = OnStubStart;
        _monoScript.OnStubEnable = OnStubEnable;
        _monoScript.OnStubDestroy = OnStubDestroy;
        _monoScript.OnStubApplicationPause = OnStubApplicationPause;
        _monoScript.OnStubApplicationFocus = OnStubApplicationFocus;
        _monoScript.OnNativeCall = OnNativeCall;
    }

    public override void DestroyPlatform()
    {
        // The destroy hook is kept aside before the hooks are cleared. The stub's own OnDestroy
        // then finds null and stays silent, and the hook runs once, at the end, when the fields
        // are already null.
        var onDestroy = _monoScript?.OnStubDestroy;
        _monoScript?.ForgetHooks();
        _monoScript = null;
        if (_gameObject.IsAlive())
            _gameObject.Destroy();
        _gameObject = null;
        onDestroy?.Invoke();
    }

    /// <summary>
    /// An override may attach the stub in another way, but has to return the one that will receive
    /// the hooks.
    /// </summary>
    protected virtual LoginPlatformMonoStub AttachMonoComponent(Node gameObject) => gameObject.Add<LoginPlatformMonoStub>();

    protected virtual void OnStubDestroy() { }
    protected virtual void OnStubEnable() { }
    protected virtual void OnStubStart() { }
    protected virtual void OnStubAwake() { }
    protected virtual void OnStubApplicationPause(bool paused) { }
    protected virtual void OnStubApplicationFocus(bool focused) { }
    protected virtual void OnNativeCall(object?[] args) { }

    /// <summary>Ends with the platform: a refused binding replaces the platform that asked for it.</summary>
    public override void StartBindAccount(LoginUserDataBase userData) => _monoScript?.StartRoutine(BindAccount(userData));
}

/// <summary>Hands the life of its scene object on to a platform.</summary>
public sealed class LoginPlatformMonoStub : Component
{
    public Action? OnStubAwake, OnStubStart, OnStubEnable, OnStubDestroy;
    public Action<bool>? OnStubApplicationPause, OnStubApplicationFocus;
    public Action<object?[]>? OnNativeCall;

    protected override void Awake()
    {
        // Stage.FocusChanged is static and would hold on to a destroyed stub, so OnDestroy must
        // remove this handler.
        Stage.FocusChanged += OnFocusChanged;
        OnStubAwake?.Invoke();
    }

    protected override void Start() => OnStubStart?.Invoke();
    protected override void OnEnable() => OnStubEnable?.Invoke();

    protected override void OnDestroy()
    {
        Stage.FocusChanged -= OnFocusChanged;
        OnStubDestroy?.Invoke();
    }

    private void OnFocusChanged(bool focused)
    {
        // One change feeds both hooks, focus first: losing the focus gives focus false, then pause
        // true.
        OnStubApplicationFocus?.Invoke(focused);
        OnStubApplicationPause?.Invoke(!focused);
    }

    public void NativeCall(params object?[] args) => OnNativeCall?.Invoke(args);

    public void ForgetHooks()
    {
        (OnStubAwake, OnStubStart, OnStubEnable, OnStubDestroy) = (null, null, null, null);
        (OnStubApplicationPause, OnStubApplicationFocus, OnNativeCall) = (null, null, null);
    }
}
