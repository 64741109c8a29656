/*
 * Plays the card game from collecting tickets on the wheel to taking the prizes, with lost
 * answers, refusals and an event that ends too early. During writes the wanted state into the
 * server's record before the login, and most tests then enter through OpenFromEntrance and
 * UntilBoard. Card, Cards, HasMetJoker and CanTurn read the open board, while Data holds what the
 * client believes about level, status and tickets. Changes made on the server later reach Data
 * only through a request or the next answer.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Tickets, cards and the joker.</summary>
public sealed class CardFlipTests
{
    /// <summary>
    /// The full number of tickets, the same 100 that the progress text shows behind the slash.
    /// </summary>
    private const int AllTickets = 100;

    private static BetCardData Data => BetCardMgr.Instance.Data;

    /// <summary>
    /// The record takes over the run of the event just started, and only then do set and equip
    /// write to it, so a test may override whatever was prepared here.
    /// </summary>
    private static GameRun During(Action<CardFlipRecord> set, int bet = 1, Action<Player>? equip = null) => GameRun.LoggedIn(energy: 200, bet: bet, equip: player =>
    {
        player.Record<IslandRecord>().Id = 3;
        player.SetAmount(PropertyType.Diamond, 500);
        Events.Start(player, CardFlip.Id, 86400);
        var record = player.Record<CardFlipRecord>();
        record.Run = Events.Running(player, CardFlip.Id)!.Run;
        set(record);
        equip?.Invoke(player);
    });

    private static void Ready(CardFlipRecord game) => (game.Tickets, game.Status) = (AllTickets, CardFlipStatus.Ready);

    private static void Change(GameRun game, Action<CardFlipRecord> change) =>
        game.Server.Change(Global.UserData.Uid, player => change(player.Record<CardFlipRecord>()));

    /// <summary>
    /// Input alone does not tell whether the wheel can be spun: its button must be enabled and the
    /// last spin must be over.
    /// </summary>
    private static bool IsReady => GameRun.CanTap && GameStateMgr.Instance.WheelButonEnabled && !WheelMgr.Instance.IsInSpin;

    private static void OpenFromEntrance(GameRun game)
    {
        // A maximum level above zero is the sign that the client has received the game's data.
        game.Until("the game is known", static () => Data.MaxLevel > 0);
        game.Seconds(1);
        game.SavePicture("flip-entrance");
        game.Tap("guess/Panel/Button");
    }

    private static void UntilBoard(GameRun game)
    {
        game.Until("the board is there", () => game.Sees("UIBetCardGamePanel") && GameStateMgr.Instance.InputEnabled, seconds: 20);
        game.Seconds(1.5f);
    }

    /// <summary>
    /// Works only while the board is open: otherwise Cards is empty and the index throws.
    /// </summary>
    private static Node Card(int at) => Cards[at].Node.FindDeep("Back")!;

    [Fact]
    public void TheLastTicketsInviteToTheBoard()
    {
        // The next spin is fixed to an energy slot, and at bet 3 it brings three tickets: 92
        // becomes 95, which is still short of 100.
        using var game = During(static record => record.Tickets = 92, bet: 3, equip: static player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Energy));
        OpenFromEntrance(game);
        game.Until("tickets are missing", () => game.Sees("UIBetCardDetailPanel"));
        game.Seconds(1);
        game.SavePicture("flip-tickets");
        game.Tap("Panel/Go");
        game.Until("the button can be pressed", static () => IsReady, seconds: 30);
        game.Tap("PointerHandle");
        game.Until("the tickets are counted", static () => Data.CurTicketNum, 95, seconds: 30);
        game.Seconds(1);
        game.SavePicture("flip-ticket-flight");
        game.Until("the button can be pressed again", static () => IsReady, seconds: 60);

        // From 98 three more tickets reach 100. The client still believes in 95, so it must ask
        // for the new number before the spin.
        Change(game, static record => record.Tickets = 98);
        bool isAnswered = false;
        CoroutineProxy.Start(BetCardMgr.Instance.RequestInfo(_ => isAnswered = true, false));
        game.Until("the server has answered", () => isAnswered);
        // The second spin gets its slot set anew, so that it brings tickets as well.
        game.Server.Change(Global.UserData.Uid, static player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Energy));
        game.Tap("PointerHandle");
        game.Until("the player is invited", () => game.Sees("UIBetCardReadyGoPanel"), seconds: 40);
        game.Seconds(1);
        game.SavePicture("flip-ready");
        game.Tap("Go");
        UntilBoard(game);
        game.SavePicture("flip-board");
        game.CheckLog();
    }

    /// <summary>The server tells the tickets of a spin before they fly.</summary>
    [Fact]
    public void NoTicketIsCountedTwice()
    {
        // Three tickets and a spin worth three make six. Counting the server's answer on top of
        // the client's own count would make nine.
        using var game = During(static record => record.Tickets = 3, bet: 3, equip: static player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Energy));
        game.Until("the button can be pressed", static () => IsReady && Data.MaxLevel > 0, seconds: 30);
        game.Tap("PointerHandle");
        game.Until("the tickets are counted", static () => Data.CurTicketNum, 6, seconds: 30);
        bool isTold = false;
        CoroutineProxy.Start(BetCardMgr.Instance.RequestInfo(_ => isTold = true, false));
        game.Until("the server has told them", () => isTold);
        game.Until("the button can be pressed again", () =>
        {
            // The check sits inside the condition, so it is repeated on each poll until the wheel
            // is ready and also catches a wrong number that shows only for a while.
            Assert.Equal("6/100", game.TextOf("guess/Panel/Progress"));
            return IsReady;
        }, seconds: 60);
    }

    [Fact]
    public void AGameGoesThroughAllLevelsToItsPrizes()
    {
        using var game = During(Ready);
        OpenFromEntrance(game);
        game.Until("the player is invited", () => game.Sees("UIBetCardReadyGoPanel"));
        game.Seconds(1);
        game.Tap("Go");
        UntilBoard(game);
        // Forty turns are the limit, so a game that does not move on ends at the status check
        // below instead of looping for ever.
        for (int turns = 0; Data.CurStatus != BetCardStatus.RemainReward && turns < 40; turns++)
        {
            // Kept from before the tap, because a won card is recognised by a level higher than
            // this one.
            int level = Data.CurLevel;
            // A joker that has been met may still lie open after the revival, so the first card
            // that is not a joker is taken.
            game.Tap(Card(Cards.FindIndex(static card => !card.IsJoker)));
            // A tap can end in three ways: the next level, the joker or the last prize. Waiting
            // for the level alone would hang on the other two.
            game.Until("the card is turned", () => Data.CurLevel > level || HasMetJoker || Data.CurStatus == BetCardStatus.RemainReward);
            if (level == 1)
            {
                game.Seconds(1.3f);
                game.SavePicture("flip-won");
                game.Seconds(1);
                game.SavePicture("flip-others");
                game.Seconds(1.6f);
                game.SavePicture("flip-next");
            }
            if (HasMetJoker)
            {
                game.Seconds(1.5f);
                game.SavePicture("flip-joker");
                // The condition itself taps and waits a second, so the attempt to revive is
                // repeated until the joker's window has gone.
                game.Until("the game goes on", () => TryRevive(game), seconds: 60);
            }
            game.Until("the next card can be turned", () => Data.CurStatus == BetCardStatus.RemainReward || CanTurn(), seconds: 20);
        }
        Assert.Equal(BetCardStatus.RemainReward, Data.CurStatus);
        game.Seconds(4);
        game.SavePicture("flip-finished");
        game.TakeRewards();
        game.Until("the board has gone", () => !game.Sees("UIBetCardGamePanel"));
        // Status and tickets are compared together: a finished game must fall back to collecting,
        // with none of the old tickets left.
        game.Until("tickets are collected again", static () => (Data.CurStatus, Data.CurTicketNum), (BetCardStatus.InCollectingTicket, 0));
        game.CheckLog();
    }

    /// <summary>
    /// Searched anew on each use, and empty while the board is not open, so callers can ask at any
    /// time.
    /// </summary>
    private static List<UIBetCardCard> Cards => UIManager.Instance.GetWinInstance(WinID.UIBetCardGamePanel)?.Node.GetAllInChildren<UIBetCardCard>() ?? [];

    private static bool HasMetJoker => UIManager.Instance.IsWinOpened(WinID.UIBetCardJokerPopup);

    /// <summary>
    /// The count has to be checked as well, because TrueForAll is true for an empty list and a
    /// missing board would pass as ready.
    /// </summary>
    private static bool CanTurn() => !HasMetJoker && GameStateMgr.Instance.InputEnabled && Cards is { Count: > 0 } cards
        && cards.TrueForAll(static card => card.Node.FindDeep("Back")!.Get<Button>()!.Interactable);

    /// <summary>With a film as long as there are any, then with diamonds.</summary>
    private static bool TryRevive(GameRun game)
    {
        // Taps only when the button shows its text and can be pressed; otherwise the call just
        // lets a second pass and reports whether the joker has gone.
        if (HasMetJoker && GameStateMgr.Instance.InputEnabled && game.Sees("Revive/Row/Text") && game.Get<Button>("Panel/Content/Revive").Interactable)
            game.Tap("Panel/Content/Revive");
        game.Seconds(1);
        return !HasMetJoker;
    }

    [Fact]
    public void AFilmWhoseAnswerIsLostPaysTheJoker()
    {
        using var game = During(static record =>
        {
            Ready(record);
            (record.Level, record.Status, record.LastCard) = (3, CardFlipStatus.Joker, 2);
            record.Won.Add(new FlipPrize(PropertyType.Energy, 23));
        });
        OpenFromEntrance(game);
        game.Until("the joker waits", () => game.Sees("UIBetCardJokerPopup"), seconds: 20);
        game.Seconds(2);
        // The server handles the request but its answer is lost once. The test taps only once, so
        // the game has to find its own way on.
        game.Faults.Set((int)CMD.GameAdRewardReq, new Fault(FaultKind.LoseAnswer), times: 1);
        game.Tap("Panel/Content/Revive");
        game.Until("the game goes on", () => !HasMetJoker, seconds: 60);
    }

    [Fact]
    public void AnInterruptedGameIsStillThereAndCanBeLeft()
    {
        using var game = During(static record =>
        {
            Ready(record);
            (record.Level, record.Status, record.LastCard) = (3, CardFlipStatus.Joker, 2);
            record.Won.AddRange([new FlipPrize(PropertyType.Energy, 23), new FlipPrize(PropertyType.Money, 250_000)]);
        });
        // Taken before the prizes are paid: leaving the game must add exactly the 23 energy that
        // the record holds.
        long energy = Global.UserData.Energy.Value;
        OpenFromEntrance(game);
        game.Until("the joker waits", () => game.Sees("UIBetCardJokerPopup"), seconds: 20);
        game.Seconds(2);
        game.SavePicture("flip-joker-waits");
        game.Tap("Cancel");
        game.Until("the player is asked", () => game.Sees("UICommonDialog"));
        game.Seconds(1);
        game.SavePicture("flip-leave");
        game.Tap("UICommonDialog/Panel/Content/Confirm");
        game.TakeRewards();
        game.Until("the board has gone", () => !game.Sees("UIBetCardGamePanel"));
        Assert.Equal(energy + 23, Global.UserData.Energy.Value);
        game.CheckLog();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ACardThatCannotBeTurnedStaysDown(bool isRefused)
    {
        using var game = During(static record =>
        {
            Ready(record);
            record.Level = 4;
            record.Won.Add(new FlipPrize(PropertyType.Diamond, 15));
        });
        OpenFromEntrance(game);
        UntilBoard(game);
        game.SavePicture("flip-lucky");
        // A refusal is an answer, while an ignored request gets none. Both last until Clear, so
        // repeated attempts by the client fail too.
        if (isRefused)
            game.Faults.Refuse(URLs.GuessOpenCard, 1);
        else
            game.Faults.Ignore(URLs.GuessOpenCard);
        game.Tap(Card(1));
        game.Seconds(1);
        game.Until("it can be tried again", CanTurn, seconds: 60);
        // The failed turn must leave level 4 as it was, and the same card then leads to level 5.
        Assert.Equal(4, Data.CurLevel);
        game.Faults.Clear();
        game.Tap(Card(1));
        game.Until("now it is turned", static () => Data.CurLevel, 5);
    }

    [Fact]
    public void TheJokerOfTheLastLevelDoesNotStayBehindALostAnswer()
    {
        using var game = During(static record =>
        {
            Ready(record);
            (record.Status, record.Level, record.LastCard) = (CardFlipStatus.Revived, 3, 2);
        });
        OpenFromEntrance(game);
        UntilBoard(game);
        // The record's last card has index 2, so after a revival at level 3 the board must show
        // the joker there.
        Assert.True(Cards[2].IsJoker);
        // Two answers are lost in a row after a single tap, so the client must reach level 4 by
        // repeating the request.
        game.Faults.Set(URLs.GuessOpenCard, new Fault(FaultKind.LoseAnswer), times: 2);
        game.Tap(Card(0));
        game.Until("the next level is there", static () => Data.CurLevel == 4 && CanTurn(), seconds: 60);
        // Reaching the level is not enough: the old joker must have been turned back along with
        // the other cards.
        game.Until("all cards lie face down", static () => Cards.TrueForAll(static card => !card.IsJoker && !card.isFliped()));
    }

    /// <summary>The clock ends the event, not what was won.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PrizesOutliveTheEvent(bool isOnTheBoard)
    {
        using var game = During(static record =>
        {
            Ready(record);
            record.Level = 6;
            record.Won.AddRange([new FlipPrize(PropertyType.Energy, 50), new FlipPrize(PropertyType.GuardCardBox, 1, 2)]);
        });
        if (!isOnTheBoard)
        {
            // Starting the event again and counting one ticket must move the unclaimed prizes into
            // exactly one letter. This case needs no board and ends here.
            game.Server.Change(Global.UserData.Uid, static player =>
            {
                Events.Start(player, CardFlip.Id, 86400);
                CardFlip.Count(player, WheelResultType.Energy, 1);
                var letter = Assert.Single(player.Record<MailsRecord>().Mails, static mail => mail.Text == "Mail.CardFlip");
                // The last number is the prize's ID, which is 0 for the energy because its prize
                // was made without one.
                Assert.Equal([(PropertyType.Energy, 50, 0), (PropertyType.GuardCardBox, 1, 2)], letter.Contents.Select(static gift => (gift.PropID, gift.Incr, gift.ID)));
            });
            return;
        }
        long energy = Global.UserData.Energy.Value;
        OpenFromEntrance(game);
        UntilBoard(game);
        // The event ends while the board is open. The tap that follows must still lead to the
        // prizes, among them the 50 energy.
        game.Server.Change(Global.UserData.Uid, static player => Events.Running(player, CardFlip.Id)!.Until = player.World.Now);
        game.Tap(Card(0));
        game.TakeRewards();
        game.Until("the board has gone", () => !game.Sees("UIBetCardGamePanel"), seconds: 60);
        Assert.Equal(energy + 50, Global.UserData.Energy.Value);
    }
}
