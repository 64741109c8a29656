/*
 * Sails through the voyage event with client and server side by side. AtTheHarbour puts the player
 * at a chosen stop with a nearly finished island, OpenMap and EnterIsland lead through the two
 * windows, and Build works on one part of the island. Finishing an island moves the boat to a box,
 * and opening the box moves it on. Many tests disturb or delay the server's answers, or leave in
 * the middle, and then use CheckAgreement to see that both sides hold the same coins, energy and
 * diamonds.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The voyage: islands are built, boxes opened, and the boat sails on.</summary>
public sealed class SnoutAdventureTests
{
    /// <summary>
    /// The stop of the final box, counted from 0. Once it is opened the position is one higher, at
    /// 10.
    /// </summary>
    private const int LastBox = 9;

    private static SnoutAdventureData Voyage => SnoutAdventureMgr.Instance.AdventureData!;

    /// <param name="left">Steps that the island of this stop still lacks, all on its last part.</param>
    private static GameRun AtTheHarbour(int pos = 0, int left = 1, bool isWelcomed = true, long coins = 50_000_000, long seconds = 86400)
    {
        // The player is prepared on the server before login, so the client's first data already
        // shows this stop. The last wait makes sure that Voyage is not used before the event is
        // known.
        var game = GameRun.LoggedIn(coins: coins, equip: player =>
        {
            player.Record<IslandRecord>().Id = 4;
            Events.Start(player, Server.SnoutAdventure.Id, seconds);
            // The record is tied to the event started just above and to island 4, the same one
            // that the player lives on.
            var voyage = player.Record<SnoutAdventureRecord>();
            (voyage.Run, voyage.Home, voyage.Pos) = (Events.Running(player, Server.SnoutAdventure.Id)!.Run, 4, pos);
            player.Record<SnoutAdventureGuideRecord>().IsWelcomed = isWelcomed;
            // Parts 1 to 4 are complete at level 5 and the fifth has 5 - left, so left = 3 gives
            // level 2. left should lie between 0 and 5. At the last box the range is empty, since
            // there is no island to build.
            voyage.Parts = [.. Enumerable.Range(1, pos == LastBox ? 0 : 5).Select(part => new SnoutAdventurePart { Level = part == 5 ? 5 - left : 5 })];
        });
        game.Until("the event is there", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SnoutAdventure) != null);
        return game;
    }

    /// <summary>
    /// Clouds cover the change of windows, and the map already exists behind them, so both
    /// conditions are needed before anything is tapped.
    /// </summary>
    private static void OpenMap(GameRun game)
    {
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.SnoutAdventure, JumpFormType.None, null));
        game.Until("the map is in sight", () => game.Sees("UISnoutAdventureMainPanel") && !game.Sees("ScreenTransitionCloud"), seconds: 40);
        game.Seconds(1.5f);
    }

    /// <summary>
    /// Stops count from 0, as in CurPos.
    /// </summary>
    private static Node Slot(GameRun game, int stop) => game.Get("Content/Map/Slots").Children[stop].Children[0];

    /// <summary>
    /// Taps the stop where the boat lies, so the map must be open and that stop must be an island,
    /// not a box.
    /// </summary>
    private static void EnterIsland(GameRun game)
    {
        game.Tap(Slot(game, Voyage.CurPos));
        game.Until("the island is in sight", () => game.Sees("UISnoutAdventureBuildOrbelleView") && !game.Sees("ScreenTransitionCloud"), seconds: 40);
        game.Seconds(1);
    }

    /// <summary>
    /// Parts count from 1 here, but from 0 in the lists: part 5 is BuildPartList[4] and Parts[4].
    /// </summary>
    private static Node Part(GameRun game, int part) => game.Get("Parts/Content").Children[part - 1];

    /// <summary>
    /// A broken part shows a repair button in place of the build button, so the active one is
    /// chosen at the moment of the tap.
    /// </summary>
    private static void Build(GameRun game, int part)
    {
        var row = Part(game, part);
        game.Tap(row.Find(row.Find("RepairButton")!.ActiveSelf ? "RepairButton" : "BuildButton")!);
    }

    /// <summary>
    /// Works only from the main screen, so the windows of the voyage must be closed or closing. It
    /// compares the values on display, which may still be counting up, and therefore waits; the
    /// server's amount is read once for each type.
    /// </summary>
    private static void CheckAgreement(GameRun game)
    {
        game.Until("the player may act", static () => GameRun.CanTap && GameStateMgr.Instance.UIMainVisible.Value, seconds: 60);
        foreach (var type in (PropertyType[])[PropertyType.Money, PropertyType.Energy, PropertyType.Diamond])
            game.Until($"both sides agree on {type}", () => Global.UserData.GetUserPropertyData(PropertyNames.GetPropertyName(type)).ValueOnShow, Owned(game, type), seconds: 30);
    }

    private static long Owned(GameRun game, PropertyType type) => game.Server.Change(Global.UserData.Uid, player => player.Amount(type));
    private static SnoutAdventureRecord Record(GameRun game) => game.Server.Change(Global.UserData.Uid, static player => player.Record<SnoutAdventureRecord>());

    /// <summary>From the events' page through the first island and its box to the next gate.</summary>
    [Fact]
    public void TheFirstVoyageLeadsToTheFirstBox()
    {
        using var game = AtTheHarbour(left: 2, isWelcomed: false, coins: 3_000_000);
        // Parts[1] is part 2, which now needs a repair. Together with the two steps missing on
        // part 5, the island takes three builds.
        game.Server.Change(Global.UserData.Uid, static player => player.Record<SnoutAdventureRecord>().Parts[1].IsBroken = true);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.None, ActivityName.SnoutAdventure));
        game.Until("the event has its page", () => game.Sees("UIActivityCenterPanel/Panel/Go"));
        game.Seconds(2);
        game.SavePicture("voyage-page");
        game.Tap("UIActivityCenterPanel/Panel/Go");
        game.Until("the mascot says hello", () => game.Sees("SnoutTipsDialog"), seconds: 40);
        game.Seconds(1);
        game.SavePicture("voyage-welcome");
        game.Tap("SnoutTipsDialog/Panel/Content/Confirm");
        game.Seconds(1.5f);
        game.SavePicture("voyage-present");
        game.Tap("SnoutTipsDialog/Panel/Content/Confirm");
        game.Seconds(1);
        game.SavePicture("voyage-island");
        // The welcome has just handed out a present, so the coins of both sides are compared
        // before anything is spent.
        CheckAgreementOfCoins(game);

        // The repair comes first; the island is praised only when the second build of part 5 has
        // removed the last gap.
        Build(game, 2);
        game.Seconds(.7f);
        game.SavePicture("voyage-building");
        game.Seconds(2);
        Build(game, 5);
        game.Seconds(3);
        Build(game, 5);
        game.Until("the island is praised", () => game.Sees("SnoutTipsDialog"));
        game.Seconds(1);
        game.SavePicture("voyage-built");
        game.Tap("SnoutTipsDialog/Panel/Content/Confirm");
        game.Until("the map is back", () => !game.Sees("UISnoutAdventureBuildOrbelleView"));
        game.Seconds(2.4f);
        game.SavePicture("voyage-sailing");
        game.Seconds(2.5f);
        game.SavePicture("voyage-box");
        Assert.Equal(1, Voyage.CurPos);

        game.Tap(Slot(game, 1));
        game.TakeRewards();
        game.Seconds(4);
        game.SavePicture("voyage-next-gate");
        // The box has been opened, and the boat must have reached stop 2 on the client as well as
        // on the server.
        Assert.Equal((2, 2), (Voyage.CurPos, Record(game).Pos));
        // This stop lies ahead of the boat, so a tap only shows what it holds. The tips cover the
        // map and must be closed before the island can be tapped.
        game.Tap(Slot(game, 4));
        game.Seconds(.5f);
        game.SavePicture("voyage-box-tips");
        game.Tap("RewardTips/Mask");
        EnterIsland(game);
        game.SavePicture("voyage-second-island");
        game.Tap("UISnoutAdventureBuildOrbelleView/CloseButton");
        game.Seconds(4);
        game.Tap("UISnoutAdventureMainPanel/CloseButton");
        game.Seconds(4);
        // The voyage was entered from the events' page, which may still be open. CheckAgreement
        // waits for the main screen, so whatever is left has to be closed first.
        UIManager.Instance.CloseAllWinNotBottom();
        CheckAgreement(game);
        game.CheckLog();
    }

    /// <summary>
    /// Compares the coins that the client has booked, not those on display, so it can be used at
    /// once and inside the voyage's windows.
    /// </summary>
    private static void CheckAgreementOfCoins(GameRun game) => Assert.Equal(Owned(game, PropertyType.Money), Global.UserData.Money.Value);

    [Fact]
    public void TheLastBoxEndsTheVoyage()
    {
        using var game = AtTheHarbour(LastBox);
        OpenMap(game);
        game.SavePicture("voyage-end");
        game.Tap(Slot(game, LastBox));
        game.TakeRewards();
        game.Seconds(3);
        game.SavePicture("voyage-over");
        // After the last box the position lies beyond the final stop, and there is no island any
        // more, which shows as id 0.
        Assert.Equal((LastBox + 1, 0), (Voyage.CurPos, Voyage.GetIslandId()));
        game.Tap("UISnoutAdventureMainPanel/CloseButton");
        game.Seconds(4);
        CheckAgreement(game);
        game.CheckLog();
    }

    /// <summary>Whatever becomes of the answer: what the server has built is paid once, and the next tap costs what it says.</summary>
    [Theory]
    [InlineData(FaultKind.Refuse, 0, 1)]
    [InlineData(FaultKind.Late, 1, 1)]
    [InlineData(FaultKind.LoseAnswer, 1, 1)]
    [InlineData(FaultKind.LoseAnswer, 1, 2)]
    [InlineData(FaultKind.Ignore, 0, 2)]
    public void ABuildIsPaidOnce(FaultKind kind, int built, int times)
    {
        // Part 5 starts at level 2. In the cases, built tells whether the server carries out the
        // first order: a refused or ignored one leaves nothing built, a late or lost answer does
        // not undo the work.
        using var game = AtTheHarbour(left: 3);
        OpenMap(game);
        EnterIsland(game);
        // The last argument says how many requests are hit. With 2, a repeated request fails as
        // well and the client has to recover without any answer to it.
        game.Faults.Set(URLs.SnoutAdventureBuy, new Fault(kind, kind == FaultKind.Late ? 4 : 5002), times);
        // The price is noted before the tap, since the client's entry moves on to the next level
        // after a build.
        long coins = Owned(game, PropertyType.Money), price = Voyage.BuildPartList[4].Money;
        Build(game, 5);
        // The button stays disabled while the order is open, so its return shows that the client
        // has finished with the disturbed request.
        game.Until("the bench is free again", () => Part(game, 5).Find("BuildButton")!.Get<Button>()!.Enabled, seconds: 60);
        game.Seconds(2);
        // With built = 1 the level is 3 and one price is gone; with built = 0 the level is 2 and
        // the coins are untouched.
        Assert.Equal((2 + built, coins - built * price), (Record(game).Parts[4].Level, Owned(game, PropertyType.Money)));
        Assert.Equal(2 + built, Voyage.BuildPartList[4].Lv);
        CheckAgreementOfCoins(game);
        (coins, price) = (Owned(game, PropertyType.Money), Voyage.BuildPartList[4].Money);
        // Coins and price were read anew above, because the level may have changed. This
        // undisturbed build must cost exactly that price and raise the level by one, to 3/5 or
        // 4/5.
        Build(game, 5);
        game.Seconds(3);
        Assert.Equal(coins - price, Owned(game, PropertyType.Money));
        Assert.Equal($"{3 + built}/5", Part(game, 5).Find("Level")!.Get<Text>()!.Content);
    }

    /// <summary>The last build of an island and its box, with answers that never come.</summary>
    [Fact]
    public void LostAnswersDoNotHoldTheBoatBack()
    {
        using var game = AtTheHarbour();
        OpenMap(game);
        game.SavePicture("voyage-start");
        EnterIsland(game);
        // One step is missing, so this single build finishes the island. Its answer is lost twice,
        // and the praise must come nevertheless.
        game.Faults.Set(URLs.SnoutAdventureBuy, new Fault(FaultKind.LoseAnswer), 2);
        Build(game, 5);
        game.Until("the island is praised", () => game.Sees("SnoutTipsDialog"), seconds: 60);
        game.Seconds(1);
        game.Tap("SnoutTipsDialog/Panel/Content/Confirm");
        game.Until("the map is back", () => !game.Sees("UISnoutAdventureBuildOrbelleView"));
        game.Seconds(5);
        // Read before the box is tapped, so that the difference below is the box alone.
        long energy = Owned(game, PropertyType.Energy);
        game.Faults.Set(URLs.SnoutAdventureReward, new Fault(FaultKind.LoseAnswer), 2);
        // Two taps in a row and two lost answers are several chances to open the box twice. It
        // must pay its 30 energy once, and the boat must move by a single stop.
        game.Tap(Slot(game, 1));
        game.Tap(Slot(game, 1));
        game.Until("the boat sails on", static () => Voyage.CurPos, 2, seconds: 60);
        game.Seconds(4);
        Assert.Equal(energy + 30, Owned(game, PropertyType.Energy));
        EnterIsland(game);
        Build(game, 1);
        game.Seconds(3);
        // The first Escape leaves the island and the second the map, with time for the clouds
        // after each. CheckAgreement needs the main screen.
        game.Key(Key.Escape);
        game.Seconds(4);
        game.Key(Key.Escape);
        game.Seconds(4);
        CheckAgreement(game);
    }

    /// <summary>Without the server's word there is no map, and no clouds either.</summary>
    [Theory]
    [InlineData(FaultKind.Refuse)]
    [InlineData(FaultKind.Ignore)]
    public void WithoutAnAnswerThePlayerIsBackWhereHeWas(FaultKind kind)
    {
        using var game = AtTheHarbour();
        // A refusal is an answer, so one is enough. An ignored request may be sent again, so two
        // are set to keep the map from opening.
        game.Faults.Set(URLs.SnoutAdventureInfo, new Fault(kind, 5002), kind == FaultKind.Refuse ? 1 : 2);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.SnoutAdventure, JumpFormType.None, null));
        // The condition below may already hold before the jump has begun, so the test first gives
        // the clouds time to appear.
        game.Seconds(3);
        game.Until("the main screen is back", () => GameRun.CanTap && !game.Sees("ScreenTransitionCloud") && !game.Sees("UISnoutAdventureMainPanel"), seconds: 60);
        CheckAgreement(game);
        // The faults are used up by now, so the same way must lead to the map. This shows that the
        // failed try has left nothing behind that blocks it.
        OpenMap(game);
        Assert.Equal(0, Voyage.CurPos);
    }

    /// <summary>The window closes, the program ends: the answer counts all the same.</summary>
    [Fact]
    public void WhoLeavesInTheMiddleLosesNothing()
    {
        using var game = AtTheHarbour();
        OpenMap(game);
        EnterIsland(game);
        // The answer is delayed until after the windows have closed below, so it finds none of
        // them open.
        game.Faults.Set(URLs.SnoutAdventureBuy, new Fault(FaultKind.Late, 2), 1);
        Build(game, 5);
        game.Seconds(.3f);
        UIManager.Instance.CloseAllWinNotBottom();
        // The position must move on from 0 to 1 with no window there to handle the answer.
        game.Until("the answer counts", static () => Voyage.CurPos, 1);
        game.Seconds(3);
        CheckAgreement(game);
        OpenMap(game);
        game.Faults.Set(URLs.SnoutAdventureReward, new Fault(FaultKind.Late, 3), 1);
        game.Tap(Slot(game, 1));
        game.Seconds(.3f);
        // The program ends before the answer to the box arrives. The server has handled the
        // request by then, so after the new login both sides must stand at stop 2.
        game.Restart();
        game.LogIn();
        game.Seconds(3);
        CheckAgreement(game);
        OpenMap(game);
        Assert.Equal((2, 2), (Voyage.CurPos, Record(game).Pos));
        EnterIsland(game);
    }

    /// <summary>A box that was reached in time comes by mail.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void TheEndFindsAnOpenWindow(int pos)
    {
        // pos is both the starting stop and the number of letters expected: 0 is an unfinished
        // island that earns none, 1 is a box that was reached but not opened.
        using var game = AtTheHarbour(pos, seconds: 60);
        OpenMap(game);
        if (pos == 0)
            EnterIsland(game);
        // The event runs for 60 seconds, so this wait outlasts it. It covers both windows, because
        // the case with pos 0 stands on the island when the end comes.
        game.Until("the windows close by themselves", () => !game.Sees("UISnoutAdventureMainPanel") && !game.Sees("UISnoutAdventureBuildOrbelleView"), seconds: 90);
        game.Until("the clouds are gone", () => !game.Sees("ScreenTransitionCloud"));
        CheckAgreement(game);
        // The list is requested twice, so a box that was mailed again at each request would be
        // noticed in the count.
        for (int i = 0; i < 2; i++)
        {
            CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
            game.Seconds(2);
        }
        Assert.Equal(pos, game.Server.Change(Global.UserData.Uid, static player => player.Record<MailsRecord>().Mails.Count(static mail => mail.Text == "Mail.SnoutAdventure")));
        Assert.Null(ActivityCenterMgr.Instance.GetActivityData(ActivityName.SnoutAdventure));
    }
}
