/*
 * Breaks server replies or the client's own files on the way into the game and checks that the
 * login buttons come back and lead to the main scene. Faults are set on the server of a LoginRun,
 * by path for web requests and by command number for the game server. Those of the update request
 * go in through the constructor, because the client sends it before any button shows. Where a
 * fault was set, it is cleared later and a guest logs in, which shows that the failure left
 * nothing behind.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Whatever goes wrong on the way into the game: the player is told, gets a button, and the button works afterwards.</summary>
public sealed class LoginFaultTests
{
    private const string AppUpdate = "accsrv/app_update", PreLogin = "accsrv/pre_login", WebLogin = "gameInfo/login";
    private const int GameLogin = (int)CMD.GameLoginReq;

    /// <summary>
    /// Each case holds a description, the place, the fault and the key of the text the player must
    /// be told. The place is an object because it is either a path or a command number. A refusal
    /// with a code can have its own text: 3001 from the game server leads to ERROR.3001.
    /// </summary>
    public static TheoryData<string, object, Fault, string> Faults => new()
    {
        { "the account service refuses", AppUpdate, new Fault(FaultKind.Refuse, 1000), "Common.BadNetwork.Tips4" },
        { "the account service cuts the line", AppUpdate, new Fault(FaultKind.Cut), "Common.BadNetwork.Tips4" },
        { "no session", PreLogin, new Fault(FaultKind.Ignore), "Common.BadNetwork.Tips" },
        { "no readable session", PreLogin, new Fault(FaultKind.Garble), "Common.BadNetwork" },
        { "no readable bytes", PreLogin, new Fault(FaultKind.Rubbish), "Common.BadNetwork.Tips" },
        { "the game server knows a reason", GameLogin, new Fault(FaultKind.Refuse, 3001), "ERROR.3001" },
        { "the game server is silent", GameLogin, new Fault(FaultKind.Ignore), "Common.BadNetwork" },
        { "the game server cuts the line", GameLogin, new Fault(FaultKind.Cut), "Common.BadNetwork" },
        { "no player data", WebLogin, new Fault(FaultKind.Ignore), "Common.BadNetwork.Tips" },
        { "refused player data", WebLogin, new Fault(FaultKind.Refuse, 5), "Common.LoadConfigFail" },
        { "unreadable player data", WebLogin, new Fault(FaultKind.Garble), "Common.BadNetwork.Tips" },
    };

    [Theory]
    [MemberData(nameof(Faults))]
    public void EveryFailureEndsAtAButtonThatWorks(string what, object where, Fault fault, string message)
    {
        // This compares the text with the constant, so a command number simply doesn't match.
        bool isAtStart = where is AppUpdate;
        // LoginRun calls this after its server has started and before the client's first frame.
        using var game = new LoginRun(server =>
        {
            if (isAtStart)
                server.Faults.Set(AppUpdate, fault);
        });
        if (!isAtStart)
        {
            game.UntilButtons();
            if (where is int command)
                game.Server.Faults.Set(command, fault);
            else
                game.Server.Faults.Set((string)where, fault);
            game.Tap("BtnGuest");
            // Without this pause the wait below could be satisfied by the buttons that have just
            // been pressed, before the login has begun.
            game.Seconds(.5f);
        }
        // A silent server costs the client its whole waiting time, so the limit lies far above the
        // usual 40 seconds.
        game.UntilButtons(seconds: 200);
        game.UntilTold(message, what);

        game.Server.Faults.Clear();
        game.CloseDialogs();
        game.Tap("BtnGuest");
        game.UntilMainScene();
    }

    [Fact]
    public void WhoWaitsForASilentServerReadsThatTheGameKeepsTrying()
    {
        using var game = new LoginRun(server => server.Faults.Set(AppUpdate, new Fault(FaultKind.Ignore)));
        game.Until("words under the bar", () => game.Sees("Progress/Late"), seconds: 15);
        // Nothing is tapped after this, so one of the client's own repeated requests has to get
        // through and bring the buttons.
        game.Server.Faults.Clear();
        game.UntilButtons(seconds: 60);
        game.Tap("BtnGuest");
        game.Check("a new bar begins without them", () => game.Sees("Progress/Late"), false);
        game.UntilMainScene();
    }

    [Fact]
    public void ContentThatIsAwayOrWrongIsAskedForAgain()
    {
        // The service answers in good order but names another table, so the failure comes from the
        // content and not from the connection.
        using var game = new LoginRun(server => server.Faults.Change<AccAppUpdateRsp>(reply => reply.ResourceInfo.ConfigMD5 = "config_md5_0.json"));
        game.UntilButtons(seconds: 100);
        game.UntilTold("Common.LoadConfigFail", "wrong table");
        // The reply is still wrong, so this press has to fail too and lead back to the buttons.
        // The one after Clear succeeds.
        game.Tap("BtnGuest");
        game.Seconds(.5f);
        game.UntilButtons(seconds: 100);

        game.Server.Faults.Clear();
        game.Tap("BtnGuest");
        game.UntilMainScene();
    }

    [Fact]
    public void DamagedFilesOfTheLastRunDoNoHarm()
    {
        using var game = new LoginRun();
        game.UntilButtons();
        game.Tap("BtnGuest");
        game.UntilMainScene();
        int uid = Global.UserData.Uid;
        // Reads the folder anew at each call, since bundles arrive while the game is running.
        string[] Bundles() => Directory.GetFiles(DataFolder.File(AssetBundleConst.AssetBundleFolder));
        game.Until("something is fetched ahead", () => Bundles().Length > 0, 60);
        var fetched = new FileInfo(Bundles()[0]);
        long size = fetched.Length;
        // Cuts the files to their first half, so 101 bytes become 50. The credentials are spared
        // because the guest is expected to return under the same id.
        foreach (string file in Directory.EnumerateFiles(DataFolder.Path, "*", SearchOption.AllDirectories))
            if (!Path.GetFileName(file).StartsWith("credentials") && Path.GetFileName(file) != "settings.json")
                File.WriteAllBytes(file, File.ReadAllBytes(file)[..(int)(new FileInfo(file).Length / 2)]);
        game.Begin();
        game.UntilButtons();
        game.Tap("BtnGuest");
        game.UntilMainScene();
        Assert.Equal(uid, Global.UserData.Uid);
        // A FileInfo keeps the length it has once read, so each try makes a new one to see the
        // file as it is now.
        game.Until("the half bundle is whole again", () => new FileInfo(fetched.FullName).Length == size, 60);
    }

    /// <summary>As with a full disk: every folder of downloads refuses to take a file.</summary>
    [Fact]
    public void NothingHasToBeKept()
    {
        using var game = new LoginRun();
        game.UntilButtons();
        // An empty file takes the name of each folder, so nothing can be written below that path
        // and the folder can't be created again either.
        foreach (string folder in Directory.GetDirectories(DataFolder.Path))
        {
            Directory.Delete(folder, recursive: true);
            File.WriteAllText(folder, "");
        }
        Assert.NotEmpty(Directory.GetFiles(DataFolder.Path));
        game.Begin();
        game.UntilButtons();
        game.Tap("BtnGuest");
        game.UntilMainScene();
    }
}
