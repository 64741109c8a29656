/*
 * Plays the card album through a running client and its server, and compares what the player sees
 * with what the server has stored. A test prepares the player's server records in the callback
 * given to Start, waits with Until for a window or a text, taps, and then reads the client's
 * managers. OpenAlbum, ChooseCard, OpenToTheEnd and WithDiamondCardChosen are the stretches of
 * play that tests share, and each expects the game to stand at a certain screen when it is called.
 * Shown and Owned write the client's and the server's cards in the same form, so that whole
 * collections can be compared as text. Waiting comes before tapping throughout, because answers,
 * animations and queued prizes arrive in their own time.
 */
using System.Globalization;
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The card album in the running game: looking through it, buying boxes, and what full sets pay.</summary>
public sealed class CardAlbumTests
{
    /// <summary>
    /// Start stores this plus one, so the players of these tests stand on island 5.
    /// </summary>
    private const int FirstIsland = 4;

    /// <summary>
    /// Logs in a player with 1 energy and 5,000,000 coins, enough for the tests that buy boxes. The
    /// records are filled while the player is being prepared, so the client meets them as existing
    /// state and not as a prize. The caller owns the run and disposes of it.
    /// </summary>
    private static GameRun Start(Action<Player>? equip = null) => GameRun.LoggedIn(energy: 1, coins: 5_000_000, equip: player =>
    {
        player.Record<IslandRecord>().Id = FirstIsland + 1;
        // Nothing else wants to be explained.
        player.Record<ModulesRecord>().Open.AddRange(["bet", "pet", "family", "miner", "dungeon", "magicTree", "pic"]);
        // Runs last, so a test's own preparation finds the island and the open modules already set
        // and may overwrite them. Without a callback the player gets no cards here.
        equip?.Invoke(player);
    });

    /// <summary>
    /// Adds one copy for each number in the list, so 100, 100, 103 gives two copies of card 100 and
    /// one of 103. The numbers must be in the world's card tables: the exclamation mark merely
    /// quiets the compiler, and an unknown number would hand null to CardBoxes.Add.
    /// </summary>
    private static void Own(Player player, params int[] cards)
    {
        foreach (int card in cards)
            CardBoxes.Add(player, CardTables.Find(player.World, card)!);
    }

    /// <summary>
    /// Goes from the main screen into the album. The door can be seen before the album has its
    /// contents, so the name of a set is awaited as the sign that the list is filled. A window that
    /// covers the main screen has to be closed before this is called.
    /// </summary>
    private static void OpenAlbum(GameRun game)
    {
        game.Until("the album has its door", () => game.Sees("guard"), seconds: 20);
        game.Tap("guard");
        game.Until("the sets are there", () => game.Sees("Forest Folk"), seconds: 30);
        // Gives the list time to settle, as callers go on to tap or photograph it at once.
        game.Seconds(2);
    }

    /// <summary>
    /// Walks down three levels, from the album to a set and from there to a single card. The cards
    /// leave gaps on purpose: the first set lacks 106 and 108 and holds 103 three times, so the
    /// pictures show owned, missing and spare cards together.
    /// </summary>
    [Fact]
    public void TheAlbumShowsSetsAndTheirCards()
    {
        using var game = Start(player => Own(player, 100, 101, 102, 103, 103, 103, 104, 105, 107, 200, 203, 300, 301, 302, 303, 304, 305, 306, 307));
        OpenAlbum(game);
        game.SavePicture("cards-album");
        // Takes the first set in the list by its component, since the sets are items of one kind
        // under one parent.
        game.Tap(game.Get("UIGuardCardMainPanel/Panel/Content/List").GetAllInChildren<GuardCardGroupItem>()[0].Node.Find("Back")!);
        game.Until("the set is open", static () => UIManager.Instance.IsWinShowing(WinID.UIGuardCardGroupPanel));
        game.Seconds(2);
        game.SavePicture("cards-set");
        // Index 3 is the fourth card of the set, counted from zero.
        game.Tap(game.Get("UIGuardCardGroupPanel/Panel/Content/Cards").Children[3]);
        game.Until("the card is large", static () => UIManager.Instance.IsWinShowing(WinID.UIGuardCardCardView));
        game.Seconds(1);
        game.SavePicture("cards-card");
        game.CheckLog();
    }

    /// <summary>
    /// Covers two ways in which the album pays or fills. Cards 100 to 108 make the first set full
    /// before login, so opening the album leads to the celebration; afterwards boxes are bought
    /// from the same album window and the result is compared with the server.
    /// </summary>
    [Fact]
    public void BoughtBoxesFillTheAlbumAndAFullSetPays()
    {
        using var game = Start(player => Own(player, 100, 101, 102, 103, 104, 105, 106, 107, 108));
        OpenAlbum(game);
        game.Until("the full set is celebrated", static () => UIManager.Instance.IsWinShowing(WinID.UIGuardCardGroupRewardAnimat), seconds: 20);
        game.Seconds(1.2f);
        game.SavePicture("great-card-set");
        game.Seconds(2.3f);
        game.SavePicture("cards-complete");
        // Read before the confirming tap, so that the wait below measures what this tap brings. If
        // 1 is shown now, the wait ends when 11 is shown.
        long energy = Global.UserData.Energy.ValueOnShow;
        game.Tap("UIGuardCardGroupRewardAnimat/Panel/Confirm");
        game.Until("the energy is there", () => Global.UserData.Energy.ValueOnShow - energy, 10L);

        game.Seconds(1);
        game.Tap("Doors/Boxes");
        game.Until("the boxes are there", () => game.Sees("CardTreasureBoxStore/Panel/Content/Box/Buy"));
        game.Seconds(1);
        game.SavePicture("cards-boxes");
        game.Tap("CardTreasureBoxStore/Panel/Content/Box/Buy");
        game.Until("how many", static () => UIManager.Instance.IsWinShowing(WinID.CardTreasureBoxBuyPanel));
        game.Seconds(1);
        // Raises the number in the picker before buying, so the purchase goes through with a
        // number the player has changed.
        game.Tap("CardTreasureBoxBuyPanel/Panel/Content/NumberPicker/Plus");
        game.Seconds(.5f);
        game.SavePicture("cards-how-many");
        game.Tap("CardTreasureBoxBuyPanel/Panel/Content/Buy");
        game.Until("the box comes", static () => UIManager.Instance.IsWinShowing(WinID.UIGuardCardBoxAnimation), seconds: 20);
        game.Seconds(1.4f);
        game.SavePicture("cards-box");
        game.Until("a new card is shown", static () => UIManager.Instance.IsWinShowing(WinID.UIGuardCardGainCard), seconds: 20);
        game.Seconds(1.2f);
        game.SavePicture("cards-new");
        // The window has to be gone before the totals are compared, because stars are counted up
        // while the cards are being shown.
        OpenToTheEnd(game, nameof(UIGuardCardBoxAnimation));

        // Takes coins and stars from the server in one call, so both belong to the same moment.
        // The client's pair is then awaited as one value, and a state in which just one of the two
        // is right does not pass.
        var totals = game.Server.Change(Global.UserData.Uid, static player => (player.Amount(PropertyType.Money), player.Record<IslandRecord>().Stars));
        game.Until("coins and stars are as the server's", static () => (Global.UserData.Money.Value, Global.UserData.Star.Value), totals);
        game.Check("all cards as on the server", static () => Shown, Owned(game));
        game.CheckLog();
    }

