/*
 * Turns the XML of one sound into packed bytes. Render checks the root, then hands its children in
 * document order to Add, which mixes them into one SoundTrack or changes what that track already
 * holds, so moving an Echo or a Room changes the result. Finish then levels the whole and
 * SoundFormat.Pack makes the bytes. Numbers go through Number, Pair, Glide and Pitch, which answer
 * an unfit value with a ContentException. Check runs before the values of an element are read, so
 * that a misspelt attribute is reported instead of leaving a default in force.
 */
using System.Globalization;
using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>
/// Reads a sound recipe and renders it. Its root says length (otherwise as long as its parts), rate, volume, loop (tails run on at
/// the beginning), begin (the beat with which a loop begins) and front (music steps back). Its parts, all with "at", "volume" and "pan":
/// <list type="bullet">
/// <item><c>Tone</c>: wave, pitch (Hz or "C5"), to (gliding), for, attack, decay, sustain, release, vibrato, lowpass, highpass.</item>
/// <item><c>Notes</c>: an instrument, or a wave as for a Tone, and a text as <see cref="NoteText"/> reads it.</item>
/// <item><c>Phrase</c>: a name and a text, for the Notes below.</item>
/// <item><c>Ticks</c>: a Tone again and again for "during" seconds, its distance gliding: every=".03 .2".</item>
/// <item><c>Echo</c>: delay, volume; it repeats everything before it. <c>Room</c>: ringing, volume; everything before it stands in a room.</item>
/// </list>
/// </summary>
internal static class SoundRecipe
{
    private const int DefaultRate = 32000;
    /// <summary>
    /// At this velocity a note played by a wave has the tone's own volume; at volume .5, velocity
    /// 45 gives .25.
    /// </summary>
    private const float DefaultVelocity = 90;

    private static readonly HashSet<string> ToneNames =
        ["wave", "pitch", "to", "at", "for", "volume", "pan", "attack", "decay", "sustain", "release", "vibrato", "tremolo", "lowpass", "highpass", "detune"];

    /// <summary>What may stand at the root, for all notes.</summary>
    private static readonly HashSet<string> SharedNames = ["beat", "swing", "human", "breath"];

    /// <summary>
    /// Must stay below the two sets it spreads: static fields are filled in the order they are
    /// written, and the sets would still be null. The shared names are in it so that one Notes can
    /// set its own beat against the root's.
    /// </summary>
    private static readonly HashSet<string> NoteNames = [.. ToneNames, .. SharedNames, "instrument", "velocity", "strum", "times", "pattern", "shift"];

    public static byte[] Render(string file, XElement root, Instruments instruments)
    {
        Check(file, root, "Sound", ["length", "rate", "volume", "loop", "begin", "front", .. SharedNames]);
        int rate = (int)Number(file, root, "rate", DefaultRate);
        if (rate is < 8000 or > 48000)
            throw new ContentException(file, SourcePlace.Line(root), $"rate: {rate} is not between 8000 and 48000");
        bool isLoop = (string?)root.Attribute("loop") == "true";
        // A length of 0, written or missing, lets the track grow with its parts.
        var track = new SoundTrack(rate, Number(file, root, "length", 0), isLoop);
        foreach (var part in root.Elements())
            Add(file, part, track, instruments);
        float[] samples = track.Finish(Number(file, root, "volume", .8f));
        // Rounded to whole frames before doubling, as an odd index would swap left and right. With
        // begin 4, beat .5 and rate 32000 that is 64000 frames, so first is 128000. Without a beat
        // it is 0 and nothing moves.
        int first = (int)MathF.Round(Number(file, root, "begin", 0) * Number(file, root, "beat", 0) * rate) * 2;
        // What stood before that point goes to the end, so in a loop the old end and the old
        // beginning still meet.
        samples = [.. samples.AsSpan(first), .. samples.AsSpan(0, first)];
        return SoundFormat.Pack(samples, new SoundHead(rate, samples.Length / 2, Number(file, root, "beat", 0), (string?)root.Attribute("front") == "true"), isLoop);
    }

