/*
 * Carries a player's game connection from greeting to close. Serve greets the client, enters the
 * connection in _open under its uid, then takes frames one by one: Open decrypts, Answer runs the
 * command through the dispatcher or the tunnel, and Send seals the reply. Reading does not wait
 * for replies, so a later request may be answered first. Push reaches the same connections through
 * _open, which is touched only under _gate.
 */
using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;

namespace Snoutkin.Server;

/// <summary>The game socket: a session frame in clear, then one encrypted packet a message in both directions.</summary>
internal sealed class GameGateway(Sessions sessions, Dispatcher dispatcher, Tunnel tunnel, Faults faults, World world, ServerOptions options)
{
    private readonly Lock _gate = new();
    private readonly Dictionary<long, Connection> _open = [];

    /// <summary>Replies that will not come, or only when the clock has gone on. For tests: they need not wait for these.</summary>
    internal ConcurrentDictionary<int, bool> Withheld { get; } = [];

    private sealed record Connection(Session Session, SocketWriter Writer);

    public async Task Serve(WebSocket socket, CancellationToken stop)
    {
        using var writer = new SocketWriter(socket, WebSocketMessageType.Binary);
        var reader = new SocketReader(socket, "GameGateway", options.Log);
        Session? session = await Greet(reader, writer, stop);
        if (session == null)
            return;
        var connection = new Connection(session, writer);
        lock (_gate)
        {
            // One connection is kept for each uid. Aborting the older one ends its read loop, and
            // its own cleanup then finds the newer entry here and leaves it alone.
            if (_open.Remove(session.Uid, out Connection? old))
                old.Writer.Abort();
            _open[session.Uid] = connection;
        }
        try
        {
            while (await reader.Next(Frame.HeaderSize + Frame.MaxBody, stop) is { } message)
            {
                // One unreadable frame ends the connection; frames behind it are not read.
                if (Open(message, session) is not { } packet)
                {
                    options.Log($"[GameGateway] unreadable frame of {message.Length} bytes from player {session.Uid}, connection closed");
                    await writer.Close(WebSocketCloseStatus.InvalidPayloadData);
                    return;
                }
                Answer(connection, packet);
            }
        }
        finally
        {
            // Removes the entry only while it is still this connection. Each connection has its
            // own writer, so a reconnect under the same session compares as different and stays.
            lock (_gate)
                if (_open.GetValueOrDefault(session.Uid) == connection)
                    _open.Remove(session.Uid);
        }
    }

    /// <summary>Sends a message that nobody asked for, if the player is there to hear it.</summary>
    public void Push(long uid, CMD command, IMessage message)
    {
        // The lock covers only the lookup, not the sending. Sequence 0 sets a push apart from a
        // reply, which carries the request's number plus one.
        Connection? connection;
        lock (_gate)
            connection = _open.GetValueOrDefault(uid);
        if (connection != null)
            _ = connection.Writer.Send(Seal(connection.Session, (int)command, 0, message.ToByteString()));
    }

    private async Task<Session?> Greet(SocketReader reader, SocketWriter writer, CancellationToken stop)
    {
        // The first frame holds the session id as UTF-8, at most 256 bytes; Frame.TryUnwrap turns
        // down an empty one.
        byte[]? first = await reader.Next(Frame.HeaderSize + 256, stop);
        Session? session = first != null && Frame.TryUnwrap(first, out ReadOnlyMemory<byte> id)
            ? sessions.ById(Encoding.UTF8.GetString(id.Span))
            : null;
        // Goes out in clear, since the key belongs to the session: 0 for a known session, 1 for an
        // unknown one.
        await writer.Send(Frame.Wrap([(byte)(session == null ? 1 : 0)]));
        if (session != null)
            return session;
        options.Log("[GameGateway] connection with an unknown session refused");
        await writer.Close(WebSocketCloseStatus.PolicyViolation);
        return null;
    }

