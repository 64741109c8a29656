/*
 * Routes shares, invitations and quiet messages from the game to one platform handler and turns
 * their outcomes into tips, reports and callbacks. At game start it loads two tables: the switches
 * that decide which ways are open, and the report rows that hold daily exposure limits. A request
 * goes out through Share, Invite or SendQuiet, and its result comes back through the matching
 * result method, which is public because the data objects call it. Until the tables have arrived,
 * lookups find no row, so ways count as closed and limits as not reached.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The way to the players' social platform: shares moments, invites, and asks friends for help.</summary>
public sealed class PlatformSocialMgr : MonoSingleton<PlatformSocialMgr>
{
    /// <summary>
    /// Retries after the first request, so a table that keeps failing is asked for six times before
    /// the error is logged.
    /// </summary>
    private const int MostRetries = 5;
    private const float TipSeconds = 2;

    /// <summary>
    /// The order is the priority for ShareWay.Either: Share takes the first of these that is open
    /// and has a handler.
    /// </summary>
    private static readonly ShareWay[] s_ways = [ShareWay.Dialogue, ShareWay.ShareAll, ShareWay.ShareLocal];

    private readonly Dictionary<string, PlatformSocialSwitchConfig> _shareSwitchConfigDict = [], _quietSwitchConfigDict = [];
    private readonly Dictionary<string, Pb.ShareReportConfig> _reportConfigDict = [];
    private readonly DailyCountRecord _shareToggleExposureRecord = new();
    private readonly PlatformSocialHandlerBase _handler = new PlatformSocialHandlerFacebook();

    protected override (string Name, Action<object?> Handler)[] Listeners => [(EventNames.GameStart, OnGameStart)];

    public int MaxQuietSendCountOnce => _handler.MaxQuietSendCountOnce;

    private void OnGameStart(object? _)
    {
        _shareToggleExposureRecord.InitRecord("ShareToggleExposureCount");
        Load(ConfigKeys.ShareSwitch, OnSwitches);
        Load(ConfigKeys.ShareReportConfig, OnReports);
    }

    private static void Load(string table, Action<object> onLoaded, int retries = 0) =>
        CoroutineProxy.StartWithoutStop(ConfigCenterMgr.Instance.RequestConfig(table, onLoaded, () =>
        {
            if (retries < MostRetries)
                Load(table, onLoaded, retries + 1);
            else
                Debug.LogError("[PlatformSocialMgr] Request Config Fail : " + table);
        }));

    private void OnSwitches(object table)
    {
        foreach (var row in (table as Pb.ShareSwitchConfigAry)?.ary ?? [])
            switch ((SocialType)row.mainType)
            {
                // The key is the row's text, so it must equal the ShareType name that
                // GetShareSwitchConfig looks up; a later row of the same type replaces the earlier
                // one.
                case SocialType.Share: _shareSwitchConfigDict[row.type] = new PlatformSocialSwitchConfig(row); break;
                case SocialType.Quiet: _quietSwitchConfigDict[row.type] = new PlatformSocialSwitchConfig(row); break;
            }
    }

    private void OnReports(object table)
    {
        _reportConfigDict.Clear();
        // Names in the table may hold spaces that enum names cannot: "Wheel Max Coin" becomes
        // "WheelMaxCoin", the key IsShareExposureLimit looks up.
        foreach (var row in (table as Pb.ShareReportConfigAry)?.ary ?? [])
            _reportConfigDict[row.subType.Replace(" ", "")] = row;
    }

    /// <summary>
    /// Never null: a missing row yields a config without a table row, which answers no to every way
    /// and to the reward.
    /// </summary>
    public PlatformSocialSwitchConfig GetShareSwitchConfig(ShareType type) => _shareSwitchConfigDict.GetValueOrDefault(type.ToString()) ?? new PlatformSocialSwitchConfig();
    public PlatformSocialSwitchConfig GetQuietSwitchConfig(string type) => _quietSwitchConfigDict.GetValueOrDefault(type) ?? new PlatformSocialSwitchConfig();

    public void Share(ShareParam param)
    {
        // A guest's share ends here: the caller hears Failed at once, and the login guide follows
        // unless IsAppStoreVerify is set.
        if (Global.IsGuest)
        {
            param.ShareResultCallback?.Invoke(FriendShareResult.Failed);
            if (!Global.IsAppStoreVerify)
                StartRoutine(UIGuideFacebookLogin.Show(new UIGuideFacebookLogin.OpenParam(0, true, "13", "2", "1"), null));
            return;
        }
        var data = _handler.CreateShareData(param);
        var open = GetShareSwitchConfig(param.Type);
        // Null stands for a way that is closed or has no handler. Select is lazy, so for Either
        // the search stops at the first usable way.
        ShareHandlerByWay? Way(ShareWay way) => open.IsShareEnable(way) ? _handler.HandlerOf(way) : null;
        if ((param.ShareWay == ShareWay.Either ? s_ways.Select(Way).FirstOrDefault(static share => share != null) : Way(param.ShareWay)) is { } share)
            share(data);
        else
            data.OnShareResult(false, false, null, "");
    }

    public void OnShareResult(ShareDataBase data, FriendShareResult result)
    {
        string tip = result.Flag switch
        {
            ShareResultFlag.Cancel => "",
            ShareResultFlag.Succ => "Feed.success",
            _ => data.Destination == SocialDestination.Messenger ? "ShareToMessenger.Result.Failed" : "Feed.false",
        };
        // A cancelled share has an empty key and so no tip, but the callback below still runs.
        if (tip.Length > 0)
            TopTip.Show(Language.GetText(tip, true), TipSeconds);
        data.Param.ShareResultCallback?.Invoke(result);
    }

    public void Invite(ShareParam param) => _handler.Invite(param);

    public void OnInviteResult(ShareParam param, SocialDestination destination, FriendShareResult result)
    {
        switch (result.Flag)
        {
            case ShareResultFlag.Cancel:
                TopTip.Show(Language.GetText("InviteFriend.Tips.SendCancelled", true), TipSeconds);
                break;
            case ShareResultFlag.Succ:
                GameTrackerMgr.Instance.ReportEvent("Invite");
                ReportInvite(result.To);
                TopTip.Show(Language.GetText("InviteFriend.Tips.SendSuccess", true), TipSeconds);
                break;
            default:
                TopTip.Show(StringUtils.FormatLanguage("InviteFriend.Tips.SendFail", result.Error), TipSeconds);
                break;
        }
        param.ShareResultCallback?.Invoke(result);
    }

    private static void ReportInvite(IReadOnlyList<string>? recipients)
    {
        // Nothing is sent without recipients; the ids "12" and "34" go out as "12,34".
        if (recipients is { Count: > 0 })
            HTTP.SendRequest(URLs.UserInviteSend, new WebForm { { "target", string.Join(',', recipients) } });
    }

    public void SendQuiet(QuietMessageParam param) => _handler.SendQuiet(_handler.CreateQuietData(param));

    /// <summary>
    /// Only shows the tip. QuietMessageDataBase.OnQuietResult calls the sender's callback itself
    /// after this returns, so calling it here too would run it twice.
    /// </summary>
    public void OnQuietResult(QuietMessageDataBase data, FriendShareResult result) => ShowQuietResultTips(data, result.Flag switch
    {
        ShareResultFlag.Cancel => "UI.quietMessage.sendCancel",
        ShareResultFlag.Succ => "UI.quietMessage.SendSucce",
        _ => data.Destination == SocialDestination.Messenger ? "Share.Messenger.QuietFail" : "UI.quietMessage.sendfail",
    });

    private static void ShowQuietResultTips(QuietMessageDataBase data, string key)
    {
        if (data.Param.ShowGeneralResultTips)
            TopTip.Show(Language.GetText(key, true), TipSeconds);
    }

    /// <summary>
    /// The enum's number as digits, so Steal counts under "17". Reading and recording must share
    /// this key, or the limit would never be reached.
    /// </summary>
    private static string CountKey(ShareType type) => ((int)type).ToString(CultureInfo.InvariantCulture);

    /// <summary>The option to share has been seen often enough today.</summary>
    public bool IsShareExposureLimit(ShareType type) =>
        _reportConfigDict.GetValueOrDefault(type.ToString()) is { max: > 0, subOfPart: (uint)ReportSocialType.Share } row
        && _shareToggleExposureRecord.GetRecordCount(CountKey(type)) >= row.max;

    public void RecordShareExposure(ShareType type) => _shareToggleExposureRecord.RefreshRecord(CountKey(type), 1);

    public void CleanRequestData(object args) => _handler.CleanRequestData(args);
    public void RequestHeadTexture(string platformId, Action<Texture> callback) => _handler.RequestHeadTexture(platformId, callback);
}
