/*
 * Keeps the sentences of the other inhabitants, read from one text file per language and sorted by
 * section. In builds one entry per folder name and reuses it; the constructor reads English first
 * and then the language, so a translated section replaces the whole English one. Answers is split
 * once while loading, the other properties look up their section on each access, and a section in
 * neither file throws.
 */
using System.Collections.Concurrent;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>What the other inhabitants say, in one language of the game. "tables/talks/English.txt" tells how it is written.</summary>
internal sealed class ChatTalks
{
    private const string English = nameof(English), Between = " | ";

    private static readonly ConcurrentDictionary<string, ChatTalks> s_all = [];
    private readonly Dictionary<string, string[]> _lines = [];

    private ChatTalks(string language)
    {
        // What nobody has translated yet is said in English.
        foreach (string one in (string[])[English, language])
            Read(Path.Combine(GameFiles.Folder, "tables", "talks", one + ".txt"));
        // Needs both files read. "hi, hey: Hello | Good day" becomes the words "hi" and "hey" with
        // two answers; the limit of 2 leaves a later ": " inside the answers.
        Answers = [.. _lines["answers"].Select(static line => line.Split(": ", 2)).Select(static parts => (parts[0].Split(", "), parts[1].Split(Between)))];
    }

    /// <summary>In the language of whoever hears it.</summary>
    public static ChatTalks For(Player listener) => In(listener.Record<AccountRecord>().Language);

    public static ChatTalks In(string language) => s_all.GetOrAdd(GameWords.FolderOf(language), static folder => new ChatTalks(folder));

    private void Read(string file)
    {
        string kind = "";
        var lines = new List<string>();
        // The added "[]" closes the last section, which would otherwise be lost. A missing file
        // yields just that line and changes nothing.
        foreach (string line in (File.Exists(file) ? File.ReadLines(file) : []).Append("[]"))
        {
            if (line.StartsWith('['))
            {
                // A heading with no lines under it stores nothing, so the English section stays.
                if (lines.Count > 0)
                    _lines[kind] = [.. lines];
                kind = line.Trim('[', ']');
                lines.Clear();
            }
            else if (line.Length > 0 && line[0] != '#')
                lines.Add(line);
        }
    }

    public IEnumerable<string[]> World => _lines["world"].Select(static line => line.Split(Between));
    public IEnumerable<string[]> Clan => _lines["clan"].Select(static line => line.Split(Between));

    /// <summary>Words that a player may have said, and what there is to say to them.</summary>
    public (string[] Words, string[] Answers)[] Answers { get; }
    public string[] Others => _lines["others"];

    public string[] Helpless => _lines["helpless"];
    public string[] Attacked => _lines["attacked"];
    public string[] Blocked => _lines["blocked"];
    public string[] Raided => _lines["raided"];
    public string[] Hit => _lines["hit"];
    public string[] Dethroned => _lines["dethroned"];
    public string[] Parts => _lines["parts"];

    public string[] Thanks => _lines["thanks"];
    public string[] Hunters => _lines["hunters"];
    public string[] Readers => _lines["readers"];
    public string[] Reactions => _lines["reactions"];
    public string Returned => _lines["returned"][0];
    public string Arrived => _lines["arrived"][0];

    public string[] Notices => _lines["notices"];
    public string Support => _lines["support"][0];
}
