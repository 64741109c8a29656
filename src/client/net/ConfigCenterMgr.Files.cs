/*
 * Keeps downloaded tables in a folder and falls back on the copies built into the program. A
 * record beside them names, for each cached table, the server file it came from; comparing that
 * name with the server's tells whether the cache is current. The record is read once, changed in
 * memory by SetRecordConfigInfo, and reaches the disk when SaveConfigInfoToFile is called.
 */
using System.Collections;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>From which file of the content server a cached table came.</summary>
public sealed record ConfigInfo(string fileName);

// The cache folder and the copies that come with the program.
public sealed partial class ConfigCenterMgr
{
    private const string ConfigFolderName = "ConfigCenter", ConfigInfoFileName = "ConfigInfo.bytes", RecordJsonFileName = "gaeBytes.json";
    private static readonly ConfigInfo Unknown = new("");

    /// <summary>What the cache holds; read when it is first needed.</summary>
    private Dictionary<string, ConfigInfo>? _localRecordDict;

    private static string Folder => DataFolder.File(ConfigFolderName);

    public static string GetConfigPersistentPath(string fileName) => Path.Combine(Folder, fileName);

    /// <summary>
    /// Built-in copies are named without their extension: "ConfigInfo.bytes" becomes
    /// "ConfigCenter/ConfigInfo".
    /// </summary>
    private static string GetConfigResourcePath(string fileName) =>
        $"{ConfigFolderName}/{Path.GetFileNameWithoutExtension(fileName)}";

    /// <summary>
    /// A key without an entry gives an empty file name, which matches no named server file and so
    /// leads to a download.
    /// </summary>
    public ConfigInfo GetRecordConfigInfo(string key) => (_localRecordDict ??= LoadLocalRecord()).GetValueOrDefault(key, Unknown);

    private void SetRecordConfigInfo(string key, string fileName) => (_localRecordDict ??= LoadLocalRecord())[key] = new ConfigInfo(fileName);

    private static Dictionary<string, ConfigInfo> LoadLocalRecord()
    {
        byte[]? bytes = ReadCached(ConfigInfoFileName) ?? BuiltInText.ReadBytes(GetConfigResourcePath(ConfigInfoFileName));
        // Text that is no JSON object gives an empty record. Names cannot clash, as a JObject
        // holds each one once.
        return (JsonUtils.Parse(Encoding.UTF8.GetString(bytes ?? [])) as JObject)?.Properties()
            .ToDictionary(static p => p.Name, static p => new ConfigInfo(JsonUtils.ToString(p.Value))) ?? [];
    }

    /// <summary>A cached file always comes before the built-in copy.</summary>
    public IEnumerator LoadFromLocal(string configKey)
    {
        // The cache uses the key as it is, the built-in copy its lower-case form.
        byte[]? bytes = ReadCached(configKey) ?? BuiltInText.ReadBytes(GetConfigResourcePath(configKey.ToLowerIgnoreLocation()));
        if (bytes != null)
            yield return ProtobufDecode(configKey, bytes);
    }

    /// <summary>
    /// An empty cached file counts as missing here, unlike in LoadFromLocal. With no copy at all
    /// the result is an empty text, not null.
    /// </summary>
    public string ReadFileText(string fileName) =>
        Encoding.UTF8.GetString((ReadCached(fileName) is { Length: > 0 } cached ? cached : null) ?? BuiltInText.ReadBytes(GetConfigResourcePath(fileName)) ?? []);

    /// <summary>
    /// Null stands for a missing file and for one that cannot be read, so callers go on to the
    /// built-in copy either way.
    /// </summary>
    private static byte[]? ReadCached(string fileName)
    {
        string file = GetConfigPersistentPath(fileName);
        try
        {
            if (!File.Exists(file))
                return null;
            Debug.Log($"{logTag} Read file[{fileName}] from PersistentDataPath.");
            return File.ReadAllBytes(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Debug.LogError($"{logTag} cannot read {fileName}: {e.Message}");
            return null;
        }
    }

    private void SaveConfigInfoToFile()
    {
        // Needs the record in memory; GetRecordConfigInfo and SetRecordConfigInfo both load it, so
        // one of them has to come first.
        var record = new JObject(_localRecordDict!.Select(static info => new JProperty(info.Key, info.Value.fileName)));
        WriteFileText(record.ToString(Formatting.None), ConfigInfoFileName);
        Debug.Log($"{logTag} Save Config info file to {ConfigInfoFileName}");
    }

    private static void WriteFileText(string text, string fileName) => Write(fileName, Encoding.UTF8.GetBytes(text));

    /// <summary>A full disk costs a download at the next start, no more.</summary>
    private static void Write(string fileName, byte[] bytes) => Log.Guard(() => SafeFile.Write(GetConfigPersistentPath(fileName), bytes), logTag);

    /// <summary>A disk may take longer than a frame.</summary>
    private static Wait WriteBeside(string fileName, byte[] bytes) => new Background<bool>(() =>
    {
        Write(fileName, bytes);
        return true;
    }).Done;

    /// <summary>Forgets the cached files. The tables in memory stay.</summary>
    public void ClearConfig()
    {
        // Delete throws when the folder does not exist.
        if (Directory.Exists(Folder))
            Directory.Delete(Folder, recursive: true);
    }
}
