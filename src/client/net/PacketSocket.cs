using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;

namespace Snoutkin.Client;

/// <summary>
/// A connection that carries packets: a first frame with the session, then one encrypted packet in each frame. The game
/// socket and the testers' twin of it speak the same.
/// </summary>
public abstract partial class PacketSocket : ISocketListener
{
    private const ushort Magic = 0x424D;

    private ISocketLink? mSocket;
    private long _serverTime;
    private double _serverTimeSetAt = Clock.Uptime;

    protected abstract string LogTag { get; }

    protected static AccPreLoginRsp? Session => GameManager.Instance?.accPreLogin;

    public bool IsReady() => mSocket?.IsOpen ?? false;

    /// <summary>The server's clock in Unix milliseconds: every packet sets it, and between packets it goes on by whole seconds.</summary>
    public long ServerTime() => _serverTime + (long)(Clock.Uptime - _serverTimeSetAt) * 1000;
    public long GetServerTimeSeconds() => ServerTime() / 1000;

    protected void OpenLink(Uri address)
    {
        CloseLink();
        Debug.Log(LogTag, " host: ", address.Host, " port: ", address.Port);
        mSocket = WebSocketLink.Make(address, this);
        mSocket.Open();
    }

    protected void CloseLink()
    {
        mSocket?.Close();
        mSocket = null;
    }

    public virtual void OnOpen()
    {
        var id = Encoding.UTF8.GetBytes(Session?.SessionID ?? "");
        mSocket?.Send(Frame(id));
    }

    public virtual void OnError(string reason) => CloseLink();
    public virtual void OnClosed(string message) => CloseLink();
    public virtual void OnMessage(string text) { }

    private static byte[] Frame(byte[] body)
    {
        var buffer = new ByteBuffer();
        buffer.WriteShort(Magic);
        buffer.WriteInt(body.Length);
        buffer.WriteInt(0);
        buffer.WriteInt(0);
        buffer.WriteShort(0);
        buffer.WriteBytes(body);
        var frame = buffer.ToBytes();
        buffer.Close();
        return frame;
    }

    public void OnBinary(byte[] bytes)
    {
        int bodyLength = 0;
        try
        {
            var body = ReadFrame(bytes, out bodyLength);
            if (body.Length == 1)
                OnSessionReply(body[0]);
            else
                Receive(Packet.Parser.Read(AESPacketCrypto.Decrypt(body, Session?.AesKey)));
        }
        catch (Exception e) when (e is IOException or CryptographicException or InvalidDataException)
        {
            NetworkUtils.Tell($"{Language.GetText("Common.BadNetwork", true)},{bodyLength}");
            Debug.LogError(LogTag, " 解包失败", bytes.Length, e.Message);
        }
    }

    /// <summary>Neither magic nor length is compared: what follows the head is the body.</summary>
    private static byte[] ReadFrame(byte[] bytes, out int bodyLength)
    {
        bodyLength = 0;
        var buffer = new ByteBuffer(bytes);
        buffer.ReadShort();
        bodyLength = buffer.ReadInt();
        buffer.ReadInt();
        buffer.ReadInt();
        buffer.ReadShort();
        return buffer.ReadBytes(bytes.Length);
    }

    protected virtual void OnSessionReply(byte answer)
    {
        Debug.Log(LogTag, " 首帧回复", answer);
        if (answer == 0)
            return;
        Disconnect();
        LoginMgr.Instance.ReLogin();
    }

    public abstract void Disconnect();

    protected virtual void Receive(Packet packet)
    {
        if (packet.Head == null)
            throw new InvalidDataException("a packet without a head");
        (_serverTime, _serverTimeSetAt) = (packet.Head.Time, Clock.Uptime);
        sEvents.Enqueue(packet);
    }

    /// <summary>False when the command is none that the client may send.</summary>
    protected bool SendPacket(Packet packet)
    {
        if (ProtocolModeDefine.Instance.GetGameProtoType(packet.Head.Cmd) == null)
        {
            Debug.LogError(LogTag, "不存协议类型", packet.Head.Cmd);
            return false;
        }
        mSocket?.Send(Frame(AESPacketCrypto.Encrypt(packet.ToByteArray(), Session?.AesKey)));
        return true;
    }
}
