/*
 * Turns a resource list in bytes into a table of I18NResConf entries that keeps the order of the
 * list. Parse decodes the text and picks the reader by type; both readers reduce their format to
 * rows of name and value pairs, and Of builds the table from these. An unsupported type or a text
 * that cannot be parsed is logged and gives null.
 */
using System.Text;
using System.Xml;
using System.Xml.Linq;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>One resource of a language: its name, where it lies and what it is.</summary>
public sealed class I18NResConf
{
    public string name { get; private set; } = "";
    public string resourcePath { get; private set; } = "";
    public string unpackerType { get; private set; } = "";

    /// <summary>
    /// Names must match exactly, case included. Others are ignored, so a list may carry more fields
    /// than these, and a missing field stays empty.
    /// </summary>
    public void Set(string propertyName, string propertyValue)
    {
        switch (propertyName)
        {
            case nameof(name): name = propertyValue; break;
            case nameof(resourcePath): resourcePath = propertyValue; break;
            case nameof(unpackerType): unpackerType = propertyValue; break;
        }
    }

    public override string ToString() => StringUtils.Format("name={0}, resourcePath={1}, unpackerType={2}", name, resourcePath, unpackerType);
}

/// <summary>The list of a language's resources, as JSON or XML.</summary>
public sealed class I18NResConfTable
{
    private readonly OrderedDictionary<string, I18NResConf> _resConfigTable = [];

    /// <summary>
    /// A later entry with the same name replaces the earlier one but takes over its place in the
    /// order.
    /// </summary>
    public void AddConfItem(I18NResConf resConf) => _resConfigTable[resConf.name] = resConf;

    public I18NResConf? GetResConf(string name)
    {
        if (_resConfigTable.TryGetValue(name, out var conf))
            return conf;
        Debug.LogError("[I18NResConfTable] cannot find resconf, name=" + name);
        return null;
    }

    public List<I18NResConf> GetResConfList() => [.. _resConfigTable.Values];

    public static I18NResConfTable? Parse(string type, byte[] data)
    {
        // GetString keeps a byte order mark as the first character, where a parser can reject it.
        string text = Encoding.UTF8.GetString(data).TrimStart('\uFEFF');
        switch (type.ToLowerIgnoreLocation())
        {
            case I18NConstDefine.I18NConfParserType_Json:
                return ParseJson(text);
            case I18NConstDefine.I18NConfParserType_Xml:
                return ParseXml(text);
            default:
                Debug.LogError("[I18NResConfTable] not supported conf type:" + type);
                return null;
        }
    }

    private static I18NResConfTable? ParseJson(string text)
    {
        // A row that is not an object is treated as one without properties: it gives an entry with
        // empty fields under the empty name and does not stop the parse.
        if (JsonUtils.Parse(text) is JArray rows)
            return Of(rows.Select(static row => (row as JObject ?? []).Properties().Select(static p => (p.Name, JsonUtils.ToString(p.Value)))));
        Debug.LogError("[I18NResConfTableParser_JSON] parse error, json:" + text);
        return null;
    }

    private static I18NResConfTable? ParseXml(string text)
    {
        try
        {
            // The text comes from outside: it may name no other files.
            using var reader = XmlReader.Create(new StringReader(text), new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null });
            // Only direct children of the root count, whatever they are called, and those without
            // attributes are left out.
            return Of(XElement.Load(reader).Elements().Where(static e => e.HasAttributes)
                .Select(static e => e.Attributes().Select(static a => (a.Name.LocalName, a.Value))));
        }
        catch (XmlException)
        {
            Debug.LogError("[I18NResConfTableParser_XML] parse res conf error. xml:" + text);
            return null;
        }
    }

    private static I18NResConfTable Of(IEnumerable<IEnumerable<(string Name, string Value)>> rows)
    {
        var table = new I18NResConfTable();
        foreach (var row in rows)
        {
            var conf = new I18NResConf();
            foreach (var (name, value) in row)
                conf.Set(name, value);
            table.AddConfItem(conf);
        }
        return table;
    }
}
