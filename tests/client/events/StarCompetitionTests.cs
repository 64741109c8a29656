/*
 * Plays the star race through a simulated client, from the entrance and the first points to the
 * prize and the race that follows. Each test logs in a GameRun whose equip callback prepares the
 * player's records, then mixes taps, waits on client state and direct changes to the server's
 * records. Such a change is not known to the client by itself, so the tests start a TournamentMgr
 * coroutine afterwards to fetch it. Waits come before taps and assertions because animations and
 * answers take game time.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The race for points against the other inhabitants.</summary>
public sealed class StarCompetitionTests
{
    /// <summary>
    /// Seconds in a day: the default length of a race, and the distance by which a start is moved
    /// back to get rivals at their final scores.
    /// </summary>
    private const long Day = 86400;

    /// <summary>
    /// Looked up at each use, so a check reads what the manager holds at that moment.
    /// </summary>
    private static TournamentData Data => TournamentMgr.Instance.TData;

    /// <summary>
    /// The island is set before the race starts, and the extra equip step comes last, so it finds
    /// the race already running.
    /// </summary>
    private static GameRun Race(long seconds = Day, Action<Player>? equip = null) => GameRun.LoggedIn(energy: 200, bet: 3, equip: player =>
    {
        player.Record<IslandRecord>().Id = 2;
        Events.Start(player, StarCompetition.Id, seconds);
        equip?.Invoke(player);
    });

    /// <summary>
    /// A spin needs all three: a scene that takes taps, an enabled wheel button and no spin still
    /// in progress.
    /// </summary>
    private static bool IsReady => GameRun.CanTap && GameStateMgr.Instance.WheelButonEnabled && !WheelMgr.Instance.IsInSpin;

    /// <summary>
    /// Returns as soon as the pointer is tapped. The caller has to wait for whatever the spin
    /// brings.
    /// </summary>
    private static void SpinEnergy(GameRun game)
    {
        // The slot is fixed on the server before the tap, so the spin lands on energy instead of a
        // random result.
        game.Server.Change(Global.UserData.Uid, static player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Energy));
        game.Until("the button can be pressed", static () => IsReady, seconds: 60);
        game.Tap("PointerHandle");
    }

    /// <summary>
    /// Two energy spins take different paths: the first opens the ranking and one chest, the second
    /// shows only the progress popup. That popup is then disturbed by another window, and the
    /// points must still arrive in full.
    /// </summary>
    [Fact]
    public void PointsOpenTheRankingThenChests()
    {
        using var game = Race();
        game.Until("the entrance is there", () => game.Find("starComp/Panel/Button") != null);
        game.Seconds(3);
        game.Tap("starComp/Panel/Button");
        game.Until("the entry window is there", () => game.Sees("UITournamentEntryPanel"));
        game.Seconds(2);
        game.SavePicture("star-race-entry");
        game.Tap("UITournamentEntryPanel/Panel/Content/Help");
        game.Seconds(1);
        game.SavePicture("star-race-tips");
        game.Tap("Tips/Panel/CloseButton");
        game.Tap("UITournamentEntryPanel/Panel/Go");
        game.Seconds(1);

        SpinEnergy(game);
        game.Until("points fly", static () => TournamentMgr.Instance.isAddScore, seconds: 30);
        game.Until("the ranking opens", static () => UIManager.Instance.IsWinOpened(WinID.UITournamentRankPanel), seconds: 30);
        game.Until("the chest is open", static () => Data.StageData.GetRewardCount(), 1, seconds: 30);
        game.Seconds(2);
        game.SavePicture("star-race-ranking");
        game.Tap("UITournamentRankPanel/Panel/CloseButton");

        SpinEnergy(game);
        game.Until("the popup is there", () => game.Sees("TournamentProgress"), seconds: 40);
        game.Seconds(1);
        game.SavePicture("star-race-progress");
        // Tapped while points are still being added. The next wait wants the popup and the adding
        // in the same moment, so it proves that the two overlap.
        game.Tap("mission/Panel/Button");
        game.Until("a door opens meanwhile", static () => TournamentMgr.Instance.isAddScore && PopupMgr.Instance.PopupActive);
        // Escape is sent only once input is enabled again.
        game.Until("it is open", static () => GameStateMgr.Instance.InputEnabled);
        game.Key(Key.Escape);
        // Points may still be on their way when the wheel is free, so both must be finished before
        // the total of 12 from two spins at bet 3 is compared.
        game.Until("the wheel is free", static () => IsReady && !TournamentMgr.Instance.isAddScore, seconds: 60);
        Assert.Equal(12, Data.StageData.Current);
        // Raised by hand, so the panel can be tested without waiting for the client to notice a
        // new place.
        EventCenter.Invoke(EventNames.StarCompRankChange);
        game.Until("the better place is told", static () => UIManager.Instance.IsWinOpened(WinID.TournamentRankUpPanel), seconds: 20);
        game.Seconds(1);
        game.SavePicture("star-race-rank-up");
        // With a value as last argument, Until waits for that value: here false, meaning that the
        // panel closed without a tap.
        game.Until("it goes by itself", static () => UIManager.Instance.IsWinOpened(WinID.TournamentRankUpPanel), false);
        game.CheckLog();
    }

    /// <summary>
    /// A refused claim must leave the prize window open, so that the same button can claim again.
    /// The player logs in with 200 energy and has 225 after the second attempt.
    /// </summary>
    [Fact]
    public void TheBestWinAPrizeAtTheEnd()
    {
        using var game = Race(seconds: 600);
        game.Until("the entrance is there", () => game.Find("starComp/Panel/Button") != null);
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            // Numbers 1 to 9 go into Opened together with the jump to 5000 points, so that the
            // leap in score does not leave them to be opened during the test.
            var record = player.Record<StarCompetitionRecord>();
            record.Score = 5000;
            record.Opened.UnionWith([1, 2, 3, 4, 5, 6, 7, 8, 9]);
        });
        // The score was written on the server only; this check brings it to the client.
        CoroutineProxy.Start(TournamentMgr.Instance.StarCompCheck(null));
        game.Until("the player leads", static () => Data.SelfRank, 1);
        // The limit of 700 seconds is longer than the race of 600, so the end falls within the
        // wait.
        game.Until("the race is over", static () => Data.Status, StarCompetitionStatus.FinishReward, seconds: 700);
        game.Seconds(2);
        game.Tap("starComp/Panel/Button");
        game.Until("the prize is offered", static () => UIManager.Instance.IsWinOpened(WinID.UITournamentRewardPanel), seconds: 60);
        game.Seconds(2);
        game.SavePicture("star-race-prize");
        game.Faults.Refuse(URLs.StarCompGetRankReward, 1);
        game.Tap("UITournamentRewardPanel/Panel/Receive");
        game.Seconds(2);
        Assert.True(UIManager.Instance.IsWinOpened(WinID.UITournamentRewardPanel));
        // Without this the second claim could meet the fault as well.
        game.Faults.Clear();
        game.Tap("UITournamentRewardPanel/Panel/Receive");
        game.TakeRewards();
        game.Until("the energy is there", static () => Global.UserData.Energy.Value, 225L);
        game.Seconds(3);
        game.SavePicture("star-race-after");
    }

    /// <summary>
    /// The window must close whether or not the client hears that the prize was paid. The race
    /// lasts 300 seconds and the winning score is there from login.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APaidPlaceClosesItsWindow(bool isAnswerLost)
    {
        using var game = GameRun.LoggedIn(energy: 200, equip: static player =>
        {
            player.Record<IslandRecord>().Id = 3;
            Events.Start(player, StarCompetition.Id, 300);
            // Run is set together with the score, so that the points count for the race just
            // started.
            var record = player.Record<StarCompetitionRecord>();
            (record.Run, record.Score) = (Events.Running(player, StarCompetition.Id)!.Run, 5000);
            record.Opened.UnionWith([1, 2, 3, 4, 5, 6, 7, 8, 9]);
        });
        game.Until("the race is over", static () => TournamentMgr.Instance.TData.Status == StarCompetitionStatus.FinishReward, seconds: 500);
        game.Seconds(2);
        game.Tap("starComp/Panel/Button");
        game.Until("the prize is offered", static () => UIManager.Instance.IsWinOpened(WinID.UITournamentRewardPanel), seconds: 60);
        game.Seconds(2);
        // The next race may take its time.
        game.Faults.Set(URLs.StarCompGetInfo, new Fault(FaultKind.Late, 9));
        // The server does its work but the client is not told, twice in a row. No reward is shown
        // in that case, so there is none to take below.
        if (isAnswerLost)
            game.Faults.Set(URLs.StarCompGetRankReward, new Fault(FaultKind.LoseAnswer), times: 2);
        game.Tap("UITournamentRewardPanel/Panel/Receive");
        if (!isAnswerLost)
            game.TakeRewards();
        // One second is far less than the 9 by which the race info is late, so the window cannot
        // have waited for it. Lost answers get 30 seconds, to leave room for asking again.
        game.Until("the window has gone", static () => !UIManager.Instance.IsWinOpened(WinID.UITournamentRewardPanel), seconds: isAnswerLost ? 30 : 1);
    }

    /// <summary>Also on a line that is always slow.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void TheNextRaceFollowsThePrize(int secondsLate)
    {
        using var game = GameRun.LoggedIn(neighbours: true, equip: static player =>
        {
            player.Record<IslandRecord>().Id = 3;
            // A length of zero means the race is over at once, which is why the record is fetched
            // through Last and not through Running.
            Events.Start(player, StarCompetition.Id, 0);
            player.Record<StarCompetitionRecord>(Events.Last(player, StarCompetition.Id)!).Score = 5000;
        });
        game.Until("the prize waits", static () => Data.Status == StarCompetitionStatus.FinishReward);
        // By now the end of the last race has asked what follows.
        game.Seconds(60);
        // The delay starts only now, so that login and the waiting prize are reached at normal
        // speed.
        if (secondsLate > 0)
            game.Faults.Set(Faults.Everything, new Fault(FaultKind.Late, secondsLate));
        // Claims through the manager directly; no window takes part in this test.
        CoroutineProxy.Start(TournamentMgr.Instance.GetStarCompReward(null));
        game.TakeRewards();
        // The race's own data and the activity list must both know the new race, as one could be
        // refreshed without the other.
        game.Until("the next race is on", static () => Data.TournamentLeftTime > 0 && ActivityCenterMgr.Instance.GetActivityData(ActivityName.StarComp) is { IsActive: true }, seconds: 60);
    }

    /// <summary>The player looks on while somebody goes past in the last minutes.</summary>
    [Fact]
    public void ThePrizeIsThatOfTheLastPlace()
    {
        using var game = Race(seconds: 600);
        game.Until("the race is known", static () => Data.TournamentLeftTime > 0);
        // Leaves under two minutes, so the score is set close to the end and the window is open
        // when the race finishes.
        game.Until("it is soon over", static () => Data.TournamentLeftTime < 120, seconds: 600);
        // As many points as somebody will have who has fewer now.
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            var run = Events.Running(player, StarCompetition.Id)!;
            // The same run, begun a day earlier and ending now, gives the scores that the rivals
            // will have at the end.
            var end = new RunningEvent { Run = run.Run, Since = run.Since - Day, Until = player.World.Now };
            var record = player.Record<StarCompetitionRecord>();
            // Both lists are paired by position, and the first rival who still gains points is
            // taken. If he has 100 now and 140 at the end, the player gets 139: ahead now, one
            // point behind at the finish. First throws if no rival gains anything.
            record.Score = Rivals.Of(player, run, 600).Zip(Rivals.Of(player, end, 600)).First(static rival => rival.First.Score < rival.Second.Score).Second.Score - 1;
            record.Opened.UnionWith([1, 2, 3, 4, 5, 6, 7, 8, 9]);
        });
        CoroutineProxy.Start(TournamentMgr.Instance.StarCompCheck(null));
        game.Until("the player takes part", static () => Data.Status, StarCompetitionStatus.Championing);
        game.Tap("starComp/Panel/Button");
        game.Until("the prize is offered", static () => UIManager.Instance.IsWinOpened(WinID.UITournamentRewardPanel), seconds: 200);
        // Kept before the server is asked again, because the answer may change SelfRank. Equal
        // values show that the window already had the final place.
        int shown = Data.SelfRank;
        bool isAnswered = false;
        CoroutineProxy.Start(TournamentMgr.Instance.StarCompRank(_ => isAnswered = true));
        game.Until("the server has answered", () => isAnswered);
        Assert.Equal(Data.SelfRank, shown);
    }
}
