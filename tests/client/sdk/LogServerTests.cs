/*
 * Follows log lines, events and network figures from a running client to the log server's folder,
 * or onto the client's own disk. The server takes its answers for login and pull from orders.json,
 * so that file is written before the client logs in. The tests log words of their own, then wait
 * with Until or turn the clock with Pass, and look for those words with Seen. Some hold things
 * back first, by cutting calls or by blocking a folder, and check that everything arrives once the
 * way is free.
 */
using System.Text;
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>What support sees of a running client, also when things go wrong on the way.</summary>
public sealed class LogServerTests
{
    /// <summary>
    /// The calls below logsrv/api/ that are cut together when the server is to seem lost.
    /// </summary>
    private static readonly string[] Calls = ["verify_device", "login", "pull", "log_report", "client_log_report"];

    /// <summary>
    /// Must exist before Seen is used, because listing a missing folder throws; that is why it is
    /// created along with the orders.
    /// </summary>
    private static string Root => DataFolder.File("../server/logsrv");

    /// <summary>Everything of this kind that the server has about its one client.</summary>
    private static string Seen(string files) =>
        string.Concat(Directory.EnumerateDirectories(Root).SelectMany(device => Directory.EnumerateFiles(device, files, SearchOption.AllDirectories)).Select(File.ReadAllText));

    /// <summary>The server wants the logs of these hours and the result of a probe, and it wants them soon.</summary>
    private static void Order(GameRun game)
    {
        // Taken from the game's clock, not the machine's. The wanted span is 9,000,000
        // milliseconds, or two and a half hours, which covers the two hours that the longest test
        // lets pass.
        long now = game.Clock.GetUtcNow().ToUnixTimeMilliseconds();
        Directory.CreateDirectory(Root);
        File.WriteAllText(Path.Combine(Root, "orders.json"), $$"""
            {
              "login": { "Cfg": { "StatisticsEnable": true, "UploadPeriodLimit": 5000, "PullInterval": 20000 } },
              "pull": {
                "ClientLogCfg": { "Enabled": true, "LogTimeStart": {{now}}, "LogTimeEnd": {{now + 9_000_000}} },
                "NetworkDetectTaskList": [{ "ID": 3, "DetectType": "DetectTypeTCPConnect", "DstList": "{{new Uri(game.Server.Address).Authority}}", "RetryTimes": 1 }]
              }
            }
            """);
    }

    [Fact]
    public void SupportSeesSessionCallsProbeAndLog()
    {
        using var game = new GameRun();
        Order(game);
        game.LogIn();
        Log.Info("the wheel squeaks");
        game.Until("the log has come", () => Seen("*.txt").Contains("the wheel squeaks"), seconds: 60);
        // The probe connects to the game server's own address, so it needs no network outside the
        // test.
        game.Until("the probe's result has come", () => Seen("records.txt").Contains("\"TaskID\": 3"), seconds: 60);
        game.Until("the session names its player", () => Seen("device.json").Contains(Global.UserData.Uid.ToString()), seconds: 30);

        string records = Seen("records.txt");
        // A raw string cannot end in a quotation mark, so a space follows it here and Trim takes
        // it off again.
        Assert.Matches("""AppInfo .*"SDKVersion": "0.0.4" """.Trim(), records);
        // The digit from 1 to 9 demands a measured time, as a zero would not match.
        Assert.Matches("""AppEvent .*GameLoginEvent.*"IntVal": "[1-9]""", records);
        Assert.Matches("""NetworkEvent .*/gameInfo/login/.*"DownloadTime": "[1-9]""", records);
        // Searches everything that was stored, logs and records alike: neither the shared secret
        // nor the guest's token may have gone along.
        Assert.DoesNotContain(DeploymentKeys.Current.LogServerSecret, Seen("*"));
        Assert.DoesNotContain(DevicePrefs.GetString(PrefsKeys.GuestToken), Seen("*"));
        game.CheckLog();
    }

    [Fact]
    public void AServerThatWantsToSeesThingsAsTheyHappen()
    {
        using var game = new GameRun();
        Directory.CreateDirectory(Root);
        // ReportCfg gives the events an address of their own, with small limits for how many may
        // gather and how long. ReqFixCfg puts calls below props/ together under one server name.
        File.WriteAllText(Path.Combine(Root, "orders.json"), $$"""
            {
              "login": {
                "Cfg": { "StatisticsEnable": true },
                "ReportCfg": { "Endpoint": "{{game.Server.Address}}logsrv/api/event_report", "Proto": "NetworkProtoHTTP", "MaxCached": 3, "MaxDelay": 5000 },
                "ReqFixCfg": [{ "URLPrefix": "{{game.Server.Address}}props/", "SrvDomain": "localhost" }]
              }
            }
            """);
        game.LogIn();
        game.Until("the login has come", () => Seen("records.txt").Contains("GameLoginEvent"), seconds: 10);
        game.Until("calls to one server have come together", () => Seen("records.txt").Contains("NetworkStat"), seconds: 80);
        Assert.Matches("""NetworkStat .*"SrvDomain": "localhost".*"LatencyMid": "[1-9].*"PacketSent": "2""", Seen("records.txt"));
        // Events that are sent at once do not go by way of this file, so it must not have been
        // created.
        Assert.False(File.Exists(DataFolder.File("hubline/netstat/out")));
        game.CheckLog();
    }

