/*
 * Plays the gold mine through the real client and a test server: hiring, collecting, swiping
 * between islands, and how the mine opens for newer players. `GoldMineTests` logs in one prepared
 * player per test and reaches the mine through `EnterOverTheMap`, which the tests there call
 * first. Server faults are set after that and before the tap that sends the request, so that they
 * hit the hiring. `MinerGuideTests` makes its own players and borrows only `PassHints`.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The gold mine as a player meets it: over the map, along the islands, with miners to hire and a box to empty.</summary>
public sealed class GoldMineTests : IDisposable
{
    /// <summary>
    /// The numbers are chosen to meet: island 1 lacks only its fifth miner, island 2 has all five,
    /// and the box holds 300,050 coins. Hiring the missing miner costs 4,800,000 of the 5,000,000
    /// coins.
    /// </summary>
    private readonly GameRun _game = GameRun.LoggedIn(coins: 5_000_000, equip: player =>
    {
        var island = player.Record<IslandRecord>();
        island.Id = 4;
        foreach (var part in island.Parts)
            part.Level = 2;
        player.Record<ModulesRecord>().Open.AddRange(["bet", "pet", "family", "miner", "dungeon", "magicTree", "pic"]);
        player.Record<MineRecord>().Levels[1] = 4;
        player.Record<MineRecord>().Levels[2] = 5;
        player.Record<MineRecord>().Held = 300_050;
    });

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The balance as the client keeps it, which can be ahead of the server while a request is
    /// under way.
    /// </summary>
    private static long Coins => Global.UserData.Money.Value;

    /// <summary>Newcomers are told how to spin; any tap ends that.</summary>
    internal static void PassHints(GameRun game)
    {
        // The hint needs time to appear; asking at once could miss it, and it would then be in the
        // way of later taps.
        game.Seconds(4);
        if (GuideMgr.Instance.IsOptionalGuideingById(GuideID.Spin))
            game.Tap(new Vec2(20, 560));
        game.Seconds(1);
    }

    /// <summary>
    /// A quick stroke with falling y, which leads from the wheel to the map, or straight to the
    /// mine if the player was there last.
    /// </summary>
    private void SwipeDown() => _game.Drag(new Vec2(320, 760), new Vec2(320, 420), .15f);

    /// <summary>
    /// Goes from the wheel to the map and on to the mine, and returns when the view has settled.
    /// The switch can be tapped only once its text is seen, so the wait asks for the scene and the
    /// text together.
    /// </summary>
    private void EnterOverTheMap()
    {
        PassHints(_game);
        SwipeDown();
        _game.Until("the map is there", () => GameSceneController.Instance.CurrentSceneType == GameSceneType.Map && _game.Sees("MapView/Switch/Text"));
        _game.Seconds(1.5f);
        _game.SavePicture("mine-map");
        _game.Check("the sea has its own music", static () => AudioPlayer.Instance.MusicHeard, "Assets/Audio/Music/Map");
        _game.Tap("MapView/Switch");
        _game.Until("the miners have come", () => _game.Sees("Upgrade/Level/Name"));
        _game.Seconds(3);
    }

    [Fact]
    public void MinersAreHiredAndTheirCoinsCollected()
    {
        EnterOverTheMap();
        _game.SavePicture("mine");
        _game.Check("so has the mine", static () => AudioPlayer.Instance.MusicHeard, "Assets/Audio/Music/CoinMine");
        _game.Check("the first island with a place for a miner", () => _game.TextOf("Level/Name"), "Mushroom Wood");
        _game.Tap("Upgrade/Level/Button");
        _game.Seconds(1);
        _game.SavePicture("mine-miners");
        _game.Tap("Items/5/Button");
        _game.Seconds(.4f);
        _game.SavePicture("mine-hiring");
        // 5,000,000 − 4,800,000 = 200,000, read before the mine shows the island as complete.
        _game.Check("the price is paid at once", () => Coins, 200_000);
        _game.Until("the island is complete", () => _game.Sees("Level/Complete"));
        _game.Seconds(1);
        _game.SavePicture("mine-complete");
        _game.Seconds(4);
        _game.SavePicture("mine-box");
        _game.Tap("Lever/Button");
        _game.Seconds(1);
        _game.SavePicture("mine-collecting");
        // Waits for the figure on show, not only the stored value: 200,000 and the 300,000
        // collected make 500,000.
        _game.Until("the coins are the player's", () => Global.UserData.Money.ValueOnShow >= 500_000);
        _game.Seconds(2);
        // Of the 300,050 coins held, about 50 remain; the limit of 1000 leaves room for what the
        // miners add meanwhile.
        _game.Check("the last few coins stay in the box", () => MinerMgr.Instance.GetMinerData().CurGoldNum < 1000, true);
        _game.CheckLog();
    }

    /// <summary>The player leaves while the server still thinks about a miner that it will refuse.</summary>
    [Fact]
    public void ARefusedMinerCostsNothingEvenWhenThePlayerHasLeft()
    {
        EnterOverTheMap();
        // One refusal only, set before the tap; requests after it are answered normally.
        _game.Faults.Set("usergold/levelUp", new Fault(FaultKind.Refuse, 1), times: 1);
        _game.Tap("Upgrade/Level/Button");
        _game.Seconds(1);
        _game.Tap("Items/5/Button");
        // Follows the hiring tap without a pause, so that the refusal finds the player already on
        // the way out.
        _game.Tap("MinerView/Back");
        _game.Until("the wheel is back", () => GameSceneController.Instance.CurrentSceneType, GameSceneType.Wheel);
        // The price had been taken at the tap; the full 5,000,000 shows that the refusal returns
        // it even with the mine closed.
        _game.Until("the price is given back", () => Coins, 5_000_000);
        SwipeDown();
        _game.Until("the mine, as the player left it", () => _game.Sees("Upgrade/Level/Name"));
        _game.Check("still four miners", () => MinerMgr.Instance.GetMinerData().GetIslandMinerData(1)!.CurMinerLv, 4);
    }

    /// <summary>On a bad line the fifth miner is paid long before he is heard of: nobody is sold coins for him meanwhile, or afterwards.</summary>
    [Theory]
    [InlineData(FaultKind.Late)]
    [InlineData(FaultKind.LoseAnswer)]
    public void AMinerWhoIsPaidIsNotSoldAgain(FaultKind line)
    {
        EnterOverTheMap();
        // Covers two requests, so a repeated one would meet the same bad line instead of quietly
        // succeeding.
        _game.Faults.Set("usergold/levelUp", new Fault(line, 5), times: 2);
        // The second round taps the same miner while the first payment is unconfirmed. With
        // 200,000 coins left he can't be afforded again, so treating him as unhired would open the
        // coin shop.
        for (int i = 0; i < 2; i++)
        {
            _game.Tap("Upgrade/Level/Button");
            _game.Seconds(1);
            _game.Tap("Items/5/Button");
            _game.Seconds(1);
        }
        _game.Check("no coins are missing", () => UIManager.Instance.IsWinShowing(WinID.QuickStorePopup), false);
        _game.Until("he is at work in the shop too", () => _game.Sees("Items/5/Complete"), seconds: 40);
        // One price of 4,800,000 is gone, neither given back nor taken twice.
        _game.Check("paid once", () => Coins, 200_000);
    }

    [Fact]
    public void SwipesLeadAlongAllIslandsAndBack()
    {
        EnterOverTheMap();
        int last = Global.UserData.MaxIsland;
        for (int island = 2; island <= last; island++)
        {
            SwipeTo(-1, island);
            // Upgrades are offered up to island 3, as the player lives on island 4. The fifth
            // miner is seen only on island 2, whose level is 5; island 1 isn't visited in this
            // loop.
            _game.Check($"who works on island {island}", () => (_game.Sees("Upgrade/Level/Name"), _game.Sees("Miner5/Snout")), (island < 4, island == 2));
            if (island is 3 or 4 or 5 || island == last)
                _game.SavePicture("mine-island-" + island);
        }
        // One more swipe beyond the last island must lead nowhere: the way back expects `last - 1`
        // after a single swipe.
        _game.Drag(new Vec2(420, 480), new Vec2(220, 480));
        _game.Seconds(1);
        for (int island = last - 1; island >= 1; island--)
            SwipeTo(1, island);
        _game.Check("the first island again", () => _game.TextOf("Level/Name"), "Mushroom Wood");
        _game.CheckLog();
    }

    /// <summary>
    /// Drags 200 units sideways around the middle: −1 goes from x 420 to 220 and brings the next
    /// island, 1 goes the other way and brings the one before. The pause after the arrival lets the
    /// view settle before the next look or swipe.
    /// </summary>
    private void SwipeTo(int way, int island)
    {
        _game.Drag(new Vec2(320 - way * 100, 480), new Vec2(320 + way * 100, 480));
        _game.Until($"island {island} is in the middle", () => _game.Get<MinerIslandView>("MinerView/Islands").CurrentIslandId, island);
        _game.Seconds(.6f);
    }
}

public sealed class MinerGuideTests
{
    /// <summary>Another player of this computer was in the mine last, so its view opens before the mine does.</summary>
    [Fact]
    public void NobodyIsHiredBeforeTheMineOpens()
    {
        using var game = GameRun.LoggedIn(coins: 5_000_000, equip: static player => player.Record<IslandRecord>().Id = 2);
        GoldMineTests.PassHints(game);
        // Has to be stored before the swipe, which reads it to choose between map and mine.
        DevicePrefs.SetString(PrefsKeys.LastEnterMapOrMinerType, "miner");
        game.Drag(new Vec2(320, 760), new Vec2(320, 420), .15f);
        game.Until("the box says when it opens", () => game.Sees("MoneyBox/Locked/Text"));
        game.Seconds(2);
        game.Drag(new Vec2(220, 480), new Vec2(420, 480));
        game.Until("the first island", () => game.Get<MinerIslandView>("MinerView/Islands").CurrentIslandId, 1);
        game.Seconds(1);
        // The view can be swiped as usual, but a closed mine must not offer a miner, however many
        // coins the player has.
        Assert.False(game.Sees("Upgrade/Level/Button"));
    }

    [Fact]
    public void StarsOpenTheMineAndAGuideLeadsToTheMap()
    {
        using var game = GameRun.LoggedIn(equip: player =>
        {
            var island = player.Record<IslandRecord>();
            island.Id = 3;
            foreach (var part in island.Parts)
                part.Level = 1;
            // "miner" is left out of the open modules, so the mine has to be unlocked during the
            // test.
            player.Record<ModulesRecord>().Open.AddRange(["bet", "pet", "family"]);
        });
        GoldMineTests.PassHints(game);
        game.OpenWhatIsOffered("mine-guide-unlock");
        // The finger alone isn't enough: while the unlock panel is still up, it would catch the
        // stroke.
        game.Until("a stroke downwards is shown", () => game.Sees("UIGuide/Finger") && !game.Sees("ModuleUnlockPanel"));
        game.Seconds(1);
        game.SavePicture("mine-guide-map");
        game.Drag(new Vec2(320, 760), new Vec2(320, 420), .15f);
        game.Until("the map is there", () => GameSceneController.Instance.CurrentSceneType, GameSceneType.Map);
        game.Until("the guide has ended", () => GuideMgr.Instance.IsGuiding(), false);
        game.Until("the way to the mine is open", () => game.Sees("MapView/Switch/Text"));
        game.CheckLog();
    }
}
