/*
 * Registers what attacks and raids need with the game: their managers, their windows, and the
 * handlers in PushEventMgr that run when the server pushes a user attack or steal.
 */
namespace Snoutkin.Client;

public sealed class AttackFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<StealMgr>(19);
        on.Manager<AttackMgr>(20);
        on.Window(WinID.UIAttackView, "Attack/UI_AttackView");
        on.Windows("Steal", WinID.StealView);
        on.Window(WinID.UIStealAttackResultPanel, "StealAttackResult/UI_StealAttackResultPanel");
        on.Windows("StealAttackResult", WinID.EmojiNode);
        on.Push(SocketMessageType.UserAttack, PushEventMgr.UnderAttackHandler);
        on.Push(SocketMessageType.UserSteal, PushEventMgr.UnderStoleHandler);
    }
}
