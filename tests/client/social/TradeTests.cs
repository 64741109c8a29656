using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Pieces go to friends and come back, and offers are answered on both sides.</summary>
public sealed class TradeTests
{
    private static CoinMinerMgr Miner => CoinMinerMgr.Instance;
    private static int Pieces(int kind) => Miner.GetPropNumById("minePiece" + kind);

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
        game.Until("the finds are known", static () => Pieces(1) == 5, seconds: 20);
        TradeSystemMgr.Instance.ShowTradeFriendList(new TradeFriendListParams(TradeSource.CoinMiner, null, 0, 2));
        game.Until("friends are listed", () => game.Find("Trade") != null, seconds: 20);
        game.Seconds(1);
        return game;
    }

    private static void Choose(GameRun game, string chooser, int kind)
    {
        game.Tap(chooser + "/Open");
        game.Seconds(.3f);
        game.Tap(game.Find(chooser + "/Items")!.Children.Where(static node => node.Get<TradePropChooseItem>() != null).ElementAt(kind - 1));
        game.Seconds(.3f);
    }

    [Fact]
    public void AGiftIsThankedFor()
    {
        using var game = AtTheSwaps();
        game.SavePicture("trade-friends");
        game.Tap("UITradeFriendList/Send");
        game.Until("the gift can be chosen", () => game.Find("UIDonatePanle/Send") != null, seconds: 20);
        game.Seconds(1);
        game.Tap("Mine/Open");
        game.Seconds(.3f);
        game.SavePicture("trade-choices");
        game.Tap(game.Find("Mine/Items")!.Children.Where(static node => node.Get<TradePropChooseItem>() != null).First());
        game.Seconds(.3f);
        game.SavePicture("trade-gift");
        game.Tap("UIDonatePanle/Send");
        game.Until("the gift is gone", static () => Pieces(1) == 4, seconds: 20);
        int before = Enumerable.Range(1, 6).Sum(Pieces);
        game.Until("the friend gives something back", () => Enumerable.Range(1, 6).Sum(Pieces) == before + 1, seconds: 30);
        Assert.Equal(4, Pieces(1));

        // After the second gift the friend would like to swap.
        TradeSystemMgr.Instance.SendFriendProp(GameFriendMgr.Instance.GetFriendDataList()[0].Uid, "minePiece", 1);
        game.Until("the second gift is gone", static () => Pieces(1) == 3, seconds: 20);
        game.Seconds(12);
        TradeSystemMgr.OpenMsgListPanel(TradeSource.CoinMiner);
        game.Until("the friend's offer is listed", () => game.Find("CheckButton") != null, seconds: 20);
        game.Seconds(1);
        game.SavePicture("trade-gifts");
        game.Tap("CheckButton");
        game.Until("the offer is shown", () => game.Find("UITradePanel/Right") != null, seconds: 20);
        game.Seconds(1);
        game.SavePicture("trade-asked");
        int all = Enumerable.Range(1, 6).Sum(Pieces);
        game.Tap("UITradePanel/Buttons/Right");
        game.Until("they have swapped", static () => Pieces(1) == 2, seconds: 20);
        Assert.Equal(all, Enumerable.Range(1, 6).Sum(Pieces));
        game.Seconds(1);
        game.SavePicture("trade-done");
    }

    [Fact]
    public void OffersAreAnsweredOrTakenBack()
    {
        using var game = AtTheSwaps();
        void Offer()
        {
            game.Tap("UITradeFriendList/Trade");
            game.Until("the swap can be put together", () => game.Find("UITradePanel/LargeButton") != null, seconds: 20);
            game.Seconds(1);
            Choose(game, "Mine", 1);
            Choose(game, "Theirs", 3);
            game.SavePicture("trade-offer");
            game.Tap("UITradePanel/LargeButton");
        }
        Offer();
        game.Until("the offer has left", static () => Pieces(1) == 4, seconds: 20);
        TradeSystemMgr.OpenMsgListPanel(TradeSource.CoinMiner);
        game.Until("the offer is listed", () => game.Find("CheckButton") != null, seconds: 20);
        game.Seconds(1);
        game.SavePicture("trade-messages");
        game.Tap("CheckButton");
        game.Until("the offer is shown", () => game.Find("UITradePanel/Left") != null, seconds: 20);
        game.Seconds(1);
        game.SavePicture("trade-open");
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
        game.Server.Change(Global.UserData.Uid, static player =>
            Assert.Equal((4, 1), (player.Amount(PropertyType.MiningBaby1), player.Amount(PropertyType.MiningBaby3))));
    }
}
