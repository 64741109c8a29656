using System.Collections;

namespace Snoutkin.Client;

/// <summary>Root of the game: builds what lives for the whole run, drives it every frame, and renews the session at a logout.</summary>
public sealed partial class GameManager : Component
{
    private static GameManager? s_instance;

    private Node _gameObject = null!;
    private WebSocketClient? _webSocketClient;
    private Node? _loadingGO;

    /// <summary>Null before the start-up has made it; everybody else can rely on it.</summary>
    public static GameManager Instance => s_instance.IsAlive() ? s_instance : null!;

    public GameSocket gameSocket { get; private set; } = null!;

    /// <summary>The accepted reply of the pre-login; none while logged out.</summary>
    public AccPreLoginRsp? accPreLogin { get; set; }

    protected override void Awake()
    {
        Instance?.Remove();
        s_instance = this;
        InitChangelessMgr();
        CreateSessionObject();
        AddEventListeners();
        Stage.Quitting += OnApplicationQuit;
        Button.OnStillWorking = static () => TopTip.Show(Language.GetText("Store.Tips.LoadingProduct"));
    }

    private void InitChangelessMgr()
    {
        Node.Add<GameTrackerMgr>();
        Node.Add<LoginMgr>();
        Node.Add<UIManager>();
        Node.Add<GameUpdateMgr>();
        Node.Add<ConfigCenterMgr>();
        gameSocket = new GameSocket();
        HublineContext.Instance.AddPlugin<TKLoggerPlugin>();
        HublineContext.Instance.AddPlugin<NetStatPlugin>();
    }

    private void CreateSessionObject()
    {
        _gameObject = new Node("GameLogicMgr", Stage.Root);
        Recount.Forget();
    }

    private void AddEventListeners() => EventCenter.AddListener(EventNames.Logout, OnLogOut);

    protected override void Start() => PhysicalBtnBack.Init();

    protected override void Update()
    {
        if (PlayerInput.WasPressed(Key.Escape))
            PhysicalBtnBack.OnClick();
        gameSocket.Update();
    }

    protected override void OnDestroy()
    {
        Stage.Quitting -= OnApplicationQuit;
        _webSocketClient?.Disconnect();
    }

    private static void OnApplicationQuit() => LoggerManager.Instance.FlushWriteLog();

    /// <summary>Gives the session object its managers.</summary>
    public void InitMgr()
    {
        foreach (var add in SessionManagers.All)
            add(_gameObject);
        SessionManagers.AreMade = true;
    }

    /// <summary>Shows or hides the common loading overlay.</summary>
    public void ToggleLoading(bool show)
    {
        if (!show)
        {
            _loadingGO?.DestroyNow();
            _loadingGO = null;
        }
        else if (!_loadingGO.IsAlive())
        {
            _loadingGO = ShowOnTop(Global.Assets.CommonLoadingPrefab);
        }
    }

    private static Node? ShowOnTop(Template? overlay) => Global.Canvas is { } canvas ? overlay?.Create(canvas.Top.Node) : null;

    /// <summary>The main scene, step by step; the callback hears whether the island stands.</summary>
    public IEnumerator LoadGameScene(Action<bool>? callback)
    {
        yield return GameBackGround.LoadAssetAndCreate();
        yield return UIMainMgr.Instance.LoadAssetAndCreate();
        yield return WheelMgr.Instance.LoadPlayButton();
        yield return UIManager.Instance.OpenWin(WinID.UIMainEntrance);
        yield return UIManager.Instance.OpenWin(WinID.UIMainMenuPanel);
        yield return WheelMgr.Instance.LoadWheel();
        yield return IslandMgr.Instance.LoadIslandAssetAndCreate(false, callback);
        EventCenter.Invoke(EventNames.RefreshPlayButton);
    }

    /// <summary>After a success input stays off: the login switches it on when the game has started.</summary>
    public IEnumerator LoadIslandAssetBundle(Action<bool>? callback)
    {
        var input = GameStateMgr.Instance.InputEnabled;
        input.SetValue(false, GameStateChannel.GameState);
        bool isLoaded = true, hasEnded = false;
        try
        {
            yield return IslandMgr.Instance.LoadIslandAsset(false, island =>
            {
                isLoaded = island != null;
                callback?.Invoke(isLoaded);
            });
            hasEnded = true;
        }
        finally
        {
            if (!hasEnded || !isLoaded)
                input.SetValue(true, GameStateChannel.GameState);
        }
    }
}
