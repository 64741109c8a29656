/*
 * Tracks the ways to invite people and what each still pays today, and collects the reward after
 * an invitation. The list is fetched some seconds after the main scene is entered and again on a
 * new day. SendInvite passes the invitation to PlatformSocialMgr, waits for the result, and asks
 * for the reward only after a success on a channel with claims left. The reply moves
 * ClaimRewardTime, on which HasReward depends.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The numbers are those of the ways to share.</summary>
public enum InviteChanel { None = 0, Facebook = 1, Message = 2, Local = 3 }

/// <summary>One way to invite people, and what it still pays today.</summary>
public sealed class InviteChanelData(InviteMsg message)
{
    public InviteChanel InviteChanel { get; } = (InviteChanel)message.Type;
    public long ClaimRewardTime { get; set; } = message.DaySendNum;
    public long LimitRewardTime { get; } = message.DaySendNumLimit;
    public List<RewardItemData> RewardItemList { get; } = message.Reward == null ? [] : [new RewardItemData(message.Reward)];

    /// <summary>What the server calls the way.</summary>
    public int RewardType => InviteChanel == InviteChanel.Facebook ? 0 : 1;
    /// <summary>
    /// With a limit of 3, a channel at 2 still pays and one at 3 does not.
    /// </summary>
    public bool HasReward => ClaimRewardTime < LimitRewardTime;
}

/// <summary>Invites people who do not play yet, and fetches what that pays.</summary>
public sealed class InviteMgr : MonoSingleton<InviteMgr>
{
    private const float LoadDelay = 5;
    private const int NoneLeft = 1;

    private List<InviteChanelData>? _inviteChanelDataList;

    protected override (string Name, Action<object?> Handler)[] Listeners =>
        [(EventNames.EnterMainScene, _ => Utils.DelayCall(() => StartRoutine(GetInviteInfo()), LoadDelay)), (EventNames.NewDays, _ => StartRoutine(GetInviteInfo()))];

    /// <summary>Empty until the server has answered; "InviteInfo" tells when.</summary>
    public List<InviteChanelData> InviteChanelDataList
    {
        get
        {
            if (_inviteChanelDataList == null)
                StartRoutine(GetInviteInfo());
            return _inviteChanelDataList!;
        }
    }

    public IEnumerator GetInviteInfo()
    {
        Debug.Log("[InviteMgr] GetInviteInfo");
        // There is no yield in this method, so this line runs at the call itself and not when the
        // routine gets its turn. That is why the getter above can return a list at once, and why
        // reading it again sends no second request. A list that is already there stays until the
        // reply replaces it.
        _inviteChanelDataList ??= [];
        return GameSocket.Take<GameInviteInfoRsp>(CMD.GameInviteInfoReq, new GameInviteInfoReq(), reply =>
        {
            Debug.Log("[InviteMgr] complete");
            _inviteChanelDataList = [.. reply.Data.Select(static message => new InviteChanelData(message))];
            EventCenter.Invoke(EventNames.InviteInfo);
        }, isTold: false);
    }

    public IEnumerator SendInvite(InviteChanelData channel)
    {
        FriendShareResult? result = null;
        PlatformSocialMgr.Instance.Invite(new ShareParam(ShareType.Invite, ShareOpenType.Initiative, (ShareWay)channel.InviteChanel, sent => result = sent));
        // Goes on only when the callback has set the result, so every path of a handler's Invite
        // has to answer.
        yield return Wait.Until(() => result != null);
        if (result!.IsSucc && channel.HasReward)
            yield return GetInviteReward(channel);
    }

    public IEnumerator GetInviteReward(InviteChanelData channel) => HTTP.Ask(URLs.RequestInviteReward, new WebForm { { "type", channel.RewardType } }, (ret, reply) =>
    {
        // Nothing is left to claim: lifting the count to the limit turns HasReward off, and
        // SendInvite asks no more.
        if (ret == NoneLeft)
            channel.ClaimRewardTime = channel.LimitRewardTime;
        else if (ret != 0)
            NetworkUtils.BadNetwork();
        if (ret != 0)
            return;
        channel.ClaimRewardTime++;
        new RewardDisplayInfo(JsonUtils.GetJson(JsonUtils.GetJson(reply, "data"), "reward")).Display();
    }, isTold: false);
}
