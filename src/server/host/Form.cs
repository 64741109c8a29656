using System.Globalization;
using System.Net;
using System.Security.Cryptography;
using System.Text;

namespace Snoutkin.Server;

/// <summary>The fields of a posted form in their order. A name may come twice: the feature's own field first, the transport's after it.</summary>
public sealed class Form
{
    private readonly List<(string Name, string Value)> _fields = [];

    public static Form Parse(ReadOnlySpan<byte> body)
    {
        var form = new Form();
        foreach (string part in Encoding.UTF8.GetString(body).Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            int at = part.IndexOf('=');
            form._fields.Add(at < 0
                ? (WebUtility.UrlDecode(part), "")
                : (WebUtility.UrlDecode(part[..at]), WebUtility.UrlDecode(part[(at + 1)..])));
        }
        return form;
    }

    public bool Has(string name) => _fields.Exists(field => field.Name == name);

    /// <summary>The first value under the name, empty when there is none.</summary>
    public string Text(string name) => _fields.Find(field => field.Name == name).Value ?? "";

    /// <summary>
    /// What both copies of a repeated request share and no other request has: the transport's time, which comes after the feature's
    /// own field of that name, and all that was said. Empty without that time.
    /// </summary>
    public string Stamp => _fields.FindLast(static entry => entry.Name == "time").Value is { Length: > 0 } time ? $"{time} {Digest()}" : "";

    private string Digest() =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('&', _fields.Select(static entry => $"{entry.Name}={entry.Value}")))))[..16];

    public long Number(string name, long otherwise = 0) =>
        long.TryParse(Text(name), NumberStyles.Integer, CultureInfo.InvariantCulture, out long value) ? value : otherwise;
}
