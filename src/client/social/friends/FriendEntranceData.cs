namespace Snoutkin.Client;

/// <summary>The door to the friends; its mark tells of gifts, requests and messages.</summary>
public sealed class FriendEntranceData : ActivityData
{
    protected override void SetOwnValues() => Weight = 885;

    protected override void onInitFinish()
    {
        base.onInitFinish();
        CoroutineProxy.Start(FreeEnergyMgr.Instance.LoadFreeEnergyList(static isLoaded =>
        {
            if (isLoaded)
                FreeEnergyMgr.Instance.OnFreeEnergyCheck();
        }));
    }

    public override bool IsShowAble() => IsOnIsland();

    /// <summary>Talks and requests are looked up, not counted: each new list of events begins at none.</summary>
    public override bool IsShowNotice() => MyChatMgr.Instance is { HasNewChat: true } || AddFriendMgr.Instance.NewRequests > 0;

    public override void HandleEntranceClick()
    {
        SetNoticeStatus(false);
        Jump(JumpType.SendEnergy);
    }
}
