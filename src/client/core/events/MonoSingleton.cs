namespace Snoutkin.Client;

/// <summary>Base of the managers on the manager objects. It never creates one: reading <see cref="Instance"/> only looks.</summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>
{
    private static T? s_instance;

    private (string Name, Action<object?> Handler)[] _listening = [];

    /// <summary>Null before the manager is added and while the session is being rebuilt; its sisters can rely on it.</summary>
    public static T Instance => s_instance.IsAlive() ? s_instance : Missing()!;

    /// <summary>The events that it hears as long as it lives.</summary>
    protected virtual (string Name, Action<object?> Handler)[] Listeners => [];

    protected sealed override void Awake()
    {
        OnAwake();
        _listening = Listeners;
        foreach (var (name, handler) in _listening)
            EventCenter.AddListener(name, handler);
    }

    protected virtual void OnAwake()
    {
        s_instance = (T)this;
        ClearDataAndStatus();
    }

    protected override void OnDestroy()
    {
        foreach (var (name, handler) in _listening)
            EventCenter.RemoveListener(name, handler);
    }

    protected virtual void ClearDataAndStatus() { }

    /// <summary>One that never came to life, though all others have, was forgotten.</summary>
    private static T? Missing()
    {
        if (s_instance == null && SessionManagers.AreMade)
            Debug.LogErrorOnce($"[{typeof(T).Name}] no feature registers this manager");
        return null;
    }
}
