using System.Collections;
using Google.Protobuf;

namespace Snoutkin.Client;

/// <summary>Loads the game's tables.</summary>
public sealed class ConfigCenterMgr : MonoSingleton<ConfigCenterMgr>
{
    public IEnumerator RequestConfig<T>(string configKey, Action<T> handler, Action? onLoadConfigFail = null, bool showLoading = false) where T : class, IMessage
    {
        onLoadConfigFail?.Invoke();
        yield break;
    }

    public void ReloadRecordConfig(string name) { }
    public void ClearConfig() { }
}
