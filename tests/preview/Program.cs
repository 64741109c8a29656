/*
 * Turns the command line into windows, languages and a day, starts one logged-in game and lets
 * Preview take the pictures. Several languages or several windows are worked through once and the
 * program ends; a single window stays and is drawn again whenever a template changes. The exit
 * code is 2 for arguments that make no sense, 1 when a window could not be shown and 0 otherwise.
 */
using System.Globalization;
using Snoutkin.Client;
using Snoutkin.Client.Tests;
using Snoutkin.Content;
using Snoutkin.Preview;

const string LanguageOption = "--language=", DayOption = "--day=";
const string help = """
    Opens a window of the game with sample data and saves its picture under artifacts/pictures/game, anew whenever a template is saved. Words that are hard to read are listed.
      dotnet run --project tests/preview -- SettingPanelPopup
      --once      end after the first picture
      --language=Thai    in another language; --language=Thai,German in each of them, --language=all in all
      --day=2026-12-24   on another day, as a season dresses it
    Several names give a picture of each and end, as several languages do; --all is every window.
    """;

string[] names = [.. args.Where(static a => !a.StartsWith("--"))];
bool isAll = args.Contains("--all");
// Options with a value are recognised by their beginning alone; the value is examined further
// down.
if ((names.Length == 0 && !isAll) || args.Except(names).Any(static a => a is not ("--once" or "--all") && !a.StartsWith(LanguageOption) && !a.StartsWith(DayOption)))
{
    Console.Error.WriteLine(help);
    return 2;
}
var wanted = isAll ? [.. WinConfig.WinPrefabPathDict.Keys.Where(Preview.HasTemplate)] : new List<WinID>();
foreach (string name in names)
{
    if (Preview.Find(name) is { } found)
    {
        wanted.Add(found);
        continue;
    }
    var similar = WinConfig.WinPrefabPathDict.Keys.Where(w => w.ToString().Contains(name, StringComparison.OrdinalIgnoreCase));
    Console.Error.WriteLine($"There is no window {name}. Similar: {string.Join(", ", similar)}");
    return 2;
}

// Keeps the languages that WrittenAs maps to themselves, so one that is written as another gives
// no second set of pictures.
string[] known = [.. SupportedLanguages.CurPlatformLangList.Where(static l => l == SupportedLanguages.WrittenAs(l))];
string[] languages = args.FirstOrDefault(static a => a.StartsWith(LanguageOption))?[LanguageOption.Length..].Split(',') ?? [];
if (languages is ["all"])
    languages = known;
// The comparison minds upper and lower case: if Thai is known, thai is still refused.
if (languages.Except(known).ToList() is { Count: > 0 } unknown)
{
    Console.Error.WriteLine($"There is no language {string.Join(", ", unknown)}, but {string.Join(", ", known)}");
    return 2;
}

// The day begins at noon UTC: 2026-12-24 becomes 2026-12-24T12:00Z. Without the option the game is
// given no time.
string? day = args.FirstOrDefault(static a => a.StartsWith(DayOption))?[DayOption.Length..];
using var game = GameRun.LoggedIn(now: day == null ? null : DateTimeOffset.Parse(day + "T12:00Z", CultureInfo.InvariantCulture));
if (languages.Length > 1)
{
    int failures = 0;
    foreach (string language in languages)
    {
        // The language has to be set before GiveSamples, which restarts the game and so brings it
        // up in that language.
        Language.CurrentLanguage = language;
        Preview.GiveSamples(game);
        Console.WriteLine(game.SavePicture("preview-" + language));
        // Count calls Show for each window, so a failure does not keep the later ones from being
        // drawn.
        failures += wanted.Count(one => !new Preview(game, one, "-" + language).Show());
    }
    return failures == 0 ? 0 : 1;
}
if (languages is [var only])
    Language.CurrentLanguage = only;
Preview.GiveSamples(game);
if (wanted is not [var id])
    return wanted.Count(one => !new Preview(game, one).Show()) == 0 ? 0 : 1;

var preview = new Preview(game, id);
bool isShown = preview.Show();
if (args.Contains("--once"))
    return isShown ? 0 : 1;

// Signals that arrive before the next wait merge into one, so a burst of file events does not
// queue up a picture for each.
using var changed = new AutoResetEvent(false);
bool isEnded = false;
Console.CancelKeyPress += (_, press) =>
{
    // The game still clears away its data; a second press ends at once.
    press.Cancel = !isEnded;
    isEnded = true;
    changed.Set();
};
// Templates can include changes from anywhere below the content folder, so a save of another XML
// file also draws the window anew.
using var watcher = new FileSystemWatcher(Folders.Content, "*.xml") { IncludeSubdirectories = true, EnableRaisingEvents = true };
watcher.Changed += (_, _) => changed.Set();
watcher.Renamed += (_, _) => changed.Set();
watcher.Created += (_, _) => changed.Set();
Console.WriteLine("It is shown anew when a template is saved; Ctrl+C ends.");
while (changed.WaitOne() && !isEnded)
{
    // Editors write in several steps.
    await Task.Delay(100);
    changed.Reset();
    preview.Show();
}
return 0;
