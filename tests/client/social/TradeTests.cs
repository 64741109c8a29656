/*
 * Sends pieces of the mine to friends, swaps them and takes offers back, through the windows that
 * TradeSteps knows how to work. AtTheSwaps prepares a player with known pieces and leaves the list
 * of friends open, which is where OpenGift and OpenSwap begin. The tests then follow the client's
 * counts through Pieces, as a count that changes shows that the server has answered. The last test
 * prepares its own player, since the offer has to be waiting beforehand.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Pieces go to friends and come back, and offers are answered on both sides.</summary>
public sealed class TradeTests
{
    private static CoinMinerMgr Miner => CoinMinerMgr.Instance;
    /// <summary>
    /// The client's count, with kinds numbered from 1: Pieces(1) asks for "minePiece1", which the
    /// server keeps as MiningBaby1.
    /// </summary>
    private static int Pieces(int kind) => Miner.GetPropNumById("minePiece" + kind);

    /// <summary>
    /// Whoever calls this owns the run and has to dispose it. The player begins with five pieces of
    /// kind 1 and one of kind 2, and the numbers in the tests rest on that.
    /// </summary>
    private static GameRun AtTheSwaps()
    {
        var game = GameRun.LoggedIn(equip: static player =>
        {
            Events.Start(player, Snoutkin.Server.CoinMiner.Id, 86400);
            player.SetAmount(PropertyType.MiningBaby1, 5);
            player.SetAmount(PropertyType.MiningBaby2, 1);
            GameRun.BringFriendsBack(player);
        });
        game.Until("the mine is known", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner) != null, seconds: 30);
        CoroutineProxy.Start(Miner.RequestCoinMinerInfo(null));
        // Five is what the server was given above, so reaching it proves that the answer has come.
        // The list of friends is opened after that, with pieces to choose from.
        game.Until("the finds are known", static () => Pieces(1) == 5, seconds: 20);
        TradeSystemMgr.Instance.ShowTradeFriendList(new TradeFriendListParams(TradeSource.CoinMiner, null, 0, 2));
        game.Until("friends are listed", () => game.Find("Trade") != null, seconds: 20);
        game.Seconds(1);
        return game;
    }

    [Fact]
    public void AGiftIsThankedFor()
    {
        using var game = AtTheSwaps();
        game.SavePicture("trade-friends");
        game.OpenGift();
        game.Choose("Mine", 1, "trade-choices");
        game.SavePicture("trade-gift");
        game.Tap("UIDonatePanle/Send");
        game.Until("the gift is gone", static () => Pieces(1) == 4, seconds: 20);
        // The friend may give back another kind, so all six are added up. After the gift that is 4
        // + 1 = 5, and the wait is for 6. Kind 1 must still be 4 then, so the present was of a
        // different kind.
        int before = Enumerable.Range(1, 6).Sum(Pieces);
        game.Until("the friend gives something back", () => Enumerable.Range(1, 6).Sum(Pieces) == before + 1, seconds: 30);
        Assert.Equal(4, Pieces(1));

        // After the second gift the friend would like to swap.
        TradeSystemMgr.Instance.SendFriendProp(GameFriendMgr.Instance.GetFriendDataList()[0].Uid, "minePiece", 1);
        game.Until("the second gift is gone", static () => Pieces(1) == 3, seconds: 20);
        game.Seconds(12);
        TradeSystemMgr.OpenMsgListPanel(TradeSource.CoinMiner);
        game.OpenOffer("Right", "trade-gifts");
        game.SavePicture("trade-asked");
        int all = Enumerable.Range(1, 6).Sum(Pieces);
        game.Tap("UITradePanel/Buttons/Right");
        game.Until("they have swapped", static () => Pieces(1) == 2, seconds: 20);
        // A swap is one for one: kind 1 falls from 3 to 2, while the sum stays what it was before
        // agreeing.
        Assert.Equal(all, Enumerable.Range(1, 6).Sum(Pieces));
        game.Seconds(1);
        game.SavePicture("trade-done");
    }

    [Fact]
    public void OffersAreAnsweredOrTakenBack()
    {
        using var game = AtTheSwaps();
        // Offers one piece of kind 1 for one of kind 3. The list of friends must be open, which is
        // why it is shown again before the second offer.
        void Offer()
        {
            game.OpenSwap();
            game.Choose("Mine", 1);
            game.Choose("Theirs", 3);
            game.SavePicture("trade-offer");
            game.Tap("UITradePanel/LargeButton");
        }
        Offer();
        // The piece leaves with the offer and not when the friend agrees, so 5 becomes 4 at once.
        // Taking the offer back has to return it.
        game.Until("the offer has left", static () => Pieces(1) == 4, seconds: 20);
        TradeSystemMgr.OpenMsgListPanel(TradeSource.CoinMiner);
        game.OpenOffer("Left", "trade-messages");
        game.SavePicture("trade-open");
        // The first try to take it back is refused. The panel must close even so, and the offer
        // must still be listed, so that the second try can bring the piece home.
        game.Faults.Set((int)CMD.GameMiningOperateReq, new Fault(FaultKind.Refuse, 5002), times: 1);
        game.Tap("UITradePanel/Buttons/Left");
        game.Until("what was refused is not open any more", static () => !UIManager.Instance.IsWinShowing(WinID.UITradePanel));
        game.OpenOffer("Left");
        game.Tap("UITradePanel/Buttons/Left");
        game.Until("it is taken back", static () => Pieces(1) == 5, seconds: 20);
        game.Seconds(2);
        game.SavePicture("trade-refused");
        UIManager.Instance.CloseWin(WinID.UITradeMsg);

        TradeSystemMgr.Instance.ShowTradeFriendList(new TradeFriendListParams(TradeSource.CoinMiner, null, 0, 2));
        game.Until("friends are listed again", () => game.Find("UITradeFriendList/Trade") != null, seconds: 20);
        game.Seconds(1);
        Offer();
        game.Until("the friend has agreed", static () => Pieces(3) == 1, seconds: 40);
        Assert.Equal(4, Pieces(1));
        // The server must have the same result as the client: one of kind 1 gone, one of kind 3
        // gained.
        game.Server.Change(Global.UserData.Uid, static player =>
            Assert.Equal((4, 1), (player.Amount(PropertyType.MiningBaby1), player.Amount(PropertyType.MiningBaby3))));
    }

    [Fact]
    public void OffersThatWereLostOnTheWayComeByThemselves()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            Events.Start(player, Snoutkin.Server.CoinMiner.Id, 86400);
            player.SetAmount(PropertyType.MiningBaby1, 5);
            GameRun.BringFriendsBack(player);
            PieceTrades.Visit(player);
        });
        game.Seconds(5);
        // The first answer with the messages gets lost. The window is opened once and nothing more
        // is tapped, so the client must ask again by itself for the offer to appear.
        game.Faults.Set((int)CMD.GameMiningMsgReq, new Fault(FaultKind.LoseAnswer), times: 1);
        TradeSystemMgr.OpenMsgListPanel(TradeSource.CoinMiner);
        game.Until("the offer is listed", () => game.Sees("CheckButton"), seconds: 60);
    }
}
