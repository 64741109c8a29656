/*
 * Each test logs a player in to a game with its own server, sets a Fault on one request, by
 * command number or web address, and then plays on through taps and coroutines. With LoseAnswer
 * the server does its work and only the client hears nothing, so the tests compare what the
 * server's records say with what the player sees or is asked to pay. OnServer is the way into
 * those records. Game time moves only through the GameRun, so each wait is also what lets timeouts
 * and repeated questions happen.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>What the servers have done counts, and what they could not say is asked again.</summary>
public sealed class LostAnswerTests
{
    /// <summary>
    /// Reads or changes the records of the player who is logged in now, since the Uid comes from
    /// Global.UserData. The client is not told of a change made here; it has to ask.
    /// </summary>
    private static T OnServer<T>(GameRun game, Func<Player, T> ask) => game.Server.Change(Global.UserData.Uid, ask);

    /// <summary>
    /// The number is the least that one fight pays. For Fire, the coins must rise by at least 2 *
    /// 250,000 = 500,000.
    /// </summary>
    [Theory]
    [InlineData(WheelResultType.Fire, 250_000)]
    [InlineData(WheelResultType.Steal, 35_000)]
    public void AFightThatNobodyHeardOfIsPaidWithTheNext(WheelResultType fight, long pays)
    {
        using var game = GameRun.LoggedIn(energy: 60, coins: 1_000_000);
        game.Seconds(2);
        game.Faults.Set((int)CMD.GameSpinWheelReq, new Fault(FaultKind.LoseAnswer), times: 1);
        Spin();
        // Longer than the ten seconds a socket request may take, so the first spin has been given
        // up. The coins are read only then, and the pay for both fights must still come on top of
        // them.
        game.Seconds(20);
        long before = OnServer(game, static player => player.Amount(PropertyType.Money));
        Spin();
        game.Until("both are paid", () =>
        {
            // The fight needs a player, so every look at the condition also plays a bit further.
            BattleRun.PlayAlong(game);
            return OnServer(game, static player => player.Amount(PropertyType.Money)) >= before + 2 * pays;
        }, seconds: 60);

        void Spin()
        {
            // The slot is written on the server before the tap, so the spin lands on the wanted
            // result and not on a random one.
            OnServer(game, player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, fight));
            game.Tap("PointerHandle");
        }
    }

    [Fact]
    public void ASpinRightAfterAFightShowsItsCoinsOnASlowLine()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(3);
        // The answer about the amounts comes late, so one that was asked for around the fight can
        // arrive when the next spin is already running.
        game.Faults.Set("props/getAll", new Fault(FaultKind.Late, 1));
        Spin(WheelResultType.Fire);
        game.Until("the fight is over", () => { BattleRun.PlayAlong(game); return BattleRun.IsAtTheWheel; }, seconds: 60);
        Spin(WheelResultType.Money);
        game.Until("the wheel rests", static () => !WheelMgr.Instance.IsInSpin);
        // ValueOnShow is the number on the screen, which must agree with the server as soon as the
        // wheel rests.
        Assert.Equal(OnServer(game, static player => player.Amount(PropertyType.Money)), Global.UserData.Money.ValueOnShow);

        void Spin(WheelResultType result)
        {
            OnServer(game, player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, result));
            game.Tap("PointerHandle");
        }
    }

    [Fact]
    public void APaidPackComesAlsoWhenTheServerWasInTrouble()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(5);
        // Only the first delivery call is refused, so the pack can arrive only if the client asks
        // again.
        game.Faults.Set((int)CMD.PayDeliveryCallBackReq, new Fault(FaultKind.Refuse, 99), times: 1);
        var pack = PurchaseMgr.Instance.CurService!.GetAllProductList().First(static p => p.PurchaseType == ProductPurchaseType.Cash && p.IsShowInStore);
        CoroutineProxy.Start(PurchaseMgr.Instance.MakePurchase(pack, 1, null, null));
        // The purchase runs as a coroutine beside the test and waits for the confirmation, which
        // needs some seconds to appear.
        game.Seconds(4);
        game.Tap("UICommonDialogSnout/Confirm");
        // Exactly one order may be delivered, however often the client asks.
        game.Until("the pack is there", () => OnServer(game, static player => player.Record<OrdersRecord>().Delivered.Count), 1, seconds: 60);
    }

    [Fact]
    public void WhoBuysAPackAgainWhoseGoodsNobodyToldPaysOnce()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(5);
        // All three losses fall into the first purchase, which then reports failure although the
        // server has delivered.
        game.Faults.Set((int)CMD.PayDeliveryCallBackReq, new Fault(FaultKind.LoseAnswer), times: 3);
        var pack = PurchaseMgr.Instance.CurService!.GetAllProductList().First(static p => p.PurchaseType == ProductPurchaseType.Cash && p.IsShowInStore);
        // Null means that the purchase has not reported yet, which the wait below must tell apart
        // from false.
        bool? isBought = null;
        CoroutineProxy.Start(PurchaseMgr.Instance.MakePurchase(pack, 1, null, result => isBought = result));
        game.Seconds(4);
        game.Tap("UICommonDialogSnout/Confirm");
        game.Until("nothing is heard of it", () => isBought, false, seconds: 60);
        // The second purchase has to show the goods without asking for confirmation again. That is
        // how the test knows that no second payment was begun.
        CoroutineProxy.Start(PurchaseMgr.Instance.MakePurchase(pack, 1, null, null));
        game.Until("the goods are shown", static () => RewardMgr.Instance.IsDisplayingReward, seconds: 5);
        Assert.False(game.Sees("UICommonDialogSnout/Confirm"));
    }

    [Fact]
    public void ABoxIsNotCalledUnpaidBecauseItsAnswerWasLost()
    {
        using var game = GameRun.LoggedIn(coins: 90_000_000, equip: static player => player.Record<IslandRecord>().Id = 5);
        game.Seconds(5);
        game.Faults.Set((int)CMD.GameGuardCardOpenBoxReq, new Fault(FaultKind.LoseAnswer), times: 1);
        CoroutineProxy.Start(GuardCardMgr.Instance.BuyGuardBox(1, 1, null));
        string unpaid = Language.GetText("Purchasing.PurchaseFailed");
        // Fifty looks at .4 seconds cover 20 seconds, well past the request's timeout, and are
        // close enough together to catch a message that shows only briefly.
        for (int i = 0; i < 50; i++)
        {
            game.Seconds(.4f);
            Assert.DoesNotContain(unpaid, game.VisibleTexts());
        }
        // Without this the test would also pass if the box had never been bought.
        Assert.True(OnServer(game, static player => player.Amount(PropertyType.Money)) < 90_000_000);
    }

    /// <summary>An impatient player taps again where he still can.</summary>
    [Theory]
    [InlineData("GuardMagicCardUseDialog/Use", (int)CMD.GameGuardCardMagicExchangeReq)]
    [InlineData("UIGuardCardExchangePanel/Send", (int)CMD.GameGuardCardSendReq)]
    [InlineData("UIDonatePanle/Send", (int)CMD.GameMiningSendReq)]
    [InlineData("MagicTreeFriendsUI/Send", 0)]
    public void WhatIsUsedOrGivenWithoutAnAnswerIsNotGivenTwice(string button, int command)
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            Samples.Equip(player);
            GameRun.BringFriendsBack(player);
            // Three copies of one card leave some to give away, and the two wild cards are the 2
            // in the sum at the end.
            foreach (int card in (int[])[100, 100, 100])
                CardBoxes.Add(player, CardTables.Find(player.World, card)!);
            player.Give(PropertyType.GuardMagicCard, 2);
            player.SetAmount(PropertyType.MiningBaby1, 5);
        });
        game.Seconds(5);
        UIManager.Instance.CloseAllWinNotBottom();
        Open(game, button);
        game.Until("it can be given", () => game.Sees(button), seconds: 30);
        game.Seconds(1);
        // Command 0 stands for the one gift that goes over the web and is known by its address.
        // Two answers are lost, so a repeat of the request goes unheard as well.
        game.Faults.Set(command == 0 ? URLs.MagicTreeSendProp : $"{command}", new Fault(FaultKind.LoseAnswer), times: 2);
        game.Tap(button);
        game.Seconds(25);
        // Some panels are gone by now, and then there is nothing left to tap.
        if (game.Sees(button))
            game.Tap(button);
        game.Seconds(3);
        // Each case moves only one of the four counts, and the others stay 0. A wild card used
        // once gives 2 - 1 = 1; a gift that went out twice would make the sum 2.
        Assert.Equal(1, OnServer(game, static player => 2 - player.Record<WildCardsRecord>().Num + player.Record<CardGiftsRecord>().SentToday
            + player.Record<PieceTradesRecord>().Trades.Count(trade => trade.From == player.Uid) + player.Record<MagicTreeRecord>().Sent));
    }

    private static void Open(GameRun game, string button)
    {
        var album = GuardCardMgr.Instance;
        // The cards are looked up in the album, so its data must be there before any of the
        // windows is opened.
        album.GetGuardCardInfo(null, false);
        game.Until("the album is known", () => album.Data != null, seconds: 20);
        switch (button.Split('/')[0])
        {
            case "GuardMagicCardUseDialog":
                CoroutineProxy.Start(GuardMagicCardUseDialog.Show(new GuardMagicCardUseDialog.OpenParam(album.GetGuardCardCardDataById(101), album.Data!.MagicCardInfo.ToReward())));
                break;
            case "UIGuardCardExchangePanel":
                UIManager.Open(WinID.UIGuardCardExchangePanel, album.GetGuardCardCardDataById(100));
                break;
            case "MagicTreeFriendsUI":
                // A run begins without pieces.
                CoroutineProxy.Start(MagicTreeMgr.Instance.RequestNewsData(null));
                // The pieces are given only after the news has been answered, and the window opens
                // last so that it finds them.
                game.Seconds(2);
                OnServer(game, static player => player.Give(PropertyType.MagicTreeBaby1, 5));
                UIManager.Open(WinID.MagicTreeFriendsUI, new MagicTreeFriendsUIParam { SendPropId = 1 });
                break;
            // The donation panel has no short way in: the miner's data come first, then the list
            // of friends, and the gift and the piece are chosen there.
            default:
                CoroutineProxy.Start(CoinMinerMgr.Instance.RequestCoinMinerInfo(null));
                game.Seconds(2);
                TradeSystemMgr.Instance.ShowTradeFriendList(new TradeFriendListParams(TradeSource.CoinMiner, null, 0, 2));
                game.Until("friends are listed", () => game.Find("UITradeFriendList/Send") != null, seconds: 20);
                game.Seconds(1);
                game.OpenGift();
                game.Choose("Mine", 1);
                break;
        }
    }

    [Fact]
    public void EventsComeAlsoWhenTheirListFailedAtTheLoginAndThePlayerHearsOfItOnce()
    {
        using var game = GameRun.LoggedIn(equip: static player => player.Record<IslandRecord>().Id = 5);
        // The first login has already loaded the events. Only a second one, with the fault set in
        // between, begins with a list that fails.
        game.LogOut();
        game.Faults.Set("activity/list", new Fault(FaultKind.Refuse, 99), times: 3);
        game.LogIn();
        game.Until("the events are there", static () => ActivityCenterMgr.Instance.IsDataBack, seconds: 40);
        // Three refusals may lead to one toast only; the repeated questions stay silent.
        Assert.Single(game.Lines, static line => line.Text.Contains("toast: ", StringComparison.Ordinal));
    }

    [Fact]
    public void WhoeverKeepsSomethingHearsThatAnAnswerWasLostWhenTheLineIsBack()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(3);
        int heard = 0;
        EventCenter.AddListener(EventNames.AnswerLost, _ => heard++);
        // Two faults work together. The lost rank answer starts the recount, and the cut
        // props/getAll keeps the line down for four more questions.
        game.Faults.Set("props/getAll", new Fault(FaultKind.Cut), times: 4);
        game.Faults.Set((int)CMD.GameMiningRankReq, new Fault(FaultKind.LoseAnswer), times: 1);
        CoroutineProxy.Start(GameSocket.Ask<GameMiningRankRsp>(CMD.GameMiningRankReq, new GameMiningRankReq(), static _ => { }));
        // By now the rank request has passed its ten seconds, but the event must wait until an
        // answer gets through.
        game.Seconds(12);
        game.Check("not while nobody answers", () => heard, 0);
        game.Until("the line is back", () => heard, 1, seconds: 30);
        // A long quiet stretch, to show that the event does not come again.
        game.Seconds(40);
        game.Check("once", () => heard, 1);
    }

    [Fact]
    public void ANewSessionDoesNotWaitForWhatTheLastOneHasAsked()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(3);
        // This recount is cut off by the logout a second later. If it still counted as running,
        // the next one would wait for it and miss the two seconds below.
        Recount.Everything();
        game.Seconds(1);
        game.LogOut();
        game.LogIn();
        bool isHeard = false;
        EventCenter.AddListener(EventNames.AnswerLost, _ => isHeard = true);
        Recount.AfterLostAnswer();
        game.Until("whoever keeps something hears of it", () => isHeard, seconds: 2);
    }

    /// <summary>The game asks for it by itself, and once more: by then the servers have none left.</summary>
    [Fact]
    public void AMembersPresentCountsAlsoWhenItsAnswerWasLost()
    {
        // The run starts three minutes before midnight UTC, so the new day comes while the test is
        // playing.
        using var game = GameRun.LoggedIn(now: new DateTimeOffset(2026, 3, 14, 23, 57, 0, TimeSpan.Zero), equip: static player =>
        {
            Membership.Extend(player, 5);
            // Today's has been taken.
            MembershipTermRecord term = player.Record<MembershipTermRecord>();
            (term.Today, term.Presents) = (player.World.Now / 86400, 1);
        });
        game.Seconds(60);
        game.Faults.Set((int)CMD.SvipDailySendReq, new Fault(FaultKind.LoseAnswer), times: 1);
        game.Until("a new day", static () => Clock.UtcNow.Hour == 0, seconds: 200);
        // Read just after midnight, while the answer that would bring the 25 is still lost.
        long before = Global.UserData.Energy.Value;
        game.Until("the present counts", () => Global.UserData.Energy.Value >= before + 25, seconds: 40);
    }

    [Fact]
    public void AmountsAreAskedForUntilTheServersTellThem()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(5);
        game.Faults.Set("props/getAll", new Fault(FaultKind.Refuse, 5002), times: 2);
        // The change is made on the server alone, so the client can learn of 777,000 only from the
        // third question, after two refusals.
        game.Server.Change(Global.UserData.Uid, static player => player.SetAmount(PropertyType.Money, 777_000));
        Recount.AfterLostAnswer();
        game.Until("the coins are right", static () => Global.UserData.Money.Value, 777_000, seconds: 40);
    }

    [Fact]
    public void NobodyWaitsBehindACoverForTheGamesOwnQuestions()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(5);
        game.Faults.Set("userinfo/getData", new Fault(FaultKind.Refuse, 99), times: 3);
        int free = 0, covered = 0;
        // Both calls are the game's own questions and both are refused three times. The one under
        // the loading cover must report and free the screen within two seconds, while the other
        // goes on asking until it has a real answer.
        OwnQuestions.During(() =>
        {
            GameStateUtils.ActiveLoadingUntil(UserInfoMgr.RequestUserInfoData(1, _ => covered++));
            CoroutineProxy.Start(UserInfoMgr.RequestUserInfoData(1, _ => free++));
        });
        game.Seconds(2);
        game.Check("only the cover has ended", () => (covered, free, GameRun.CanTap), (1, 0, true));
        game.Until("the other has its answer", () => free, 1, seconds: 20);
    }

    /// <summary>The game asks by itself until it knows, but not in more and more copies.</summary>
    [Fact]
    public void OneQuestionThatGetsNoAnswerMakesNoOthers()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(5);
        game.Faults.Set("usergold/get", new Fault(FaultKind.Rubbish));
        int mine = 0, lists = 0;
        // Each web call is counted by its address and then sent as usual.
        WebCall.Send = post =>
        {
            mine += post.Address.Contains("usergold/get", StringComparison.Ordinal) ? 1 : 0;
            lists += post.Address.Contains("activity/list", StringComparison.Ordinal) ? 1 : 0;
            return new WebCall(post);
        };
        Recount.AfterLostAnswer();
        game.Seconds(600);
        // In 600 seconds this means one question every 10 to 60 seconds on average: it neither
        // gives up nor piles up. The list of events is answered, so it must not be fetched again
        // with each repeat.
        Assert.InRange(mine, 10, 60);
        Assert.InRange(lists, 1, 3);
    }

    [Fact]
    public void AmountsAreAskedForDuringAutomaticSpins()
    {
        using var game = GameRun.LoggedIn(energy: 3000);
        game.Seconds(5);
        var button = EngineRun.PlaceOf(game.Get("PointerHandle"));
        // Holding the pointer for 1.5 seconds starts the automatic spins; a tap would spin once.
        game.Press(button);
        game.Seconds(1.5f);
        game.Release(button);
        Recount.AfterLostAnswer();
        game.Seconds(10);
        game.Server.Change(Global.UserData.Uid, static player => player.SetAmount(PropertyType.Diamond, 777));
        Recount.Amounts();
        game.Until("the diamonds are right", static () => Global.UserData.Diamond.Value, 777, seconds: 30);
        // The amounts must have come while the wheel was still spinning by itself, not because it
        // had stopped.
        Assert.True(WheelMgr.Instance.IsWheelModeAuto());
    }
}
