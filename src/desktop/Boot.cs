using System.Collections;
using Newtonsoft.Json.Linq;
using Snoutkin.Client;
using Snoutkin.Content;
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Desktop;

/// <summary>Gets content and servers ready while the window already stands, then hands over to the game.</summary>
internal sealed class Boot(Options options) : Component
{
    private const string GameConfigText = "GameConfig/Game";

    private GameServer? _server;
    private bool _isServerDone;

    /// <summary>Why the game could not begin.</summary>
    public string? Failure { get; private set; }

    protected override void Start() => StartRoutine(Begin());

    private IEnumerator Begin()
    {
        // An installed program has no sources beside it, and all content is built.
        if (Directory.Exists(Folders.Content))
        {
            var content = new Background<ContentResult>(() => ContentBuilder.Build(Folders.Content, Folders.Output, Console.WriteLine));
            yield return content.Done;
            if (content.Error != null)
            {
                Fail(content.Error.Message);
                yield break;
            }
            Utils.StreamingAssets = Folders.Shipped;
        }
        string? address = options.Server;
        if (address == null)
        {
            _ = StartServer();
            yield return Wait.Until(() => _isServerDone);
            address = _server?.Address;
        }
        if (address == null)
            yield break;
        PointTo(address);
        Node.Add<StartScene>();
        Remove();
    }

    private async Task StartServer()
    {
        try
        {
            // On another thread: whatever the servers do first must not hold up the window.
            _server = await Task.Run(() => GameServer.Start(new ServerOptions
            {
                DataFolder = DataFolder.File("server"),
                ContentFolder = Directory.Exists(Folders.Server) ? Folders.Server : null,
                Seed = options.Seed,
                Log = Log.Info,
            }));
        }
        catch (Exception e)
        {
            Fail($"the servers did not start: {e.Message}");
        }
        _isServerDone = true;
    }

    public async Task StopServer()
    {
        if (_server != null)
            await _server.DisposeAsync();
    }

    private void Fail(string reason)
    {
        Failure = reason;
        Host.Current.CloseWindow();
    }

    /// <summary>The client knows its servers by its configuration text alone.</summary>
    private static void PointTo(string address)
    {
        var config = JObject.Parse(BuiltInText.Read(GameConfigText) ?? """{"app_config":{}}""");
        var app = (JObject)config["app_config"]!;
        app["cgi"] = address;
        app["report_cgi"] = address + "report_cgi";
        BuiltInText.Replace(GameConfigText, config.ToString());
    }
}
