/*
 * Puts mini shields on parts from the build panel and checks slow, refused and outdated cases.
 * Both tests start from `AtTheBuildPanel`, which gives the player three shields and five parts
 * worth protecting. From there they set faults or change the server's record, and watch whether
 * panel and island follow.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

public sealed class MiniShieldTests
{
    /// <summary>
    /// The caller owns the game and must dispose of it. The hints are passed first, since they
    /// would catch the taps.
    /// </summary>
    private static GameRun AtTheBuildPanel()
    {
        var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<IslandRecord>().Parts.ForEach(static part => part.Level = 2);
            player.SetAmount(PropertyType.MiniShield, 3);
        });
        GoldMineTests.PassHints(game);
        CoroutineProxy.Start(GameSceneController.Instance.SwitchWheelToIsland());
        game.Until("the island is there", static () => GameSceneController.Instance.CurrentSceneType == GameSceneType.Island && GameRun.CanTap);
        IslandMgr.OpenBuildPanel();
        game.Seconds(2);
        return game;
    }

    /// <summary>On a slow line the part looks unprotected for a while.</summary>
    [Fact]
    public void APartIsProtectedOnceAndARefusalHasWords()
    {
        using var game = AtTheBuildPanel();
        game.Faults.Set("userorbelle/fix", new Fault(FaultKind.Late, 4), times: 1);
        Protect("Scenery");
        // Aims at the place of the button while the first request is still under way. A second
        // confirmation here could cost another shield.
        game.Tap(EngineRun.PlaceOf(game.Get("Scenery/Protect")));
        game.Seconds(1);
        game.Check("nothing is asked twice", () => UIManager.Instance.IsWinShowing(WinID.MiniShieldUseConfirm), false);
        game.Until("the shield stands", () => game.Sees("Scenery/Shield"));
        // Three less one; a repeated request would leave 1.
        game.Check("one is used", static () => Global.UserData.MiniShield.Value, 2);

        // Set only after the first shield stands, so that it meets the request for the airship.
        game.Faults.Refuse("userorbelle/fix", (int)ERROR.ErrMiniShieldInvalidBuildStatus);
        Protect("Airship");
        game.Until("words, not a number", () => game.Sees("A mini shield can't go here right now."));

        // Asks for a shield and confirms it, but doesn't wait for the answer; the callers do that.
        void Protect(string part)
        {
            game.Tap(part + "/Protect");
            game.Seconds(1);
            game.Tap("MiniShieldUseConfirm/Panel/Content/Confirm");
            game.Seconds(.5f);
        }
    }

    /// <summary>Somebody attacks before the panel is closed.</summary>
    [Fact]
    public void AShieldThatIsBrokenAlreadyIsNotPutUp()
    {
        using var game = AtTheBuildPanel();
        game.Tap("Scenery/Protect");
        game.Seconds(1);
        game.Tap("MiniShieldUseConfirm/Panel/Content/Confirm");
        game.Until("the shield stands", () => game.Sees("Scenery/Shield"));
        // Breaks the shield on the server only. `Parts[0]` is the scenery, and the client learns
        // of it after the recount.
        game.Server.Change(Global.UserData.Uid, static player => player.Record<IslandRecord>().Parts[0].MiniShield = false);
        Recount.Everything();
        game.Until("the panel knows", () => !game.Sees("Scenery/Shield"), seconds: 30);
        game.Tap("UIIslandBuildPanel/Panel/Close");
        game.Seconds(5);
        // Closing the panel returns to the island, which must not put up the shield bought earlier
        // from what it remembers.
        Assert.DoesNotContain(IslandMgr.Instance.GetCurrentIsland()!.Node.Children, static part => part.Find("Shield") != null);
    }
}
