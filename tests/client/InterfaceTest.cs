using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>The game as it stands behind the login window: managers, canvas, shared assets; no server, no main screen.</summary>
public abstract class InterfaceTest : PictureTest
{
    protected InterfaceTest()
    {
        NewNode(nameof(GameManager)).Add<GameManager>();
        GameManager.Instance.InitMgr();
        AssetPaths.Find<Template>("Assets/Common/Root")!.Create(Stage.Root).Name = "Root";
        CoroutineProxy.StartWithoutStop(Global.Assets.PreloadOnStartup());
        Frame();
        var shared = CoroutineProxy.StartWithoutStop(Global.Assets.LoadGameGlobalAsset());
        Until("the shared assets are there", () => shared.IsDone);
        StartSession();
    }

    /// <summary>As a login ends: only now do the states let the player in.</summary>
    protected void StartSession()
    {
        Global.UserData = new UserData { Guide = 1 };
        Global.GameStatus = GameStatus.Playing;
        EventCenter.Invoke(EventNames.GameStart);
        GameStateMgr.Instance.InputEnabled.SetValue(false, GameStateChannel.Game);
        GameStateMgr.Instance.InputEnabled.SetValue(true, GameStateChannel.Game);
        // Who asks for tables at the start hears here that there are none.
        Frames(8);
        Lines.RemoveAll(static line => line.Text.Contains("configKey") || line.Text.Contains("Request Config Fail"));
    }

    public override void Dispose()
    {
        Global.GameStatus = GameStatus.Login;
        Global.UserData = new UserData();
        base.Dispose();
    }

    /// <summary>Opens a window as features do, and waits until it stands.</summary>
    protected UIWin Open(WinID id, object? param = null, Action<object?>? onClose = null)
    {
        var opening = UIManager.Open(id, param, onClose);
        Until($"{id} is open", () => opening.IsDone);
        Seconds(.7f);
        return UIManager.Instance.GetWinInstance(id) ?? throw new RunException($"{id} has no template");
    }

    /// <summary>A quiet ground, so that a picture shows a window as over the game.</summary>
    protected static void ShowGround()
    {
        var ground = new Node("Ground", Global.Canvas.Scene.Node);
        ground.Stretch();
        ground.Add<Image>().Sprite = AssetPaths.Find<Sprite>("Assets/Common/Scene/Sky");
    }
}
