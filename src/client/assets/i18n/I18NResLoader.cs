/*
 * Loads one resource of a language, either a table of texts or a bundle of assets, and answers
 * queries about it. Create picks the loader by unpacker type; Init then works out where the
 * resource lies and runs the loader's own LoadConfig, so queries have something to answer from
 * only after that. Texts come over HTTP into a dictionary, which a caller can supply through the
 * parameters registered in I18NManager. Assets come from a bundle that GameAssetsManager loads and
 * that is held until Dispose.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>What a caller can lay down for one resource before it is loaded.</summary>
public class I18NResLoaderAppointedParam
{
    /// <summary>Nobody waits for it: it comes while the game goes on.</summary>
    public bool IsNoNeedToWaitOnLogin { get; init; }

    /// <summary>Whether the caller has the version with this digest already.</summary>
    public Func<string, bool>? IsNoNeedToLoad { get; init; }
    /// <summary>
    /// Runs after a download has filled the table, not after a failure and not when the digest
    /// matched and nothing was fetched.
    /// </summary>
    public Action? OnLoadDone { get; init; }
}

public sealed class I18NResLoaderAppointedParam_StringTable : I18NResLoaderAppointedParam
{
    /// <summary>The loader fills this very table.</summary>
    public Dictionary<string, string>? AppointedStringTable { get; init; }

    /// <summary>
    /// An empty table counts as none, because it could not answer queries in the meantime; the
    /// loader still fills it, but the caller of Init waits for that.
    /// </summary>
    public bool HasAppointedStringTable() => AppointedStringTable is { Count: > 0 };
}

/// <summary>Loads one resource of a language and answers questions about it.</summary>
public abstract class I18NResLoader
{
    public enum EI18NResLocateType { None = 0, Http = 1, StreamingAssets = 2, Max = 3 }

    protected EI18NResLocateType _resLocateType;
    protected string _resPath = "";
    protected I18NResConf? _resConf;

    public bool IsInitedSuccess { get; protected set; }

    public static I18NResLoader? Create(string unpackerType)
    {
        switch (unpackerType.ToLowerIgnoreLocation())
        {
            case I18NConstDefine.I18NUnpackerType_StringTable:
                return new I18NResLoader_StringTable();
            case I18NConstDefine.I18NUnpackerType_AssetBundle:
                return new I18NResLoader_AssetBundle();
            default:
                Debug.LogError("[I18NResLoaderFactory] not supported unpacker type:" + unpackerType);
                return null;
        }
    }

    public IEnumerator Init(I18NResConf config)
    {
        _resConf = config;
        // Must come before LoadConfig, which decides by _resLocateType and reads _resPath.
        ParseLocation(config.resourcePath);
        yield return LoadConfig(config);
    }

    /// <summary>
    /// HTTP keeps the whole address, since that is what gets downloaded; StreamingAssets keeps only
    /// the part after the scheme. Anything else, including a scheme in other case, leaves the type
    /// at None, for which neither loader fetches anything.
    /// </summary>
    private void ParseLocation(string path)
    {
        var parts = path.Split("://", 2);
        if (parts.Length == 2 && parts[0] is "http" or "https")
            (_resLocateType, _resPath) = (EI18NResLocateType.Http, path);
        else if (parts.Length == 2 && parts[0] == "StreamingAssets")
            (_resLocateType, _resPath) = (EI18NResLocateType.StreamingAssets, parts[1]);
        else
            Debug.LogError("[I18NResLoader] not supported res location:" + path);
    }

    protected abstract IEnumerator LoadConfig(I18NResConf config);
    public abstract bool ContainsResource(string resName);
    public abstract bool Query<T>(string resName, out T? result) where T : class;

    /// <summary>
    /// Answer for loaders that have no texts to search; the string table overrides it.
    /// </summary>
    public virtual bool QueryLikeKey(string keyName, out Dictionary<string, string> result)
    {
        result = [];
        return false;
    }

    public virtual void Dispose() { }
}

/// <summary>Texts by their keys.</summary>
public sealed class I18NResLoader_StringTable : I18NResLoader
{
    private Dictionary<string, string> _stringTable = [];
    private I18NResLoaderAppointedParam_StringTable? _appointedParam;

    protected override IEnumerator LoadConfig(I18NResConf config)
    {
        // Parameters registered as the base type fail this cast, and then none of their settings
        // count here.
        _appointedParam = I18NManager.Instance.resLoaderAppointedParamDict.GetValueOrDefault(config.name) as I18NResLoaderAppointedParam_StringTable;
        _stringTable = _appointedParam?.AppointedStringTable ?? [];
        // Takes what stands between the last hyphen and .txt: texts-ab12.txt gives ab12. Without a
        // hyphen LastIndexOf gives -1, so the cut starts at 0 and the whole path remains.
        string digest = config.resourcePath[(config.resourcePath.LastIndexOf('-') + 1)..].Replace(".txt", "");
        Debug.Log(StringUtils.Format("[I18NResLoader_StringTable] LoadConfig type = {0}, md5 = {1}", config.name, digest));
        // The order of the cases matters: a matching digest needs no download, so it is tried
        // before the location is checked. This case and the background one both demand a filled
        // table, because they report success before anything is fetched.
        if (_appointedParam?.IsNoNeedToLoad?.Invoke(digest) == true && _appointedParam.HasAppointedStringTable())
        {
            Debug.Log(StringUtils.Format("[I18NResLoader_StringTable] Match local file with type = {0}, md5 = {1}", config.name, digest));
            IsInitedSuccess = true;
        }
        else if (_resLocateType != EI18NResLocateType.Http)
        {
            Debug.LogError("[I18NResLoader_StringTable] Not supported path:" + config.resourcePath);
        }
        else if (_appointedParam is { IsNoNeedToWaitOnLogin: true } && _appointedParam.HasAppointedStringTable())
        {
            // The caller's texts answer queries while the download runs. If it fails, they stay in
            // use and this stays true. As nobody waits, more attempts cost no login time.
            IsInitedSuccess = true;
            CoroutineProxy.StartWithoutStop(Fetch(I18NConstDefine.HttpRetryTimesForNotLoginRequireType));
        }
        else
        {
            yield return Fetch(I18NConstDefine.HttpRetryTimes);
        }
    }

    private IEnumerator Fetch(int retryTimes) => new I18NConfRetriever_HTTP(retryTimes).RetrieveText(_resPath, text =>
    {
        // RetrieveText gives an empty text for a failed download as well as for an empty body. The
        // table then stays as it is.
        if (text.Length == 0)
        {
            Debug.LogError("[I18NResLoader_StringTable] Load config error:" + _resPath);
            return;
        }
        TextParser.Parse(text, _stringTable);
        IsInitedSuccess = true;
        _appointedParam?.OnLoadDone?.Invoke();
    });

    public override bool ContainsResource(string resName) => _stringTable.ContainsKey(resName);

    /// <summary>
    /// The values are strings, so with another T the cast gives null and the answer is false. On a
    /// miss result is an empty string when T is string, so callers must go by the return value.
    /// </summary>
    public override bool Query<T>(string keyName, out T? result) where T : class
    {
        result = "" as T;
        if (_stringTable.TryGetValue(keyName, out var text))
        {
            result = text as T;
            return result != null;
        }
        Debug.LogWarning(StringUtils.Format("[I18NResLoader_StringTable][{0}] not value found, key={1}", _resConf?.name, keyName));
        return false;
    }

    /// <summary>
    /// Finds keyName anywhere in a key, case included: tip finds tip1 and bigtip. It walks the
    /// whole table and gives a new dictionary, so changing the result leaves the table alone.
    /// </summary>
    public override bool QueryLikeKey(string keyName, out Dictionary<string, string> result)
    {
        result = _stringTable.Where(p => p.Key.Contains(keyName, StringComparison.Ordinal)).ToDictionary();
        if (result.Count == 0)
            Debug.LogWarning(StringUtils.Format("[I18NResLoader_StringTable][{0}] not value found, key like {1}", _resConf?.name, keyName));
        return result.Count > 0;
    }
}

/// <summary>Pictures and other assets in a bundle of their own.</summary>
public sealed class I18NResLoader_AssetBundle : I18NResLoader
{
    private const string I18NLocalBundlePreffix = "/assets/localizedres/";

    private string _assetBundleName = "";
    private AssetBundle? _assetbundle;

    protected override IEnumerator LoadConfig(I18NResConf config)
    {
        string path = _resPath.Replace("gameobject.", "");
        // With data/assets/localizedres/en/icons this is 4, and the bundle name starts one later,
        // without the slash: assets/localizedres/en/icons. A path that begins with assets directly
        // lacks the leading slash, gives -1 and is refused.
        int at = path.IndexOf(I18NLocalBundlePreffix, StringComparison.Ordinal);
        // Only what came with the program can be a bundle: nothing is loaded from a free address.
        if (_resLocateType != EI18NResLocateType.StreamingAssets)
            Debug.LogError("[I18NResLoader_AssetBundle] not supported path:" + config.resourcePath);
        else if (at < 0)
            Debug.LogError("[I18NResLoader_AssetBundle] invalid res path:" + path);
        else
            _assetBundleName = path[(at + 1)..];
        // The refusals above leave the name empty and end here, with IsInitedSuccess still false.
        if (_assetBundleName.Length == 0)
        {
            Debug.LogError("[I18NResLoader_AssetBundle] cannot found assetbundle name, path=" + config.resourcePath);
            yield break;
        }
        yield return GameAssetsManager.Instance.LoadAssetBundle(_assetBundleName);
        // The load hands back no outcome, so success is read from whether the bundle can be found
        // afterwards.
        _assetbundle = GameAssetsManager.Instance.GetLoadedAssetBundle(_assetBundleName)?.assetBundle;
        IsInitedSuccess = _assetbundle != null;
    }

    /// <summary>
    /// Only sprites count here, although Query can load other types.
    /// </summary>
    public override bool ContainsResource(string resName) => _assetbundle?.Contains(resName, typeof(Sprite)) == true;

    public override bool Query<T>(string resName, out T? result) where T : class
    {
        result = _assetbundle?.Load(resName, typeof(T)) as T;
        // Without a bundle the answer is false with no message, as LoadConfig has logged or loaded
        // nothing to ask.
        if (result == null && _assetbundle != null)
            Debug.LogError(StringUtils.Format("[I18NResLoader_AssetBundle][{0}] load asset failed, resName={1}", _resConf?.name, resName));
        return result != null;
    }

    /// <summary>
    /// Gives back the bundle taken in LoadConfig. Clearing the field keeps a second call from
    /// releasing it again, which would take away a count that belongs to another holder.
    /// </summary>
    public override void Dispose()
    {
        if (_assetbundle == null)
            return;
        GameAssetsManager.Instance.UnloadBundle(_assetBundleName);
        _assetbundle = null;
    }
}
