using System.Collections;

namespace Snoutkin.Client;

/// <summary>
/// Gives features the configuration tables. What the server's record names is taken from memory, from the cache, from the copy
/// beside the program or from the content server, whichever has that version first.
/// </summary>
public sealed partial class ConfigCenterMgr : MonoSingleton<ConfigCenterMgr>
{
    private const string logTag = "[ConfigCenterMgr]";

    private readonly Dictionary<string, string> _serverRecordDict = [];
    private readonly Dictionary<string, object> _configDict = [];
    private readonly HashSet<string> _isLoadingDict = [];

    /// <summary>The last preload brought every table that the game needs before it starts.</summary>
    public bool IsPreLoadSuccess { get; private set; }

    /// <summary>The table at which the last preload stopped.</summary>
    public string PreLoadFailConfigKey { get; private set; } = "";

    protected override void ClearDataAndStatus()
    {
        _serverRecordDict.Clear();
        _localRecordDict = null;
        _configDict.Clear();
        _isLoadingDict.Clear();
        _onTheWay.Clear();
        PreLoadFailConfigKey = "";
    }

    /// <summary>Hands the table over, at once when it is loaded. Without it the caller's failure action runs, else the player is told.</summary>
    public IEnumerator RequestConfig(string configKey, Action<object>? handler, Action? onLoadConfigFail = null, bool showLoading = false)
    {
        if (!IsConfigLoaded(configKey))
            // A load goes on through a logout: others may be waiting for it.
            yield return showLoading ? GameStateUtils.ActiveLoadingUntil(LoadConfig(configKey, true)) : CoroutineProxy.StartWithoutStop(LoadConfig(configKey, true));
        if (IsConfigLoaded(configKey))
        {
            handler?.Invoke(_configDict[configKey]);
            yield break;
        }
        Debug.LogError($"{logTag} Load config fail for configKey : {configKey}");
        if (onLoadConfigFail != null)
            onLoadConfigFail();
        else
            ShowFailure();
    }

    /// <inheritdoc cref="RequestConfig(string, Action{object}?, Action?, bool)"/>
    public IEnumerator RequestConfig<T>(string configKey, Action<T> handler, Action? onLoadConfigFail = null, bool showLoading = false) where T : class =>
        RequestConfig(configKey, (object table) => handler((T)table), onLoadConfigFail, showLoading);

    /// <summary>The table when it is loaded. Otherwise nothing, and it will be there later.</summary>
    public object? GetConfig(string configKey)
    {
        if (IsConfigLoaded(configKey))
            return _configDict[configKey];
        StartRoutine(LoadConfig(configKey, true));
        return null;
    }

    /// <inheritdoc cref="GetConfig(string)"/>
    public T? GetConfig<T>(string configKey) where T : class => (T?)GetConfig(configKey);

    /// <summary>For what cannot wait: without the table the player is told, and the handler is never called.</summary>
    public void UseConfigImmediately(string configKey, Action<object> handler)
    {
        if (GetConfig(configKey) is { } table)
            handler(table);
        else
            ShowFailure();
    }

    private static void ShowFailure() => NetworkUtils.Tell(Language.GetText("Common.LoadConfigFail", true));

    /// <summary>In memory, and in the version that the server names now.</summary>
    public bool IsConfigLoaded(string configKey) =>
        _serverRecordDict.TryGetValue(configKey, out string? wanted) && GetRecordConfigInfo(configKey).fileName == wanted && _configDict.ContainsKey(configKey);
}
