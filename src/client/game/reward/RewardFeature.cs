/*
 * Enters the reward managers, the windows under their three group names and the handler for
 * PublicRewards pushes in the given Features registry; it keeps no state.
 */
namespace Snoutkin.Client;

public sealed class RewardFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<CommonAnimationHelper>(14);
        on.Manager<RewardMgr>(29);
        on.Manager<AutoDropRewardMgr>(55);
        on.Windows("Reward", WinID.RewardDisplayBox, WinID.SingleRewardPopup, WinID.UIRewardJumpList, WinID.MultipleRewardPopup);
        on.Windows("AutoDropReward", WinID.AutoDropRewardPopup);
        on.Windows("Common", WinID.UIPropJumpOutAnim);
        on.Push(SocketMessageType.PublicRewards, PushEventMgr.OnPublicRewards);
    }
}