    /// <summary>The server has counted all cards before the first one is seen.</summary>
    [Fact]
    public void NewCardsCountOneByOneAndAFriendsCardIsNotForgotten()
    {
        // Starts without cards of its own, so the stars counted below come from the bought boxes
        // and from the card given in between.
        using var game = Start();
        // Data stays null until the album has been received; the purchase goes through the same
        // manager and therefore waits for it.
        game.Until("the album is known", static () => GuardCardMgr.Instance.Data != null, seconds: 20);
        // The star total has to be noted before the purchase, as it is the number the first large
        // card must begin with.
        long me = Global.UserData.Uid, before = Global.UserData.Star.Value;
        // The purchase is a coroutine. Starting it on the proxy lets the test go on and watch the
        // windows while it runs.
        CoroutineProxy.Start(GuardCardMgr.Instance.BuyGuardBox(1, 2, null));
        game.Until("a card is large", static () => UIManager.Instance.IsWinShowing(WinID.UIGuardCardGainCard), seconds: 60);
        // Adds a friend's card on the server while the first bought card is still large. From here
        // the server's total also holds stars that the running show knows nothing of, and the last
        // check fails if they are lost.
        game.Server.Change(me, static player => CardBoxes.Add(player, CardTables.Find(player.World, 408)!, isPresent: true));
        List<long> stars = [];
        game.Until("the box has gone", () =>
        {
            // Notes a number when it differs from the one noted last; text that is not yet a
            // number is passed over. The fallback of -1 lets a first 0 be noted too. Seeing 0, 0,
            // 3, 3, 5 leaves 0, 3, 5 in the list.
            if (game.Sees("UIGuardCardGainCard/StarBar/Num") && long.TryParse(game.TextOf("UIGuardCardGainCard/StarBar/Num"), out long shown) && shown != stars.LastOrDefault(-1))
                stars.Add(shown);
            // The condition also plays the game: it taps on when the box waits for it. This comes
            // after the number has been read, so the tap cannot take away a total that was about
            // to be noted.
            if (GameStateMgr.Instance.InputEnabled && game.Sees("UIGuardCardBoxAnimation/ClickTips"))
                game.Tap("UIGuardCardBoxAnimation/CloseArea");
            return !game.Sees("UIGuardCardBoxAnimation");
        }, seconds: 160);
        // The first number shown must still be the total from before the purchase, although the
        // server has long counted all cards. Had no number been seen, the index itself would fail
        // the test.
        Assert.Equal(before, stars[0]);
        // Compares the list with its sorted copy, so the total may not drop on the way: 0, 3, 5
        // passes and 0, 5, 3 does not.
        Assert.Equal(stars.Order(), stars);
        // The server's total is taken once, when this call begins, and the client is then polled
        // until it has reached it.
        game.Until("all stars are there", static () => Global.UserData.Star.Value, game.Server.Change(me, static player => player.Record<IslandRecord>().Stars));
    }

    /// <summary>On a slow line amounts are counted anew all the time, also while cards wait behind another prize.</summary>
    [Theory]
    [InlineData(PropertyType.GuardCardBox, 1)]
    [InlineData(PropertyType.LuckyBox, 101)]
    [InlineData(PropertyType.DiamondRandomNewCard, 0)]
    public void CardsThatHadToWaitBeginWithTheStarsFromBeforeThem(PropertyType prize, int kind)
    {
        // The three prizes take different ways to the large card: a card box, a lucky box that may
        // hold cards, and a single card without a box.
        using var game = Start();
        game.Until("the album is known", static () => GuardCardMgr.Instance.Data != null, seconds: 20);
        long before = Global.UserData.Star.Value;
        // Slows the line after login, once the album is known and the old star total has been
        // read. Set any earlier, it would delay those steps as well.
        game.Faults.Set(Faults.Everything, new Fault(FaultKind.Late, 3));
        // Energy stands first in the list, so its popup comes up and keeps the card prize waiting
        // behind it. The next delivery puts a further box into the queue.
        game.Server.Change(Global.UserData.Uid, player => player.Deliver([new Reward { PropID = PropertyType.Energy, Incr = 5 }, new Reward { PropID = prize, ID = kind, Incr = 1 }]));
        game.Server.Change(Global.UserData.Uid, static player => player.Deliver([new Reward { PropID = PropertyType.GuardCardBox, ID = 1, Incr = 1 }]));
        game.Until("energy comes first", () => game.Sees("SingleRewardPopup/Panel/Confirm"), seconds: 20);
        // Asks for the album again while the popup is still open. The answer already counts the
        // waiting cards, and the twelve seconds below let it arrive, late as it is, before the
        // cards get their turn.
        GuardCardMgr.Instance.GetGuardCardInfo(null, false);
        game.Seconds(12);
        game.Tap("SingleRewardPopup/Panel/Confirm");
        game.Until("a new card is large", () =>
        {
            // A lucky box stops and waits for taps before its cards are shown large, so the
            // condition taps it onwards until the star bar can be seen.
            if (game.Sees("LuckyBoxRewardPanel/ClickTips"))
                game.Tap("LuckyBoxRewardPanel/CloseArea");
            return game.Sees("UIGuardCardGainCard/StarBar/Num");
        }, seconds: 60);
        // Compares text with text; a total of 1200 is expected as plain 1200, without separators.
        // It must be the old total, even though a newer one has reached the client meanwhile.
        Assert.Equal(before.ToString(CultureInfo.InvariantCulture), game.TextOf("UIGuardCardGainCard/StarBar/Num"));
    }

