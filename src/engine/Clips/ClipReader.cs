/*
 * Turns the XML tree of a clip file into one ClipData: figure parts, skins, mixes, and clips whose
 * tracks hold keys in order of time. Read hands each child of the root to ReadElement, and a clip
 * goes on through ReadClip, ReadTracks and ReadKeys down to single keys. The helpers below report
 * bad input by throwing FormatException; Guard turns that into an entry in the shared problem list
 * and reading goes on. Only at the end does Read either return the data or throw the whole list at
 * once, so half-read data never reaches the caller.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Snoutkin.Engine;

/// <summary>
/// Reads what people write about movement:
/// <code>
/// &lt;Clips pictures="Assets/Login/Boat">
///   &lt;Figure>&lt;Part name="hull" picture="hull">&lt;Part name="arm" picture="arm" pos="40 20" pivot="0 0"/>&lt;/Part>&lt;/Figure>
///   &lt;Skin name="night">&lt;Picture part="hull" picture="hull-night"/>&lt;/Skin>
///   &lt;Clip name="idle">
///     &lt;Part name="hull" rotation="0: -3; 1.5: 3; 3: -3" move="0: 0 0; 1.5: 0 6; 3: 0 0"/>
///     &lt;Event at="1.5" name="splash" text="left"/>
///   &lt;/Clip>
/// &lt;/Clips>
/// </code>
/// A key is a time, a value and, if it is not in-out-sine, the ease that leads to it; "hold" jumps. The part "." is the player's own node.
/// </summary>
internal sealed class ClipReader(string file)
{
    /// <summary>
    /// Maps attribute names to channels. The keys also make up the list of allowed names in the
    /// message of ReadTracks.
    /// </summary>
    private static readonly Dictionary<string, ClipChannels> Channels = new()
    {
        ["move"] = ClipChannels.Move, ["scale"] = ClipChannels.Scale, ["rotation"] = ClipChannels.Rotation, ["alpha"] = ClipChannels.Alpha,
        ["color"] = ClipChannels.Color, ["picture"] = ClipChannels.Picture, ["active"] = ClipChannels.Active,
    };

    /// <summary>
    /// Filled by Problem and not emptied between reads, so a second Read on the same reader would
    /// still fail for the problems of the first.
    /// </summary>
    private readonly List<SourceProblem> _problems = [];

    public ClipData Read(string path, XElement root)
    {
        // Without a slash LastIndexOf gives -1, so the slice begins at 0 and the whole path is the
        // name.
        var data = new ClipData(path[(path.LastIndexOf('/') + 1)..]) { Path = path, Pictures = (string?)root.Attribute("pictures") ?? "" };
        if (root.Name.LocalName != "Clips")
            Problem(root, "a clip file begins with <Clips>");
        foreach (var element in root.Elements())
            Guard(element, () => ReadElement(data, element));
        // This waits until all elements are read, because a clip may name a next one that stands
        // further down in the file.
        foreach (var clip in data.All)
            if (clip.Next != null && data.Find(clip.Next) == null)
                Problem(root, $"after \"{clip.Name}\" comes \"{clip.Next}\", which is missing");
        return _problems.Count == 0 ? data : throw new TemplateException(_problems);
    }

    /// <summary>
    /// Whatever this has put into data before it throws does no harm: the problem noted by Guard
    /// keeps Read from returning data.
    /// </summary>
    private void ReadElement(ClipData data, XElement element)
    {
        switch (element.Name.LocalName)
        {
            case "Clip":
                var clip = ReadClip(element);
                if (!data.Clips.TryAdd(clip.Name, clip))
                    Problem(element, $"there are two clips \"{clip.Name}\"");
                break;
            case "Figure":
                data.Figure.AddRange(element.Elements().Select(ReadFigurePart));
                break;
            case "Skin":
                // A later skin of the same name takes the place of the earlier one, whereas a
                // second clip of the same name is a problem.
                var skin = data.Skins[Need(element, "name")] = [];
                foreach (var picture in element.Elements("Picture"))
                    skin[Need(picture, "part")] = Need(picture, "picture");
                break;
            case "Mix":
                data.Mixes[(Need(element, "from"), Need(element, "to"))] = TemplateValues.Number(Need(element, "seconds"));
                break;
            default:
                throw new FormatException("is none of Clip, Figure, Skin, Mix");
        }
    }

    /// <summary>
    /// Calls itself for nested parts. A fault at any depth ends the whole Figure, and is reported
    /// once, at the line of the Figure element.
    /// </summary>
    private FigurePart ReadFigurePart(XElement element)
    {
        var place = new NodePlace();
        foreach (var attribute in element.Attributes())
            if (NodePlace.Names.Contains(attribute.Name.LocalName))
                place.Set(attribute.Name.LocalName, attribute.Value);
            else if (attribute.Name.LocalName is not ("name" or "picture" or "active"))
                throw new FormatException($"{attribute.Name}: a part has no such attribute");
        return new FigurePart(Need(element, "name"), (string?)element.Attribute("picture"), place,
            (string?)element.Attribute("active") != "false", [.. element.Elements("Part").Select(ReadFigurePart)]);
    }

    private Clip ReadClip(XElement element)
    {
        var tracks = new List<ClipTrack>();
        var events = new List<ClipEvent>();
        // Each child has a guard of its own, so one clip can report several faults in a single
        // read.
        foreach (var child in element.Elements())
            Guard(child, () =>
            {
                if (child.Name.LocalName == "Event")
                    events.Add(new ClipEvent(TemplateValues.Number(Need(child, "at")), Need(child, "name"), (string?)child.Attribute("text") ?? ""));
                else if (child.Name.LocalName == "Part")
                    ReadTracks(child, tracks);
                else
                    throw new FormatException("is neither Part nor Event");
            });
        // Keys[^1] is a track's latest key, since ReadKeys and FlipBook never return an empty
        // array and ReadKeys insists on rising times. With keys up to 3 and an event at 1.5 the
        // clip lasts 3 seconds; with neither tracks nor events, 0.
        float end = tracks.Select(static t => t.Keys[^1].Time).Concat(events.Select(static e => e.Time)).DefaultIfEmpty(0).Max();
        float seconds = element.Attribute("seconds") is { } own ? TemplateValues.Number(own.Value) : end;
        // OrderBy is stable, so events at the same time keep their order in the file.
        return new Clip(Need(element, "name"), seconds, [.. events.OrderBy(static e => e.Time)], [.. tracks], (string?)element.Attribute("next"));
    }

    private static void ReadTracks(XElement element, List<ClipTrack> tracks)
    {
        string part = Need(element, "name");
        foreach (var attribute in element.Attributes())
        {
            string name = attribute.Name.LocalName;
            if (name == "name" || name == "every")
                continue;
            // One attribute becomes a whole picture track, and "every" is needed only here, which
            // is why the loop skips it.
            if (name == "pictures")
                tracks.Add(new ClipTrack(part, ClipChannels.Picture, FlipBook(attribute.Value, TemplateValues.Number(Need(element, "every")))));
            else if (Channels.TryGetValue(name, out var channel))
                tracks.Add(new ClipTrack(part, channel, ReadKeys(attribute.Value, channel)));
            else
                throw new FormatException($"{name}: a clip changes only {string.Join(", ", Channels.Keys)} or pictures");
        }
    }

    /// <summary>Pictures that follow one another evenly; the last one stays as long as the others.</summary>
    private static ClipKey[] FlipBook(string pictures, float every)
    {
        var names = pictures.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (names.Length == 0)
            throw new FormatException("pictures: there is none");
        // The last name is added once more only to give the clip its length: "a b c" every 0.5
        // gives a at 0, b at 0.5, c at 1 and c at 1.5. Without that key the clip would end as c
        // appears.
        return [.. names.Append(names[^1]).Select((n, i) => new ClipKey(i * every, default, null, n))];
    }

    private static ClipKey[] ReadKeys(string text, ClipChannels channel)
    {
        var keys = new List<ClipKey>();
        foreach (string part in text.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            int colon = part.IndexOf(':');
            // A key without a colon stands at time 0, so alpha="0.5" is a track with a single,
            // constant key.
            var key = colon < 0 ? ReadKey(0, part, channel) : ReadKey(TemplateValues.Number(part[..colon]), part[(colon + 1)..], channel);
            // Times must rise strictly, because ClipTrack.Sample searches the keys in order and
            // divides by the time between two neighbours.
            if (keys.Count > 0 && key.Time <= keys[^1].Time)
                throw new FormatException($"\"{part}\" does not come after the key before it");
            keys.Add(key);
        }
        return keys.Count > 0 ? [.. keys] : throw new FormatException("there is no key");
    }

    private static ClipKey ReadKey(float time, string text, ClipChannels channel)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToList();
        Ease? ease = Ease.InOutSine;
        // A last word that begins with a letter is the ease, but only if a value stands before it:
        // "0 6 hold" loses its last word, while a lone "true" or picture name stays the value.
        if (words.Count > 1 && char.IsLetter(words[^1][0]))
        {
            ease = words[^1] == "hold" ? null : Enum.TryParse(words[^1], true, out Ease named) ? named : throw new FormatException($"{words[^1]} is no ease");
            words.RemoveAt(words.Count - 1);
        }
        string value = string.Join(' ', words);
        // Active keys carry no ease, whatever was written: Sample takes every value above 0 as on,
        // so blending from false to true would switch the part on too early. The "is var" patterns
        // always match and merely name the parsed value; their default branches are never reached.
        return channel switch
        {
            ClipChannels.Picture => new ClipKey(time, default, null, value),
            ClipChannels.Active => new ClipKey(time, new Vector4(value switch { "true" => 1, "false" => 0, _ => throw new FormatException($"\"{value}\" is neither true nor false") }), null),
            ClipChannels.Color => Color.Parse(value) is var c ? new ClipKey(time, new Vector4(c.R, c.G, c.B, c.A), ease) : default,
            ClipChannels.Alpha or ClipChannels.Rotation => new ClipKey(time, new Vector4(TemplateValues.Number(value)), ease),
            _ => TemplateValues.Point(value) is var p ? new ClipKey(time, new Vector4(p.X, p.Y, 0, 0), ease) : default,
        };
    }

    /// <summary>
    /// Only a missing attribute throws; an empty one is returned as it is.
    /// </summary>
    private static string Need(XElement element, string name) =>
        (string?)element.Attribute(name) ?? throw new FormatException($"<{element.Name.LocalName}> needs the attribute \"{name}\"");

    /// <summary>
    /// Catches FormatException alone; any other exception leaves Read at once, and the problems
    /// gathered so far are not reported.
    /// </summary>
    private void Guard(XElement element, Action read)
    {
        try
        {
            read();
        }
        catch (FormatException e)
        {
            Problem(element, $"<{element.Name.LocalName} {(string?)element.Attribute("name")}> {e.Message}");
        }
    }

    private void Problem(XElement element, string reason) => _problems.Add(new SourceProblem(file, SourcePlace.Line(element), reason));
}
