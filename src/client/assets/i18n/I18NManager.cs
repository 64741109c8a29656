/*
 * Picks the row that fits this program version out of a table, then the entry for the current
 * language, loads that entry's resources into an I18NResManager and answers queries from it.
 * _initStatus governs this: Initialize sets Ing, a background routine ends in Success or Failed,
 * and Dispose goes back to None. Queries get through only in Success, so callers wait on
 * InitI18nConfig or WaitForInitialized, or listen to OnInitializeComplete. String table loaders
 * look into resLoaderAppointedParamDict when they start, so parameters must be registered before
 * initializing.
 */
using System.Collections;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>
/// Texts and pictures' names that the content server offers for this version and language, in place of those that came
/// with the program. Until they are here every question gets nothing.
/// </summary>
public sealed class I18NManager : ObjectSingleton<I18NManager>
{
    public enum E_I18NINITSTATUS { None = 0, Ing = 1, Failed = 2, Success = 3, Max = 4 }

    private const string logTag = "[I18NManager]";

    private E_I18NINITSTATUS _initStatus;
    /// <summary>
    /// Set only after a successful load, so that InitializeByLastValidConf can repeat it without
    /// requesting the table again.
    /// </summary>
    private Pb.I18NVersionLocalConfigAry? _lastValidConf;
    /// <summary>
    /// After a failed run the set of an earlier success can still be here, but the status shuts off
    /// queries until a later run succeeds.
    /// </summary>
    private I18NResManager? _curLocalizedResManager;
    private Routine? _initRoutine;

    public event Action<bool>? OnInitializeComplete;

    /// <summary>By the names of the resources.</summary>
    public Dictionary<string, I18NResLoaderAppointedParam> resLoaderAppointedParamDict { get; } = [];

    public bool IsInitializing => _initStatus == E_I18NINITSTATUS.Ing;
    public bool IsInitedSuccess => _initStatus == E_I18NINITSTATUS.Success;

    public string GetCurrentLocalizedLanguage() => _curLocalizedResManager?.CurLocalizedLanguage ?? "";

    public void RegisterLoaderAppointedParam(string resType, I18NResLoaderAppointedParam param) => resLoaderAppointedParamDict[resType] = param;

    /// <summary>Ends when it is known whether there are remote texts. A failure holds nobody up.</summary>
    public IEnumerator InitI18nConfig()
    {
        if (IsInitedSuccess)
            yield break;
        // After Failed this requests the table again; while another run is under way it only waits
        // for that one.
        if (!IsInitializing)
        {
            Pb.I18NVersionLocalConfigAry? versions = null;
            yield return ConfigCenterMgr.Instance.RequestConfig(ConfigKeys.I18NRootConfig, table => versions = table as Pb.I18NVersionLocalConfigAry);
            Initialize(versions);
        }
        yield return WaitForInitialized();
    }

    public IEnumerator WaitForInitialized()
    {
        // None means that no run was started, so there is no end to wait for and the call returns
        // at once.
        if (_initStatus == E_I18NINITSTATUS.None)
        {
            Debug.LogError($"{logTag} i18nmgr is not initializing while WaitForInitialized() is called!");
            yield break;
        }
        yield return Wait.While(() => IsInitializing);
    }

    public void Initialize(Pb.I18NVersionLocalConfigAry? confArray)
    {
        // A call during a run is dropped together with its confArray; whoever waits then gets the
        // outcome of the run already going.
        if (IsInitializing)
            return;
        // Set before the routine starts: if a run ended within the start call, setting Ing
        // afterwards would overwrite its outcome and the waiting would not end.
        _initStatus = E_I18NINITSTATUS.Ing;
        _initRoutine = CoroutineProxy.StartWithoutStop(InitializeByVersionConfig(confArray));
    }

    public void InitializeByJson(JArray? jsonArray)
    {
        if (jsonArray == null)
            Debug.LogError($"{logTag} failed to parse version config from json");
        else
            Initialize(ConvertJsonToI18NVersionLocalConfig(jsonArray));
    }

