/*
 * Plays the treasure board in a simulated client: bells are spent to explore cells, gates lead
 * from the outer ring to the inner one and on to the vault, and a finished board is laid out anew.
 * AtTheBoard logs in with a known number of bells, Open shows the board, and Hide decides on the
 * server which cell comes next, so it has to be called before the tap. The tests compare the
 * client's bells and rewards with the server's, also after faults, closed windows and the end of
 * the event.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Bells open the board ring by ring, from the first cell to a new board.</summary>
public sealed class TreasureDrawTests
{
    /// <summary>
    /// Cells that open the way inwards: finding 6 offers the inner ring, finding 24 the vault.
    /// </summary>
    private const int OuterGate = 6, InnerGate = 24;

    /// <summary>
    /// Valid only once the data has loaded, which AtTheBoard waits for. It is read anew each time
    /// because the manager can load the board again.
    /// </summary>
    private static TreasureDrawActData Draw => TreasureDrawMgr.Instance.LoadedData!;

    /// <summary>
    /// Gives exact amounts of bells and diamonds, so that tests can count from them. The extra
    /// equip step runs last and may change what was set up here.
    /// </summary>
    private static GameRun AtTheBoard(int bells, Action<Player>? equip = null)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            Events.Start(player, Server.TreasureDraw.Id, 86400);
            player.SetAmount(PropertyType.TreasureDrawBell, bells);
            player.SetAmount(PropertyType.Diamond, 100);
            // Present is set to today, so that a present of the day does not upset the count of
            // bells.
            player.Record<TreasureDrawRecord>(Events.Last(player, Server.TreasureDraw.Id)!).Present = player.World.Day();
            equip?.Invoke(player);
        });
        game.Until("the event is there", static () => TreasureDrawMgr.Instance.LoadedData != null, seconds: 30);
        game.Seconds(3);
        return game;
    }

    /// <summary>
    /// Calls the entrance's handler instead of tapping it, then waits until the board is really on
    /// the stage.
    /// </summary>
    private static void Open(GameRun game)
    {
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.TreasureDraw)!.OnEntranceClick();
        game.Until("the board is open", () => game.Find("UITreasureDraw/Board") != null);
        game.Seconds(1);
    }

    /// <summary>The next exploration finds this cell.</summary>
    private static void Hide(GameRun game, int cell) => game.Server.Change(Global.UserData.Uid, player =>
    {
        // Works on a clone and then sets it as the table, so the rows that others may hold are not
        // changed under them. With weight 1 for one cell and 0 for the rest, only that cell can be
        // drawn, until the next call.
        var cells = player.World.Tables.Get<TreasureDrawGridConfigAry>("TreasureDrawGrid").Clone();
        foreach (var row in cells.Ary)
            row.Weight = row.GridID == cell ? 1 : 0;
        player.World.Tables.Set("TreasureDrawGrid", cells);
    });

    /// <summary>
    /// The server's own count, against which the client's is checked.
    /// </summary>
    private static long Owned(GameRun game, PropertyType type) => game.Server.Change(Global.UserData.Uid, player => player.Amount(type));

    /// <summary>
    /// Follows the bells closely: 20 at the start, 19 as soon as one is spent, and 21 once the
    /// rewards of the gate cell are taken.
    /// </summary>
    [Fact]
    public void TwoGatesLeadToTheVault()
    {
        using var game = AtTheBoard(20);
        game.SavePicture("draw-door");
        Open(game);
        game.SavePicture("draw");
        Hide(game, OuterGate);
        game.Tap("Explore/Outer/Button");
        game.Seconds(1.2f);
        game.SavePicture("draw-light");
        Assert.Equal(19, Draw.CurrencyCount);
        game.TakeRewards();
        game.Until("the gate opens", () => game.Find("UITreasureDrawEntryOption/Text") != null);
        game.Seconds(1);
        game.SavePicture("draw-gate");
        Assert.Equal(21, Draw.CurrencyCount);

        Hide(game, InnerGate);
        game.Tap("Buttons/Inner/Button");
        game.TakeRewards();
        game.Until("the vault opens", () => game.Sees("search the vault"));
        game.Seconds(1);
        game.Tap("Buttons/Later");
        game.Seconds(1);
        game.SavePicture("draw-rings");
        // With the vault open, the outer ring is no longer offered.
        Assert.True(game.Find("Explore/Outer/Button") == null, "two rings are enough");
        Hide(game, 35);
        // Read just before the exploration, because cell 35 must add exactly 50.
        long diamonds = Global.UserData.Diamond.Value;
        game.Tap("Explore/Center/Button");
        game.TakeRewards();
        game.Seconds(1);
        Assert.Equal(diamonds + 50, Global.UserData.Diamond.Value);
        Assert.Equal(Owned(game, PropertyType.TreasureDrawBell), Draw.CurrencyCount);
        game.SavePicture("draw-vault");
        game.Tap("UITreasureDraw/Introduce");
        game.Seconds(1);
        game.SavePicture("draw-help");
        game.CheckLog();
    }

    /// <summary>
    /// Of cells 1 to 20 only 3 is left, so the next exploration must find it without help from
    /// Hide. It also completes the set of trophies, of which the player already has 4.
    /// </summary>
    [Fact]
    public void TheLastCellOfTheCourtBringsANewBoard()
    {
        using var game = AtTheBoard(3, static player =>
        {
            var draw = player.Record<TreasureDrawRecord>();
            (draw.Run, draw.Explored) = (Events.Running(player, Server.TreasureDraw.Id)!.Run, [.. Enumerable.Range(1, 20).Except([3])]);
            player.SetAmount(PropertyType.TreasureDrawTrophy, 4);
        });
        Open(game);
        long energy = Global.UserData.Energy.Value;
        game.Tap("Explore/Outer/Button");
        game.TakeRewards();
        game.Seconds(.4f);
        game.SavePicture("draw-set");
        // A second round of rewards, for the set, follows that of the cell.
        game.TakeRewards();
        // Cell 1 was explored at the start, so false means a new board. While no data is loaded
        // the result is null, which is not false, and the wait goes on.
        game.Until("treasures are laid out anew", static () => TreasureDrawMgr.Instance.LoadedData?.GetCellInfo(1)!.IsExplored, false);
        game.Seconds(1.5f);
        game.SavePicture("draw-new-board");
        game.Seconds(3);
        Assert.Equal(energy + 35, Global.UserData.Energy.Value);
        Assert.True(Draw.GetCollectionInfo(PropertyNames.TreasureDrawTrophy)!.HasExchanged);
        // The player must be able to go on after both rewards and the change of board.
        Assert.True(GameStateMgr.Instance.InputEnabled.Value);
        game.SavePicture("draw-set-done");

        game.Tap("Explore/Outer/Button");
        game.TakeRewards();
        game.Seconds(1);
        game.Tap("UITreasureDraw/Plus");
        game.Until("the shop offers bells", () => game.Find("UIActivityQuickBuy/Offer") != null);
        game.Seconds(1);
        game.SavePicture("draw-shop");
        long bells = Draw.CurrencyCount;
        // The second item of the shop, which holds ten bells.
        game.Tap(game.Get("UIActivityQuickBuy/Items").Children[1].Find("Buy")!);
        game.TakeRewards();
        game.Until("ten more bells", static () => TreasureDrawMgr.Instance.LoadedData?.CurrencyCount, bells + 10);
        Assert.Equal(Owned(game, PropertyType.TreasureDrawBell), Draw.CurrencyCount);
        game.CheckLog();
    }

    /// <summary>
    /// The number tells whether the server carried out the exploration: not when it is refused or
    /// ignored, but once when the answer is lost or late. From 5 bells the client must come to 5 or
    /// 4 to match.
    /// </summary>
    [Theory]
    [InlineData(FaultKind.Refuse, 0)]
    [InlineData(FaultKind.Ignore, 0)]
    [InlineData(FaultKind.LoseAnswer, 1)]
    [InlineData(FaultKind.Late, 1)]
    public void BothSidesAgreeAfterAFault(FaultKind kind, int spent)
    {
        using var game = AtTheBoard(5);
        Open(game);
        Hide(game, 1);
        game.Faults.Set((int)CMD.ActionTreasureDrawExploreReq, new Fault(kind, kind == FaultKind.Late ? 4 : 5002), 1);
        game.Tap("Explore/Outer/Button");
        // Only the late answer still brings its rewards on screen here.
        if (kind == FaultKind.Late)
            game.TakeRewards();
        game.Seconds(1);
        game.Until("the player may act again", static () => GameStateMgr.Instance.InputEnabled.Value, seconds: 60);
        game.Seconds(2);
        Assert.Equal(5 - spent, Draw.CurrencyCount);
        Assert.Equal(spent == 1, Draw.GetCellInfo(1)!.IsExplored);
        // One more exploration without a fault shows that the board still works and the counts
        // stay equal.
        Hide(game, 14);
        game.Tap("Explore/Outer/Button");
        game.TakeRewards();
        Assert.Equal(Owned(game, PropertyType.TreasureDrawBell), Draw.CurrencyCount);
    }

    /// <summary>
    /// The window is closed at two different moments of the exploration. The 3 diamonds of cell 20
    /// must arrive both times, in the value shown to the player too.
    /// </summary>
    [Theory]
    [InlineData(.5f)]
    [InlineData(2.5f)]
    public void AWindowClosedInTheMiddleKeepsNothingBack(float seconds)
    {
        using var game = AtTheBoard(5);
        Open(game);
        Hide(game, 20);
        long diamonds = Global.UserData.Diamond.Value;
        game.Tap("Explore/Outer/Button");
        game.Seconds(seconds);
        UIManager.Instance.CloseWin(WinID.UITreasureDraw);
        game.Until("the diamonds are there", static () => Global.UserData.Diamond.ValueOnShow, diamonds + 3);
        // Closing in the middle must not leave taps or swipes locked.
        game.Until("the player may act", static () => GameRun.CanTap && GameStateMgr.Instance.SceneFingerSwipEnabled.Value);
        Open(game);
        // One bell of five was spent before the window closed, and the next exploration takes
        // exactly one more.
        Assert.Equal(4, Draw.CurrencyCount);
        game.Tap("Explore/Outer/Button");
        game.Seconds(1);
        Assert.Equal(3, Draw.CurrencyCount);
    }

    /// <summary>
    /// The run is cut to 60 seconds and the tap comes with two or fewer left, so the rewards are
    /// shown around the end. The board may close only after them, and the 3 diamonds must count.
    /// </summary>
    [Fact]
    public void TheLastExplorationIsPlayedToItsEnd()
    {
        using var game = AtTheBoard(5, static player => player.Record<EventsRecord>().Events[Server.TreasureDraw.Id].Until = player.World.Now + 60);
        Open(game);
        Hide(game, 20);
        game.Until("the time runs out", static () => Draw.LeftSecond <= 2, seconds: 90);
        long diamonds = Global.UserData.Diamond.Value;
        game.Tap("Explore/Outer/Button");
        game.TakeRewards();
        game.Until("the board closes by itself", static () => !UIManager.Instance.IsWinShowing(WinID.UITreasureDraw));
        game.Until("the player may act", static () => GameRun.CanTap && GameStateMgr.Instance.SceneFingerSwipEnabled.Value);
        Assert.Equal(diamonds + 3, Global.UserData.Diamond.ValueOnShow);
    }

    [Fact]
    public void ATapWaitsForTheBoardThatIsAskedForAnew()
    {
        using var game = AtTheBoard(5);
        Open(game);
        game.Faults.Set((int)CMD.ActionTreasureDrawInfoReq, new Fault(FaultKind.Late, 2), 1);
        Hide(game, 20);
        // Asks for the board again, and that answer is two seconds late. The tap half a second
        // later therefore falls into the gap.
        TreasureDrawMgr.Instance.InitMgr(Draw);
        game.Seconds(.5f);
        game.Tap("Explore/Outer/Button");
        game.TakeRewards();
        // Exactly one bell is gone, so the tap was neither dropped nor carried out twice.
        Assert.Equal(4, Owned(game, PropertyType.TreasureDrawBell));
    }

    /// <summary>One answer in three is refused, late, lost, or never asked for.</summary>
    [Fact]
    public void ABadLineTakesNothingAway()
    {
        using var game = AtTheBoard(60);
        Open(game);
        // A fixed seed gives the same choices in each run.
        var dice = new Random(5);
        Fault[] faults = [new(FaultKind.Refuse, 5002), new(FaultKind.Ignore), new(FaultKind.LoseAnswer), new(FaultKind.Late, 3)];
        for (int i = 0; i < 12; i++)
        {
            // Rounds 1, 4, 7 and 10 get a fault, and i / 3 makes that 0 to 3, so each kind comes
            // up once.
            if (i % 3 == 1)
                game.Faults.Set((int)CMD.ActionTreasureDrawExploreReq, faults[i / 3], 1);
            // The dice are thrown first, whether or not the inner ring is there, so the series
            // does not depend on the board.
            string ring = dice.Next(2) == 0 && game.Sees("Explore/Inner/Button") ? "Inner" : "Outer";
            // Falls back to the inner ring when the chosen one is no longer offered.
            game.Tap(game.Sees($"Explore/{ring}/Button") ? $"Explore/{ring}/Button" : "Explore/Inner/Button");
            // The exploration counts as over after two quiet seconds on end. Locked input, a
            // reward or the gate's choice starts the count again, so a short gap between two
            // rewards is not taken for the end.
            double quietSince = GameTime.Now;
            game.Until("the exploration is over", () =>
            {
                if (RewardMgr.Instance.IsDisplayingReward)
                    game.TakeRewards();
                bool isFree = GameStateMgr.Instance.InputEnabled.Value;
                // Turns down the way into the next ring for now, so that the loop can go on.
                if (isFree && game.Sees("Buttons/Later"))
                    game.Tap("Buttons/Later");
                if (!isFree || RewardMgr.Instance.IsDisplayingReward || game.Sees("UITreasureDrawEntryOption"))
                    quietSince = GameTime.Now;
                return GameTime.Now - quietSince > 2;
            }, seconds: 90);
        }
        game.Seconds(5);
        // The name is compared along with the amount, so a failure tells which property differs.
        foreach (var (type, name) in ((PropertyType, string)[])[(PropertyType.Money, PropertyNames.Money), (PropertyType.Diamond, PropertyNames.Diamond), (PropertyType.Energy, PropertyNames.Energy)])
            Assert.Equal((name, Owned(game, type)), (name, Global.UserData.GetUserPropertyData(name).ValueOnShow));
        Assert.Equal(Owned(game, PropertyType.TreasureDrawBell), Draw.CurrencyCount);
    }
}
