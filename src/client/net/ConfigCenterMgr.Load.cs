/*
 * Brings tables into memory by comparing two records: the server's, which names the current file
 * of each table, and the local one, which names the file the cache holds. InitAndPreLoad gets the
 * server's record, starts the needed downloads together and then has LoadConfig take the tables
 * one by one, from the cache or through DownloadConfig. Both ways end in ProtobufDecode, which
 * fills _configDict. ReloadRecordConfig sends a running game down the same path. The routines
 * return nothing, so callers read the outcome from flags and from IsConfigLoaded.
 */
using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// The server's record, and how tables get into memory.
public sealed partial class ConfigCenterMgr
{
    /// <summary>
    /// Not a table: under this key the local record keeps the program version that last set up the
    /// server's record.
    /// </summary>
    private const string ServerRecordVersionKey = nameof(ServerRecordVersionKey);
    private const int RecordAttempts = 2, TableAttempts = 2;

    /// <summary>What the preload has asked for and nobody has read yet, by address.</summary>
    private readonly Dictionary<string, TableFetch> _onTheWay = [];

    private bool _isSetupServerRecordSuccess, _isReloading;

    private static string PackageVersion => GameConfig.FullVersion;

    /// <summary>
    /// The address root has to end in a slash, as none is added here.
    /// </summary>
    private static string GetUrl(string fileName) => $"{GameConfig.CdnUrl}config/{fileName}";

    /// <summary>Before the game starts: the record of that name, then the tables that nothing works without.</summary>
    public IEnumerator InitAndPreLoad(string cdnRoot, string serverConfig)
    {
        IsPreLoadSuccess = false;
        // Set before anything else, because GetUrl builds the addresses from it.
        GameConfig.CdnUrl = cdnRoot;
        yield return SetupServerRecord(serverConfig);
        if (!_isSetupServerRecordSuccess)
        {
            PreLoadFailConfigKey = ConfigKeys.ConfigRecordJson;
            Debug.Log($"{logTag} SetupServerRecordSuccess fail");
            yield break;
        }
        // Has to follow SetupServerRecord, which compares the former value. Set earlier, it would
        // make a record saved by another program version look current.
        SetRecordConfigInfo(ServerRecordVersionKey, PackageVersion);
        // All set out at once and are read in their order: eight ways one after the other kept the login window waiting on a slow line.
        foreach (string configKey in ConfigKeys.s_preLoadConfigList)
            if (_serverRecordDict.TryGetValue(configKey, out string? wanted) && GetRecordConfigInfo(configKey).fileName != wanted)
                _onTheWay[GetUrl(wanted)] = new TableFetch(GetUrl(wanted), TableAttempts);
        foreach (string configKey in ConfigKeys.s_preLoadConfigList)
        {
            // With false, the local record is not written after each table but once, when all have
            // loaded.
            yield return LoadConfig(configKey, false);
            if (IsConfigLoaded(configKey))
                continue;
            // Downloads not yet read are dropped, so the next try asks for them anew.
            _onTheWay.Clear();
            PreLoadFailConfigKey = configKey;
            Debug.Log($"{logTag} IsConfigLoaded fail key: {configKey}");
            yield break;
        }
        SaveConfigInfoToFile();
        IsPreLoadSuccess = true;
    }

    public IEnumerator SetupServerRecord(string recordFileName)
    {
        Debug.Log($"{logTag} SetupServerRecord");
        _isSetupServerRecordSuccess = false;
        JObject? record = null;
        // The saved copy counts only if program version and record name both match. If it cannot
        // be parsed, record stays null and the download below follows.
        if (GetRecordConfigInfo(ServerRecordVersionKey).fileName == PackageVersion && GetRecordConfigInfo(ConfigKeys.ConfigRecordJson).fileName == recordFileName)
            record = ParseRecord(ReadFileText(RecordJsonFileName), "file");
        for (int attempt = 1; record == null && attempt <= RecordAttempts; attempt++)
            yield return DownloadHelper.DownloadText(GetUrl(recordFileName), text => record = ParseRecord(text, GetUrl(recordFileName)), 10 * attempt);
        if (record == null)
        {
            Debug.Log($"{logTag} recordJson == null");
            yield break;
        }
        // Reached with a readable record only. Remembering the name after a failure would make
        // ReloadRecordConfig take it for known and not ask again.
        SetRecordConfigInfo(ConfigKeys.ConfigRecordJson, recordFileName);
        // Keys this program has neither a type nor a parser for are left out, since ProtobufDecode
        // could not read them. Entries the new record lacks keep their former names.
        foreach (var (configKey, fileName) in record)
            if (ConfigKeys.s_keyTypeDict.ContainsKey(configKey) || ConfigKeys.s_keyParserDict.ContainsKey(configKey))
                _serverRecordDict[configKey] = JsonUtils.ToString(fileName);
        WriteFileText(record.ToString(Formatting.None), RecordJsonFileName);
        _isSetupServerRecordSuccess = true;
    }

