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
}
