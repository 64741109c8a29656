/*
 * Registers the activity centre with the client: its manager, window, jump, entrance record and
 * the reward that starts an activity. Register hands over delegates, and the one for the reward's
 * tips picks a preview by the reward's SubKey.
 */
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
        on.Reward(PropertyNames.TriggerActivity, new RewardKind { Icon = static (icon, item) => icon.SetActivityPropIcon(item), Tips = ShowTriggerActivityDetailTips, Scale = 1.3f });
    }

    private static void ShowTriggerActivityDetailTips(RewardPreviewDetailTipsParam param)
    {
        switch ((ActivityPropsType)param.Reward.SubKey)
        {
            case ActivityPropsType.BetBlast:
                PreviewDetailTips_BetBlast.Show(param);
                break;
            case ActivityPropsType.CardsBoom:
                PreviewDetailTips_CardBoom.Show(param);
                break;
            case ActivityPropsType.IslandDiscount:
                PreviewDetailTips_IslandDiscount.Show(param);
                break;
            // Values 4 to 7 share one preview, so BuildMadness and BetCard come here as well. None
            // and values outside 1 to 7 match no case and show nothing.
            case >= ActivityPropsType.SetBlast and <= ActivityPropsType.TreasureHunt:
                PreviewDetailTips_SetBlast.Show(param);
                break;
        }
    }
}
