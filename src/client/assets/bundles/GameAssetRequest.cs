/*
 * Groups the load requests of one call, in the order of its paths, so that the caller can ask for
 * results by index, hear once when all are complete, and release them together.
 */
namespace Snoutkin.Client;

/// <summary>The handle of one call for assets. Held until <see cref="Unload"/>.</summary>
public sealed class GameAssetRequest
{
    private readonly List<LoadAssetRequest> _loadReqeusts = [];
    private Action<Asset?[]>? _callback;

    internal GameAssetRequest(Action<Asset?[]>? callback) => _callback = callback;

    internal void Add(LoadAssetRequest request) => _loadReqeusts.Add(request);

    /// <summary>Everything has come or has failed.</summary>
    public bool IsLoadComplete() => _loadReqeusts.TrueForAll(static request => request.IsComplete);

    /// <summary>
    /// An index out of range gives null, just as a failed asset does.
    /// </summary>
    public Asset? GetAsset(int index = 0) => index >= 0 && index < _loadReqeusts.Count ? _loadReqeusts[index].asset : null;
    public T? Get<T>(int index = 0) where T : Asset => GetAsset(index) as T;
    public AssetBundle? GetAssetBundle(int index = 0) => index >= 0 && index < _loadReqeusts.Count ? _loadReqeusts[index].Assetbundle : null;

    public void Unload()
    {
        _callback = null;
        foreach (var request in _loadReqeusts)
            request.Unload();
        // Emptied so that a second Unload releases nothing twice.
        _loadReqeusts.Clear();
    }

    internal void OnLoadComplete()
    {
        // Taken out before the call, so that the callback cannot run a second time.
        var callback = _callback;
        _callback = null;
        if (callback != null && _loadReqeusts.Count > 0)
            Log.Guard(() => callback([.. _loadReqeusts.Select(static request => request.asset)]), "asset callback");
    }
}
