/*
 * Registers the wish tree with the client: manager, windows, activity, ball property, reward look
 * and jump. The jump passes OpenWishTree to JumpInfoHelper.WhileRunning together with the
 * activity's name; it closes the activity centre's panel before WishTreeMgr shows the tree.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class WishTreeFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<WishTreeMgr>(70);
        on.Windows("WishTree", WinID.WishTreePopup, WinID.WishTreeRewardRanking, WinID.WishTreeTargetRewardPanel, WinID.WishTreeFreeRewardPopup);
        on.Jump(JumpType.WishTree, JumpToWishTree);
        on.Event(ActivityName.WishTree, ActivityData.Create<WishTreeEntranceData>, center: new(JumpType.WishTree), windows: [WinID.WishTreePopup]);
        on.Property(PropertyNames.WishTreeBall, EventNames.WishTreeBallNumChange);
        on.Reward(PropertyNames.WishTreeBall, new RewardKind { Scale = .7f });
    }

    private static IEnumerator JumpToWishTree() => JumpInfoHelper.WhileRunning(ActivityName.WishTree, OpenWishTree);

    private static IEnumerator OpenWishTree()
    {
        JumpInfoHelper.CloseActivityCenterPanel();
        WishTreeMgr.Instance.Show();
        // The yield is what makes this method an iterator, as its return type needs.
        yield return null;
    }
}
