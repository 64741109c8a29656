using System.Collections;

namespace Snoutkin.Client;

/// <summary>One way to log in: the device's guest account, or an outside account.</summary>
public interface ILoginPlatform
{
    int LoginPlatformType { get; }
    string GetLoginFailTipsKey(bool isCancel);
    void InitializePlatform();
    void DestroyPlatform();

    /// <summary>Asks who the player is, and answers through one of the two callbacks.</summary>
    void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord);

    void StartBindAccount(LoginUserDataBase userData);
    void PostProcessLoginFail();
    void Logout();
    WebForm? CreateLoginForm(LoginUserDataBase userData);
    void FulfilLoginRequestForm(WebForm form);
    void OpenUrl(string url);
    void StoreUserData(LoginUserDataBase userData);
    bool IsGuest();
    void Freeze();
    void Unfreeze();
    LoginUserDataBase? RetrieveUserData();

    /// <summary>The older way in, by a form.</summary>
    IEnumerator LoginRequest(WebForm form, Action<HTTPOperation> onResult);

    /// <summary>Trades the account for a game session and opens the game socket.</summary>
    IEnumerator PreLoginRequest(Action<HTTPPbOperation> onResult);

    void OnWxTokenHandler(object? result);
}

/// <summary>What a platform found out about the player.</summary>
public class LoginUserDataBase
{
    public virtual bool DataValid => true;
}

public sealed class PlatformUserDataGuest : LoginUserDataBase;
