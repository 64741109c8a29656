using System.Collections.Concurrent;
using System.Globalization;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>The game's words in one of its languages, for letters, inhabitants and pages in the browser. They lie beside the program as they were written.</summary>
public sealed class GameWords
{
    private const string English = "en_us";

    private static readonly Dictionary<string, string> s_folders = new()
    {
        [English] = "English", ["zh_cn"] = "Chinese", ["zh_tw"] = "ChineseTraditional", ["th_th"] = "Thai", ["vi_vn"] = "Vietnamese", ["de_de"] = "German",
        ["fr_fr"] = "French", ["id_id"] = "Indonesian", ["pt_pt"] = "Portuguese", ["ro_ro"] = "Romanian", ["es_mx"] = "Spanish",
    };

    private static readonly ConcurrentDictionary<string, GameWords> s_all = [];
    private readonly Dictionary<string, string> _texts = [];

    private GameWords(string code)
    {
        Code = code[..2];
        foreach (string folder in new[] { s_folders[English], s_folders[code] })
            foreach (string[] parts in Lines(folder))
                _texts[parts[0]] = parts[1];
    }

    /// <summary>As pages name it: "de".</summary>
    public string Code { get; }

    public static GameWords Of(Player player) => In(player.Record<AccountRecord>().Language);

    /// <summary>Where the texts of a language lie; those of English for one that nobody knows.</summary>
    internal static string FolderOf(string code) => s_folders[Known(code)];

    /// <summary>For pages that know no player: what the browser asks for.</summary>
    public static GameWords Of(HttpContext context)
    {
        string wanted = context.Request.Headers.AcceptLanguage.ToString().Split(',', ';')[0].Trim().Replace('-', '_').ToLowerInvariant();
        return In(s_folders.ContainsKey(wanted) ? wanted : s_folders.Keys.FirstOrDefault(code => wanted.Length >= 2 && code.StartsWith(wanted[..2], StringComparison.Ordinal), English));
    }

    private static GameWords In(string code) => s_all.GetOrAdd(Known(code), static known => new GameWords(known));
    private static string Known(string code) => s_folders.ContainsKey(code) ? code : code.StartsWith("Chinese", StringComparison.Ordinal) ? "zh_cn" : English;

    private static IEnumerable<string[]> Lines(string language)
    {
        string folder = Path.Combine(GameFiles.Folder, "BuiltIn", "Localization", language, "Language");
        return Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder, "*.txt").SelectMany(File.ReadLines).Select(static line => line.Split('=', 2, StringSplitOptions.TrimEntries)).Where(static parts => parts.Length == 2 && parts[1].Length > 0)
            : [];
    }

    /// <summary>Null for one that does not exist yet.</summary>
    public string? Island(int id) => _texts.GetValueOrDefault("Island.Name" + id);

    /// <summary>What players call an event.</summary>
    public string NameOf(string activity) => _texts.GetValueOrDefault("Activity.Name." + activity) ?? Text("MainEntrance.EntranceName." + activity);

    public string this[string key] => Text("Checkout." + key);
    public string Text(string key) => _texts.GetValueOrDefault(key, "");

    public string Say(string key, object value) => string.Format(CultureInfo.InvariantCulture, this[key], value);
}