    private static void Add(string file, XElement part, SoundTrack track, Instruments instruments)
    {
        switch (part.Name.LocalName)
        {
            case "Tone":
                Check(file, part, "Tone", ToneNames);
                Mix(ToneOf(file, part), track, Number(file, part, "pan", 0));
                break;
            case "Notes":
                Check(file, part, "Notes", NoteNames);
                AddNotes(file, part, track, instruments);
                break;
            // Adds no sound itself; without this case it would end in the error below.
            case "Phrase":
                Check(file, part, "Phrase", ["name"]);
                break;
            case "Ticks":
                Check(file, part, "Ticks", [.. ToneNames, "every", "during"]);
                AddTicks(file, part, track);
                break;
            case "Echo":
                Check(file, part, "Echo", ["delay", "volume"]);
                track.Echo(Number(file, part, "delay", .12f), Number(file, part, "volume", .3f));
                break;
            case "Room":
                Check(file, part, "Room", ["ringing", "volume"]);
                track.AddRoom(Number(file, part, "ringing", 1), Number(file, part, "volume", .2f));
                break;
            default:
                throw new ContentException(file, SourcePlace.Line(part), $"a sound has no <{part.Name.LocalName}>");
        }
    }

    /// <summary>
    /// The volume is 1 because Tone.Render has already worked the tone's own into the samples.
    /// </summary>
    private static void Mix(Tone tone, SoundTrack track, float pan) => track.Mix(tone.Render(track.Rate), tone.At, 1, pan);

    private static Tone ToneOf(string file, XElement e)
    {
        float pitch = Pitch(file, e, (string?)e.Attribute("pitch") ?? "440");
        string wave = (string?)e.Attribute("wave") ?? "sine";
        if (!Enum.TryParse<Wave>(wave, true, out var kind))
            throw new ContentException(file, SourcePlace.Line(e), $"wave: \"{wave}\" is none of {string.Join(", ", Enum.GetNames<Wave>()).ToLowerInvariant()}");
        // Without "to" the tone glides to its own pitch, a ratio of 1, so Tone.Render needs no
        // case for a steady one.
        return new Tone
        {
            Wave = kind,
            Pitch = pitch,
            To = e.Attribute("to") is { } to ? Pitch(file, e, to.Value) : pitch,
            At = Number(file, e, "at", 0),
            For = Number(file, e, "for", .2f),
            Volume = Number(file, e, "volume", .5f),
            Attack = Number(file, e, "attack", .005f),
            Decay = Number(file, e, "decay", .08f),
            Sustain = Number(file, e, "sustain", .6f),
            Release = Number(file, e, "release", .08f),
            Vibrato = Pair(file, e, "vibrato"),
            Tremolo = Pair(file, e, "tremolo"),
            LowPass = Glide(file, e, "lowpass"),
            HighPass = Glide(file, e, "highpass"),
            Detune = Number(file, e, "detune", 0),
        };
    }

    private static void AddTicks(string file, XElement e, SoundTrack track)
    {
        var tone = ToneOf(file, e);
        var (first, last) = Glide(file, e, "every");
        float during = Number(file, e, "during", 1), pan = Number(file, e, "pan", 0);
        // A missing "every" gives 0 for both and is turned away here too. The limit keeps the
        // steps below positive, so that the loop ends.
        if (first < .002f || last < .002f)
            throw new ContentException(file, SourcePlace.Line(e), "every: ticks stand at least .002 apart");
        // The gap is worked out anew from the current time. With every=".03 .2" during 1 second,
        // the first ticks fall at 0, .03 and .0651.
        for (float t = 0; t < during; t += first + (last - first) * t / during)
            Mix(tone with { At = tone.At + t }, track, pan);
    }

    private static void AddNotes(string file, XElement e, SoundTrack track, Instruments instruments)
    {
        // A shared name that is missing here is looked up at the root before the default counts.
        // Other names stay with the element: the root's volume, for one, is the level of the whole
        // sound and must not reach the notes.
        float NumberOf(string name, float otherwise) => Number(file, e.Attribute(name) == null && SharedNames.Contains(name) ? e.Parent! : e, name, otherwise);
        var notes = NoteText.Read(file, e, NumberOf).ToList();
        float pan = Number(file, e, "pan", 0);
        if ((string?)e.Attribute("instrument") is not { } instrument)
        {
            // One tone is the pattern for all the notes. To is replaced along with Pitch, or every
            // note would glide to the same place.
            var tone = ToneOf(file, e);
            foreach (var note in notes)
                Mix(tone with { Pitch = note.Pitch, To = note.Pitch, At = note.At, For = note.For, Volume = tone.Volume * note.Velocity / DefaultVelocity }, track, pan);
        }
        else if (!instruments.Play(instrument, notes, track, Number(file, e, "volume", .5f), pan))
        {
            throw new ContentException(file, SourcePlace.Line(e), $"there is no instrument \"{instrument}\"");
        }
    }

