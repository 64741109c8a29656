/*
 * Keeps the player's talks with friends in one record per friend, and in a JSON file from one
 * login to the next. OnNewPersonalMsg files what arrives; until the login and the list of friends
 * are ready, messages wait in _personalMsgCache, which the manager's Update empties one a frame.
 * ReadChatRecords replaces the whole list, so WriteChatRecords has to run before the list is
 * cleared or the login flag falls. ConstructHeartbeatParam notes the last message of a channel for
 * the heartbeat, for the rooms as well.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json;

namespace Snoutkin.Client;

// Conversations with friends. They are kept in a file of the player.
public sealed partial class MyChatMgr
{
    private const int PERSONAL_CHAT_LIMIT = 100;
    /// <summary>
    /// One slot for each RoomType but None. A further room type needs a higher number here, or the
    /// index in ConstructHeartbeatParam runs past the list.
    /// </summary>
    private const int Channels = 3;
    private const float FriendPatience = 20;

    private readonly List<Pb.ChatMsg> _personalMsgCache = [];
    private List<PersonalChatRecord> _personalMsgList = [];

    /// <summary>At a logout the player's data are gone before the file is written.</summary>
    private int _ownUid;

    /// <summary>The last message of each channel: private, world, clan.</summary>
    private readonly Pb.HeartbeatReq heartbeatParam = new();

    /// <summary>The latest one first.</summary>
    public List<PersonalChatRecord> PersonalChatList => _personalMsgList;
    public int PersonalChatCount => _personalMsgList.Count;
    public bool HasNewChat => _personalMsgList.Exists(static record => record.hasNew);

    private string FilePath => DataFolder.File(_ownUid.ToString(CultureInfo.InvariantCulture) + ".data");

    public PersonalChatRecord? GetPersonalChatByUID(int uid) => _personalMsgList.Find(record => record.Uid == uid);
    public bool PersonalChatHasNewMsg(int uid) => GetPersonalChatByUID(uid) is { hasNew: true };

    /// <summary>The chat's door and the friends' look for talks with something new.</summary>
    private static void RefreshDoors()
    {
        foreach (string door in (ReadOnlySpan<string>)[ActivityName.ChatEntrance, ActivityName.FriendEntrance])
            ActivityCenterMgr.Instance.GetActivityData(door)?.RefreshNoticeStatus();
    }

    public void ClearPersonalChatNewTag(int uid)
    {
        if (GetPersonalChatByUID(uid) is not { hasNew: true } record)
            return;
        record.hasNew = false;
        RefreshDoors();
    }

    private void Forget(Predicate<PersonalChatRecord> isOver)
    {
        // The tags go first, while the records can still be found by uid; clearing one also
        // refreshes the doors, which the removal alone would not do.
        foreach (int uid in _personalMsgList.FindAll(isOver).Select(static record => record.Uid))
            ClearPersonalChatNewTag(uid);
        _personalMsgList.RemoveAll(isOver);
    }

    /// <summary>Nobody can write to who is no friend any more.</summary>
    private IEnumerator ForgetStrangers()
    {
        yield return Wait.Until(static () => GameFriendMgr.Instance.IsFriendDataReady);
        Forget(static record => !GameFriendMgr.Instance.HasFriend(record.Uid));
        // hasNew comes back from the file, so the doors are refreshed even when nobody was
        // dropped.
        RefreshDoors();
    }

    private void ConstructHeartbeatParam(RoomType type, ulong id)
    {
        while (heartbeatParam.AckList.Count < Channels)
            heartbeatParam.AckList.Add(new Pb.MsgAck());
        // A message whose target matches no known room comes with None, and then no slot changes.
        if (type == RoomType.None)
            return;
        // Private is 1 and takes slot 0, Global slot 1, Union slot 2.
        var seen = heartbeatParam.AckList[(int)type - 1];
        seen.FType = type == RoomType.Private ? Pb.FORWARD_TYPE.FORWARD_TYPE_USER : Pb.FORWARD_TYPE.FORWARD_TYPE_ROOM;
        seen.Src = GetRoomId(type);
        seen.ID = id;
    }

    /// <summary>Until it is known who the friends are, nothing may be dropped.</summary>
    private static bool CanFile => GameFriendMgr.Instance.IsFriendDataReady && IsChatLoginSucc;

    private void CheckNewPersonalMsg()
    {
        if (_personalMsgCache.Count == 0 || !CanFile)
            return;
        var first = _personalMsgCache[0];
        // Taken out before it is filed, because OnNewPersonalMsg adds a message to this list again
        // if it still can't be filed.
        _personalMsgCache.RemoveAt(0);
        OnNewPersonalMsg(first);
    }

    private void OnNewPersonalMsg(Pb.ChatMsg received)
    {
        if (!CanFile)
        {
            _personalMsgCache.Add(received);
            return;
        }
        var message = new ChatMsg(received);
        int uid = message.senderID;
        // The player's own message belongs to the talk with its receiver, so the uid comes from
        // Target; without a number there it is dropped.
        if (message.IsOwn && !int.TryParse(received.Target, NumberStyles.Integer, CultureInfo.InvariantCulture, out uid))
            return;
        if (!GameFriendMgr.Instance.GetFriendData(uid, out var friend))
        {
            StartRoutine(FileLater(received, uid));
            return;
        }
        // Noted before the check for duplicates, so a message that comes a second time still sets
        // the slot.
        ConstructHeartbeatParam(RoomType.Private, received.ID);
        var record = GetPersonalChatByUID(uid);
        bool isNew = record == null;
        record ??= new PersonalChatRecord { BaseData = friend };
        if (!record.AddNewMsg(message))
            return;
        _personalMsgList.Remove(record);
        _personalMsgList.Insert(0, record);
        // True only when the tag turns on. A talk that has it already, an own message or the talk
        // open in UIChatPrivate leaves the doors alone.
        bool isNews = !record.hasNew && !message.IsOwn && UIChatPrivate.ChatingUid != uid;
        record.hasNew |= isNews;
        EventCenter.Invoke(EventNames.ChatNewMsg, new NewPrivateMsgInfo(uid, message, isNew));
        if (isNews)
            RefreshDoors();
    }

    /// <summary>Who has just become a friend can write before the list of friends tells so.</summary>
    private IEnumerator FileLater(Pb.ChatMsg received, int uid)
    {
        double until = GameTime.Now + FriendPatience;
        // Whichever comes first ends the wait; if the time runs out without the friendship, the
        // message is dropped.
        yield return Wait.Until(() => GameFriendMgr.Instance.HasFriend(uid) || GameTime.Now > until);
        if (GameFriendMgr.Instance.HasFriend(uid))
            OnNewPersonalMsg(received);
    }

    /// <summary>Friends only.</summary>
    /// <returns>Whether it went out.</returns>
    public bool SendMessagePersonal(string text, int uid)
    {
        if (!GameFriendMgr.Instance.HasFriend(uid) || !IsChatLoginSucc || _socket is not { IsOpen: true })
            return false;
        // Nothing is filed here: the message enters the talk when the server's answer brings it
        // back through OnNewPersonalMsg.
        _socket.SendMsg(MakeMessage(Pb.FORWARD_TYPE.FORWARD_TYPE_USER, uid.ToString(CultureInfo.InvariantCulture), text, null, ""));
        return true;
    }

    public void WriteChatRecords()
    {
        // Without a login the list may not have been read yet, so the file is left as it is; an
        // empty list doesn't overwrite it either.
        if (!IsChatLoginSucc || _personalMsgList.Count == 0)
            return;
        FileEx.WriteAllText(FilePath, JsonConvert.SerializeObject(_personalMsgList));
    }

    private void ReadChatRecords()
    {
        _personalMsgList = [];
        if (!File.Exists(FilePath))
            return;
        try
        {
            _personalMsgList = JsonConvert.DeserializeObject<List<PersonalChatRecord>>(File.ReadAllText(FilePath)) ?? [];
        }
        catch (Exception e) when (e is IOException or JsonException or UnauthorizedAccessException)
        {
            Debug.LogError($"{logTag} the conversations are unreadable and put aside: {e.Message}");
            // The list is still empty here, so the chat goes on without the old talks and a later
            // write makes a new file. An earlier .bad file is replaced.
            File.Move(FilePath, FilePath + ".bad", overwrite: true);
        }
        // Uid is read from BaseData; without it a record would count as uid 0.
        _personalMsgList.RemoveAll(static record => record.BaseData == null);
        foreach (var record in _personalMsgList)
        {
            record.CleanByLimit(PERSONAL_CHAT_LIMIT);
            if (GameFriendMgr.Instance.GetFriendData(record.Uid, out var friend))
                record.BaseData = friend;
        }
    }
}
