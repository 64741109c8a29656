using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// One login: the platform says who the player is, the account service gives a session, the game server takes it.
public sealed partial class LoginMgr
{
    private int _attempt;

    /// <summary>The player chooses who signs in, which takes as long as it takes.</summary>
    public bool IsPlayerAsked { get; private set; }

    /// <param name="readLocalAccount">An account that the platform still knows will do.</param>
    public IEnumerator Login(int loginType, bool readLocalAccount)
    {
        Debug.Log("[LoginMgr] Login");
        ChangeLoginStatus(LoginStatus.Login);
        bool isReady = false;
        yield return Guard(Prepare(1, ready => isReady = ready));
        if (!isReady)
            yield break;
        SetProgress(0.3f);
        LoginWithCallback(loginType, userData =>
        {
            Debug.Log("LoginWithCallback success");
            UpdateGlobalLoginType(loginType);
            OnPlatformLoginSuccess(userData);
        }, OnPlatformLoginFail, readLocalAccount);
    }

    /// <summary>Whatever goes wrong inside these steps ends at the buttons, too.</summary>
    private IEnumerator Guard(IEnumerator steps)
    {
        bool hasEnded = false;
        yield return StartRoutine(Yielders.WaitCoroutineFinish(steps, () => hasEnded = true));
        if (!hasEnded)
            OnLoginFail(Language.GetText("Common.LoadConfigFail"));
    }

    public void LoginWithCallback(int loginType, Action<LoginUserDataBase> onSuccess, Action<bool, string> onFail, bool isUseLocalRecord)
    {
        Debug.Log("LoginWithCallback loginType:" + loginType);
        ChangeLoginStatus(LoginStatus.Login);
        ChangeLoginStatus(LoginStatus.PlatformAuth);
        var platform = LoginPlatformManager.Instance.SwitchPlatform(loginType, false);
        GameTrackerMgr.Instance.TrackNewUserConversion("Login");
        IsPlayerAsked = true;
        platform.Login(onSuccess, onFail, isUseLocalRecord);
    }

    /// <summary>Guests choose anew at every start.</summary>
    public void UpdateGlobalLoginType(int loginType)
    {
        Global.loginType = loginType;
        if (LoginPlatformManager.Instance.CurrentLoginPlatform.IsGuest())
        {
            DevicePrefs.DeleteKey(PrefsKeys.AutoLoginType);
            return;
        }
        DevicePrefs.SetInt(PrefsKeys.AutoLoginType, loginType);
        DevicePrefs.Save();
    }

    public void OnPlatformLoginSuccess(LoginUserDataBase userData)
    {
        IsPlayerAsked = false;
        GameTrackerMgr.Instance.TrackNewUserConversion("5_StartLogin");
        LoginPlatformManager.Instance.AddEventListeners();
        StartRoutine(Guard(LoginToServer(false)));
    }

    public void OnPlatformLoginFail(bool isCancel, string error) => OnLoginFail(error);

    /// <summary>The one way out of a failed login: the player is told, and may choose again.</summary>
    public void OnLoginFail(string message, bool showTipPanel = false)
    {
        IsPlayerAsked = false;
        EventCenter.Invoke(EventNames.LoginFailEvent);
        UserPrefs.SetString(PrefsKeys.AutoLoginAuthCode, "");
        if (message.Length > 0)
            Utils.DelayCall(() => TopTip.Show(message, ToastSeconds), 0.5f);
        ForgetSession();
        ChangeLoginStatus(LoginStatus.ReadyToLogin);
        LoginPlatformManager.Instance.CurrentLoginPlatform.Logout();
    }

    /// <summary>A session that did not lead into the game must neither send nor receive behind the login window.</summary>
    private static void ForgetSession()
    {
        GameManager.Instance.gameSocket.EndSession();
        Global.UserData = new UserData();
    }

    /// <summary>The game server did not take the session: a new one is asked for.</summary>
    public void ReLogin()
    {
        bool isReLogin = Global.UserData.Name.Length > 0;
        StartRoutine(isReLogin ? LoginToServer(true) : Guard(LoginToServer(false)));
    }

    public IEnumerator LoginToServer(bool isReLogin)
    {
        int attempt = ++_attempt;
        HTTPPbOperation? operation = null;
        yield return LoginPlatformManager.Instance.CurrentLoginPlatform.PreLoginRequest(o => operation = o);
        if (attempt == _attempt)
            yield return OnLoginResultHanlde(operation!, isReLogin);
    }

