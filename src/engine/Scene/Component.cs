using System.Collections;

namespace Snoutkin.Engine;

/// <summary>
/// What makes a node do something. Its life: <see cref="Awake"/> once, inside the call that adds it to an active node;
/// <see cref="OnEnable"/>; <see cref="Start"/> before its first frame; <see cref="Update"/> and <see cref="LateUpdate"/>
/// every frame; <see cref="OnDisable"/>; <see cref="OnDestroy"/>.
/// </summary>
public abstract class Component
{
    internal FrameHooks Hooks;
    internal bool IsAwake, IsRunning, HasStarted, IsGone, AreChildrenBound;
    internal bool IsInStartList, IsInUpdateList, IsInLateList, IsRemoved;
    private bool _enabled = true;
    private List<(Action On, Action Off)>? _whileOn;

    public Node Node { get; internal set; } = null!;

    /// <summary>Whether it takes part in frames. Its routines go on when only this is switched off.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value || IsGone)
                return;
            _enabled = value;
            SceneLife.Refresh(this);
        }
    }

    public bool IsActiveAndEnabled => _enabled && !IsGone && !IsRemoved && Node.IsActive;

    internal void WakeUp()
    {
        ChildField.Bind(this);
        Awake();
    }

    internal void SwitchOn()
    {
        OnEnable();
        _whileOn?.ForEach(static bond => bond.On());
    }

    internal void SwitchOff()
    {
        _whileOn?.ForEach(static bond => bond.Off());
        OnDisable();
    }

    /// <summary>Holds whenever this is switched on: a listener, a mark, a pause. To be said once, in <see cref="Awake"/>.</summary>
    public void WhileOn(Action on, Action off) => (_whileOn ??= []).Add((on, off));

    protected internal virtual void Awake() { }
    protected internal virtual void OnEnable() { }
    protected internal virtual void Start() { }
    protected internal virtual void Update() { }
    protected internal virtual void LateUpdate() { }
    protected internal virtual void OnDisable() { }
    protected internal virtual void OnDestroy() { }

    /// <summary>The node has another size than at the last call. Told once a frame, before the picture is drawn.</summary>
    protected internal virtual void OnSizeChanged() { }

    /// <summary>Runs the steps up to the first wait at once. They stop when the node is switched off or destroyed.</summary>
    public Routine StartRoutine(IEnumerator steps) => Routines.Start(this, steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();
    public void StopAllRoutines() => Routines.StopAllOf(this);

    public T? Get<T>() where T : class => Node.Get<T>();

    /// <summary>Removes this component alone, at the frame's end.</summary>
    public void Remove() => Node.RemoveComponent(this);
}

public static class Alive
{
    /// <summary>Whether something is there and not destroyed, or about to be.</summary>
    public static bool IsAlive([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Node? node) => node is { IsDestroyed: false };

    public static bool IsAlive([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Component? component) =>
        component is { IsGone: false, IsRemoved: false } && !component.Node.IsDestroyed;
}