    [Fact]
    public void WhatAFullDiskAndALostServerHoldBackArrivesLater()
    {
        using var game = new GameRun();
        Order(game);
        // Where a file stands no folder can be made.
        File.WriteAllText(DataFolder.File("Logs"), "");
        game.LogIn();
        Log.Info("nobody could write this");
        // From here the server is out of reach as well, so the line that found no folder and the
        // event below can only wait in the client.
        foreach (string call in Calls)
            game.Faults.Set("logsrv/api/" + call, new Fault(FaultKind.Cut));
        NetStatPlugin.LogEvent("FarAway", 7);
        Pass(game, minutes: 30);
        // The disk comes back first and the server later, so each of the two obstacles is passed
        // on its own.
        File.Delete(DataFolder.File("Logs"));
        Pass(game, minutes: 30);
        // Shows that the cut really held; otherwise the arrival at the end would prove nothing.
        Assert.DoesNotContain("FarAway", Seen("records.txt"));
        game.Faults.Clear();
        Pass(game, minutes: 60);
        Assert.Contains("nobody could write this", Seen("*.txt"));
        Assert.Contains("FarAway", Seen("records.txt"));
    }

    [Fact]
    public void WhatTheServersOwnDiskRefusesComesAgain()
    {
        using var game = new GameRun();
        Order(game);
        game.LogIn();
        NetStatPlugin.LogEvent("Early", 7);
        // The first event has to arrive before the next step, since it makes the server create the
        // folder that is moved away.
        game.Until("the server has something", () => Seen("records.txt").Contains("Early"), seconds: 60);

        // Where a file stands no folder can be made.
        string device = Directory.EnumerateDirectories(Root).Single();
        // The folder stays below Root under its new name, so Seen still finds "Early" in it at the
        // end.
        Directory.Move(device, device + "Aside");
        File.WriteAllText(device, "");
        NetStatPlugin.LogEvent("Late", 8);
        Log.Info("the shelves are full");
        Pass(game, minutes: 10);
        Assert.DoesNotContain("Late", Seen("records.txt"));

        // Makes room for a new folder; what the server could not store has to be sent again by the
        // client.
        File.Delete(device);
        Pass(game, minutes: 30);
        Assert.Contains("Late", Seen("records.txt"));
        Assert.Contains("Early", Seen("records.txt"));
        Assert.Contains("the shelves are full", Seen("*.txt"));
    }

    /// <summary>
    /// Six steps of ten seconds make a minute, so 30 minutes are 180 steps. The frames after each
    /// step let timers that have come due do their work, which a single long leap would not allow
    /// one after another.
    /// </summary>
    private static void Pass(GameRun game, int minutes)
    {
        for (int i = 0; i < minutes * 6; i++)
        {
            game.Clock.Advance(TimeSpan.FromSeconds(10));
            game.Frames(2);
        }
    }

    [Fact]
    public void TheEndOfTheProgramLosesNothing()
    {
        using var game = GameRun.LoggedIn();
        // Waits for the server's word that statistics are wanted, so that the event is not logged
        // before that is known.
        game.Until("the log server knows the client", () => NetStatConfig.IsStatEnabled);
        NetStatPlugin.LogEvent("LastEvent", 7);
        Log.Info("the last words, 我们再见 🐷");
        // Real time, because the clock of the game stands still while Quit waits for its writers.
        long start = Environment.TickCount64;
        Stage.Quit();
        Assert.InRange(Environment.TickCount64 - start, 0, 8000);

        // The Chinese characters and the emoji take several bytes each, and the line break at the
        // end shows that the line was written whole.
        Assert.Contains("the last words, 我们再见 🐷\n", ReadLogs());
        Assert.Contains("LastEvent", File.ReadAllText(Statistics));
    }

    private static string Statistics => DataFolder.File("hubline/netstat/out");

    /// <summary>
    /// Gives an empty list while there is no folder yet, so that it can be asked again and again
    /// from Until.
    /// </summary>
    private static string[] LogFiles => Directory.Exists(DataFolder.File("Logs")) ? Directory.GetFiles(DataFolder.File("Logs"), "*.t9", SearchOption.AllDirectories) : [];

