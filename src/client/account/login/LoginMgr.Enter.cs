/*
 * Takes a login that the game server has accepted through to the running main scene. GameInfoLogin
 * asks for the player's data over HTTP, fills Global.UserData and calls OnLoginSuccess, which
 * starts LoadGame as a routine of its own and sets off GetAllProps. LoadGame runs EnterGame behind
 * the login window and learns from a callback whether the game was started; if not,
 * LeaveBrokenGame drops the session and brings the buttons back.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// From an accepted login into the main scene.
public sealed partial class LoginMgr
{
    private const string TargetInfo = "target/info";
    private const string GuidePropsKey = "guidePropsKey_";

    private IEnumerator GameInfoLogin(GameLoginRsp reply)
    {
        JToken? data = null;
        yield return HTTP.Ask("gameInfo/login", null, (_, answer) => data = answer);
        // No answer and a refusal both stop here, before the answer reaches Global.UserData;
        // OnLoginFail then replaces the user data and logs the platform out.
        if (data == null || JsonUtils.GetRequestRet(data) != 0)
        {
            Debug.Log("[LoginMgr] GameInfoLogin error");
            // The transport tells when no answer came, but not what a refusal means.
            OnLoginFail(data == null ? "" : Language.GetText("Common.LoadConfigFail"));
            yield break;
        }
        Global.UserData.LoginRspJson = data;
        // FetchTargets works on the same answer that was stored above, so it has to end before
        // ParseJson.
        if (HTTP.whiteStringList.Contains(TargetInfo))
            yield return FetchTargets(data);
        Global.UserData.ParseJson();
        // Turns the list of names into an object with 1 for each: a, b, a becomes {"funcActive":
        // {"a": 1, "b": 1}}. Without Distinct the second a would throw, because a JObject takes a
        // property name once.
        ModuleUnlockMgr.Instance.ParseUnlockAct(new JObject { ["funcActive"] = new JObject(reply.UnlockFuncs.Distinct().Select(static name => new JProperty(name, 1))) });
        if (Global.UserData.Star.Value == 0 && reply.IsRegister)
            GameTrackerMgr.Instance.TrackUserRegistration();
        MessageCenterMgr.Instance.IsAmsg = 1;
        SetFollowPet(reply.PetInfo ?? new LoginPetInfo());
        GameConfig.TimeZone = (int)reply.TimeZone;
        yield return AssetBundleManager.Instance.CheckRemoteConfigFile(GameConfig.AppRootUrl, GetAssetBundleRemoteFileSign());
        // Returns as soon as the scene's routine is started, so the texts below may load while the
        // game is still being built.
        OnLoginSuccess();
        yield return I18NManager.Instance.InitI18nConfig();
    }

    private static IEnumerator FetchTargets(JToken login) => HTTP.Ask(TargetInfo, null, (_, targets) =>
    {
        if (targets != null)
            LoginTargets.AddTo((JObject)login, targets);
    });

    private static void SetFollowPet(LoginPetInfo pet) => PetMgr.Instance.SetFollowPetInfo(new JObject
    {
        ["island"] = pet.Island,
        ["state"] = (int)pet.Status,
        ["picId"] = pet.PicId,
        ["petId"] = pet.PetId,
    });

    /// <summary>Names the version of the list of downloadable bundles.</summary>
    public static string GetAssetBundleRemoteFileSign()
    {
        // A missing table ends like a missing row: the error is logged and the caller gets an
        // empty sign instead of an exception. Case is ignored, so "Android" matches "android".
        var rows = (ConfigCenterMgr.Instance.GetConfig(ConfigKeys.RemoteBundleConfig) as Pb.RemoteBundleConfigAry)?.ary;
        var row = rows?.Find(static r => r.Platform.Equals(Utils.GetPlatformFolder(), StringComparison.OrdinalIgnoreCase));
        if (row == null)
            Debug.LogError("asset bundle remote file sign not exist!");
        return row?.MD5 ?? "";
    }

    public void OnLoginSuccess()
    {
        DevicePrefs.SetString(PrefsKeys.UID, Global.UserData.Uid.ToString(CultureInfo.InvariantCulture));
        WheelAssetsMgr.Instance.SetupWheelSkin();
        StartRoutine(LoadGame());
        OwnQuestions.During(() =>
        {
            StartRoutine(GetAllProps());
            EventCenter.Invoke(EventNames.LoginSuccess);
        });
        NativeInterface.RegisterNotify();
        GameGeneralMiniLogicMgr.Instance.CheckAndDownloadSkin();
    }

    /// <summary>Builds the main scene behind the login window. If that cannot be done, the buttons come back.</summary>
    private IEnumerator LoadGame()
    {
        // EnterGame sets this right after GameStart. A stop before that leaves it false and leads
        // to LeaveBrokenGame; trouble after it no longer counts as a failed entry.
        bool hasEntered = false;
        yield return StartRoutine(EnterGame(() => hasEntered = true));
        if (!hasEntered)
            LeaveBrokenGame();
    }

    private IEnumerator EnterGame(Action onEntered)
    {
        yield return GuideConfig.Instance.InitData();
        Global.GameStatus = GameStatus.Loading;
        yield return Global.Assets.LoadGameGlobalAsset();
        SetProgress(0.48f);
        GameTrackerMgr.Instance.TrackNewUserConversion("7_MainScene");

        // Both start as true, so a loader that ends without calling back counts as successful.
        bool hasIsland = true, hasScene = true;
        yield return GameManager.Instance.LoadIslandAssetBundle(loaded => hasIsland = loaded);
        SetProgress(0.9f);
        yield return GameManager.Instance.LoadGameScene(created => hasScene = created);
        if (!hasIsland && !hasScene)
            yield break;

        if (Global.IsNoviceGuide())
        {
            GuideMgr.Instance.ActiveGuide(GuideID.Novice);
            // A guest who has signed in by mistake finds his own island at the next start: there is no way out of the guide.
            if (GameConfig.GuestToken.Length > 0)
                DevicePrefs.DeleteKey(PrefsKeys.AutoLoginType);
        }
        StartRoutine(IslandMgr.Instance.LoadAllPartAsset());
        SetProgress(1);
        // The scene gets a picture of its own: all features begin with the start.
        yield return null;
        GameManager.Instance.GameStart();
        GameStateMgr.Instance.InputEnabled.SetValue(true, GameStateChannel.GameState);
        onEntered();
        yield return Wait.Until(CGPanel.IsInit);
        // The target was set to 1 above, but the window stays until CurProgress has got there. If
        // the window is already gone, nothing is waited for.
        yield return Wait.Until(() => !_loginLayer.IsAlive() || _loginLayer.CurProgress >= 1);
        DestroyLoginUi();
    }

    /// <summary>
    /// Runs while the login window still stands, so ClearRoot spares it and the change to
    /// ReadyToLogin can show its buttons. The session is forgotten first, so that nothing of it
    /// goes on behind them.
    /// </summary>
    private void LeaveBrokenGame()
    {
        Global.GameStatus = GameStatus.Login;
        Global.autoLoginType = LoginType.None;
        ForgetSession();
        IslandMgr.Instance.IslandAssetHelper = null;
        GameStateMgr.Instance.InputEnabled.SetValue(true, GameStateChannel.GameState);
        ClearRoot();
        TopTip.Show(Language.GetText("Common.LoadConfigFail"), ToastSeconds);
        ChangeLoginStatus(LoginStatus.ReadyToLogin);
    }

    private static IEnumerator GetAllProps()
    {
        // One key for each player, such as guidePropsKey_42 for Uid 42, so accounts on the same
        // computer keep their lists apart.
        string guideKey = GuidePropsKey + Global.UserData.Uid.ToString(CultureInfo.InvariantCulture);
        JToken? reply = null;
        // Sends 1 while no guide list is stored for this player, otherwise 0. Without a reply
        // nothing is stored, and the next start sends the same number again.
        yield return Recount.Request(UserPrefs.GetString(guideKey).Length == 0 ? 1 : 0, isTold: true, answer => reply = answer, NoviceGuideMgr.Instance.GetOwnAmounts());
        if (reply != null)
        {
            SetDetails(reply, "detail");
            // A comma follows each name, so a and b are stored as "a,b,". The length of this text
            // decides the number sent above, so an empty list counts as none stored.
            UserPrefs.SetString(guideKey, string.Concat(JsonUtils.GetArray(reply, "guide").Select(static g => JsonUtils.ToString(g) + ",")));
            UserPrefs.Save();
        }
        yield return GetPropsDetail(["tongjiling", "tjl2"]);
    }

    private static IEnumerator GetPropsDetail(List<string> props) => HTTP.Ask("props/detail", new WebForm { { "props", string.Join(',', props) } }, static reply =>
    {
        if (reply != null)
            SetDetails(reply, "data");
    });

    private static void SetDetails(JToken reply, string member)
    {
        // The entry's key names the property and its value becomes the detail, so the later
        // GetPropsDetail replaces what GetAllProps set for the same key.
        foreach (var (key, value) in Members(reply, member))
            Global.UserData.GetUserPropertyData(key).PropertyDetail = value;
        // Asked after the loop, so that a detail object which the reply brought for Vip is kept.
        if (Global.UserData.Vip.DetailObject == null)
            Global.UserData.Vip.CreateDetailObject(null);
    }

    /// <summary>An empty list may stand where an object is meant.</summary>
    private static IEnumerable<KeyValuePair<string, JToken?>> Members(JToken reply, string name) => JsonUtils.GetJson(reply, name) as JObject ?? [];
}
