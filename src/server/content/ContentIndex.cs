using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>
/// The tables under names that change with their contents, and the record that lists them: clients keep every file that they
/// have seen for ever, so nothing may change under its old name.
/// </summary>
public sealed class ContentIndex
{
    private readonly Dictionary<string, byte[]> _files = [];

    public ContentIndex(Tables tables)
    {
        var record = new JObject();
        // A table that nobody has written yet has no rows; without it every feature that asks would report a failure.
        foreach (string name in ConfigKeys.s_keyParserDict.Keys.Concat(ConfigKeys.s_keyTypeDict.Keys).Select(Path.GetFileNameWithoutExtension).OfType<string>())
        {
            byte[] bytes = tables.Has(name) ? tables.Bytes(name) : [];
            string file = $"{name}_{Digest(bytes)}{Tables.Ending}";
            record[name + Tables.Ending] = file;
            _files[file] = bytes;
        }
        byte[] text = Encoding.UTF8.GetBytes(record.ToString(Formatting.None));
        RecordDigest = Digest(text);
        _files[RecordName] = text;
    }

    /// <summary>What heartbeats say, so that clients notice newer tables.</summary>
    public string RecordDigest { get; }

    public string RecordName => $"config_md5_{RecordDigest}.json";

    public byte[]? File(string name) => _files.GetValueOrDefault(name);

    private static string Digest(byte[] bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes))[..32];
}