    private static string ReadLogs()
    {
        byte[] key = Encoding.ASCII.GetBytes(DeploymentKeys.Current.LogScrambleKey);
        return string.Concat(LogFiles.Select(file =>
        {
            byte[] text = File.ReadAllBytes(file);
            // The same call that scrambles also restores the text when given the same key, and it
            // works in place.
            TKLogManager.EncryptText(text, text.Length, key, 0);
            return Encoding.UTF8.GetString(text);
        }));
    }

    [Fact]
    public void AKilledProgramTellsItsLastMinutesWithTheNextStart()
    {
        using var game = GameRun.LoggedIn();
        game.Until("the log server knows the client", () => NetStatConfig.IsStatEnabled);
        NetStatPlugin.LogEvent("BeforeTheEnd", 7);
        Log.Info("nobody said goodbye");
        game.Until("both lie on the disk", () => ReadLogs().Contains("nobody said goodbye") && File.Exists(Statistics) && File.ReadAllText(Statistics).Contains("BeforeTheEnd"), seconds: 30);
        // The disk as it is now, with a record that was being written.
        var disk = LogFiles.Append(Statistics).Select(static file => (file, File.ReadAllBytes(file))).ToList();
        // Is added to the saved statistics only. The next start has to get past this torn end and
        // still tell the whole records before it.
        byte[] halfRecord = [4, 0, 0, 0, 99, 0, 0, 0, 6, 0, 0, 0, 0, 0, 0, 0, 1, 2, 3];
        Order(game);
        // The restart may send or change files on its way out. Writing the saved bytes back in
        // between gives the next start the disk of a program that was killed.
        game.Restart(meanwhile: () =>
        {
            foreach (var (file, bytes) in disk)
                File.WriteAllBytes(file, file == Statistics ? [.. bytes, .. halfRecord] : bytes);
        });
        game.LogIn();
        NetStatPlugin.LogEvent("AfterIt", 8);
        game.Until("the next start has told everything", () => Seen("records.txt").Contains("AfterIt") && Seen("*.txt").Contains("nobody said goodbye"), seconds: 90);
        // "AfterIt" belongs to the new run, while this event can only come from the file that was
        // put back.
        Assert.Contains("BeforeTheEnd", Seen("records.txt"));
    }

    /// <summary>
    /// With https any host will do; plain http is for this machine alone. "127.0.0.1.example"
    /// merely begins like the local address and is refused.
    /// </summary>
    [Theory]
    [InlineData("https://logs.snoutkin.example/logsrv/api", true)]
    [InlineData("http://127.0.0.1:17600/logsrv/api", true)]
    [InlineData("http://[::1]/logsrv/api", true)]
    [InlineData("http://logs.snoutkin.example/logsrv/api", false)]
    [InlineData("http://127.0.0.1.example/logsrv/api", false)]
    [InlineData("", false)]
    public void LogsOnlyGoWhereNobodyReadsThemOnTheWay(string address, bool isSafe) => Assert.Equal(isSafe, HublineCoreConfig.IsSafe(address));

    [Fact]
    public void FinishedFilesGoOnCountingAndMakeRoom()
    {
        string folder = Directory.CreateTempSubdirectory("snoutkin-netstat-").FullName;
        // The empty 600.tmp is dropped. The others are numbered in the order of their names after
        // the 41 that was uploaded: 500 becomes 42 and 700 becomes 43, while abc.bin and out stay
        // as they are.
        foreach (var (name, text) in new[] { ("500.tmp", "a"), ("600.tmp", ""), ("700.tmp", "b"), ("abc.bin", "x"), ("out", "x") })
            File.WriteAllText(Path.Combine(folder, name), text);
        NetStatWorker.NumberFinished(folder, uploadedMaxSeq: 41);
        Assert.Equal(["42.bin", "43.bin", "abc.bin", "out"], Directory.EnumerateFiles(folder).Select(Path.GetFileName).Order());
        Assert.Equal("b", File.ReadAllText(Path.Combine(folder, "43.bin")));

        // Although 41 is passed again, counting goes on after the 43 in the folder, so 150 more
        // files reach 193.
        for (int i = 0; i < 150; i++)
            File.WriteAllText(Path.Combine(folder, $"{800 + i}.tmp"), "c");
        NetStatWorker.NumberFinished(folder, uploadedMaxSeq: 41);
        // Of the 152 numbered files and the two others 102 remain, and the newest must be among
        // them.
        Assert.Equal(102, Directory.EnumerateFiles(folder).Count());
        Assert.True(File.Exists(Path.Combine(folder, "193.bin")));
        Directory.Delete(folder, recursive: true);
    }
}
