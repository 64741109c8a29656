/*
 * Opens the quit dialog twice on the real stage, staying the first time and quitting the second,
 * and counts in the replaced Host how often the game was told to close.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class QuitGameDialogTests : InterfaceTest
{
    [Fact]
    public void TheButtonThatCancelsTheGameQuits()
    {
        var window = new Closing();
        Host.Current = window;
        // Energy left over is what makes the dialog ask the EnergyRemain question.
        Global.UserData = new UserData { Energy = { Value = 3 } };
        AssetPaths.Find<Template>("Assets/Settings/QuitGameDialog")!.Create<QuitGameDialog>(Stage.Root).Open();
        Seconds(1);
        Assert.Equal(Language.GetText("Settings.QuitGame.EnergyRemain", true), TextOf("Question"));
        SavePicture("quit-game");
        Tap("Stay");
        Seconds(1);
        Assert.Equal((0, false), (window.Times, Sees("Quit")));
        AssetPaths.Find<Template>("Assets/Settings/QuitGameDialog")!.Create<QuitGameDialog>(Stage.Root).Open();
        Seconds(1);
        Tap("Quit");
        Assert.Equal(1, window.Times);
        // Host and user data are static, so fresh ones are put back for the next test.
        Host.Current = new Host();
        Global.UserData = new UserData();
    }
}
