/*
 * Runs the chat protocol over web sockets, with one call of Serve for each connection. Serve
 * handles frames in turn until the reader has no more, a frame cannot be opened or a message is
 * malformed. A login goes to LogIn, which checks the key and makes the Talker. Other commands go
 * to Answer, which needs that Talker and leaves most of the work to the ChatRooms that the
 * connections share. At the end the talker leaves the rooms.
 */
using System.Net.WebSockets;
using Pb;
using Snoutkin.Protocol;
using RspHead = Pb.RspHead;

namespace Snoutkin.Server;

/// <summary>The chat's own connections: who is there, and what they ask for.</summary>
internal sealed class ChatSocket(World world, Sessions sessions, ServerOptions options)
{
    private const int MaxMessage = 64 * 1024;

    private readonly ChatRooms _rooms = new(world, options);

    public async Task Serve(WebSocket socket, CancellationToken stop)
    {
        using var writer = new SocketWriter(socket, WebSocketMessageType.Binary);
        var reader = new SocketReader(socket, nameof(ChatSocket), options.Log);
        Talker? talker = null;
        try
        {
            while (await reader.Next(MaxMessage, stop) is { } frame)
            {
                if (ChatFormat.Open(frame) is not var (command, body))
                {
                    options.Log($"[ChatSocket] unreadable frame of {frame.Length} bytes from player {talker?.Uid}, connection closed");
                    await writer.Close(WebSocketCloseStatus.InvalidPayloadData);
                    return;
                }
                // A failed second login keeps the talker of the first. Until one succeeds, other
                // commands are dropped without a reply.
                if (command == SERVER_CMD.LOGIC_CMD_LOGIN_REQ)
                    talker = await LogIn(body, writer) ?? talker;
                else if (talker != null)
                    await Answer(talker, command, body);
            }
        }
        catch (InvalidDataException e)
        {
            options.Log($"[ChatSocket] unreadable message from player {talker?.Uid}, connection closed: {e.Message}");
            await writer.Close(WebSocketCloseStatus.InvalidPayloadData);
        }
        finally
        {
            // Leave removes the entry only while it still holds this very talker, so a late
            // goodbye does not drop a newer connection of the same player.
            if (talker != null)
                _rooms.Leave(talker);
        }
    }

    private async Task<Talker?> LogIn(byte[] body, SocketWriter writer)
    {
        LoginReq? request = ProtocolHelper.Deserialize<LoginReq>(body);
        // The key is compared only once the number parses and has a session. It is computed inside
        // Change because ChatKeys.Of may have to create and store the secret first.
        bool isKnown = long.TryParse(request?.UID, out long uid) && sessions.Of(uid) is { } session && Sessions.Same(world.Change(() => ChatKeys.Of(world, session)), request.Key);
        // A refused client gets a talker numbered 0, which only carries the reply and never
        // reaches the rooms.
        var talker = new Talker(isKnown ? uid : 0, writer);
        int code = (int)(isKnown ? ERROR_CODE.ERR_INIT : ERROR_CODE.ERR_LOGIN_KEY_INVALID);
        await talker.Send(SERVER_CMD.LOGIC_CMD_LOGIN_RSP, new LoginRsp { Head = new RspHead { Code = code }, Mute = talker.Mute(options.Time) });
        if (!isKnown)
            return null;
        // Come may push waiting private messages at once, so it has to follow the login reply.
        await _rooms.Come(talker);
        return talker;
    }

    private async Task Answer(Talker talker, SERVER_CMD command, byte[] body)
    {
        switch (command)
        {
            case SERVER_CMD.LOGIC_CMD_HEARTBEAT_REQ:
                _rooms.Acknowledge(talker, ProtocolHelper.Deserialize<HeartbeatReq>(body)!);
                var beat = new HeartbeatRsp { Head = new RspHead(), Mute = talker.Mute(options.Time) };
                // The values are the full room names as the client sent them; the keys lack the
                // prefix.
                beat.RoomList.AddRange(talker.Rooms.Values);
                await talker.Send(SERVER_CMD.LOGIC_CMD_HEARTBEAT_RSP, beat);
                break;
            case SERVER_CMD.LOGIC_CMD_ENTER_ROOM_REQ:
                await _rooms.Enter(talker, ProtocolHelper.Deserialize<EnterRoomReq>(body)!.RID);
                break;
            case SERVER_CMD.LOGIC_CMD_LEAVE_ROOM_REQ:
                string left = ProtocolHelper.Deserialize<LeaveRoomReq>(body)!.RID;
                talker.Rooms.TryRemove(ChatRooms.NameOf(left), out _);
                await talker.Send(SERVER_CMD.LOGIC_CMD_LEAVE_ROOM_RSP, new LeaveRoomRsp { Head = new RspHead(), RID = left });
                break;
            // A request without a message fits no case and gets no answer.
            case SERVER_CMD.LOGIC_CMD_SEND_MSG_REQ when ProtocolHelper.Deserialize<SendMsgReq>(body)!.Msg is { } message:
                await _rooms.Say(talker, message);
                break;
            case SERVER_CMD.LOGIC_CMD_UPDATE_MSG_REQ:
                _rooms.Edit(talker, ProtocolHelper.Deserialize<UpdateMsgReqV1>(body)!);
                // The reply is the same whether or not Edit changed anything.
                await talker.Send(SERVER_CMD.LOGIC_CMD_UPDATE_MSG_RSP, new UpdateMsgRspV1 { Head = new RspHead() });
                break;
        }
    }
}
