using System.Collections;

namespace Snoutkin.Client;

/// <summary>Knows which bundle files there are, on the device and on the content server.</summary>
public sealed class AssetBundleManager : MonoSingleton<AssetBundleManager>
{
    public IEnumerator Initialize()
    {
        yield break;
    }
}
