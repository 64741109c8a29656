using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Takes what is over out of the clan's talk: requests that are filled or too old, and times with nothing after them.</summary>
internal static class ClanRoomCleaner
{
    private static List<RoomChatMsg> Messages => MyChatMgr.Instance.GetRoomMsgs(MyChatMgr.RoomType.Union);

    /// <summary>Whose requests remain.</summary>
    public static IEnumerable<string> Askers =>
        Messages.Where(static message => message.extralInfo != null).Select(static message => message.senderID.ToString(CultureInfo.InvariantCulture));

    public static void Clean(long now)
    {
        var messages = Messages;
        messages.RemoveAll(message => message.extralInfo is UnionDonationExtraInfo info && (info.ExpireTimestamp <= now || !info.canSend));
        for (int i = messages.Count - 1; i >= 0; i--)
            if (messages[i].isSystem && (i == messages.Count - 1 || messages[i + 1].isSystem))
                messages.RemoveAt(i);
    }
}
