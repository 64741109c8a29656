using System.Collections;

namespace Snoutkin.Client;

public enum LoginStatus { None, CheckUpgrade, PlatformAuth, ReadyToLogin, Login, LoadResource, InitializeGame }

/// <summary>Leads from the login window into the game. It lives through logouts.</summary>
public sealed class LoginMgr : Component
{
    private static LoginMgr? s_instance;

    public static LoginMgr Instance => s_instance.IsAlive() ? s_instance : null!;

    public LoginStatus LoginStatus { get; private set; }

    /// <summary>Where this version gets its content.</summary>
    public AccAppUpdateRsp? UpdateInfo { get; private set; }

    protected override void Awake() => s_instance = this;

    public IEnumerator ShowLoginLayer()
    {
        yield break;
    }

    public IEnumerator ChangeToLoginScene()
    {
        yield break;
    }

    /// <summary>The game server did not take the session: a new one is asked for.</summary>
    public void ReLogin() { }
}
