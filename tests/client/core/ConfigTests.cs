/*
 * Checks how GameConfig puts together servers and versions from the built-in texts and the stored
 * preferences, and how preferences are kept apart by player. The constructor replaces both texts
 * and forgets what was read before, so each test starts from the same configuration and stores its
 * own preferences before it reads.
 */
namespace Snoutkin.Client.Tests;

public sealed class ConfigTests : ClientTest
{
    private const string Text = """
        {"app_config":{"cgi":"http://cgi/","report_cgi":"http://report/","app_platform":"pc","ironsrc_appkey_android":"secret-key"},
         "other_servers":{"test_domain":"test.example","pre_domain":"pre.example","test_report_cgi":"http://test-report/","pre_report_cgi":"http://pre-report/"}}
        """;

    public ConfigTests()
    {
        DevicePrefs.DeleteAll();
        GameSettings.Forget();
        GameConfig.Forget();
        BuiltInText.Replace(GameConfig.GameConfigFileName, Text);
        // Release is type 3 here, which a stored Default falls back to; 45 becomes the last part
        // of the full version.
        BuiltInText.Replace(nameof(GameSettings), """{"versionCode":45,"cgiType":3}""");
    }

    public override void Dispose()
    {
        DevicePrefs.DeleteAll();
        GameSettings.Forget();
        base.Dispose();
    }

    [Theory]
    [InlineData(CgiType.Default, "http://cgi/", "http://report/")]       // nothing stored: the build's own type, Release
    [InlineData(CgiType.Test, "https://pc.test.example/", "http://test-report/")]
    [InlineData(CgiType.Pre, "https://pc.pre.example/", "http://pre-report/")]
    [InlineData(CgiType.RefactorTest, "http://cgi/", "http://test-report/")]
    [InlineData(CgiType.Develop, "http://mine/", "http://test-report/")]
    public void TheBuildTypeChoosesTheServers(CgiType stored, string cgi, string report)
    {
        DevicePrefs.SetInt(PrefsKeys.GameCgiType, (int)stored);
        DevicePrefs.SetString(PrefsKeys.DevelopCgi, "http://mine/");
        GameConfig.InitGameConfig();
        Assert.Equal((cgi, report, "android"), (GameConfig.CgiBaseUrl, GameConfig.ReportCgi, GameConfig.Channel));
        Assert.Equal("secret-key", GameConfig.IronsrcAppkey);
        Assert.DoesNotContain(Lines, l => l.Text.Contains("secret-key"));
    }

    [Fact]
    public void ABrokenConfigurationLeavesEmptyValues()
    {
        // Unreadable JSON must not throw; the channel does not depend on it.
        BuiltInText.Replace(GameConfig.GameConfigFileName, "{oops");
        GameConfig.InitGameConfig();
        Assert.Equal(("", "android"), (GameConfig.CgiBaseUrl, GameConfig.Channel));
    }

    [Fact]
    public void APatchChangesTheVersionFromTheNextStart()
    {
        DevicePrefs.SetInt(HotPatchLoader.RevisionKey, 7);
        Assert.Equal(("10.0.0.45", "10.0.0.7"), (GameConfig.FullVersion, GameConfig.Reversion));
        DevicePrefs.SetInt(HotPatchLoader.RevisionKey, 8);
        // The first reading is kept, so a patch stored while the game runs does not change its
        // version.
        Assert.Equal("10.0.0.7", GameConfig.Reversion);
    }

    [Fact]
    public void PlayersAndCredentialsHaveTheirOwnEntries()
    {
        Global.UserData = new UserData { Uid = 42 };
        UserPrefs.SetInt(PrefsKeys.BetCurrentMultiple, 5);
        UserPrefs.SetString(PrefsKeys.AutoLoginAuthCode, "code");
        DevicePrefs.SetString(PrefsKeys.GuestToken, "token");
        // A player's entry is the key followed by the Uid, so player 7 below finds nothing and
        // gets the default 1.
        Assert.Equal(5, DevicePrefs.GetInt("BetCurrentMultiple42"));
        Global.UserData = new UserData { Uid = 7 };
        Assert.Equal(1, UserPrefs.GetInt(PrefsKeys.BetCurrentMultiple, 1));
        // Credentials must not be found in the plain store under their usual names.
        Assert.Equal((false, false), (DevicePrefs.Plain.TryGet("GuestToken", out _), DevicePrefs.Plain.TryGet("AutoLoginAuthCode42", out _)));
        Assert.Equal("token", GameConfig.GuestToken);
        UserPrefs.DeleteAll();
        Assert.Equal("", GameConfig.GuestToken);
        Global.UserData = new UserData();
    }
}
