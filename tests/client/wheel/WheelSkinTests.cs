namespace Snoutkin.Client.Tests;

public sealed class WheelSkinTests
{
    /// <summary>A skin is fetched on one day and worn from the next start on, until its time is over.</summary>
    [Fact]
    public void InWinterTheWheelWearsSnow()
    {
        using var game = GameRun.LoggedIn();
        LetItSnow();
        WheelAssetsMgr.Instance.SetupWheelSkin();
        game.Until("the skin is here", static () => WheelAssetsMgr.Instance.CheckSkinTemplateExists(), seconds: 60);

        game.Restart();
        game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        game.Tap("BtnGuest");
        game.Until("the main scene is there", () => LetItSnow() && Global.GameStatus == GameStatus.Playing && GameRun.CanTap, seconds: 60);
        game.Seconds(4);
        game.SavePicture("wheel-winter");
        Assert.Equal("winter", WheelAssetsMgr.Instance.wheelSkinId);
        game.CheckLog();

        game.Restart();
        game.LogIn();
        game.Until("the skin is over", static () => WheelAssetsMgr.Instance.wheelSkinId, "");
    }

    /// <summary>The tests' clock stands in March.</summary>
    private static bool LetItSnow()
    {
        foreach (string key in (string[])["wheel", "playbutton"])
            SkinUIMgr.Instance?.SetActSkinNameCfg(key, "winter");
        return true;
    }
}
