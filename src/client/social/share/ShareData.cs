/*
 * Carries a share or an invitation from the handler that sends it to the manager that announces
 * how it ended. ShareToFacebook picks a link or a feed post, and the platform's answer is handed
 * back to the handler together with the object it belongs to. OnShareResult closes the matter:
 * plain shares end in PlatformSocialMgr.OnShareResult, invitations sent as a link or card in
 * OnInviteResult. SetDestination has to come before that, since the manager words a failed share
 * by its Destination.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One share on its way.</summary>
public class ShareDataBase(ShareParam param, PlatformSocialHandlerBase handler)
{
    public ShareParam Param { get; } = param;
    public string PicName { get; } = handler.GetSharePicName(param);
    public SocialDestination Destination { get; private set; } = SocialDestination.None;

    public void SetDestination(SocialDestination destination) => Destination = destination;

    /// <summary>
    /// Virtual because InviteShareDataFacebook needs the invitation's tips, report and error text
    /// instead of the share's.
    /// </summary>
    public virtual void OnShareResult(bool isSucc, bool isCancel, IReadOnlyList<string>? to, string error) =>
        PlatformSocialMgr.Instance.OnShareResult(this, new FriendShareResult(isSucc, isCancel, to, ""));
}

/// <summary>Goes to a page of Facebook's.</summary>
public interface IFacebookShareData
{
    void ShareToFacebook();
    void OnFacebookShareResult(FacebookResult result);
}

/// <summary>Most things are posted as a link.</summary>
public class ShareDataFacebook(ShareParam param, PlatformSocialHandlerFacebook handler) : ShareDataBase(param, handler), IFacebookShareData
{
    protected PlatformSocialHandlerFacebook _handler { get; } = handler;

    public virtual void ShareToFacebook() => _handler.ShareLink(this);
    public void OnFacebookShareResult(FacebookResult result) => _handler.OnFacebookShareResult(this, result);
}

/// <summary>The wanted player can read it.</summary>
public sealed class WantedInShareDataFacebook(ShareParam param, PlatformSocialHandlerFacebook handler) : ShareDataFacebook(param, handler)
{
    public override void ShareToFacebook()
    {
        // Only an attack result names someone to address the feed post to; with other or no extra
        // data the share falls back to a link.
        if (Param.ExtraData is AttackResultData attack)
            _handler.ShareFeed(this, attack.SiteUid);
        else
            _handler.ShareLink(this);
    }
}

public sealed class StealCKShareDataFacebook(ShareParam param, PlatformSocialHandlerFacebook handler) : ShareDataFacebook(param, handler)
{
    /// <summary>
    /// Null names no recipient, so unlike the wanted share this one is addressed to nobody in
    /// particular.
    /// </summary>
    public override void ShareToFacebook() => _handler.ShareFeed(this, null);
}

/// <summary>Whose island it was can read it.</summary>
public sealed class DestroyedShareDataFacebook(ShareParam param, PlatformSocialHandlerFacebook handler) : ShareDataFacebook(param, handler)
{
    public override void ShareToFacebook()
    {
        if (Param.ExtraData is AttackResultData attack)
            _handler.ShareFeed(this, attack.AttackTargetData?.PlayerData?.Uid.ToString(CultureInfo.InvariantCulture));
        else
            _handler.ShareLink(this);
    }
}

/// <summary>An invitation that goes out as a link or a card.</summary>
public sealed class InviteShareDataFacebook(ShareParam param, PlatformSocialHandlerFacebook handler) : ShareDataFacebook(param, handler)
{
    public override void OnShareResult(bool isSucc, bool isCancel, IReadOnlyList<string>? to, string error) =>
        PlatformSocialMgr.Instance.OnInviteResult(Param, Destination, new FriendShareResult(isSucc, isCancel, to, error));
}

/// <summary>An invitation to chosen people.</summary>
public sealed class InviteDataFacebook(ShareParam param, PlatformSocialHandlerFacebook handler)
{
    public ShareParam Param { get; } = param;

    /// <summary>
    /// This is no ShareDataBase: the handler gets the object along with the result so that it can
    /// still reach Param and its callback.
    /// </summary>
    public void OnRequestCallback(FacebookResult result) => handler.OnInviteRequestResult(this, result);
}
