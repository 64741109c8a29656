/*
 * Connects the message center and the bulletin board to the rest of the client: their windows,
 * jumps, the manager, an event entry and the server pushes that announce news.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class MessagesFeature : IFeature
{
    /// <summary>
    /// The push handlers look up their singletons when a push arrives, not while registering, so
    /// Register does not itself touch MessageCenterMgr.Instance.
    /// </summary>
    public void Register(Features on)
    {
        on.Manager<MessageCenterMgr>(32);
        on.Windows("MessageCenter", WinID.MessageCenterPanel);
        on.Jump(JumpType.News, JumpToMessageCenter);
        on.Push(SocketMessageType.NewMessage, static _ => MessageCenterMgr.Instance.ReceiveNewMessageHandler());
        on.Push(SocketMessageType.NewMail, static _ => EventCenter.Invoke(EventNames.NewMailEvent));
        on.Push(SocketMessageType.WebShopDelivery, static _ => EventCenter.Invoke(EventNames.UpdateMessageCenterEvent, "1"));
        on.Push(SocketMessageType.WebShopPass, static _ => EventCenter.Invoke(EventNames.UpdateMessageCenterEvent, "1"));

        on.Windows("BulletinBoard", WinID.BulletinBoardPanel);
        on.Jump(JumpType.Notice, JumpToNotice);
        on.Event(ActivityName.Notice, JumpEntranceData.To(JumpType.Notice), center: new(JumpType.Notice));
    }

    private static IEnumerator JumpToMessageCenter(object? param) => JumpInfoHelper.Open(WinID.MessageCenterPanel, param);
    /// <summary>
    /// Takes no parameter, unlike the jump above, which hands its own on to the window.
    /// </summary>
    private static IEnumerator JumpToNotice() => BulletinBoardPanel.Popup();
}