    /// <summary>
    /// Expects an array of rows with a version and an ary, whose entries have name, resourcePath
    /// and retrieverType. The result has the same form as the table from the config center, so both
    /// go through Initialize.
    /// </summary>
    private static Pb.I18NVersionLocalConfigAry ConvertJsonToI18NVersionLocalConfig(JArray json)
    {
        var versions = new Pb.I18NVersionLocalConfigAry();
        foreach (var row in json)
        {
            var version = new Pb.I18NVersionLocalConfig { version = JsonUtils.GetString(row, "version") };
            foreach (var entry in JsonUtils.GetArray(row, "ary"))
                version.ary.Add(new Pb.I18NLocalConfig
                {
                    name = JsonUtils.GetString(entry, "name"),
                    resourcePath = JsonUtils.GetString(entry, "resourcePath"),
                    retrieverType = JsonUtils.GetString(entry, "retrieverType"),
                });
            versions.ary.Add(version);
        }
        return versions;
    }

    public void InitializeByLastValidConf()
    {
        if (_lastValidConf == null)
            Debug.LogError($"{logTag} no last valid config to init");
        else
            Initialize(_lastValidConf);
    }

    private IEnumerator InitializeByVersionConfig(Pb.I18NVersionLocalConfigAry? versions)
    {
        // Every later login asks whether this has ended, so it must end whatever happens inside.
        bool hasEnded = false;
        try
        {
            I18NResManager? loaded = null;
            if (FindConfig(versions) is { } config)
                yield return new I18NResManager(config.Name).ParseConfAndLoadRes(config, set => loaded = set);
            // The new set takes over only once it is loaded; without one, the earlier set and
            // _lastValidConf stay as they were.
            if (loaded != null)
                (_curLocalizedResManager, _lastValidConf) = (loaded, versions);
            // Set before InitFinish: if a listener of OnInitializeComplete throws, the finally
            // block must not report a second outcome.
            hasEnded = true;
            InitFinish(loaded != null);
        }
        finally
        {
            if (!hasEnded)
                InitFinish(false);
        }
    }

    /// <summary>
    /// The entry's name must equal CurrentLanguage exactly. If the fitting row lacks the language,
    /// later rows are not tried. Either miss gives null, which InitializeByVersionConfig turns into
    /// Failed.
    /// </summary>
    private static I18NLocalizeLanguageConfig? FindConfig(Pb.I18NVersionLocalConfigAry? versions)
    {
        if (GetCurrentVersionLocalConfig(versions) is not { } version)
        {
            Debug.LogError($"{logTag} Can not find config for current version");
            return null;
        }
        string language = Language.CurrentLanguage;
        var entry = version.ary.Find(e => e.name == language);
        if (entry == null)
            Debug.LogError($"{logTag} cannot find local config of {language}");
        return I18NLocalizeLanguageConfig.CopyFromProtobuf(entry);
    }

    /// <summary>
    /// The first fitting row wins, so a narrow rule must stand before a broad one that also fits.
    /// </summary>
    private static Pb.I18NVersionLocalConfig? GetCurrentVersionLocalConfig(Pb.I18NVersionLocalConfigAry? versions) =>
        versions?.ary.Find(static row => IsForVersion(row.version, GameConfig.FullVersion));

    /// <summary>A beginning of the version, or an expression that finds something in it. One that is broken or takes too long finds nothing.</summary>
    internal static bool IsForVersion(string rule, string version)
    {
        // For version 1.4.2 the rule 1.4 fits here already. The rule RegEx|^1\.[34] fails here,
        // loses its prefix below and fits as the expression ^1\.[34].
        if (version.StartsWith(rule, StringComparison.Ordinal))
            return true;
        if (!rule.StartsWith(I18NConstDefine.VersionRegexPrefix, StringComparison.Ordinal))
            return false;
        try
        {
            // The rule comes with the config table, so the limit of 0.1 seconds keeps a costly
            // expression from holding up the game.
            return Regex.IsMatch(version, rule[I18NConstDefine.VersionRegexPrefix.Length..], RegexOptions.None, TimeSpan.FromSeconds(.1));
        }
        catch (Exception e) when (e is ArgumentException or RegexMatchTimeoutException)
        {
            Debug.LogError($"{logTag} {rule}: {e.Message}");
            return false;
        }
    }

