/*
 * Logs the player in through the Facebook client and keeps the access token on the device. Login
 * waits for the client if needed, then LoginWithClient either uses its present session or asks for
 * permissions, and OnLoginSuccess or OnLoginResult informs the caller. User data and callbacks are
 * static, so a new Login on any instance replaces the callbacks of the one before. Logout clears
 * them together with the token and the client's session.
 */
using System.Globalization;
using ProtoLoginType = Tarnwick.Com.Orbelle.Proto.LoginType;

namespace Snoutkin.Client;

/// <summary>What Facebook tells about the player. The game itself needs none of it.</summary>
public sealed class FacebookUserData : LoginUserDataBase
{
    public string uid = "", nick = "", email = "", gender = "", access_token = "";
}

/// <summary>Logs in with a Facebook account. Everything it knows counts for all its instances.</summary>
public sealed partial class LoginPlatformFacebook : LoginPlatformMono
{
    /// <summary>Seconds.</summary>
    public const long TokenMaxCacheTime = 604800;

    private static FacebookUserData userData = new();
    private static Action<LoginUserDataBase>? successCallback;
    private static Action<bool, string>? failCallback;
    private static Action<bool>? initCallback;

    private static IFacebookClient Client => FacebookUtils.Client;

    public override int LoginPlatformType => LoginType.Facebook;
    public override ProtoLoginType GetLoginType() => ProtoLoginType.Facebook;
    public override string GetLoginFailTipsKey(bool isCancel) => "Common.connectFBFailed";
    /// <summary>
    /// A failed login also removes the saved token, so it cannot stand in at the next attempt.
    /// </summary>
    public override void PostProcessLoginFail() => Logout();
    public override string GetAccessToken() => AccessToken;
    public override LoginUserDataBase RetrieveUserData() => userData;

    /// <summary>
    /// The token comes from AccessToken; the data passed in is not read.
    /// </summary>
    public override WebForm CreateLoginForm(LoginUserDataBase data) => new() { { "loginType", LoginType.Facebook }, { "access_token", AccessToken } };

    protected override void OnStubStart() => FacebookUtils.InitSdk(OnInitComplete);

    protected override void OnStubApplicationPause(bool paused)
    {
        // Reports the return to the foreground, but not before the client is ready.
        if (!paused && Client.IsInitialized)
            Client.ActivateApp();
    }

    private static void OnInitComplete()
    {
        Client.ActivateApp();
        // OnStubStart and Login may both have queued this method. The first run takes the waiting
        // login, and the second finds null, so the login starts once.
        var callback = initCallback;
        initCallback = null;
        callback?.Invoke(true);
    }

    public override void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord)
    {
        (successCallback, failCallback) = (onSuccess, onFail);
        if (Client.IsInitialized)
        {
            LoginWithClient(isUseLocalRecord);
            return;
        }
        // Set before InitSdk, which may call back at once when the client is ready.
        initCallback = LoginWithClient;
        FacebookUtils.InitSdk(OnInitComplete);
    }

    private static void LoginWithClient(bool isUseLocalRecord)
    {
        // The present session counts only if the caller allows it; otherwise the client is asked
        // again, even when somebody is logged in.
        if (isUseLocalRecord && Client.IsLoggedIn)
            OnLoginSuccess();
        else
            Client.LogInWithReadPermissions(["email", "user_friends"], OnLoginResult);
    }

    private static void OnLoginResult(bool cancelled, string error)
    {
        // The client's state decides, not the arguments, which serve only to explain a failure.
        if (Client.IsLoggedIn)
        {
            OnLoginSuccess();
            return;
        }
        // Ends the client's session alone; the saved token goes with Logout.
        LogoutFacebook();
        var callback = failCallback;
        (successCallback, failCallback) = (null, null);
        callback?.Invoke(cancelled, error);
    }

    private static void OnLoginSuccess()
    {
        // Saves the token with the current second, so its time starts anew with each successful
        // login.
        LocalCachedAccessToken = AccessToken;
        successCallback?.Invoke(userData);
        Global.IsHideShareEntry = Global.IsAppStoreVerify;
    }

    public override void Logout()
    {
        base.Logout();
        // The empty value makes the setter delete the key.
        LocalCachedAccessToken = "";
        (successCallback, failCallback, initCallback) = (null, null, null);
        userData = new FacebookUserData();
        // Needed besides deleting the saved token, since AccessToken prefers the one that the
        // client holds.
        LogoutFacebook();
    }

    public static void LogoutFacebook() => Client.LogOut();

    /// <summary>The client's own token; for some days the last known one stands in for it.</summary>
    public static string AccessToken => Client.AccessToken is { Length: > 0 } token ? token : LocalCachedAccessToken;

    /// <summary>Kept with the second in which it was saved.</summary>
    public static string LocalCachedAccessToken
    {
        get
        {
            // "abc|1000" splits into the token and its second. A value without "|" counts as saved
            // just now and is returned as it is; a second that cannot be read becomes 0, which
            // makes the token too old.
            string[] parts = DevicePrefs.GetString(PrefsKeys.LocalCachedAccessToken).Split('|');
            long saved = parts.Length == 1 ? Clock.UtcSeconds
                : long.TryParse(parts[1], NumberStyles.Integer, CultureInfo.InvariantCulture, out long seconds) ? seconds : 0;
            // The limit itself still counts: an age of 604800 seconds returns the token, 604801 an
            // empty string.
            return Clock.UtcSeconds - saved <= TokenMaxCacheTime ? parts[0] : "";
        }
        private set
        {
            // Without a token the key is removed, so that no bare "|" and time remain.
            if (value.Length == 0)
                DevicePrefs.DeleteKey(PrefsKeys.LocalCachedAccessToken);
            else
                DevicePrefs.SetString(PrefsKeys.LocalCachedAccessToken, $"{value}|{Clock.UtcSeconds}");
        }
    }
}
