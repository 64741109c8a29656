using System.Net.WebSockets;

namespace Snoutkin.Server;

/// <summary>Puts the parts of a message together, up to a length that honest clients never reach.</summary>
internal sealed class SocketReader(WebSocket socket, string name, Action<string> log)
{
    /// <summary>Who opens a connection says at once who it is.</summary>
    private static readonly TimeSpan s_longestSilence = TimeSpan.FromSeconds(30);

    private bool _hasSpoken;

    /// <summary>The next whole message; null when the connection has ended.</summary>
    public async Task<byte[]?> Next(int maxLength, CancellationToken stop)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(stop);
        if (!_hasSpoken)
            patience.CancelAfter(s_longestSilence);
        byte[] buffer = new byte[Math.Min(maxLength + 1, 4096)];
        int length = 0;
        try
        {
            while (true)
            {
                ValueWebSocketReceiveResult part = await socket.ReceiveAsync(buffer.AsMemory(length), patience.Token);
                if (part.MessageType == WebSocketMessageType.Close)
                {
                    await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, stop);
                    return null;
                }
                length += part.Count;
                if (length > maxLength)
                {
                    log($"[{name}] message of more than {maxLength} bytes refused, connection closed");
                    await socket.CloseOutputAsync(WebSocketCloseStatus.MessageTooBig, null, stop);
                    return null;
                }
                if (part.EndOfMessage)
                {
                    _hasSpoken = true;
                    return buffer[..length];
                }
                if (length == buffer.Length)
                    Array.Resize(ref buffer, Math.Min(buffer.Length * 2, maxLength + 1));
            }
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or ObjectDisposedException or InvalidOperationException)
        {
            return null;
        }
    }
}

/// <summary>Sends whole messages one after another; after the connection has ended it does nothing.</summary>
internal sealed class SocketWriter(WebSocket socket, WebSocketMessageType type) : IDisposable
{
    /// <summary>Others may be waiting for the same message: who does not read is cut off, and can come back.</summary>
    private static readonly TimeSpan s_longestWait = TimeSpan.FromSeconds(10);

    /// <summary>More than a full room says in some seconds.</summary>
    private const int MostPosted = 256;

    private readonly SemaphoreSlim _turn = new(1);
    private int _posted;

    /// <summary>For what others say: the sender does not wait, and who falls far behind is cut off.</summary>
    public void Post(ReadOnlyMemory<byte> message)
    {
        if (Interlocked.Increment(ref _posted) > MostPosted)
            socket.Abort();
        _ = SendLater();

        async Task SendLater()
        {
            await Send(message);
            Interlocked.Decrement(ref _posted);
        }
    }

    public async Task Send(ReadOnlyMemory<byte> message)
    {
        await _turn.WaitAsync();
        try
        {
            if (socket.State != WebSocketState.Open)
                return;
            using var patience = new CancellationTokenSource(s_longestWait);
            await socket.SendAsync(message, type, endOfMessage: true, patience.Token);
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or ObjectDisposedException or IOException)
        {
            // The player has left; the reader ends the connection.
        }
        finally
        {
            _turn.Release();
        }
    }

    public async Task Close(WebSocketCloseStatus reason)
    {
        try
        {
            if (socket.State == WebSocketState.Open)
                await socket.CloseOutputAsync(reason, null, CancellationToken.None);
        }
        catch (Exception e) when (e is WebSocketException or ObjectDisposedException)
        {
            // It is closed already.
        }
    }

    public void Abort() => socket.Abort();

    public void Dispose() => socket.Dispose();
}
