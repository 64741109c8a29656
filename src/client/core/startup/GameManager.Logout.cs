using System.Collections;

namespace Snoutkin.Client;

// The end of a session and the beginning of the next.
public sealed partial class GameManager
{
    private const float LogoutSeconds = 3;

    private Routine? _logout;
    private bool _isEndingSession;

    /// <param name="args">The login type to log in with at once, or nothing.</param>
    private void OnLogOut(object? args)
    {
        Global.autoLoginType = args is int loginType ? loginType : Global.NoLoginType;
        // While a session ends, a second wish only changes where that leads.
        if (_isEndingSession)
            return;
        _logout?.Stop();
        _logout = StartRoutine(Logout());
    }

    private IEnumerator Logout()
    {
        yield return EndSession();
        yield return LoginMgr.Instance.ChangeToLoginScene();
        Global.Canvas?.Reset();
    }

    private IEnumerator EndSession()
    {
        _isEndingSession = true;
        gameSocket.EndSession();
        // A prize that came now would count for a player who is not there yet.
        _webSocketClient?.Disconnect();
        Global.GameStatus = GameStatus.Login;
        Global.UserData = new UserData();
        StopAll();
        Tween.KillAll();
        ShowOnTop(Global.Assets.LogoutLoadingPrefab);
        // Wheel and windows still move, and one step that ends begins the next: none of them gets further than that.
        for (double end = GameTime.Now + LogoutSeconds; GameTime.Now < end;)
        {
            StopAll();
            yield return null;
        }

        EventCenter.RemoveAll();
        AddEventListeners();
        PhysicalBtnBack.Init();
        RebuildSession();
        GameAssetsManager.Instance.ClearLoadRequest();
        _isEndingSession = false;
    }

    /// <summary>A login on its way would go on into the next login window, managers and windows would ask for a player who has left.</summary>
    private void StopAll()
    {
        LoginMgr.Instance.StopAllRoutines();
        Routines.StopAllUnder(_gameObject);
        if (Global.Canvas is { } canvas)
            foreach (var layer in (Canvas[])[canvas.Scene, canvas.Content, canvas.Popup, canvas.Info])
                Routines.StopAllUnder(layer.Node);
        CoroutineProxy.StopAll();
    }

    private void RebuildSession()
    {
        _gameObject.DestroyNow();
        CreateSessionObject();
        InitMgr();
    }
}
