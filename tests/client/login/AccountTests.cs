/*
 * Takes players through guest and Facebook sign-ins and checks which player id, guest flag and
 * login type come out. Answer installs a Facebook client that picks a person at once, so it has to
 * run before the tap or the BindAccount event that starts a sign-in. The last two tests do without
 * Facebook: one moves the clock to see when a guest is offered an account, the other reads a
 * stored token at a fixed time.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

public sealed class AccountTests
{
    /// <summary>
    /// A null person stands for a player who declines the sign-in.
    /// </summary>
    private static void Answer(FacebookTestClient.Person? person) => FacebookUtils.Client = new FacebookTestClient { Ask = choose => choose(person) };

    [Fact]
    public void AGuestLinksAnAccountAndComesBackWithIt()
    {
        using var game = new LoginRun();
        // LoginRun has already marked the policy as agreed. Unless the mark is removed before the
        // tap, the consent panel has no reason to appear.
        DevicePrefs.DeleteKey(PrefsKeys.AgreedPolicy);
        game.UntilButtons();
        game.Tap("BtnGuest");
        game.Until("the player is asked for consent", () => game.Sees("PrivacyPolicyPanel/Panel"));
        game.Seconds(1);
        // Nobody is logged in while the panel is open: the id stays 0 until the player agrees.
        Assert.Equal(0, Global.UserData.Uid);
        game.Tap("Content/Agree");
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
        // The old session is still Playing when the event returns. Waiting for the id to fall to 0
        // first keeps UntilMainScene from being content with that old session.
        game.Until("the session ends", () => Global.UserData.Uid, 0);
        game.UntilMainScene();
        // The same id with the guest flag gone: linking keeps the player and changes only how he
        // signs in.
        Assert.Equal((false, uid, LoginType.Facebook), (Global.IsGuest, Global.UserData.Uid, Global.loginType));
        Assert.Equal("Ada Tidewater", Global.UserData.Name);
        Assert.EndsWith("100001.png", Global.UserData.HeadUrl);

        // From now on the game starts by itself.
        game.Begin();
        game.UntilMainScene();
        Assert.Equal((uid, LoginType.Facebook), (Global.UserData.Uid, Global.loginType));
        Assert.DoesNotContain(game.Lines, l => l.Text.Contains(FacebookTestClient.Persons[0].Token));
    }

    /// <summary>His island is neither left without a word, nor out of reach afterwards.</summary>
    [Fact]
    public void AGuestIsAskedBeforeAnAccountTakesHisPlace()
    {
        using var game = new GameRun(tutorial: true) { Equip = static player => player.Record<AccountRecord>().GuideComplete = true };
        game.LogIn();
        int uid = Global.UserData.Uid;
        game.Restart();
        game.Until("the buttons are back", () => game.Sees("BtnFacebook"), seconds: 60);
        game.Seconds(1);
        Answer(FacebookTestClient.Persons[0]);
        game.Tap("BtnFacebook");
        game.Until("he is asked", () => game.Sees("UICommonDialog/Panel/Content/Stay"));
        game.Seconds(1);
        game.SavePicture("guest-signs-in");
        game.Tap("UICommonDialog/Panel/Content/Confirm");
        // The id must be neither 0, as between two sessions, nor the guest's, because Confirm
        // begins with another player instead of carrying the guest over.
        game.Until("a new game begins", () => Global.UserData.Uid != 0 && Global.UserData.Uid != uid && Global.GameStatus == GameStatus.Playing, seconds: 60);

        // There is no way out of its guide, so the next start asks again who plays.
        game.Restart();
        game.Until("the buttons are back", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        game.Tap("BtnGuest");
        // Another account has played in between, yet the guest button still leads to the first id.
        game.Until("the guest's island", () => (Global.UserData.Uid, Global.GameStatus), (uid, GameStatus.Playing), seconds: 60);

        // That account has an island of its own now: nothing can be saved to it.
        game.Seconds(3);
        Answer(FacebookTestClient.Persons[0]);
        EventCenter.Invoke(EventNames.BindAccount, new BindingAccountParams(LoginType.Facebook, ["7"]));
        game.Until("he is told", () => game.Sees("UICommonDialog/Panel/Content/Stay"));
        game.Seconds(1);
        game.SavePicture("guest-not-saved");
        game.Tap("UICommonDialog/Panel/Content/Stay");
        // Leaves time for an unwanted change of session to show itself before the three values are
        // compared.
        game.Seconds(8);
        Assert.Equal((true, uid, GameStatus.Playing), (Global.IsGuest, Global.UserData.Uid, Global.GameStatus));

        // The other account is still free, and he may choose anew.
        ((FacebookTestClient)FacebookUtils.Client).Ask = static choose => choose(FacebookTestClient.Persons[1]);
        EventCenter.Invoke(EventNames.BindAccount, new BindingAccountParams(LoginType.Facebook, ["7"]));
        // The id has to stay the guest's while the flag turns false, so the account takes over the
        // existing island and gets no new player.
        game.Until("the island is saved to it", () => (Global.IsGuest, Global.UserData.Uid, Global.GameStatus), (false, uid, GameStatus.Playing), seconds: 60);
    }

    /// <summary>Nobody is asked in the first quarter of an hour, nor at every step after it.</summary>
    [Fact]
    public void TheGameAsksGuestsAboutAnAccountWhenThereIsSomethingToKeep()
    {
        using var game = new LoginRun();
        game.UntilButtons();
        game.Tap("BtnGuest");
        game.UntilMainScene();
        Assert.False(AccountOfferMgr.Instance.Take());
        game.Seconds(14 * 60);
        Assert.False(AccountOfferMgr.Instance.Take());
        // 14 minutes and 70 seconds make 910 seconds, just past the 900 of a quarter of an hour.
        game.Seconds(70);
        Assert.True(AccountOfferMgr.Instance.Take());
        // Taking the offer uses it up, so a second call right after the first gets false.
        Assert.False(AccountOfferMgr.Instance.Take());
    }

    /// <summary>
    /// The number after the bar is a time in Unix seconds, and the clock of the run stands at
    /// 1773489600. 1772884800 is 604800 seconds earlier, exactly seven days, and still counts; one
    /// second more and the token is dropped. A time that can't be read drops it as well, while a
    /// token without a time is kept.
    /// </summary>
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
