namespace Snoutkin.Client;

/// <summary>Base of all windows.</summary>
public abstract class UIWin : Component
{
    protected sealed override void Awake() => OnAwake();

    protected virtual void OnAwake() { }
    protected virtual void OnOpen(object? openParams) { }

    public void Open(Action<object?>? closeCallback = null, object? openParams = null) => OnOpen(openParams);
    public void CloseWithoutParam() { }
}
