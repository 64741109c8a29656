/*
 * Wires the template's buttons by name to helpers of TestTool, GameConfig, GameDebuger and others,
 * offers a choice of server address and takes typed commands. Awake sets the handlers and starts
 * with the panel closed. Update hides the open button when play begins and brings it back when
 * play ends.
 */
namespace Snoutkin.Client;

/// <summary>The testers' small panel on the login window: what has to be chosen before there is a player.</summary>
public sealed class Tester : Component
{
    private const int LookEveryFrames = 58;

    [Child("Open")] private readonly Button _open = null!;
    [Child("Panel")] private readonly Node _panel = null!;
    [Child("Panel/Close")] private readonly Button _close = null!;
    [Child("Panel/Address")] private readonly ToolDropdown _address = null!;
    [Child("Panel/Buttons")] private readonly Node _buttons = null!;
    [Child("Panel/Guest")] private readonly InputField _guest = null!;
    [Child("Panel/Command")] private readonly InputField _command = null!;

    private string _firstAddress = "";
    private bool _isPlaying;

    /// <summary>By the names that the buttons have in the template.</summary>
    private (string Name, Action Run)[] Actions =>
    [
        ("TestEnv", () => TestTool.ChangeCgi(CgiType.Test)),
        ("PreEnv", () => TestTool.ChangeCgi(CgiType.Pre)),
        ("ReleaseEnv", () => TestTool.ChangeCgi(CgiType.Release)),
        ("Log", () => GameDebuger.ExcuteCommand(GameDebuger.CMD_LOG)),
        ("Fps", () => GameDebuger.ExcuteCommand(GameDebuger.CMD_FPS)),
        ("CleanPrefs", DevicePrefs.DeleteAll),
        ("CleanCache", TestTool.ClearBundles),
        ("UnloadResources", GC.Collect),
        ("AppStoreVerify", OnSimulateAppStoreVerify),
        ("ChangePlatform", () => EventCenter.Invoke(EventNames.ChangeTWIosPlatformEvent)),
        ("NewGuest", GameConfig.NewGuest),
        ("SetGuest", () => TestTool.SetGuestMac(_guest.Content.Trim())),
    ];

    protected override void Awake()
    {
        // Kept because OnChangeCgi overwrites CgiBaseUrl; option 0 leads back to it.
        _firstAddress = GameConfig.CgiBaseUrl;
        _open.OnClick = OnOpen;
        _close.OnClick = OnClose;
        // Each name in Actions needs a child of that name with a Button in the template.
        foreach (var (name, run) in Actions)
            _buttons.Find(name)!.Get<Button>()!.OnClick = run;
        _address.SetOptions([_firstAddress, .. GameConfig.DevServers.Values]);
        _address.OnValueChanged = OnChangeCgi;
        _command.OnEndEdit = OnEndEdit;
        OnClose();
    }

    protected override void Update()
    {
        // Looks at the status in one frame of 58 and goes on just when it differs from _isPlaying,
        // so the flip below lands on the current state.
        if (GameTime.Frame % LookEveryFrames != 0 || _isPlaying == (Global.GameStatus == GameStatus.Playing))
            return;
        _isPlaying = !_isPlaying;
        _open.Node.SetActive(!_isPlaying);
    }

    public void OnOpen() => Show(true);
    public void OnClose() => Show(false);

    private void Show(bool isOpen)
    {
        _panel.SetActive(isOpen);
        _open.Node.SetActive(!isOpen);
    }

    private void OnEndEdit(string text)
    {
        // Ending an edit with nothing typed does nothing; otherwise the field is emptied before
        // the command runs.
        if (text.Length == 0)
            return;
        _command.Content = "";
        GameDebuger.ExcuteCommand(text);
    }

    /// <summary>The next login goes to another server, without a new start.</summary>
    private void OnChangeCgi(int index)
    {
        // Index 0 is the address from the start; index 3 is ElementAt(2), the third dev server.
        GameConfig.CgiBaseUrl = index == 0 ? _firstAddress : GameConfig.DevServers.Values.ElementAt(index - 1);
        // Runs on the host that CoroutineProxy.StopAll leaves alone.
        CoroutineProxy.StartWithoutStop(LoginMgr.Instance.ShowLoginLayer());
    }

    private static void OnSimulateAppStoreVerify()
    {
        TopTip.Show("not support yet.");
        GameDebuger.ExcuteCommand(GameDebuger.CMD_AppStoreVerify);
    }
}
