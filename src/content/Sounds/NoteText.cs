using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>A note to be struck: when, for how long, which key of a piano, how hard (1 to 127).</summary>
internal readonly record struct Note(float At, float For, int Key, int Velocity)
{
    public float Pitch => 440 * MathF.Pow(2, (Key - 69) / 12f);
}

/// <summary>
/// Reads notes such as "C4 E4:2 - [C4 E4 G4]:4@.7". A note lasts one beat, or as many as stand after ":"; after "@" stands its
/// share of the strength. A pattern breaks each chord: in "1:1.5 23:.5" its first note sounds, then the second and third. A word
/// in small letters stands for the nearest phrase of that name above, as often as stands after ":"; "|" is only for the eye.
/// </summary>
internal static partial class NoteText
{
    /// <summary>Keys of the drum kits.</summary>
    private enum Drum
    {
        Kick = 36, Rim = 37, Snare = 38, Clap = 39, LowTom = 41, Hat = 42, Tom = 45, OpenHat = 46, Crash = 49, HighTom = 50, Tambourine = 54, Splash = 55,
        Cowbell = 56, HighBongo = 60, LowBongo = 61, MuteConga = 62, Conga = 63, LowConga = 64, HighTimbale = 65, LowTimbale = 66, HighAgogo = 67, LowAgogo = 68,
        Cabasa = 69, Maracas = 70, ShortGuiro = 73, LongGuiro = 74, Claves = 75, HighBlock = 76, LowBlock = 77, MuteTriangle = 80, Triangle = 81, Shaker = 82, Bells = 83,
    }

    [GeneratedRegex(@"(\[[^\]]+\]|[^\s:@\[\]|]+)(?::([^\s@]+))?(?:@(\S+))?")]
    private static partial Regex WordPattern { get; }

    private readonly record struct Word(string Notes, float Beats, float Share);

    /// <param name="number">An attribute of the notes, or of the whole sound.</param>
    public static IEnumerable<Note> Read(string file, XElement e, Func<string, float, float> number)
    {
        float beat = number("beat", .25f), swing = number("swing", .5f), human = number("human", 0), velocity = number("velocity", 90);
        float at = number("at", 0), strum = number("strum", 0), breath = number("breath", 0);
        int shift = (int)number("shift", 0);
        Word[] words = [.. Words(file, e, e.Value)], pattern = [.. Words(file, e, (string?)e.Attribute("pattern") ?? "")];
        // The same notes come out alike at every build, or the bundle would change its name.
        var random = new Random(words.Length * 31 + e.ElementsBeforeSelf().Count());
        float Stray() => (random.NextSingle() + random.NextSingle() - 1) * human;
        float Time(float beats) => (MathF.Floor(beats) + (beats % 1 < .5f ? beats % 1 * 2 * swing : 1 - (1 - beats % 1) * 2 * (1 - swing))) * beat;
        float now = 0;
        Word[] all = [.. Enumerable.Repeat(words, (int)number("times", 1)).SelectMany(static w => w)];
        foreach (var word in pattern.Length == 0 ? Breathe(all, breath) : all.SelectMany(w => Break(w, pattern)))
        {
            float start = at + Time(now) + Stray(), length = Time(now + word.Beats) - Time(now);
            foreach (string name in word.Notes.Split(' ').Where(n => n is not ("-" or "")))
            {
                int key = KeyOf(name) ?? throw new ContentException(file, SourcePlace.Line(e), $"\"{name}\" is no note");
                yield return new Note(start, length, key + shift, (int)Math.Clamp(velocity * word.Share * (1 + Stray() * 8), 1, 127));
                start += strum;
            }
            now += word.Beats;
        }
    }

    private static IEnumerable<Word> Break(Word chord, Word[] pattern)
    {
        string[] notes = chord.Notes.Split(' ');
        float left = chord.Beats;
        for (int i = 0; left > 0; left -= pattern[i++ % pattern.Length].Beats)
        {
            var (steps, beats, share) = pattern[i % pattern.Length];
            yield return new Word(string.Join(' ', steps.Where(char.IsDigit).Select(n => notes[(n - '1') % notes.Length])), Math.Min(left, beats), share * chord.Share);
        }
    }

    /// <summary>Between two rests a tune grows and sinks again, and it is softer between the beats.</summary>
    private static IEnumerable<Word> Breathe(Word[] words, float depth)
    {
        float beats = 0;
        for (int i = 0, from = 0, to = 0; i < words.Length; beats += words[i++].Beats)
        {
            if (i >= to)
                (from, to) = (i, Array.FindIndex(words, i, static w => w.Notes == "-") is >= 0 and var rest ? Math.Max(rest, i + 1) : words.Length);
            float place = (i - from + .5f) / (to - from), swell = 1 - depth * MathF.Abs(2 * place - 1.2f);
            yield return words[i] with { Share = words[i].Share * swell * (beats % 1 == 0 ? 1 : 1 - depth / 2) };
        }
    }

    private static IEnumerable<Word> Words(string file, XElement e, string text) => WordPattern.Matches(text).SelectMany(m =>
    {
        var word = new Word(m.Groups[1].Value.Trim('[', ']'), Number(file, e, m, 2), Number(file, e, m, 3));
        return char.IsLower(word.Notes[0]) ? Phrase(file, e, word) : [word];
    });

    private static IEnumerable<Word> Phrase(string file, XElement e, Word name)
    {
        var phrase = e.ElementsBeforeSelf("Phrase").LastOrDefault(p => (string?)p.Attribute("name") == name.Notes)
            ?? throw new ContentException(file, SourcePlace.Line(e), $"no phrase \"{name.Notes}\" stands above");
        Word[] words = [.. Words(file, phrase, phrase.Value).Select(w => w with { Share = w.Share * name.Share })];
        return Enumerable.Repeat(words, (int)name.Beats).SelectMany(static w => w);
    }

    private static float Number(string file, XElement e, Match word, int group) =>
        !word.Groups[group].Success ? 1
        : float.TryParse(word.Groups[group].Value, CultureInfo.InvariantCulture, out float number) && number > 0 ? number
        : throw new ContentException(file, SourcePlace.Line(e), $"\"{word.Value}\" is no note");

    /// <returns>None for what is neither a note such as "F#4" nor a drum.</returns>
    public static int? KeyOf(string note)
    {
        if (!char.IsDigit(note[0]) && Enum.TryParse<Drum>(note, out var drum))
            return (int)drum;
        int step = note.Length is 2 or 3 ? "C D EF G A B".IndexOf(note[0]) : -1, sharp = note.Length < 3 ? 0 : "b #".IndexOf(note[1]) - 1;
        return step >= 0 && note[0] != ' ' && sharp is -1 or 1 or 0 && char.IsDigit(note[^1]) ? (note[^1] - '0' + 1) * 12 + step + sharp : null;
    }
}
