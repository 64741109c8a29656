/*
 * Holds the steps that the login platforms share, and the two platforms that ask no other app.
 * LoginMgr calls Login to learn who the player is, then PreLoginRequest, which sends the
 * platform's token to the account service, connects the game socket and hands the operation back.
 * Platforms shape that request through GetLoginType and GetAccessToken. BindAccount is a separate
 * path that runs inside a guest's game session and ends in a logout event when the account is
 * linked.
 */
using System.Collections;
using ProtoLoginType = Tarnwick.Com.Orbelle.Proto.LoginType;

namespace Snoutkin.Client;

/// <summary>What all ways to log in share: the question for a session, and leaving.</summary>
public abstract class LoginPlatformBase : ILoginPlatform
{
    private const string WebLogin = "gameNew/login";

    private LoginUserDataBase? _userDataCache;
    protected bool frozen;

    public virtual string GetLoginFailTipsKey(bool isCancel) => "";
    /// <summary>
    /// Used by LoginRequest, the way by form; PreLoginRequest has a fixed address for all
    /// platforms.
    /// </summary>
    public virtual string GetLoginActionUrl() => WebLogin;
    public abstract int LoginPlatformType { get; }
    public virtual void InitializePlatform() { }
    public virtual void DestroyPlatform() { }
    public virtual void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord) { }
    public virtual void StartBindAccount(LoginUserDataBase userData) { }
    public virtual void PostProcessLoginFail() { }

    /// <summary>
    /// Overrides must call this, or the stored choice would start an automatic login at the next
    /// start.
    /// </summary>
    public virtual void Logout()
    {
        // A sign-in that was given up during play is no end for what moves there.
        if (Global.GameStatus != GameStatus.Playing)
            Tween.KillAll();
        DevicePrefs.SetInt(PrefsKeys.AutoLoginType, LoginType.None);
        DevicePrefs.Save();
    }

    public virtual WebForm? CreateLoginForm(LoginUserDataBase userData) => null;
    public virtual void FulfilLoginRequestForm(WebForm form) { }
    public virtual void OpenUrl(string url) => Host.Current.OpenAddress(url);
    public virtual void StoreUserData(LoginUserDataBase userData) => _userDataCache = userData;
    public virtual LoginUserDataBase? RetrieveUserData() => _userDataCache;
    public virtual bool IsGuest() => false;
    public virtual void Freeze() => frozen = true;
    public virtual void Unfreeze() => frozen = false;

    /// <summary>A credential: it goes to the account service and into the protected store, never into a log.</summary>
    public virtual string GetAccessToken() => "";

    /// <summary>
    /// The fallback keeps null out of the request while the tracker or its ids are missing.
    /// </summary>
    public virtual string GetAdjustId() => GameTrackerMgr.Instance?.AdjustParams?.AdjustId ?? "";

    /// <summary>As the messages count the ways to log in.</summary>
    public virtual ProtoLoginType GetLoginType() => ProtoLoginType.Guest;

    public virtual void OnWxTokenHandler(object? result) { }

    /// <summary>
    /// The callback must run on every path to the end, because LoginToServer uses the operation
    /// without testing it for null. Whether the session was granted is judged there and not here.
    /// </summary>
    public IEnumerator PreLoginRequest(Action<HTTPPbOperation> onResult)
    {
        NetStatPlugin.LogEventBegin(NetStatEventName.PreLoginEvent);
        var request = CreatePreLoginRequest();
        var operation = HTTP.SendRequest("accsrv/pre_login", request, true, GameConfig.DefaultTimeout);
        yield return operation;
        NetStatPlugin.LogEventEnd(NetStatEventName.PreLoginEvent);
        if (operation.GetProtoData(AccPreLoginRsp.Parser) is { } reply)
        {
            DevicePrefs.SetString(PrefsKeys.LoginToken, request.AccessToken);
            // Any reply that can be read gets this far, even one with an error code in its head.
            GameManager.Instance.accPreLogin = reply;
            bool isConnected = false;
            // The argument is ignored: the flag says that Connect has reported, not that it
            // succeeded. A useless connection shows later, when the game login gets no reply.
            GameManager.Instance.gameSocket.Connect(_ => isConnected = true);
            yield return Wait.Until(() => isConnected);
        }
        else
        {
            // The upper bound of Next is exclusive, so one of the texts Tips1 to Tips4 is chosen.
            TopTip.Show(Language.GetText("Common.BadNetwork.Tips" + Random.Shared.Next(1, 5)) + ": ");
        }
        // Whoever logs in waits for this, whatever came.
        onResult(operation);
    }

    private AccPreLoginReq CreatePreLoginRequest()
    {
        var request = new AccPreLoginReq
        {
            LoginType = GetLoginType(),
            AccessToken = GetAccessToken(),
            DType = GameConfig.Device,
            Mac = NativeInterface.GetMac(),
            Version = GameConfig.Version,
            Channel = GameConfig.Channel,
            DeviceToken = GameConfig.DeviceToken,
            AdjustID = GetAdjustId(),
            DeviceID = GameConfig.GetDeviceInfo("deviceId"),
            DeviceName = GameConfig.GetDeviceInfo("deviceName"),
            DeviceModel = GameConfig.GetDeviceInfo("deviceModel"),
            OpenUUID = NativeInterface.GetOpenUDID(),
        };
        // The guest token tells the service which guest's game is meant. GetLoginType gives Guest
        // unless it is overridden, so a new outside platform that forgets the override would send
        // this token too.
        if (request.LoginType is ProtoLoginType.Guest or ProtoLoginType.Qqh5)
            request.GuestToken = GameConfig.GuestToken;
        return request;
    }

    /// <summary>
    /// Adds the device's fields to the caller's own form, so a form must be new for each request.
    /// </summary>
    public IEnumerator LoginRequest(WebForm form, Action<HTTPOperation> onResult)
    {
        form.Add("deviceToken", GameConfig.DeviceToken);
        form.Add("mac", NativeInterface.GetMac());
        // Each name serves twice, as the key of the device value and as the name of the form
        // field.
        foreach (string name in (string[])["deviceId", "deviceName", "deviceModel", "systemVersion", "installInfo", "cpuInfo", "ramSize", "simNum"])
            form.Add(name, GameConfig.GetDeviceInfo(name));
        form.Add("networkType", "wifi");
        form.Add("openudid", NativeInterface.GetOpenUDID());
        form.Add("reversion", GameConfig.Reversion);
        SetupAdjustReportFields(form);
        var operation = HTTP.SendRequest(GetLoginActionUrl(), form, true, GameConfig.DefaultTimeout);
        yield return operation;
        onResult(operation);
    }

    public static void SetupAdjustReportFields(WebForm form)
    {
        // Without a tracker or its ids the form goes out without these four fields, and the login
        // is not held up.
        if (GameTrackerMgr.Instance?.AdjustParams is not { } ids)
            return;
        form.Add("googldidad", ids.googleAdid);
        form.Add("idfa", ids.idfa);
        form.Add("adjustid", ids.AdjustId);
        form.Add("tracker", ids.trackerName);
    }

    /// <summary>Gives the guest's game to this platform's account. Success begins a new session with that account.</summary>
    public IEnumerator BindAccount(LoginUserDataBase userData)
    {
        PacketHead? head = null;
        GameBindAccountRsp? reply = null;
        yield return GameStateUtils.DisableInputUntil(GameSocket.SendProto((int)CMD.GameBindAccountReq,
            new GameBindAccountReq { LoginType = GetLoginType(), AccessToken = GetAccessToken() },
            (h, message) => (head, reply) = (h, message as GameBindAccountRsp)));
        if (head != null)
            Global.UserData.LoginTimeStamp = head.Time / 1000;
        // Read before the platform is switched, and kept for the dialog's answer, which may come
        // much later.
        int loginType = (int)GetLoginType();
        // An explicit code 0 is needed: if the reply or its head is missing, the comparison with
        // null is false and the binding counts as failed.
        if (reply?.Head?.Code == 0)
        {
            // The next guest of this computer begins anew.
            DevicePrefs.DeleteKey(PrefsKeys.GuestToken);
            EventCenter.Invoke(EventNames.Logout, loginType);
            yield break;
        }
        Debug.Log("GameBindAccount binding fail!");
        // The game goes on as the guest's, so the guest platform has to be the current one again
        // before the player is asked anything.
        LoginPlatformManager.Instance.SwitchPlatform(LoginType.Guest, true);
        // Nothing has been saved: whether to leave this game for the account's own is the player's choice.
        if (reply?.Head?.Code == (int)ERROR.ErrCodeAccountAlreadyRegistered)
            UICommonDialog.AskToLeaveIsland("Login.OtherIsland.Taken", () => EventCenter.Invoke(EventNames.Logout, loginType));
    }
}

/// <summary>Nobody is logged in, or in a way that this client does not know.</summary>
public sealed class LoginPlatformNone : LoginPlatformBase
{
    public override int LoginPlatformType => LoginType.None;

    /// <summary>
    /// Fails at once and without a text, so OnLoginFail returns to the buttons without a toast.
    /// </summary>
    public override void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord) => onFail?.Invoke(false, "");
}

/// <summary>
/// Succeeds at once, since nobody has to be asked. The inherited GetLoginType gives Guest, which
/// makes CreatePreLoginRequest add the stored guest token.
/// </summary>
public sealed class LoginPlatformGuest : LoginPlatformBase
{
    private readonly PlatformUserDataGuest _userData = new();

    public override int LoginPlatformType => LoginType.Guest;
    public override bool IsGuest() => true;

    public override void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord) => onSuccess?.Invoke(_userData);

    public override WebForm CreateLoginForm(LoginUserDataBase userData)
    {
        var form = new WebForm();
        form.Add("loginType", LoginType.Guest);
        return form;
    }
}
