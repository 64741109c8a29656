/*
 * Carries shares, invitations and quiet messages to Facebook or Messenger and turns the replies
 * into results for the caller. A share starts at the delegate table; the Facebook way goes through
 * the data object's own ShareToFacebook, with ShareLink and ShareFeed here to do the sending.
 * Invite and SendQuiet choose their route by the switches PlatformSocialMgr holds, and the cards
 * come from FacebookConfig. A missing app, card or open route ends in a failed result and not in
 * silence, since callers wait for an answer.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Shares, invites and asks friends by Facebook and its Messenger.</summary>
public sealed class PlatformSocialHandlerFacebook : PlatformSocialHandlerBase
{
    private const string Tag = "[PlatformSocialHandlerFacebook] ";

    public override int MaxQuietSendCountOnce => QuietMgr.MaxReq;

    protected override void SetupShareWayHandlerDict()
    {
        shareHandlerDict[ShareWay.Dialogue] = ShareToFacebook;
        shareHandlerDict[ShareWay.ShareAll] = ShareToMessenger;
        shareHandlerDict[ShareWay.ShareLocal] = ShareLocal;
    }

    public override ShareDataBase CreateShareData(ShareParam param) => param.Type switch
    {
        ShareType.Invite => new InviteShareDataFacebook(param, this),
        ShareType.WantedFire => new WantedInShareDataFacebook(param, this),
        ShareType.StealCK => new StealCKShareDataFacebook(param, this),
        ShareType.Destroyed => new DestroyedShareDataFacebook(param, this),
        _ => new ShareDataFacebook(param, this),
    };

    /// <summary>
    /// The original name is the key into the share table. Where the table has no row or no picture
    /// for it, or has not arrived yet, the name itself is used.
    /// </summary>
    public override string GetSharePicName(ShareParam param)
    {
        string name = param.GetOrignPicName();
        return FacebookConfig.Instance.GetFbShareConfig(name)?.image ?? name;
    }

    public override Pb.ShareToFBMessageConfig? GetShareToLocalConfig(string shareType) => FacebookConfig.Instance.GetMessengerShareConfig(shareType);

    /// <summary>
    /// The data object decides how it goes to Facebook; one that lacks the interface is answered
    /// with a failure.
    /// </summary>
    private static void ShareToFacebook(ShareDataBase data)
    {
        if (data is IFacebookShareData facebook)
            facebook.ShareToFacebook();
        else
            data.OnShareResult(false, false, null, "");
    }

    public void ShareLink(ShareDataBase data)
    {
        // Set ahead of the check, so the destination is known even when the check reports a
        // failure.
        data.SetDestination(SocialDestination.Space);
        if (!CheckCanShareToFacebook(data, out var facebook))
            return;
        var channel = GetShareToFacebookParam(data);
        LoginPlatformFacebook.ShareLink(channel.linkUrl, channel.title, channel.content, channel.picPath, facebook.OnFacebookShareResult);
    }

    /// <param name="platformId">Whose page it is meant for.</param>
    public void ShareFeed(ShareDataBase data, string? platformId)
    {
        data.SetDestination(SocialDestination.Friend);
        if (!CheckCanShareToFacebook(data, out var facebook))
            return;
        var channel = GetShareToFacebookParam(data);
        LoginPlatformFacebook.FeedShare(platformId ?? "", channel.linkUrl, channel.linkName, channel.title, channel.content, channel.picPath, facebook.OnFacebookShareResult);
    }

    /// <summary>
    /// When this returns false the failure has already been reported, so the caller must just
    /// return or the share would be answered twice. In that case facebook may be null in spite of
    /// its type.
    /// </summary>
    private static bool CheckCanShareToFacebook(ShareDataBase data, out IFacebookShareData facebook)
    {
        facebook = (data as IFacebookShareData)!;
        if (facebook != null && Utils.IsFBAppInstalled())
            return true;
        data.OnShareResult(false, false, null, "");
        return false;
    }

    private static PlatformSocialChannelParam GetShareToFacebookParam(ShareDataBase data)
    {
        string url = GetShareToFacebookLinkUrl(data.Param);
        Debug.Log("GetShareToFacebookLinkUrl: " + url);
        // The processor gets the finished channel and runs last, so what it changes wins over the
        // table and the language texts.
        var channel = new PlatformSocialChannelParam(url, data.PicName, new FacebookSocialLanguageItem().SetShareLanguage(data.Param.Type));
        data.Param.ChannelParamProcessor?.Invoke(data.Param, channel);
        return channel;
    }

    /// <summary>Where the table names no page, the servers have one for each share.</summary>
    private static string GetShareToFacebookLinkUrl(ShareParam param)
    {
        // The address wants a hyphen in the language: a code such as pt_BR becomes pt-BR.
        string language = SupportedLanguages.ConvertToServerLang(Language.CurrentLanguage).Replace('_', '-');
        if (FacebookConfig.Instance.GetFbShareConfig(GetShareTypeString(param)) is { } row)
            return row.buttonActionUrlAndroid + StringUtils.Format("?type={0}&_lan={1}", param.GetShareId(), language);
        // Hashing the ticks together with the player's id makes the address differ from share to
        // share.
        string moment = Utils.StringToMD5(string.Create(CultureInfo.InvariantCulture, $"{Clock.UtcNow.Ticks}_{Global.UserData.Uid}"));
        return GameConfig.CgiBaseUrl + StringUtils.Format("shareNew/share?type={0}&_lan={1}&time={2}", param.GetShareId(), language, moment);
    }

    /// <summary>
    /// A cancel is looked at first, so it stays a cancel even with an error text. Without an error,
    /// one of didComplete and posted is enough for success; with neither, the share has failed with
    /// an empty error. A success names raw.to as its one recipient.
    /// </summary>
    public void OnFacebookShareResult(ShareDataBase data, FacebookResult result)
    {
        Debug.Log(Tag + "OnFacebookShareResult :" + result);
        var raw = new RawResultData(result.RawResult);
        if (result.Cancelled)
            data.OnShareResult(false, true, null, "");
        else if (result.Error.Length > 0 || !raw.didComplete && !raw.posted)
            data.OnShareResult(false, false, null, result.Error);
        else
            data.OnShareResult(true, false, [raw.to], "");
    }

    /// <summary>
    /// A missing card is passed on as null, and SendMessenger then reports the failure, so it needs
    /// no answer here.
    /// </summary>
    private void ShareToMessenger(ShareDataBase data)
    {
        if (!Utils.IsMessengerAppInstalled())
        {
            data.OnShareResult(false, false, null, "");
            TellMessengerIsMissing();
            return;
        }
        data.SetDestination(SocialDestination.Messenger);
        var card = FacebookConfig.Instance.GetMessengerShareConfig(GetShareTypeString(data.Param));
        var channel = card == null ? null : new PlatformSocialChannelParam(card);
        if (channel != null)
            data.Param.ChannelParamProcessor?.Invoke(data.Param, channel);
        SendMessenger(channel, data.OnShareResult);
    }

    private static void SendMessenger(PlatformSocialChannelParam? channel, PlatformSocialCallback callback)
    {
        // Asked again here because QuietToMessenger arrives without having checked for the app.
        bool isInstalled = Utils.IsMessengerAppInstalled();
        if (channel == null || !isInstalled)
        {
            callback(false, false, null, "");
            if (!isInstalled)
                TellMessengerIsMissing();
            return;
        }
        FacebookMessengerUtils.ShareToMessengerNormal((isSucc, _) =>
        {
            // Success also covers the case where the receiver's 3 seconds ran out without an
            // answer, so the event below counts those cards too.
            callback(isSucc, false, null, "");
            if (isSucc)
                GameTrackerMgr.Instance.ReportEvent("Messenger");
        }, channel.title, channel.content, channel.picPath, channel.buttonText, channel.linkUrl);
    }

    private static void TellMessengerIsMissing() => TopTip.Show(Language.GetText("UI.Share.Notinstalled.Messenger", true), 2);

    public override void Invite(ShareParam param)
    {
        var way = param.ShareWay;
        if (way == ShareWay.Either)
        {
            var open = PlatformSocialMgr.Instance.GetShareSwitchConfig(ShareType.Invite);
            // Takes the first open way in this order: with Dialogue closed and the other two open,
            // ShareAll is chosen. With none open the result is the enum's 0.
            way = new[] { ShareWay.Dialogue, ShareWay.ShareAll, ShareWay.ShareLocal }.FirstOrDefault(open.IsShareEnable);
        }
        switch (way)
        {
            case ShareWay.Dialogue:
                // InviteDataFacebook holds on to the param, so that OnInviteRequestResult can
                // later tell whose invitation was answered.
                var words = new FacebookSocialLanguageItem().SetInviteLanguage();
                LoginPlatformFacebook.InviteRequest(words.Msg, ["app_non_users"], words.Title, new InviteDataFacebook(param, this).OnRequestCallback);
                break;
            case ShareWay.ShareAll: ShareToMessenger(CreateShareData(param)); break;
            case ShareWay.ShareLocal: ShareLocal(CreateShareData(param)); break;
            // Answers at once, as SendInvite would otherwise go on waiting.
            default: param.ShareResultCallback?.Invoke(FriendShareResult.Failed); break;
        }
    }

    public void OnInviteRequestResult(InviteDataFacebook invitation, FacebookResult result)
    {
        Debug.Log(Tag + "OnInviteRequestResult:" + result);
        // A reply that names no recipient counts as a cancel too. Unlike with a share, an error
        // goes before a cancel: with an error text the result is a failure that is not cancelled,
        // and without one isCancel alone decides between success and cancel.
        bool isCancel = result.Cancelled || !new RawResultData(result.RawResult).HaveTo();
        PlatformSocialMgr.Instance.OnInviteResult(invitation.Param, SocialDestination.Session, result.Error.Length > 0
            ? new FriendShareResult(false, false, null, result.Error)
            : new FriendShareResult(!isCancel, isCancel, isCancel ? null : result.To, ""));
    }

    public override QuietMessageDataBase CreateQuietData(QuietMessageParam param) => new QuietMessageDataFacebook(param, this);

    public override void SendQuiet(QuietMessageDataBase data)
    {
        // Only one route is used: Messenger gets its turn when the dialogue is closed, not when it
        // fails.
        var open = PlatformSocialMgr.Instance.GetQuietSwitchConfig(data.Param.Type);
        if (open.IsShareEnable(ShareWay.Dialogue))
            QuietToFacebook(data);
        else if (open.IsShareEnable(ShareWay.ShareAll))
            QuietToMessenger(data);
        else
            data.OnQuietResult(false, false, null, "");
    }

    /// <summary>Sends to as many as one request takes; the others follow when it has gone well.</summary>
    private void QuietToFacebook(QuietMessageDataBase data)
    {
        if (data is not IFacebookQuietData facebook || !Utils.IsFBAppInstalled())
        {
            data.OnQuietResult(false, false, null, "");
            return;
        }
        var left = data.Param.platformIdList;
        // Copied out before RemoveRange shortens the list. What stays in the list is what
        // OnFacebookQuietResult has still to send: with a limit of 50, say, 120 friends would go
        // out as 50, 50 and 20. The ids are gone before the request is made, so a batch that fails
        // is not tried again from here.
        string[] recipients = [.. left.Take(MaxQuietSendCountOnce)];
        left.RemoveRange(0, recipients.Length);
        var words = new FacebookSocialLanguageItem().SetQuietLanguage(data.Param.Type);
        LoginPlatformFacebook.AppRequest(words.Msg, recipients, GetQuietParam(data.Param.Type), words.Title, facebook.OnFacebookQuietResult);
    }

    /// <summary>
    /// Travels with the request as the sender's id and the type, such as "12|gift".
    /// </summary>
    private static string GetQuietParam(string type) => StringUtils.Format("{0}|{1}", Global.UserData.Uid, type);

    public void OnFacebookQuietResult(QuietMessageDataBase data, FacebookResult result)
    {
        Debug.Log(Tag + "OnFacebookQuietResult :" + result);
        if (result.Cancelled)
        {
            data.OnQuietResult(false, true, null, "");
            return;
        }
        // Reached by failures as well as successes; only a cancel goes unreported.
        GameTrackerMgr.Instance.ReportEvent("Request");
        if (result.Error.Length > 0 || !new RawResultData(result.RawResult).HaveTo())
        {
            data.OnQuietResult(false, false, null, result.Error);
            return;
        }
        // Each batch reports its own recipients before the next one starts, so one message can
        // give several results. A cancel or a failure returns earlier and leaves the remaining
        // friends unasked.
        data.OnQuietResult(true, false, result.To, "");
        if (data.Param.platformIdList.Count > 0)
            QuietToFacebook(data);
    }

    /// <summary>
    /// Sends a single card and leaves platformIdList untouched, so the result names no recipients.
    /// </summary>
    private static void QuietToMessenger(QuietMessageDataBase data)
    {
        data.SetDestination(SocialDestination.Messenger);
        var card = FacebookConfig.Instance.GetMessengerQuietConfig(data.Param.Type);
        SendMessenger(card == null ? null : new PlatformSocialChannelParam(card), data.OnQuietResult);
    }

    public override void CleanRequestData(object args) => LoginPlatformFacebook.CleanRequestData(args as string ?? "");
    public override void RequestHeadTexture(string platformId, Action<Texture> callback) => LoginPlatformFacebook.GetHeadImg(platformId, callback);
}
