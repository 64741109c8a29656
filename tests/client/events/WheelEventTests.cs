/*
 * Tests the events that are fed by spins of the wheel: WheelEvent with its bar and stages,
 * WheelScore with its levels, and Accumulation with the stages beyond them. During and Hunt log a
 * player in with such events running. The next result is fixed on the server through
 * NextSpinRecord, then Spin taps the wheel, and the test waits until the client's data shows the
 * expected points or stage. Events that have to end within a test are started for 60 seconds.
 */
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Events that take their points from the wheel.</summary>
public sealed class WheelEventTests
{
    private const long Day = 86400;

    /// <summary>
    /// Starts one wheel event of the given kind before login. The bet multiplies the points: with
    /// bet 3 a stop on energy brings 6. As equip comes last, it may use the running event or fix
    /// the first spin.
    /// </summary>
    private static GameRun During(int kind, int bet = 1, Action<Player>? equip = null) => GameRun.LoggedIn(energy: 200, bet: bet, equip: player =>
    {
        player.Record<IslandRecord>().Id = 2;
        Events.Start(player, WheelEvent.Id, Day, kind);
        equip?.Invoke(player);
    });

    /// <summary>
    /// Looked up anew on each use, so after one event has followed another this is the data of the
    /// new one.
    /// </summary>
    private static ActWheelEventData Data => ActWheelEventMgr.Instance.GetActWheelEventData();

    /// <summary>
    /// All three must hold: the game accepts taps, the wheel's button is enabled and no spin is
    /// running. Besides guarding the tap, the tests wait for it to learn that a spin and what it
    /// caused are over.
    /// </summary>
    private static bool IsReady => GameRun.CanTap && GameStateMgr.Instance.WheelButonEnabled && !WheelMgr.Instance.IsInSpin;

    /// <summary>
    /// A tap on a busy wheel would start nothing, so this waits first. It returns right after the
    /// tap; the result has to be awaited by the caller.
    /// </summary>
    private static void Spin(GameRun game)
    {
        game.Until("the button can be pressed", static () => IsReady, seconds: 60);
        game.Tap("PointerHandle");
    }

    /// <summary>
    /// The three kinds share one page in the activity center; the name serves only to keep their
    /// pictures apart.
    /// </summary>
    [Theory]
    [InlineData(WheelEvent.Attacks, "attack")]
    [InlineData(WheelEvent.Raids, "steal")]
    [InlineData(WheelEvent.Everything, "score")]
    public void EachKindHasItsOwnPage(int kind, string name)
    {
        using var game = During(kind);
        game.Until("the bar is there", () => game.Find("ActWheelEvent/Panel/Bar") != null);
        game.Seconds(3);
        game.Tap("ActWheelEvent");
        game.Until("its page is there", () => game.Sees("ActivityCenter_WheelEvent"));
        game.Seconds(2);
        game.SavePicture("wheel-event-page-" + name);
        game.CheckLog();
    }

