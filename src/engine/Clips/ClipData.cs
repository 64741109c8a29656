using System.Text;
using System.Xml;
using System.Xml.Linq;

namespace Snoutkin.Engine;

/// <summary>Something that a clip says at a time.</summary>
public readonly record struct ClipEvent(float Time, string Name, string Text);

/// <summary>A part that belongs to the figure itself, with its place at rest.</summary>
internal sealed record FigurePart(string Name, string? Picture, NodePlace Place, bool IsActive, List<FigurePart> Children);

public sealed class Clip
{
    internal Clip(string name, float seconds, ClipEvent[] events, ClipTrack[] tracks, string? next) =>
        (Name, Seconds, Events, Tracks, Next) = (name, seconds, events, tracks, next);

    public string Name { get; }
    public float Seconds { get; }

    /// <summary>In order of their times.</summary>
    public IReadOnlyList<ClipEvent> Events { get; }

    /// <summary>What plays by itself afterwards.</summary>
    public string? Next { get; }
    internal ClipTrack[] Tracks { get; }
}

/// <summary>The clips of one figure, animated window or button, with its skins and, if it has some, its own parts.</summary>
public sealed class ClipData(string name) : Asset(name)
{
    /// <summary>The path by which the list of awaited clips calls it.</summary>
    public string Path { get; internal init; } = name;

    /// <summary>The atlas of its pictures, unless the player has another sheet.</summary>
    public string Pictures { get; internal init; } = "";

    internal Dictionary<string, Clip> Clips { get; } = [];
    internal Dictionary<string, Dictionary<string, string>> Skins { get; } = [];
    internal Dictionary<(string From, string To), float> Mixes { get; } = [];
    internal List<FigurePart> Figure { get; } = [];

    /// <summary>In the order of the file.</summary>
    public IReadOnlyCollection<Clip> All => Clips.Values;

    internal string PathOf(string picture) => picture.Contains('/') || Pictures.Length == 0 ? picture : $"{Pictures}/{picture}";

    /// <summary>The asset paths of all pictures that it names. Without an atlas of its own the names belong to the player's sheet.</summary>
    public IEnumerable<string> PicturePaths => Figure.SelectMany(PicturesOf)
        .Concat(Skins.Values.SelectMany(static s => s.Values))
        .Concat(Clips.Values.SelectMany(static c => c.Tracks).Where(static t => t.Channel == ClipChannels.Picture).SelectMany(static t => t.Keys).Select(static k => k.Picture))
        .Select(PathOf).Where(static p => p.Contains('/')).Distinct();

    private static IEnumerable<string> PicturesOf(FigurePart part)
    {
        var below = part.Children.SelectMany(PicturesOf);
        return part.Picture == null ? below : below.Prepend(part.Picture);
    }

    public Clip? Find(string name) => Clips.GetValueOrDefault(name);

    /// <summary>Reads a clip file. Throws a <see cref="TemplateException"/> that lists everything wrong in it.</summary>
    /// <param name="file">Named in messages.</param>
    public static ClipData Read(string path, string file, XElement root) => new ClipReader(file).Read(path, root);

    internal static ClipData Read(string path, byte[] xml)
    {
        try
        {
            return Read(path, path, XElement.Parse(Encoding.UTF8.GetString(xml), LoadOptions.SetLineInfo));
        }
        catch (XmlException e)
        {
            throw new TemplateException([new SourceProblem(path, e.LineNumber, e.Message)]);
        }
    }
}
