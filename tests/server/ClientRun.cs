using System.Collections;
using Snoutkin.Client;
using Snoutkin.Client.Tests;
using Snoutkin.Engine;
using Snoutkin.Protocol;

namespace Snoutkin.Server.Tests;

/// <summary>
/// The client's network without its screens, in a clock that the test turns, against real servers in the same process. They
/// share the clock, so that a late answer is late for both.
/// </summary>
public sealed class ClientRun : EngineRun
{
    private static readonly DateTimeOffset Noon = new(2026, 3, 14, 12, 0, 0, TimeSpan.Zero);

    private readonly TestServer _test;
    private readonly Answers _answers;
    private readonly string _folder = Directory.CreateTempSubdirectory("snoutkin-client-").FullName;

    public ClientRun() : base(Noon)
    {
        _test = TestServer.Start(time: Clock).GetAwaiter().GetResult();
        _answers = new Answers(Clock, () => Server);
        DevicePrefs.DeleteAll();
        DataFolder.Use(_folder);
        BuiltInText.Replace(nameof(GameSettings), """{"cgiType":3}""");
        GameConfig.CgiBaseUrl = Server.Address;
        GameConfig.DomainUrl = "";
        Global.UserData = new Client.UserData { Guide = 1 };
        Client.Debug.enabled = true;
        EventCenter.RemoveAll();
        NewManagers();
        Client.Language.Initialize();
    }

    public GameServer Server => _test.Server;
    public static GameSocket Socket => GameManager.Instance.gameSocket;
    public static ConfigCenterMgr Tables => ConfigCenterMgr.Instance;

    /// <summary>What the player was told.</summary>
    public int Toasts
    {
        get
        {
            lock (Lines)
                return Lines.Count(static l => l.Text.Contains("toast:"));
        }
    }

    /// <summary>No answer tells that a connection was cut: without a moment for other threads game time runs ahead of that news.</summary>
    protected override void BeforeFrame()
    {
        Thread.Sleep(1);
        _answers.Wait();
    }

    /// <summary>A new start of the program with the same files.</summary>
    public static void NewManagers()
    {
        var managers = new Node("GameManager", Stage.Root).Add<GameManager>();
        managers.InitMgr();
    }

    public void Play(IEnumerator steps, float seconds = 30)
    {
        var routine = CoroutineProxy.Start(steps);
        Until("the steps end", () => routine.IsDone, seconds);
    }

    /// <summary>The way into the game, without a window.</summary>
    public void LogIn() => Play(LogInSteps());

    private static IEnumerator LogInSteps()
    {
        var update = HTTP.SendRequest(URLs.AccSrvAppUpdateCheck, new AccAppUpdateReq());
        yield return update;
        var place = update.GetProtoData(AccAppUpdateRsp.Parser)!;
        GameConfig.DomainUrl = place.DomainUrl;
        yield return Tables.InitAndPreLoad(place.ResourceInfo.CdnHost + place.ResourceInfo.ResourcePath, place.ResourceInfo.ConfigMD5);

        var login = HTTP.SendRequest(URLs.AccSrvPreLogin, new AccPreLoginReq { DeviceID = "test", GuestToken = DevicePrefs.GetString(PrefsKeys.GuestToken) });
        yield return login;
        var session = GameManager.Instance.accPreLogin = login.GetProtoData(AccPreLoginRsp.Parser)!;
        DevicePrefs.SetString(PrefsKeys.GuestToken, session.GuestToken);
        bool isOpen = false;
        Socket.Connect(result => isOpen = result == GameSocket.GameSocketConnectResult.success);
        yield return Wait.Until(() => isOpen);

        GameLoginRsp? player = null;
        yield return GameSocket.SendProto((int)CMD.GameLoginReq, new GameLoginReq { SessionKey = session.SessionID }, (_, reply) => player = reply as GameLoginRsp);
        var user = Global.UserData;
        (user.Uid, user.Name, user.MtKey, user.Skey) = (int.Parse(player!.UID), player.Profile.Name, player.MtKey, player.SKey);
        var data = HTTP.SendRequest(URLs.GameInfoLogin);
        yield return data;
        user.SocketUrlList.AddRange(JsonUtils.GetArray(data.GetJsonData(), "BRODACAST_URL").Select(JsonUtils.ToString));
    }

    public override void Dispose()
    {
        Socket.EndSession();
        Frames(2);
        Global.UserData = new Client.UserData();
        Client.Debug.enabled = false;
        base.Dispose();
        _test.DisposeAsync().AsTask().GetAwaiter().GetResult();
        Directory.Delete(_folder, recursive: true);
    }
}
