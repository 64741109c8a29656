namespace Snoutkin.Client;

/// <summary>The album's door on the main screen. The album is asked for when the door first shows.</summary>
public sealed class GuardEntranceData : ActivityData
{
    protected override void SetOwnValues() => Weight = 888;

    public override bool IsShowAble() => IsOnIsland() && (GetEndTimestamp() == 0 || LeftSecond >= 1 || IsStay);
    public override bool IsShowNotice() => GuardCardMgr.Instance.IsNotice;
    public override void HandleEntranceClick() => Jump(JumpType.Guard);

    protected override void onInitFinish()
    {
        if (GuardCardMgr.Instance.Data == null && IsShowAble())
            EventCenter.Invoke(EventNames.LoadGuardCardConfig);
    }
}
