/*
 * Connects a WebSocketLink to an echo server on an HttpListener, with the test class itself as the
 * link's listener. Each callback adds one line to _heard, and WaitFor turns frames until enough
 * lines are there. The tests compare the whole list, so a wrong order or one callback too many
 * fails them.
 */
using System.Net;
using System.Net.WebSockets;

namespace Snoutkin.Client.Tests;

/// <summary>Over a real connection on this machine.</summary>
public sealed class WebSocketLinkTests : ClientTest, ISocketListener
{
    private readonly HttpListener _server;
    private readonly string _address;
    private readonly List<string> _heard = [];

    public WebSocketLinkTests()
    {
        (_server, string address) = FreePort.Listen();
        _address = address.Replace("http", "ws");
        // Not awaited: it runs beside the test and serves a single connection.
        _ = Echo();
    }

    public override void Dispose()
    {
        _server.Close();
        base.Dispose();
    }

    /// <summary>Sends everything back, and leaves after the word "bye".</summary>
    private async Task Echo()
    {
        var socket = (await (await _server.GetContextAsync()).AcceptWebSocketAsync(null)).WebSocket;
        var buffer = new byte[1000];
        while (await socket.ReceiveAsync(buffer, default) is { MessageType: not WebSocketMessageType.Close } part)
        {
            await socket.SendAsync(buffer.AsMemory(0, part.Count), part.MessageType, true, default);
            // Goes by the length alone: each message of three bytes is echoed and then ends the
            // connection, so "one" does it as well.
            if (part.Count == 3)
                await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, "gone", default);
        }
    }

    void ISocketListener.OnOpen() => _heard.Add("open");
    void ISocketListener.OnError(string reason) => _heard.Add("error");
    void ISocketListener.OnClosed(string message) => _heard.Add("closed " + message);
    void ISocketListener.OnMessage(string text) => _heard.Add(text);
    void ISocketListener.OnBinary(byte[] bytes) => _heard.Add($"{bytes.Length} bytes");

    private void WaitFor(int count)
    {
        // Measures real time, because the connection does not follow the test's clock. After 20
        // seconds it gives up quietly and leaves the failure to the check that follows.
        var patience = System.Diagnostics.Stopwatch.StartNew();
        while (_heard.Count < count && patience.Elapsed.TotalSeconds < 20)
        {
            Frames(1);
            Thread.Yield();
        }
    }

    [Fact]
    public void MessagesKeepTheirOrderAndTheEndIsTold()
    {
        var link = new WebSocketLink(new Uri(_address), this);
        link.Open();
        // Open returns before the connection stands; IsOpen turns true only with OnOpen.
        Assert.False(link.IsOpen);
        WaitFor(1);
        Assert.True(link.IsOpen);
        link.Send("one");
        // Three lines: the opening, the echo and the server's goodbye.
        WaitFor(3);
        Assert.Equal(["open", "one", "closed gone"], _heard);
        Assert.False(link.IsOpen);
    }

    [Fact]
    public void WhoClosesHearsNothingMore()
    {
        var link = new WebSocketLink(new Uri(_address), this);
        link.Open();
        WaitFor(1);
        link.Send(new byte[500]);
        WaitFor(2);
        link.Send("late");
        link.Close();
        // Leaves time for the echo of "late" and for a closing message, neither of which may reach
        // the listener.
        Seconds(1);
        Assert.Equal(["open", "500 bytes"], _heard);
    }

    [Fact]
    public void AnAddressWithoutServerIsAnError()
    {
        new WebSocketLink(new Uri("ws://127.0.0.1:9/"), this).Open();
        WaitFor(1);
        Assert.Equal(["error"], _heard);
    }
}
