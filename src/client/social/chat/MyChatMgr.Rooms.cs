/*
 * Runs the rooms: joining and leaving them, keeping their messages and sending to them. JoinRoom
 * and CheckAndJoinRoom only ask the server; the room in chatRoomDic counts as joined once
 * OnJoinRoom hears of it, until a lost connection resets that. Received messages come sorted to
 * OnNewGlobalMsg or OnNewUnionMsg, which store them and raise ChatNewMsg. SendMessageGlobal first
 * pays through UseSpeaker and then sends through SendMessageRoom.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// The rooms: the world's, and the clan's for who is in one.
public sealed partial class MyChatMgr
{
    private const int GLOBAL_CHAT_LIMIT = 200;
    private const long TimeStampPause = 60;

    /// <summary>Older messages than that are no news when they come.</summary>
    private const long FreshSeconds = 60;

    private readonly Dictionary<RoomType, ChatRoomInfo> chatRoomDic = [];
    private RoomChatMsg? _cacheMsgToBroadcast;

    /// <summary>Room messages need both: the room, and a connection that really carries them.</summary>
    public bool IsJoinRoomSucc(RoomType type) => _socket is { IsOpen: true } && chatRoomDic.TryGetValue(type, out var room) && room.isJoinSucc;

    public string GetRoomId(RoomType roomType) => chatRoomDic.TryGetValue(roomType, out var room) ? room.RoomId : "";
    /// <summary>
    /// An id that matches nothing gives RoomType.None, the key of the default entry.
    /// </summary>
    public RoomType GetRoomType(string roomId) => chatRoomDic.FirstOrDefault(entry => entry.Value.MatchRoomId(roomId)).Key;
    private bool MatchRoomId(string roomId, RoomType type) => chatRoomDic.TryGetValue(type, out var room) && room.MatchRoomId(roomId);

    public int GetRoomChatCount(RoomType type) => GetRoomMsgs(type).Count;
    public RoomChatMsg GetRoomMsg(RoomType type, int index) => chatRoomDic.TryGetValue(type, out var room) ? room.GetMsg(index) : new RoomChatMsg();
    public List<RoomChatMsg> GetRoomMsgs(RoomType type) => chatRoomDic.TryGetValue(type, out var room) ? room.msgs : [];

    public void CleanGlobalMsgOnOpen() => chatRoomDic.GetValueOrDefault(RoomType.Global)?.CleanByLimit(GLOBAL_CHAT_LIMIT);
    /// <summary>
    /// GetRoomMsgs hands out the room's own list, so this empties the room itself; without a room
    /// it empties a new list and changes nothing.
    /// </summary>
    public void ClearRoomChatMessage(RoomType type) => GetRoomMsgs(type).Clear();

    public void JoinRoom(RoomType type, string roomId)
    {
        if (MatchRoomId(roomId, type) && IsJoinRoomSucc(type))
            return;
        // A new entry drops the old messages and starts as not joined, whereas CheckAndJoinRoom
        // keeps the entry with its messages.
        chatRoomDic[type] = new ChatRoomInfo(roomId);
        Enter(type);
    }

    /// <summary>After a lost connection.</summary>
    public void CheckAndJoinRoom(RoomType type)
    {
        if (chatRoomDic.ContainsKey(type) && !IsJoinRoomSucc(type))
            Enter(type);
    }

    private void Enter(RoomType type)
    {
        if (_socket != null)
            StartRoutine(_socket.JoinRoom(GetRoomId(type), () => IsJoinRoomSucc(type)));
    }

    /// <summary>
    /// The entry stays until the server's answer reaches OnLeaveRoom.
    /// </summary>
    public void LeaveRoom(RoomType type) => _socket?.LeaveRoom(GetRoomId(type));

    private void OnJoinRoom(string roomId)
    {
        var (type, room) = chatRoomDic.FirstOrDefault(entry => entry.Value.RoomId == roomId);
        // Heartbeat answers name rooms again that are already joined; without this check the event
        // would be raised each time.
        if (room == null || room.isJoinSucc)
            return;
        room.isJoinSucc = true;
        EventCenter.Invoke(EventNames.ChatJoinRoomSucc, type);
    }

    private void OnLeaveRoom(string roomId) => chatRoomDic.Remove(GetRoomType(roomId));

    private void OnNewGlobalMsg(RoomChatMsg message)
    {
        if (!chatRoomDic[RoomType.Global].AddNewMsg(message))
            return;
        EventCenter.Invoke(EventNames.ChatNewMsg, new NewMsgInfo(RoomType.Global, message));
        // A message 59 seconds old is still shown, one of 60 is not. A later one takes its place
        // if CheckGlobalMsg hasn't fetched it yet.
        if (GameManager.Instance.gameSocket.GetServerTimeSeconds() - message.recordTime < FreshSeconds)
            _cacheMsgToBroadcast = message;
    }

    private void OnNewUnionMsg(RoomChatMsg message)
    {
        var room = chatRoomDic[RoomType.Union];
        // The time goes in before the message so that it stands above it. After a word at 1000,
        // one at 1061 gets a time line and one at 1060 doesn't. In an empty room LastWordTime is
        // 0, so the first message gets one too.
        if (message.recordTime - room.LastWordTime > TimeStampPause)
            ExternalAddUnionSystemMsg(RoomType.Union, TimeText(message.recordTime));
        if (room.AddNewMsg(message))
            EventCenter.Invoke(EventNames.ChatNewMsg, new NewMsgInfo(RoomType.Union, message));
    }

    private static string TimeText(long seconds)
    {
        var time = DateTimeOffset.FromUnixTimeSeconds(seconds).ToLocalTime();
        return time.ToString(time.Date == Clock.LocalNow.Date ? "HH:mm" : Language.DatePattern("MM-dd HH:mm"), CultureInfo.InvariantCulture);
    }

    public void ExternalAddUnionSystemMsg(RoomType type, string text)
    {
        if (!chatRoomDic.TryGetValue(type, out var room))
            return;
        // MsgID stays 0, so AddNewMsg doesn't take two equal lines for duplicates, and isSystem
        // keeps the line out of LastWordTime.
        var line = new RoomChatMsg { isSystem = true, msg = text };
        room.AddNewMsg(line);
        EventCenter.Invoke(EventNames.ChatNewMsg, new NewMsgInfo(type, line));
    }

    /// <summary>The latest word of the world runs along the lower edge.</summary>
    private void CheckGlobalMsg()
    {
        if (_cacheMsgToBroadcast is not { } message)
            return;
        _cacheMsgToBroadcast = null;
        SystemMsg.Show($"{message.SenderBaseData.Name}: {message.Words}", SystemMsgType.Common, 0);
    }

    /// <summary>Costs a speaker. It is only paid when the message can go out.</summary>
    public IEnumerator SendMessageGlobal(string text, Action<bool>? callback)
    {
        // This method is no iterator: the check runs at the call, not when the routine is started.
        // A failure returns an empty enumerator, so the caller can run the result either way.
        if (IsJoinRoomSucc(RoomType.Global))
            return UseSpeaker(isPaid =>
            {
                if (isPaid)
                    SendMessageRoom(RoomType.Global, text, null, "");
                callback?.Invoke(isPaid);
            });
        NetworkUtils.ReportFailure(null);
        callback?.Invoke(false);
        return Enumerable.Empty<object>().GetEnumerator();
    }

    public static IEnumerator UseSpeaker(Action<bool> callback)
    {
        var speakers = Global.UserData.Speaker;
        // Kept for the comparison at the end: with 3 held, no answer and a recount of 2, the
        // speaker counts as paid and the message goes out.
        long held = speakers.realValue;
        int result = 0;
        yield return HTTP.Ask(URLs.UseProps, new WebForm { { "type", PropertyNames.Speaker }, { "body", 1 }, { "num", 1 } }, (ret, reply) =>
        {
            result = ret;
            if (ret == 0)
                speakers.Value = JsonUtils.GetLong(reply, PropertyNames.Speaker, speakers.Value);
        });
        // Without an answer it may be used up all the same: nobody pays twice for the same words.
        if (result == HTTP.UnknowErrorCode)
            yield return Recount.Request(guide: 0, isTold: false, static _ => { });
        callback(result == 0 || speakers.realValue < held);
    }

    public void SendMessageRoom(RoomType type, string text, JToken? append, string limitVersion)
    {
        // Global was checked before the payment, but the room can be lost while that runs.
        if (!IsJoinRoomSucc(type))
        {
            Debug.Log(logTag, "IsJoinRoomSucc false!");
            return;
        }
        _socket!.SendMsg(MakeMessage(Pb.FORWARD_TYPE.FORWARD_TYPE_ROOM, GetRoomId(type), text, append, limitVersion));
        EventCenter.Invoke(EventNames.TaskProgressEvent, new TaskParams(TaskType.WoldChat, 1, 0));
    }
}
