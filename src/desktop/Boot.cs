/*
 * Brings the game up on two tracks. The constructor starts a task that checks or builds the
 * content and, unless a server was named, starts one; meanwhile a routine of the engine shows
 * waiting dots. They meet in the address, whose appearance lets the start scene begin, and in the
 * task's end, which shows whether anything failed. Whoever closes the program calls StopServer,
 * which waits for the task before it disposes of the server.
 */
using System.Collections;
using Newtonsoft.Json.Linq;
using Snoutkin.Client;
using Snoutkin.Content;
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Desktop;

/// <summary>Gets content and servers ready on other threads while the window opens. The game begins as soon as it knows where the servers will be.</summary>
internal sealed class Boot : Component
{
    private const string GameConfigText = "GameConfig/Game";

    private readonly Options _options;
    private readonly bool _isPassing;
    private readonly Task _preparation;
    private readonly BuilderProcess _builder;
    private GameServer? _server;
    /// <summary>
    /// Written by the preparation and polled by the routine on another thread, hence volatile. Once
    /// it is set, the game may begin, so whatever the start scene relies on must be done before.
    /// </summary>
    private volatile string? _address;
    /// <summary>
    /// The builder's latest line. The dots get a delegate and not the text, so they can show later
    /// lines too.
    /// </summary>
    private string _doing = "";

    /// <param name="isPassing">The data folder ends with the run.</param>
    public Boot(Options options, bool isPassing = false)
    {
        (_options, _isPassing) = (options, isPassing);
        _builder = new BuilderProcess(line =>
        {
            Console.WriteLine(line);
            _doing = line;
        });
        // Comes last, as the task may run at once and uses the options and the builder.
        _preparation = Task.Run(Prepare);
    }

    /// <summary>Why the game could not begin.</summary>
    public string? Failure { get; private set; }

    protected override void Start() => StartRoutine(Begin());

    private IEnumerator Begin()
    {
        var dots = new Node("Waiting", Stage.Root).Add(new WaitingDots(() => _doing));
        // The second condition ends the wait when the preparation stops without an address, as
        // after a failed build.
        yield return Wait.Until(() => _address != null || _preparation.IsCompleted);
        dots.Node.Destroy();
        if (_address != null)
        {
            ShowIcon();
            PointTo(_address);
            new Node("Start", Stage.Root).Add<StartScene>();
        }
        // The address can be known while the server is still starting, so the scene may already
        // run here. A failure that comes only now still closes the window.
        yield return Wait.Until(() => _preparation.IsCompleted);
        // A build that fails without an exception leaves Failure null; then only the missing
        // address tells of it.
        if (Failure != null || _address == null)
        {
            Host.Current.CloseWindow();
            yield break;
        }
        if (_server != null)
            new Node("ProgressNews", Stage.Root).Add(new ProgressNews(_server, _isPassing));
        Node.Destroy();
    }

    private static void ShowIcon()
    {
        string file = Path.Combine(Folders.Server, "app", "Icon.png");
        if (Host.Current is Window window && File.Exists(file) && PictureFile.Read(File.ReadAllBytes(file)) is { } icon)
            window.SetIcon(icon);
    }

    /// <summary>
    /// Exceptions end up in Failure instead of in the task, so StopServer can await it without
    /// having them thrown again.
    /// </summary>
    private async Task Prepare()
    {
        try
        {
            ComponentTypes.Register(typeof(StartScene).Assembly, typeof(StartScene).Namespace!);
            if (Folders.IsInstalled)
                InstalledContent.Check(GameFiles.Folder);
            else if (!ContentBuilder.IsCurrent(Folders.Content, Folders.Output) && !await _builder.Build())
                return;
            Utils.StreamingAssets = Folders.Shipped;
            if (_options.Server != null)
                _address = _options.Server;
            else
                await StartServer();
        }
        catch (ContentException e)
        {
            Failure = e.Message;
        }
        catch (Exception e)
        {
            Failure = $"the servers did not start: {e.Message}";
        }
    }

    private async Task StartServer()
    {
        // The port is opened before the server starts, so its address can be given out early and
        // the game need not wait for the rest.
        var port = ServerPort.Open(ServerOptions.UsualPort);
        // A player whose settings are lost is known again before the login window looks for him.
        if (!DevicePrefs.IsPlayerLost)
            _address = port.Addresses.Web;
        _server = await GameServer.Start(new ServerOptions
        {
            DataFolder = DataFolder.File("server"),
            ContentFolder = Folders.Server,
            Seed = _options.Seed,
            Country = _options.Country,
            Tutorial = _options.HasTutorial,
            Everything = _options.HasEverything,
            Log = Log.Info,
        }, port);
        // The token is stored before the address is set below. In this case the address was held
        // back above, so the start scene cannot begin without the token.
        if (DevicePrefs.IsPlayerLost && _server.Readmit(Utils.GetLastLoginUIDFromCache()) is { } token)
            DevicePrefs.SetString(PrefsKeys.GuestToken, token);
        _address = _server.Address;
    }

    /// <summary>
    /// The order matters: the builder is stopped first, as the preparation may be waiting for it,
    /// and only after the preparation has ended is it certain whether there is a server to dispose
    /// of.
    /// </summary>
    public async Task StopServer()
    {
        _builder.Stop();
        await _preparation;
        if (_server != null)
            await _server.DisposeAsync();
    }

    /// <summary>The client knows its servers by its configuration text alone.</summary>
    private void PointTo(string address)
    {
        // Runs before the start scene is added, so that the scene finds the changed text. The
        // paths are appended without a slash of their own, so the address must end with one;
        // Options sees to that for a server named by the player.
        var config = JObject.Parse(BuiltInText.Read(GameConfigText) ?? """{"app_config":{}}""");
        var app = (JObject)config["app_config"]!;
        app["cgi"] = address;
        app["report_cgi"] = address + "report_cgi";
        app["log_report_cgi"] = address + "api/log_report";
        app["log_server"] = address + "logsrv/api";
        if (_options.Server == null && config["other_servers"] is JObject pages)
            (app["fan_page_url"], pages["privacy_policy"], pages["store"]) = (address + "news", address + "privacy", address);
        BuiltInText.Replace(GameConfigText, config.ToString());
        // Other servers that somebody chose in the game would not be there.
        DevicePrefs.DeleteKey(PrefsKeys.GameCgiType);
    }
}