    private static float Pitch(string file, XElement e, string text)
    {
        // Numbers are tried first. One outside the range falls through and fails below as a note
        // name.
        if (float.TryParse(text, CultureInfo.InvariantCulture, out float hertz) && hertz is > 0 and < 20000)
            return hertz;
        // The place of the letter is its semitones above C, the blanks being the black keys: F is
        // 5, A is 9. A single character gets -1 here, so text[1] can be read below.
        int step = text.Length >= 2 ? "C D EF G A B".IndexOf(text[0]) : -1;
        int at = 1;
        if (step >= 0 && text[at] is '#' or 'b')
            step += text[at++] == '#' ? 1 : -1;
        if (step < 0 || !int.TryParse(text.AsSpan(at), CultureInfo.InvariantCulture, out int octave) || octave is < 0 or > 9)
            throw new ContentException(file, SourcePlace.Line(e), $"\"{text}\" is no pitch");
        // Counted from A4, step 9 of octave 4, at 440 Hz. C5 gives 2 to the power of 1 - 9/12,
        // thus 523.25 Hz.
        return 440 * MathF.Pow(2, octave - 4 + (step - 9) / 12f);
    }

    /// <summary>
    /// A missing attribute gives zeros, and a depth of 0 turns vibrato or tremolo off. Exactly one
    /// blank may part the numbers, as two make three pieces. Signs are left to the caller.
    /// </summary>
    private static (float Speed, float Depth) Pair(string file, XElement e, string name)
    {
        if (e.Attribute(name) is not { } attribute)
            return default;
        var parts = attribute.Value.Split(' ');
        return parts.Length == 2 && float.TryParse(parts[0], CultureInfo.InvariantCulture, out float speed) && float.TryParse(parts[1], CultureInfo.InvariantCulture, out float depth)
            ? (speed, depth) : throw new ContentException(file, SourcePlace.Line(e), $"{name}: \"{attribute.Value}\" is not speed and depth");
    }

    /// <summary>One number, or two between which it glides.</summary>
    private static (float From, float To) Glide(string file, XElement e, string name)
    {
        // The tuple is matched by position, so Speed is From and Depth is To. Neither may be 0,
        // since a gliding filter raises To / From to a power.
        if (e.Attribute(name)?.Value.Contains(' ') == true)
            return Pair(file, e, name) is { Speed: > 0, Depth: > 0 } pair ? pair
                : throw new ContentException(file, SourcePlace.Line(e), $"{name}: both numbers must be above 0");
        // A single number may be 0 or missing, which Tone takes as no filter.
        float both = Number(file, e, name, 0);
        return (both, both);
    }

    private static float Number(string file, XElement e, string name, float otherwise)
    {
        if (e.Attribute(name) is not { } attribute)
            return otherwise;
        // NaN fails the comparisons and infinity the upper limit, so neither gets through. Only
        // the three names listed may be negative.
        return float.TryParse(attribute.Value, CultureInfo.InvariantCulture, out float number) && number < 100000 && (number >= 0 || name is "at" or "pan" or "shift") ? number
            : throw new ContentException(file, SourcePlace.Line(e), $"{name}: \"{attribute.Value}\" is no number that fits");
    }

    /// <summary>
    /// Add has already chosen its case by the element's name, so the test of the name matters for
    /// the root.
    /// </summary>
    private static void Check(string file, XElement e, string name, HashSet<string> known)
    {
        if (e.Name.LocalName != name)
            throw new ContentException(file, SourcePlace.Line(e), $"<{e.Name.LocalName}> should be <{name}>");
        foreach (var attribute in e.Attributes())
            if (!known.Contains(attribute.Name.LocalName))
                throw new ContentException(file, SourcePlace.Line(e), $"{name} has no \"{attribute.Name.LocalName}\"");
    }
}
