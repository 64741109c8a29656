/*
 * Registers the leaderboard's manager, its window and the Rank jump, which opens that same window.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class RankFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<LeaderboardMgr>(30);
        on.Windows("Leaderboard", WinID.LeaderboardPanel);
        on.Jump(JumpType.Rank, JumpToRank);
    }

    private static IEnumerator JumpToRank() => JumpInfoHelper.Open(WinID.LeaderboardPanel);
}
