/*
 * Wins short boosts on the server and follows them on the client: higher bets, extra cards, a
 * building sale and richer card sets. Start logs a prepared player in, Win delivers a boost and
 * waits until it runs, and EndTime moves the clock to its end; a test that uses them needs that
 * order. The tests then compare what the screen shows with what the server takes or gives, also
 * when the two clocks disagree or answers are lost. The remaining tests cover the calendar on the
 * server and the bubbles that explain a prize.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Short events that are won: each is shown, used, and over on both sides.</summary>
public sealed class BoostTests
{
    /// <summary>
    /// These numbers go into the ID of an Activity reward. The client knows the same boosts by the
    /// strings in ActivityName, so Win takes both.
    /// </summary>
    private const int Bets = 1, Cards = 2, Sale = 3, Sets = 4;

    /// <summary>
    /// Faults are set here by a string key, so the command number is turned into text to stand
    /// beside a path such as "activity/list".
    /// </summary>
    private static readonly string List = ((int)CMD.GamePropertyActivityListReq).ToString();

    /// <summary>Nothing else wants to be explained.</summary>
    private static GameRun Start(int island, long energy = 200, long coins = 5_000_000, int bet = 1, Action<Player>? equip = null) => GameRun.LoggedIn(energy, bet, coins, player =>
    {
        player.Record<IslandRecord>().Id = island;
        // From island 4 on these modules are marked as open beforehand, so that their
        // introductions do not cover the screen during a test.
        if (island > 3)
            player.Record<ModulesRecord>().Open.AddRange(["bet", "pet", "family", "miner", "dungeon", "magicTree", "pic"]);
        equip?.Invoke(player);
    });

    /// <summary>
    /// Gives null both for an activity the client does not know and for one with no seconds left.
    /// EndTime therefore asks ActivityCenterMgr directly when it needs to know that the activity
    /// has been removed and has not merely run out.
    /// </summary>
    private static ActivityData? Running(string id) => ActivityCenterMgr.Instance.GetActivityData(id) is { LeftSecond: > 0 } activity ? activity : null;

    /// <summary>
    /// Sends the boost from the server as a delivered reward, the way a prize arrives during play.
    /// It returns only when the client has shown the reward and holds the activity with time left
    /// and IsActPropsTrigger set, so the caller can use the boost at once.
    /// </summary>
    private static void Win(GameRun game, int kind, string id)
    {
        game.Seconds(3);
        game.Server.Change(Global.UserData.Uid, player => player.Deliver([new Reward { PropID = PropertyType.Activity, ID = kind, Incr = kind }]));
        game.Until("it is shown", static () => UIManager.Instance.IsWinShowing(WinID.MultipleRewardPopup), seconds: 30);
        game.Seconds(1.2f);
        game.SavePicture("boost-won-" + id);
        game.Until("it runs", () => Running(id) is { IsActPropsTrigger: true }, seconds: 20);
        game.Seconds(3);
    }

    /// <summary>
    /// Jumps to two seconds before the end and lets the rest pass in play: with 900 seconds left
    /// the clock moves by 898. The boost must still be running when this is called. The list of
    /// triggered activities has to be empty afterwards, so no other boost may be running beside it.
    /// </summary>
    private static void EndTime(GameRun game, string id)
    {
        game.Clock.Advance(TimeSpan.FromSeconds(Running(id)!.LeftSecond - 2));
        // The next heartbeat tells the time.
        game.Until("it is over", () => ActivityCenterMgr.Instance.GetActivityData(id) == null, seconds: 40);
        Assert.Empty(ActivityCenterMgr.Instance.triggerActivityList);
    }

    /// <summary>
    /// Reads the server's amount, to be held against the one the client shows.
    /// </summary>
    private static long Count(GameRun game, PropertyType type) => game.Server.Change(Global.UserData.Uid, player => player.Amount(type));

    /// <summary>
    /// Spins once at the given bet and returns when the wheel is at rest again. It proves that the
    /// server accepted the spin, not only that the client started it.
    /// </summary>
    private static void SpinAt(GameRun game, int bet)
    {
        // Each tap moves on to another bet. Eight tries are the limit, so a bet that is not on
        // offer ends in the assertion below and not in an endless loop.
        for (int i = 0; i < 8 && Global.UserData.BetData.CurMultiple != bet; i++)
        {
            game.Until("the bet can be chosen", () => GameRun.CanTap && game.Sees("Bet"));
            game.Tap("Bet");
            game.Seconds(1.5f);
        }
        Assert.Equal(bet, Global.UserData.BetData.CurMultiple);
        // With the slot fixed to money, no battle follows to keep the wheel busy.
        game.Server.Change(Global.UserData.Uid, static player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Money));
        int spins = 0;
        // The reply is only watched, not altered. A spin counts when its code is missing or 0, so
        // a refused one leaves spins at 0 and the wait for 1 runs out.
        game.Server.Faults.Change<GameSpinWheelRsp>(reply => spins += reply.Head?.Code is null or 0 ? 1 : 0);
        long energy = Global.UserData.Energy.Value;
        game.Tap("PointerHandle");
        game.Until("the energy is taken", () => Global.UserData.Energy.Value < energy);
        game.Until("the server has turned the wheel", () => spins, 1);
        // Takes the watcher off again, or the next call would have two notions of what to count.
        game.Server.Faults.Clear();
        game.Until("the wheel rests", static () => GameRun.CanTap && !WheelMgr.Instance.IsInSpin && GameStateMgr.Instance.WheelButonEnabled, seconds: 60);
    }

    /// <summary>
    /// The usual bets on this island are 1 and 2, so a spin at 5 is possible only through the
    /// boost. Once it is over the bet has to fall back to 2 by itself.
    /// </summary>
    [Fact]
    public void HigherBetsAreTakenUntilTheyAreOver()
    {
        using var game = Start(island: 1, bet: 2);
        Assert.Equal([1, 2], Global.UserData.BetData.ValidMultipleList);
        Win(game, Bets, ActivityName.BetBlast);
        game.SavePicture("boost-bets-icon");
        game.Tap("MainEntrance_betBlast/Panel/Button");
        game.Until("it says what it is", static () => UIManager.Instance.IsWinShowing(WinID.BetBlastPopup));
        game.Seconds(1);
        game.SavePicture("boost-bets");
        game.Tap("BetBlastPopup/Panel/Go");
        game.Seconds(1);
        SpinAt(game, 5);
        // On the server it is over a moment earlier.
        game.Server.Change(Global.UserData.Uid, static player => Events.Last(player, Boosts.Bets)!.Until = player.World.Now);
        // The client still offers 5 while the server's boost has just ended. SpinAt passes only if
        // the server accepts this spin as well.
        SpinAt(game, 5);
        EndTime(game, ActivityName.BetBlast);
        Assert.False(BetMgr.Instance.isBetBlastOnline);
        game.Until("the bet is one of the usual ones", static () => Global.UserData.BetData.CurMultiple, 2);
        game.SavePicture("boost-bets-over");
        game.CheckLog();
    }

    /// <summary>What is won on top of the calendar's event makes that one longer, and the calendar leaves it so.</summary>
    [Fact]
    public void ABoostOnTopOfTheDaysEventStays()
    {
        using var game = GameRun.LoggedIn(neighbours: true, equip: static player => player.Record<IslandRecord>().Id = 5);
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            // Boosts.Cards names the event, while Cards is the number a reward carries. The day's
            // event is started first, so that Give finds one running and has to lengthen it.
            Events.Start(player, Boosts.Cards, Calendar.Day);
            player.Give(PropertyType.Activity, Cards);
            RunningEvent run = Events.Running(player, Boosts.Cards)!;
            Calendar.Fill(player);
            // Same compares the object itself: Calendar.Fill may neither replace the run nor add
            // another in its place. The end must lie more than a day ahead, which the day's event
            // alone, started for exactly one day, would not reach.
            Assert.Same(run, Events.Running(player, Boosts.Cards));
            Assert.True(run.Until > player.World.Now + Calendar.Day);
        });
    }

    /// <summary>The price on the button is the price that is taken, whatever the clocks say.</summary>
    [Fact]
    public void ASaleTakesWhatItShows()
    {
        using var game = Start(island: 1);
        Win(game, Sale, ActivityName.IslandDiscount);
        game.Tap("MainEntrance_islandDiscount/Panel/Button");
        game.Until("it says what it is", static () => UIManager.Instance.IsWinShowing(WinID.IslandDiscountPopup));
        game.Seconds(1);
        game.Tap("IslandDiscountPopup/Panel/Content/Go");
        game.Until("the island is in the middle", () => GameSceneController.Instance.CurrentSceneType, GameSceneType.Island);
        game.Seconds(1);
        Build("401", "79.2K", 79_200);

        // The server's sale is over a moment before the player's.
        game.Server.Change(Global.UserData.Uid, static player => Events.Last(player, Boosts.Sale)!.Until = player.World.Now);
        // The client's sale is still on, so the button shows the lower price and the server has to
        // take just those 96,000, although its own sale has ended.
        Build("402", "96K", 96_000);

        // It ends while the panel is open.
        game.Tap("UIBuildButton/Button");
        game.Until("the prices are there", () => game.Sees("101/Price"));
        game.Seconds(1);
        string before = game.TextOf("101/Price");
        // One second is left on the sale, so the new price must appear within the three seconds
        // allowed, without the panel being reopened.
        game.Clock.Advance(TimeSpan.FromSeconds(Running(ActivityName.IslandDiscount)!.LeftSecond - 1));
        game.Until("the price changes", () => game.TextOf("101/Price") != before, seconds: 3);
        game.SavePicture("boost-sale-over");
        // Read only after the price has changed, so this is the full price. The coins are noted
        // before the tap, and the difference is compared with it.
        long price = Global.UserData.IslandData.GetIslandPartData(1).GetLevelBuyPrice(1), coins = Global.UserData.Money.Value;
        game.Tap("101/Button");
        game.Until("the full price is taken", () => coins - Global.UserData.Money.Value, price);
        game.CheckLog();

        // Buys one item and checks three things: the short text on the button, the exact sum the
        // client pays and the total on the server. For item 401 these are "79.2K", 79,200 and
        // equal purses. It waits for earlier build requests first, since one still under way would
        // blur the difference in coins.
        void Build(string item, string shown, long taken)
        {
            game.Until("there is time to build", () => IslandMgr.Instance.buildRequestCount == 0 && game.Sees("UIBuildButton"), seconds: 20);
            game.Tap("UIBuildButton/Button");
            game.Until("the prices are there", () => game.Sees(item + "/Price"));
            game.Seconds(1.5f);
            game.SavePicture("boost-sale-" + item);
            Assert.Equal(shown, game.TextOf(item + "/Price"));
            long had = Global.UserData.Money.Value;
            game.Tap(item + "/Button");
            game.Until("it is paid", () => had - Global.UserData.Money.Value, taken);
            Assert.Equal(Count(game, PropertyType.Money), Global.UserData.Money.Value);
            game.Seconds(4);
        }
    }

    /// <summary>
    /// The boost has to show in the number of cards in a box, which is counted in the server's
    /// reply and not on the screen.
    /// </summary>
    [Fact]
    public void CardRainFillsBoxes()
    {
        using var game = Start(island: 5);
        Win(game, Cards, ActivityName.CardsBoom);
        game.OpenEvent(ActivityName.CardsBoom);
        game.Until("the boxes are there", () => game.Sees("StorePopup/Panel/Content/List/Content"));
        game.Seconds(2);
        game.SavePicture("boost-cards-shop");
        game.Tap(game.Get("StorePopup/Panel/Content/List").GetInChildren<CardTreasureBoxItem>()!.Node.Find("Buy")!);
        game.Until("how many", static () => UIManager.Instance.IsWinShowing(WinID.CardTreasureBoxBuyPanel));
        game.Seconds(1);
        int cards = 0;
        // Only reads the reply on its way to the client. The count stays 0 until the box has been
        // opened, which is what the wait below relies on.
        game.Server.Faults.Change<GuardCardOpenBoxRsp>(reply => cards = reply.AddList[0].AddCardList.Count);
        game.Tap("CardTreasureBoxBuyPanel/Panel/Content/Buy");
        game.Until("the box is open", () => cards > 0);
        // The expected number comes from the server's own table: the cards of all parts of the
        // first box, plus one for the boost. If the parts added up to 3, the reply would have to
        // hold 4.
        Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => player.World.Tables.Get<SnoutkinGuardCardBoxConfigAry>("SnoutkinGuardCardBox").Ary[0].RandBoxList.Sum(static part => (int)part.RandBoxNum)) + 1, cards);
        game.TakeRewards();
        game.Seconds(2);
        EndTime(game, ActivityName.CardsBoom);
        game.Seconds(2);
        game.SavePicture("boost-cards-over");
        game.CheckLog();
    }

    /// <summary>
    /// The player starts with cards 100 to 107, and card 108 completes the set later. The boost
    /// must still be running at that moment for the higher amount to be paid.
    /// </summary>
    [Fact]
    public void ASetBlastRaisesWhatFullSetsPay()
    {
        using var game = Start(island: 5, energy: 1, equip: static player =>
        {
            foreach (int card in Enumerable.Range(100, 8))
                CardBoxes.Add(player, CardTables.Find(player.World, card)!);
        });
        Win(game, Sets, ActivityName.SetBlast);
        game.SavePicture("boost-sets-icon");
        game.Tap("MainEntrance_setBlast/Panel/Button");
        game.Until("it says what it is", static () => UIManager.Instance.IsWinShowing(WinID.SetBlastPopup));
        game.Seconds(1);
        game.SavePicture("boost-sets");
        game.Tap("SetBlastPopup/Panel/CloseButton");
        game.Seconds(1);
        game.Tap("guard");
        game.Until("the sets are there", () => game.Sees("Forest Folk"), seconds: 30);
        game.Seconds(1);
        game.Tap(game.Get("UIGuardCardMainPanel/Panel/Content/List").GetAllInChildren<GuardCardGroupItem>()[0].Node.Find("Back")!);
        game.Until("the set shows both amounts", () => game.TextOf("SetBlast/Last"), "10");
        game.Seconds(1);
        game.SavePicture("boost-sets-set");

        // The last card comes while the program is closed; the blast goes on.
        int left = Running(ActivityName.SetBlast)!.LeftSecond;
        game.Server.Change(Global.UserData.Uid, static player => CardBoxes.Add(player, CardTables.Find(player.World, 108)!));
        game.Restart();
        game.LogIn();
        game.Until("the full set is celebrated", static () => UIManager.Instance.IsWinShowing(WinID.UIGuardCardGroupRewardAnimat), seconds: 60);
        // Closing the program must neither end the boost nor start it afresh. With 1,700 seconds
        // left before, anything from 1,640 to 1,700 is accepted after the new login.
        Assert.InRange(Running(ActivityName.SetBlast)!.LeftSecond, left - 60, left);
        game.Seconds(4);
        game.SavePicture("boost-sets-paid");
        // Noted before Confirm is tapped, because the 15 are measured as a difference in the
        // energy on show.
        long energy = Global.UserData.Energy.ValueOnShow;
        game.Tap("UIGuardCardGroupRewardAnimat/Panel/Confirm");
        game.Until("30 percent more energy is there", () => Global.UserData.Energy.ValueOnShow - energy, 15L);
        EndTime(game, ActivityName.SetBlast);
        game.CheckLog();
    }

    /// <summary>Lists that are lost, refused or late take no boost away, nor does closing the program; a second one lengthens the first.</summary>
    [Fact]
    public void WhatIsWonRunsOnWhateverGoesWrong()
    {
        using var game = Start(island: 1, bet: 2);
        Win(game, Bets, ActivityName.BetBlast);
        // Both requests that bring the list are disturbed in turn, the path and the command. Each
        // fault strikes once, so every round starts with a server that answers normally again.
        foreach (var (what, fault) in new (string, Fault)[]
            { ("activity/list", new(FaultKind.Refuse, 1)), ("activity/list", new(FaultKind.Late, 5)), (List, new(FaultKind.Refuse, 1)), (List, new(FaultKind.LoseAnswer)) })
        {
            game.Server.Faults.Set(what, fault, times: 1);
            bool isDone = false;
            // The list is asked for directly, so the fault hits this request and the test need not
            // wait for the game to ask. The callback reports the end through isDone.
            ActivityCenterMgr.Instance.StartRoutine(ActivityCenterMgr.Instance.RequestActivityCenterList(() => isDone = true));
            game.Until("the list is through", () =>
            {
                // Checked each time the wait asks, not only at the end, so a boost that vanishes
                // for a moment and comes back fails too.
                Assert.NotNull(Running(ActivityName.BetBlast));
                return isDone;
            }, seconds: 30);
            Assert.True(game.Sees("MainEntrance_betBlast"));
            Assert.Contains(5, Global.UserData.BetData.ValidMultipleList);
        }

        int left = Running(ActivityName.BetBlast)!.LeftSecond;
        game.Server.Change(Global.UserData.Uid, static player => player.Deliver([new Reward { PropID = PropertyType.Activity, ID = Bets, Incr = Bets }]));
        // A second boost of 15 minutes adds 900 seconds. Asking for more than 800 leaves room for
        // what passes while waiting: 700 left become nearly 1,600, well above 1,500. While no
        // boost is found the comparison is simply false.
        game.Until("it lasts longer", () => Running(ActivityName.BetBlast)?.LeftSecond > left + 800, seconds: 30);
        game.Seconds(3);

        // The first answer after the restart is lost, at a time when the client has no earlier
        // list to fall back on.
        game.Server.Faults.Set(List, new Fault(FaultKind.LoseAnswer), times: 1);
        game.Restart();
        game.LogIn();
        game.Until("it is back", () => game.Sees("betBlast"), seconds: 30);
        Assert.Contains(5, Global.UserData.BetData.ValidMultipleList);
        game.Tap("betBlast/Panel/Button");
        game.Until("its window is open", static () => UIManager.Instance.IsWinShowing(WinID.BetBlastPopup));
        // The window is left open on purpose: it has to close by itself when the boost ends, and
        // the door on the main screen has to go as well.
        game.Clock.Advance(TimeSpan.FromSeconds(Running(ActivityName.BetBlast)!.LeftSecond - 1));
        game.Until("the usual bets hold", static () => Global.UserData.BetData.ValidMultipleList.Contains(5), false, seconds: 40);
        game.Until("its window has closed", static () => !UIManager.Instance.IsWinShowing(WinID.BetBlastPopup));
        game.Until("its door is gone", () => game.Sees("betBlast"), false, seconds: 10);
    }

    /// <summary>The bubble says what a boost brings, also before one runs.</summary>
    [Fact]
    public void EachBubbleTellsTheTrueGain()
    {
        using var game = Start(island: 5);
        game.Seconds(3);
        var icon = game.Get("guard/Panel/Button");
        Show(Bets, PreviewDetailTips_BetBlast.Show, "For 15 minutes", "×50:");
        Show(Cards, PreviewDetailTips_CardBoom.Show, "For 30 minutes", "40%");
        Show(Sale, PreviewDetailTips_IslandDiscount.Show, "For 30 minutes", "25%");
        Show(Sets, PreviewDetailTips_SetBlast.Show, "For 30 minutes", "30~50%");
        PreviewDetailTips_SeasonBox.Show(new RewardPreviewDetailTipsParam(new RewardItemData(Snoutkin.Protocol.PropertyNames.SeasonBox, 1, 1, 3), icon));
        game.Until("the box is explained", () => game.Sees("DiamondCard/Dots"));
        game.Seconds(2.3f);
        game.SavePicture("tips-season");
        game.CheckLog();

        // Opens a bubble directly, without winning anything, and compares its title exactly but
        // its text only for the gain, which stands inside a longer sentence.
        void Show(int kind, Action<RewardPreviewDetailTipsParam> show, string title, string gain)
        {
            show(new RewardPreviewDetailTipsParam(new RewardItemData(new Reward { PropID = PropertyType.Activity, ID = kind, Incr = kind }), icon));
            game.Until("it is explained", () => game.TextOf("Container/Content/Title"), title);
            game.Until("with its gain", () => game.TextOf("Container/Content/Text").Contains(gain));
            game.Seconds(.5f);
            game.SavePicture("tips-boost-" + kind);
            game.Tap((320, 900));
            // Three of the four bubbles have the title "For 30 minutes". The old one must be gone
            // first, or the next wait for a title would be met by the bubble before it.
            game.Until("it is gone", () => !game.Sees("Triangle"));
        }
    }

    [Fact]
    public void ASeasonsBoxIsExplainedWithTheSeasonThatRuns()
    {
        using var game = Start(island: 5, equip: static player => Events.Start(player, Seasons.Id, 500_000, sid: 2));
        // seasonInfo may still be null after the login, which counts as not yet. The bubble is
        // opened only once season 2 is known, since its title is to come from that season.
        game.Until("the season is known", static () => SeasonCardMgr.Instance.seasonInfo?.SID, 2L, seconds: 20);
        game.Seconds(3);
        PreviewDetailTips_SeasonBox.Show(new RewardPreviewDetailTipsParam(new RewardItemData(Snoutkin.Protocol.PropertyNames.SeasonBox, 1, 1, 3), game.Get("guard")));
        game.Until("the box is explained", () => game.Sees("DiamondCard/Dots"));
        Assert.Equal("Harvest Moon", game.TextOf("Container/Content/Title"));
    }
}
