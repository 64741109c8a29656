namespace Snoutkin.Client;

/// <summary>Stands on the small effects of a building site and tells of their frames and of the end of their clip.</summary>
public sealed class IslandBuildEffect : Component, IClipListener
{
    [FromTemplate] private List<Sprite> _cacheSprites = [];
    private Action<object>? _callback;
    private Action? _onUpdateCallback;

    public List<Sprite> GetSprites() => _cacheSprites;
    public void SetUpdateCallback(Action callback) => _onUpdateCallback = callback;
    public void SetEventCallbcak(Action<object> callback) => _callback = callback;

    protected override void Update() => _onUpdateCallback?.Invoke();

    public void OnClipEvent(string name, string text)
    {
        if (name == nameof(OnBuildEffectFinish))
            OnBuildEffectFinish(text);
    }

    public void OnBuildEffectFinish(string effectName) => _callback?.Invoke(effectName);
}
