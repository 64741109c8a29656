/*
 * Follows the client's tables from download to cache, with the real server behind ClientRun. A
 * test logs in first, which loads the record and the preload list, then asks for further tables
 * through coroutines and lets game time run until they arrive. Downloads tells a fetched table
 * from a cached one, and Restart replaces the managers but keeps the data folder, so that only
 * files on disk survive.
 */
using Google.Protobuf;
using Newtonsoft.Json.Linq;
using Snoutkin.Client;
using Snoutkin.Engine;
using Snoutkin.Protocol;

namespace Snoutkin.Server.Tests;

/// <summary>How the client comes by its tables.</summary>
public sealed class ClientTableTests : IDisposable
{
    private const string Table = ConfigKeys.SnoutkinCoefficientConfig;

    private readonly ClientRun _game = new();

    public void Dispose() => _game.Dispose();

    private static ConfigCenterMgr Tables => ConfigCenterMgr.Instance;

    /// <summary>
    /// Counted from the log, so it depends on the wording of that line. The lock is the one that
    /// ClientRun takes for its own count.
    /// </summary>
    private int Downloads
    {
        get
        {
            lock (_game.Lines)
                return _game.Lines.Count(l => l.Text.Contains("Download config file success"));
        }
    }

    [Fact]
    public void CachedTablesAreNotLoadedAgain()
    {
        _game.LogIn();
        int first = Downloads;
        Assert.Equal(ConfigKeys.s_preLoadConfigList.Count, first);
        Restart();
        Assert.Equal((first, true), (Downloads, Tables.IsPreLoadSuccess));

        // With the cache cleared the same tables are fetched once more, which doubles the count.
        Tables.ClearConfig();
        Restart();
        Assert.Equal((2 * first, true), (Downloads, Tables.IsPreLoadSuccess));
    }

    /// <summary>The login window waits for the record and for eight tables.</summary>
    [Fact]
    public void OnASlowLineTheFirstTablesComeSideBySide()
    {
        // A chance of 1 delays each file under config/ by three seconds.
        _game.Server.Faults.Sometimes(1, static path => path.StartsWith("config/", StringComparison.Ordinal), new Fault(FaultKind.Late, 3));
        double start = GameTime.UnscaledNow;
        _game.LogIn();
        Assert.True(Tables.IsPreLoadSuccess);
        // Three seconds for the record and three for the tables together make 6. One after
        // another, eight tables would take 3 + 8 * 3 = 27.
        Assert.InRange(GameTime.UnscaledNow - start, 6, 9);
    }

    private void Restart()
    {
        GameManager.Instance.Node.DestroyNow();
        ClientRun.NewManagers();
        _game.LogIn();
    }

    [Fact]
    public void RequestsForOneTableShareItsDownload()
    {
        _game.LogIn();
        int before = Downloads;
        var got = new List<object>();
        // GetConfig only looks up what is loaded; it does not start a download.
        Assert.Null(Tables.GetConfig(Table));
        for (int i = 0; i < 3; i++)
            CoroutineProxy.Start(Tables.RequestConfig(Table, got.Add));
        _game.Until("all have it", () => got.Count, 3);
        Assert.Equal((before + 1, 1), (Downloads, got.Distinct().Count()));
        CoroutineProxy.Start(Tables.RequestConfig(Table, got.Add));
        // No frame runs in between: a loaded table is handed over before Start returns.
        Assert.Equal(4, got.Count);
    }

    [Fact]
    public void ATableWithoutRowsIsATable()
    {
        _game.LogIn();
        // Picks a table for which there is no JSON file beside the tests, so the server has no
        // rows to send.
        string unwritten = ConfigKeys.s_keyParserDict.Keys.First(static key =>
            !File.Exists(Path.Combine(AppContext.BaseDirectory, "tables", Path.ChangeExtension(key, ".json"))));
        // An empty message has size 0, so the start value must be another.
        int size = -1;
        CoroutineProxy.Start(Tables.RequestConfig(unwritten, table => size = ((IMessage)table).CalculateSize()));
        _game.Until("it is there", () => size, 0);
        Restart();
        int before = Downloads;
        // An empty table must count as cached too, or it would be fetched again after each start.
        CoroutineProxy.Start(Tables.RequestConfig(unwritten, _ => size = 1));
        Assert.Equal((1, before), (size, Downloads));
    }

    [Fact]
    public void AMissingTableEndsInTheFailureActionOrAToast()
    {
        _game.LogIn();
        int failures = 0;
        CoroutineProxy.Start(Tables.RequestConfig("Unheard.bytes", _ => { }, () => failures++));
        // The caller's failure action takes the place of the toast; only the request without one
        // tells the player.
        Assert.Equal((1, 0), (failures, _game.Toasts));
        CoroutineProxy.Start(Tables.RequestConfig("Unheard.bytes", _ => { }));
        Assert.Equal((1, 1), (failures, _game.Toasts));
    }

    /// <summary>
    /// One cut is made good by the second try, two cuts use up both. A garbled answer ends the
    /// request at the first try.
    /// </summary>
    [Theory]
    [InlineData(FaultKind.Cut, 1, false)]
    [InlineData(FaultKind.Cut, 2, true)]
    [InlineData(FaultKind.Garble, 1, true)]
    public void ATableThatDoesNotComeIsAskedForTwice(FaultKind fault, int times, bool fails)
    {
        _game.LogIn();
        // The record that the login left on disk maps a table to the name under which the server
        // offers it, and the fault needs that name.
        var record = JObject.Parse(File.ReadAllText(Path.Combine(DataFolder.Path, "ConfigCenter", "gaeBytes.json")));
        _game.Server.Faults.Set("config/" + record[Table], new Fault(fault), times);
        int got = 0, failed = 0;
        CoroutineProxy.Start(Tables.RequestConfig(Table, _ => got++, () => failed++));
        _game.Until("an end", () => got + failed, 1, seconds: 17);
        Assert.Equal(fails, failed == 1);
        // A failure must not be remembered: the fault is used up, so a new request succeeds.
        CoroutineProxy.Start(Tables.RequestConfig(Table, _ => got++));
        _game.Until("the next request has it", () => got > 0);
    }

    [Fact]
    public void ANewRecordReloadsOnceHoweverOftenItIsAnnounced()
    {
        _game.LogIn();
        int changes = 0;
        EventCenter.AddListener(EventNames.ConfigChangeEvent, _ => changes++);
        string known = Tables.GetRecordConfigInfo(ConfigKeys.ConfigRecordJson).fileName;
        Tables.ReloadRecordConfig(known);
        Tables.ReloadRecordConfig("config_md5_newer.json");
        Tables.ReloadRecordConfig("config_md5_newer.json");
        _game.Until("the game hears of it", () => changes > 0, seconds: 31);
        // The wait above ends with the first event; one second more gives a wrong second one time
        // to show.
        _game.Seconds(1);
        Assert.Equal((1, false), (changes, Tables.IsPreLoadSuccess));
    }
}
