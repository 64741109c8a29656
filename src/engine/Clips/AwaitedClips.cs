namespace Snoutkin.Engine;

/// <summary>
/// The clips that code plays and waits for, with the events that it listens for. A line has the path of the clip file, the
/// clip's name and its events; "#" begins a remark.
/// </summary>
public sealed class AwaitedClips
{
    public sealed record Entry(string Path, string Clip, string[] Events, int Line);

    private static readonly AwaitedClips None = new([]);
    private static AwaitedClips? _current;

    private AwaitedClips(List<Entry> entries) => Entries = entries;

    public IReadOnlyList<Entry> Entries { get; }

    /// <summary>The list of the running game, out of its resources.</summary>
    public static AwaitedClips Current
    {
        get => (_current ??= AssetPaths.Find<TextAsset>("clips") is { } list ? Parse(list.Text) : null) ?? None;
        set => _current = value;
    }

    public static AwaitedClips Parse(string text)
    {
        var entries = new List<Entry>();
        int line = 0;
        foreach (string row in text.Split('\n'))
        {
            line++;
            var words = row.Split('#')[0].Split([' ', '\t', '\r'], StringSplitOptions.RemoveEmptyEntries);
            if (words.Length >= 2)
                entries.Add(new Entry(words[0], words[1], words[2..], line));
        }
        return new AwaitedClips(entries);
    }

    /// <summary>The events of a clip. Without a path, those of every clip of that name.</summary>
    public string[] EventsOf(string? path, string clip) =>
        [.. Entries.Where(e => e.Clip == clip && (path == null || e.Path == path)).SelectMany(static e => e.Events).Distinct()];
}
