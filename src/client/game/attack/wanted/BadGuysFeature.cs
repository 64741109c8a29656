/*
 * Registers the two managers, the four windows, the jump to the leaderboard, and both warrant
 * counts as properties that can also be given as rewards.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class BadGuysFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<BadGuysMgr>(33);
        on.Manager<ChooseFriendMgr>(45);
        on.Windows("BadGuys", WinID.BadGuysPanel, WinID.WantedBadGuysPanel, WinID.WantedInviteFriendsDialog, WinID.ChooseFriendPanel);
        on.Jump(JumpType.BadGuys, JumpToBadGuysLeaderboard);
        // BadGuysPanel listens to these two change events to keep its warrant counts up to date.
        on.Property(PropertyNames.WantedSmall, EventNames.WantedSmallChanged);
        on.Property(PropertyNames.WantedLarge, EventNames.WantedLargeChanged);
        on.Reward(PropertyNames.WantedSmall, new RewardKind { Scale = 1.2f });
        on.Reward(PropertyNames.WantedLarge, new RewardKind { Scale = 1.2f });
    }

    private static IEnumerator JumpToBadGuysLeaderboard() => JumpInfoHelper.Open(WinID.BadGuysPanel);
}
