/*
 * Carries JSON text messages between the server and the players' open sockets. Serve loops over
 * what one socket sends; a valid login enters its writer in _open under the uid, and Push finds it
 * there to send notices. Heartbeats are answered only after that login. _gate guards _open, which
 * the loops and pushes share, and is held just for a lookup or change, never during a send.
 */
using System.Net.WebSockets;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>The second, lighter connection of every player: notices go out on it, a login and heartbeats come in.</summary>
public sealed class BroadcastSocket(Sessions sessions, Faults faults, ServerOptions options)
{
    private const int MaxMessage = 4096;

    private readonly Lock _gate = new();
    private readonly Dictionary<long, SocketWriter> _open = [];

    /// <summary>A notice of what is happening now keeps its place among the player's answers.</summary>
    public Task TurnOf(long uid) => sessions.Of(uid)?.Answers.Next(TimeSpan.Zero) ?? Task.CompletedTask;

    /// <summary>
    /// The turn is taken here, before any waiting, so notices line up in the order of the calls.
    /// The caller does not wait for the send.
    /// </summary>
    public void Push(long uid, JObject message) => _ = Push(uid, message, TurnOf(uid));

    /// <summary>Sends a notice to one player when its turn has come; nothing happens when that player is away.</summary>
    public async Task Push(long uid, JObject message, Task turn)
    {
        // The writer is looked up only after the wait, so a player who has reconnected meanwhile
        // is reached on the new socket.
        await turn;
        SocketWriter? writer;
        lock (_gate)
            writer = _open.GetValueOrDefault(uid);
        if (writer != null)
            await Send(writer, message);
    }

    /// <summary>The players who are in the game now.</summary>
    public List<long> Present
    {
        get
        {
            // The keys are copied, so callers can walk the list while players come and go.
            lock (_gate)
                return [.. _open.Keys];
        }
    }

    internal async Task Serve(WebSocket socket, CancellationToken stop)
    {
        using var writer = new SocketWriter(socket, WebSocketMessageType.Text);
        var reader = new SocketReader(socket, nameof(BroadcastSocket), options.Log);
        long uid = 0;
        try
        {
            while (await reader.Next(MaxMessage, stop) is { } bytes)
            {
                JObject? message = Parse(bytes);
                string type = (string?)message?["msgType"] ?? "";
                // Cut ends the connection, Late handles the message after its seconds, and the
                // other kinds drop it unanswered.
                Fault? fault = faults.Take($"broadcast/{type}");
                if (fault?.Kind == FaultKind.Cut)
                    return;
                if (fault?.Kind == FaultKind.Late)
                    await Task.Delay(TimeSpan.FromSeconds(fault.Value), options.Time, stop);
                else if (fault != null)
                    continue;
                // The condition itself sets uid; 0 means the login failed, and the message then
                // falls through to the closing branch.
                if (type == "login" && (uid = LogIn(message!)) != 0)
                {
                    lock (_gate)
                        _open[uid] = writer;
                    await Send(writer, new JObject { ["msgType"] = "LoginSucc" });
                }
                else if (type == "hb" && uid != 0)
                {
                    await Send(writer, new JObject { ["msgType"] = "hb" });
                }
                else
                {
                    options.Log($"[BroadcastSocket] unknown message or wrong key from player {uid}, connection closed");
                    await writer.Close(WebSocketCloseStatus.PolicyViolation);
                    return;
                }
            }
        }
        finally
        {
            // A newer login of the same player replaces the entry, and this older loop must then
            // leave it alone.
            lock (_gate)
                if (_open.GetValueOrDefault(uid) == writer)
                    _open.Remove(uid);
        }
    }

    private long LogIn(JObject message)
    {
        long uid = message["uid"]?.Type == JTokenType.Integer ? (long)message["uid"]! : 0;
        return sessions.Of(uid) is { } session && Sessions.Same(session.MtKey, (string?)message["mtkey"] ?? "") ? uid : 0;
    }

    private static JObject? Parse(byte[] bytes)
    {
        try
        {
            return JObject.Parse(Encoding.UTF8.GetString(bytes));
        }
        catch (JsonException)
        {
            // Null leaves the type empty, so unreadable text closes the connection like an unknown
            // message.
            return null;
        }
    }

    private static Task Send(SocketWriter writer, JObject message) =>
        writer.Send(Encoding.UTF8.GetBytes(message.ToString(Formatting.None)));
}
