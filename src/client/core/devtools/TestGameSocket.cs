using System.Collections;
using Google.Protobuf;

namespace Snoutkin.Client;

/// <summary>
/// A second connection, to a server on this machine that answers some commands for a developer. Builds for the live
/// servers have none. It follows the game socket: after a loss it stays closed until that one connects again.
/// </summary>
public sealed class TestGameSocket : PacketSocket
{
    private static readonly Uri Address = new("ws://127.0.0.1:7789/ws");

    protected override string LogTag => "[TestGameSocket]";

    public void Connect() => OpenLink(Address);

    public override void Disconnect() => CloseLink();

    public void Update() => Pump();

    public IEnumerator SendProto(int cmd, IMessage msg, Action<PacketHead?, IMessage?>? callback) => Request(cmd, msg, callback);

    public override void OnOpen()
    {
        Debug.Log(LogTag, "连接成功");
        base.OnOpen();
    }

    public override void OnClosed(string message)
    {
        Debug.Log(LogTag, "连接关闭", message);
        base.OnClosed(message);
    }

    public override void OnError(string reason)
    {
        Debug.Log(LogTag, "连接错误", reason);
        base.OnError(reason);
    }

    public override void OnMessage(string text)
    {
        if (Debug.enabled)
            Debug.Log(StringUtils.Format("{0} {1} {2}", LogTag, LogLevel.Log, "OnMessage:" + text));
    }

    protected override IEnumerator Reconnect()
    {
        GameManager.Instance.ToggleLoading(true);
        Connect();
        for (float left = time_out; left > 0 && !IsReady(); left -= GameTime.Delta)
            yield return null;
        GameManager.Instance.ToggleLoading(false);
    }
}