    private static JObject? ParseRecord(string text, string from)
    {
        // Anything but a JSON object becomes null, which SetupServerRecord takes as a failed
        // attempt.
        var record = JsonUtils.Parse(text) as JObject;
        if (record != null)
            Debug.Log($"{logTag} Read record json from {from}, json count = {record.Count}");
        return record;
    }

    /// <summary>One load of a table; whoever comes while it runs shares its end. Ask <see cref="IsConfigLoaded"/> how it went.</summary>
    public IEnumerator LoadConfig(string configKey, bool needSaveConfigInfoFile)
    {
        if (!_serverRecordDict.TryGetValue(configKey, out string? named))
        {
            Debug.LogError($"{logTag} No server text for configKey : {configKey}");
            yield break;
        }
        // Add returns false while another routine loads this table. The latecomer then waits and
        // leaves without a try of its own.
        if (!_isLoadingDict.Add(configKey))
        {
            yield return Wait.While(() => _isLoadingDict.Contains(configKey));
            yield break;
        }
        try
        {
            string wanted;
            do
            {
                // Remembers the name this round works for. If the record changes from "a" to "b"
                // during the download of "a", the loop condition sees the difference and goes
                // round again for "b".
                wanted = named;
                if (GetRecordConfigInfo(configKey).fileName == wanted)
                    yield return LoadFromLocal(configKey);
                // Also reached when the cached file was missing or could not be decoded, so a
                // broken cache leads to a download.
                if (!IsConfigLoaded(configKey))
                    yield return DownloadConfig(configKey, wanted, needSaveConfigInfoFile, TableAttempts);
            }
            // The server can have named a newer one meanwhile.
            while (_serverRecordDict.TryGetValue(configKey, out named) && named != wanted);
        }
        finally
        {
            // In a finally, because a key left behind after an exception would keep later callers
            // waiting for ever.
            _isLoadingDict.Remove(configKey);
        }
    }

    public IEnumerator DownloadConfig(string configKey, string fileName, bool needSaveConfigInfoFile, int retryTimes)
    {
        string url = GetUrl(fileName);
        // Takes over the download the preload has begun for this address, and removes it so that
        // it is used once. Otherwise a new one starts.
        if (!_onTheWay.Remove(url, out var fetch))
            fetch = new TableFetch(url, retryTimes);
        yield return fetch.Way;
        // All attempts failed: the table in memory and the local record stay as they were.
        if (fetch.Bytes is not { } bytes)
            yield break;
        Debug.Log($"{logTag} Download config file success, url = {url} {bytes.Length}");
        yield return ProtobufDecode(configKey, bytes);
        yield return WriteBeside(configKey, bytes);
        Debug.Log($"{logTag} Config file has saved to {configKey}");
        // Follows the write. Named earlier, the new file could get into a saved record while the
        // cache still held the old bytes.
        SetRecordConfigInfo(configKey, fileName);
        if (needSaveConfigInfoFile)
            SaveConfigInfoToFile();
    }

    /// <summary>Beside the game, as many features want their tables in the same frame. Bytes that cannot be read leave an earlier table in its place.</summary>
    public IEnumerator ProtobufDecode(string configKey, byte[] configBytes)
    {
        var table = new Background<object>(() => ConfigKeys.s_keyTypeDict.TryGetValue(configKey, out var type)
            ? ProtocolHelper.Deserialize(type, configBytes)!
            : ConfigKeys.s_keyParserDict[configKey].Read(configBytes));
        // The background work only returns the table; it is put into _configDict after this wait,
        // back in the routine.
        yield return table.Done;
        if (table.Result is { } read)
            _configDict[configKey] = read;
        else
            Debug.LogError($"{logTag} Change config stream to object fail with configKey = {configKey} {table.Error?.Message}");
    }

    /// <summary>The server has newer tables. Every heartbeat says so until they are here.</summary>
    public void ReloadRecordConfig(string configName)
    {
        string known = GetRecordConfigInfo(ConfigKeys.ConfigRecordJson).fileName;
        // The known name changes once a new record has been read, so after a failed download a
        // later call with the same name tries again.
        if (configName == known || _isReloading)
            return;
        Debug.Log($"{logTag} ReloadRecordConfig configName: {configName} old fileName:{known}");
        CoroutineProxy.Start(ReloadConfig(configName));
    }

    private IEnumerator ReloadConfig(string configName)
    {
        _isReloading = true;
        try
        {
            // Without update information the present address root stays in use.
            var content = LoginMgr.Instance.UpdateInfo?.ResourceInfo;
            yield return InitAndPreLoad(content == null ? GameConfig.CdnUrl : content.CdnHost + content.ResourcePath, configName);
        }
        finally
        {
            _isReloading = false;
        }
        // Sent after the flag is down, so a listener may ask for another reload. It also follows a
        // preload that ended early; IsPreLoadSuccess tells the two apart.
        EventCenter.Invoke(EventNames.ConfigChangeEvent);
    }
}
