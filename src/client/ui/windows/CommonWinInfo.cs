namespace Snoutkin.Client;

/// <summary>The template and the instances of a window that may stand on the screen several times.</summary>
public sealed class CommonWinInfo
{
    private readonly List<UIWin> _instanceList = [];

    public bool isLoadingAsset;
    public GameAssetRequest? request;

    public bool HasLoadedRequest => request != null;

    public List<UIWin> GetInstanceList() => _instanceList.FindAll(static win => win.IsAlive());

    public bool IsAnyShowing => _instanceList.Exists(static win => win.IsAlive() && win.IsActiveAndEnabled);

    public void AddInstance(UIWin win) => _instanceList.Add(win);

    /// <summary>Called by a window on its way out, which no longer counts as living.</summary>
    public void CheckUnloadAssetRequest()
    {
        if (_instanceList.Exists(static win => win.IsAlive()))
            return;
        request?.Unload();
        request = null;
        _instanceList.Clear();
    }
}
