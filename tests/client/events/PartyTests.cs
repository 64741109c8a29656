/*
 * Plays the party's prize wheel in a running client against a test server and checks that draws
 * and presents are paid once, even when faults, an early exit or a restart come between. WithCoins
 * prepares player and event before login, Enter opens the window, and Load fixes the cell on which
 * the server's draws fall, so that prizes can be counted beforehand. The tests then tap, wait with
 * UntilQuiet until draws and rewards are through, and let BothSidesAgree compare client and
 * server. That order matters, since the displayed amounts may lag while something is still being
 * shown.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>A night at the party: draws, presents, the star, and all that can go wrong on the way.</summary>
public sealed class PartyTests
{
    private const PropertyType Coin = PropertyType.SnoutkinPartyCoin;
    private const string Window = "SnoutkinPartyLotteryPanel/";

    /// <summary>A cell with 10 and 12 energy in turns, and one with 3 and 5 diamonds.</summary>
    private const int Energy = 7, Diamonds = 12;

    private static SnoutkinPartyData Party => SnoutkinPartyMgr.Instance.snoutkinPartyData!;

    /// <summary>
    /// The event has to be started first, because the party record takes over the Run of the
    /// running event. The tests count on beginning with exactly the given coins, as in 40 - 9 = 31.
    /// The equip callback comes last and can override what was set before it.
    /// </summary>
    private static GameRun WithCoins(int coins, Action<Player>? equip = null, int seconds = 86400)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            Events.Start(player, Server.Party.Id, seconds);
            player.SetAmount(Coin, coins);
            player.SetAmount(PropertyType.Diamond, 500);
            var party = player.Record<PartyRecord>();
            (party.Run, party.Present) = (Events.Running(player, Server.Party.Id)!.Run, player.World.Now / 86400);
            equip?.Invoke(player);
        });
        game.Until("the party is known", static () => SnoutkinPartyMgr.Instance.snoutkinPartyData != null, seconds: 30);
        game.Seconds(3);
        return game;
    }

    private static void Enter(GameRun game)
    {
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.SnoutkinParty, JumpFormType.MainEntrance, null));
        game.Until("the party is open", () => game.Sees(Window + "Ten"));
        game.Seconds(1);
    }

    /// <summary>The dice fall on this cell alone.</summary>
    private static void Load(GameRun game, int cell) => game.Server.Change(Global.UserData.Uid, player =>
    {
        // One row gets weight 1 and the others 0, so a weighted draw can only end on that cell.
        // This holds until Load is called again, which lets a test switch cells midway.
        var cells = player.World.Tables.Get<SnoutkinPartyWheelConfigAry>("SnoutkinPartyWheel").Clone();
        foreach (var row in cells.Ary)
            row.Weight = row.Index == cell ? 1 : 0;
        player.World.Tables.Set("SnoutkinPartyWheel", cells);
    });

    /// <summary>No films: the button for a single draw is there.</summary>
    private static void WithoutFilms(Player player)
    {
        var adverts = player.Record<AdvertsRecord>();
        (adverts.Day, adverts.Watched[22]) = (player.World.Now / 86400, 3);
    }

    private static long Owned(PropertyType type, GameRun game) => game.Server.Change(Global.UserData.Uid, player => player.Amount(type));
    /// <summary>
    /// Cells count from 1 and children from 0, hence the + 1. When no light is on, FindIndex gives
    /// -1 and the result is 0, which is neither of the cells used here.
    /// </summary>
    private static int LitCell(GameRun game) => game.Get(Window + "Ring").Children.ToList().FindIndex(static slot => slot.Children[0].Find("Light")!.ActiveSelf) + 1;
    private static Node Mark(GameRun game, int index) => game.Get(Window + "Track/Bar/Marks").Children[index].Find("Present")!;

    /// <summary>
    /// Waits for more than six unbroken seconds in which no reward is shown or played, no draw runs
    /// and input is enabled. Rewards that turn up are taken on the way, and any activity sets the
    /// clock back: a prize appearing after five quiet seconds starts the six again. A single quiet
    /// moment would not do, since a reward may still follow.
    /// </summary>
    private static void UntilQuiet(GameRun game)
    {
        double since = GameTime.Now;
        game.Until("all is shown", () =>
        {
            if (RewardMgr.Instance.IsDisplayingReward)
                game.TakeReward();
            if (RewardMgr.Instance.IsDisplayingReward || RewardMgr.Instance.IsPlayingReward || SnoutkinPartyMgr.Instance.IsDrawing || !GameStateMgr.Instance.InputEnabled)
                since = GameTime.Now;
            return GameTime.Now - since > 6;
        }, seconds: 90);
    }

    private static void BothSidesAgree(GameRun game)
    {
        // The name is part of both tuples, so a failure tells which currency differs. The client's
        // side is the amount on show, not just the stored value, so call this when all is quiet.
        foreach (var (type, name) in ((PropertyType, string)[])[(PropertyType.Money, PropertyNames.Money), (PropertyType.Diamond, PropertyNames.Diamond),
            (PropertyType.Energy, PropertyNames.Energy), (Coin, PropertyNames.SnoutkinPartyCoin)])
            Assert.Equal((name, Owned(type, game)), (name, Global.UserData.GetUserPropertyData(name).ValueOnShow));
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            var party = player.Record<PartyRecord>();
            Assert.Equal((party.Progress, party.Luck), (Party.Progress, Party.Luck));
            // The paid presents are sorted before the comparison, while the client's list keeps
            // its own order, which therefore has to ascend by Times.
            Assert.Equal(party.Paid.Order(), Party.progressRewardList.Where(static level => level.Status == SnoutkinPartyProgressItemStatus.Complete).Select(static level => (int)level.Times));
        });
    }

    [Fact]
    public void TenDrawsStopOnTheServersCellAndThePresentsCome()
    {
        using var game = WithCoins(40, WithoutFilms);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.None, ActivityName.SnoutkinParty));
        game.Until("the party has its page", () => game.Sees("UIActivityCenterPanel/Panel/Go"));
        game.Seconds(1);
        game.SavePicture("party-page");
        game.Tap("UIActivityCenterPanel/Panel/Go");
        game.Until("the party is open", () => game.Sees(Window + "Ten"));
        game.Seconds(2);
        game.SavePicture("party");
        Load(game, Energy);
        long energy = Global.UserData.Energy.Value;
        game.Tap(Window + "Ten");
        game.Seconds(1.5f);
        game.SavePicture("party-run");
        // Ten draws cost nine coins, 40 - 9 = 31, and the client's count has dropped before the
        // light stops.
        Assert.Equal(31, Party.Coin);
        game.Until("the light has stopped", () => game.Sees(Window + "Burst"), seconds: 15);
        Assert.Equal(Energy, LitCell(game));
        game.Seconds(.3f);
        game.SavePicture("party-stop");
        game.Until("the prizes are shown", static () => RewardMgr.Instance.IsDisplayingReward);
        game.Seconds(2);
        game.SavePicture("party-prizes");
        UntilQuiet(game);
        // Ten draws on the energy cell bring 55 in all, and each draw adds one to the luck.
        Assert.Equal(energy + 55, Global.UserData.Energy.ValueOnShow);
        Assert.Equal("10", game.TextOf(Window + "Luck/Number"));

        // The first present is due, the second one tells what it is.
        game.Tap(Mark(game, 1));
        game.Seconds(.6f);
        game.SavePicture("party-tips");
        game.Tap(Window + "RewardTips/Mask");
        game.Tap(Mark(game, 0));
        game.TakeRewards();
        UntilQuiet(game);
        Assert.Equal(energy + 61, Global.UserData.Energy.ValueOnShow);
        Assert.True(Mark(game, 0).Find("Tick")!.ActiveSelf);

        Load(game, Diamonds);
        game.Tap(Window + "Single");
        game.TakeRewards();
        game.Until("the next prize comes", () => game.Get(Window + "Ring").Children[Diamonds - 1].Children.Count, 2);
        game.Seconds(.35f);
        game.SavePicture("party-change");
        UntilQuiet(game);
        game.Tap(Window + "Ten");
        UntilQuiet(game);
        Assert.Equal("21", game.TextOf(Window + "Luck/Number"));
        game.SavePicture("party-track");
        foreach (int present in (int[])[1, 2])
        {
            game.Tap(Mark(game, present));
            game.TakeRewards();
            UntilQuiet(game);
        }
        // With marks 0, 1 and 2 all taken the track has turned its page, so mark 0 is now the
        // present at 32 draws.
        Assert.Equal(2, Party.CurrentPage);
        Assert.Equal("32", Mark(game, 0).Find("Times")!.Get<Text>()!.Content);
        BothSidesAgree(game);

        // The star is full after thirty draws.
        game.Tap(Window + "Skip");
        game.Tap(Window + "Ten");
        game.Until("the great prize is shown", static () => RewardMgr.Instance.IsDisplayingReward);
        UntilQuiet(game);
        game.Seconds(2);
        BothSidesAgree(game);
        // The 21 draws so far and these ten make 31, just short of the present at 32. The luck has
        // gone back to 0 instead of counting on to 31, because the star was won on the way.
        Assert.Equal((0, 31), (Party.Luck, Party.Progress));
        game.SavePicture("party-news");
        game.Tap(Window + "Info");
        game.Seconds(1);
        game.SavePicture("party-star");
        game.Tap(Window + "Rule");
        game.Seconds(1);
        game.SavePicture("party-rule");
        game.CheckLog();
    }

    [Fact]
    public void AFilmAPackAndTheShopBringMoreDraws()
    {
        using var game = WithCoins(0);
        Enter(game);
        Load(game, Diamonds);
        long diamonds = Global.UserData.Diamond.Value;
        game.Tap(Window + "Free");
        game.Until("the film is offered", () => game.Sees("WatchAdView"));
        game.Seconds(1);
        game.SavePicture("party-film");
        game.Tap("WatchAdView/Panel/Content/Watch");
        game.Until("the light has stopped", () => game.Sees(Window + "Burst"), seconds: 60);
        Assert.Equal(Diamonds, LitCell(game));
        UntilQuiet(game);
        Assert.Equal((diamonds + 3, 0L, 1), (Global.UserData.Diamond.ValueOnShow, Party.Coin, Party.Progress));

        game.Tap(Window + "Ten");
        game.Until("coins are offered", () => game.Sees("SnoutkinPartyQuickBuyPanel/Offer2"));
        game.Seconds(1);
        game.SavePicture("party-coins");
        game.Tap("SnoutkinPartyQuickBuyPanel/Offer2/Cell/Container/BtnBuy");
        game.TakeRewards();
        UntilQuiet(game);
        Assert.Equal(10, Party.Coin);
        game.Tap("SnoutkinPartyQuickBuyPanel/Panel/CloseButton");
        game.Seconds(1);

        // Each pack brings 20 coins, so the 10 from the quick offer and two packs make the 50
        // checked below. After the second pack the button has to vanish.
        for (int left = 2; left > 0; left--)
        {
            game.Tap(Window + "Package");
            game.Until("the pack is there", () => game.Sees("SnoutkinPartyPackagePopup/Panel/Buy"));
            game.Seconds(1);
            game.Tap("SnoutkinPartyPackagePopup/Panel/Buy");
            game.Until("the store asks", () => game.Sees("UICommonDialogSnout"));
            game.Seconds(1);
            game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
            game.TakeRewards();
            UntilQuiet(game);
        }
        Assert.Equal(50, Party.Coin);
        Assert.False(game.Sees(Window + "Package"), "two packs are all");

        game.Tap(Window + "Share");
        game.Until("friends can be asked", () => game.Sees("SnoutkinPartySharePanel/Panel/Share"));
        game.Seconds(1);
        game.Tap("SnoutkinPartySharePanel/Panel/Share");
        game.Until("the window leaves by itself", static () => !UIManager.Instance.IsWinOpened(WinID.SnoutkinPartySharePanel));
        BothSidesAgree(game);
        game.CheckLog();
    }

    /// <summary>Draws and presents whose answers are refused, missing, lost or late.</summary>
    [Theory]
    [InlineData(FaultKind.Refuse, 0)]
    [InlineData(FaultKind.Ignore, 0)]
    [InlineData(FaultKind.LoseAnswer, 10)]
    [InlineData(FaultKind.Late, 10)]
    public void NoFaultTakesOrDoublesAPrize(FaultKind kind, int drawn)
    {
        // The parameter drawn is what the server carried out despite the fault: 0 when the request
        // was refused or ignored, 10 when only the answer was lost or late. The later figures are
        // built on it.
        using var game = WithCoins(30);
        Enter(game);
        Load(game, Energy);
        long energy = Global.UserData.Energy.Value;
        var fault = new Fault(kind, kind == FaultKind.Late ? 4 : 5002);
        game.Faults.Set((int)CMD.SnoutkinPartyDrawReq, fault, 1);
        game.Tap(Window + "Ten");
        // After a refusal the first request is over, and another tap would be a proper new draw
        // that spoils the count. With the other faults the client is still waiting for its answer,
        // so the second tap must not cost or win anything more.
        game.Seconds(1);
        // Nobody pays twice for impatience.
        if (kind != FaultKind.Refuse)
            game.Tap(Window + "Ten");
        UntilQuiet(game);
        game.Until("the draws are known", static () => Party.Progress, drawn, seconds: 60);
        // Ten draws are worth 55 energy, so drawn * 11 / 2 gives 0 or 55.
        game.Until("the prizes are there", static () => Global.UserData.Energy.ValueOnShow, energy + drawn * 11 / 2, seconds: 60);
        BothSidesAgree(game);

        game.Tap(Window + "Ten");
        UntilQuiet(game);
        Assert.Equal(drawn + 10, Party.Progress);
        game.Faults.Set((int)CMD.SnoutkinPartyProgressRewardReq, fault, 1);
        game.Tap(Mark(game, 0));
        game.Seconds(1);
        if (kind != FaultKind.Refuse)
            game.Tap(Mark(game, 0));
        UntilQuiet(game);
        game.Seconds(12);
        // A refused or ignored request has paid nothing, so the present is asked for again. When
        // the answer was lost or late the server has paid already, and the client must find that
        // out without another tap.
        if (drawn == 0)
        {
            game.Tap(Mark(game, 0));
            UntilQuiet(game);
        }
        game.Until("the present is taken", static () => Party.progressRewardList[0].Status, SnoutkinPartyProgressItemStatus.Complete, seconds: 60);
        // The gain is 0 + 55 + 6 = 61 or 55 + 55 + 6 = 116, the 6 being the first present.
        game.Until("it has come once", static () => Global.UserData.Energy.ValueOnShow, energy + drawn * 11 / 2 + 55 + 6, seconds: 60);
        BothSidesAgree(game);
    }

    /// <summary>Before the answer, while the light runs, and when it has stopped.</summary>
    [Theory]
    [InlineData(.05f)]
    [InlineData(1.5f)]
    [InlineData(4.5f)]
    public void WhoeverLeavesEarlyStillGetsThePrizes(float seconds)
    {
        using var game = WithCoins(30);
        Enter(game);
        Load(game, Energy);
        long energy = Global.UserData.Energy.Value;
        game.Tap(Window + "Ten");
        game.Seconds(seconds);
        game.Key(Key.Escape);
        UntilQuiet(game);
        Assert.Equal(energy + 55, Global.UserData.Energy.ValueOnShow);
        Enter(game);
        BothSidesAgree(game);
        game.Tap(Window + "Ten");
        UntilQuiet(game);
        Assert.Equal(energy + 110, Global.UserData.Energy.ValueOnShow);
        BothSidesAgree(game);
    }

    /// <summary>Impatience ends the run; neither its prizes nor those of the next draw are shown twice or never.</summary>
    [Fact]
    public void TheRunCanBeCutShort()
    {
        using var game = WithCoins(30, WithoutFilms);
        Enter(game);
        Load(game, Energy);
        // Counts finished reward displays, because the energy total alone would not reveal prizes
        // that are shown twice but paid once.
        int shows = 0;
        EventCenter.AddListener(EventNames.OnRewardDisplayComplete, _ => shows++);
        long energy = Global.UserData.Energy.Value;
        game.Tap(Window + "Ten");
        game.Seconds(1.5f);
        game.Tap(Window + "Skip");
        // The light would still be running at this point, so the limit of half a second proves
        // that the tap has cut it short.
        game.Until("the prizes are there at once", static () => RewardMgr.Instance.IsDisplayingReward, seconds: .5f);
        UntilQuiet(game);
        Assert.Equal((1, energy + 55), (shows, Global.UserData.Energy.ValueOnShow));
        // Both buttons are tapped without a pause, and only one more display may follow.
        // WithoutFilms sees to it that the single button is there.
        game.Tap(Window + "Single");
        game.Tap(Window + "Ten");
        UntilQuiet(game);
        Assert.Equal((2, Energy), (shows, LitCell(game)));
        BothSidesAgree(game);
    }

    [Fact]
    public void AClosedProgramLosesNothing()
    {
        using var game = WithCoins(30);
        Enter(game);
        Load(game, Energy);
        long energy = Global.UserData.Energy.Value;
        game.Tap(Window + "Ten");
        game.Seconds(2);
        // The restart falls into the running draw, so the figures below come from the server after
        // a new login: 55 energy won, 30 - 9 = 21 coins left, 10 draws counted.
        game.Restart();
        game.LogIn();
        game.Until("the party is known", static () => SnoutkinPartyMgr.Instance.snoutkinPartyData != null, seconds: 30);
        game.Seconds(3);
        Enter(game);
        Assert.Equal((energy + 55, 21L, 10), (Global.UserData.Energy.ValueOnShow, Party.Coin, Party.Progress));
        BothSidesAgree(game);
    }

    /// <summary>The last draw is played to its end; what was not fetched comes by letter, once.</summary>
    [Fact]
    public void ThePartyEndsInTheOpenWindow()
    {
        using var game = WithCoins(30, seconds: 60);
        Enter(game);
        Load(game, Energy);
        // The servers' clock may skip a second.
        game.Until("the time runs out", static () => SnoutkinPartyMgr.Activity?.LeftSecond <= 2, seconds: 90);
        long energy = Global.UserData.Energy.Value;
        game.Tap(Window + "Ten");
        UntilQuiet(game);
        game.Until("everybody goes home", static () => !UIManager.Instance.IsWinOpened(WinID.SnoutkinPartyLotteryPanel));
        Assert.Equal(energy + 55, Global.UserData.Energy.ValueOnShow);
        Assert.True(GameRun.CanTap);
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            // The calendar is filled twice to show that the letter is written once. Ten draws had
            // earned the first present of 6 energy, which nobody fetched; comparing with a list of
            // one element checks both the amount and the number of letters.
            Calendar.Fill(player);
            Calendar.Fill(player);
            Assert.Equal([6L], player.Record<MailsRecord>().Mails.Where(static mail => mail.Text == "Mail.Party").Select(static mail => mail.Rewards[PropertyType.Energy]));
        });
    }

    /// <summary>Nobody has to start it, and nobody dances alone.</summary>
    [Fact]
    public void InTheSecondWeekThePartyBeginsByItself()
    {
        using var game = new GameRun(neighbours: true);
        game.LogIn();
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            player.Record<IslandRecord>().Id = 6;
            Calendar.Fill(player);
            Assert.Null(Events.Running(player, Server.Party.Id));
            // Moving the registration back by seven days puts the account into its second week
            // without waiting. The same call that started nothing before must now start the party.
            player.Record<AccountRecord>().Registered -= 7 * Calendar.Day;
            Calendar.Fill(player);
            Assert.NotNull(Events.Running(player, Server.Party.Id));
        });
        bool hasAnswer = false;
        SnoutkinPartyMgr.Instance.StartRoutine(SnoutkinPartyMgr.Instance.GetActivityInfo(_ => hasAnswer = true));
        game.Until("the server tells of the party", () => hasAnswer);
        Assert.Equal(10, Party.Coin);
        Assert.Equal(8, Party.Broadcasts.Count);
        Assert.All(Party.Broadcasts, static win => Assert.True(win.Name != Global.UserData.Name && new SnoutkinPartyTopMessage(win).Content!.Contains(win.Name, StringComparison.Ordinal)));
    }

    /// <summary>
    /// Each of the n presents has an equal share 1/n of the bar, and progress fills a share evenly
    /// between the present before it and its own number. For 10, 20, 30 at 25, two shares are full
    /// and the third is half full: 2/3 + 1/6 = .8333. The first share counts from 0 even on a later
    /// page, so 40, 50, 60 at 35 gives 35/40 of a third, .2917. No presents give 0, and three
    /// decimal places are compared.
    /// </summary>
    [Theory]
    [InlineData(new[] { 10L, 20, 30 }, 25, .8333f)]
    [InlineData(new[] { 10L, 20, 30 }, 5, .1667f)]
    [InlineData(new[] { 10L, 20, 30 }, 30, 1)]
    [InlineData(new[] { 40L, 50, 60 }, 35, .2917f)]
    [InlineData(new[] { 70L }, 35, .5f)]
    [InlineData(new long[0], 35, 0)]
    public void TheWayIsSharedByItsPresents(long[] times, long progress, float expected) =>
        Assert.Equal(expected, SnoutkinPartyProgress.CompleteValue(times, progress), 3);

    [Fact]
    public void TheDoorCallsWhenARaidHasBroughtACoin()
    {
        using var game = WithCoins(0, static player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Steal));
        Enter(game);
        game.Key(Key.Escape);
        game.Until("the wheel is free", static () => BattleRun.IsAtTheWheel);
        // Going through the entrance takes the notice away. This has to happen before the raid, or
        // the last check would be met by an old notice.
        SnoutkinPartyMgr.Activity!.OnActCenterEntranceClick();
        Assert.False(SnoutkinPartyMgr.Activity.IsNotice);
        game.Tap("PointerHandle");
        // The condition also plays: each time it is asked, BattleRun carries the raid on. It is
        // met when the wheel is back and the server has stored the coin.
        game.Until("the raid is over", () => { BattleRun.PlayAlong(game); return BattleRun.IsAtTheWheel && Owned(Coin, game) == 1; }, seconds: 90);
        game.Until("the door calls", static () => SnoutkinPartyMgr.Activity.IsNotice);
    }
}
