/*
 * Binds message types of the server to handlers in PushEventMgr, which finds them by the message's
 * msgType; three of them ignore the message itself and end the session with a localized reason.
 */
namespace Snoutkin.Client;

public sealed class PushFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<PushEventMgr>(51);
        on.Push(SocketMessageType.ServerMsg, PushEventMgr.OnReceiveServerMsg);
        on.Push(SocketMessageType.ReLogin, static _ => PushEventMgr.EndSession(Language.GetText("Relogin.Tips")));
        on.Push(SocketMessageType.MtkeyError, static _ => PushEventMgr.EndSession(Language.GetText("Relogin.Tips")));
        on.Push(SocketMessageType.Blocked, static _ => PushEventMgr.EndSession(Language.GetText("Account.Block.Tips")));
        on.Push(SocketMessageType.ClientReport, PushEventMgr.OnReportLogHandle);
    }
}
