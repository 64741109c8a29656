namespace Snoutkin.Client;

public sealed class ActivityFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<ActivityCenterMgr>(21);
        on.Windows("ActivityCenter", WinID.UIActivityCenterPanel);
        on.Jump(JumpType.ActivityCenter, static param => JumpInfoHelper.Open(WinID.UIActivityCenterPanel, param));
        on.Event(ActivityName.ActivityEntrance, ActivityData.Create<ActivityEntranceData>,
            collects: [PropertyNames.SnowBall, PropertyNames.ScratchCard]);
    }
}
