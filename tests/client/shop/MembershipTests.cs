/*
 * Takes a player through buying, using, renewing and losing the membership, and compares the
 * client's data with the server's records. Start equips the player on the server, OpenPage and Pay
 * lead through the page and the store's question, and ComeBack lets days pass between two
 * sessions. Where midnight has to come while the game runs, the clock moves in steps of 25 minutes
 * instead. Player and Data read the client's side, Ask the server's. The last test follows VIP,
 * bought with diamonds, in the same way.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The premium membership from the first look to the last midnight.</summary>
public sealed class MembershipTests
{
    private const string Page = "SVIPDetailPopup", Buy = Page + "/Buttons/Buy", Ring = "SVIPLotteryPopup";

    /// <summary>
    /// In an expression this name means the client's data; as a type, as in Func&lt;Player, T&gt;,
    /// it is the server's player. Both properties are read anew at each use, so nothing from before
    /// a restart is held.
    /// </summary>
    private static UserData Player => Global.UserData;
    private static SVIPData Data => SVIPMgr.Instance.svipData;

    /// <summary>
    /// With 0 days the player is no member. Otherwise he is one who has already had today's
    /// present, so a present that appears later belongs to another day or purchase.
    /// </summary>
    private static GameRun Start(int days = 0) => GameRun.LoggedIn(equip: player =>
    {
        player.Record<IslandRecord>().Id = 3;
        // Nothing is left to unlock, so the main screen has room for a member's door.
        while (Modules.Next(player) is { } next)
            player.Record<ModulesRecord>().Open.Add((string)next["mod"]!);
        if (days == 0)
            return;
        Membership.Extend(player, days);
        // Today is the number of whole days in the server's time: 200000 seconds would give day 2.
        // Without this mark the login could bring a present that the tests do not expect.
        MembershipTermRecord term = player.Record<MembershipTermRecord>();
        (term.Today, term.Presents) = (player.World.Now / 86400, 1);
    });

    /// <summary>
    /// Runs on the server for the player who is logged in, so it needs a login first. The tests use
    /// it only to read; where they alter a record, they call Change themselves.
    /// </summary>
    private static T Ask<T>(GameRun game, Func<Player, T> question) => game.Server.Change(Player.Uid, question);

    /// <summary>
    /// The answer is the name of the button in the store's dialog: "Confirm" pays, "Cancel"
    /// declines. The method does not wait for the goods, which is left to the caller.
    /// </summary>
    private static void Pay(GameRun game, string button, string answer = "Confirm")
    {
        // A missing or disabled button both fail the pattern, so the wait simply goes on until the
        // price is there and input is allowed.
        game.Until("the price is known", () => game.Find(button)?.Get<Button>() is { Enabled: true } && GameStateMgr.Instance.InputEnabled, seconds: 20);
        game.Seconds(1);
        game.Tap(button);
        game.Until("the store asks", () => game.Sees("UICommonDialogSnout"));
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/" + answer);
        game.Seconds(1);
    }

    private static void OpenPage(GameRun game)
    {
        game.Seconds(1);
        // Each look takes a waiting reward and counts as not free; only a look that finds none,
        // with taps possible, ends the wait.
        game.Until("the way is free", () => !game.TakeReward() && GameRun.CanTap && !RewardMgr.Instance.IsDisplayingReward, seconds: 60);
        // Jumps to the page instead of tapping a door, so it serves members and others alike.
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.SVIP, JumpFormType.MainEntrance, null));
        game.Until("the page is there", () => game.Sees(Page) && UILoading.Instance == null);
        game.Seconds(1);
    }

    /// <summary>The program is closed, and started again days later. What waits for the player is taken.</summary>
    private static void ComeBack(GameRun game, int days)
    {
        // The restart comes before the clock moves, so the days pass between two sessions and the
        // new login falls on the later day.
        game.Restart();
        game.Clock.Advance(TimeSpan.FromDays(days));
        game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        game.Tap("BtnGuest");
        // Something has to be waiting for the player, or this runs out of time. It suits a member
        // on a new day, not a player without any present.
        game.Until("presents wait", static () => RewardMgr.Instance is { IsDisplayingReward: true }, seconds: 90);
        game.Until("all are taken", () => !game.TakeReward() && GameRun.CanTap && !RewardMgr.Instance.IsDisplayingReward, seconds: 60);
    }

    /// <summary>Presents and the news of the week come first, and another offer leaves the player some time for himself.</summary>
    private static void UntilAskedToStay(GameRun game) => game.Until("the game asks to stay", () =>
    {
        if (!game.Sees("MessageCenterPanel"))
            return !game.TakeReward() && game.Sees("SVIPRenewPopup");
        // Closing the news counts as a look without result; the next look sees what is behind it.
        UIManager.Instance.CloseWin(WinID.MessageCenterPanel);
        return false;
    }, seconds: 200);

    [Fact]
    public void AMemberBuysAndHasADayOfIt()
    {
        using var game = Start();
        game.Until("the offer is among the packs", static () => GameRun.HasPack(Membership.Id));
        game.OpenPack(Membership.Id);
        // Declined first: no membership may come of it, and the button must remain for the real
        // purchase.
        Pay(game, Buy, "Cancel");
        game.SavePicture("member-offer");
        Assert.False(Player.IsSVIP);
        Assert.True(game.Sees(Buy));

        Pay(game, Buy);
        game.Until("the present comes", static () => RewardMgr.Instance.IsDisplayingReward, seconds: 20);
        game.Seconds(2);
        game.SavePicture("member-present");
        game.TakeRewards();
        // The form with an expected value waits until both are equal.
        game.Until("the frame is worn", static () => Player.PicFrameId, SVIPMgr.SVIPPicFrameId);
        Assert.Equal((true, 5L), Ask(game, static player => (Membership.IsMember(player), Wheel.MaxShields(player))));
        int cap = Ask(game, Wheel.MaxEnergy);
        // The client must have learned what the server counts: seven days, the raised cap and five
        // shields.
        Assert.Equal((7L, cap, 5), (Data.RemainExpireDay, Player.WheelInfoData.MaxEnergy, Player.MaxShieldCount));
        // Equal caps on both sides would also be found if neither had risen, so the cap is held
        // against the usual one too.
        Assert.True(cap > Player.WheelInfoData.OriginMaxEnergy);
        Assert.Equal(Ask(game, static player => player.Amount(PropertyType.Energy)), Player.Energy.Value);

        // Asking again changes neither the cap nor the number of presents.
        for (int i = 0; i < 3; i++)
        {
            CoroutineProxy.Start(SVIPMgr.Instance.RequestLotteryInfo(null));
            CoroutineProxy.Start(SVIPMgr.Instance.RequestSVIPDailyReward(null));
            game.Seconds(1);
        }
        Assert.Equal(cap, Player.WheelInfoData.MaxEnergy);
        Assert.False(RewardMgr.Instance.IsDisplayingReward);

        game.Until("a member has a door of his own", () => game.Sees("svip/Panel/Button") && game.Sees("svip/Panel/RedDot"), seconds: 40);
        game.Seconds(2);
        game.SavePicture("member-main");
        game.Tap("svip/Panel/Button");
        game.Until("the page is there", () => game.Sees(Page) && UILoading.Instance == null);
        game.Seconds(2);
        game.SavePicture("member-page");
        Assert.False(game.Sees(Buy));
        game.Tap(Page + "/Draw");
        game.Until("the ring is there", () => game.Sees(Ring));
        game.Seconds(1);
        game.Tap(Ring + "/Draw");
        game.Seconds(2.5f);
        game.SavePicture("member-draw");
        game.TakeRewards();
        // The one draw of the day is used up: none left on the client, one counted on the server.
        Assert.Equal((0L, 1), (Data.RemainTimes, Ask(game, static player => player.Record<MembershipTermRecord>().Draws)));
        game.Tap(Ring + "/Draw");
        game.Seconds(1);
        game.SavePicture("member-drawn");
        // The second tap found no draw left, so the server still counts one.
        Assert.Equal(1, Ask(game, static player => player.Record<MembershipTermRecord>().Draws));
        UIManager.Instance.CloseAllWinNotBottom();
        game.Seconds(1);

        // A bet beyond the highest one.
        long energy = Player.Energy.Value;
        game.Tap("SVIPUpBetBtn");
        game.Seconds(2);
        game.SavePicture("member-bet");
        // Remembered before the wheel is tapped, so the energy spent is compared with the bet that
        // was played: with a bet of 20, a fall from 60 to 40 ends the wait.
        int bet = Player.BetData.CurMultiple;
        game.Tap("PointerHandle");
        game.Until("the bet is taken", () => energy - Player.Energy.Value, bet);
        Assert.True(bet > Player.BetData.GetMaxValidMultipleValue(), $"{bet}");
        // For a member 5 gifts become 10, and 25 cup points become 30.
        Assert.Equal((10L, 30L), Ask(game, static player => (Membership.Gifts(player, 5), Membership.CupPoints(player, 25))));
        game.CheckLog();
    }

    [Fact]
    public void ANewDayBringsItsPresentAndDrawWhileTheGameRuns()
    {
        using var game = Start(days: 7);
        game.Until("the membership is known", static () => Data.RemainTimes, 1L);
        // Today's draw is marked as used on the server only. A count of 0 at the end can then come
        // from nothing but the new day.
        game.Server.Change(Player.Uid, static player => player.Record<MembershipTermRecord>().Draws = 1);
        // At most 30 steps of 25 minutes, or 12.5 hours, which is enough to get from noon past
        // midnight. The six seconds after each step let the client notice the time, and the loop
        // ends with the present.
        for (int i = 0; i < 30 && !RewardMgr.Instance.IsDisplayingReward; i++)
        {
            game.Clock.Advance(TimeSpan.FromMinutes(25));
            game.Seconds(6);
        }
        game.TakeRewards();
        // Still seven days: the day on which the membership began is not counted. The day after it
        // shows 7, and the seventh day after it shows 1.
        Assert.Equal((1L, 7L, true), (Data.RemainTimes, Data.RemainExpireDay, Player.IsSVIP));
        Assert.Equal((1, 0), Ask(game, static player => (player.Record<MembershipTermRecord>().Presents, player.Record<MembershipTermRecord>().Draws)));
    }

    [Fact]
    public void TheLastDayOffersMoreAndMidnightEndsIt()
    {
        using var game = Start(days: 7);
        // The seventh day after the start is the last one, on which the game asks the player to
        // stay.
        ComeBack(game, days: 7);
        UntilAskedToStay(game);
        game.Seconds(2);
        game.SavePicture("member-renew");
        Pay(game, "SVIPRenewPopup/Buttons/Buy", "Cancel");
        // A declined renewal adds nothing.
        Assert.Equal(1, Data.RemainExpireDay);
        game.Tap("SVIPRenewPopup/CloseButton");
        OpenPage(game);
        game.SavePicture("member-last-day");
        // On the last day this button leads to the question about renewing, not straight to the
        // store, so the payment goes through the button of that window.
        game.Tap(Buy);
        Pay(game, "SVIPRenewPopup/Buttons/Buy");
        // The new week is added to the day that was left: 1 + 7 = 8.
        game.Until("a week more", static () => Data.RemainExpireDay, 8L);
        game.Seconds(2);
        game.SavePicture("member-renewed");

        // Seven of the eight days go by, which makes this the last day again, this time without a
        // renewal.
        ComeBack(game, days: 7);
        UntilAskedToStay(game);
        game.Seconds(1);
        game.Tap("SVIPRenewPopup/CloseButton");
        // Awake until midnight: a longer sleep would end the session.
        for (int i = 0; i < 30 && Player.IsSVIP; i++)
        {
            game.Clock.Advance(TimeSpan.FromMinutes(25));
            game.Seconds(6);
        }
        game.Until("the frame has gone", static () => Player.PicFrameId, 0);
        // The end has to reach both sides: the client's cap is the server's again, and the frame
        // is gone from the account, not just from the screen.
        Assert.Equal((false, Ask(game, Wheel.MaxEnergy), 0), (Player.IsSVIP, Player.WheelInfoData.MaxEnergy, Ask(game, static player => player.Record<AccountRecord>().Frame)));
        OpenPage(game);
        game.SavePicture("member-over");
        Assert.True(game.Sees("$4.99"));
        Pay(game, Buy);
        game.Until("a member again", static () => Player.IsSVIP, seconds: 20);
        game.TakeRewards();
        // Bought after the end, the week counts from the start again: 7, not 8.
        Assert.Equal((7L, Ask(game, Wheel.MaxEnergy)), (Data.RemainExpireDay, Player.WheelInfoData.MaxEnergy));
    }

    /// <summary>Whoever has renewed before the game asks him to stay is not asked.</summary>
    [Fact]
    public void WhoHasRenewedIsNotAskedToStay()
    {
        using var game = Start(days: 7);
        ComeBack(game, days: 7);
        // OpenPage gets there before the game has asked; the renewal has to come first for this
        // test to mean anything.
        OpenPage(game);
        game.Tap(Buy);
        Pay(game, "SVIPRenewPopup/Buttons/Buy");
        game.Until("a week more", static () => Data.RemainExpireDay, 8L);
        game.Seconds(3);
        UIManager.Instance.CloseAllWinNotBottom();
        // As many seconds as UntilAskedToStay grants the game for its question, so silence to the
        // end means that it does not ask.
        for (int i = 0; i < 200; i++)
        {
            game.Seconds(1);
            if (game.Sees("MessageCenterPanel"))
                UIManager.Instance.CloseWin(WinID.MessageCenterPanel);
            // Rewards and news are cleared away each second, so that they cannot be what keeps the
            // question from coming.
            game.TakeReward();
            Assert.False(game.Sees("SVIPRenewPopup"), $"asked after {i} s");
        }
    }

    [Fact]
    public void NobodyRenewsWhatMidnightHasEnded()
    {
        using var game = Start(days: 7);
        ComeBack(game, days: 7);
        UntilAskedToStay(game);
        // The question is left open on purpose while midnight passes; nobody taps it, so it has to
        // close by itself.
        for (int i = 0; i < 30 && Player.IsSVIP; i++)
        {
            game.Clock.Advance(TimeSpan.FromMinutes(25));
            game.Seconds(6);
        }
        game.Until("the question has gone", () => !game.Sees("SVIPRenewPopup"));
    }

    [Fact]
    public void APaymentWhoseAnswerIsLostMakesAMemberAllTheSame()
    {
        using var game = Start();
        OpenPage(game);
        // The server handles the payment, but the client does not hear of it and must learn of the
        // membership in another way.
        game.Faults.Set((int)CMD.PayDeliveryCallBackReq, new Fault(FaultKind.LoseAnswer), times: 1);
        Pay(game, Buy);
        game.Until("the servers have told it", static () => Player.IsSVIP, seconds: 60);
        game.TakeRewards();
        game.Seconds(20);
        Assert.False(RewardMgr.Instance.IsDisplayingReward);
        // Seven days and one present: had a repeated delivery counted again, there would be 14
        // days.
        Assert.Equal((7, 1), Ask(game, static player => (player.Record<MembershipTermRecord>().Days, player.Record<MembershipTermRecord>().Presents)));
    }

    [Fact]
    public void ARefusedDrawFreesTheButtonAndAnInterruptedOneIsNotLost()
    {
        using var game = Start(days: 7);
        OpenPage(game);
        game.Tap(Page + "/Draw");
        game.Until("the ring is there", () => game.Sees(Ring));
        game.Seconds(1);
        game.Faults.Refuse((int)CMD.SvipDailyDrawReq, 1);
        game.Tap(Ring + "/Draw");
        game.Until("the button is free", () => game.Find(Ring + "/Draw")!.Get<Button>() is { Enabled: true });
        game.Faults.Clear();
        // A refused draw leaves the day's draw to the player, so the next tap can use it.
        Assert.Equal(1, Data.RemainTimes);
        game.Seconds(1);
        game.Tap(Ring + "/Draw");
        game.Seconds(1);
        // Closed a second after the tap, while the draw is still being shown.
        game.Tap(Ring + "/CloseButton");
        game.Seconds(4);
        Assert.Equal(0, Data.RemainTimes);
        // ValueOnShow is what the player sees. It must match the server, so the prize may not be
        // missing from the display because the ring was closed early.
        Assert.Equal(Ask(game, static player => (player.Amount(PropertyType.Energy), player.Amount(PropertyType.Money), player.Amount(PropertyType.Diamond))),
            (Player.Energy.ValueOnShow, Player.Money.ValueOnShow, Player.Diamond.ValueOnShow));
    }

    [Fact]
    public void AWeekOfVipIsSoldForDiamonds()
    {
        // Exactly the price: after the purchase no diamond is left.
        using var game = GameRun.LoggedIn(equip: static player => player.SetAmount(PropertyType.Diamond, 150));
        long energy = Player.Energy.Value;
        CoroutineProxy.Start(PurchaseMgr.Instance.MakeExchange("vip1", 1, null));
        game.TakeRewards();
        game.Seconds(4);
        game.TakeRewards();
        game.Until("energy for buying and for today", static () => Player.Energy.Value, energy + 60);
        // If the detail is of another type, the day is null and the comparison fails instead of
        // throwing.
        Assert.Equal((true, 0L, 7), (Player.IsVip, Player.Diamond.Value, (Player.Vip.DetailObject as PropertyDetail_Vip)?.RemainDay));
        // One day more than the week that was bought, so VIP and its frame must be gone.
        ComeBack(game, days: 8);
        Assert.False(Player.IsVip);
        Assert.Equal(0, Player.PicFrameId);
    }
}
