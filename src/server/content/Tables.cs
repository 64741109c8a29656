using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>
/// The configuration tables. Each is a JSON file with a list of rows, named like the table; clients get them in the binary
/// form, and features of the server read the same rows.
/// </summary>
public sealed class Tables
{
    /// <summary>What clients put behind a table's name.</summary>
    public const string Ending = ".bytes";

    private readonly Dictionary<string, object> _byName;

    /// <exception cref="InvalidDataException">A file names no table, or a row does not fit it.</exception>
    public Tables(string folder)
    {
        string[] files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.json") : [];
        try
        {
            // On all cores, as these take most of the servers' start.
            _byName = files.AsParallel().Select(static file => (Name: Path.GetFileNameWithoutExtension(file), Table: Read(file))).ToDictionary(static t => t.Name, static t => t.Table);
        }
        catch (AggregateException e) when (e.InnerException is InvalidDataException fault)
        {
            throw fault;
        }
    }

    public bool Has(string name) => _byName.ContainsKey(name);

    /// <summary>The table that holds messages of this type.</summary>
    public T Get<T>(string name) where T : class =>
        _byName.GetValueOrDefault(name) as T ?? throw new InvalidDataException($"The table {name} is missing.");

    /// <summary>Puts a table in whose rows are not written but found out.</summary>
    public void Set(string name, object table) => _byName[name] = table;

    /// <summary>Null for a table that nobody has written yet.</summary>
    public object? Find(string name) => _byName.GetValueOrDefault(name);

    public static byte[] Bytes(object? table) => table is IMessage message ? message.ToByteArray() : ProtocolHelper.Serialize(table) ?? [];

    private static object Read(string file)
    {
        try
        {
            return Read(Path.GetFileNameWithoutExtension(file), JArray.Parse(File.ReadAllText(file)));
        }
        catch (Exception e) when (e is JsonException or InvalidProtocolBufferException or InvalidDataException or InvalidCastException)
        {
            throw new InvalidDataException($"{file}: {e.Message}", e);
        }
    }

    private static object Read(string name, JArray rows)
    {
        if (ConfigKeys.s_keyTypeDict.TryGetValue(name + Ending, out Type? older))
            return new JObject { ["ary"] = rows }.ToObject(older)!;
        MessageParser? parser = ConfigKeys.s_keyParserDict.GetValueOrDefault(name + Ending) ?? OwnTable(name);
        return Fill(parser?.ParseFrom(ByteString.Empty) ?? throw new InvalidDataException("no such table"), rows);
    }

    private static MessageParser? OwnTable(string name) =>
        SnoutkinTableReflection.Descriptor.MessageTypes.FirstOrDefault(type => type.Name == name + "ConfigAry")?.Parser;

    private static IMessage Fill(IMessage table, JArray rows)
    {
        FieldDescriptor field = table.Descriptor.FindFieldByNumber(1);
        var list = (IList)field.Accessor.GetValue(table);
        foreach (JToken row in rows)
            list.Add(JsonParser.Default.Parse(row.ToString(Formatting.None), field.MessageType));
        return table;
    }
}
