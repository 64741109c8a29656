/*
 * Plays the order board from filling orders to the next batch, and checks that fruits and diamonds
 * are counted right on the server and in the client. Open starts the event, hands out a chosen
 * number of fruits and waits for the orders; with 40 of each kind they can be filled at once, with
 * 0 the fruits must be bought. OrderAt finds the order to tap, and Amount reads the server's side
 * for comparison with the client's manager. The last test prepares its own short market, because
 * it needs to see one end and another begin.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The order board in the running game, from the first fruit to the next orders.</summary>
public sealed class OrderBoardTests
{
    /// <summary>
    /// Fruits is the stock of each of the four kinds. It has to cover all the orders of a batch, as
    /// the test claims them without buying.
    /// </summary>
    private const int Fruits = 40, Day = 86400;

    private static GameRun Open(int fruits)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            Events.Start(player, OrderBoard.Id, Day);
            foreach (var fruit in (PropertyType[])[PropertyType.Fruit1, PropertyType.Fruit2, PropertyType.Fruit3, PropertyType.Fruit4])
                player.SetAmount(fruit, fruits);
            player.SetAmount(PropertyType.Diamond, 500);
        });
        game.Seconds(2);
        game.OpenEvent(OrderBoard.Id);
        game.Until("the orders are there", static () => IndentMissionMgr.Instance.IsDataBack && UIManager.Instance.IsWinShowing(WinID.UIIndentMission));
        game.Seconds(1);
        return game;
    }

    /// <summary>
    /// Counts the items in the order of the window's node tree and looks them up at each call. The
    /// window must be open.
    /// </summary>
    private static Node OrderAt(int index) =>
        UIManager.Instance.GetWinInstance(WinID.UIIndentMission)!.Node.GetAllInChildren<UIIndentMissionItem>()[index].Node;

    private static long Amount(GameRun game, PropertyType type) => game.Server.Change(Global.UserData.Uid, player => player.Amount(type));

    [Fact]
    public void AllOrdersOpenTheBoxAndDiamondsBringTheNext()
    {
        using var game = Open(Fruits);
        game.SavePicture("orders");
        var mgr = IndentMissionMgr.Instance;
        // Both numbers are taken before the first order is filled, as the later sum needs what the
        // whole batch asked for.
        int count = mgr.Data.MissionCount, wanted = mgr.Data.ListMission.Sum(static order => order.NeedNum);
        for (int i = 0; i < count; i++)
        {
            game.Tap(OrderAt(i));
            game.Until("the order is open", static () => UIManager.Instance.IsWinShowing(WinID.UIIndentMissionReward));
            game.Seconds(.5f);
            if (i == 0)
                game.SavePicture("orders-order");
            game.Tap("Claim");
            game.TakeRewards();
            if (i == count - 1)
            {
                game.Seconds(1);
                game.SavePicture("orders-all-done");
            }
        }
        game.Until("the board can be used", static () => GameStateMgr.Instance.InputEnabled && !UIManager.Instance.IsWinShowing(WinID.IndentMissionEffect));
        game.Seconds(1);
        game.SavePicture("orders-box");
        // What is left over all four kinds must be the stock less the demand: if the orders ask
        // for 30 fruits, 160 - 30 = 130 remain.
        Assert.Equal(Fruits * 4 - wanted, Enumerable.Range(1, 4).Sum(mgr.GetPropNum));
        game.Tap("Batch/Box");
        game.TakeRewards();
        game.Seconds(1);
        Assert.Equal(IndentMissionBatchStatus.Waiting, mgr.Status);
        game.SavePicture("orders-waiting");
        long diamonds = Amount(game, PropertyType.Diamond);
        game.Tap("Waiting/BtnBuy");
        game.Until("the next orders are open", () => mgr.Status == IndentMissionBatchStatus.Collecting);
        // The server must have taken the refresh price exactly once, and the new batch must hold
        // four orders. The next check compares the client's diamonds with the server's.
        Assert.Equal((diamonds - mgr.Data.RefreshPrice, 4), (Amount(game, PropertyType.Diamond), mgr.Data.MissionCount));
        Assert.Equal(Amount(game, PropertyType.Diamond), Global.UserData.Diamond.Value);
        game.CheckLog();
    }

    [Fact]
    public void MissingFruitsCanBeBought()
    {
        using var game = Open(0);
        var order = IndentMissionMgr.Instance.GetDataByIndex(0);
        game.Tap(OrderAt(0));
        game.Until("the price is known", () => game.Sees("UIIndentMissionReward/Panel/Content/BtnBuy"));
        game.Seconds(1);
        game.SavePicture("orders-buy");
        game.Tap("UIIndentMissionReward/Panel/Content/BtnBuy");
        game.Seconds(1);
        game.Tap("Confirm");
        game.TakeRewards();
        game.Until("there is enough now", () => game.Sees("Content/Claim"));
        // With no fruits in stock the whole order is bought at 3 diamonds a fruit: an order for 5
        // costs 15 and leaves 485 of 500. The fruits are still there, as the order has not been
        // claimed.
        Assert.Equal((order.NeedNum, 500 - 3 * order.NeedNum), (IndentMissionMgr.Instance.GetPropNum(order.SubKey), Amount(game, PropertyType.Diamond)));
        game.CheckLog();
    }

    /// <summary>Whoever sees nothing come would pay again.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void FruitsWhoseAnswerWasLostAreThereAndPaidOnce(int moreLost)
    {
        using var game = Open(0);
        var order = IndentMissionMgr.Instance.GetDataByIndex(0);
        game.Tap(OrderAt(0));
        game.Until("the price is known", () => game.Sees("UIIndentMissionReward/Panel/Content/BtnBuy"));
        game.Seconds(1);
        // The place is kept because it is tapped twice, the second time when the purchase is
        // already on its way.
        var buy = EngineRun.PlaceOf(game.Get("UIIndentMissionReward/Panel/Content/BtnBuy"));
        game.Tap(buy);
        game.Seconds(1);
        // Set after the dialog has opened, so that the loss hits the answer to the payment. The
        // server has taken the diamonds by then, and the client does not know it.
        game.Faults.Set((int)CMD.PayExchangeReq, new Fault(FaultKind.LoseAnswer), times: 1);
        // Three lost answers to props/getAll make it harder for the client to learn of the fruits;
        // with 0 the first one gets through.
        if (moreLost > 0)
            game.Faults.Set("props/getAll", new Fault(FaultKind.LoseAnswer), moreLost);
        game.Tap("Confirm");
        game.Seconds(2);
        game.Tap(buy);
        game.Seconds(1);
        // While the outcome is open, a second tap must not offer the purchase again. Paying twice
        // would take 6 diamonds a fruit instead of 3.
        Assert.False(game.Sees("UICommonDialogDiamond/Panel/Content/Confirm"));
        game.Until("there is enough now", () => game.Sees("Content/Claim"), seconds: 60);
        Assert.Equal(500 - 3 * order.NeedNum, Amount(game, PropertyType.Diamond));
    }

    [Fact]
    public void TheNextMarketHasItsOwnOrders()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            Events.Start(player, OrderBoard.Id, 60);
            var board = player.Record<OrderBoardRecord>();
            // The record is tied to the running market and holds a single known order, fruit 1
            // twice, which is easy to tell from the orders that follow.
            var run = Events.Running(player, OrderBoard.Id)!;
            (board.Run, board.Batch, board.OpenAt) = (run.Run, 7, run.Until);
            board.Orders = [new FruitOrder { Id = 1, Kind = 1, Count = 2, Prize = PropertyType.Energy, Amount = 2 }];
        });
        game.Seconds(2);
        game.OpenEvent(OrderBoard.Id);
        game.Until("the orders are there", static () => IndentMissionMgr.Instance.IsDataBack && UIManager.Instance.IsWinShowing(WinID.UIIndentMission));
        // The market runs for 60 seconds, so a limit of 80 lets it end by itself while the window
        // is open.
        game.Until("the market closes", static () => !UIManager.Instance.IsWinOpened(WinID.UIIndentMission), seconds: 80);
        game.Seconds(3);
        game.Server.Change(Global.UserData.Uid, static player => Events.Start(player, OrderBoard.Id, 86400));
        // The new market was started on the server, so the client has to ask for its events before
        // the board can be opened again.
        CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
        game.Seconds(3);
        game.OpenEvent(OrderBoard.Id);
        game.Until("the new orders are there", static () => IndentMissionMgr.Instance.IsDataBack && UIManager.Instance.IsWinShowing(WinID.UIIndentMission));
        game.Seconds(1);
        // Compares kind and number, order by order, with the server's new record. An order left
        // over from the first market would show up here.
        Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => player.Record<OrderBoardRecord>().Orders.ConvertAll(static order => (order.Kind, order.Count))),
            IndentMissionMgr.Instance.Data.ListMission.Select(static order => (order.SubKey, order.NeedNum)));
    }
}
