/*
 * Checks that completing the last island pays 1000 diamonds and 1000 energy exactly once,
 * whichever of four ways leads there. The test logs in a player who is one step short, takes that
 * step, waits for the celebration and compares the server's amounts with those noted before. A
 * further restart then has to leave both the amounts and the island as they are, with no second
 * celebration.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>What players tell others about: the last island, a full set, a cash king.</summary>
public sealed class GreatMomentsTests
{
    private const long Coins = 61_234_567_890;

    /// <summary>The greatest present of the game comes once, however it was earned.</summary>
    [Theory]
    [InlineData("at once")]
    [InlineData("without an answer")]
    [InlineData("after a restart")]
    [InlineData("by a repair")]
    public void TheLastIslandPaysOnce(string how)
    {
        bool isRepair = how == "by a repair";
        using var game = GameRun.LoggedIn(coins: Coins, equip: player =>
        {
            var island = player.Record<IslandRecord>();
            island.Id = 30;
            // All parts are finished except the fifth, which is either damaged or one level short,
            // so a single purchase completes the island.
            island.Parts.ForEach(static part => part.Level = 5);
            if (isRepair)
                island.Parts[4].Status = BuildingStatus.Damage;
            else
                island.Parts[4].Level = 4;
        });
        // One answer to the purchase is lost, yet the present must still come, and only once.
        if (how == "without an answer")
            game.Faults.Set("userorbelle/buy", new Fault(FaultKind.LoseAnswer), times: 1);
        (long diamonds, long energy) = Owned(game);
        game.Tap("SwitchToWheelButton");
        game.Until("the build button is there", () => game.Sees("UIBuildButton") && GameSceneController.Instance.CurrentSceneType == GameSceneType.Island && GameRun.CanTap);
        game.Tap("UIBuildButton/Button");
        game.Until("the panel is open", () => game.Sees("505/Button"));
        game.Seconds(1);
        game.Tap("505/Button");
        game.Until("it is celebrated", () => game.Sees("Jubilee/Headline"), seconds: 40);
        Look(game, "last-island-" + how.Replace(' ', '-'));
        // Restarts after the celebration has begun but before the rewards are taken, when a
        // payment could be lost or doubled.
        if (how == "after a restart")
        {
            game.Restart();
            game.LogIn();
        }
        game.Until("the words have gone", () =>
        {
            // Tested at every look of the wait, so the reward display may not overlap the headline
            // even briefly.
            Assert.False(game.Sees("Jubilee/Headline") && RewardMgr.Instance.IsDisplayingReward);
            return !game.Sees("Jubilee/Headline");
        });
        game.TakeRewards();
        Assert.Equal((diamonds + 1000, energy + 1000), Owned(game));
        // The assertion above asks the server. This waits for the numbers shown on the client,
        // which may follow later.
        game.Until("the player sees them", static () => (Global.UserData.Diamond.ValueOnShow, Global.UserData.Energy.ValueOnShow), (diamonds + 1000, energy + 1000));

        game.Restart();
        game.LogIn();
        // Gives a second payment time to arrive before the amounts are compared again.
        game.Seconds(15);
        Assert.Equal((diamonds + 1000, energy + 1000), Owned(game));
        game.Tap("SwitchToWheelButton");
        game.Until("the island is in the middle", static () => GameSceneController.Instance.CurrentSceneType == GameSceneType.Island && GameRun.CanTap);
        game.Seconds(1);
        // Returning to the finished island must not start the celebration anew.
        Assert.False(game.Sees("Jubilee/Headline"));
    }

    private static (long Diamonds, long Energy) Owned(GameRun game) =>
        game.Server.Change(Global.UserData.Uid, static player => (player.Amount(PropertyType.Diamond), player.Amount(PropertyType.Energy)));

    private static void Look(GameRun game, string name)
    {
        // The pauses add up, so the pictures are taken about 0.3, 1 and 2 seconds in, although
        // their names carry the single pause.
        foreach (float pause in (float[])[.3f, .7f, 1])
        {
            game.Seconds(pause);
            game.SavePicture($"great-{name}-{pause}");
        }
    }
}
