/*
 * Starts a real game server on a temporary folder, points the client's static configuration at it,
 * and runs login and the loading of the wheel as coroutines. A derived test therefore begins with
 * a player who is logged in and a wheel that is ready. The order in the constructor matters:
 * server, addresses, login, view, then two seconds to settle. Give and OnServer reach the player
 * on the server's side, while Player is the client's side of the same person.
 */
using System.Collections;
using Newtonsoft.Json.Linq;
using Snoutkin.Content;
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The wheel and its button against a real server in the same process. Both follow the clock that the test turns.</summary>
public class SpinRun : WheelStage
{
    private readonly string _folder = Directory.CreateTempSubdirectory("snoutkin-spin-").FullName;

    /// <summary>
    /// False through the whole constructor, the base's included, so BeforeFrame takes the base's
    /// way for all frames of login and loading.
    /// </summary>
    private readonly bool _isReady;

    public SpinRun()
    {
        Server = GameServer.Start(new ServerOptions
        {
            DataFolder = _folder, ContentFolder = Folders.Server, Port = 0, Delay = true, Neighbours = false, Seed = 7, Time = Clock,
        }).GetAwaiter().GetResult();
        // Port 0 asks the system for a free port, so the address is known only after the start.
        GameConfig.CgiBaseUrl = Server.Address;
        // Static, so the value of an earlier run could still stand here. LogIn fills it from the
        // first reply.
        GameConfig.DomainUrl = "";
        Run(LogIn());
        Run(LoadView());
        Seconds(2);
        _isReady = true;
    }

    protected GameServer Server { get; }
    protected static UserData Player => Global.UserData;

    protected long OnServer(PropertyType type) => Server.Change(Player.Uid, player => player.Amount(type));
    protected void Give(PropertyType type, long amount) => Server.Change(Player.Uid, player => player.SetAmount(type, amount));

    private static IEnumerator LogIn()
    {
        Global.UserData = new UserData { Guide = 1 };
        var update = HTTP.SendRequest(URLs.AccSrvAppUpdateCheck, new AccAppUpdateReq());
        yield return update;
        var place = update.GetProtoData(AccAppUpdateRsp.Parser)!;
        GameConfig.DomainUrl = place.DomainUrl;
        yield return ConfigCenterMgr.Instance.InitAndPreLoad(place.ResourceInfo.CdnHost + place.ResourceInfo.ResourcePath, place.ResourceInfo.ConfigMD5);
        var login = HTTP.SendRequest(URLs.AccSrvPreLogin, new AccPreLoginReq { DeviceID = "test" });
        yield return login;
        var session = GameManager.Instance.accPreLogin = login.GetProtoData(AccPreLoginRsp.Parser)!;
        bool isOpen = false;
        // The result comes by callback. Anything but success leaves isOpen false, and the
        // coroutine then waits until the time limit of Run.
        GameManager.Instance.gameSocket.Connect(result => isOpen = result == GameSocket.GameSocketConnectResult.success);
        yield return Wait.Until(() => isOpen);
        GameLoginRsp? player = null;
        yield return GameSocket.SendProto((int)CMD.GameLoginReq, new GameLoginReq { SessionKey = session.SessionID }, (_, reply) => player = reply as GameLoginRsp);
        // Set before ParsePB reads the reply, so that the player is built as one who has finished
        // the guide.
        player!.IsGuideComplete = true;
        Player.ParsePB(player);
        var data = HTTP.SendRequest(URLs.GameInfoLogin);
        yield return data;
        Player.LoginRspJson = data.GetJsonData();
        Player.ParseJson();
        Global.GameStatus = GameStatus.Playing;
    }

    /// <summary>The server needs most of the real time while it is asked.</summary>
    protected override void BeforeFrame()
    {
        // The condition of SpinUntil is never true, so a frame without an open request costs about
        // 200 microseconds of real time.
        if (!_isReady || GameManager.Instance.gameSocket.IsWaiting)
            base.BeforeFrame();
        else
            SpinWait.SpinUntil(static () => false, TimeSpan.FromMicroseconds(200));
    }

    public override void Dispose()
    {
        // The session ends first and gets two frames while the server still runs. The folder goes
        // last, after the server that keeps its data there has closed.
        GameManager.Instance.gameSocket.EndSession();
        Frames(2);
        Global.UserData = new UserData();
        base.Dispose();
        Server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        Directory.Delete(_folder, recursive: true);
    }
}
