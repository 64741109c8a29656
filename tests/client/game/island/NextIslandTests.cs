/*
 * Follows a player from the last level of an island to the next one, with lost requests, attacks,
 * missing pictures and early departures on the way. Most tests prepare the player with
 * `LeaveOneLevel` or a variant of it, so that a single build finishes the island, and many then
 * use `BuildTheLastLevel`, which ends when the Next button is seen. Faults for `userorbelle/next`
 * are set before that build, because the client asks for the next island during the celebration.
 * The rest look at the last island, sharing, the layout of the map and the text for likes.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

public sealed class NextIslandTests
{
    /// <summary>
    /// Only the fourth part lacks its fifth level, so the panel has one thing left to build: item
    /// 405.
    /// </summary>
    private static void LeaveOneLevel(Player player)
    {
        List<IslandPart> parts = player.Record<IslandRecord>().Parts;
        parts.ForEach(static part => part.Level = 5);
        parts[3].Level = 4;
    }

    /// <summary>
    /// Starts at the wheel and needs enough coins for item 405. It returns while the island is
    /// still being celebrated, so callers can act before Next is tapped.
    /// </summary>
    private static void BuildTheLastLevel(GameRun game)
    {
        game.Tap("SwitchToWheelButton");
        game.Until("the build button is there", () => game.Sees("UIBuildButton"));
        game.Seconds(1);
        game.Tap("UIBuildButton/Button");
        game.Until("the panel is open", () => game.Sees("405/Button"));
        game.Seconds(1);
        game.Tap("405/Button");
        game.Until("the island is celebrated", () => game.Sees("IslandView/Next"), seconds: 30);
    }

    /// <summary>The request for the next island is lost while the fireworks play: the button has to ask again.</summary>
    [Fact]
    public void TheLastBuildLeadsOverTheMapToTheNextIsland()
    {
        using var game = GameRun.LoggedIn(energy: 40, coins: 2_000_000, equip: LeaveOneLevel);
        game.Faults.Set("userorbelle/next", new Fault(FaultKind.Refuse, 1), times: 1);
        BuildTheLastLevel(game);
        game.Seconds(2);
        game.SavePicture("next-island");
        // The only refusal was spent on the request made during the celebration, so nothing has
        // moved on; the tap below has to send a new one.
        game.Check("still the first island", () => Global.UserData.IslandData.IslandId, 1);
        game.Tap("IslandView/Next");
        game.Until("the new island is lit on the map", () => game.Sees("IslandNode2/Portrait"), seconds: 10);
        game.SavePicture("next-island-map");
        game.Until("the player is welcome", () => game.TextOf("Welcome"), "Welcome to Sugar Bay!", seconds: 20);
        game.TakeRewards();
        // The wheel alone isn't the end: the crossing must be over and taps possible, or the
        // checks could run in the middle of it.
        game.Until("the wheel is back", () => GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel && !IslandMgr.Instance.IsAcrossIsland && GameRun.CanTap, seconds: 30);
        // The build takes 380,000 and the welcome gives 500,000, which leaves 2,120,000. Any other
        // sum means that one of them was counted twice or not at all.
        game.Until("the reward is counted", () => Global.UserData.Money.Value, 2_000_000 - 380_000 + 500_000);
        game.Check("the second island", () => (Global.UserData.IslandData.IslandId, Global.UserData.IslandData.IsEmpty), (2, true));
        game.CheckLog();
    }

    /// <summary>The first request for the next island is lost, and then somebody attacks.</summary>
    [Fact]
    public void APartDamagedDuringTheFeastIsMendedFirst()
    {
        using var game = GameRun.LoggedIn(energy: 40, coins: 9_000_000, equip: player =>
        {
            // Shields are set to zero, and the damage is later written straight into the record.
            player.SetAmount(PropertyType.Shield, 0);
            LeaveOneLevel(player);
        });
        game.Faults.Set("userorbelle/next", new Fault(FaultKind.Refuse, 1), times: 1);
        BuildTheLastLevel(game);
        // Happens between the refused request and the tap on Next, so the client still believes
        // the island is complete.
        game.Server.Change(Global.UserData.Uid, static player => player.Record<IslandRecord>().Parts[0].Status = BuildingStatus.Damage);
        game.Seconds(2);

        game.Tap("IslandView/Next");
        game.Until("the island can be built on again", () => !game.Sees("OpenNextIslandPanel") && game.Sees("UIBuildButton") && GameRun.CanTap, seconds: 20);
        game.Seconds(1);
        game.SavePicture("next-island-damaged");
        // The player stays on island 1, and the client has learned of the damage from the failed
        // crossing.
        Assert.Equal((1, true), (Global.UserData.IslandData.IslandId, Global.UserData.IslandData.PartDataList[0].IsBroken));
        // For a broken part the same request mends it; that completes the island again and starts
        // a second celebration.
        IslandMgr.Instance.RequestBuild(Global.UserData.IslandData.PartDataList[0]);
        game.Until("the island is celebrated again", () => game.Sees("IslandView/Next"), seconds: 30);
        game.Seconds(2);
        game.Tap("IslandView/Next");
        game.Until("the next island is open", () => Global.UserData.IslandData.IslandId, 2, seconds: 20);
    }

    /// <summary>The content server is away during the whole feast.</summary>
    [Fact]
    public void AnIslandWhosePicturesAreLateIsNotCelebratedBeforeItIsBuilt()
    {
        using var game = GameRun.LoggedIn(energy: 40, coins: 90_000_000, equip: player =>
        {
            LeaveOneLevel(player);
            player.Record<IslandRecord>().Id = 6;
            player.Record<ModulesRecord>().Open.AddRange(["bet", "pet", "family", "miner", "dungeon", "magicTree", "pic"]);
        });
        // Island 7 follows island 6. Its local copies have to go, or the client would never need
        // the content server.
        foreach (string file in Directory.GetFiles(DataFolder.Path, "remote_island_7*", SearchOption.AllDirectories))
            File.Delete(file);
        // Set before the build, since the client may fetch the pictures as soon as the celebration
        // starts.
        game.Faults.AtRandom(1, 1, static what => what.Contains("remote_island_7", StringComparison.Ordinal), new Fault(FaultKind.Refuse, 500));
        BuildTheLastLevel(game);
        game.Seconds(2);
        game.Tap("IslandView/Next");
        // The condition acts as well as asks: each look takes a reward if there is one, and the
        // wait ends when none is left and the crossing is over.
        game.Until("the present is taken", () => !game.TakeReward() && !IslandMgr.Instance.IsAcrossIsland && GameRun.CanTap, seconds: 60);
        game.Tap("SwitchToWheelButton");
        game.Seconds(12);
        // The new island has nothing built on it, so its missing pictures must not bring the
        // celebration back.
        Assert.False(UIManager.Instance.IsWinOpened(WinID.OpenNextIslandPanel));
        game.Faults.Clear();
        // With the faults gone the client has to try again by itself: nothing is tapped after this
        // point.
        game.Until("the new island is there", static () => IslandMgr.Instance.GetCurrentIsland()?.AssetHelper?.IslandId, 7, seconds: 40);
        game.Seconds(2);
        game.SavePicture("next-island-late");
    }

    /// <summary>Who leaves while the last part is being built finds the feast when the island comes back, and what was damaged meanwhile can be built.</summary>
    [Theory]
    [InlineData(GameSceneType.Map, false)]
    [InlineData(GameSceneType.Wheel, true)]
    public void TheFeastWaitsForThePlayer(GameSceneType away, bool isAttacked)
    {
        using var game = GameRun.LoggedIn(energy: 40, coins: 9_000_000, equip: player =>
        {
            var island = player.Record<IslandRecord>();
            // Same state as after `LeaveOneLevel`: the fourth part has level 4, the others have 5.
            for (int i = 0; i < IslandRecord.PartCount; i++)
                island.Parts[i].Level = i == 3 ? 4 : 5;
        });
        game.Tap("SwitchToWheelButton");
        game.Until("the build button is there", () => game.Sees("UIBuildButton"));
        game.Seconds(1);
        game.Tap("UIBuildButton/Button");
        game.Until("the panel is open", () => game.Sees("405/Button"));
        game.Seconds(1);
        game.Tap("405/Button");
        // A second for the build to begin; leaving now means that it finishes without the island
        // in view.
        game.Seconds(1);
        game.Key(away == GameSceneType.Map ? Key.Up : Key.Left);
        game.Until("the player is elsewhere", () => GameSceneController.Instance.CurrentSceneType, away);
        game.Seconds(4);
        // The celebration must not play unseen in another scene.
        Assert.False(game.Sees("IslandView/Next"));
        if (isAttacked)
            game.Server.Change(Global.UserData.Uid, static player =>
            {
                IslandRecord island = player.Record<IslandRecord>();
                island.Parts[2].Status = BuildingStatus.Damage;
                // The push is sent inside the same change, so the message carries the island with
                // the damage just set.
                PushEventMgr.UnderAttackHandler(new JObject { ["orbelle"] = island.ToJson(0), ["id"] = 3, ["name"] = "Bo", ["result"] = "damage" });
            });
        // Each scene has its own way back: Escape closes the map, Right leads from the wheel to
        // the island.
        game.Key(away == GameSceneType.Map ? Key.Escape : Key.Right);
        if (!isAttacked)
        {
            game.Until("the island is celebrated", () => game.Sees("IslandView/Next"), seconds: 20);
            return;
        }
        // A damaged island isn't complete, so instead of the celebration the build button has to
        // be there and open the panel.
        game.Until("the build button is there", () => game.Sees("UIBuildButton") && GameRun.CanTap);
        game.Tap("UIBuildButton/Button");
        game.Until("the panel opens", static () => UIManager.Instance.IsWinShowing(WinID.UIIslandBuildPanel));
    }

    /// <summary>The island has no use for coins any more: the words at BUILD lead to the voyage, which has.</summary>
    [Fact]
    public void AfterTheLastIslandTheVoyageCalls()
    {
        using var game = GameRun.LoggedIn(equip: player =>
        {
            var island = player.Record<IslandRecord>();
            // Island 30 with all parts at level 5: nothing is left to build and no island follows.
            // The voyage must be running, or the words would have nowhere to lead.
            island.Id = 30;
            island.Parts.ForEach(static part => part.Level = 5);
            Events.Start(player, SnoutAdventure.Id, 86400);
        });
        game.Tap("SwitchToWheelButton");
        game.Until("the build button is there", () => game.Sees("UIBuildButton") && GameSceneController.Instance.CurrentSceneType == GameSceneType.Island && GameRun.CanTap, seconds: 30);
        game.TakeRewards();
        game.Seconds(1);
        game.Tap("UIBuildButton/Button");
        game.Until("the panel is open", static () => UIManager.Instance.IsWinShowing(WinID.UIIslandBuildPanel));
        game.Until("the words are there", () => game.Sees("TopTip/Click"));
        game.Seconds(1);
        game.SavePicture("last-island-voyage");
        game.Tap("TopTip/Click");
        game.Until("the voyage begins", static () => UIManager.Instance.IsWinShowing(WinID.UISnoutAdventureMainPanel), seconds: 20);
    }

    /// <summary>There a building costs more than two billions.</summary>
    [Fact]
    public void ThePricesOfTheLastIslandCanBePaid()
    {
        // Far beyond the range of `int`, so an amount cut to 32 bits anywhere on the way would
        // show up in the sums below.
        const long Coins = 61_234_567_890;
        using var game = GameRun.LoggedIn(coins: Coins, equip: player =>
        {
            var island = player.Record<IslandRecord>();
            island.Id = 30;
            island.Parts.ForEach(static part => part.Level = 4);
        });
        game.Tap("SwitchToWheelButton");
        game.Until("the build button is there", () => game.Sees("UIBuildButton") && GameSceneController.Instance.CurrentSceneType == GameSceneType.Island && GameRun.CanTap);
        game.Tap("UIBuildButton/Button");
        game.Until("the panel is open", () => game.Sees("505/Button"));
        game.Seconds(1);
        game.SavePicture("last-island-prices");
        // Read before the tap, while level 5 is still the next step of the fifth part.
        long price = Global.UserData.IslandData.PartDataList[4].GetLevelBuyPrice(5);
        // Guards the test itself: with a price below 2,147,483,648 it would no longer prove
        // anything about large numbers.
        Assert.True(price > int.MaxValue);
        game.Tap("505/Button");
        // Server first, then client: each is compared with the same sum, so a price cut short on
        // one side can't hide behind the other.
        game.Until("the server has taken the price", () => game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Money)), Coins - price);
        game.Until("the client shows the same", static () => Global.UserData.Money.Value, Coins - price);
        game.CheckLog();
    }

    /// <summary>The map waits until the island has been shown to others, or not.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFinishedIslandCanBeShared(bool isPosted)
    {
        using var game = GameRun.LoggedIn(energy: 40, coins: 9_000_000, person: FacebookTestClient.Persons[0], equip: LeaveOneLevel);
        // The host is shared by the whole process, so it is put back in `finally` even when a
        // check fails.
        Host.Current = game.Window;
        try
        {
            BuildTheLastLevel(game);
            game.Seconds(2);
            // Choosing Share opens nothing yet; the page comes after Next and holds up the map
            // until it is answered.
            game.Tap("IslandView/Share");
            game.SavePicture("next-island-share");
            game.Tap("IslandView/Next");
            game.Until("the page is there", () => game.Sees("FacebookSharePage/Panel"), seconds: 10);
            game.Seconds(1);
            game.SavePicture("next-island-page");
            game.Tap(isPosted ? "Content/Post" : "FacebookSharePage/CloseButton");
            game.Until("the new island is lit on the map", () => game.Sees("IslandNode2/Portrait"), seconds: 20);
            // Closing the page must lead on to the map just as posting does, but leave no post on
            // the server.
            Assert.Equal(isPosted ? 1 : 0, game.Server.Change(Global.UserData.Uid, static player => player.Record<SharedPostsRecord>().Posts.Count));
        }
        finally
        {
            Host.Current = new Host();
        }
    }

    /// <summary>
    /// Islands 9 to 20 form one round of twelve. Island 21 has the height and line of island 9
    /// again, and lies 1157.5 further right.
    /// </summary>
    [Theory]
    [InlineData(9, 607, 332, "loop_1")]
    [InlineData(20, 1528, 163, "loop_12")]
    [InlineData(21, 1764.5, 332, "loop_1")]
    public void TheWayRepeatsItselfAfterTheEighthIsland(int island, float x, float y, string line)
    {
        Assert.Equal(new Vec2(x, y), MapLayoutConfig.GetIslandPositon(island));
        Assert.Equal(line, MapLayoutConfig.GetLineSprite(island));
    }

    /// <summary>
    /// Thousands are rounded up, so 1001 gives "2K" and 99998 gives "100K". From 99999 on the text
    /// is fixed at "99K+", and numbers below a thousand stay as they are.
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(1001, "2K")]
    [InlineData(99998, "100K")]
    [InlineData(99999, "99K+")]
    public void LikesAreShortened(int likes, string text) => Assert.Equal(text, OpenNextIslandPanel.LikeText(likes));
}
