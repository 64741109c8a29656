using System.Collections;
using System.Globalization;
using System.Text;

namespace Snoutkin.Client;

/// <summary>The fields of a web request in their order, written as <c>new WebForm { { "id", 3 } }</c>. A name may come twice.</summary>
public sealed class WebForm : IEnumerable<KeyValuePair<string, string>>
{
    /// <summary>What logs a player in, and the envelope that holds it once more.</summary>
    private static readonly string[] Hidden = ["_mtkey", "_skey", "deviceToken", "rpcData"];

    private readonly List<KeyValuePair<string, string>> _fields = [];

    public void Add(string name, object? value) =>
        _fields.Add(new KeyValuePair<string, string>(name, Convert.ToString(value, CultureInfo.InvariantCulture) ?? ""));

    public void Add(KeyValuePair<string, string> field) => _fields.Add(field);

    public byte[] ToBytes() => Encoding.UTF8.GetBytes(ToString());

    public override string ToString() => Join(_fields.Select(static f => $"{Uri.EscapeDataString(f.Key)}={Uri.EscapeDataString(f.Value)}"));

    /// <summary>For log lines.</summary>
    public string Describe() => Join(_fields.Select(static f => $"{f.Key}={(Hidden.Contains(f.Key) ? "" : f.Value)}"));

    private static string Join(IEnumerable<string> fields) => string.Join('&', fields);

    public IEnumerator<KeyValuePair<string, string>> GetEnumerator() => _fields.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