    /// <summary>
    /// Gives null for a wrong frame header, a failed decryption, bytes that do not parse, or a
    /// packet without a head, so callers may use packet.Head unchecked.
    /// </summary>
    private static Packet? Open(byte[] message, Session session)
    {
        try
        {
            return Frame.TryUnwrap(message, out ReadOnlyMemory<byte> body)
                && Packet.Parser.ParseFrom(PacketCipher.Decrypt(body.Span, session.PacketKey)) is { Head: not null } packet
                ? packet
                : null;
        }
        catch (Exception e) when (e is CryptographicException or InvalidProtocolBufferException)
        {
            return null;
        }
    }

    private byte[] Seal(Session session, int command, int sequence, ByteString body)
    {
        var head = new PacketHead { Cmd = command, Seq = sequence, Time = world.NowMs, UID = session.Uid.ToString() };
        return Frame.Wrap(PacketCipher.Encrypt(new Packet { Head = head, Body = body }.ToByteArray(), session.PacketKey));
    }

    /// <summary>
    /// A reply has command and sequence one above its request: command 100 with sequence 7 is
    /// answered as 101 with 8, and Withheld is keyed by that 8.
    /// </summary>
    private void Answer(Connection connection, Packet packet)
    {
        int command = packet.Head.Cmd, answer = packet.Head.Seq + 1;
        // Clears a mark left by an earlier request with the same number.
        Withheld.TryRemove(answer, out _);
        if (!dispatcher.Knows(command))
        {
            options.Log($"[GameGateway] unknown command {command} from player {connection.Session.Uid}");
            return;
        }
        Fault? fault = faults.Take(Faults.Name(command));
        if (fault?.Kind is FaultKind.Ignore or FaultKind.Cut or FaultKind.LoseAnswer or FaultKind.Rubbish)
            Withheld[answer] = true;
        // Ignore and Cut return before the handler runs, so the command changes nothing.
        // LoseAnswer runs it and drops only the reply; Refuse answers without running it.
        switch (fault?.Kind)
        {
            case FaultKind.Ignore:
                return;
            case FaultKind.Cut:
                connection.Writer.Abort();
                return;
        }
        (IMessage reply, Task leaves) = fault?.Kind == FaultKind.Refuse ? (Dispatcher.Refuse(command, (int)fault.Value), Task.CompletedTask)
            : command == (int)CMD.GameModActReq ? tunnel.Run(connection.Session, packet.Body)
            : dispatcher.Run(connection.Session, command, packet.Body);
        if (fault?.Kind != FaultKind.LoseAnswer)
            _ = Send(connection, packet, reply, leaves, fault);
    }

    private async Task Send(Connection connection, Packet request, IMessage reply, Task leaves, Fault? fault)
    {
        // Runs before the first await, so the mark is set before Serve reads the next frame.
        if (!leaves.IsCompleted || fault?.Kind == FaultKind.Late)
            Withheld[request.Head.Seq + 1] = true;
        await leaves;
        if (fault?.Kind == FaultKind.Late)
            await Task.Delay(TimeSpan.FromSeconds(fault.Value), options.Time);
        // The mark goes before the frame is sent, so that whoever has the reply no longer finds it
        // listed. Rubbish keeps it, because that frame carries no sequence number.
        if (fault?.Kind != FaultKind.Rubbish)
            Withheld.TryRemove(request.Head.Seq + 1, out _);
        // Garble keeps head and encryption intact and spoils only the body: three 0xFF bytes are
        // an unfinished varint, which no protobuf parser accepts. Rubbish has a valid frame header
        // around 17 plain bytes, which is no whole number of AES blocks.
        ByteString body = fault?.Kind == FaultKind.Garble ? ByteString.CopyFrom(0xFF, 0xFF, 0xFF) : reply.ToByteString();
        byte[] frame = fault?.Kind == FaultKind.Rubbish
            ? Frame.Wrap("this is no packet"u8)
            : Seal(connection.Session, request.Head.Cmd + 1, request.Head.Seq + 1, body);
        await connection.Writer.Send(frame);
        if (fault?.Kind == FaultKind.Twice)
            await connection.Writer.Send(frame);
    }
}
