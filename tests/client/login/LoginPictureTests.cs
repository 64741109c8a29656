/*
 * Opens the windows a player can meet before the game over the login screen and saves a picture of
 * each under artifacts/pictures/client. Windows supplies the name of the picture, the window and
 * its sample data; the test opens one, waits until it is on top, saves it and closes it before the
 * next. The Facebook page and the progress bar are not in that table. The bar comes last, because
 * the tap that shows it leaves the login buttons behind.
 */
using Snoutkin.Content;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>Every window before the game, with sample data, to be looked at.</summary>
public sealed class LoginPictureTests
{
    private static readonly (string Name, WinID Window, object? Data)[] Windows =
    [
        ("update", WinID.GameUpdatePanel, new GameUpdatePanelParams("New version", "New islands, new cards and a faster wheel wait for you.", "Update", () => { }, "Later", () => { }, false, true)),
        ("update-forced", WinID.GameUpdatePanel, new GameUpdatePanelParams("New version", "This version is too old to play with others.", "Update", () => { }, "Later", () => { }, true, true)),
        ("maintenance", WinID.GameUpdatePanel, new GameUpdatePanelParams { Content = "We are polishing the island. Back at 14:00!", ConfirmStr = "Confirm", ConfirmCallback = () => { } }),
        ("link-account", WinID.UIGuideFbLogin, new UIGuideFacebookLogin.OpenParam(0, false, "", "", "1")),
        ("link-account-again", WinID.BindingFBConfirmPopup, null),
        ("consent", WinID.PrivacyPolicyPanel, null),
        ("identity", WinID.RealNameCheckDialog, null),
    ];

    [Fact]
    public void AllWindowsOpen()
    {
        using var window = Window.Hidden(640, 1140);
        using var game = new LoginRun();
        void Save(string name)
        {
            for (int i = 0; i < 12; i++)
            {
                game.Frame();
                window.Prepare();
            }
            window.SavePicture(Path.Combine(Folders.Repository, "artifacts", "pictures", "client", name + ".png"));
        }

        game.UntilButtons();
        Save("login");
        foreach (var (name, id, data) in Windows)
        {
            UIManager.Open(id, data);
            game.Until(name, () => UIManager.Instance.GetTopWinID(), id);
            game.Seconds(1);
            Save("login-" + name);
            UIManager.Instance.CloseWin(id);
            // Gives the closed window time to leave, so that it doesn't show in the next picture.
            game.Seconds(1);
        }
        // The answer is ignored: the page is opened just for its picture and left by its close
        // button.
        FacebookSignIn.Ask(_ => { });
        game.Until("the page is there", () => game.Sees("Ada Tidewater"));
        Save("login-test-person");
        game.Tap("FacebookSignIn/CloseButton");
        game.Tap("BtnGuest");
        // Half a second after the tap the login is still under way, which is when the bar can be
        // seen.
        game.Seconds(.5f);
        Save("login-progress");
    }
}
