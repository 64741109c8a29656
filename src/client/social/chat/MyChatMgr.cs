/*
 * Holds the chat together for one player. Init fills the rooms from the JSON it is given, opens a
 * MyChatSocket and starts its heartbeat; the socket then reports logins, joins, messages and
 * losses through callbacks. OnRecvMessage sorts messages into rooms and private talks, and Update
 * takes up what had to wait. IsChatLoginSucc gates the filing, writing and sending of private
 * talks, so its place in the order of steps matters wherever it is set.
 */
using System.Collections;
using System.Globalization;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The chat: the rooms that the player is in, and what is said there and in private.</summary>
public sealed partial class MyChatMgr : Component
{
    public enum RoomType { None = 0, Private = 1, Global = 2, Union = 3 }

    private const string logTag = "[MyChatMgr]";
    private const float LoginPause = 5;

    private static MyChatMgr? s_instance;

    private MyChatSocket? _socket;
    private Routine? _heartbeat;
    private Pb.MuteInfo? mute;

    public static MyChatMgr Instance => s_instance.IsAlive() ? s_instance : null!;
    public static bool IsChatLoginSucc { get; private set; }

    /// <summary>The chat windows say so while they show the clan's room.</summary>
    public bool IsUnionChating { get; set; }

    protected override void Awake()
    {
        s_instance = this;
        IsChatLoginSucc = false;
        Stage.Quitting += WriteChatRecords;
        this.Hear(EventNames.Logout, OnLogout);
        this.Hear(EventNames.DelFriendEvent, uid => Forget(record => uid is int gone && record.Uid == gone));
    }

    protected override void OnDestroy()
    {
        Stage.Quitting -= WriteChatRecords;
        Leave();
    }

    public void Init(JToken? chatJson)
    {
        _ownUid = Global.UserData.Uid;
        var rooms = JsonUtils.GetJson(chatJson, "room");
        // The rooms have to stand before Connect, because OnChatLogin reads the Global entry
        // without asking whether it is there. Without a "family" no Union entry is made.
        chatRoomDic[RoomType.Global] = new ChatRoomInfo(JsonUtils.GetString(rooms, "world", "0"));
        if (JsonUtils.GetJson(rooms, "family") != null)
            chatRoomDic[RoomType.Union] = new ChatRoomInfo(JsonUtils.GetString(rooms, "family", "0"));
        _socket = new MyChatSocket(JsonUtils.GetString(chatJson, "api"), JsonUtils.GetString(chatJson, "token"))
        {
            onDisconnect = OnDisconnect,
            onChatLogin = OnChatLogin,
            onJoinRoom = OnJoinRoom,
            onLeaveRoom = OnLeaveRoom,
            onRecvMsg = OnRecvMessage,
            onMute = info => mute = info,
        };
        _socket.Connect();
        _heartbeat = StartRoutine(_socket.Heartbeat(() => heartbeatParam));
    }

    private void OnLogout(object? _) => Leave();

    private void Leave()
    {
        // Written first, since WriteChatRecords needs the list and the flag that are cleared
        // below. The heartbeat stops before the connection closes, or it would open a new one.
        // When OnDestroy follows a logout, this writes nothing because the flag is already false.
        WriteChatRecords();
        _heartbeat?.Stop();
        _socket?.Disconnect();
        _personalMsgList.Clear();
        IsChatLoginSucc = false;
    }

    private void OnDisconnect()
    {
        // Has to come before the flag falls, or nothing would be written; the next login reads the
        // list back from the file.
        WriteChatRecords();
        IsChatLoginSucc = false;
        // OnJoinRoom passes over joined rooms, so without this a new join would raise no event.
        foreach (var room in chatRoomDic.Values)
            room.isJoinSucc = false;
    }

    private void OnChatLogin(bool succ)
    {
        IsChatLoginSucc = succ;
        if (!succ)
        {
            StartRoutine(_socket!.Login(LoginPause));
            return;
        }
        ReadChatRecords();
        StartRoutine(ForgetStrangers());
        chatRoomDic[RoomType.Global].msgs.Clear();
        // Only Global is asked for here; Union needs a call of JoinRoom or CheckAndJoinRoom.
        Enter(RoomType.Global);
    }

    protected override void Update()
    {
        CheckNewPersonalMsg();
        CheckGlobalMsg();
    }

    /// <summary>Where a received message belongs. Developers put their own in here.</summary>
    public void OnRecvMessage(Pb.ChatMsg message)
    {
        // Private messages are read here too, just to see whether to ignore them. The raw message
        // is passed on, as it may have to wait in the cache.
        var received = new RoomChatMsg(message);
        if (received.NeedIgnore)
        {
            Debug.Log(logTag, $"OnRecvMessage Ingore {message.ID}");
            return;
        }
        if (message.FType == Pb.FORWARD_TYPE.FORWARD_TYPE_USER)
        {
            OnNewPersonalMsg(message);
            return;
        }
        if (message.FType != Pb.FORWARD_TYPE.FORWARD_TYPE_ROOM)
            return;
        // A target of 2147483647 also means Global. Unless a room has that id, GetRoomType gives
        // None for it and no heartbeat slot changes.
        if (MatchRoomId(message.Target, RoomType.Global) || message.Target == int.MaxValue.ToString(CultureInfo.InvariantCulture))
            OnNewGlobalMsg(received);
        else if (MatchRoomId(message.Target, RoomType.Union))
            OnNewUnionMsg(received);
        else
            return;
        ConstructHeartbeatParam(GetRoomType(message.Target), message.ID);
    }

    private Pb.ChatMsg MakeMessage(Pb.FORWARD_TYPE type, string target, string text, JToken? append, string limitVersion) => new()
    {
        Type = Pb.MSG_TYPE.MSG_TYPE_TXT,
        FType = type,
        SrcUID = Global.UserData.Uid.ToString(CultureInfo.InvariantCulture),
        Target = target,
        Content = Encoding.UTF8.GetBytes(text),
        Ext = Encoding.UTF8.GetBytes(ChatCard.Write(Global.UserData, append, limitVersion)),
    };

    /// <summary>Tells the player how long to be quiet, if so.</summary>
    public bool OnTipsOffValid()
    {
        // Without a mute this is negative and the answer is false. With BanExpired at 1000 and a
        // server time of 940, the tip says 60 and the answer is true.
        long left = (mute?.BanExpired ?? 0) - GameManager.Instance.gameSocket.GetServerTimeSeconds();
        if (left <= 0)
            return false;
        TopTip.Show(StringUtils.FormatLanguage("Chat.Banned.Tips", left));
        return true;
    }

    public static IEnumerator RequestAccuse(string aUid, TipOffType tType, string chatMsg, string otherReason, TipOffFromType fromType)
    {
        var request = new GameTipOffReq { UID = aUid, TipOffType = tType, OtherReason = otherReason, Detail = chatMsg, FromType = fromType };
        return GameSocket.Take<GameTipOffRsp>(CMD.GameTipOffReq, request, static _ => TopTip.Show(Language.GetText("Accuse.Succ.Tips")));
    }
}
