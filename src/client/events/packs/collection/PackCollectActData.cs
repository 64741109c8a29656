namespace Snoutkin.Client;

/// <summary>One door for all offers. While it is there, they have none of their own on the main screen.</summary>
public sealed class PackCollectActData : ActivityData
{
    public override bool IsShowNotice() => false;

    public override void HandleEntranceClick()
    {
        base.HandleEntranceClick();
        Jump(JumpType.PackCollect);
    }

    public override void OnRefreshStatus()
    {
        if (!IsDone)
            return;
        ActivityCenterMgr.Instance.PackCollectActReset();
        EventCenter.Invoke(EventNames.OnPackCollectOutLine);
        EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
    }
}
