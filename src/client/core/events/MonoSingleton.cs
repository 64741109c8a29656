namespace Snoutkin.Client;

/// <summary>Base of the managers on the manager objects. It never creates one: reading <see cref="Instance"/> only looks.</summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>
{
    private static T? s_instance;

    /// <summary>Null before the manager is added and while the session is being rebuilt; its sisters can rely on it.</summary>
    public static T Instance => s_instance.IsAlive() ? s_instance : null!;

    protected sealed override void Awake() => OnAwake();

    protected virtual void OnAwake()
    {
        s_instance = (T)this;
        ClearDataAndStatus();
    }

    protected override void OnDestroy() { }

    protected virtual void ClearDataAndStatus() { }
}
