/*
 * Plays trades of fruits and puzzle pieces in the running client against the test server, mostly
 * by tapping the windows themselves. AtTheBoard logs a player in with three fruits of kind 1 and
 * two of kind 2 and opens the order board; OpenFriends goes on to the friend list, from where a
 * test gives or swaps. CheckCounts then holds the client's counts against the server's, so it
 * belongs after a wait that lets both sides settle. Client state is read through singletons, which
 * is why a run is started before anything is asked of them.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>From the order board fruits go to friends, and are swapped with them.</summary>
public sealed class FruitTradeTests
{
    private const int Day = 86400;
    private const string Send = "tradeSystem/send", Exchange = "tradeSystem/exchange";

    private static IndentMissionMgr Board => IndentMissionMgr.Instance;

    /// <summary>
    /// The caller owns the run and disposes it. The event has to be started in equip, on the
    /// server's player, before the client can open its window. A showing window is not enough to go
    /// on: the counts are only usable once IsDataBack is set as well.
    /// </summary>
    private static GameRun AtTheBoard()
    {
        var game = GameRun.LoggedIn(equip: static player =>
        {
            Events.Start(player, OrderBoard.Id, Day);
            player.SetAmount(PropertyType.Fruit1, 3);
            player.SetAmount(PropertyType.Fruit2, 2);
            GameRun.BringFriendsBack(player);
        });
        game.Seconds(2);
        game.OpenEvent(OrderBoard.Id);
        game.Until("the orders are there", static () => Board.IsDataBack && UIManager.Instance.IsWinShowing(WinID.UIIndentMission));
        game.Seconds(1);
        return game;
    }

    /// <summary>
    /// Asks the server's own record, not the client's copy; the change only reads and returns the
    /// amount.
    /// </summary>
    private static long There(GameRun game, PropertyType fruit) => game.Server.Change(Global.UserData.Uid, player => player.Amount(fruit));

    private static void CheckCounts(GameRun game)
    {
        // Kinds count from 1 and the fruits follow each other in the enum, so kind 3 is Fruit1 + 3
        // - 1, which is Fruit3.
        for (int kind = 1; kind <= 4; kind++)
            Assert.Equal(There(game, PropertyType.Fruit1 + kind - 1), Board.GetPropNum(kind));
    }

    /// <summary>A guest hears of accounts at the first press.</summary>
    private static void OpenFriends(GameRun game)
    {
        game.Tap("UIIndentMission/Panel/Content/Send");
        game.Seconds(1);
        // The guide came up in place of the list, so the press has to be repeated once it is
        // closed.
        if (UIManager.Instance.IsWinShowing(WinID.UIGuideFbLogin))
        {
            UIManager.Instance.CloseWin(WinID.UIGuideFbLogin);
            game.Seconds(1);
            game.Tap("UIIndentMission/Panel/Content/Send");
        }
        game.Until("friends are listed", () => game.Find("UITradeFriendList/Trade") != null, seconds: 20);
        game.Seconds(1);
    }

    [Fact]
    public void AGiftThatIsRefusedStaysAndTheNextIsThankedFor()
    {
        using var game = AtTheBoard();
        game.SavePicture("fruit-board");
        OpenFriends(game);
        game.OpenGift();
        game.Choose("Mine", 1, "fruit-choices");
        // A refusal must leave the window open and all three fruits in place, so that the same
        // button can simply be pressed again.
        game.Faults.Refuse(Send, 4001);
        game.Tap("UIDonatePanle/Send");
        game.Seconds(2);
        Assert.True(UIManager.Instance.IsWinShowing(WinID.UIDonatePanel));
        Assert.Equal(3, Board.GetPropNum(1));
        game.Faults.Clear();
        // Which kind the friend returns is not known here, so the sum of all four is watched: 5
        // before, 4 once the gift has left, 5 again when one comes back.
        int before = Enumerable.Range(1, 4).Sum(Board.GetPropNum);
        game.Tap("UIDonatePanle/Send");
        game.Until("the fruit is gone", static () => Board.GetPropNum(1), 2);
        game.Until("the friend gives one back", () => Enumerable.Range(1, 4).Sum(Board.GetPropNum), before, seconds: 30);
        game.Seconds(1);
        game.SavePicture("fruit-news");
        Assert.True(game.Sees("UIIndentMission/Panel/Content/Messages/RedMark"));
        CheckCounts(game);

        // What came from a friend cannot be passed on.
        int gift = Enumerable.Range(1, 4).First(static kind => Board.tradeData!.GetFriendSendCount(kind) == 1);
        Assert.Equal(Board.GetPropNum(gift) - 1, TradeSystemMgr.GetPropNum(TradeSource.IndentMission, gift));
        game.Tap("UIIndentMission/Panel/Content/Messages");
        // While the window is missing the count is null, which is not 2, so the wait goes on.
        game.Until("both gifts are listed", static () => UIManager.Instance.GetWinInstance(WinID.UITradeMsg)?.Node.GetAllInChildren<TradeMsgItem>().Count, 2);
        game.Seconds(1);
        game.SavePicture("fruit-messages");
        Assert.True(game.Sees("Strawberry"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ASwapIsKeptAsideUntilItsAnswer(bool isTakenBack)
    {
        using var game = AtTheBoard();
        OpenFriends(game);
        game.OpenSwap();
        game.Choose("Mine", 1);
        game.Choose("Theirs", 4);
        game.SavePicture("fruit-swap");
        game.Tap("UITradePanel/LargeButton");
        // The offered fruit leaves at once, 3 to 2, on both sides, while nothing of kind 4 arrives
        // before the friend agrees.
        game.Until("the fruit is kept aside", static () => Board.GetPropNum(1), 2);
        CheckCounts(game);
        // Taps would be lost while input is disabled or the swap window still lies on top.
        game.Until("the windows are gone", static () => GameStateMgr.Instance.InputEnabled && !UIManager.Instance.IsWinShowing(WinID.UITradePanel));
        game.Seconds(.5f);
        // Taking the offer back restores the third fruit. Left alone, the friend agrees in time
        // and kind 4 goes from 0 to 1.
        if (isTakenBack)
        {
            game.Tap("UIIndentMission/Panel/Content/Messages");
            game.OpenOffer("Left");
            game.Tap("UITradePanel/Buttons/Left");
            game.Until("it is taken back", static () => Board.GetPropNum(1), 3);
        }
        else
            game.Until("the friend has agreed", static () => Board.GetPropNum(4), 1, seconds: 40);
        game.Seconds(1);
        CheckCounts(game);
        game.CheckLog();
    }

    /// <summary>The server has done it, the player hears of a bad network: the next look at the board shows how things stand.</summary>
    [Fact]
    public void ALostAnswerCostsOneFruitOnly()
    {
        using var game = AtTheBoard();
        // Only one exchange loses its answer, so whatever the client sends after it is answered
        // normally.
        game.Faults.Set(Exchange, new Fault(FaultKind.LoseAnswer), times: 1);
        TradeSystemMgr.Instance.ShowTradeFriendList(new TradeFriendListParams(TradeSource.IndentMission, null, 0, 2));
        game.Seconds(1);
        TradeSystemMgr.Instance.RequestTrade(GameFriendMgr.Instance.GetFriendDataList()[0].Uid, 1, 4, "fruit");
        // The server is asked, since the client may not know of the swap yet.
        game.Until("the friend has agreed", () => There(game, PropertyType.Fruit4), 1L, seconds: 60);
        game.Until("the game can be used", static () => GameStateMgr.Instance.InputEnabled, seconds: 30);
        game.Seconds(2);
        // One fruit was paid, 3 - 1 = 2. An exchange carried out a second time would leave 1.
        Assert.Equal(2, There(game, PropertyType.Fruit1));
        CheckCounts(game);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFriendsOfferIsAnswered(bool agrees)
    {
        using var game = AtTheBoard();
        game.Server.Change(Global.UserData.Uid, PieceTrades.Visit);
        game.Until("there is news", () => game.Sees("UIIndentMission/Panel/Content/Messages/RedMark"));
        game.Tap("UIIndentMission/Panel/Content/Messages");
        game.OpenOffer("Right");
        game.SavePicture("fruit-offer");
        game.Tap("UITradePanel/Buttons/" + (agrees ? "Right" : "Left"));
        game.Until("it is answered", static () => !UIManager.Instance.IsWinShowing(WinID.UITradePanel));
        game.Seconds(1);
        // The friend offers one of kind 3 for one of kind 1: agreeing turns (3, 0) into (2, 1),
        // refusing changes nothing.
        Assert.Equal(agrees ? (2, 1) : (3, 0), (Board.GetPropNum(1), Board.GetPropNum(3)));
        CheckCounts(game);
        game.SavePicture(agrees ? "fruit-agreed" : "fruit-refused");
        game.CheckLog();
    }

    /// <summary>A guest could lose the piece, so the player is asked first.</summary>
    [Fact]
    public void GuestsGetPuzzlePiecesOnlyAfterAQuestion()
    {
        using var game = GameRun.LoggedIn(equip: static player => Events.Start(player, Puzzle.Id, Day));
        // With an empty list the loop below would check nobody and change nobody.
        game.Until("friends are known", static () => GameFriendMgr.Instance.GetFriendDataList().Count > 0);
        foreach (var friend in GameFriendMgr.Instance.GetFriendDataList())
        {
            Assert.Equal(ThirdPlatformType.Facebook, friend.PlatformType);
            // Changed in the client's own objects only; the test relies on the friend list opened
            // next reading the same ones.
            friend.PlatformType = ThirdPlatformType.Guest;
        }
        TradeSystemMgr.Instance.ShowTradeFriendList(new TradeFriendListParams(TradeSource.Puzzle, null, 0, 2));
        game.Until("friends are listed", () => game.Find("UITradeFriendList/Trade") != null, seconds: 20);
        game.Seconds(1);
        game.Tap("UITradeFriendList/Trade");
        game.Seconds(1);
        // For a guest the swap button opens nothing, while sending leads to the question first and
        // to the gift window only after Confirm.
        Assert.False(UIManager.Instance.IsWinShowing(WinID.UITradePanel));
        game.Tap("UITradeFriendList/Send");
        game.Until("the player is asked", static () => UIManager.Instance.IsWinShowing(WinID.UICommonDialogSnout));
        game.Seconds(1);
        game.SavePicture("trade-guest");
        Assert.False(UIManager.Instance.IsWinShowing(WinID.UIDonatePanel));
        game.Tap("Confirm");
        game.Until("the gift can be chosen", static () => UIManager.Instance.IsWinShowing(WinID.UIDonatePanel));
    }
}
