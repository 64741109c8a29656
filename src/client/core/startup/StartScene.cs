/*
 * Brings the client up in a fixed order. Start sets up logging and configuration, creates the
 * managers and launches StartLogin, a routine that loads the bundles, the manifest, the interface
 * root and the language before it shows the login window. Each yield holds back the steps after
 * it, so a new step belongs behind everything that it uses.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Takes the program from an empty scene to the login window, then goes away.</summary>
public sealed class StartScene : Component
{
    private const string RootPath = "Assets/Common/Root";

    protected override void Start()
    {
        ProtocolLog.Error = text => Debug.LogError(text);
        ProtocolWarmUp.Start();
        GameConfig.InitGameConfig();
        // StartLogin reaches these managers through their Instance, so the components are added
        // before the routine starts.
        CreateManagerRoot();
        StartRoutine(StartLogin());
        NativeInterface.RequestFullScreen();
        if (GameSettings.GameCgiType != CgiType.Release)
            Debug.CatchLog(true);
    }

    private static void CreateManagerRoot()
    {
        var root = new Node(nameof(GameManager), Stage.Root);
        root.Add<GameManager>();
        root.Add<GameAssetsManager>();
        root.Add<AssetBundleManager>();
    }

    private IEnumerator StartLogin()
    {
        GameManager.Instance.InitMgr();
        Debug.EnableDebugLog(true);
        HublineContext.Instance.StartUp();
        TKLogger.SetLevel(TKLogLevel.WARN);
        LoggerManager.Instance.StartUp();
        GameTrackerMgr.Instance.TrackNewUserConversion("1_Launch");
        yield return AssetBundleManager.Instance.Initialize();
        yield return GameAssetsManager.Instance.LoadManifest();

        GameAssetsManager.Instance.SetActiveVariants([Language.CurrentLanguage]);
        GameDebuger.GetInstance();
        yield return LoadGameRoot();

        Language.Initialize();
        yield return Global.Assets.PreloadOnStartup();
        yield return GameGeneralMiniLogicMgr.Instance.GetLoginViewSkin();
        yield return LoginMgr.Instance.ShowLoginLayer();

        // Runs through CoroutineProxy and not on this component, because the next line destroys
        // the node.
        CoroutineProxy.StartWithoutStop(Global.Assets.LoadGameGlobalAsset());
        Node.Destroy();
    }

    /// <summary>
    /// Global.Canvas looks for a node named "Root" under the stage, so the name given here has to
    /// match that search.
    /// </summary>
    private static IEnumerator LoadGameRoot()
    {
        var request = GameAssetsManager.LoadAsset<Template>(RootPath);
        yield return Wait.Until(request.IsLoadComplete);
        if (request.GetAsset(0) is Template template)
            template.Create(Stage.Root).Name = "Root";
        else
            Debug.LogError("load asset Common/Root fail!");
    }
}
