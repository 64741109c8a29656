/*
 * Plays the whole game through GameRun against a server in the same process: a first login with a
 * spin and a building, repeated logins, and a logout while neighbours are active. Each test starts
 * from GameRun.LoggedIn, lets game time pass with Seconds or Until, and ends with CheckLog, so
 * that unexpected log lines count as well as what the screen shows.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>What every player does every day.</summary>
public sealed class GameRoadTests
{
    [Fact]
    public void ANewcomerLogsInSpinsAndBuilds()
    {
        using var game = GameRun.LoggedIn(coins: 5_000_000);
        game.Seconds(3);
        game.Check("energy at the start", () => game.TextOf("Energy"), "50/50");
        game.SavePicture("main-scene");

        game.Tap("PointerHandle");
        game.Check("a spin is charged at once", () => game.TextOf("Energy"), "49/50");
        game.Seconds(1);
        game.SavePicture("spinning");
        // Input alone is not enough: CanTap also wants the content enabled, and the wheel button
        // has its own switch.
        game.Until("the next spin can start", () => GameStateMgr.Instance.WheelButonEnabled && GameRun.CanTap, seconds: 30);

        game.Tap("SwitchToWheelButton");
        game.Until("the island is in the middle", () => GameSceneController.Instance.CurrentSceneType == GameSceneType.Island);
        game.Seconds(1);
        game.SavePicture("island-view");
        game.Tap("UIBuildButton/Button");
        game.Seconds(1.5f);
        game.SavePicture("build-panel");
        game.Tap("401/Button");
        game.Seconds(1.5f);
        game.SavePicture("building");
        game.Until("the star has reached its counter", () => game.TextOf("Star"), "1", seconds: 10);
        game.Seconds(3);
        game.SavePicture("built");
        game.CheckLog();
    }

    [Fact]
    public void AfterThreeLoginsNothingIsThereTwice()
    {
        using var game = GameRun.LoggedIn(coins: 123_456);
        game.Seconds(5);
        int uid = Global.UserData.Uid;
        var before = State();
        // LoggedIn was the first login, so the loop makes the second and the third.
        for (int login = 2; login <= 3; login++)
        {
            game.LogOut();
            game.LogIn();
            // As long as before the first snapshot, so that both are taken equally far into a
            // session.
            game.Seconds(5);
            game.Check("the same player", () => Global.UserData.Uid, uid);
            game.Check("the same coins", () => game.TextOf("Money"), "123,456");
            Assert.Equal(before, State());
        }
        game.SavePicture("third-login");
        game.CheckLog();
    }

    /// <summary>An event that looks over without its player asked for the next one, and the player read of a lost connection.</summary>
    [Fact]
    public void NobodyAsksForAPlayerWhoHasLeft()
    {
        using var game = GameRun.LoggedIn(neighbours: true, equip: static player => player.Record<IslandRecord>().Id = 8);
        game.Seconds(2);
        // Only lines logged after this count are searched for toasts; those from the login do not
        // matter.
        int before = game.Lines.Count;
        EventCenter.Invoke(EventNames.Logout);
        game.Until("the buttons are back", () => game.Sees("BtnGuest"), seconds: 30);
        Assert.DoesNotContain(game.Lines.Skip(before), static line => line.Text.Contains("] toast: ", StringComparison.Ordinal));
        game.CheckLog();
    }

    /// <summary>
    /// Names are sorted but not made distinct: a changed order of children passes, while a node
    /// left over from an earlier login makes the text longer and the comparison fail.
    /// </summary>
    private static (int Listeners, int Managers, string Nodes) State() => (EventCenter.ListenerCount, Stage.Root.GetAllInChildren<IslandMgr>().Count,
        string.Join(' ', Stage.Root.Children.Concat(Global.Canvas.Scene.Node.Children).Concat(Global.Canvas.Content.Node.Children).Select(static n => n.Name).Order()));
}
