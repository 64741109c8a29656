/*
 * Drives the developer commands, the views they open and the two tool panels, first through
 * ExcuteCommand and then by taps and typing. The constructor puts in a host that counts how often
 * the game is closed, because choosing a server takes effect at the next start. Commands store
 * their choice in DevicePrefs, which is emptied before and after each test.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class DeveloperConsoleTests : PictureTest
{
    private readonly Closing _window = new();

    public DeveloperConsoleTests()
    {
        DevicePrefs.DeleteAll();
        Host.Current = _window;
        Global.UserData = new UserData { Uid = 42 };
        GameDebuger.GetInstance();
    }

    /// <summary>
    /// Host and user are global, so both are put back for the tests that follow.
    /// </summary>
    public override void Dispose()
    {
        Host.Current = new Host();
        DevicePrefs.DeleteAll();
        Global.UserData = new UserData();
        base.Dispose();
    }

    [Theory]
    [InlineData("@cgi test", 1, "")]
    [InlineData("@CGI release", 3, "")]
    [InlineData("@cgi reset", 0, "")]
    [InlineData("@cgi nowhere", 0, "")]
    [InlineData("@cgi dev my.server:81/", 5, "http://my.server:81/")]
    [InlineData("@cgi dev https://my.server/", 5, "https://my.server/")]
    [InlineData("@cgi dev", 5, "")]
    public void ChoosesTheServersOfTheNextStart(string command, int type, string address)
    {
        // Starts from a type that no case but the first two could be mistaken for, so 0 shows a
        // real change.
        DevicePrefs.SetInt(PrefsKeys.GameCgiType, 2);
        Assert.True(GameDebuger.ExcuteCommand(command));
        Assert.Equal((type, address, 1), (DevicePrefs.GetInt(PrefsKeys.GameCgiType), DevicePrefs.GetString(PrefsKeys.DevelopCgi), _window.Times));
    }

    [Theory]
    [InlineData("@fps please", false)]
    [InlineData("look at @FPS", false)]
    [InlineData("@cgi", false)]
    [InlineData("@testads", true)]
    [InlineData("@chat many", true)]
    [InlineData("@newday", true)]
    public void OnlyCommandsAreTaken(string text, bool isCommand)
    {
        NewNode().Add<AdvertisingMgr>();
        Assert.Equal(isCommand, GameDebuger.ExcuteCommand(text));
    }

    /// <summary>
    /// The command is a switch: after two calls the view is gone, after the third it is there.
    /// </summary>
    [Fact]
    public void ViewsComeAndGoAndComeBackAtTheNextStart()
    {
        GameDebuger.ExcuteCommand("@fps");
        GameDebuger.ExcuteCommand("@fps");
        Frames(3);
        Assert.Null(Find("FPSDisplay"));
        GameDebuger.ExcuteCommand("@fps");
        Frames(3);
        Assert.NotNull(Find("FPSDisplay"));

        // Stands for a restart. The rate display must return without a new command, which the
        // check of its text below proves.
        GameDebuger.Instance!.Node.DestroyNow();
        GameDebuger.GetInstance();
        GameDebuger.ExcuteCommand("@log");
        Frames(3);
        for (int i = 0; i < 80; i++)
            Debug.Log($"line {i} of a log that runs on and on, as logs do when somebody looks at them");
        Seconds(1);
        Assert.Matches(@"^\d+ ms \(\d+ fps\)$", TextOf("FPSDisplay"));
        // The last of the 80 lines must be in the text, so a long log may not push out its newest
        // entries.
        Assert.Contains("line 79", TextOf("Lines"));
        SavePicture("console-log");
        Tap("Reporter/Close");
        Frames(2);
        // Closing the view also turns logging off.
        Assert.Equal((null, false), (Find("Reporter"), Debug.enabled));
    }

    [Fact]
    public void TheToolRunsTheClientsCommands()
    {
        NewNode().Add<ConfigCenterMgr>();
        GameDebuger.ExcuteCommand("@tool show");
        Frames(3);
        Tap("TestTool/Open");
        Tap("客户端管理工具");
        SavePicture("test-tool");
        Tap("Choice");
        SavePicture("test-tool-list");
        Tap("固定游客登录");
        Assert.Equal("请输入一个固定的mac地址", TextOf("Tips"));
        // The spaces around the value must be cut off before it is stored.
        Get<InputField>("Param").Content = " 12:34 ";
        Tap("Commit");
        Assert.Equal("12:34", DevicePrefs.GetString(PrefsKeys.NewGuestUid));
        // A Uid of nothing but spaces counts as empty and is refused with a message.
        Get<InputField>("Uids").Content = " ";
        Tap("Commit");
        Assert.Equal("Uid不许为空", TextOf("Result"));
        GameDebuger.ExcuteCommand("@tool hide");
        Assert.False(Sees("TestTool/Open") || Sees("TestTool/Panel"));
    }

    [Fact]
    public void BeforeTheLoginAPanelChoosesServersAndGuests()
    {
        GameDebuger.ExcuteCommand("@tool show");
        Frames(3);
        Tap("Tester/Open");
        Frame();
        SavePicture("tester");
        Tap("PreEnv");
        Assert.Equal((int)CgiType.Pre, DevicePrefs.GetInt(PrefsKeys.GameCgiType));
        Get<InputField>("Guest").Content = "12:34";
        Tap("SetGuest");
        Assert.Equal("12:34", DevicePrefs.GetString(PrefsKeys.NewGuestUid));
        Tap("Tester/Panel/Command");
        Type("@cgi dev my.server");
        Key(Engine.Key.Enter);
        // The count is still 1, so the PreEnv button stored its type without closing the game;
        // only the typed command closed it.
        Assert.Equal(("http://my.server", 1), (DevicePrefs.GetString(PrefsKeys.DevelopCgi), _window.Times));
        Tap("CleanPrefs");
        Assert.False(DevicePrefs.HasKey(PrefsKeys.DevelopCgi));

        Tap("Tester/Panel/Close");
        // The panel follows the game's status by itself: it hides while playing and returns at the
        // login, with two seconds to notice each change.
        Global.GameStatus = GameStatus.Playing;
        Seconds(2);
        Assert.False(Sees("Tester/Open"));
        Global.GameStatus = GameStatus.Login;
        Seconds(2);
        Assert.True(Sees("Tester/Open"));
    }
}
