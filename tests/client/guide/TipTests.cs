/*
 * Plays the tutorial up to the step where the player may build freely, then presses the build
 * button while the hand points the way, and checks that the press opens the build list and leaves
 * the player on his island.
 */
namespace Snoutkin.Client.Tests;

public sealed class TipTests
{
    [Fact]
    public void AButtonUnderATipDoesWhatItSays()
    {
        using var game = new GameRun(tutorial: true);
        game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        game.Tap("BtnGuest");
        new GuidedPlayer(game).PlayUntil("the player may build freely", static () => NoviceGuideMgr.Instance.GuideStep == 38 && UIGuide.Instance is { IsCovering: false });
        Global.UserData.Money.Value = 5;
        game.Until("a hand points the way", () => game.Sees("UIGuide/Finger/Hand"));
        game.Tap("UIBuildButton/Button");
        game.Until("the list is there", static () => UIManager.Instance.IsWinShowing(WinID.UIIslandBuildPanel));
        game.Check("still at home", static () => GameSceneController.Instance.CurrentSceneType, GameSceneType.Island);
    }
}
