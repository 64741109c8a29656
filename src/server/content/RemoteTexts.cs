using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>Texts that take the place of those that clients brought along: a file for each language in the content's folder "i18n".</summary>
internal static class RemoteTexts
{
    /// <summary>A client whose language is not here reports a failure, so each has an entry, if only an empty one.</summary>
    private static readonly string[] s_languages =
        ["English", "Chinese", "ChineseTraditional", "Thai", "Vietnamese", "German", "French", "Indonesian", "Portuguese", "Romanian", "Spanish", "ChineseSimplified"];

    /// <param name="address">Where the files will be found.</param>
    /// <returns>The table that leads each language to its files.</returns>
    public static Pb.I18NVersionLocalConfigAry AddTo(IDictionary<string, byte[]> files, string address, string? contentFolder)
    {
        var everyVersion = new Pb.I18NVersionLocalConfig { version = "" };
        foreach (string language in s_languages)
        {
            var resources = new JArray();
            string texts = Path.Combine(contentFolder ?? "", "i18n", language + ".txt");
            if (contentFolder != null && File.Exists(texts))
                resources.Add(new JObject
                {
                    ["name"] = "Language",
                    ["unpackerType"] = "stringtable",
                    ["resourcePath"] = address + Add(files, language, ".txt", File.ReadAllBytes(texts)),
                });
            everyVersion.ary.Add(new Pb.I18NLocalConfig
            {
                name = language,
                retrieverType = "http",
                resourcePath = address + Add(files, language, ".json", Encoding.UTF8.GetBytes(resources.ToString(Formatting.None))),
            });
        }
        var table = new Pb.I18NVersionLocalConfigAry();
        table.ary.Add(everyVersion);
        return table;
    }

    private static string Add(IDictionary<string, byte[]> files, string language, string ending, byte[] bytes)
    {
        string name = $"i18n_{language}-{ContentIndex.Digest(bytes)}{ending}";
        files[name] = bytes;
        return name;
    }
}
