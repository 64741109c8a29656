/*
 * Lets events, days and seasons run out while the client is playing, and checks that it moves on
 * without a new login. Runs are started on the server with lengths of seconds, and the client
 * learns of them at login or when AskForLists fetches the activity list. The tests then wait for
 * the end and look at the tips, windows, requests or tables that follow.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Runs end and days change while the player is there.</summary>
public sealed class TimeIsUpTests
{
    private const long Day = 86400;

    private static void OnServer(GameRun game, Action<Player> work) => game.Server.Change(Global.UserData.Uid, work);

    /// <summary>
    /// An event that the client does not know gives 0, the same as one whose time is up.
    /// </summary>
    private static int LeftOf(string id) => ActivityCenterMgr.Instance.GetActivityData(id)?.LeftSecond ?? 0;

    /// <summary>
    /// Returns only after the callback, so the caller can read the new activity data at once.
    /// </summary>
    private static void AskForLists(GameRun game)
    {
        bool isDone = false;
        CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(() => isDone = true));
        game.Until("the lists", () => isDone);
    }

    [Fact]
    public void TheEndOfARunBringsTheNextAndAWaitingPrizeIsLeftAlone()
    {
        using var game = GameRun.LoggedIn(neighbours: true, equip: static player =>
        {
            player.Record<IslandRecord>().Id = 5;
            Events.Start(player, Bank.Id, 60);
            Events.Start(player, StarCompetition.Id, 60);
            player.Record<StarCompetitionRecord>(Events.Running(player, StarCompetition.Id)!).Score = 5000;
        });
        // The first run has only 60 seconds, so more than a day left can only belong to the next
        // one.
        game.Until("the next bank is there", static () => LeftOf(Bank.Id) > Day, seconds: 120);
        game.Seconds(10);
        int asked = 0;
        // Used as a counter: the condition is never met, so no fault is set off, but each request
        // for the race info raises asked. The path is compared without its outer slashes.
        game.Faults.Sometimes(int.MaxValue, what => what == URLs.StarCompGetInfo.Trim('/') && ++asked < 0, new Fault(FaultKind.Late));
        game.Seconds(60);
        // Two requests in a minute are allowed; more would mean that the client keeps asking while
        // the prize waits.
        Assert.InRange(asked, 0, 2);
    }

    [Theory]
    [InlineData(ActivityName.SnoutkinBank)]
    [InlineData(ActivityName.BetBlast)]
    public void ADoorThatIsTappedAtTheEndOnlySaysSo(string id)
    {
        using var game = GameRun.LoggedIn(equip: player =>
        {
            player.Record<IslandRecord>().Id = 12;
            Events.Start(player, id, 60);
        });
        game.Until("the door", () => game.Find(id + "/Panel/Button") != null, seconds: 30);
        // It goes within a second after the end; this one waits for the finger.
        game.Find(id)!.Get<MainEntranceItem>()!.StopCountDown();
        // The entrance no longer counts, so the end is read from the activity data.
        game.Until("the end", () => LeftOf(id) < 1, seconds: 90);
        game.Tap(id + "/Panel/Button");
        game.Until("it says so", () => game.TextOf("TopTip/Panel/Mask").EndsWith("time is up!", StringComparison.Ordinal));
        // The tap must bring the tip alone, without opening a window.
        Assert.Equal(WinID.None, UIManager.Instance.GetTopWinID());
    }

    /// <summary>A new event gets it for nothing, and is in the table by itself.</summary>
    [Fact]
    public void WindowsOfAnEventCloseAtItsEndAndSayWhy()
    {
        // Plenty of energy, a late island and open modules let as many events as possible show
        // their windows.
        using var game = GameRun.LoggedIn(energy: 3000, equip: static player =>
        {
            player.Record<IslandRecord>().Id = 12;
            player.Record<ModulesRecord>().Open.AddRange(["bet", "pet", "family", "miner", "dungeon", "magicTree", "pic"]);
        });
        // Maps the text an event should show to the text on screen. Add throws on a second equal
        // key, so each event that gets here needs its own words.
        Dictionary<string, string> said = [];
        foreach (string id in Features.All.EventWindows.Values.Distinct())
        {
            OnServer(game, player => Events.Start(player, id, 20));
            AskForLists(game);
            // Events that the client does not list are passed over.
            if (ActivityCenterMgr.Instance.GetActivityData(id) is not { } run)
                continue;
            // Both entrances are tried, and IsOpen then tells whether either opened a window for
            // this very run.
            run.OnEntranceClick();
            run.OnActCenterEntranceClick();
            game.Seconds(8);
            bool IsOpen() => UIManager.Instance.OpenedFrom(window => window.Run == run).Count > 0;
            if (IsOpen())
            {
                // About 12 of the run's 20 seconds remain after the wait above, so 20 are enough
                // to see it close.
                game.Until(id + " is closed", () => !IsOpen(), seconds: 20);
                game.Seconds(.5f);
                said.Add(run.HasOverTips, game.TextOf("TopTip/Panel/Mask"));
            }
            game.Seconds(5);
            UIManager.Instance.CloseAllWinNotBottom();
        }
        // Events may be skipped in the loop, so this makes sure that enough of them were really
        // checked.
        Assert.InRange(said.Count, 25, 40);
        Assert.All(said, static words => Assert.Equal(words.Key, words.Value));
    }

    /// <summary>
    /// The clock starts two minutes before midnight UTC, and the last wait of 150 seconds reaches
    /// past it.
    /// </summary>
    [Fact]
    public void AWindowThatIsOpenOverMidnightShowsTheNewDay()
    {
        using var game = GameRun.LoggedIn(now: new DateTimeOffset(2026, 3, 14, 23, 58, 0, TimeSpan.Zero));
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.MissionCenter, JumpFormType.MainEntrance, null));
        const string claim = "MissionCenterDailyCheckInView/Buttons/Claim";
        // A missing button counts as one that cannot be pressed.
        bool CanClaim() => game.Find(claim)?.Get<Button>() is { IsActiveAndEnabled: true, Interactable: true };
        game.Until("the player can check in", CanClaim, seconds: 20);
        game.Seconds(1);
        game.Tap(claim);
        game.TakeRewards();
        // Needed before the last wait, which would otherwise be met by the button of the old day.
        game.Until("that was today's", () => !CanClaim());
        game.Until("a new day", CanClaim, seconds: 150);
    }

    /// <summary>Each new season shows more sets, so clients get new tables.</summary>
    [Fact]
    public void CardsToShareStayAsManyWhenOtherTablesChange()
    {
        using var game = GameRun.LoggedIn();
        // Counts in the server's tables for this player's world, not in the client's copy.
        int Count() => game.Server.Change(Global.UserData.Uid, static player => player.World.Tables.Get<Pb.ShareToFBMessageConfigAry>("ShareToFBMessage").ary.Count);
        int cards = Count();
        for (int season = 1; season <= 3; season++)
        {
            OnServer(game, static player => Seasons.Begin(player, 60));
            game.Seconds(30);
        }
        Assert.Equal(cards, Count());
    }
}