    /// <summary>A spin can end in one while its box is still being opened, or a card is on its way into the album.</summary>
    [Theory]
    [InlineData("UIGuardCardBoxAnimation/BoxSpine/Box")]
    [InlineData("UIGuardCardGainCard/StarBar/Star/Image")]
    public void AFightThatClosesABoxLeavesTheGameToThePlayer(string moment)
    {
        using var game = Start();
        game.Seconds(2);
        game.Server.Change(Global.UserData.Uid, static player => player.Deliver([new Reward { PropID = PropertyType.GuardCardBox, ID = 1, Incr = 1 }]));
        // Both halves are needed: the named picture says which moment of the show it is, and
        // locked input says that an animation is still running. Closing the windows while the game
        // is idle would prove nothing.
        game.Until("the box is busy", () => game.Sees(moment) && !GameStateMgr.Instance.InputEnabled, seconds: 60);
        // Does directly what a fight does to the open windows, so no spin has to be played until
        // one comes up.
        UIManager.Instance.CloseAllWinNotBottom();
        // Whoever locked the input may be gone with its window, so the lock has to be released all
        // the same. If it were not, this wait would run out.
        game.Until("input is back", static () => GameStateMgr.Instance.InputEnabled);
        game.CheckLog();
    }

    /// <summary>
    /// Follows a wild card all the way: put off, offered again by a reminder, refused once by the
    /// server, and then exchanged.
    /// </summary>
    [Fact]
    public void AWildCardBecomesAMissingCard()
    {
        // Leaves 108 as the one gap in the first set. ChooseCard takes a card from the list
        // without looking at its number, and the checks at the end count on that card being 108.
        using var game = Start(player => Own(player, 100, 101, 102, 103, 104, 105, 106, 107));
        game.Until("the album is known", static () => GuardCardMgr.Instance.Data != null, seconds: 20);
        game.Server.Change(Global.UserData.Uid, static player => player.Deliver([new Reward { PropID = PropertyType.GuardMagicCard, Incr = 1 }]));
        game.Until("the wild card comes", () => game.Sees("GainGuardMagicCardPanel/Content/Use"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("cards-wild");
        game.Tap("GainGuardMagicCardPanel/Content/Later");
        game.Until("it reminds", () => game.Sees("GuardMagicCardTipPanel/Panel/Content/Use"));
        game.Seconds(1);
        game.SavePicture("cards-wild-tip");
        game.Tap("GuardMagicCardTipPanel/Panel/Content/Use");
        ChooseCard(game, "cards-wild-choice");
        game.SavePicture("cards-wild-ask");
        // Makes the server refuse the first exchange. The dialog must survive this and stay open,
        // since the same button is tapped again without choosing the card anew.
        game.Server.Faults.Refuse((int)CMD.GameGuardCardMagicExchangeReq, (int)ERROR.ErrInvalidParam);
        game.Tap("GuardMagicCardUseDialog/Panel/Content/Use");
        game.Seconds(2);
        // Has to come before the second tap, or that exchange could be refused as well.
        game.Server.Faults.Clear();
        game.Tap("GuardMagicCardUseDialog/Panel/Content/Use");
        game.Until("it is done", () => game.Sees("ExchangeMagicCardSuccPanel/Confirm"));
        game.Seconds(1);
        game.SavePicture("cards-wild-done");
        game.Tap("ExchangeMagicCardSuccPanel/Confirm");
        // Exactly one copy is expected although Use was tapped twice, so the refused attempt must
        // not have been counted. The server is asked for the same number afterwards.
        game.Until("the card is in the album", static () => GuardCardMgr.Instance.GetGuardCardCardDataById(108).Num, 1L);
        game.Check("once on the server too", () => game.Server.Change(Global.UserData.Uid, static player => player.Record<CardsRecord>().NumOf(108)), 1L);
        // The wild card itself must be used up in the client's data too, or it could be offered
        // again.
        Assert.False(GuardCardMgr.Instance.Data!.MagicCardInfo.IsEffective);
    }

    /// <summary>Answers for the album can come at any moment.</summary>
    [Fact]
    public void AWildCardIsOfferedOnceAndItsCardCountedOnce()
    {
        using var game = Start(static player =>
        {
            Own(player, 100, 101);
            // The wild card is given during preparation and not delivered as a prize, so the
            // player has it from login on and finds it in the list that opens with the album.
            player.Give(PropertyType.GuardMagicCard, 1);
        });
        OpenAlbum(game);
        game.Tap("UIRewardJumpList/Panel/Content/List/Jump");
        game.Until("cards can be chosen", () => game.Sees("MagicCardExchangePanel/Panel/Content/List/Cards/Choice/Tap"));
        game.Seconds(1);
        // Raised by hand while a choice is being made. The four seconds let whatever it sets off
        // arrive under the open window.
        EventCenter.Invoke(EventNames.AnswerLost);
        game.Seconds(4);
        // The list that offered the wild card must not have opened a second time. IsWinOpened is
        // asked here and not IsWinShowing, as the other window lies over it.
        Assert.False(UIManager.Instance.IsWinOpened(WinID.UIRewardJumpList));
        ChooseCard(game, "cards-wild-again");
        game.Tap("GuardMagicCardUseDialog/Panel/Content/Use");
        game.Until("it is done", () => game.Sees("ExchangeMagicCardSuccPanel/Confirm"));
        game.Seconds(1);
        // The same disturbance again, now between the finished exchange and its confirmation. The
        // server already owns the new card, so an album that is refreshed now and then adds the
        // card on confirmation would show it twice.
        EventCenter.Invoke(EventNames.AnswerLost);
        game.Seconds(4);
        game.Tap("ExchangeMagicCardSuccPanel/Confirm");
        game.Until("the card is taken", static () => !UIManager.Instance.IsWinOpened(WinID.ExchangeMagicCardSuccPanel), seconds: 20);
        // Compares all cards with their counts, so a new card counted twice shows up as x2 against
        // x1.
        Assert.Equal(Owned(game), Shown);
    }

    /// <summary>
    /// Checks the empty result of the filter for missing cards. The player gets one copy of each
    /// card that CardTables.Reachable names, so nothing is left to be missing.
    /// </summary>
    [Fact]
    public void InAFullAlbumNoCardIsMissing()
    {
        using var game = Start(static player => CardTables.Reachable(player).ForEach(card => CardBoxes.Add(player, card)));
        game.Until("the album is known", static () => GuardCardMgr.Instance.Data != null, seconds: 20);
        // Opens the choice directly with a made-up reward item, since no wild card was delivered
        // to this player. Nothing is exchanged in this test.
        CoroutineProxy.Start(MagicCardExchangePanel.Show(new RewardItemData(PropertyNames.GuardMagicCard, 1, 1)));
        game.Until("any card can be chosen", () => game.Sees("MagicCardExchangePanel/Panel/Content/List/Cards/Choice/Tap"));
        game.Seconds(1);
        game.Tap("MagicCardExchangePanel/Panel/Content/Missing");
        game.Seconds(1);
        game.SavePicture("cards-wild-none-missing");
        // Checks both signs in one comparison: the message is there and the list has no bar left.
        Assert.Equal((true, false), (game.Sees("No card is missing!"), game.Sees("MagicCardExchangePanel/Panel/Content/List/Bar")));
    }

    /// <summary>What a wild card becomes, up to the last question.</summary>
    private static void ChooseCard(GameRun game, string picture)
    {
        // Expects that the window with the choice is open or about to open, whichever way the
        // caller got there.
        game.Until("cards can be chosen", () => game.Sees("MagicCardExchangePanel/Panel/Content/List/Cards/Choice/Tap"));
        game.Seconds(1);
        // Finds an item by its component and taps the node inside it. Callers that need a certain
        // card must prepare the player so that this one comes up.
        game.Tap(game.Get("MagicCardExchangePanel/Panel/Content/List").GetInChildren<MagicCardExchangeCardItem>()!.Node.Find("Tap")!);
        game.SavePicture(picture);
        game.Tap("MagicCardExchangePanel/Panel/Content/Confirm");
        game.Until("it asks once more", () => game.Sees("GuardMagicCardUseDialog/Panel/Content/Use"));
        // Stops with the dialog open and unanswered, so that a caller can set a fault or a refusal
        // before tapping Use.
        game.Seconds(1);
    }

    /// <summary>
    /// Brings a new player to the last question about a diamond wild card. The game is handed over
    /// running, so it is not disposed of here; the caller holds it in a using declaration.
    /// </summary>
    private static GameRun WithDiamondCardChosen()
    {
        var game = Start(static player => Events.Start(player, Seasons.Id, 500_000));
        game.Until("the season is announced", () => game.Sees("SeasonCardStartPopup/Panel/Content/Confirm"), seconds: 20);
        game.Seconds(1);
        game.Tap("SeasonCardStartPopup/Panel/Content/Confirm");
        // Delivered after the season's announcement has been confirmed, so that the two windows do
        // not compete.
        game.Server.Change(Global.UserData.Uid, static player => player.Deliver([new Reward { PropID = PropertyType.DiamondMagicCard, Incr = 1 }]));
        game.Until("the wild card comes", () => game.Sees("GainGuardMagicCardPanel/Content/Use"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("cards-diamond");
        game.Tap("GainGuardMagicCardPanel/Content/Use");
        ChooseCard(game, "cards-diamond-choice");
        return game;
    }

    /// <summary>
    /// The server carries out the exchange but its answer does not arrive. The client must find out
    /// in another way that the wild card is gone, which shows when GetEffectiveDiamondCard returns
    /// null.
    /// </summary>
    [Fact]
    public void ADiamondWildCardWhoseAnswerWasLostIsUsedUp()
    {
        using var game = WithDiamondCardChosen();
        // Set for this one command and just before the tap, so the way up to the dialog runs
        // undisturbed.
        game.Faults.Set((int)CMD.DiamondMagicCardExchangeReq, new Fault(FaultKind.LoseAnswer));
        game.Tap("GuardMagicCardUseDialog/Panel/Content/Use");
        game.Until("it is not offered any more", static () => GuardCardMgr.Instance.Data!.GetEffectiveDiamondCard() == null, seconds: 60);
    }

    [Fact]
    public void ADiamondWildCardBecomesADiamondCardOfTheSeason()
    {
        using var game = WithDiamondCardChosen();
        game.Tap("GuardMagicCardUseDialog/Panel/Content/Use");
        game.Until("it is done", () => game.Sees("ExchangeMagicCardSuccPanel/Confirm"));
        game.Seconds(1);
        game.SavePicture("cards-diamond-done");
        game.Tap("ExchangeMagicCardSuccPanel/Confirm");
        // Takes the rewards that are still on the screen before the two collections are compared.
        game.TakeRewards();
        game.Until("all cards as on the server", static () => Shown, Owned(game));
        // Which card came out is left open. The player started without cards, so one diamond card
        // with a count of 1 in any set is enough.
        Assert.Contains(GuardCardMgr.Instance.cardGroupDict.Values.SelectMany(static group => group.CardDatas), static card => card is { IsDiamondCard: true, Num: 1 });

        // Opens the detail window by hand with card 104, so that it gets its picture and its log
        // check without a treasure hunt being played.
        UIManager.Open(WinID.UIFinalCardDetail, new FinalCardShowParam(GuardCardMgr.Instance.GetGuardCardCardDataById(104), 120));
        game.Until("a treasure hunt's card is shown", () => game.Sees("UIFinalCardDetail/Content/Card"));
        game.Seconds(2);
        game.SavePicture("cards-final");
        game.CheckLog();
    }

    /// <summary>A season that begins brings newer tables.</summary>
    [Fact]
    public void ACardThatIsGivenAwayLeavesTheAlbumWhateverCameMeanwhile()
    {
        // Two copies are the least that works here: one is sent and one has to stay.
        using var game = Start(static player => Own(player, 100, 100));
        game.Until("the album is known", static () => GuardCardMgr.Instance.Data != null, seconds: 20);
        // The window receives the card's data object as it is at this moment. The two calls below
        // renew tables and album while the window keeps the object it was given.
        UIManager.Open(WinID.UIGuardCardExchangePanel, GuardCardMgr.Instance.GetGuardCardCardDataById(100));
        game.Until("friends are there", () => game.Sees("UIGuardCardExchangePanel/Panel/Content/List/Send"));
        EventCenter.Invoke(EventNames.ConfigChangeEvent);
        GuardCardMgr.Instance.GetGuardCardInfo(null, false);
        game.Seconds(3);
        game.Tap(game.Get("UIGuardCardExchangePanel/Panel/Content/List").GetInChildren<GuardCardExchangeItem>()!.Node.Find("Send")!);
        game.Until("it has gone", static () => !UIManager.Instance.IsWinShowing(WinID.UIGuardCardExchangePanel));
        // Looks the card up anew by its number. If sending had lowered the count just on the
        // object the window was opened with, the album would still say 2.
        Assert.Equal(1, GuardCardMgr.Instance.GetGuardCardCardDataById(100).Num);
    }

    /// <summary>
    /// Gives a spare card away by the player's own route, from the album through the set and the
    /// large card to the list of friends, and then looks for it in the news.
    /// </summary>
    [Fact]
    public void ASpareCardGoesToAFriendAndTheNewsTellOfIt()
    {
        using var game = Start(player => Own(player, 100, 100));
        OpenAlbum(game);
        game.Tap(game.Get("UIGuardCardMainPanel/Panel/Content/List").GetAllInChildren<GuardCardGroupItem>()[0].Node.Find("Back")!);
        game.Until("the set is open", static () => UIManager.Instance.IsWinShowing(WinID.UIGuardCardGroupPanel));
        game.Seconds(1);
        game.Tap(game.Get("UIGuardCardGroupPanel/Panel/Content/Cards").Children[0]);
        game.Until("the card is large", () => game.Sees("UIGuardCardCardView/Content/Send"));
        game.Seconds(1);
        game.Tap("UIGuardCardCardView/Content/Send");
        game.Until("friends are there", () => game.Sees("UIGuardCardExchangePanel/Panel/Content/List/Send"));
        game.Seconds(2);
        game.SavePicture("cards-give");
        game.Tap(game.Get("UIGuardCardExchangePanel/Panel/Content/List").GetInChildren<GuardCardExchangeItem>()!.Node.Find("Send")!);
        game.Until("it has gone", static () => !UIManager.Instance.IsWinShowing(WinID.UIGuardCardExchangePanel));
        game.Check("one copy stays", static () => GuardCardMgr.Instance.GetGuardCardCardDataById(100).Num, 1L);
        // The doors belong to the album window, which the open set covers; the set is closed so
        // that the news can be tapped.
        UIManager.Instance.CloseWin(WinID.UIGuardCardGroupPanel);
        game.Seconds(1);
        // Some friends thank with a card of their own.
        if (game.Sees("BottomTip/Content/Confirm"))
            game.Tap("BottomTip/Content/Confirm");
        game.Seconds(1);
        game.Tap("Doors/News");
        game.Until("the news are there", () => game.Sees("UIGuardCardMessagePanel/Panel/Content/List/Time"));
        game.Seconds(2);
        game.SavePicture("cards-news");
        game.CheckLog();
    }

    /// <summary>
    /// Swaps spare cards for a lucky box. Beyond the first copy of each card the player has 2 of
    /// 100, 4 of 103, 1 of 105 and 1 of 107, which makes 8 to give.
    /// </summary>
    [Fact]
    public void SpareCardsBuyALuckyBox()
    {
        using var game = Start(player =>
        {
            Own(player, 100, 100, 100, 103, 103, 103, 103, 103, 105, 105, 107, 107);
            Events.Start(player, "cardRecovery", 5000);
        });
        OpenAlbum(game);
        game.Tap("Doors/Spares");
        game.Until("boxes are offered", () => game.Sees("UICardRecoveryMainPanel/Panel/Content/Boxes/Box/Take"));
        game.Seconds(1);
        game.SavePicture("cards-recovery");
        game.Tap(game.Get("UICardRecoveryMainPanel/Panel/Content/Boxes").Children[0].Find("Take")!);
        game.Until("cards are chosen", () => game.Sees("UICardRecoveryExchangePanel/Panel/Content/List/Plus"));
        game.Seconds(1);
        game.SavePicture("cards-recovery-choice");
        // Disturbs the window while cards are chosen. Confirm is tapped afterwards without
        // touching the choice again, so the choice must have survived.
        EventCenter.Invoke(EventNames.AnswerLost);
        game.Seconds(4);
        game.Tap("UICardRecoveryExchangePanel/Panel/Content/Confirm");
        game.Until("the lucky box comes", static () => UIManager.Instance.IsWinShowing(WinID.LuckyBoxRewardPanel), seconds: 20);
        game.Until("it waits for a tap", () => game.Sees("LuckyBoxRewardPanel/ClickTips"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("cards-lucky");
        OpenToTheEnd(game, nameof(LuckyBoxRewardPanel));
        game.Until("the offers are back", static () => UIManager.Instance.IsWinShowing(WinID.UICardRecoveryMainPanel), seconds: 20);
        game.Seconds(2);
        // The swap takes cards away and the box may bring others, so the whole collection is
        // compared and not one count.
        game.Until("all cards as on the server", static () => Shown, Owned(game));
    }

    [Fact]
    public void AfterASwapWithoutAnswerTheOffersAreAsTheServerCounts()
    {
        using var game = Start(player =>
        {
            // Nine copies of one card, so eight of them are spare.
            Own(player, [.. Enumerable.Repeat(103, 9)]);
            Events.Start(player, CardRecovery.Id, 5000);
        });
        OpenAlbum(game);
        game.Tap("Doors/Spares");
        game.Until("boxes are offered", () => game.Sees("UICardRecoveryMainPanel/Panel/Content/Boxes/Box/Take"));
        game.Seconds(1);
        game.Tap(game.Get("UICardRecoveryMainPanel/Panel/Content/Boxes").Children[0].Find("Take")!);
        game.Until("cards are chosen", () => game.Sees("UICardRecoveryExchangePanel/Panel/Content/List/Plus"));
        game.Seconds(1);
        // Set when the cards are already chosen, so it is the swap itself that stays without an
        // answer.
        game.Faults.Set((int)CMD.CardRecoveryExchangeReq, new Fault(FaultKind.LoseAnswer), 1);
        game.Tap("UICardRecoveryExchangePanel/Panel/Content/Confirm");
        // The server has made the swap, so the offers must count it although the client was not
        // told. The window with the choice has to close as well, or the player could try to swap
        // the same cards again.
        game.Until("the offers tell of the swap", () => !game.Sees("UICardRecoveryExchangePanel") && game.Sees("Swapped 1 of 5"), seconds: 60);
    }

    /// <summary>
    /// Goes through a season in one run: its announcement, album, rankings and shop, ending with
    /// the purchase of a season box.
    /// </summary>
    [Fact]
    public void ASeasonBringsSetsBoxesAndARanking()
    {
        using var game = Start(static player =>
        {
            // The season is started before its cards are added. Card 1000103 is left out and
            // 1000102 comes twice, so the set has both a gap and a spare.
            Events.Start(player, Seasons.Id, 500_000);
            Own(player, 1000100, 1000101, 1000102, 1000102, 1000104);
        });
        game.Until("the season is announced", () => game.Sees("SeasonCardStartPopup/Panel/Content/Confirm"), seconds: 20);
        game.Seconds(2);
        game.SavePicture("cards-season-start");
        game.Tap("SeasonCardStartPopup/Panel/Content/Confirm");
        game.Seconds(1);
        game.SavePicture("cards-season-main");
        OpenAlbum(game);
        game.Seconds(2);
        // The announcement may stand over the album as well. It is confirmed if it is there, as it
        // would be in the way of the next tap.
        if (game.Sees("SeasonCardStartPopup/Panel/Content/Confirm"))
            game.Tap("SeasonCardStartPopup/Panel/Content/Confirm");
        game.Seconds(1);
        game.SavePicture("cards-season-album");
        game.Tap("Doors/Season");
        game.Until("the seasons are there", () => game.Sees("UISeasonCardPanel/Panel/Content/List/Sets"));
        game.Seconds(2);
        game.SavePicture("cards-season-all");
        game.Tap("UISeasonCardPanel/Panel/Content/List/Rank");
        game.Until("the ranking is there", () => game.Sees("SeasonCardRankPanel/Panel/Content/Self/Rank"));
        game.Seconds(1);
        game.SavePicture("cards-season-rank");
        game.Tap("SeasonCardRankPanel/Panel/CloseButton");
        game.Seconds(1);
        game.Tap(game.Get("UISeasonCardPanel/Panel/Content/List/Sets").GetAllInChildren<GuardCardGroupItem>()[0].Node.Find("Back")!);
        game.Until("the set is open", static () => UIManager.Instance.IsWinShowing(WinID.SeasonCardGroupPanel));
        game.Seconds(2);
        game.SavePicture("cards-season-set");
        game.Tap("SeasonCardGroupPanel/Panel/Content/Rank");
        // The expected day is written out, so it depends on the date at which the run's world
        // stands when the cards are added.
        game.Until("the day of the player's last card is told", () => game.TextOf("SeasonCardLeaderboard/Panel/Content/Self/Date"), "2026/03/14");
        game.Seconds(1);
        game.SavePicture("cards-season-collectors");
        game.Tap("SeasonCardLeaderboard/Panel/CloseButton");
        game.Seconds(1);
        game.Tap(game.Get("UISeasonCardPanel/Panel/Content/List/Sets/Group/Back"));
        game.Until("the set is open", static () => UIManager.Instance.IsWinShowing(WinID.SeasonCardGroupPanel));
        game.Seconds(1);
        game.Tap("SeasonCardGroupPanel/Panel/Content/Get");
        game.Until("the shop has season boxes", () => game.Sees("$7.99"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("cards-season-shop");
        // Taps the preview inside the offer and not the offer's button, so that a tip is shown
        // before anything is bought.
        game.Tap(game.Get("StorePopup/Panel/Content/List").GetInChildren<StoreSeasonCardItem>()!.Node.GetInChildren<RewardPreviewItem>()!.Node);
        game.Seconds(2);
        game.SavePicture("cards-season-tip");
        // A bare point on the screen and not a node: a tap beside the tip, made before Buy is
        // tapped.
        game.Tap(new Vec2(320, 1100));
        game.Seconds(1);
        game.Tap(game.Get("StorePopup/Panel/Content/List").GetInChildren<StoreSeasonCardItem>()!.Node.Find("Buy")!);
        game.Until("it says that it is a test", static () => UIManager.Instance.IsWinShowing(WinID.UICommonDialogSnout));
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        // A popup can already be seen while the input is still locked, so both are awaited before
        // the tap.
        game.Until("energy comes with it", () => game.Sees("SingleRewardPopup/Panel/Confirm") && GameStateMgr.Instance.InputEnabled, seconds: 20);
        game.Tap("SingleRewardPopup/Panel/Confirm");
        game.Until("the season's box comes", static () => UIManager.Instance.IsWinShowing(WinID.UISeasonCardBoxAnimation), seconds: 30);
        // Season boxes open in a window of their own, so its name is passed and not that of the
        // ordinary box.
        OpenToTheEnd(game, nameof(UISeasonCardBoxAnimation));
        game.Until("all cards as on the server", static () => Shown, Owned(game));
        game.Until("the purchase is counted", static () => SeasonCardMgr.Instance.boxItemList[0].HadBuyTimes, 1L);
        game.CheckLog();
    }

    /// <summary>Who opens the album before the main screen has told of the new season hears all of it there.</summary>
    [Fact]
    public void TheSeasonThatIsOverIsNamedAndTheNextOneToldOnce()
    {
        // Begins one season and then another, so that at login the player has a finished season
        // and a running one to be told of.
        using var game = Start(static player =>
        {
            Seasons.Begin(player, 1000);
            // The result is not used; the call is made for the record itself. It has to stand
            // between the two Begin calls, because it takes whichever season is running at that
            // moment.
            player.Record<SeasonRecord>(Seasons.Running(player)!);
            Seasons.Begin(player, 500_000);
        });
        // The door is tapped as soon as taps are possible, before the main screen makes its
        // announcement. OpenAlbum does not fit here, since it would wait for the sets while the
        // season windows come first.
        game.Until("the album has its door", () => game.Sees("guard") && GameRun.CanTap, seconds: 20);
        game.Tap("guard");
        game.Until("the last season is over", () => game.TextOf("SeasonCardEndPopup/Panel/Content/Name"), "Coral Carnival", seconds: 20);
        game.Seconds(1);
        game.SavePicture("cards-season-over");
        game.Tap("SeasonCardEndPopup/Panel/Content/Confirm");
        game.Until("the new one is announced", () => game.TextOf("SeasonCardStartPopup/Panel/Content/Name"), "Harvest Moon", seconds: 20);
        game.Seconds(1);
        game.Tap("SeasonCardStartPopup/Panel/Content/Confirm");
        game.Seconds(1);
        // Goes back to the main screen, the place where the announcement could come up a second
        // time.
        UIManager.Instance.CloseAllWinNotBottom();
        // That something stays away cannot be awaited, so it is looked for once a second, twenty
        // times. An announcement that is open at one of these moments fails the test.
        for (int i = 0; i < 20; i++)
        {
            game.Seconds(1);
            game.Check("it is not announced again", static () => UIManager.Instance.IsWinOpened(WinID.SeasonCardStartPopup), false);
        }
        game.CheckLog();
    }

    [Fact]
    public void TheEventCentreTellsOfCardEvents()
    {
        // Runs three card events side by side. Each of the eight cards is held twice, so whichever
        // gold card the event offers, one copy can be sent and one remains.
        using var game = Start(static player =>
        {
            Own(player, 107, 107, 108, 108, 207, 207, 208, 208, 307, 307, 308, 308, 407, 407, 408, 408);
            foreach (string id in (string[])["cardsBoom", CardGifts.GoldEvent, Seasons.Id])
                Events.Start(player, id, 500_000);
        });
        game.Until("the season is announced", () => game.Sees("SeasonCardStartPopup/Panel/Content/Confirm"), seconds: 20);
        game.Seconds(1);
        game.Tap("SeasonCardStartPopup/Panel/Content/Confirm");
        game.Seconds(1);
        game.SavePicture("cards-events-main");
        // Each event is reached by its id, and the centre is closed again in between, so that the
        // next jump opens it afresh.
        foreach (string id in (string[])["cardsBoom", CardGifts.GoldEvent, Seasons.Id])
        {
            CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.None, id));
            game.Seconds(3);
            game.SavePicture("cards-events-" + id);
            UIManager.Instance.CloseWin(WinID.UIActivityCenterPanel);
            game.Seconds(1);
        }

        // Gold cards go to friends only now.
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.None, CardGifts.GoldEvent));
        game.Until("gold cards are shown", () => game.Sees("UIActivityCenterPanel/Panel/Content/Overlay/GoldCard/Tap"));
        game.Seconds(1);
        game.Tap("UIActivityCenterPanel/Panel/Content/Overlay/GoldCard/Tap");
        game.Until("the card is large", () => game.Sees("UIGuardCardCardView/Content/Send"));
        game.Seconds(1);
        // The event decides which card is shown, so its number is read from the large card and
        // used in the checks below.
        long card = game.Get("UIGuardCardCardView/Content").GetInChildren<GuardCardItem>()!.Data!.Id;
        game.Tap("UIGuardCardCardView/Content/Send");
        game.Until("friends are there", () => game.Sees("UIGuardCardExchangePanel/Panel/Content/List/Send"));
        game.Seconds(1);
        game.Tap(game.Get("UIGuardCardExchangePanel/Panel/Content/List").GetInChildren<GuardCardExchangeItem>()!.Node.Find("Send")!);
        // Asks the server first and then the album, so a failure tells on which side the card was
        // not taken away.
        game.Until("one copy stays", () => game.Server.Change(Global.UserData.Uid, player => player.Record<CardsRecord>().NumOf(card)), 1L);
        game.Until("in the album too", () => GuardCardMgr.Instance.GetGuardCardCardDataById(card).Num, 1L);
        game.CheckLog();
    }

    /// <summary>
    /// Lists the client's cards as number, x and count, for example "100x2 103x1". Cards with a
    /// count of 0 are left out, so an empty album gives an empty text. It is worked out anew at
    /// each reading, which is why it can be polled.
    /// </summary>
    private static string Shown => string.Join(' ', GuardCardMgr.Instance.cardGroupDict.Values.SelectMany(static group => group.CardDatas)
        .Where(static card => card.Num > 0).Select(static card => $"{card.Id}x{card.Num}"));

    /// <summary>
    /// The server's side of Shown, in the same form. The two are compared as text, so sets and
    /// cards must come in the same order on both sides and not just have equal counts. Passed to
    /// Until it is taken once, so it should be called when the server has finished counting.
    /// </summary>
    private static string Owned(GameRun game) => game.Server.Change(Global.UserData.Uid, static player =>
        string.Join(' ', player.Record<CardsRecord>().Owned.Where(static card => card.Value.Num > 0).Select(static card => $"{card.Key}x{card.Value.Num}")));

    /// <summary>
    /// Jumps straight to the shop's box tab while a card event is running. It stops at the question
    /// of how many and buys nothing.
    /// </summary>
    [Fact]
    public void TheShopSellsBoxesWithTheEventsBonus()
    {
        using var game = Start(static player => Events.Start(player, "cardsBoom", 5000));
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Store, JumpFormType.None, new StorePopupParams(StoreTabType.Box, false, ["4", "0", "0"])));
        game.Until("the boxes are there", () => game.Sees("Legendary box"));
        game.Seconds(1);
        game.SavePicture("cards-shop");
        game.Tap("StorePopup/Panel/Content/List/Box/Buy");
        game.Until("how many", static () => UIManager.Instance.IsWinShowing(WinID.CardTreasureBoxBuyPanel));
        game.CheckLog();
    }

    /// <summary>Taps as soon as the box waits for it.</summary>
    private static void OpenToTheEnd(GameRun game, string window)
    {
        // Holds across the polls, so the picture is taken at the first stop and not at each one.
        bool isSaved = false;
        game.Until("the box has gone", () =>
        {
            // The condition does the tapping itself: once the input is free and the hint is
            // visible, it taps on. A tap while the input is locked would not count as an answer to
            // the hint.
            if (GameStateMgr.Instance.InputEnabled && game.Sees(window + "/ClickTips"))
            {
                if (!isSaved)
                    game.SavePicture("cards-out-" + window);
                isSaved = true;
                game.Tap(window + "/CloseArea");
            }
            // A window that cannot be seen counts as gone, so callers wait until it has come up
            // before they call this.
            return !game.Sees(window);
        }, seconds: 120);
    }

    /// <summary>More things than have room, and a hasty tap that does not cost the new cards their show.</summary>
    [Fact]
    public void ManyLuckyBoxesAreOpenedAtOnce()
    {
        using var game = Start();
        game.Until("the album is known", static () => GuardCardMgr.Instance.Data != null, seconds: 20);
        // Five boxes in a single reward, so they are opened together and not one after the other.
        game.Server.Change(Global.UserData.Uid, static player => player.Deliver([new Reward { PropID = PropertyType.LuckyBox, ID = 204, Incr = 5 }]));
        game.Until("things come out", () => game.Sees("LuckyBoxRewardPanel/Items/Content/Float"), seconds: 60);
        // The hasty tap, made while things are still coming out. It may shorten that, but the new
        // cards must still be shown large later on.
        game.Tap("LuckyBoxRewardPanel/CloseArea");
        game.Until("it waits for a tap", () => game.Sees("LuckyBoxRewardPanel/ClickTips"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("cards-lucky-many");
        // Counts the nodes on display once all has come to rest, so it depends on the contents of
        // these boxes and on the room the window has.
        Assert.Equal(10, game.Get("LuckyBoxRewardPanel/Items/Content").Children.Count);
        game.Tap("LuckyBoxRewardPanel/CloseArea");
        game.Until("new cards are shown large", static () => UIManager.Instance.IsWinShowing(WinID.UIGuardCardGainCard), seconds: 20);
        game.Until("wild cards come last", () =>
        {
            // Taps on while the window waits and nothing is floating. As soon as things float
            // again the tapping stops, and the line below ends the wait, so the second round is
            // not tapped away before its picture.
            if (GameStateMgr.Instance.InputEnabled && game.Sees("LuckyBoxRewardPanel/ClickTips") && !game.Sees("LuckyBoxRewardPanel/Items/Content/Float"))
                game.Tap("LuckyBoxRewardPanel/CloseArea");
            return game.Sees("LuckyBoxRewardPanel/Items/Content/Float");
        }, seconds: 120);
        game.Seconds(1.5f);
        game.SavePicture("cards-lucky-wild");
        OpenToTheEnd(game, nameof(LuckyBoxRewardPanel));
        // The wild cards get their own offer after the box window has closed.
        game.Until("and can be used", () => game.Sees("GainGuardMagicCardPanel/Content/Use"), seconds: 20);
        game.CheckLog();
    }

    /// <summary>
    /// Lets a wild card run out during play and follows the notice of it: a mark on the album's
    /// door, an entry in the news, and the mark gone once that has been read.
    /// </summary>
    [Fact]
    public void AWildCardThatRanOutIsToldOnce()
    {
        using var game = Start(static player =>
        {
            Own(player, 100, 101, 102, 103, 104, 105);
            player.Give(PropertyType.PurpleMagicCard, 1);
            // Set after Give, so that this end is the one that stands. It lies shortly after the
            // start, and the wait below allows for the login on top of it.
            player.Record<WildCardsRecord>().Until = player.World.Now + 30;
        });
        game.Until("it has run out", static () => GuardCardMgr.Instance.hasNewMsg, seconds: 90);
        game.Check("the album's door is marked", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.Guard)!.IsNotice, true);
        List<long> wishes = [];
        // The answer comes through the callback, so the list is empty at first and is polled. With
        // 100 to 105 owned, the first set lacks 106, 107 and 108; the gold ones drop out and "106"
        // is left.
        CoroutineProxy.Start(GuardCardMgr.Instance.GetAllUnCompleteGroup(sets => wishes = [.. sets[0].CardDatas.Select(static card => card.Id)]));
        // Two more are missing, but gold.
        game.Until("one card can be asked for", () => string.Join(' ', wishes), "106");

        OpenAlbum(game);
        game.Tap("Doors/News");
        game.Until("the news tell of it", () => game.Sees("UIGuardCardMessagePanel/Panel/Content/List/Icon"));
        game.Seconds(1);
        game.SavePicture("cards-news-wild");
        // Closes the news and the album, so that the door's mark is looked at after both have been
        // left.
        UIManager.Instance.CloseWin(WinID.UIGuardCardMessagePanel);
        UIManager.Instance.CloseWin(WinID.UIGuardCardMainPanel);
        game.Seconds(1);
        game.Check("and the mark has gone", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.Guard)!.IsNotice, false);
        game.CheckLog();
    }

    /// <summary>Wherever the player taps: on the cards, on their empty list, or on the large card itself.</summary>
    [Theory]
    [InlineData(PropertyType.GuardCardBox, "UIGuardCardBoxAnimation", "Cards")]
    [InlineData(PropertyType.DiamondRandomNewCard, "UIGuardCardGainCard", "Container/Size/Card")]
    public void ATapOnTheCardsGoesOn(PropertyType prize, string window, string place)
    {
        using var game = Start();
        game.Seconds(2);
        // A box needs its kind, here 1, while the single card is delivered with 0.
        game.Server.Change(Global.UserData.Uid, player => player.Deliver([new Reward { PropID = prize, ID = prize == PropertyType.GuardCardBox ? 1 : 0, Incr = 1 }]));
        game.Until("it waits for a tap", () => game.Sees(window + "/ClickTips"), seconds: 90);
        game.Seconds(1);
        // Taps a place on the screen and not the node, so the touch goes to whatever lies on top
        // there, as it does with a finger.
        game.Tap(EngineRun.PlaceOf(game.Get(window + "/" + place)));
        game.Until("it goes on", () => !game.Sees(window), seconds: 20);
    }

    /// <summary>
    /// Asks for the ranking of a set from a season that has passed. The player must get a message
    /// that says so.
    /// </summary>
    [Fact]
    public void ASeasonThatIsOverHasNoRanking()
    {
        using var game = Start(static player =>
        {
            // The event is started with 2 and the record below is set to 2 as well, while the
            // cards belong to set 10001, the number their own numbers begin with.
            Events.Start(player, Seasons.Id, 500_000, 2);
            player.Record<SeasonsRecord>().Highest = 2;
            Own(player, 1000100, 1000101, 1000102, 1000103);
        });
        // The window is opened by hand below, so the season and the album must both have arrived;
        // the set is taken straight from the dictionary.
        game.Until("the season is known", static () => SeasonCardMgr.Instance.seasonInfo != null && GuardCardMgr.Instance.Data != null, seconds: 30);
        game.Seconds(3);
        // The announcement of the running season may or may not have come up by now; if it has, it
        // is confirmed so that it does not cover the set.
        if (game.Sees("SeasonCardStartPopup/Panel/Content/Confirm"))
            game.Tap("SeasonCardStartPopup/Panel/Content/Confirm");
        game.Seconds(1);
        UIManager.Open(WinID.SeasonCardGroupPanel, GuardCardMgr.Instance.cardGroupDict[10001]);
        game.Until("the set is open", () => game.Sees("SeasonCardGroupPanel/Panel/Content/Rank"));
        game.Seconds(1);
        game.Tap("SeasonCardGroupPanel/Panel/Content/Rank");
        // A short wait, as the message should follow the tap directly.
        game.Until("the player reads why", () => game.Sees("That season is over"), seconds: 5);
    }
}
