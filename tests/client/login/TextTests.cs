/*
 * Checks the client's words: which language is chosen, how text files are read and written, the
 * fallback to English, which versions remote texts are for, and whether each key in use has a
 * text. Some tests replace Host.Current or store a chosen language. Both are static, so these
 * tests put them back themselves. The last test collects keys from templates and client code with
 * two regular expressions and looks them up in Language.
 */
using System.Text.RegularExpressions;
using Snoutkin.Content;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed partial class TextTests : ClientTest
{
    private sealed class Device(string language) : Host
    {
        public override string Language => language;
    }

    /// <summary>
    /// Codes come with a hyphen or an underscore and with or without a region. For Chinese the
    /// region matters: zh-TW gives the traditional script, zh and zh-Hans-CN the simplified one. A
    /// language the game doesn't offer, such as ja, and an empty code both give English.
    /// </summary>
    [Theory]
    [InlineData("en-GB", "English", "en_us")]
    [InlineData("zh", "Chinese", "zh_cn")]
    [InlineData("zh-Hans-CN", "Chinese", "zh_cn")]
    [InlineData("zh-TW", "ChineseTraditional", "zh_tw")]
    [InlineData("de", "German", "de_de")]
    [InlineData("in_ID", "Indonesian", "id_id")]
    [InlineData("ja", "English", "en_us")]
    [InlineData("", "English", "en_us")]
    public void TheDeviceSpeaksUntilThePlayerChooses(string device, string language, string code)
    {
        var before = Host.Current;
        Host.Current = new Device(device);
        try
        {
            Assert.Equal((language, code), (Language.CurrentLanguage, SupportedLanguages.ConvertToServerLang(Language.CurrentLanguage)));
            // The choice is stored under PrefsKeys.Language and from then on outweighs the device.
            // The key is deleted at the end, or the next case would get Thai instead of its
            // device's language.
            Language.CurrentLanguage = "Thai";
            Assert.Equal(("Thai", "th_th"), (Language.CurrentLanguage, SupportedLanguages.ConvertToServerLang(Language.CurrentLanguage)));
        }
        finally
        {
            Host.Current = before;
            DevicePrefs.DeleteKey(PrefsKeys.Language);
        }
    }

    [Fact]
    public void TextFilesKeepWhatMatters()
    {
        var texts = new Dictionary<string, string>();
        // Lines may end in any of the three usual ways, and one without an equals sign is dropped.
        // The second A replaces the value of the first but keeps its place, and the repetition is
        // reported. A backslash followed by n becomes a line break, while slashes stay part of the
        // value.
        TextParser.Parse("A = 1 = 2 \r\n\r\nB=one\\ntwo\rnonsense\nA= 3 // not a comment", texts);
        Assert.Equal([("A", "3 // not a comment"), ("B", "one\ntwo")], texts.Select(t => (t.Key, t.Value)));
        Assert.Contains(Failures, f => f.Contains("Repeated key: A"));
        TextParser.ToString(texts, out string written);
        // The line break is written as a backslash and n again, so each entry keeps to one line.
        Assert.Equal("A = 3 // not a comment\nB = one\\ntwo\n", written);
    }

    [Fact]
    public void AnotherLanguageFallsBackToEnglish()
    {
        Language.CurrentLanguage = "German";
        // Loads the texts of the language set just before, so the order of the two lines matters.
        Language.Initialize();
        Assert.Equal(("Später", "Version aktualisieren", "Münzen"),
            (Language.GetText("GameUpdate.No.Btn"), Language.GetText("Update.title"), Language.GetText("Store.PropertyName.money")));
        Language.CurrentLanguage = "Esperanto";
        Language.Initialize();
        Assert.Equal("Coins", Language.GetText("Store.PropertyName.money"));
        // The caller gets only an empty string for a missing key. The log is where it is named, so
        // logging has to be on.
        Debug.enabled = true;
        Assert.Equal("", Language.GetText("Nobody.Wrote.This"));
        Assert.Single(Lines, l => l.Text.Contains("The key \"Nobody.Wrote.This\" doesn't exist or is empty."));
        DevicePrefs.DeleteKey(PrefsKeys.Language);
    }

    [Fact]
    public void TestersChooseALanguageForTheNextStart()
    {
        var (before, closing) = (Host.Current, new Closing());
        Host.Current = closing;
        AssetPaths.Find<Template>("Assets/Debuger/LanguageSelector")!.Create(Stage.Root);
        Frame();
        Assert.Equal("English", TextOf("Languages/Text"));
        Tap("Languages");
        Frame();
        Tap("Thai");
        // The choice is stored and the host is asked to close once; the new language waits for the
        // next start.
        Assert.Equal(("Thai", 1), (DevicePrefs.GetString(PrefsKeys.Language), closing.Times));
        DevicePrefs.DeleteKey(PrefsKeys.Language);
        Host.Current = before;
    }

    /// <summary>
    /// The version tested is 10.0.0.1. An empty rule fits all versions, and 10.0 fits as the
    /// beginning of this one. After RegEx| the rest is a pattern that may match anywhere, here the
    /// 0.0.1 at the end. A pattern that can't be parsed counts as no match, and the last one can't
    /// match because it wants a character after the end.
    /// </summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("10.0", true)]
    [InlineData("10.1", false)]
    [InlineData("RegEx|0\\.0\\.\\d+$", true)]
    [InlineData("RegEx|(", false)]
    [InlineData("RegEx|^(0|0.|1|1.)+$!", false)]
    public void RemoteTextsAreForSomeVersions(string rule, bool expected) => Assert.Equal(expected, I18NManager.IsForVersion(rule, "10.0.0.1"));

    /// <summary>An unwritten text is an empty button.</summary>
    [Fact]
    public void EveryKeyInTemplatesAndCodeHasItsWords()
    {
        // Missing keys are gathered first, so that one failure names them all, each once. Only a
        // match with a dot and without spaces or braces is taken for a key: title="Save" is plain
        // text, and a key with a brace is put together at run time.
        var missing = new SortedSet<string>();
        foreach (string file in Directory.EnumerateFiles(Path.Combine(Folders.Content, "Assets"), "*.xml", SearchOption.AllDirectories)
            .Concat(Directory.EnumerateFiles(Path.Combine(Folders.Repository, "src", "client"), "*.cs", SearchOption.AllDirectories)))
            foreach (Match match in (file.EndsWith(".cs") ? KeysInCode() : KeysInTemplates()).Matches(File.ReadAllText(file)))
                if (match.Groups[1].Value is var key && key.Contains('.') && !key.Contains(' ') && !key.Contains('{') && Language.GetText(key).Length == 0)
                    missing.Add(key);
        Assert.True(missing.Count == 0, "no words for " + string.Join(" ", missing));
    }

    /// <summary>
    /// The space at the end keeps the closing quote of the pattern apart from the quotes that end
    /// the string. IgnorePatternWhitespace makes the pattern skip it.
    /// </summary>
    [GeneratedRegex("""(?:Language\.key|text|title|hint)="([^"]+)" """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex KeysInTemplates();

    /// <summary>
    /// Finds only keys written out in full, followed by a comma or the closing bracket. A key
    /// joined from parts, such as "Tips" + n, is passed over.
    /// </summary>
    [GeneratedRegex("""(?:GetText|FormatLanguage)\("([^"]+)"[,)]""")]
    private static partial Regex KeysInCode();
}
