/*
 * Speaks with the chat server over a WebSocket: requests go out as binary frames through Send,
 * answers come in at OnBinary, and Dispatch hands them to the callbacks. Connect opens the link
 * and OnOpen sends the login. A lost link is only noted by clearing _socket; Heartbeat finds that
 * at its next beat, calls onDisconnect and connects again. The owner therefore sets the callbacks
 * before Connect, keeps the Heartbeat routine running and stops it before Disconnect.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The connection to the chat server. It comes back by itself when it is lost.</summary>
public sealed class MyChatSocket(string _url, string _secretKey) : ISocketListener
{
    private const string tag = "[MyChatSocket]";
    private const float HeartbeatSeconds = 15, PauseBeforeReconnect = 1, JoinPatience = 15;

    private ISocketLink? _socket;

    public Action? onDisconnect;
    public Action<bool>? onChatLogin;
    public Action<Pb.ChatMsg>? onRecvMsg;
    public Action<string>? onJoinRoom;
    public Action<string>? onLeaveRoom;
    public Action<Pb.MuteInfo?>? onMute;

    public bool IsOpen => _socket is { IsOpen: true };

    public void Connect()
    {
        // A bad address leaves no link, so IsOpen stays false and every later round of Heartbeat
        // tries and warns again.
        if (!Uri.TryCreate(_url, UriKind.Absolute, out var address) || address.Scheme is not ("ws" or "wss"))
        {
            Debug.LogWarning($"{tag} there is no chat at \"{_url}\"");
            return;
        }
        Disconnect();
        _socket = WebSocketLink.Make(address, this);
        _socket.Open();
    }

    /// <summary>What the old connection still has to say is not heard.</summary>
    public void Disconnect()
    {
        // onDisconnect is not called here but by Heartbeat, so a logout doesn't set it off.
        _socket?.Close();
        _socket = null;
    }

    /// <summary>Runs until the logout.</summary>
    /// <param name="seen">The last message of every channel.</param>
    public IEnumerator Heartbeat(Func<Pb.HeartbeatReq> seen)
    {
        while (true)
        {
            yield return Yielders.GetWaitForSeconds(HeartbeatSeconds);
            // A link that is not open by the next beat is given up. With 15 seconds between beats
            // and a pause of 1, a new one is tried about 16 seconds after a loss at the latest.
            if (IsOpen)
            {
                Send(Pb.SERVER_CMD.LOGIC_CMD_HEARTBEAT_REQ, seen());
                continue;
            }
            Debug.Log(tag, "Reconnect");
            Disconnect();
            // Told before Connect, so that the old login and room flags are down before a new
            // login can be answered.
            onDisconnect?.Invoke();
            yield return Yielders.GetWaitForSeconds(PauseBeforeReconnect);
            Connect();
        }
    }

    private void Send(Pb.SERVER_CMD command, object message)
    {
        Debug.Log(tag, $"send {command}");
        // Without a link the message is dropped silently; nothing is kept for later.
        _socket?.Send(ChatFormat.Frame(Global.UserData.Uid, command, message));
    }

    public IEnumerator Login(float delay)
    {
        // OnOpen asks at once; after a refused login the manager asks again with a pause.
        if (delay > 0)
            yield return Yielders.GetWaitForSeconds(delay);
        Send(Pb.SERVER_CMD.LOGIC_CMD_LOGIN_REQ, new Pb.LoginReq { UID = Global.UserData.Uid.ToString(CultureInfo.InvariantCulture), Key = _secretKey });
    }

    /// <summary>Asks once more when no answer comes.</summary>
    public IEnumerator JoinRoom(string roomId, Func<bool> isJoined)
    {
        SendJoinRoom(roomId);
        yield return Yielders.GetWaitForSeconds(JoinPatience);
        // One repeat and no more; a room that stays silent after it needs a new call.
        if (!isJoined())
            SendJoinRoom(roomId);
    }

    private void SendJoinRoom(string roomId) =>
        Send(Pb.SERVER_CMD.LOGIC_CMD_ENTER_ROOM_REQ, new Pb.EnterRoomReq { RID = roomId, RType = Pb.ROOM_TYPE.ROOM_TYPE_PERMANENT });

    public void LeaveRoom(string roomId) => Send(Pb.SERVER_CMD.LOGIC_CMD_LEAVE_ROOM_REQ, new Pb.LeaveRoomReq { RID = roomId });

    public void SendMsg(Pb.ChatMsg message) => Send(Pb.SERVER_CMD.LOGIC_CMD_SEND_MSG_REQ, new Pb.SendMsgReq { Msg = message });

    /// <summary>Puts something else in the place of a message that was sent.</summary>
    public void UpdateMsg(Pb.ChatMsg message) => Send(Pb.SERVER_CMD.LOGIC_CMD_UPDATE_MSG_REQ, new Pb.UpdateMsgReqV1
    {
        Update = new Pb.UpdateInfo { FType = message.FType, Target = message.Target, MsgID = message.ID },
        Content = new Pb.UpdateContent { MType = message.Type, Content = message.Content, Ext = message.Ext },
    });

    public void OnOpen() => CoroutineProxy.Start(Login(0));

    public void OnClosed(string message)
    {
        Debug.Log(tag, $"closed: {message}");
        // No reconnect from here: Heartbeat sees the missing link at its next beat.
        _socket = null;
    }

    public void OnError(string reason)
    {
        Debug.LogWarning($"{tag} {reason}");
        _socket = null;
    }

    public void OnMessage(string text) { }

    public void OnBinary(byte[] bytes)
    {
        if (ChatFormat.Open(bytes) is not var (command, body))
        {
            Debug.LogWarning($"{tag} an unreadable frame of {bytes.Length} bytes");
            return;
        }
        Debug.Log(tag, $"OnBinary {command}");
        try
        {
            Dispatch(command, body);
        }
        catch (InvalidDataException e)
        {
            // An unreadable body costs one frame, not the connection. The callbacks run inside the
            // try as well, so an InvalidDataException of theirs also ends here.
            Debug.LogWarning($"{tag} unreadable {command}: {e.Message}");
        }
    }

    private void Dispatch(Pb.SERVER_CMD command, byte[] body)
    {
        switch (command)
        {
            case Pb.SERVER_CMD.LOGIC_CMD_LOGIN_RSP:
                var login = ProtocolHelper.Deserialize<Pb.LoginRsp>(body)!;
                // Passed on even when null, which lifts an earlier mute in the manager.
                onMute?.Invoke(login.Mute);
                // A missing Head counts as a refused login, but as a success when a room is
                // entered below.
                onChatLogin?.Invoke(login.Head is { Code: 0 });
                break;
            case Pb.SERVER_CMD.LOGIC_CMD_HEARTBEAT_RSP:
                var beat = ProtocolHelper.Deserialize<Pb.HeartbeatRsp>(body)!;
                onMute?.Invoke(beat.Mute);
                // Each room listed counts as joined, which makes up for a join answer that got
                // lost; OnJoinRoom skips those it already has.
                beat.RoomList.ForEach(room => onJoinRoom?.Invoke(room));
                break;
            // Logs in again over the same link; when that isn't open, the command is passed over.
            case Pb.SERVER_CMD.LOGIC_CMD_RECONNECT_RSP when IsOpen:
                OnOpen();
                break;
            case Pb.SERVER_CMD.LOGIC_CMD_ENTER_ROOM_RSP when ProtocolHelper.Deserialize<Pb.EnterRoomRsp>(body) is { } entered:
                if (entered.Head is null or { Code: 0 })
                    onJoinRoom?.Invoke(entered.RID);
                break;
            case Pb.SERVER_CMD.LOGIC_CMD_LEAVE_ROOM_RSP:
                onLeaveRoom?.Invoke(ProtocolHelper.Deserialize<Pb.LeaveRoomRsp>(body)!.RID);
                break;
            case Pb.SERVER_CMD.LOGIC_CMD_SEND_MSG_RSP:
                var sent = ProtocolHelper.Deserialize<Pb.SendMsgRsp>(body)!;
                onMute?.Invoke(sent.Mute);
                // With a BanTTL of 1 or more the player gets the tip and the message isn't filed.
                // Otherwise it comes in like a received one, which is how the player's own words
                // reach the windows.
                if (sent.Mute is { BanTTL: >= 1 })
                    TopTip.Show(StringUtils.FormatLanguage("Chat.Banned.Tips", sent.Mute.BanTTL));
                else
                    Receive(sent.Msgs);
                break;
            case Pb.SERVER_CMD.LOGIC_CMD_RECV_MSG_RSP:
                Receive(ProtocolHelper.Deserialize<Pb.RecvMsgRsp>(body)!.Msgs);
                break;
        }
    }

    /// <summary>What people write stays out of the log.</summary>
    private void Receive(List<Pb.ChatMsg> messages)
    {
        foreach (var message in messages)
        {
            Debug.Log(tag, $"senderId:{message.SrcUID} type:{message.FType} length:{message.Content?.Length}");
            onRecvMsg?.Invoke(message);
        }
    }
}
