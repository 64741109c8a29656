using System.Buffers.Binary;
using System.Net.WebSockets;
using Pb;
using Snoutkin.Protocol;
using PacketHead = Pb.PacketHead;
using RspHead = Pb.RspHead;

namespace Snoutkin.Server;

/// <summary>The chat's own connection: big-endian lengths, a head that names the command, and its contract.</summary>
internal sealed class ChatSocket(Sessions sessions, ServerOptions options)
{
    private const int MaxMessage = 64 * 1024;

    public async Task Serve(WebSocket socket, CancellationToken stop)
    {
        using var writer = new SocketWriter(socket, WebSocketMessageType.Binary);
        var reader = new SocketReader(socket, nameof(ChatSocket), options.Log);
        long uid = 0;
        while (await reader.Next(MaxMessage, stop) is { } frame)
        {
            if (Open(frame) is not var (command, body))
            {
                options.Log($"[ChatSocket] unreadable frame of {frame.Length} bytes from player {uid}, connection closed");
                await writer.Close(WebSocketCloseStatus.InvalidPayloadData);
                return;
            }
            switch (command)
            {
                case SERVER_CMD.LOGIC_CMD_LOGIN_REQ:
                    uid = LogIn(body);
                    int code = (int)(uid == 0 ? ERROR_CODE.ERR_LOGIN_KEY_INVALID : ERROR_CODE.ERR_INIT);
                    await Send(writer, uid, SERVER_CMD.LOGIC_CMD_LOGIN_RSP, new LoginRsp { Head = new RspHead { Code = code } });
                    break;
                case SERVER_CMD.LOGIC_CMD_HEARTBEAT_REQ when uid != 0:
                    await Send(writer, uid, SERVER_CMD.LOGIC_CMD_HEARTBEAT_RSP, new HeartbeatRsp { Head = new RspHead() });
                    break;
            }
        }
    }

    private long LogIn(byte[] body)
    {
        LoginReq? request = ProtocolHelper.Deserialize<LoginReq>(body);
        return long.TryParse(request?.UID, out long uid) && sessions.Of(uid) is { } session && Sessions.Same(session.ChatKey, request.Key) ? uid : 0;
    }

    private static (SERVER_CMD Command, byte[] Body)? Open(byte[] frame)
    {
        if (frame.Length < 8)
            return null;
        uint headLength = BinaryPrimitives.ReadUInt32BigEndian(frame.AsSpan(4));
        if (headLength > frame.Length - 8)
            return null;
        int bodyAt = 8 + (int)headLength;
        try
        {
            return ((SERVER_CMD)ProtocolHelper.Deserialize<PacketHead>(frame[8..bodyAt])!.Cmd, frame[bodyAt..]);
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    private static Task Send(SocketWriter writer, long uid, SERVER_CMD command, object message)
    {
        byte[] head = ProtocolHelper.Serialize(new PacketHead { UID = uid.ToString(), Cmd = (int)command })!;
        byte[] body = ProtocolHelper.Serialize(message)!;
        var frame = new byte[8 + head.Length + body.Length];
        BinaryPrimitives.WriteInt32BigEndian(frame, frame.Length - 4);
        BinaryPrimitives.WriteInt32BigEndian(frame.AsSpan(4), head.Length);
        head.CopyTo(frame, 8);
        body.CopyTo(frame, 8 + head.Length);
        return writer.Send(frame);
    }
}
