/*
 * Loads the remote resources of one language and answers queries for them. ParseConfAndLoadRes
 * fetches the configuration table, then creates and initialises a loader for each entry and stores
 * it in _resLoaderDict under the entry's name. Queries pick a loader by that name, passed as
 * resType, and hand the key on to it, so they find nothing before loading or after Dispose.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The remote resources of one language.</summary>
public sealed class I18NResManager(string languageName)
{
    private readonly Dictionary<string, I18NResLoader> _resLoaderDict = [];
    private I18NResConfTable? _resConfigTable;

    public string CurLocalizedLanguage { get; } = languageName;

    /// <summary>All resources or none: the callback gets this set, or nothing.</summary>
    public IEnumerator ParseConfAndLoadRes(I18NLocalizeLanguageConfig config, Action<I18NResManager?> onComplete)
    {
        byte[]? data = null;
        yield return I18NConfRetrieveFactory.RetrieveData(config.ResourcePath, config.RetrieverType, bytes => data = bytes);
        // Null means the callback delivered no bytes; the table is then not parsed, and the check
        // below reports failure to the caller.
        if (data == null)
            Debug.LogError(StringUtils.Format("[I18NResManager] RetrieveData failed: path={0}, type={1}", config.ResourcePath, config.RetrieverType));
        else
            _resConfigTable = I18NResConfTable.Parse(FormatOf(config.ResourcePath), data);
        if (_resConfigTable == null)
        {
            onComplete(null);
            yield break;
        }
        foreach (var conf in _resConfigTable.GetResConfList())
        {
            var loader = I18NResLoader.Create(conf.unpackerType);
            if (loader != null)
                yield return loader.Init(conf);
            // True for a loader that could not be created as well as for one whose Init did not
            // succeed.
            if (loader is not { IsInitedSuccess: true })
            {
                // Loaders stored for earlier entries go too, so a failed load leaves no partial
                // set to query.
                Dispose();
                onComplete(null);
                yield break;
            }
            _resLoaderDict[conf.name] = loader;
        }
        onComplete(this);
    }

    /// <summary>What the address ends with, before any question mark.</summary>
    private static string FormatOf(string path) => path[(path.LastIndexOf('.') + 1)..].Split('?')[0].ToLowerIgnoreLocation();

    private I18NResLoader? LoaderOf(string resType)
    {
        if (_resLoaderDict.TryGetValue(resType, out var loader))
            return loader;
        Debug.LogError("[I18NResManager] Invalid resType:" + resType);
        return null;
    }

    public bool Query<T>(out T? result, string key, string resType) where T : class
    {
        result = null;
        return LoaderOf(resType) is { } loader && loader.Query(key, out result);
    }

    /// <summary>
    /// Unlike the queries, this looks the loader up directly, so an unknown resType gives false
    /// without an error in the log.
    /// </summary>
    public bool Contains(string key, string resType) => _resLoaderDict.TryGetValue(resType, out var loader) && loader.ContainsResource(key);

    public bool QueryLikeKey(out Dictionary<string, string> result, string key, string resType)
    {
        // Gives the caller an empty dictionary rather than null when there is no loader for
        // resType.
        result = [];
        return LoaderOf(resType) is { } loader && loader.QueryLikeKey(key, out result);
    }

    public void Dispose()
    {
        foreach (var loader in _resLoaderDict.Values)
            loader.Dispose();
        _resLoaderDict.Clear();
    }
}
