using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>
/// The tables and texts under names that change with their contents, and the record that lists the tables: clients keep every
/// file that they have seen for ever, so nothing may change under its old name. It is put together at the first question,
/// because some files name addresses of this server.
/// </summary>
public sealed class ContentIndex(Tables tables, Addresses addresses, string? contentFolder)
{
    /// <summary>Also those of before: a client that has the old record asks for its files.</summary>
    private readonly ConcurrentDictionary<string, byte[]> _files = [];
    private volatile Lazy<string>? _record;

    /// <summary>A table has changed: clients hear of it with the next heartbeat.</summary>
    public void Renew() => _record = null;

    /// <summary>What heartbeats say, so that clients notice newer tables.</summary>
    public string RecordDigest => (_record ??= new Lazy<string>(Build)).Value;

    public string RecordName => NameOf(RecordDigest);

    public byte[]? File(string name)
    {
        _ = RecordDigest;
        return _files.GetValueOrDefault(name);
    }

    private static string NameOf(string digest) => $"config_md5_{digest}.json";

    private string Build()
    {
        // Made for clients alone, and anew each time: the tables stay as they were written.
        var made = new Dictionary<string, object?>
        {
            [ConfigKeys.I18NRootConfig] = RemoteTexts.AddTo(_files, $"{addresses.Content}config/", contentFolder),
            [ConfigKeys.BulletinBoardConfig] = Notices.ForClients(tables, addresses),
            [ConfigKeys.MessengerShare] = ShareTables.ForClients(tables, addresses),
        };
        var record = new JObject();
        // A table that nobody has written yet has no rows; without it every feature that asks would report a failure.
        foreach (string name in ConfigKeys.s_keyParserDict.Keys.Concat(ConfigKeys.s_keyTypeDict.Keys).Select(Path.GetFileNameWithoutExtension).OfType<string>())
        {
            byte[] bytes = Tables.Bytes(made.GetValueOrDefault(name + Tables.Ending) ?? tables.Find(name));
            string file = $"{name}_{Digest(bytes)}{Tables.Ending}";
            record[name + Tables.Ending] = file;
            _files[file] = bytes;
        }
        byte[] text = Encoding.UTF8.GetBytes(record.ToString(Formatting.None));
        string digest = Digest(text);
        _files[NameOf(digest)] = text;
        return digest;
    }

    internal static string Digest(byte[] bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes))[..32];
}
