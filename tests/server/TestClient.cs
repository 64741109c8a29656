/*
 * Plays the part of the game client: encrypted account calls over HTTP, framed packets over a web
 * socket, and forms for the rest. The order matters. The pre-login yields the session id, the
 * gateway address and the packet key; Connect shows that id on the socket; the game login then
 * returns the keys which the forms carry. LoggedIn goes through all of it, while a test of
 * refusals can fill PreLogin itself and call Connect alone. Replies are read only when a test asks
 * for them, so they have to be taken in the order they arrive.
 */
using System.Buffers.Binary;
using System.Net.WebSockets;
using System.Text;
using Google.Protobuf;
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server.Tests;

/// <summary>Speaks to the server as bytes on the wire, with nothing of the server's own code but the cipher.</summary>
public sealed class TestClient(GameServer server) : IDisposable
{
    /// <summary>However busy the machine is, an answer comes in that time.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    private readonly HttpClient _http = new() { BaseAddress = new Uri(server.Address), Timeout = Patience };
    /// <summary>
    /// Requests take the odd numbers 9, 11, 13 and so on, and a reply bears the number after its
    /// request: 9 is answered by 10.
    /// </summary>
    private int _sequence = 9;
    /// <summary>
    /// Shared by all clients of the test run and raised atomically, so that two forms sent by Post
    /// never carry the same stamp and are not taken for copies of each other.
    /// </summary>
    private static long s_stamp;

    public AccPreLoginRsp PreLogin { get; set; } = new();
    public GameLoginRsp Login { get; private set; } = new();
    public ClientWebSocket Socket { get; private set; } = new();
    /// <summary>
    /// Readable only after the pre-login has filled in the UID; before that the parsing throws.
    /// </summary>
    public long Uid => long.Parse(PreLogin.UID);

    /// <summary>Goes the whole way into the game as a guest.</summary>
    public static async Task<TestClient> LoggedIn(GameServer server, string guestToken = "", string device = "test")
    {
        var client = new TestClient(server);
        client.PreLogin = await client.Account("accsrv/pre_login", new AccPreLoginReq { GuestToken = guestToken, DeviceID = device }, AccPreLoginRsp.Parser);
        Assert.Equal(0, await client.Connect());
        client.Login = await client.Ask<GameLoginRsp>(CMD.GameLoginReq, new GameLoginReq { SessionKey = client.PreLogin.SessionID });
        Assert.Equal(0, client.Login.Head.Code);
        return client;
    }

    public async Task<T> Account<T>(string path, IMessage request, MessageParser<T> parser) where T : IMessage<T>
    {
        // Account calls use one key for both directions and for all players, since the packet key
        // of the session only arrives with the pre-login.
        string key = DeploymentKeys.Current.AccountKey;
        using var body = new ByteArrayContent(PacketCipher.Encrypt(request.ToByteArray(), key));
        using HttpResponseMessage reply = await _http.PostAsync(path, body);
        reply.EnsureSuccessStatusCode();
        return parser.ParseFrom(PacketCipher.Decrypt(await reply.Content.ReadAsByteArrayAsync(), key));
    }

    /// <summary>Opens the game socket and shows the session id.</summary>
    /// <returns>The server's one-byte answer.</returns>
    public async Task<int> Connect()
    {
        // Any earlier socket is dropped first, so Connect can be called again for a new
        // connection.
        Socket.Dispose();
        Socket = new ClientWebSocket();
        await Socket.ConnectAsync(new Uri(PreLogin.GatewayAddr), default);
        // The session id goes out framed but not encrypted; the server has to know the session
        // before it can choose a key.
        await SendFrame(Encoding.UTF8.GetBytes(PreLogin.SessionID));
        byte[] answer = (await Receive())!;
        // 16 bytes of header and one byte of answer, where 0 means admitted.
        Assert.Equal(17, answer.Length);
        return answer[16];
    }

