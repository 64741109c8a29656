/*
 * Ties the magic tree to the rest of the client: managers, windows, jumps, server pushes, the
 * activity entry, two properties and the piece reward. Register only hands over ids and delegates.
 * The jumps and the push handler look up MagicTreeMgr.Instance when they run, not at registration.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class MagicTreeFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<MagicTreeMgr>(46);
        on.Manager<MagicTreeAssetsMgr>(71);
        on.Windows("MagicTree", WinID.MagicTreeView, WinID.MagicBottleConfirmDialog, WinID.MagicTreeNewsUI, WinID.MagicTreeFriendsUI,
            WinID.MagicTreeExchangePanel, WinID.MagicTreeExchangeRewardPanel);
        on.Jump(JumpType.MagicTree, JumpToMagicTree);
        on.Jump(JumpType.MagicTreeExchange, JumpToMagicTreeExchange);
        on.Push(SocketMessageType.MagicTree, static json => MagicTreeMgr.Instance.OnReceiveServerMsg(json));
        on.Event(ActivityName.MagicTree, ActivityData.Create<MagicTreeEntranceData>, center: new(JumpType.MagicTree, HelpContentKey: "MagicTree.Help.Content"),
            supplies: [PropertyNames.SnowBall, PropertyNames.MagicBottle], windows: [WinID.MagicTreeView]);
        on.Property(PropertyNames.MagicBottle, EventNames.MagicBottleChanged);
        on.Property(PropertyNames.SnowBall, EventNames.SnowBallChanged);
        on.Reward(PropertyNames.MagicTreePiece, new RewardKind { Icon = static (icon, item) => icon.SetMagicTreePiece(item) });
    }

    private static IEnumerator JumpToMagicTree() => JumpInfoHelper.WhileRunning(ActivityName.MagicTree, MagicTreeMgr.Instance.EnterMagicTree);
    /// <summary>
    /// Unlike the jump above, this one names no activity and goes by the window id alone.
    /// </summary>
    private static IEnumerator JumpToMagicTreeExchange() => JumpInfoHelper.Open(WinID.MagicTreeExchangePanel);
}
