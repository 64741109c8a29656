/*
 * Checks how the login window behaves over time: logins and logouts in a row, a logout while the
 * game is loading, the words about slow servers and the Escape key. Each test starts at the first
 * frame and waits for the buttons before it acts. Logouts are raised as an event, without a
 * button, and the login buttons have to return after them.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class LoginTests
{
    [Fact]
    public void OnePressLeadsAGuestIntoTheGameAndBackThreeTimes()
    {
        using var game = new LoginRun();
        int uid = 0;
        for (int i = 0; i < 3; i++)
        {
            game.UntilButtons();
            game.Tap("BtnGuest");
            game.UntilMainScene();
            // The first round only learns the id; the later ones must bring back the same guest.
            if (i > 0)
                Assert.Equal(uid, Global.UserData.Uid);
            uid = Global.UserData.Uid;
            Assert.True(GameStateMgr.Instance.InputEnabled);
            game.Seconds(3);
            EventCenter.Invoke(EventNames.Logout);
            game.Seconds(4);
        }
        game.UntilButtons();
        Assert.Equal(0, Global.UserData.Uid);
    }

    /// <summary>The server may end a session while the game is still being built.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(22)]
    [InlineData(25)]
    public void ALogoutDuringALoginLeadsBackToTheButtons(int frames)
    {
        using var game = new GameRun();
        game.Until("the buttons", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        game.Tap("BtnGuest");
        game.Until("the game is being built", static () => Global.GameStatus, GameStatus.Loading, seconds: 60);
        // The logout comes 1, 22 or 25 frames after Loading was first seen, so it meets the
        // building of the game at different points.
        game.Frames(frames);
        EventCenter.Invoke(EventNames.Logout);
        game.Seconds(5);
        game.Until("the buttons are back", () => game.Sees("BtnGuest"), seconds: 30);
        // A complete login shows that the interrupted one left nothing behind that blocks the
        // next.
        game.LogIn();
    }

    [Fact]
    public void OnlyServersAreLate()
    {
        using var game = new GameRun();
        game.Until("the buttons", () => game.Sees("BtnFacebook"), seconds: 60);
        game.Seconds(1);
        game.Tap("BtnFacebook");
        game.Until("the player chooses who signs in", () => game.Sees("FacebookSignIn/Panel/Content/First"));
        // The player is taking his time and no server is being waited for. 15 seconds is also the
        // limit within which the words must appear below, so a count that ran on during the choice
        // would be noticed here.
        game.Seconds(15);
        Assert.False(game.Sees("UILoginLayer/Progress/Late"));
        // Has to be set before the tap, because the choice of a person is what sends this request.
        game.Faults.Ignore("accsrv/pre_login");
        game.Tap("FacebookSignIn/Panel/Content/First");
        game.Until("the servers are silent", () => game.Sees("UILoginLayer/Progress/Late"), seconds: 15);
    }

    [Fact]
    public void EscapeAsksInTheLoginWindow()
    {
        using var game = new GameRun();
        game.Until("the buttons", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        game.Key(Key.Escape);
        game.Until("it asks", static () => UIManager.Instance.IsWinShowing(WinID.QuitGameDialog));
    }
}
