/*
 * Gets the client ready for a login and starts an automatic one where a choice is stored.
 * CheckRemote runs once the login window is open and calls Prepare, which finds the content
 * address, loads the tables and then the texts. Login calls Prepare again before each attempt, so
 * steps that failed are repeated and steps that succeeded are skipped. UpdateInfo and the tables'
 * IsPreLoadSuccess are the shared state that decides which steps are left.
 */
using System.Collections;
using ProtoLoginType = Tarnwick.Com.Orbelle.Proto.LoginType;

namespace Snoutkin.Client;

// What has to be known before anybody logs in: versions, addresses, tables, texts.
public sealed partial class LoginMgr
{
    private const int ToastSeconds = 2, UpdateTries = 6;

    private readonly Dictionary<ProtoLoginType, List<RewardItemData>> bindRewardDict = [];

    /// <summary>Where this version gets its content. The first answer that leads to the tables serves the whole run.</summary>
    public AccAppUpdateRsp? UpdateInfo { get; private set; }

    /// <summary>
    /// Null until an accepted update answer has brought rewards for Facebook, so callers must allow
    /// for that.
    /// </summary>
    public List<RewardItemData>? BindRewardList => bindRewardDict.GetValueOrDefault(ProtoLoginType.Facebook);

    /// <summary>
    /// Prepare has already told the player about a failure and shown the buttons, so a false result
    /// needs no more than leaving.
    /// </summary>
    private IEnumerator CheckRemote()
    {
        GameTrackerMgr.Instance.TrackNewUserConversion("3_CheckUpdate");
        ChangeLoginStatus(LoginStatus.CheckUpgrade);
        bool isReady = false;
        yield return Prepare(UpdateTries, ready => isReady = ready);
        if (!isReady)
            yield break;
        GameTrackerMgr.Instance.TrackNewUserConversion("4_CheckUpdateEnd");
        SetProgress(0.62f);
        yield return CheckAutoLogin();
    }

    /// <summary>The checks in their order. Where one fails the player is told and gets the buttons, which try again.</summary>
    private IEnumerator Prepare(int updateTries, Action<bool> callback)
    {
        // Three cases: without UpdateInfo everything is done; with it but without tables, the
        // tables alone are loaded again; with both, just the texts remain. The callback reports
        // true after the texts, or false after StopAtButtons.
        if (UpdateInfo == null)
        {
            yield return OnUpdateCheck(updateTries);
            if (UpdateInfo == null)
            {
                Debug.Log("[LoginMgr] CheckUpgrade false");
                StopAtButtons("Common.BadNetwork.Tips4");
                callback(false);
                yield break;
            }
            yield return PreloadConfig();
            yield return GameUpdateMgr.Instance.CheckUpdateInfo();
            SetProgress(0.5f);
        }
        else if (!ConfigCenterMgr.Instance.IsPreLoadSuccess)
        {
            Debug.Log("[LoginMgr] ConfigCenterMgr preload config");
            yield return PreloadConfig();
        }
        if (!ConfigCenterMgr.Instance.IsPreLoadSuccess)
        {
            Debug.Log("[LoginMgr] ConfigCenterMgr.Instance.IsPreLoadSuccess false");
            // The address may be what is wrong: the next try asks for it anew.
            UpdateInfo = null;
            StopAtButtons("Common.LoadConfigFail");
            callback(false);
            yield break;
        }
        yield return I18NManager.Instance.InitI18nConfig();
        callback(true);
    }

    /// <summary>
    /// Lighter than OnLoginFail: at this point no platform has been asked and no session begun, so
    /// there is nothing to log out or forget.
    /// </summary>
    private void StopAtButtons(string toastKey)
    {
        EventCenter.Invoke(EventNames.LoginFailEvent);
        TopTip.Show(Language.GetText(toastKey), ToastSeconds);
        ChangeLoginStatus(LoginStatus.ReadyToLogin);
    }

    private IEnumerator PreloadConfig()
    {
        // The two parts are joined as they are, so a separator between them has to come with one
        // of them. If the answer has no ResourceInfo, an empty one stands in and the tables' own
        // success flag shows the failure.
        var content = UpdateInfo?.ResourceInfo ?? new ResourceInfo();
        return ConfigCenterMgr.Instance.InitAndPreLoad(content.CdnHost + content.ResourcePath, content.ConfigMD5);
    }

    public IEnumerator OnUpdateCheck(int retryTimes)
    {
        // Leaves UpdateInfo untouched when no try succeeds; callers test it instead of a result.
        // Each failed try is followed by a pause of 3 seconds, so six failures add 18 seconds to
        // the requests' own time.
        for (int i = 0; i < retryTimes; i++)
        {
            NetStatPlugin.LogEventBegin(NetStatEventName.AppUpdateEvent);
            var operation = HTTP.SendRequest("accsrv/app_update", new AccAppUpdateReq
            {
                Version = GameConfig.Version,
                DType = GameConfig.Device,
                Channel = GameConfig.Channel,
                Lang = NetworkParam.CurrentLanguage,
                Platform = GameConfig.AppPlatform,
            }, true, GameConfig.DefaultTimeout);
            yield return operation;
            NetStatPlugin.LogEventEnd(NetStatEventName.AppUpdateEvent);
            // A reply without a head counts as code 0 and is accepted; a missing reply or another
            // code leads to the next try.
            if (operation.GetProtoData(AccAppUpdateRsp.Parser) is { } reply && (reply.Head?.Code ?? 0) == 0)
            {
                UpdateInfo = reply;
                Log.Guard(() => Accept(reply), "[LoginMgr] app update");
                yield break;
            }
            yield return Yielders.GetWaitForSeconds(3);
        }
    }

    private void Accept(AccAppUpdateRsp reply)
    {
        Global.Country = reply.Country;
        GameConfig.DomainUrl = reply.DomainUrl;
        GameConfig.BlipaySignUrl = reply.AlipaySignURL;
        Global.IsAppStoreVerify = reply.IsReview;
        GameUpdateMgr.Instance.ParseUpdateInfo(reply);
        // A later answer fills the same table again, and Add throws on a login type that is
        // already there, so the old entries must go first.
        bindRewardDict.Clear();
        foreach (var config in reply.BindRewards)
            bindRewardDict.Add(config.LoginType, config.Rewards.Select(static r => new RewardItemData(r)).ToList());
        Debug.Log(StringUtils.Format("[LoginMgr] IsAppStoreVerify:{0} IsTwIos:{1}", reply.IsReview, GameConfig.IsTwIos()));
    }

    private IEnumerator CheckAutoLogin()
    {
        Global.autoLoginType = DevicePrefs.GetInt(PrefsKeys.AutoLoginType);
        // A guest is never logged in from here, but gets the buttons like somebody without a
        // stored choice.
        if (Global.autoLoginType is LoginType.None or LoginType.Guest)
        {
            SetProgress(1);
            ChangeLoginStatus(LoginStatus.ReadyToLogin);
            yield break;
        }
        SetProgress(0.56f);
        ChangeLoginStatus(LoginStatus.Login);
        // Login runs Prepare once more, which now finds address and tables in place and repeats
        // just the texts.
        yield return Login(Global.autoLoginType, true);
    }
}
