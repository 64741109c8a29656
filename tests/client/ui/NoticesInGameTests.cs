/*
 * Plays a logged-in game through GameRun and checks that windows over the main screen open and go
 * when they should. One test goes from tips to the quit question, a turn of the wheel, a logout
 * and a second login. The other asks for windows through FreeScreen.WhenCalm and follows when they
 * come.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>Notices and dialogs over the real main screen, up to the logout.</summary>
public sealed class NoticesInGameTests
{
    [Fact]
    public void TheMainScreenComesBackAfterEachOfThem()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(3);
        TopTip.Show("Marina sent you 5 energy");
        BottomTip.Show("Marina attacked your island and broke the lighthouse.");
        game.Seconds(1);
        game.SavePicture("notices");
        game.Tap("BottomTip/Confirm");
        game.Seconds(1);

        game.Key(Key.Escape);
        game.Until("the game asks", () => game.Sees("QuitGameDialog/Stay"));
        game.Seconds(.8f);
        game.SavePicture("quit-question");
        game.Tap("QuitGameDialog/Stay");
        game.Until("the main screen can be used again", () => GameRun.CanTap);
        game.Tap("PointerHandle");
        // Waiting for the start first matters: a wheel that has not begun to turn would pass the
        // next wait at once.
        game.Until("the wheel turns", () => WheelMgr.Instance.IsInSpin, seconds: 2);
        game.Until("it stands", () => !WheelMgr.Instance.IsInSpin && GameRun.CanTap, seconds: 40);

        EventCenter.Invoke(EventNames.Logout);
        game.Seconds(1);
        game.SavePicture("logging-out");
        game.Until("the login window is back", () => game.Sees("BtnGuest"), seconds: 30);
        game.Seconds(1);
        game.SavePicture("logged-out");
        game.LogIn();
        game.CheckLog();
    }

    /// <summary>Windows that nobody has asked for. The second one would come two minutes after the first has closed, news at once.</summary>
    [Fact]
    public void OffersLeaveThePlayerTimeAndWaitForARestingHand()
    {
        using var game = GameRun.LoggedIn();
        void Offer(bool isNews = false) => FreeScreen.WhenCalm(0, null, static () => UIManager.Instance.OpenWin(WinID.UICommonDialog, null, new UICommonDialogParam("text", "title")), isNews);
        bool IsOpen() => game.Sees("UICommonDialog");
        void Close()
        {
            game.Seconds(1);
            game.Key(Key.Escape);
            game.Until("it is closed", () => !IsOpen());
        }
        Offer();
        Offer();
        game.Until("the first", IsOpen, seconds: 20);
        // This time runs while the first window is still open, so it must not count towards the
        // pause after it.
        game.Seconds(100);
        Close();
        Offer(isNews: true);
        game.Until("the news", IsOpen, seconds: 10);
        Close();
        game.Seconds(100);
        Assert.False(IsOpen());
        var sky = new Vec2(320, 900);
        game.Press(sky);
        // By now at least 100 + 40 seconds have passed since a window last closed, more than the
        // two minutes, so it must be the held press that keeps the second offer back.
        game.Seconds(40);
        Assert.False(IsOpen());
        game.Release(sky);
        game.Until("the second", IsOpen, seconds: 60);
    }
}
