/*
 * Runs one ClientWebSocket for one listener. Open starts Run, which connects and then sends and
 * receives side by side until the other side closes, something fails or Close cuts it off. Send
 * only queues, so messages given before the connection stands go out once it does. Callbacks pass
 * through Tell to the main thread. A link connects once; reconnecting takes a new instance.
 */
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Snoutkin.Client;

/// <summary>A web socket of the system. It works on other threads and tells its listener on the main one.</summary>
public sealed class WebSocketLink(Uri address, ISocketListener listener) : ISocketLink
{
    private const int LargestMessage = 2 << 20;
    private static readonly TimeSpan ConnectPatience = TimeSpan.FromSeconds(10), ClosePatience = TimeSpan.FromSeconds(2);

    private readonly ClientWebSocket _socket = new();
    private readonly CancellationTokenSource _stop = new();
    /// <summary>
    /// The socket allows one send at a time; SendAll, the single reader, takes messages from here
    /// one after another.
    /// </summary>
    private readonly Channel<(WebSocketMessageType Type, byte[] Bytes)> _outgoing =
        Channel.CreateUnbounded<(WebSocketMessageType, byte[])>(new UnboundedChannelOptions { SingleReader = true });

    private bool _isClosed, _isOpen;

    /// <summary>Makes all sockets of the game. Tests put their own in its place.</summary>
    public static Func<Uri, ISocketListener, ISocketLink> Make { get; set; } = static (address, listener) => new WebSocketLink(address, listener);

    /// <summary>
    /// On the main thread this is not true before OnOpen has begun, since _isOpen is set in the
    /// same posted step.
    /// </summary>
    public bool IsOpen => _isOpen && !_isClosed && _socket.State == WebSocketState.Open;

    public void Open() => _ = Run();

    public void Send(byte[] message) => _outgoing.Writer.TryWrite((WebSocketMessageType.Binary, message));
    public void Send(string message) => _outgoing.Writer.TryWrite((WebSocketMessageType.Text, Encoding.UTF8.GetBytes(message)));

    public void Close()
    {
        // The flag silences the listener first. Completing the queue then lets waiting messages
        // and the closing frame still go out, and the token ends whatever is left after two
        // seconds.
        _isClosed = true;
        _outgoing.Writer.TryComplete();
        _stop.CancelAfter(ClosePatience);
    }

    private void Tell(Action action) => MainThread.Post(() =>
    {
        // Checked when the action runs, not when it is posted, so callbacks already waiting at the
        // time of Close are dropped too.
        if (!_isClosed)
            action();
    });

    private async Task Run()
    {
        try
        {
            // Connecting ends after ten seconds or when the link is stopped, whichever comes
            // first; the limit does not reach beyond this block.
            using (var patience = CancellationTokenSource.CreateLinkedTokenSource(_stop.Token))
            {
                patience.CancelAfter(ConnectPatience);
                await _socket.ConnectAsync(address, patience.Token).ConfigureAwait(false);
            }
            Tell(() =>
            {
                _isOpen = true;
                listener.OnOpen();
            });
            // Not awaited yet, so that both directions run at once. When ReceiveAll returns on a
            // close frame, completing the queue lets SendAll finish and answer it before OnClosed
            // is told.
            var sending = SendAll();
            await ReceiveAll().ConfigureAwait(false);
            _outgoing.Writer.TryComplete();
            await sending.ConfigureAwait(false);
            Tell(() => listener.OnClosed(_socket.CloseStatusDescription ?? ""));
        }
        catch (Exception e)
        {
            // A cancelled or timed-out connection lands here as well; after Close, Tell swallows
            // the report.
            Tell(() => listener.OnError(e.GetBaseException().Message));
        }
        finally
        {
            _outgoing.Writer.TryComplete();
            _socket.Abort();
        }
    }

    /// <summary>One message at a time, in order; after the last one the other side hears that this one leaves.</summary>
    private async Task SendAll()
    {
        await foreach (var (type, bytes) in _outgoing.Reader.ReadAllAsync(_stop.Token).ConfigureAwait(false))
            await _socket.SendAsync(bytes, type, endOfMessage: true, _stop.Token).ConfigureAwait(false);
        if (_socket.State is WebSocketState.Open or WebSocketState.CloseReceived)
            await _socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, _stop.Token).ConfigureAwait(false);
    }

    private async Task ReceiveAll()
    {
        var buffer = new byte[64 << 10];
        using var message = new MemoryStream();
        while (true)
        {
            var part = await _socket.ReceiveAsync(buffer, _stop.Token).ConfigureAwait(false);
            if (part.MessageType == WebSocketMessageType.Close)
                return;
            message.Write(buffer, 0, part.Count);
            // Checked after each part, so a message above 2,097,152 bytes ends the connection
            // before the rest of it is read.
            if (message.Length > LargestMessage)
                throw new InvalidDataException($"a message of more than {LargestMessage} bytes");
            // A message of 150,000 bytes needs at least three reads of the 65,536-byte buffer.
            if (!part.EndOfMessage)
                continue;
            // ToArray copies, so the posted callback keeps its bytes while the stream is emptied
            // for the next message.
            Deliver(part.MessageType, message.ToArray());
            message.SetLength(0);
        }
    }

    private void Deliver(WebSocketMessageType type, byte[] bytes)
    {
        if (type == WebSocketMessageType.Text)
            Tell(() => listener.OnMessage(Encoding.UTF8.GetString(bytes)));
        else
            Tell(() => listener.OnBinary(bytes));
    }
}
