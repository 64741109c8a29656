/*
 * Registers the dungeon with the game: its manager, windows, jump, server pushes, event page,
 * shell property and beginner's guide. Jumps and pushes both end up at DungeonMgr, so the windows
 * do not listen to the server through this class.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class DungeonFeature : IFeature
{
    private static readonly string[] s_pushes = [SocketMessageType.MsgTypeDungeonAssist, SocketMessageType.MsgTypeDungeonReward, SocketMessageType.MsgTypeDungeonShot];

    public void Register(Features on)
    {
        on.Manager<DungeonMgr>(62);
        on.Window(WinID.DungeonPanel, "Dungeon/DungeonScene");
        on.Windows("Dungeon", WinID.DungeonRunAwayDialog, WinID.DungeonResultPopup, WinID.DungeonRewardPopup, WinID.DungeonInvitePopup,
            WinID.DungeonXieZhuPopup, WinID.DungeonHelpPopup);
        on.Jump(JumpType.Dungeon, JumpToDungeon);
        // The manager gets each of these pushes first. A reward push also wakes the message
        // centre, after the manager has seen it.
        foreach (string push in s_pushes)
            on.Push(push, json =>
            {
                DungeonMgr.Instance.OnReceiveServerMsg(push, json);
                if (push == SocketMessageType.MsgTypeDungeonReward)
                    MessageCenterMgr.Instance.ReceiveNewMessageHandler();
            });
        on.Event(ActivityName.Dungeon, ActivityData.Create<DungeonEntranceData>, center: new(JumpType.Dungeon),
            supplies: [PropertyNames.DungeonGun, PropertyNames.Summon], windows: [WinID.DungeonPanel]);
        on.Property(PropertyNames.DungeonGun, EventNames.DungeonGunChanged);
        on.Guide(GuideID.DugeonNewer, static () => new DugeonNewerGuide());
    }

    /// <summary>
    /// The entering routine is handed over as a function, so WhileRunning decides whether it is
    /// started.
    /// </summary>
    private static IEnumerator JumpToDungeon(object? extraInfo) => JumpInfoHelper.WhileRunning(ActivityName.Dungeon, () => DungeonMgr.Instance.EnterDungeon(extraInfo));
}
