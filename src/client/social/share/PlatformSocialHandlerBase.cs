/*
 * Maps each way of sharing to a delegate and gives the defaults that a platform's handler
 * overrides. CreateShareData wraps the request, HandlerOf finds the delegate or null, and the
 * delegate answers through OnShareResult. With these defaults, dialogues, invitations and quiet
 * messages report success at once and send nothing. ShareLocal needs a card, which
 * GetShareToLocalConfig does not give here, so it reports a failure.
 */
namespace Snoutkin.Client;

/// <summary>How things are shared where there is no platform: only with the device's own means.</summary>
public class PlatformSocialHandlerBase
{
    protected Dictionary<ShareWay, ShareHandlerByWay> shareHandlerDict { get; } = [];

    /// <summary>
    /// Calls an override before the body of a derived constructor has run. The override may fill
    /// shareHandlerDict, which is already created, but must not count on anything a derived
    /// constructor sets.
    /// </summary>
    public PlatformSocialHandlerBase() => SetupShareWayHandlerDict();

    protected virtual void SetupShareWayHandlerDict()
    {
        shareHandlerDict[ShareWay.Dialogue] = ShareFake;
        shareHandlerDict[ShareWay.ShareAll] = ShareFake;
        shareHandlerDict[ShareWay.ShareLocal] = ShareLocal;
    }

    public ShareHandlerByWay? HandlerOf(ShareWay way) => shareHandlerDict.GetValueOrDefault(way);

    public virtual ShareDataBase CreateShareData(ShareParam param) => new(param, this);
    public virtual string GetSharePicName(ShareParam param) => param.GetOrignPicName();
    public virtual Pb.ShareToFBMessageConfig? GetShareToLocalConfig(string shareType) => null;

    public virtual void Invite(ShareParam param) =>
        PlatformSocialMgr.Instance.OnInviteResult(param, SocialDestination.None, new FriendShareResult(true, false, null, ""));

    public virtual int MaxQuietSendCountOnce => int.MaxValue;
    public virtual QuietMessageDataBase CreateQuietData(QuietMessageParam param) => new(param);
    public virtual void SendQuiet(QuietMessageDataBase data) => data.OnQuietResult(true, false, null, "");

    public virtual void CleanRequestData(object args) { }
    public virtual void RequestHeadTexture(string platformId, Action<Texture> callback) { }

    public static void ShareFake(ShareDataBase data) => data.OnShareResult(true, false, null, "");

    /// <summary>Hands the link to whatever program the player likes.</summary>
    public void ShareLocal(ShareDataBase data)
    {
        data.SetDestination(SocialDestination.Local);
        if (GetShareToLocalConfig(GetShareTypeString(data.Param)) is not { } card)
        {
            Debug.LogWarning("ShareLocal config is null");
            data.OnShareResult(false, false, null, "");
            return;
        }
        // The processor may change the card's values, so the link is read only after it has run.
        var channel = new PlatformSocialChannelParam(card);
        data.Param.ChannelParamProcessor?.Invoke(data.Param, channel);
        Utils.LaunchNativeShare(channel.linkUrl, (isShared, _) => data.OnShareResult(isShared, false, null, ""));
    }

    public static string GetShareTypeString(ShareParam param) => param.Type.ToString();
}
