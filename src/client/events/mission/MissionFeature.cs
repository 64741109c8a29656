/*
 * Registers the mission centre: its manager, its windows, a jump that hands its param to the
 * panel, and its events, of which the entrance has its own data type.
 */
namespace Snoutkin.Client;

public sealed class MissionFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<MissionCenterMgr>(25);
        on.Windows("MissionCenter", WinID.UIMissionCenterPanel, WinID.RecallFriendsHelpPanel);
        on.Jump(JumpType.MissionCenter, static param => JumpInfoHelper.Open(WinID.UIMissionCenterPanel, param));
        on.Event(ActivityName.MissionEntrance, ActivityData.Create<MissionCenterEntranceData>);
        on.Event(ActivityName.DailyCheckIn);
        on.Event(ActivityName.RecallFriend);
    }
}
