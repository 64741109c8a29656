/*
 * Checks that events start by themselves and that an ended one pays its prize by letter. The first
 * test moves a new player on to a later island on the server, logs in again and waits for the
 * events, then wins one and waits for its successor. The second ends an event with a high score,
 * lets the calendar run and reads the letter on the client.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Events begin by themselves for whoever has left the first islands.</summary>
public sealed class CalendarTests
{
    /// <summary>
    /// Changes the server's player only; the tests follow it with a restart or a request so that
    /// the client learns of it.
    /// </summary>
    private static void OnServer(GameRun game, Action<Player> work) => game.Server.Change(Global.UserData.Uid, work);

    /// <summary>Guides and windows of other features want to be seen first: they are sent away.</summary>
    private static void Wait(GameRun game, string bar) => game.Until(bar, () =>
    {
        // Clears the screen only on polls that fall on a multiple of 90 frames, which leaves
        // windows time to open in between, and not while a reward is displayed.
        if (Global.GameStatus == GameStatus.Playing && GameTime.Frame % 90 == 0 && !RewardMgr.Instance.IsDisplayingReward)
        {
            GuideMgr.Instance.ExitCurrentGuide();
            UIManager.Instance.CloseAllWinNotBottom();
        }
        return game.Find(bar) != null;
    }, seconds: 180);

    [Fact]
    public void ThereIsAlwaysSomethingOn()
    {
        using var game = new GameRun(neighbours: true);
        game.LogIn();
        // The starting point: without this check the later wait could pass on an event that had
        // been there from the beginning.
        Assert.Null(ActivityCenterMgr.Instance.GetActivityData(ActivityName.WheelEvent));
        OnServer(game, static player =>
        {
            player.Record<IslandRecord>().Id = 3;
            player.Record<ModulesRecord>().Open.AddRange(["bet", "pet", "family", "miner"]);
            Pets.Give(player, Pets.Dog);
        });
        game.Restart();
        game.Until("the login window is back", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        game.Tap("BtnGuest");
        Wait(game, "ActWheelEvent/Panel/Bar");
        game.SavePicture("events-evening");
        foreach (string id in (string[])[ActivityName.StarComp, ActivityName.SnoutkinBank, ActivityName.WheelEventPassStage])
            Assert.True(ActivityCenterMgr.Instance.GetActivityData(id) is { IsActive: true }, id);

        // The player wins every stage long before its time is over.
        OnServer(game, static player => player.Record<WheelEventRecord>().Score = 10_000);
        // The new score is known to the server alone, so the client fetches it before a further
        // point is added on its side.
        CoroutineProxy.Start(ActWheelEventMgr.Instance.RequestDetail());
        game.Seconds(2);
        ActWheelEventMgr.Instance.AddScore(1);
        Wait(game, "NewActWheelEvent/Panel/Bar");
        game.Seconds(5);
        game.SavePicture("events-next");
        game.CheckLog();
    }

    [Fact]
    public void TheBestHuntersGetALetterWithTheirPrize()
    {
        using var game = GameRun.LoggedIn(equip: static player => Events.Start(player, WheelScore.Id, 600, WheelScore.Sid));
        OnServer(game, static player =>
        {
            player.Record<WheelScoreRecord>().Score = 9999;
            Events.Last(player, WheelScore.Id)!.Until = player.World.Now;
            // The event has just been ended by setting its end to now. The calendar is filled
            // twice because a second pass must not send a second letter.
            Calendar.Fill(player);
            Calendar.Fill(player);
            Assert.Single(player.Record<MailsRecord>().Mails, static mail => mail.Text == "Mail.WheelScore");
        });
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.News, JumpFormType.None, null));
        game.Seconds(3);
        game.Get("MessageCenterPanel").GetInChildren<TabGroup>()!.SelectedIndex = 1;
        game.Until("the letter is there", () => game.FindText("The wheel's best!") != null);
    }
}
