/*
 * Plays the treasure hunt in a running client against a game server that the test can read and
 * change. A test starts with AtTheDoor, which seeds the player's records before login, then goes
 * through Open to the board and usually calls Hide before tapping Play, so that the outcome of the
 * spin is known. The client's state is read from Hunt and Global.UserData, the server's through
 * game.Server.Change, and most tests end by comparing the two. Waits are either a condition with a
 * time limit or plain seconds that let animations pass.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Coins buy spins, points open chest after chest, and a card waits in the last one.</summary>
public sealed class TreasureHuntTests
{
    /// <summary>
    /// The client's own count of the hunt. The server keeps its count in TreasureHuntRecord, with
    /// opened chests as Stages, where Pos here is one more: no chest opened is Pos 1.
    /// </summary>
    private static TreasureHuntData Hunt => TreasureHuntMgr.Instance.Data;

    /// <summary>
    /// Logs a player in with the hunt already running and returns once the client knows of it. What
    /// equip does comes last, so it can overwrite the values set here and rely on the event being
    /// started.
    /// </summary>
    private static GameRun AtTheDoor(bool guided = false, Action<Player>? equip = null, long coins = 1_000_000)
    {
        var game = GameRun.LoggedIn(coins: coins, equip: player =>
        {
            player.Record<IslandRecord>().Id = 4;
            Events.Start(player, Server.TreasureHunt.Id, 86400);
            // The store test counts on this sum: one purchase takes it from 100 to 40.
            player.SetAmount(PropertyType.Diamond, 100);
            // The record must carry the run of the event started above, so the order matters:
            // before Events.Start there is no run to copy. Card 108 is the one that the grand
            // prize test looks for at the end.
            var hunt = player.Record<TreasureHuntRecord>();
            (hunt.Run, hunt.Card) = (Events.Running(player, Server.TreasureHunt.Id)!.Run, 108);
            // The record says whether the guide is already behind the player, hence the negation:
            // guided: true leaves it still to be played.
            player.Record<TreasureHuntGuideRecord>().IsGuided = !guided;
            equip?.Invoke(player);
        });
        // Open uses the activity data without a null check, so nobody may go on before it has
        // arrived.
        game.Until("the event is there", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.TreasureHunt) != null, seconds: 30);
        game.Seconds(3);
        return game;
    }

    /// <summary>
    /// Calls the entrance's click handler directly and returns as soon as the board exists. It may
    /// still be moving then, so callers wait some seconds more before they tap.
    /// </summary>
    private static void Open(GameRun game)
    {
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.TreasureHunt)!.OnEntranceClick();
        game.Until("the board is open", () => game.Find("UITreasureHuntMainView/Board") != null);
    }

    /// <summary>The light stops there from now on.</summary>
    private static void Hide(GameRun game, int cell) => game.Server.Change(Global.UserData.Uid, player =>
    {
        // The weights are changed on a clone, which then takes the table's place in the player's
        // world. With cell 6, index 6 weighs 1 and the others 0, so a weighted draw can end only
        // there. Every bet is changed, whatever stake the board uses. A cell beyond the list would
        // leave nothing but zeros.
        var bets = player.World.Tables.Get<SnoutkinTreasureBetConfigAry>("SnoutkinTreasureBet").Clone();
        foreach (var bet in bets.Ary)
            for (int i = 0; i < bet.Weights.Count; i++)
                bet.Weights[i] = i == cell ? 1 : 0;
        player.World.Tables.Set("SnoutkinTreasureBet", bets);
    });

    /// <summary>
    /// Asks the server for the coins, so that a test can hold them against Global.UserData.Money,
    /// which is the client's number.
    /// </summary>
    private static long Coins(GameRun game) => game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Money));

    /// <summary>
    /// Follows the guide through its dialogs and pointing fingers, in the order the client shows
    /// them. Each wait names the next step, so a guide that gets stuck fails at the step where it
    /// stopped.
    /// </summary>
    [Fact]
    public void TheFirstSpinIsFreeAndOpensAChest()
    {
        using var game = AtTheDoor(guided: true);
        game.SavePicture("hunt-door");
        Open(game);
        game.Until("the mascot explains", () => game.Sees("An old temple"));
        game.Seconds(1);
        game.SavePicture("hunt-guide-1");
        game.Tap("SnoutTipsDialog/Confirm");
        game.Until("the finger points at the button", () => game.Find("Finger") != null, seconds: 20);
        game.Seconds(1);
        game.SavePicture("hunt-guide-2");
        // Taken before the guided spin, because the same number has to be there at the end: that
        // is what makes the spin free.
        long coins = Coins(game);
        game.Tap(EngineRun.PlaceOf(game.Get("UITreasureHuntMainView/Play")));
        game.Until("the mascot is glad", () => game.Sees("They show us the way"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("hunt-guide-3");
        game.Tap("SnoutTipsDialog/Confirm");
        game.TakeRewards();
        game.Until("the finger points at the map", () => game.Find("Finger") != null, seconds: 20);
        game.Seconds(1);
        game.SavePicture("hunt-guide-4");
        game.Tap(EngineRun.PlaceOf(game.Get("Progress/Road")));
        game.Until("the last word", () => game.Sees("Eight chests"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("hunt-guide-5");
        game.Tap("SnoutTipsDialog/Confirm");
        game.Until("the player is on his own", static () => !GuideMgr.Instance.IsGuiding());
        game.Seconds(1);
        game.SavePicture("hunt-road");
        // The spin brought 60 points, which opened the first chest, so Pos has gone from 1 to 2
        // while the coins stand where they were.
        Assert.Equal((coins, 60L, 2L), (Coins(game), Hunt.Score, Hunt.Pos));
        game.CheckLog();
    }

    /// <summary>
    /// Begins late in the hunt, with six chests open and 2830 points, so that a few spins reach the
    /// end. Cell 6 is worth 60 points here: the first spin makes 2890, and after the second one the
    /// seventh chest is open and Pos is 8.
    /// </summary>
    [Fact]
    public void PointsOpenChestsUpToTheGrandPrize()
    {
        using var game = AtTheDoor(equip: static player =>
        {
            var hunt = player.Record<TreasureHuntRecord>();
            (hunt.Stages, hunt.Score) = (6, 2830);
        });
        Open(game);
        game.Seconds(3);
        game.SavePicture("hunt");
        Hide(game, 6);
        // The client's number before the first paid spin; further down it must have fallen and
        // still equal the server's.
        long coins = Global.UserData.Money.Value;
        game.Tap("UITreasureHuntMainView/Play");
        game.Seconds(1.2f);
        game.SavePicture("hunt-light");
        // Waits for the points, not for a fixed time, since the light needs a while to stop.
        game.Until("the light has found a map", static () => Hunt.Score, 2890L, seconds: 20);
        game.Seconds(3);
        Assert.Equal(Coins(game), Global.UserData.Money.Value);
        Assert.True(Global.UserData.Money.Value < coins);
        game.Tap("UITreasureHuntMainView/Play");
        game.TakeRewards();
        game.Seconds(4);
        game.SavePicture("hunt-last-stage");
        Assert.Equal(8, Hunt.Pos);

        game.Tap("Center/CardButton");
        game.Seconds(1.5f);
        game.SavePicture("hunt-card");
        game.Tap(new Vec2(40, 1100));
        game.Seconds(1);
        // The score is written into the server's record and into the client's copy, so that both
        // count on from 4470. One more spin of 60 makes 4530, enough for the last chest.
        game.Server.Change(Global.UserData.Uid, static player => player.Record<TreasureHuntRecord>().Score = 4470);
        Hunt.Score = 4470;
        game.Tap("UITreasureHuntMainView/Play");
        game.TakeRewards();
        game.Until("the hunt is over", () => game.Sees("Well done"), seconds: 30);
        game.Seconds(1);
        game.SavePicture("hunt-over");
        game.Tap("UICommonDialogSnout/Confirm");
        game.Until("the board closes", static () => !UIManager.Instance.IsWinShowing(WinID.UITreasureHuntMainView));
        // The hunt was set up with card 108, and the server must have handed it over exactly once.
        Assert.Equal(1, game.Server.Change(Global.UserData.Uid, static player => player.Record<CardsRecord>().NumOf(108)));
        game.CheckLog();
    }

    /// <summary>
    /// Holding the button for a second and a half starts spins that go on after the release. The
    /// purse is small, 150,000 instead of a million, so that it runs short within the time limit
    /// and the store opens by itself.
    /// </summary>
    [Fact]
    public void WhoHoldsTheButtonGoesOnUntilTheCoinsAreGone()
    {
        using var game = AtTheDoor(coins: 150_000);
        Open(game);
        game.Seconds(3);
        Hide(game, 7);
        // Press and release need the same point, so the place is looked up once and kept.
        var button = EngineRun.PlaceOf(game.Get("UITreasureHuntMainView/Play"));
        game.Press(button);
        game.Seconds(1.5f);
        game.Release(button);
        game.SavePicture("hunt-auto");
        game.Until("the coins run short", () => game.Find("TreasureHuntStorePopup/Offer") != null, seconds: 90);
        game.Seconds(1);
        game.SavePicture("hunt-store");
        Assert.Equal(Coins(game), Global.UserData.Money.Value);
        // Index 1 is the second offer in the store. Its price shows in the check below: 100
        // diamonds less 60 leaves 40.
        game.Tap(game.Get("TreasureHuntStorePopup/Offers").Children[1].Find("Buy")!);
        game.TakeRewards();
        game.Until("the shop closes", static () => !UIManager.Instance.IsWinShowing(WinID.TreasureHuntStorePopup));
        Assert.Equal((40L, Coins(game)), (Global.UserData.Diamond.Value, Global.UserData.Money.Value));
        game.CheckLog();
    }

    /// <summary>
    /// Both requests of a spin, the one for the light and the one for the chest, meet the same
    /// fault. Whatever the client shows meanwhile, it must end with the server's numbers.
    /// </summary>
    [Theory]
    [InlineData(FaultKind.Refuse)]
    [InlineData(FaultKind.Ignore)]
    [InlineData(FaultKind.LoseAnswer)]
    [InlineData(FaultKind.Late)]
    public void BothSidesAgreeAfterAFault(FaultKind kind)
    {
        using var game = AtTheDoor();
        Open(game);
        game.Seconds(3);
        Hide(game, 6);
        // The number depends on the kind: a late answer gets 4, a delay, and the others get 5002,
        // which is also what the guide test passes to Refuse.
        var fault = new Fault(kind, kind == FaultKind.Late ? 4 : 5002);
        game.Faults.Set((int)CMD.GameTreasureSpinReq, fault, 1);
        game.Faults.Set((int)CMD.GameTreasureRewardReq, fault, 1);
        for (int spin = 0; spin < 3; spin++)
        {
            game.Tap("UITreasureHuntMainView/Play");
            // Long enough for a missing or late answer to be dealt with before the next tap.
            // Rewards are taken only if some are on display, because a fault may keep them away,
            // and TakeRewards would then have nothing to take.
            game.Seconds(30);
            if (RewardMgr.Instance.IsDisplayingReward)
                game.TakeRewards();
            game.Seconds(4);
        }
        var (score, stages) = game.Server.Change(Global.UserData.Uid, static player => (player.Record<TreasureHuntRecord>().Score, player.Record<TreasureHuntRecord>().Stages));
        // Stages counts opened chests and Pos is the next one, so one is added: two opened chests
        // must show as Pos 3.
        Assert.Equal((score, stages + 1L, Coins(game)), (Hunt.Score, Hunt.Pos, Global.UserData.Money.Value));
        // Without this the test would also pass if no chest had ever opened and both sides agreed
        // on nothing.
        Assert.True(stages >= 1);
        game.Tap("UITreasureHuntMainView/CloseButton");
        game.Until("the board closes", static () => !UIManager.Instance.IsWinShowing(WinID.UITreasureHuntMainView));
    }

    /// <summary>
    /// The guide's spin, or the chest after it, is refused. The guide must then end by itself and
    /// leave a board that can be closed, instead of waiting for a step that cannot come.
    /// </summary>
    [Theory]
    [InlineData((int)CMD.GameTreasureSpinReq)]
    [InlineData((int)CMD.GameTreasureRewardReq)]
    public void AGuideWithoutAnAnswerLetsThePlayerGo(int lost)
    {
        using var game = AtTheDoor(guided: true);
        Open(game);
        game.Until("the mascot explains", () => game.Sees("An old temple"));
        game.Seconds(1);
        game.Tap("SnoutTipsDialog/Confirm");
        game.Until("the finger points at the button", () => game.Find("Finger") != null, seconds: 20);
        game.Seconds(1);
        game.Faults.Refuse(lost, 5002);
        game.Tap(EngineRun.PlaceOf(game.Get("UITreasureHuntMainView/Play")));
        // If the chest is what fails, the spin itself has worked, so the mascot's second dialog
        // still comes and must be confirmed before the chest is asked for.
        if (lost == (int)CMD.GameTreasureRewardReq)
        {
            game.Until("the mascot is glad", () => game.Sees("They show us the way"), seconds: 20);
            game.Seconds(1);
            game.Tap("SnoutTipsDialog/Confirm");
        }
        game.Until("the guide ends", static () => !GuideMgr.Instance.IsGuiding() && !Hunt.NewGuide, seconds: 40);
        game.Seconds(8);
        game.Tap("UITreasureHuntMainView/CloseButton");
        game.Until("the board closes", static () => !UIManager.Instance.IsWinShowing(WinID.UITreasureHuntMainView));
    }

    /// <summary>
    /// Closes the window half a second after the tap, and in the second case three seconds later,
    /// to meet the spin at two different moments. The window is closed through UIManager, without
    /// its button.
    /// </summary>
    [Theory]
    [InlineData(.5f)]
    [InlineData(3.5f)]
    public void AWindowClosedInTheMiddleKeepsNothingBack(float seconds)
    {
        using var game = AtTheDoor();
        Open(game);
        game.Seconds(3);
        Hide(game, 11);
        game.Tap("UITreasureHuntMainView/Play");
        game.Seconds(seconds);
        UIManager.Instance.CloseWin(WinID.UITreasureHuntMainView);
        game.Seconds(2);
        // Value is what the client counts and ValueOnShow what it displays. Both must match the
        // server, since coins held back for an animation would be stuck once the window is gone.
        Assert.Equal((Coins(game), Coins(game)), (Global.UserData.Money.Value, Global.UserData.Money.ValueOnShow));
        Open(game);
        game.Seconds(3);
        game.Tap("UITreasureHuntMainView/Play");
        game.Seconds(8);
        Assert.Equal((Coins(game), Coins(game)), (Global.UserData.Money.Value, Global.UserData.Money.ValueOnShow));
    }

    /// <summary>
    /// With 170 points and no chest opened, the prizes earned so far have to arrive by letter. The
    /// board is not opened at all here.
    /// </summary>
    [Fact]
    public void ClosedChestsComeByMailWhenTheTimeIsUp()
    {
        using var game = AtTheDoor(equip: static player =>
        {
            player.Record<TreasureHuntRecord>().Score = 170;
            // Overrides the day given by AtTheDoor; the entry exists because Events.Start has run
            // by then.
            player.Record<EventsRecord>().Events[Server.TreasureHunt.Id].Until = player.World.Now + 40;
        });
        game.Seconds(40);
        var mail = game.Server.Change(Global.UserData.Uid, static player =>
        {
            // Settling twice must not send two letters: Single throws if it finds a second one, or
            // none.
            Server.Events.Settle(player);
            Server.Events.Settle(player);
            return player.Record<MailsRecord>().Mails.Single(static letter => letter.Text == "Mail.TreasureHunt");
        });
        Assert.Equal(6, mail.Rewards[PropertyType.Energy]);
    }

    [Fact]
    public void AutomaticSpinsGoOnOverChests()
    {
        using var game = AtTheDoor();
        Open(game);
        game.Seconds(3);
        Hide(game, 6);
        var button = EngineRun.PlaceOf(game.Get("UITreasureHuntMainView/Play"));
        game.Press(button);
        game.Seconds(1.5f);
        game.Release(button);
        // The board looks what the servers count, and the player does not notice.
        EventCenter.Invoke(EventNames.AnswerLost);
        // The condition also does work: each time it is asked it clears a reward that is on
        // display, as the chests opened on the way bring several. Pos 3 means two chests.
        game.Until("two chests are open", () =>
        {
            if (RewardMgr.Instance.IsDisplayingReward)
                game.TakeRewards();
            return Hunt.Pos >= 3;
        }, seconds: 120);
        // At 60 points a spin, 180 is three spins, so a fourth must have come without another
        // press.
        game.Until("it spins on", static () => Hunt.Score > 180, seconds: 60);
        game.Tap("UITreasureHuntMainView/Mask");
        // A tap on the mask stops the automatic spins. The one under way may still finish in these
        // seconds; afterwards the score has to stand still for ten more.
        game.Seconds(12);
        long score = Hunt.Score;
        game.Seconds(10);
        Assert.Equal(score, Hunt.Score);
        Assert.Equal(Coins(game), Global.UserData.Money.Value);
    }

    /// <summary>Below the board nobody could take it, and the hunt's own prizes would wait behind it.</summary>
    [Fact]
    public void APrizeThatComesWhileTheDoorOpensLiesAboveTheBoard()
    {
        using var game = AtTheDoor();
        // Open is not used, as it returns only when the board is there, and the prize has to be
        // delivered between the click and that moment.
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.TreasureHunt)!.OnEntranceClick();
        game.Server.Change(Global.UserData.Uid, static player => player.Deliver([new Reward { PropID = PropertyType.Diamond, Incr = 5 }]));
        game.Until("the board is open", () => game.Find("UITreasureHuntMainView/Board") != null);
        game.Until("the prize is there", static () => UIManager.Instance.GetTopWinID() == WinID.SingleRewardPopup);
        game.TakeRewards();
    }

    /// <summary>It asks for the album first, and meanwhile the player goes through the door.</summary>
    [Fact]
    public void ACardOnItsWayWhenTheDoorOpensLiesAboveTheBoard()
    {
        using var game = AtTheDoor();
        // The album's answer is held back by 1 and the board's by 2, so the card is still on its
        // way when the door is clicked. The faults must be set before the delivery, which causes
        // the first request.
        game.Faults.Set((int)CMD.GameGuardCardInfoReq, new Fault(FaultKind.Late, 1));
        game.Faults.Set((int)CMD.GameTreasureInfoReq, new Fault(FaultKind.Late, 2));
        game.Server.Change(Global.UserData.Uid, static player => player.Deliver([new Reward { PropID = PropertyType.DiamondRandomNewCard, Incr = 1 }]));
        game.Until("the card is on its way", static () => RewardMgr.Instance.IsDisplayingReward);
        Open(game);
        game.Until("the card is there", static () => UIManager.Instance.GetTopWinID() == WinID.UIGuardCardGainCard);
    }
}
