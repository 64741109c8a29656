/*
 * Puts the mission centre's entrance on the island and asks for the check-in data early, so that
 * its notice can be right before the window is opened.
 */
namespace Snoutkin.Client;

/// <summary>The door to the mission centre, marked until the player has checked in.</summary>
public sealed class MissionCenterEntranceData : ActivityData
{
    private bool _isGetData;

    protected override void SetOwnValues() => Weight = 998;

    protected override void onInitFinish() => CoroutineProxy.Start(MissionCenterMgr.Instance.RequestDailyBonusData(reply =>
    {
        // Set even without a reply; from then on IsEntryRedPoint decides.
        _isGetData = true;
        if (reply != null)
            EventCenter.Invoke(EventNames.ActivityDataRefresh, ID);
    }));

    public override bool IsShowNotice() => _isGetData && MissionCenterMgr.Instance.IsEntryRedPoint;
    public override bool IsShowAble() => IsOnIsland();
    public override void HandleEntranceClick() => Jump(JumpType.MissionCenter);
}