    private IEnumerator OnLoginResultHanlde(HTTPPbOperation operation, bool isReLogin)
    {
        var session = operation.GetProtoData(AccPreLoginRsp.Parser);
        if (session == null || (session.Head?.Code ?? 0) != 0)
        {
            // Without an answer the player has been told already.
            Refuse(session?.Head?.Msg ?? "", isReLogin, isAnswered: session != null);
            if (!isReLogin)
                yield return I18NManager.Instance.InitI18nConfig();
            yield break;
        }
        if (session.GatewayAddr.Length == 0 || !AESPacketCrypto.IsKey(session.AesKey))
        {
            // Nobody to talk to, or no way to do so: the socket would try for ever.
            Refuse(Language.GetText("Common.BadNetwork"), isReLogin, isAnswered: true);
            yield break;
        }
        KeepTokens(session);
        GameConfig.CgiBaseUrl = session.PhpCGI;

        GameLoginRsp? reply = null;
        int attempt = _attempt;
        yield return LoginToGame(session, r => reply = r);
        // A newer session has taken the place of this one: its end must not end that.
        if (attempt != _attempt)
            yield break;
        if (reply == null)
            Refuse(Language.GetText("Common.BadNetwork"), isReLogin, isAnswered: false);
        else if (reply.Head is { } head && (head.Msg.Length > 0 || head.Code != 0))
            RefuseWithDialog(head, isReLogin);
        else if (isReLogin)
            Global.UserData.ReLoginPB(reply);
        else
            yield return EnterWith(reply);
    }

    private static void KeepTokens(AccPreLoginRsp session)
    {
        foreach (var (key, token) in ((string, string)[])[(PrefsKeys.DeviceToken, session.DeviceToken),
            (PrefsKeys.GuestToken, session.GuestToken), (PrefsKeys.ClientToken, session.ClientToken)])
            if (token.Length > 0)
                DevicePrefs.SetString(key, token);
        DevicePrefs.Save();
    }

    private static IEnumerator LoginToGame(AccPreLoginRsp session, Action<GameLoginRsp> callback)
    {
        NetStatPlugin.LogEventBegin(NetStatEventName.GameLoginEvent);
        yield return GameSocket.SendProto((int)CMD.GameLoginReq, new GameLoginReq
        {
            SessionKey = session.SessionID,
            DType = GameConfig.Device,
            Channel = GameConfig.Channel,
            Mac = NativeInterface.GetMac(),
            DeviceID = GameConfig.GetDeviceInfo("deviceId"),
            Lang = NetworkParam.GetReportLang(),
        }, (head, message) =>
        {
            if (head == null || message is not GameLoginRsp reply)
            {
                Debug.Log("[LoginMgr] CMD.GameLoginReq return null");
                return;
            }
            Global.UserData.LoginTimeStamp = head.Time / 1000;
            NewDays.GameStartLocalTimeStamp = Clock.UtcSeconds;
            callback(reply);
        });
        NetStatPlugin.LogEventEnd(NetStatEventName.GameLoginEvent);
    }

    /// <summary>In a running game there are no buttons to go back to: a session that is refused for good ends in a logout.</summary>
    private void Refuse(string message, bool isReLogin, bool isAnswered)
    {
        if (!isReLogin)
        {
            OnLoginFail(message);
            return;
        }
        if (isAnswered)
            PushEventMgr.EndSession(message);
        else if (message.Length > 0)
            TopTip.Show(message, ToastSeconds);
    }

    private void RefuseWithDialog(RspHead head, bool isReLogin)
    {
        Refuse("", isReLogin, isAnswered: true);
        string message = head.Msg.Length > 0 ? head.Msg : Language.GetText("ERROR." + head.Code.ToString(CultureInfo.InvariantCulture));
        if (message.Length > 0)
            UICommonDialog.Show(message, Language.GetText("Notice.Popup.Title"), null);
    }

    private IEnumerator EnterWith(GameLoginRsp reply)
    {
        Global.UserData.ParsePB(reply);
        HublineContext.Instance.OnGamePlayerLogin(reply.UID, new Dictionary<string, string>
        {
            ["Platform"] = GameConfig.AppPlatform,
            ["Environment"] = GameConfig.EnviromentName,
        });
        return GameInfoLogin(reply);
    }
}