    /// <summary>
    /// The slot is fixed in equip, before login, so the very first spin stops on energy. With bet 3
    /// it brings 6 points, just what the first stage needs.
    /// </summary>
    [Fact]
    public void EnergyFillsTheBarAndAFullStagePays()
    {
        using var game = During(WheelEvent.Everything, bet: 3, equip: static player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Energy));
        game.Until("the bar is there", () => game.Find("ActWheelEvent/Panel/Bar") != null);
        game.Seconds(4);
        game.SavePicture("wheel-event");
        game.Tap("activity/Panel/Button");
        game.Seconds(3);
        game.SavePicture("wheel-event-page");
        game.Tap("Go");
        Spin(game);
        // The short waits that follow count from the start of this animation, so that the pictures
        // catch the flight and then the gain.
        game.Until("the gain is told", static () => ActWheelEventMgr.Instance.IsActWheelEventAnimation, seconds: 30);
        game.Seconds(.7f);
        game.SavePicture("wheel-event-flight");
        game.Seconds(.5f);
        game.SavePicture("wheel-event-gain");
        game.Until("the stage is marked", static () => Data.GetCurStage(), 1);
        game.Seconds(.5f);
        game.SavePicture("wheel-event-burst");
        game.Until("the reward is shown", static () => RewardMgr.Instance.IsDisplayingReward);
        game.Seconds(1);
        game.SavePicture("wheel-event-reward");
        game.Until("the wheel is free", static () => IsReady, seconds: 30);
        game.Seconds(2);
        game.SavePicture("wheel-event-after");
        // Checked after the wheel is free again, since a flag left standing would mean that the
        // animation never reported its end.
        Assert.False(ActWheelEventMgr.Instance.IsActWheelEventAnimation);
        game.CheckLog();
    }

    /// <summary>
    /// Fixes where the next spin stops. The number of the slot is looked up on the player's own
    /// wheel, and this has to run before the tap, because the server reads it when it is asked for
    /// the spin.
    /// </summary>
    private static void Land(GameRun game, WheelResultType slot) =>
        game.Server.Change(Global.UserData.Uid, player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, slot));

    /// <summary>
    /// The request for the prize is either refused or gets no answer. In both cases the points must
    /// stay, the wheel must come free, and the prize must follow with the next gain.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APrizeThatDoesNotComeIsPaidWithTheNextGain(bool isRefused)
    {
        using var game = During(WheelEvent.Everything, bet: 3);
        game.Until("the bar is there", () => game.Find("ActWheelEvent/Panel/Bar") != null);
        if (isRefused)
            game.Faults.Refuse(URLs.WheelEventReward, 1);
        else
            game.Faults.Ignore(URLs.WheelEventReward);
        Land(game, WheelResultType.Energy);
        Spin(game);
        game.Until("the stage is full", static () => Data.GetCumulateScore(), 6L, seconds: 30);
        game.Until("the wheel is free", static () => IsReady, seconds: 60);
        // GetCurStage counts paid stages, not full ones: there are 6 points, enough for the first,
        // but its prize has failed, so it is still 0.
        Assert.Equal(0, Data.GetCurStage());

        // Cleared only now that the wheel is free and the failed request is over. The second gain
        // makes 12 points, and the payment it brings moves the stage to 1.
        game.Faults.Clear();
        Land(game, WheelResultType.Energy);
        Spin(game);
        game.Until("both gains are counted", static () => Data.GetCumulateScore(), 12L, seconds: 30);
        game.Until("the first stage is paid", static () => Data.GetCurStage(), 1, seconds: 30);
        game.Until("the wheel is free again", static () => IsReady, seconds: 60);
    }

    [Fact]
    public void TheBarGoesWithTheEvent()
    {
        // The event lasts 60 seconds, and the wait for the bar's end allows 70.
        using var game = GameRun.LoggedIn(equip: static player => Events.Start(player, WheelEvent.Id, 60, WheelEvent.Attacks));
        game.Until("the bar is there", () => game.Find("ActWheelEvent/Panel/Bar") != null);
        game.Until("it is gone", () => game.Find("ActWheelEvent") == null, seconds: 70);
        game.Server.Change(Global.UserData.Uid, static player => Events.Start(player, WheelEvent.Id, Day, WheelEvent.Raids));
        // The new event exists on the server alone until the client asks for the list again, so
        // the request is made here by hand.
        CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
        game.Until("the next event has its own", () => game.Find("ActWheelEvent/Panel/Bar") != null);
        // The server's Raids are called Steal in the client. A bar that kept the old event would
        // still say attack.
        Assert.Equal(ActWheelEventType.Steal, Data.Type);
    }

    /// <summary>
    /// Starts the two events that work together: points from the wheel fill the levels of
    /// WheelScore, and paid levels move the stages of Accumulation on.
    /// </summary>
    private static GameRun Hunt(Action<Player>? equip = null) => GameRun.LoggedIn(energy: 200, bet: 3, equip: player =>
    {
        player.Record<IslandRecord>().Id = 2;
        Events.Start(player, WheelScore.Id, Day, WheelScore.Sid);
        Events.Start(player, Accumulation.Id, Day);
        equip?.Invoke(player);
    });

    private static NewWheelEventData Levels => NewWheelEventMgr.Instance.newWheelEventData!;

    /// <summary>
    /// Checks the whole way twice: a spin on a scoring slot, the points, the level paid for them,
    /// and then the stage beyond.
    /// </summary>
    [Fact]
    public void SlotsWithPointsFillLevelsAndTheStagesBeyond()
    {
        using var game = Hunt();
        game.Until("the bar is there", () => game.Find("NewActWheelEvent/Panel/Bar") != null);
        game.Until("three slots score", static () => Global.UserData.WheelInfoData.GetItems().Count(static slot => slot.EventType.StartsWith("WheelScore")), 3);
        // The stages greet with a banner after login; a tap made while it is open would not reach
        // the bar.
        game.Until("the first banner has gone", static () => !UIManager.Instance.IsWinOpened(WinID.UIWheelEventPassStage) && IsReady, seconds: 30);
        game.Seconds(4);
        game.SavePicture("wheel-score");
        game.Tap("NewActWheelEvent");
        game.Until("its page is there", () => game.Sees("ActivityCenter_NewWheelEvent"));
        game.Seconds(2);
        game.SavePicture("wheel-score-page");
        game.Tap("ActivityCenter_NewWheelEvent/Rank");
        game.Until("the ranking is there", () => game.Sees("NewWheelEventLeaderboardPanel/Panel/Content/Self"), seconds: 20);
        game.Seconds(2);
        game.SavePicture("wheel-score-ranking");
        game.Tap("NewWheelEventLeaderboardPanel/Panel/CloseButton");
        game.Seconds(1);
        game.Tap("Go");

        // Kept to show that a slot with points pays no coins: the number must be the same after
        // the spin.
        long coins = Global.UserData.Money.Value;
        // Slot 8 is one of the three that score, and with bet 3 it brings 6 points. It is set
        // again before the second spin.
        game.Server.Change(Global.UserData.Uid, static player => player.Record<NextSpinRecord>().Slot = 8);
        Spin(game);
        game.Until("the points are counted", static () => Levels.Score, 6L, seconds: 30);
        game.Until("the first level is paid", static () => Levels.LevelsList[0].HasReward, seconds: 30);
        game.Until("the banner comes", static () => UIManager.Instance.IsWinOpened(WinID.UIWheelEventPassStage), seconds: 30);
        game.Seconds(1.5f);
        game.SavePicture("wheel-score-banner");
        // CurStage may still be null before its data has arrived; null is not 1, so the wait
        // simply goes on.
        game.Until("the stage has grown", static () => WheelEventPassStageMgr.Instance.InfoData.CurStage?.Value, 1L, seconds: 30);
        Assert.Equal(coins, Global.UserData.Money.Value);

        game.Server.Change(Global.UserData.Uid, static player => player.Record<NextSpinRecord>().Slot = 8);
        Spin(game);
        game.Until("the second level is paid", static () => Levels.LevelsList[1].HasReward, seconds: 60);
        game.Until("so is the stage beyond", static () => WheelEventPassStageMgr.Instance.InfoData.CurStage?.Stage, 2L, seconds: 60);
        game.CheckLog();
    }

    /// <summary>The stages greet when they are known, and wait for the wheel; the wheel waits until its points have been shown.</summary>
    [Fact]
    public void AGreetingThatComesDuringASpinDoesNotHoldTheWheel()
    {
        using var game = Hunt();
        // Set before logging out, so that the request sent by the new login is the one that is
        // answered late, while the spin is already running.
        game.Faults.Set((int)CMD.AccumulateInfoReq, new Fault(FaultKind.Late, 5));
        game.LogOut();
        game.LogIn();
        game.Server.Change(Global.UserData.Uid, static player => player.Record<NextSpinRecord>().Slot = 8);
        Spin(game);
        // A reward in the middle of the spin adds one more window that waits its turn beside the
        // greeting. It is taken below, and then the wheel must come free.
        game.Server.Change(Global.UserData.Uid, static player => player.Deliver([new Reward { PropID = PropertyType.Energy, Incr = 5 }]));
        game.Until("the greeting waits", static () => WheelEventPassStageMgr.Instance.IsInfoDataBack, seconds: 20);
        game.Seconds(5);
        game.TakeRewards();
        game.Until("the wheel is free", static () => IsReady, seconds: 60);
    }

    /// <summary>
    /// While the event runs, some slots carry points in place of their usual content. Its end has
    /// to change the wheel back as well as remove the bar.
    /// </summary>
    [Fact]
    public void CoinsAreWonAgainWhenTheHuntIsOver()
    {
        using var game = GameRun.LoggedIn(equip: static player => Events.Start(player, WheelScore.Id, 60, WheelScore.Sid));
        game.Until("the bar is there", () => game.Find("NewActWheelEvent/Panel/Bar") != null);
        game.Until("it is gone", () => game.Find("NewActWheelEvent") == null, seconds: 80);
        game.Until("no slot scores", static () => Global.UserData.WheelInfoData.GetItems().Exists(static slot => slot.EventType.StartsWith("WheelScore")), false);
    }

    [Fact]
    public void TheHappyHourPutsOneMorePrizeBesideTheBar()
    {
        using var game = During(WheelEvent.Everything);
        // The file name of the tables the client uses now. A different name tells that a new set
        // has been loaded.
        string Record() => ConfigCenterMgr.Instance.GetRecordConfigInfo(ConfigKeys.ConfigRecordJson).fileName;
        string first = Record();
        game.Until("the bar is there", () => game.Find("ActWheelEvent/Panel/Bar") != null);
        // The post tells of the event, so that the first heartbeat brings all tables anew: it would take back what follows.
        game.Until("the tables are the latest", () => Record() != first, seconds: 20);
        game.Seconds(3);
        // The prize must be absent first, or finding it later would prove nothing.
        Assert.False(game.Sees("Panel/LimitTime"));
        long now = ActivityData.ServerSeconds;
        // Hands the client a limited time of 30 seconds, starting at the server's present second.
        // The handler is called directly and the server is not told, which is why the tables must
        // not be loaded again afterwards.
        ActivityCenterMgr.Instance.OnActivityConfigLoadHadler(new SnoutkinActivityConfigAry
        {
            Ary = { new ActivityConfig { UniqueID = "wheelEventLimitTime_now", SID = 1, StartTime = now, EndTime = now + 30 } },
        });
        EventCenter.Invoke(EventNames.CheckWheelLimitTimeEvent);
        game.Until("the prize is there", () => game.Sees("Panel/LimitTime"));
        game.Seconds(2);
        game.SavePicture("wheel-event-hour");
        // Waits for the answer false, up to 40 seconds for an hour that lasts 30.
        game.Until("the hour is over", () => game.Sees("Panel/LimitTime"), false, seconds: 40);
        game.CheckLog();
    }

    /// <summary>
    /// The clock starts at 14:58 and the hour ends at 15:00. The wheel is tapped with two seconds
    /// or less to go, so the prize is paid for a spin begun inside the hour.
    /// </summary>
    [Fact]
    public void TheHoursLastSpinStillWinsItsPrize()
    {
        var end = new DateTimeOffset(2026, 3, 14, 15, 0, 0, TimeSpan.Zero);
        using var game = GameRun.LoggedIn(energy: 200, bet: 3, now: end.AddMinutes(-2), equip: static player =>
        {
            player.Record<IslandRecord>().Id = 2;
            Events.Start(player, WheelEvent.Id, Day, WheelEvent.Everything);
            player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Energy);
        });
        game.Until("the prize is there", () => game.Sees("Panel/LimitTime"));
        game.Until("the hour is nearly over", () => IsReady && end.ToUnixTimeSeconds() - ActivityData.ServerSeconds <= 2, seconds: 120);
        // Spin is not used, because readiness was part of the wait above and another wait could
        // let the last seconds pass.
        game.Tap("PointerHandle");
        // Two rewards are expected: the stage's own and the one of the hour.
        game.Until("the stage is paid", static () => ActWheelEventMgr.Instance.actWheelRewardData?.RewardCount, 2, seconds: 40);
    }

    /// <summary>
    /// The first event is far along, with four stages paid and 87 points, so its prize of the hour
    /// belongs to a later stage. The next event, of the same sort or of the other, must start again
    /// at level 1.
    /// </summary>
    [Theory]
    [InlineData(WheelEvent.Id, WheelEvent.Attacks)]
    [InlineData(WheelScore.Id, WheelScore.Sid)]
    public void TheNextEventHasItsOwnPrizeOfTheHour(string id, int kind)
    {
        using var game = GameRun.LoggedIn(now: new DateTimeOffset(2026, 3, 14, 14, 5, 0, TimeSpan.Zero), equip: static player =>
        {
            player.Record<IslandRecord>().Id = 2;
            Events.Start(player, WheelEvent.Id, 60, WheelEvent.Everything);
            // The run is copied from the event just started, so that the record counts as
            // belonging to it.
            var record = player.Record<WheelEventRecord>();
            (record.Run, record.Paid, record.Score) = (Events.Running(player, WheelEvent.Id)!.Run, 4, 87);
        });
        game.Until("the prize is there", () => game.Sees("Panel/LimitTime"));
        game.Until("the event is over", () => game.Find("ActWheelEvent") == null, seconds: 80);
        game.Server.Change(Global.UserData.Uid, player => Events.Start(player, id, Day, kind));
        CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
        game.Until("the next one has a prize", () => game.Sees("Panel/LimitTime"));
        // If no prize is configured the left side is null, which is not 1, so the test fails here
        // too.
        Assert.Equal(1, WheelEventLimitTimesMgr.Instance.LimitTimeConfig?.Level);
    }
}
