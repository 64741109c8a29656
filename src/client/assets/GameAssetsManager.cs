/*
 * Hands out assets through request objects. LoadAsset finds them during the call, but
 * GameAssetRequest holds them back until a later frame, so a callback cannot run before the caller
 * has its request.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Loads assets by their paths.</summary>
public sealed class GameAssetsManager : MonoSingleton<GameAssetsManager>
{
    public IEnumerator LoadManifest()
    {
        yield break;
    }

    public void SetActiveVariants(List<string> variants) { }

    public static GameAssetRequest LoadAsset<T>(string path, Action<List<T?>>? callback = null) where T : Asset => LoadAsset([path], callback);

    public static GameAssetRequest LoadAsset<T>(List<string> paths, Action<List<T?>>? callback = null) where T : Asset
    {
        var request = new GameAssetRequest(paths.ConvertAll<Asset?>(AssetPaths.Find<T>));
        if (callback != null)
            CoroutineProxy.StartWithoutStop(request.Deliver(callback));
        return request;
    }

    public void ClearLoadRequest() { }
}

/// <summary>One load. It is over in the next frame at the earliest.</summary>
public sealed class GameAssetRequest(List<Asset?> _assets)
{
    private readonly int _frame = GameTime.Frame;
    private bool _isUnloaded;

    public bool IsLoadComplete() => GameTime.Frame > _frame;

    /// <summary>
    /// Null can mean not ready, unloaded, out of range or not found, so ask IsLoadComplete first.
    /// </summary>
    public Asset? GetAsset(int index) => index >= 0 && index < _assets.Count && IsLoadComplete() ? _assets[index] : null;

    public void Unload()
    {
        _isUnloaded = true;
        _assets.Clear();
    }

    internal IEnumerator Deliver<T>(Action<List<T?>> callback) where T : Asset
    {
        yield return Wait.Until(IsLoadComplete);
        // Unload may come while this waits, and the callback is then left out. Otherwise its list
        // follows the order of the paths, with null where nothing of type T was found.
        if (!_isUnloaded)
            callback(_assets.ConvertAll(a => a as T));
    }
}
