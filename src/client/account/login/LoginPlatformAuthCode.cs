/*
 * Logs in through Alipay or WeChat, whose apps hand out a code that serves as the access token.
 * The base class keeps the two callbacks and the code; each platform's Login asks its app, and the
 * app's answer arrives later in a token handler. That handler puts the code into access_token,
 * reports success and stores the code. Login has to run before a handler, because it sets the
 * callbacks, and Logout drops them together with the stored code.
 */
using Newtonsoft.Json.Linq;
using ProtoLoginType = Tarnwick.Com.Orbelle.Proto.LoginType;

namespace Snoutkin.Client;

/// <summary>The code that an outside app gave for this login.</summary>
public sealed class PlatformUserDataAP(string token) : LoginUserDataBase
{
    public PlatformUserDataAP(JToken json) : this(JsonUtils.GetString(json, "token")) { }
    public string AccessToken { get; } = token;
}

/// <inheritdoc cref="PlatformUserDataAP"/>
public sealed class PlatformUserDataWx(string token) : LoginUserDataBase
{
    public PlatformUserDataWx(JToken json) : this(JsonUtils.GetString(json, "token")) { }
    public string AccessToken { get; } = token;
}

/// <summary>What logins with a code from another app share. A desktop has none of these apps.</summary>
public abstract class LoginPlatformAuthCode : LoginPlatformMono
{
    protected Action<LoginUserDataBase>? _onSuccess;
    protected Action<bool, string>? _onFail;
    /// <summary>
    /// Must be set before _onSuccess is called: the login that follows reads it through
    /// GetAccessToken when it asks for a session.
    /// </summary>
    protected string access_token = "";

    public override string GetLoginActionUrl() => "gameCommonNew/login";
    public override string GetAccessToken() => access_token;

    public override void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord)
    {
        base.Login(onSuccess, onFail, isUseLocalRecord);
        (_onSuccess, _onFail) = (onSuccess, onFail);
        // Takes up the code of an earlier login. Logout and OnLoginFail both empty this entry, so
        // after either of them there is nothing to take up.
        access_token = UserPrefs.GetString(PrefsKeys.AutoLoginAuthCode);
    }

    public override void Logout()
    {
        // Without callbacks, an answer that the app gives after the logout reports to nobody.
        base.Logout();
        (_onSuccess, _onFail) = (null, null);
        KeepCode("");
    }

    /// <summary>
    /// Saved at once, so the code outlasts the program; an empty code clears the entry.
    /// </summary>
    protected static void KeepCode(string code)
    {
        UserPrefs.SetString(PrefsKeys.AutoLoginAuthCode, code);
        UserPrefs.Save();
    }

    protected WebForm CreateForm(string? code)
    {
        var form = new WebForm { { "loginType", LoginPlatformType } };
        // The code is null when the user data belongs to another platform, because the callers
        // cast with "as"; the form then goes without auth_code.
        if (code != null)
            form.Add("auth_code", code);
        return form;
    }
}

/// <summary>Logs in with Alipay.</summary>
public sealed class LoginPlatformAP : LoginPlatformAuthCode
{
    private const string AppScheme = "alipay";

    public override int LoginPlatformType => LoginType.Union;
    public override ProtoLoginType GetLoginType() => ProtoLoginType.Ali;
    public override WebForm CreateLoginForm(LoginUserDataBase userData) => CreateForm((userData as PlatformUserDataAP)?.AccessToken);

    public override void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord)
    {
        base.Login(onSuccess, onFail, isUseLocalRecord);
        // With a stored code the app is not opened at all and success is reported before this
        // method returns.
        if (access_token.Length == 0)
            NativeInterface.GetAPAuthCode(OnAPTokenHandler);
        else
            _onSuccess?.Invoke(new PlatformUserDataAP(access_token));
    }

    public void OnAPTokenHandler(JToken result)
    {
        access_token = JsonUtils.GetString(result, "token");
        // Both are needed, a success flag other than 0 and a code that is not empty.
        if (JsonUtils.GetInt(result, "success") != 0 && access_token.Length > 0)
        {
            _onSuccess?.Invoke(new PlatformUserDataAP(access_token));
            KeepCode(access_token);
        }
        else
        {
            // An empty message makes OnLoginFail show no toast, so the player reads a text here
            // just when the app is missing.
            _onFail?.Invoke(false, NativeInterface.CheckAppInstalled(AppScheme) ? "" : Language.GetText("LoginButton.Click.NoBlibay"));
        }
    }
}

/// <summary>Logs in with WeChat.</summary>
public sealed class LoginPlatformWx : LoginPlatformAuthCode
{
    public override int LoginPlatformType => LoginType.WX;
    public override ProtoLoginType GetLoginType() => ProtoLoginType.Wechat;
    public override WebForm CreateLoginForm(LoginUserDataBase userData) => CreateForm((userData as PlatformUserDataWx)?.AccessToken);

    public override void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord)
    {
        base.Login(onSuccess, onFail, isUseLocalRecord);
        // GetWxAuthCode takes no callback; the answer comes in through OnWxTokenHandler. A stored
        // code does not spare the player the app here, unlike with Alipay.
        if (NativeInterface.CheckWxInstalled())
            NativeInterface.GetWxAuthCode();
        else
            _onFail?.Invoke(false, Language.GetText("LoginButton.Click.NoWeiXin"));
    }

    public override void OnWxTokenHandler(object? result)
    {
        // No result and a result without a code end alike, as a failure without a toast.
        access_token = result == null ? "" : JsonUtils.GetString(JsonUtils.Parse(result.ToString()), "auth_code");
        if (access_token.Length == 0)
        {
            _onFail?.Invoke(false, "");
            return;
        }
        _onSuccess?.Invoke(new PlatformUserDataWx(access_token));
        KeepCode(access_token);
    }
}
