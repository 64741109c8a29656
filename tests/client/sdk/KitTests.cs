/*
 * Tries the kit's bridge between threads and coroutines, its cache with a time limit, its stop
 * watch, its server time and its device identifiers. EngineRun provides the main loop and a clock
 * that a test can move by exact milliseconds. It is created by the field initialiser, so it is
 * there when the constructor installs AsyncUtils. Work that needs the main thread gets on only
 * while the loop turns, which is why tests call Finish before they await.
 */
using System.Collections;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>The tools of the maker's kit, on a clock that the test turns.</summary>
public sealed class KitTests : IDisposable
{
    private readonly EngineRun _run = new();

    public KitTests() => AsyncUtils.Install();

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Turns the loop instead of blocking, since a blocked main thread could never run what the
    /// task is waiting for. A failed task counts as completed too, so the caller awaits it
    /// afterwards to see the error.
    /// </summary>
    private void Finish(Task task) => _run.Until("the work has ended", () =>
    {
        Thread.Yield();
        return task.IsCompleted;
    }, seconds: 100);

    [Fact]
    public async Task WorkElsewhereVisitsTheMainThreadAndGoesBack()
    {
        int main = Environment.CurrentManagedThreadId, visited = 0, after = 0;
        var work = AsyncUtils.RunAsync(async () =>
        {
            await AsyncUtils.BgThreadRunOnMainThreadTemporarily(() => visited = Environment.CurrentManagedThreadId);
            // The line after the await must run away from the main thread again, although the
            // action before it ran there.
            after = Environment.CurrentManagedThreadId;
        });
        Finish(work);
        await work;
        Assert.Equal(main, visited);
        Assert.NotEqual(main, after);
    }

    [Fact]
    public async Task WhoeverAwaitsARoutineGetsItsResultOrItsFailure()
    {
        static IEnumerator Steps(bool fails)
        {
            // The inner routine runs to its end before the outer one goes on. The value yielded
            // last, 7, is the result of the whole.
            yield return Inner(fails);
            yield return 7;
        }

        static IEnumerator Inner(bool fails)
        {
            // Puts the failure off by a second, so that it happens in the running loop and not in
            // the call that starts the routine.
            yield return Wait.Seconds(1);
            if (fails)
                throw new FormatException("no number");
        }

        var good = AsyncUtils.RunOnMainThreadFromBackgroundAsync(async () => Assert.Equal(7, await Steps(fails: false)));
        var bad = AsyncUtils.RunOnMainThreadFromBackgroundAsync(async () => await Steps(fails: true));
        // The combined task fails together with "bad", but Finish only looks at its completion and
        // does not throw.
        Finish(Task.WhenAll(good, bad));
        await good;
        var error = await Assert.ThrowsAsync<InvalidOperationException>(() => bad);
        Assert.IsType<FormatException>(error.InnerException);
        // The message names the way from the outer routine to the inner one, which the inner
        // exception alone would not show.
        Assert.Matches("Steps.* -> .*Inner", error.Message);
    }

    [Fact]
    public void ValuesLiveToTheirLastMillisecond()
    {
        // The limit is inclusive: at 1000 milliseconds "a" is still there and the new factory is
        // not asked; at 1001 the key is gone.
        var cache = new TKTimeLimitCache<string, string>(1000);
        Assert.Equal("a", cache.GetOrAdd("key", static _ => "a"));
        _run.Clock.Advance(TimeSpan.FromMilliseconds(1000));
        Assert.Equal("a", cache.GetOrAdd("key", static _ => "b"));
        // "a" is stored, so an update that expects another value is refused, and so is adding
        // under a key that is taken.
        Assert.False(cache.TryUpdate("key", "x", "c"));
        Assert.False(cache.TryAdd("key", static _ => "c"));
        _run.Clock.Advance(TimeSpan.FromMilliseconds(1));
        Assert.False(cache.ContainsKey("key"));
        Assert.Equal("b", cache.GetOrAdd("key", static _ => "b"));
        // The key exists, so the second function is used: "b" and "c" give "bc".
        Assert.Equal("bc", cache.AddOrUpdate("key", static _ => "new", static (_, old) => old + "c"));
        Assert.True(cache.TryRemove("key", out string? last) && last == "bc");
    }

    [Fact]
    public void AStopWatchKnowsItsTasks()
    {
        var watch = new TKStopWatch("login");
        foreach (var (task, milliseconds) in new[] { ("look up", 250), ("connect", 750) })
        {
            watch.Start(task);
            _run.Clock.Advance(TimeSpan.FromMilliseconds(milliseconds));
            watch.Stop();
        }
        Assert.Equal("StopWatch 'login': running time (millis) = 1000", watch.ShortSummary());
        // The shares come from the total of 1000: 250 is 25 percent and 750 is 75.
        Assert.Matches("""; \[look up\] took 250  = 25.*; \[connect\] took 750  = 75""", watch.ToString());
        Assert.Equal(("connect", 750), (watch.GetLastTaskName(), watch.GetLastTaskTimeMillis()));
        // The last task has been stopped already, and a stop without a running task is an error.
        Assert.Throws<InvalidOperationException>(watch.Stop);
    }

    [Fact]
    public void TheServersTimeGoesOnWithTheUptime()
    {
        TKTimeUtils.UpdateServerTime(5_000_000);
        // Read before the clock moves, so this uptime belongs to 5,000,000. Five seconds later the
        // server's time is 5,005,000, whether it is reckoned from the uptime or from the local
        // time.
        long uptime = TKTimeUtils.GetUptime();
        _run.Clock.Advance(TimeSpan.FromSeconds(5));
        Assert.Equal((5_000_000, 5_005_000), (TKTimeUtils.UptimeToServerTime(uptime), TKTimeUtils.ServerTimeFromUptimeNow));
        Assert.Equal(5_005_000, TKTimeUtils.ServerTimeFromLocalDateTimeNow);
        // With 0 there is no server time to reckon with, and a local time comes back unchanged: 42
        // stays 42.
        TKTimeUtils.UpdateServerTime(0);
        Assert.Equal(42, TKTimeUtils.LocalDateTime2ServerTime(42));
    }

    /// <summary>
    /// Answers partly with things that cannot be used: the advertising info is no JSON and the
    /// serial number is null.
    /// </summary>
    private sealed class Phone : IHublineCoreNative
    {
        public string GetApplicationVersionName() => "1.0";
        public long GetApplicationVersionCode() => 1;
        public string? ReadApplicationMetaData(string name) => null;
        public long GetUptime() => 0;
        public bool GetHasNavigationBar() => true;
        public string GetAdjustId() => "adjust";
        public string GetAdverticingIdInfo() => "no json";
        public string GetHardwareInfo() => """{ "androidId": "a1", "BRAND": "Snout", "SERIAL": null }""";
        public string GetCachedDeviceId() => "";
        public void SetCachedDeviceId(string deviceId) { }
    }

    [Fact]
    public void ASystemThatKnowsItselfTellsTheLogServer()
    {
        var identifiers = TKDeviceInfo.GetIdentifiers(new Phone());
        // Each value that cannot be read becomes an empty text and does not keep the others from
        // being read.
        Assert.Equal(("", "adjust", "a1", "", "Snout"), (identifiers.GAID, identifiers.ADID, identifiers.AndroidID, identifiers.BuildSerial, identifiers.FingerPrint.Brand));
    }
}
