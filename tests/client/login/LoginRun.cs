/*
 * Runs the client from its start scene against a game server of its own, with the files of both in
 * a temporary folder that Dispose deletes. The constructor sets up content, folders and
 * preferences, starts the server, lets the caller change it and then calls Begin. Begin resets the
 * client's static state and adds the StartScene, and tests call it again to play a restart. During
 * the frames BeforeFrame gathers the shown texts in Told, so WasTold and UntilTold also find
 * messages that have already gone.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Content;
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The program from its first frame, against its own servers, with files of its own.</summary>
public sealed class LoginRun : EngineRun
{
    private readonly string _folder = Directory.CreateTempSubdirectory("snoutkin-login-").FullName;
    private readonly Answers _answers;

    /// <param name="prepare">Changes the servers before the client asks them anything.</param>
    public LoginRun(Action<GameServer>? prepare = null) : base(new DateTimeOffset(2026, 3, 14, 12, 0, 0, TimeSpan.Zero))
    {
        // The server doesn't exist yet, so a function is passed that reads the property when it is
        // needed.
        _answers = new Answers(Clock, () => Server);
        BuiltContent.Open();
        Utils.StreamingAssets = Folders.Shipped;
        DataFolder.Use(Path.Combine(_folder, "client"));
        DevicePrefs.DeleteAll();
        // Spares the tests the consent panel, which would otherwise stand between the guest button
        // and the game.
        DevicePrefs.SetInt(PrefsKeys.AgreedPolicy, 1);
        WebCall.Send = static post => new WebCall(post);
        StartServer();
        prepare?.Invoke(Server);
        Debug.enabled = true;
        Begin();
    }

    /// <summary>Holds the files of the client and those of the servers.</summary>
    public string Folder => _folder;

    public GameServer Server { get; private set; } = null!;

    /// <summary>Everything that notices and dialogs have said.</summary>
    public HashSet<string> Told { get; } = [];

    /// <summary>By the key of the text, or of the texts that begin with it.</summary>
    public bool WasTold(string key) => Told.Any(told => told.Contains(Language.GetText(key) is { Length: > 0 } text ? text : "?", StringComparison.Ordinal))
        || Enumerable.Range(1, 4).Any(n => Told.Any(told => Language.GetText(key + n) is { Length: > 0 } text && told.Contains(text, StringComparison.Ordinal)));

    /// <summary>Messages wait for each other, and how long depends on their text.</summary>
    public void UntilTold(string key, string why)
    {
        // Stops as soon as the text has been seen. Told is not emptied by Begin, so a message from
        // before this call, or from an earlier start, counts as well.
        for (int i = 0; i < 15 && !WasTold(key); i++)
            Seconds(1);
        Assert.True(WasTold(key), $"{why}: the player saw only {string.Join(" | ", Told)}");
    }

    private void StartServer()
    {
        // Port 0 lets the system pick a free port, so the address is known only after the start
        // and is then handed to the client. Server and client share one Clock, so time moved by a
        // test passes for both. The call blocks because a constructor can't await.
        Server = GameServer.Start(new ServerOptions
        {
            DataFolder = Path.Combine(_folder, "server"),
            ContentFolder = Folders.Server,
            Port = 0,
            Delay = false,
            Neighbours = false,
            Seed = 7,
            Time = Clock,
        }).GetAwaiter().GetResult();
        PointTo(Server.Address);
    }

    /// <summary>
    /// Changes only the built-in text. It has to run before Begin, which makes GameConfig forget
    /// what it has read.
    /// </summary>
    public static void PointTo(string address) => BuiltInText.Replace(GameConfig.GameConfigFileName,
        new JObject { ["app_config"] = new JObject { ["cgi"] = address, ["app_platform"] = "snoutkin" } }.ToString());

    /// <summary>A new process with the same files.</summary>
    public void Begin()
    {
        // On the first start there may be no GameManager yet. Later the old session is ended
        // before the stage it belongs to is reset.
        if (GameManager.Instance is { } old)
            old.gameSocket.EndSession();
        Stage.Reset();
        BuiltInText.Replace(nameof(GameSettings), """{"cgiType":3}""");
        // Static state outlives a restart within one test process, so what a real start would find
        // fresh is reset by hand here, and a new static cache in the client needs its line too.
        // Files and preferences stay, which is how a login can be remembered.
        GameSettings.Forget();
        GameConfig.Forget();
        Language.Forget();
        I18NManager.Reset();
        LoginPlatformManager.Forget();
        FacebookUtils.Forget();
        // Handlers of the old scene would otherwise answer the events of the new one.
        EventCenter.RemoveAll();
        (Global.UserData, Global.GameStatus, Global.autoLoginType, Global.loginType) = (new UserData(), GameStatus.Login, -1, -1);
        Global.IsAppStoreVerify = false;
        Global.Assets.Forget();
        GameConfig.DomainUrl = "";
        // Comes last, because the scene starts out from the state reset above.
        new Node("StartScene", Stage.Root).Add<StartScene>();
    }

    protected override void BeforeFrame()
    {
        _answers.Wait();
        // Texts are gathered on every tenth frame, so one that shows for less than that can be
        // missed. Until there is a canvas there is nothing to read.
        if (GameTime.Frame % 10 != 0 || Global.Canvas is not { } canvas)
            return;
        // Words in other layers don't count as told.
        foreach (var layer in (Canvas[])[canvas.Popup, canvas.Info, canvas.Top])
            foreach (var text in layer.Node.GetAllInChildren<Text>())
                if (text.IsActiveAndEnabled && text.Content.Length > 0)
                    Told.Add(text.Content);
    }

    /// <summary>Presses what a message asks to be pressed.</summary>
    public void CloseDialogs()
    {
        // No button is tapped here: the manager closes the windows itself, and the second after it
        // lets them leave.
        UIManager.Instance.CloseAllWinNotBottom();
        Seconds(1);
    }

    /// <summary>
    /// The guest button alone is not enough, since a bar on show means that loading or a login is
    /// still going on.
    /// </summary>
    public void UntilButtons(float seconds = 40) => Until("the login buttons are there", () => Sees("BtnGuest") && !Sees("Progress/Bar"), seconds);

    /// <summary>
    /// The status can be Playing while the login layer still covers the scene, so its logo has to
    /// be gone too.
    /// </summary>
    public void UntilMainScene() => Until("the main scene is there", () => Global.GameStatus == GameStatus.Playing && !Sees("UILoginLayer/Logo"), 30);

    public override void Dispose()
    {
        // The client ends first, then the server, and the folder goes last because both keep files
        // in it; a file still open could stop the deletion.
        GameManager.Instance?.gameSocket.EndSession();
        Frames(2);
        (Global.UserData, Global.GameStatus) = (new UserData(), GameStatus.Login);
        Debug.enabled = false;
        base.Dispose();
        Server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        Directory.Delete(_folder, recursive: true);
    }
}
