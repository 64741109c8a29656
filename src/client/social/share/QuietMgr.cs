namespace Snoutkin.Client;

/// <summary>What friends are told. The texts are keys of tables and words, and travel with the request.</summary>
public static class QuietMessageType
{
    public const string WantedSend = nameof(WantedSend);
    public const string ReCall = "recall";
    public const string IndentMissionSend = nameof(IndentMissionSend);
    public const string IndentMissionTrade = nameof(IndentMissionTrade);
}

/// <summary>Tells friends on their social platform that something has happened for them in the game.</summary>
public sealed class QuietMgr : ObjectSingleton<QuietMgr>
{
    /// <summary>How many one request reaches.</summary>
    public const int MaxReq = 50;

    public void SendQuiet(string type, List<GameFriendData> friendList, ShareCallback? onShareResult, bool showGeneralResultTips)
    {
        if (Global.IsHideShareEntry)
            onShareResult?.Invoke(FriendShareResult.Failed);
        else
            PlatformSocialMgr.Instance.SendQuiet(new QuietMessageParam(type, onShareResult, friendList, showGeneralResultTips));
    }
}

/// <summary>One message for several friends.</summary>
public sealed class QuietMessageParam(string type, ShareCallback? quietResultCallback, List<GameFriendData> friendList, bool showGeneralResultTips)
{
    public string Type { get; } = type;
    public bool ShowGeneralResultTips { get; } = showGeneralResultTips;
    public ShareCallback? QuietResultCallback { get; } = quietResultCallback;

    /// <summary>Who has not been told yet.</summary>
    public List<string> platformIdList { get; } = friendList.ConvertAll(static friend => friend.SiteUid);
}

public class QuietMessageDataBase(QuietMessageParam param)
{
    public QuietMessageParam Param { get; } = param;
    public SocialDestination Destination { get; private set; } = SocialDestination.Session;

    public void SetDestination(SocialDestination destination) => Destination = destination;

    public void OnQuietResult(bool isSucc, bool isCancel, IReadOnlyList<string>? to, string error)
    {
        var result = new FriendShareResult(isSucc, isCancel, to, "");
        PlatformSocialMgr.Instance.OnQuietResult(this, result);
        Param.QuietResultCallback?.Invoke(result);
    }
}

public interface IFacebookQuietData
{
    void OnFacebookQuietResult(FacebookResult result);
}

public sealed class QuietMessageDataFacebook(QuietMessageParam param, PlatformSocialHandlerFacebook handler) : QuietMessageDataBase(param), IFacebookQuietData
{
    public void OnFacebookQuietResult(FacebookResult result) => handler.OnFacebookQuietResult(this, result);
}
