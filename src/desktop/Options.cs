/*
 * Turns the command line into a set of values that nobody outside can change afterwards. Read goes
 * through the arguments once: switches stand alone, and any other name takes the argument after it
 * and goes to Set, which checks and converts it. What is not named keeps its default, and the
 * first mistake ends the reading with a FormatException whose message is fit to be shown.
 */
using System.Globalization;
using Snoutkin.Engine;

namespace Snoutkin.Desktop;

/// <summary>What can be said on the command line.</summary>
internal sealed class Options
{
    public const string Help = """
        Snoutkin
          --data FOLDER      where progress, settings and downloads are kept
          --server ADDRESS   play on these servers; without it the program starts its own
          --size WIDTHxHEIGHT
          --seed N           fix the dice and the other players of the own servers
          --country XX       where the players of the own servers live (ID, MY, TH, CN and HK have ways to pay of their own)
          --no-tutorial      let newcomers on the own servers begin behind the tutorial
          --everything       open all features and run all events at once on the own servers; newcomers begin on a later island
          --play FILE        play first, a step a line: "tap BtnGuest", "see 49/50"; "reach PointerHandle" closes what lies over it
          --frames N         close after so many frames (with --play: after its last step)
          --picture FILE     save the last frame as a PNG file (with --frames)
          --verbose          write the whole log to the console
        """;

    /// <summary>
    /// Static, so that a crash can be written down there even when no options have been read.
    /// </summary>
    public static string UsualData { get; } = DataFolder.UsualFor("Snoutkin");

    public string Data { get; private set; } = UsualData;
    public string? Server { get; private set; }
    public (int Width, int Height)? Size { get; private set; }
    /// <summary>
    /// Null means that no seed was given; 0 is a seed like others.
    /// </summary>
    public int? Seed { get; private set; }
    public string Country { get; private set; } = "US";
    public List<Script.Step> Play { get; private set; } = [];
    public int Frames { get; private set; }
    public string? Picture { get; private set; }
    public bool IsVerbose { get; private set; }
    public bool HasTutorial { get; private set; } = true;
    public bool HasEverything { get; private set; }

    /// <summary>Throws a <see cref="FormatException"/> that says what is wrong.</summary>
    public static Options Read(string[] args)
    {
        var options = new Options();
        // A value is taken whatever it looks like: in "--seed --verbose" the second word goes to
        // Number and is refused. An option given twice keeps its last value, and a name at the
        // very end that is no switch is refused for want of a value.
        for (int i = 0; i < args.Length; i++)
        {
            if (args[i] == "--verbose")
                options.IsVerbose = true;
            else if (args[i] == "--no-tutorial")
                options.HasTutorial = false;
            else if (args[i] == "--everything")
                options.HasEverything = true;
            else if (i + 1 < args.Length)
                options.Set(args[i], args[++i]);
            else
                throw new FormatException($"{args[i]} is unknown or needs a value");
        }
        return options;
    }

    private void Set(string name, string value)
    {
        switch (name)
        {
            case "--data": Data = value; break;
            // Leaves exactly one slash at the end, however many were typed, because Boot appends
            // paths directly to it.
            case "--server": Server = Host.IsWebAddress(value) ? value.TrimEnd('/') + "/" : throw new FormatException($"{value} is no address"); break;
            // Exactly two parts around a small "x" are taken: "800x600" gives 800 and 600, while
            // "800" and "800x600x2" are refused.
            case "--size": Size = value.Split('x') is [var w, var h] ? (Number(w), Number(h)) : throw new FormatException($"{value} is no size"); break;
            case "--seed": Seed = Number(value); break;
            // Two capital letters are asked for, so "us" is refused; whether such a country exists
            // is not looked up.
            case "--country": Country = value is [>= 'A' and <= 'Z', >= 'A' and <= 'Z'] ? value : throw new FormatException($"{value} is no country"); break;
            case "--play": Play = Script.Read(value); break;
            case "--frames": Frames = Number(value); break;
            case "--picture": Picture = value; break;
            default: throw new FormatException($"{name} is unknown");
        }
    }

    /// <summary>
    /// Zero passes. "-5", "1.5" and anything above 2147483647 are refused, independent of the
    /// system's language.
    /// </summary>
    private static int Number(string text) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out int number) && number >= 0 ? number : throw new FormatException($"{text} is no number");
}