    private void InitFinish(bool result)
    {
        if (!result)
            Debug.LogError($"{logTag} init failed");
        // The status changes before the event, so that listeners can already query.
        _initStatus = result ? E_I18NINITSTATUS.Success : E_I18NINITSTATUS.Failed;
        OnInitializeComplete?.Invoke(result);
    }

    /// <summary>
    /// Not ready and not found look alike to the caller: both give null.
    /// </summary>
    private T? Query<T>(string key, string resType) where T : class
    {
        if (!IsInitedSuccess)
        {
            // The check spares building the message for each query while logging is off.
            if (Debug.enabled)
                Debug.LogWarning(StringUtils.Format("[I18NManager] not initialized(status={0}) while query asset: name={1}, type={2}", _initStatus, key, resType));
            return null;
        }
        return _curLocalizedResManager != null && _curLocalizedResManager.Query<T>(out var result, key, resType) ? result : null;
    }

    public string? QueryText(string key, string type) => Query<string>(key, type);
    public Sprite? QuerySprite(string key, string type) => Query<Sprite>(key, type);

    /// <summary>Asked for every text: silent and empty until there are remote ones.</summary>
    public string QueryLanguageText(string key) =>
        IsInitedSuccess && Contains(key, I18NGameResType.Language) ? QueryText(key, I18NGameResType.Language) ?? "" : "";

    /// <summary>The name of the picture that the content server has for a key; empty without one.</summary>
    public string QueryCdnImageUrl(string key) => QueryText(key, I18NGameResType.CdnImageUrl) ?? "";
    /// <summary>
    /// The table has its entries per platform: the key hero is looked up as hero, a dot and the
    /// platform folder.
    /// </summary>
    public string? QueryDynamicAssetBundleName(string key) => QueryText($"{key}.{Utils.GetPlatformFolder()}", I18NGameResType.AssetBundleTable);

    /// <summary>
    /// Appends numbers from 0 to the key, and the first gap ends the list: with tip0, tip1 and tip3
    /// present, the key tip gives two texts. Without tip0 the result is null, not an empty array.
    /// </summary>
    public string[]? QueryTextArray(string key, string type)
    {
        var texts = new List<string>();
        while (QueryText(key + texts.Count, type) is { } text)
            texts.Add(text);
        return texts.Count > 0 ? [.. texts] : null;
    }

    public string[]? QueryLanguageTextArray(string key) => QueryTextArray(key, I18NGameResType.Language);

    /// <summary>
    /// Unlike QueryTextArray this gives an empty dictionary, not null, when nothing is found or
    /// nothing is loaded yet.
    /// </summary>
    public Dictionary<string, string> QueryTextList(string key, string type) =>
        IsInitedSuccess && _curLocalizedResManager != null && _curLocalizedResManager.QueryLikeKey(out var texts, key, type) ? texts : [];

    public Dictionary<string, string> QueryLanguageTextLikeKey(string key) => QueryTextList(key, I18NGameResType.Language);
    public Dictionary<string, string> QueryCdnImageUrlLikeKey(string key) => QueryTextList(key, I18NGameResType.CdnImageUrl);

    /// <summary>
    /// Before a successful start this answers false without the warning that Query logs.
    /// </summary>
    public bool Contains(string key, string resType) => IsInitedSuccess && _curLocalizedResManager?.Contains(key, resType) == true;

    public void Dispose()
    {
        _initRoutine?.Stop();
        DisposeLocalizeResManager();
        // Reset last, so that whatever stopping the routine leaves in the status ends as None.
        // Left at Ing, it would make Initialize refuse every new run.
        _initStatus = E_I18NINITSTATUS.None;
    }

    private void DisposeLocalizeResManager()
    {
        _curLocalizedResManager?.Dispose();
        _curLocalizedResManager = null;
    }
}
