/*
 * Drives the running game by taps to check the rewards for watching a film. A test logs a player
 * in, waits until SceneSubsidyMgr reports the offer as enabled, taps its button and waits for
 * WatchAdView. The energy tests start at 5 and look for 11 both in the client's data and in the
 * server's record, so a reward that is shown but not booked, or booked twice, fails them. The
 * balloon test goes only as far as the question.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Rewards for little films.</summary>
public sealed class FilmTests
{
    [Fact]
    public void ABottleOfEnergyIsFilledByAFilm()
    {
        using var game = GameRun.LoggedIn(energy: 5);
        game.Until("there are offers", static () => SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyNames.TiliBottle), seconds: 20);
        game.Seconds(5);
        game.SavePicture("film-door");
        game.Tap("tiliBottle/Panel/Button");
        game.Until("the player is asked", static () => UIManager.Instance.IsWinShowing(WinID.WatchAdView));
        game.Seconds(1);
        game.SavePicture("film-offer");
        game.Tap("WatchAdView/Panel/CloseButton");
        game.Seconds(2);
        // Closing the window without a film pays nothing, and the door has to work a second time
        // afterwards.
        Assert.Equal(5, Global.UserData.Energy.Value);
        game.Tap("tiliBottle/Panel/Button");
        game.Until("the player is asked again", static () => UIManager.Instance.IsWinShowing(WinID.WatchAdView));
        game.Seconds(1);
        game.Tap("WatchAdView/Panel/Content/Watch");
        game.Seconds(3);
        game.SavePicture("film");
        game.TakeRewards();
        game.Check("energy", static () => Global.UserData.Energy.Value, 11L);
        game.Check("the game goes on", static () => GameRun.CanTap, true);
        // The server is asked as well, because the client's 11 alone would not prove that the 6
        // were booked.
        Assert.Equal(11, game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Energy)));
    }

    [Theory]
    [InlineData(CMD.GameAdPopReq, FaultKind.Ignore)]
    [InlineData(CMD.GameAdRewardReq, FaultKind.Ignore)]
    [InlineData(CMD.GameAdRewardReq, FaultKind.LoseAnswer)]
    public void NobodyWatchesForNothing(CMD question, FaultKind fault)
    {
        using var game = GameRun.LoggedIn(energy: 5);
        game.Until("there are offers", static () => SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyNames.TiliBottle), seconds: 20);
        game.Seconds(5);
        // Set after the login and for one request only, so a repeated request gets through.
        game.Faults.Set((int)question, new Fault(fault), times: 1);
        game.Tap("tiliBottle/Panel/Button");
        game.Until("the player is asked", static () => UIManager.Instance.IsWinShowing(WinID.WatchAdView));
        game.Seconds(1);
        game.Tap("WatchAdView/Panel/Content/Watch");
        // The wait takes the rewards itself: while TakeReward returns true, the energy is not
        // looked at.
        game.Until("energy", () => !game.TakeReward() && Global.UserData.Energy.Value == 11, seconds: 40);
        // Time for a second payment to turn up: paid twice, 5 would become 17.
        game.Seconds(10);
        Assert.Equal((11L, 11L), (Global.UserData.Energy.Value, game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Energy))));
    }

    [Fact]
    public void ABalloonFliesOverTheIsland()
    {
        using var game = GameRun.LoggedIn(equip: static player => player.Record<IslandRecord>().Id = 5);
        game.Until("there are offers", static () => SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyNames.BuildBall), seconds: 20);
        game.Seconds(2);
        game.Tap("SwitchToWheelButton");
        game.Until("the balloon comes", static () => UIManager.Instance.GetWinInstance(WinID.AdBalloonView) != null);
        game.Seconds(5);
        game.SavePicture("film-balloon");
        game.Tap("AdBalloonView/Ball/Button");
        game.Until("the player is asked", static () => UIManager.Instance.IsWinShowing(WinID.WatchAdView));
    }
}
