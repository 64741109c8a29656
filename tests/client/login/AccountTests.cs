using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class AccountTests
{
    private static void Answer(FacebookTestClient.Person? person) => FacebookUtils.Client = new FacebookTestClient { Ask = choose => choose(person) };

    [Fact]
    public void AGuestLinksAnAccountAndComesBackWithIt()
    {
        using var game = new LoginRun(outsideAccounts: true);
        game.UntilButtons();
        game.Tap("BtnGuest");
        game.Until("the advantages are shown", () => game.Sees("UIGuideFacebookLogin/Panel"));
        game.Seconds(1);
        game.Tap("UIGuideFacebookLogin/CloseButton");
        game.UntilMainScene();
        int uid = Global.UserData.Uid;
        Assert.True(Global.IsGuest);

        // Declining leaves the guest alone.
        Answer(null);
        EventCenter.Invoke(EventNames.BindAccount, new BindingAccountParams(LoginType.Facebook, ["7"]));
        game.Seconds(2);
        Assert.Equal((true, uid, GameStatus.Playing), (Global.IsGuest, Global.UserData.Uid, Global.GameStatus));
        Assert.True(game.WasTold("Common.connectFBFailed"));

        Answer(FacebookTestClient.Persons[0]);
        EventCenter.Invoke(EventNames.BindAccount, new BindingAccountParams(LoginType.Facebook, ["7"]));
        game.Until("the session ends", () => Global.UserData.Uid, 0);
        game.UntilMainScene();
        Assert.Equal((false, uid, LoginType.Facebook), (Global.IsGuest, Global.UserData.Uid, Global.loginType));

        // From now on the game starts by itself.
        game.Begin();
        game.UntilMainScene();
        Assert.Equal((uid, LoginType.Facebook), (Global.UserData.Uid, Global.loginType));
        Assert.DoesNotContain(game.Lines, l => l.Text.Contains(FacebookTestClient.Persons[0].Token));
    }

    [Theory]
    [InlineData("Ada|1773489600", "Ada")]
    [InlineData("Ada|1772884800", "Ada")]
    [InlineData("Ada|1772884799", "")]
    [InlineData("Ada|soon", "")]
    [InlineData("Ada", "Ada")]
    [InlineData("", "")]
    public void AKeptTokenLastsSevenDays(string stored, string expected)
    {
        using var run = new EngineRun(new DateTimeOffset(2026, 3, 14, 12, 0, 0, TimeSpan.Zero));
        DevicePrefs.SetString(PrefsKeys.LocalCachedAccessToken, stored);
        Assert.Equal(expected, LoginPlatformFacebook.LocalCachedAccessToken);
        DevicePrefs.DeleteKey(PrefsKeys.LocalCachedAccessToken);
    }
}
