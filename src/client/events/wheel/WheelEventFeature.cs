/*
 * Wires the wheel events into the client: their managers, two windows, and for each activity name
 * the factory that builds its data object.
 */
namespace Snoutkin.Client;

public sealed class WheelEventFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<WheelEventLimitTimesMgr>(22);
        on.Manager<ActWheelEventMgr>(50);
        on.Manager<NewWheelEventMgr>(86);
        on.Manager<WheelEventPassStageMgr>(87);
        on.Windows("NewActWheelEvent", WinID.NewWheelEventLeaderboardPanel);
        on.Windows("WheelEventPassStage", WinID.UIWheelEventPassStage);
        on.Event(ActivityName.WheelEvent, ActivityData.Create<WheelEventEntranceData>,
            center: new(JumpType.None, "Assets/ActivityCenter/ActivityCenter_WheelEvent", true));
        on.Event(ActivityName.NewWheelEvent, ActivityData.Create<NewWheelEventEntranceData>,
            center: new(JumpType.None, "Assets/ActivityCenter/ActivityCenter_NewWheelEvent", true));
        on.Event(ActivityName.WheelEventPassStage, ActivityData.Create<WheelEventPassStageActData>);
        // Alone among these activities it is registered with isListed: false;
        // WheelEventLimitTimesMgr appends its data itself once it has found an hour with a prize
        // for the player's stage.
        on.Event(ActivityName.WheelEventLimitTime, ActivityData.Create<WheelEventLimitTimeData>, isListed: false);
    }
}
