namespace Snoutkin.Client;

/// <summary>Messages in their order, none of them twice.</summary>
public class ChatMsgRecords<T> where T : ChatMsg, new()
{
    public List<T> msgs { get; set; } = [];

    public int MsgCount => msgs.Count;

    public bool AddNewMsg(T message)
    {
        if (message.MsgID != 0 && msgs.Exists(known => known.MsgID == message.MsgID))
            return false;
        msgs.Add(message);
        return true;
    }

    /// <summary>An empty message outside the list.</summary>
    public T GetMsg(int index) => index >= 0 && index < msgs.Count ? msgs[index] : new T();

    /// <summary>Only the newest stay.</summary>
    public void CleanByLimit(int count) => msgs.RemoveRange(0, Math.Max(0, msgs.Count - count));
}

public sealed class ChatRoomInfo(string roomId) : ChatMsgRecords<RoomChatMsg>
{
    /// <summary>As the server knows it.</summary>
    public string RoomId { get; } = Utils.GetMD5RoomId(roomId);
    public bool isJoinSucc { get; set; }

    public bool MatchRoomId(string id) => id.Length > 0 && (RoomId == id || RoomId == Utils.GetMD5RoomId(id));

    /// <summary>When a player last said or asked something; 0 for never.</summary>
    public long LastWordTime => msgs.FindLast(static message => !message.isSystem)?.recordTime ?? 0;
}

/// <summary>A conversation with a friend.</summary>
public sealed class PersonalChatRecord : ChatMsgRecords<ChatMsg>
{
    public GameFriendData? BaseData { get; set; }
    public bool hasNew { get; set; }

    public int Uid => BaseData?.Uid ?? 0;
}
