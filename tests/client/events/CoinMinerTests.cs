/*
 * Plays the digging event by dragging tools onto a grid: the guided first dig, a full round, the
 * exchange of finds, and lost or late answers. AtTheMine prepares the player and opens the window.
 * DigDown then repeats Use until the box is reached, choosing cells by Next and Distance, and
 * PlaceOf turns a cell into a point on the screen. All of them read the client's mine through
 * Mine, and the tests compare it with tool counts and, in places, with the server's amounts.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The dig-down event, played with the tools that a miner has.</summary>
public sealed class CoinMinerTests
{
    private const int Hour = 3600;

    private static CoinMinerData Mine => CoinMinerMgr.Instance.Data;

    /// <summary>
    /// The event starts before equip is called, so a test can still change what it brought. The
    /// method returns only when blocks of the mine exist.
    /// </summary>
    private static GameRun AtTheMine(Action<Player>? equip = null)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            Events.Start(player, "mining", Hour);
            equip?.Invoke(player);
        });
        game.Until("the event is there", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner) is { IsNotice: true }, seconds: 30);
        game.Seconds(3);
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner)!.OnEntranceClick();
        game.Until("the mine is open", () => game.Find("Mine/Blocks/CoinMinerBlock") != null);
        game.Seconds(1);
        return game;
    }

    [Fact]
    public void ANewcomerIsLedToTheFirstDig()
    {
        using var game = AtTheMine();
        // The 15 shovels are there before the gift window is confirmed. The guided dig takes one,
        // which leaves the 14 checked at the end.
        Assert.Equal(15, CoinMinerMgr.Instance.GetPropNumById(PropertyNames.MineShovel));
        game.SavePicture("miner-gift");
        game.Tap("CoinMinerFreeReward/Confirm");
        game.Until("the mascot explains", () => game.Sees("Drag the shovel"));
        game.Seconds(1);
        game.SavePicture("miner-guide");
        game.Tap(new Vec2(320, 300));
        game.Until("the hand shows the way", () => game.Find("Drag/Container/Hand") != null);
        game.Seconds(1.5f);
        game.SavePicture("miner-guide-drag");
        // The guide chooses the block itself, so its cell is read from the guide's target.
        var ice = GuideMgr.Instance.GetTarget(GuideTargetID.CoinMinerBlock)!.transform.Get<CoinMinerBlock>()!.pos;
        Use(game, "Shovel", ice, "miner-dig");
        game.Until("the mascot is glad", () => game.Sees("Well done"));
        game.Seconds(1);
        game.Tap(new Vec2(320, 300));
        game.Until("the player is on his own", static () => !GuideMgr.Instance.IsGuiding());
        // Neither a tap on the shovel nor one on the ice digs: both bring the same hint and cost
        // no shovel.
        foreach (var place in (Vec2[])[EngineRun.PlaceOf(game.Get("CoinMinerPopup/Shovel")), PlaceOf(new CoinMiner.Point(4, 1))])
        {
            game.Tap(place);
            game.Until("a tap is answered", () => game.Sees("Drag the tool onto the ice!"));
            // Without this wait the second tap would be satisfied by the hint left over from the
            // first.
            game.Until("the answer has gone", () => !game.Sees("Drag the tool onto the ice!"));
        }
        Assert.Equal(14, CoinMinerMgr.Instance.GetPropNumById(PropertyNames.MineShovel));
        game.CheckLog();
    }

    [Fact]
    public void ARoundEndsWithTheBoxAndTheNextOneCanBeBought()
    {
        using var game = AtTheMine(static player =>
        {
            // With both flags set, neither the guide nor the gift window of a newcomer gets in the
            // way of the test.
            var tools = player.Record<MiningToolsRecord>();
            (tools.HasDug, tools.HasGift) = (true, true);
            player.SetAmount(PropertyType.MiningItemShovel, 60);
            player.SetAmount(PropertyType.MiningItemBomb, 2);
            player.SetAmount(PropertyType.MiningItemMissile, 2);
            player.SetAmount(PropertyType.Diamond, 100);
        });
        DigDown(game);
        game.Until("the box is open", () => game.Sees("LuckyBoxRewardPanel/ClickTips"), seconds: 30);
        game.SavePicture("miner-box");
        game.TakeRewards();
        Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Money)), Global.UserData.Money.Value);
        game.Until("the player waits for the next mine", () => game.Find("NextRound/Refresh") != null);
        game.Seconds(2);
        game.SavePicture("miner-wait");
        // The wait is two hours, 7200 seconds, less what has passed since the box was opened.
        Assert.InRange(Mine.LeftTime, 7000, 7200);
        long diamonds = Global.UserData.Diamond.Value;
        game.Tap("NextRound/Refresh");
        game.Seconds(1.5f);
        game.SavePicture("miner-next-1");
        game.Seconds(1);
        game.SavePicture("miner-next-2");
        game.Until("the next mine is open", static () => GameStateMgr.Instance.InputEnabled.Value);
        game.Seconds(1);
        game.SavePicture("miner-next-3");
        Assert.Equal(diamonds - 30, Global.UserData.Diamond.Value);
        // The rows belong to the mine just bought, which shows that the map was replaced and not
        // only uncovered.
        Assert.Equal(14, Mine.mapData.mapMaxRow);
        game.CheckLog();
    }

    [Fact]
    public void FindsAreSwappedAndMinersCompared()
    {
        using var game = AtTheMine(static player =>
        {
            var tools = player.Record<MiningToolsRecord>();
            (tools.HasDug, tools.HasGift) = (true, true);
            // Pieces 1, 2 and 4 are there twice and piece 3 is missing. The first set can
            // therefore be swapped, and the second shows what it lacks.
            foreach (var piece in (PropertyType[])[PropertyType.MiningBaby1, PropertyType.MiningBaby2, PropertyType.MiningBaby4])
                player.SetAmount(piece, 2);
        });
        game.Tap("CoinMinerPopup/Exchange");
        game.Seconds(2);
        game.SavePicture("miner-exchange");
        game.Tap(game.Get("Sets").Children[1].Find("Box")!);
        game.Seconds(1);
        game.SavePicture("miner-exchange-missing");
        game.Tap("CoinMinerExchangeRewardPanel/CloseButton");
        game.Seconds(1);
        game.Tap(game.Get("Sets").Children[0].Find("Box")!);
        game.Seconds(1);
        game.SavePicture("miner-exchange-box");
        game.Tap("CoinMinerExchangeRewardPanel/Take");
        game.TakeRewards();
        // The swap takes one each of pieces 1 and 2; piece 4 is not part of that set and stays at
        // two.
        Assert.Equal((1, 1, 2), (Pieces(1), Pieces(2), Pieces(4)));
        Assert.Equal("1/10", game.TextOf("Content/Count"));
        game.Tap("CoinMinerExchangePanel/CloseButton");
        game.Seconds(1);

        game.Tap("CoinMinerPopup/Rank");
        game.Until("the miners are there", () => game.Find("List/Avatar") != null);
        game.Seconds(2);
        game.SavePicture("miner-rank");
        game.Tap("Friends");
        game.Seconds(2);
        game.SavePicture("miner-rank-friends");
        game.Tap("CoinMinerRankPanel/CloseButton");
        game.Seconds(1);
        game.Tap("CoinMinerPopup/Help");
        game.Seconds(1);
        game.SavePicture("miner-help");
        game.CheckLog();
    }

    private static int Pieces(int kind) => CoinMinerMgr.Instance.GetPropNumById(PropertyNames.MinePiece + kind);

    [Fact]
    public void ADigThatFailsLeavesTheIceAndALostBoxIsFoundAgain()
    {
        using var game = AtTheMine(static player =>
        {
            var tools = player.Record<MiningToolsRecord>();
            (tools.HasDug, tools.HasGift) = (true, true);
            player.SetAmount(PropertyType.MiningItemShovel, 60);
        });
        var first = new CoinMiner.Point(2, 0);
        // In both cases nothing is dug on the server, so the ice and all 60 shovels must remain on
        // the client.
        foreach (var fault in (Fault[])[new(FaultKind.Refuse, 5002), new(FaultKind.Ignore)])
        {
            game.Faults.Set((int)CMD.GameMiningUseItemReq, fault, 1);
            Use(game, "Shovel", first);
            Assert.True(Mine.mapData.CheckPosIsIce(first), $"{fault} breaks no ice");
            Assert.Equal(60, CoinMinerMgr.Instance.GetPropNumById(PropertyNames.MineShovel));
        }
        // Dug on the server, but nobody heard of it: the next try costs nothing.
        game.Faults.Set((int)CMD.GameMiningUseItemReq, new Fault(FaultKind.LoseAnswer), 1);
        // The first drag loses its answer and the second repeats it on the same cell. Together
        // they cost one shovel, 60 to 59.
        Use(game, "Shovel", first);
        Use(game, "Shovel", first);
        Assert.True(Mine.mapData.CheckPosIsEmpty(first));
        Assert.Equal(59, CoinMinerMgr.Instance.GetPropNumById(PropertyNames.MineShovel));

        // Rock and darkness take no shovel.
        Use(game, "Shovel", new CoinMiner.Point(0, 5));
        Assert.Equal(59, CoinMinerMgr.Instance.GetPropNumById(PropertyNames.MineShovel));

        game.Faults.Ignore((int)CMD.GameMiningFinalAwardReq);
        // The request for the box is ignored, so the reward that normally ends DigDown cannot
        // appear. It stops instead as soon as the box's cell is among the open ones.
        DigDown(game, until: () => Mine.openPosList.Exists(Mine.mapData.CheckPosIsFinalReward));
        game.Seconds(12);
        game.SavePicture("miner-lost-box");
        game.Faults.Clear();
        game.TakeRewards();
        game.Until("the player waits for the next mine", () => game.Find("NextRound/Refresh") != null);
        game.Tap("CoinMinerPopup/CloseButton");
        // The next mine is set to open eight seconds from now. The window is closed before and
        // opened again after, so that the client hears the new time.
        game.Server.Change(Global.UserData.Uid, static player => player.Record<CoinMinerRecord>().Opens = player.World.Now + 8);
        game.Seconds(1);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.CoinMiner, null));
        game.Until("the next mine opens by itself", () => game.Find("Mine/Blocks/CoinMinerBlock") != null);
        game.Until("it can be dug", static () => GameStateMgr.Instance.InputEnabled.Value);
        Use(game, "Shovel", new CoinMiner.Point(2, 0));
        Assert.True(Mine.mapData.CheckPosIsEmpty(new CoinMiner.Point(2, 0)));
        Assert.DoesNotContain(game.Lines, static l => l.Level == LogLevel.Exception);
    }

    /// <summary>Always takes the lit ice that lies nearest to the box; what the other tools do is seen once.</summary>
    private static void DigDown(GameRun game, Func<bool>? until = null)
    {
        // Without a condition from the caller, digging ends when the box's reward is displayed.
        until ??= static () => RewardMgr.Instance.IsDisplayingReward;
        // Remembers what has had its turn. Add stands last in the conditions below, so a tool
        // counts as used only when a fitting cell was found for it.
        var used = new HashSet<string>();
        for (int digs = 0; digs < 50 && !until(); digs++)
        {
            if (game.Find("Root/LuckyBox") != null && used.Add("Box"))
                game.SavePicture("miner-treasure");
            var map = Mine.mapData;
            // The bomb waits for the fourth dig and an open, empty cell with at least three ice
            // cells around it. The rockets wait for the seventh and take the last empty open cell
            // in the rows still shown. Asking for y above 0 also rejects the default that Find and
            // FindLast return when nothing fits.
            if (digs > 2 && !used.Contains("Bomb") && CoinMinerMgr.Instance.GetPropNumById(PropertyNames.MineBomb) > 0 && Mine.openPosList.Find(cell => map.CheckPosIsEmpty(cell) && map.GetAroundPos(cell).Count(map.CheckPosIsIce) > 2) is { y: > 0 } hollow && used.Add("Bomb"))
                Use(game, "Bomb", hollow, "miner-bomb");
            else if (digs > 5 && CoinMinerMgr.Instance.GetPropNumById(PropertyNames.MineFirework) > 0 && Mine.openPosList.FindLast(cell => cell.y >= map.startRow && map.CheckPosIsEmpty(cell)) is { y: > 0 } launch && used.Add("Firework"))
                Use(game, "Firework", launch, "miner-rockets");
            else
                Use(game, "Shovel", Next(map), digs == 3 ? "miner-shovel" : null);
        }
    }

    /// <summary>
    /// Rows before startRow are left out, because PlaceOf has no place on the visible grid for
    /// them.
    /// </summary>
    private static CoinMiner.Point Next(CoinMinerMapData map) =>
        Mine.lightPosList.Where(map.CheckPosIsIce).Where(cell => cell.y >= map.startRow).MinBy(cell => Distance(map, cell));

    /// <summary>Digs that lie between a cell and the box.</summary>
    private static int Distance(CoinMinerMapData map, CoinMiner.Point from)
    {
        // A search by lowest cost: entering an ice cell costs one dig, any other cell nothing, and
        // rock is not entered. A way over two ice cells and one empty cell thus costs 2. Since the
        // queue hands out the cheapest cell first, the first arrival at the box is the shortest
        // way.
        var way = new PriorityQueue<CoinMiner.Point, int>([(from, 0)]);
        var seen = new HashSet<CoinMiner.Point>();
        while (way.TryDequeue(out var cell, out int digs))
        {
            if (map.CheckPosIsFinalReward(cell))
                return digs;
            // A cell may be queued several times by different ways; only its first and cheapest
            // visit is followed further, which also ends circles.
            if (seen.Add(cell))
                foreach (var near in map.GetNearPos(cell).Where(near => !map.CheckPosIsRock(near)))
                    way.Enqueue(near, digs + (map.CheckPosIsIce(near) ? 1 : 0));
        }
        // No way leads to the box from here. The cell then ranks behind those that have one,
        // instead of breaking the search.
        return int.MaxValue;
    }

    /// <summary>Drags a tool to a cell and waits until the dust has settled.</summary>
    private static void Use(GameRun game, string tool, CoinMiner.Point cell, string? picture = null)
    {
        var from = EngineRun.PlaceOf(game.Get($"CoinMinerPopup/{tool}"));
        var to = PlaceOf(cell);
        game.Press(from);
        // Six equal moves, the last one exactly on the target, so the game sees a drag and not a
        // jump from press to release.
        for (int i = 1; i <= 6; i++)
            game.MoveTo(Vec2.Lerp(from, to, i / 6f));
        if (picture != null)
        {
            // The picture of the aim must be taken before the release, while the tool is still
            // held over the cell.
            game.Frames(3);
            game.SavePicture(picture + "-aim");
        }
        game.Release(to);
        if (picture != null)
            for (int i = 1; i <= 5; i++)
            {
                // Five pictures cover 0.8 seconds of a shovel and 2.1 seconds of the other tools.
                game.Seconds(tool == "Shovel" ? .16f : .42f);
                game.SavePicture($"{picture}-{i}");
            }
        // Gives the game a moment to react to the release; otherwise input could still be enabled
        // from before and the wait would end too early.
        game.Seconds(.3f);
        game.Until("the player may act again", static () => GameStateMgr.Instance.InputEnabled.Value, seconds: 20);
    }

    /// <summary>
    /// Cells are 100 wide and counted from startRow, with seven rows in view. With startRow 0, cell
    /// (4, 1) lies at x = 70 + 400 = 470 and y = 224 + 500 = 724. Once startRow has moved on, the
    /// same cell has another place, so the result must not be kept across digs.
    /// </summary>
    private static Vec2 PlaceOf(CoinMiner.Point cell) => new(70 + 100 * cell.x, 174 + 50 + 100 * (6 - cell.y + Mine.mapData.startRow));

    [Theory]
    [InlineData(FaultKind.Late, 3)]
    [InlineData(FaultKind.LoseAnswer, 0)]
    public void ASetIsSwappedOnceWhateverTheLineDoes(FaultKind kind, int value)
    {
        using var game = AtTheMine(static player =>
        {
            var tools = player.Record<MiningToolsRecord>();
            (tools.HasDug, tools.HasGift) = (true, true);
            // Two of each piece would pay for two swaps. Only so can a repeated request do harm
            // that the final count reveals.
            player.SetAmount(PropertyType.MiningBaby1, 2);
            player.SetAmount(PropertyType.MiningBaby2, 2);
        });
        game.Tap("CoinMinerPopup/Exchange");
        game.Seconds(2);
        game.Faults.Set((int)CMD.GameMiningTradeReq, new Fault(kind, value), times: 1);
        // Tries twice, as an impatient player would. The button to take the set is tapped only if
        // its window came up.
        for (int i = 0; i < 2; i++)
        {
            game.Tap(EngineRun.PlaceOf(game.Get("Sets").Children[0].Find("Box")!));
            game.Seconds(.7f);
            if (game.Sees("CoinMinerExchangeRewardPanel/Take"))
                game.Tap("CoinMinerExchangeRewardPanel/Take");
            game.Seconds(.3f);
        }
        game.Until("the swap is counted", () => game.TextOf("Content/Count"), "1/10", seconds: 60);
        // One piece left on the server means exactly one swap; a second one would have left none.
        Assert.Equal(1, game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.MiningBaby1)));
    }
}
