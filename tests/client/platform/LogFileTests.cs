/*
 * Follows lines from the log into the files of the day, on to the server's folder, and finally to
 * their deletion. The first test depends on its order: sending a file makes later lines go to a
 * second one, and after FlushWriteLog nothing more is written. The second test needs no game,
 * since DeleteExpiredLogFiles takes its folder and the present time as arguments.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>The log files of a client, on their way from a line to support.</summary>
public sealed class LogFileTests
{
    private static string TextOf(IEnumerable<string> names) => string.Concat(names.Select(static name => File.ReadAllText(LoggerManager.GetLogFileName(name))));

    [Fact]
    public void TodaysFilesReachSupportAndNothingElseDoes()
    {
        using var game = GameRun.LoggedIn();
        Log.Info("Ann <b>and</b> Bob & Co");
        game.Seconds(2);
        string name = Assert.Single(LoggerManager.Instance.GetTodayLogFileList());
        Assert.Equal("2026031412_01.t9", name);

        // The second name points out of the log folder and must not be sent. It yields "0" and the
        // real file "1"; the check sorts them, so either order will do.
        string ids = "";
        LoggerManager.Instance.ReportLogFileByNames($"{name},../settings.json", got => ids = got);
        string second = "";
        LoggerManager.Instance.ReportLogFileByNames("", got => second = got);
        // With no names the callback has already run when the call returns, without a frame in
        // between.
        Assert.Equal("0", second);
        game.Until("the files are sent", () => ids.Length > 0, seconds: 20);
        Assert.Equal(["0", "1"], ids.Trim(',').Split(',').Order());
        string stored = Assert.Single(Directory.EnumerateFiles(DataFolder.File("../server/logs")));
        // The stored page shows the line as text, so its angle brackets and its ampersand must
        // arrive escaped.
        Assert.Contains("<pre> [Log] Ann &lt;b&gt;and&lt;/b&gt; Bob &amp; Co</pre>", File.ReadAllText(stored));

        Log.Info("after the file was sent");
        game.Seconds(2);
        var names = LoggerManager.Instance.GetTodayLogFileList();
        Assert.Equal(2, names.Count);
        Assert.Contains("after the file was sent", File.ReadAllText(LoggerManager.GetLogFileName(names[1])));

        Log.Info("the last words");
        LoggerManager.Instance.FlushWriteLog();
        Log.Info("nobody hears this");
        game.Seconds(2);
        string all = TextOf(LoggerManager.Instance.GetTodayLogFileList());
        Assert.Contains("the last words", all);
        Assert.DoesNotContain("nobody hears this", all);
        game.CheckLog();
    }

    [Fact]
    public void OldAndEmptyFilesGo()
    {
        string folder = Directory.CreateTempSubdirectory("snoutkin-logs-").FullName;
        string inside = Directory.CreateDirectory(Path.Combine(folder, "9999")).FullName;
        var now = new DateTime(2026, 3, 14);
        // Six days are too old and four are not; the empty file goes although it is of today;
        // other.txt stays at nine days because it is no .t9 file.
        foreach (var (name, text, days) in new[] { ("old.t9", "x", 6), ("young.t9", "x", 4), ("empty.t9", "", 0), ("other.txt", "x", 9) })
        {
            File.WriteAllText(Path.Combine(inside, name), text);
            // Has to follow the writing, which sets the time itself.
            File.SetLastWriteTime(Path.Combine(inside, name), now.AddDays(-days));
        }
        LoggerManager.DeleteExpiredLogFiles(folder, now);
        Assert.Equal(["other.txt", "young.t9"], Directory.EnumerateFiles(inside).Select(Path.GetFileName).Order());
        Directory.Delete(folder, recursive: true);
    }
}