    public async Task SendFrame(byte[] body)
    {
        // The header takes 16 bytes: two fixed bytes, the length of the body in little endian from
        // byte 2, and zeros. A body of 3 bytes makes a frame of 19 with the length 3.
        var frame = new byte[16 + body.Length];
        frame[0] = 0x4D;
        frame[1] = 0x42;
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(2), body.Length);
        body.CopyTo(frame, 16);
        await Socket.SendAsync(frame, WebSocketMessageType.Binary, true, default);
    }

    /// <summary>Sends a command and reads its reply.</summary>
    public async Task<T> Ask<T>(CMD command, IMessage request) where T : IMessage<T>, new()
    {
        int sequence = await Send(command, request);
        // Takes the very next message as the reply. A push or an unread answer still waiting on
        // the socket would fail the comparison below, so read those first.
        Packet reply = (await ReceivePacket())!;
        Assert.Equal(((int)command + 1, sequence + 1), (reply.Head.Cmd, reply.Head.Seq));
        Assert.True(reply.Head.Time > 0);
        return new MessageParser<T>(() => new T()).ParseFrom(reply.Body);
    }

    public async Task<int> Send(CMD command, IMessage request)
    {
        int sequence = _sequence;
        // Moves on by two, because the number in between belongs to the reply.
        _sequence += 2;
        var packet = new Packet { Head = new PacketHead { Cmd = (int)command, Seq = sequence }, Body = request.ToByteString() };
        await SendFrame(PacketCipher.Encrypt(packet.ToByteArray(), PreLogin.AesKey));
        return sequence;
    }

    /// <summary>
    /// Cuts off the 16 bytes of header before decrypting. Null is passed on from Receive.
    /// </summary>
    public async Task<Packet?> ReceivePacket(double? seconds = null) =>
        await Receive(seconds) is { } frame ? Packet.Parser.ParseFrom(PacketCipher.Decrypt(frame.AsSpan(16), PreLogin.AesKey)) : null;

    /// <summary>The next message; null when the server closes instead or nothing comes.</summary>
    public async Task<byte[]?> Receive(double? seconds = null)
    {
        using var limit = new CancellationTokenSource(seconds is { } limited ? TimeSpan.FromSeconds(limited) : Patience);
        return await ReceiveFrom(Socket, limit.Token);
    }

    public static async Task<byte[]?> ReceiveFrom(ClientWebSocket socket, CancellationToken stop)
    {
        var message = new MemoryStream();
        var buffer = new byte[8192];
        try
        {
            // One message may come in several pieces, larger than the buffer in sum, so they are
            // gathered until the end is marked.
            while (true)
            {
                WebSocketReceiveResult part = await socket.ReceiveAsync(buffer, stop);
                if (part.MessageType == WebSocketMessageType.Close)
                    return null;
                message.Write(buffer, 0, part.Count);
                if (part.EndOfMessage)
                    return message.ToArray();
            }
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException)
        {
            // A broken connection and an expired time limit both end as null. A cancelled receive
            // also aborts the socket, so nothing more can be read from it afterwards.
            return null;
        }
    }

    /// <summary>Posts a form with the session's keys and a stamp of its own.</summary>
    public Task<JObject> Post(string path, params (string Name, object Value)[] fields) => PostStamped(path, Interlocked.Increment(ref s_stamp), fields);

    /// <summary>
    /// Lets the caller choose the stamp, which a test needs to send the same form twice. The result
    /// is the content of the envelope's _d.
    /// </summary>
    public async Task<JObject> PostStamped(string path, long stamp, params (string Name, object Value)[] fields) =>
        (JObject)JObject.Parse(Encoding.UTF8.GetString(await PostRaw(path, stamp, fields)))["_d"]!;

    /// <summary>
    /// The answer is returned as raw bytes, because it is a serialized message and not JSON.
    /// </summary>
    public Task<byte[]> PostRpc(Pb.Rpc request) =>
        PostRaw("gateway/rpc", Interlocked.Increment(ref s_stamp), ("rpcData", Convert.ToBase64String(ProtocolHelper.Serialize(request)!)));

    private async Task<byte[]> PostRaw(string path, long stamp, params (string Name, object Value)[] fields)
    {
        // Keys and stamp are added behind the caller's fields. A caller who passes a time of its
        // own therefore sends two fields of that name, its own first.
        IEnumerable<(string, object)> all = fields.Concat([("_mtkey", Login.MtKey), ("_skey", Login.SKey), ("_uid", PreLogin.UID), ("time", stamp)]);
        using var body = new StringContent(string.Join('&', all.Select(field => $"{field.Item1}={Uri.EscapeDataString($"{field.Item2}")}")));
        using HttpResponseMessage reply = await _http.PostAsync(path + "/", body);
        reply.EnsureSuccessStatusCode();
        return await reply.Content.ReadAsByteArrayAsync();
    }

    /// <summary>
    /// Takes a whole address as well as a path on the server, and throws when the status is no
    /// success.
    /// </summary>
    public Task<byte[]> Get(string address) => _http.GetByteArrayAsync(address);

    public void Dispose()
    {
        Socket.Dispose();
        _http.Dispose();
    }
}
