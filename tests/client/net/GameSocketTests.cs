/*
 * The socket of GameManager talks to a Link that the test holds in its hands: what the client
 * sends piles up in Link.Sent, and what a server would say goes in through the link's Listener.
 * Requests run as coroutines, so a test lets frames or seconds pass before it looks at _answers,
 * where each finished request leaves one line. WebSocketLink.Make is static and is swapped for the
 * length of a test; _links keeps each link made, the newest last.
 */
using Google.Protobuf;

namespace Snoutkin.Client.Tests;

/// <summary>The game socket against a server that the test plays itself, frame by frame.</summary>
public sealed class GameSocketTests : ClientTest
{
    private const string SessionKey = "0123456789abcdef";

    private sealed class Link(Uri address, ISocketListener listener) : ISocketLink
    {
        public readonly Uri Address = address;
        public readonly ISocketListener Listener = listener;
        public readonly List<byte[]> Sent = [];
        public bool IsOpen { get; set; }

        public void Open() { }
        public void Send(byte[] message) => Sent.Add(message);
        public void Send(string message) { }
        public void Close() => IsOpen = false;

        /// <summary>
        /// The link must count as open before the listener is told. The frame is 16 leading bytes
        /// and then a 0, which accepts the session; a 1 in that place refuses it. Afterwards
        /// Sent[0] is the handshake, so the first request is Sent[1].
        /// </summary>
        public void Accept()
        {
            IsOpen = true;
            Listener.OnOpen();
            Listener.OnBinary([.. new byte[16], 0]);
        }

        /// <summary>
        /// The cipher text starts after 16 leading bytes. The handshake at index 0 is not encrypted
        /// and cannot be read this way.
        /// </summary>
        public Packet Read(int index) => Packet.Parser.ParseFrom(AESPacketCrypto.Decrypt(Sent[index].AsSpan(16), SessionKey));

        /// <summary>
        /// Time is in milliseconds: 5000 makes the server's clock 5 seconds.
        /// </summary>
        public void Say(int cmd, int seq, IMessage body) => Listener.OnBinary([.. new byte[16], .. AESPacketCrypto.Encrypt(
            new Packet { Head = new PacketHead { Cmd = cmd, Seq = seq, Time = 5000 }, Body = body.ToByteString() }.ToByteArray(), SessionKey)]);
    }

    private readonly List<Link> _links = [];
    private readonly Func<Uri, ISocketListener, ISocketLink> _makeBefore = WebSocketLink.Make;
    private readonly List<string> _answers = [];

    public GameSocketTests()
    {
        DevicePrefs.DeleteAll();
        GameSettings.Forget();
        BuiltInText.Replace(nameof(GameSettings), """{"cgiType":3}""");
        // Make has to be replaced before anything connects, or the socket would open a real
        // connection to the address below.
        WebSocketLink.Make = (address, listener) =>
        {
            _links.Add(new Link(address, listener));
            return _links[^1];
        };
        NewNode("GameManager").Add<GameManager>();
        GameManager.Instance.accPreLogin = new AccPreLoginRsp { GatewayAddr = "ws://game.example/x", SessionID = "abc", AesKey = SessionKey, UID = "42" };
    }

    public override void Dispose()
    {
        WebSocketLink.Make = _makeBefore;
        GameSettings.Forget();
        Global.UserData = new UserData();
        base.Dispose();
    }

    private GameSocket Socket => GameManager.Instance.gameSocket;

    /// <summary>
    /// The callback notes the type of the reply, or "none" when the request ended without a
    /// message, so "lost none" is a request that was given up.
    /// </summary>
    private void Send(string name, CMD cmd = CMD.GameSpinWheelReq) => CoroutineProxy.Start(
        GameSocket.SendProto((int)cmd, new GameSpinWheelReq(), (head, message) => _answers.Add($"{name} {message?.GetType().Name ?? "none"}")));

    private Link Connected()
    {
        Socket.Connect();
        _links[^1].Accept();
        return _links[^1];
    }

    [Fact]
    public void RequestsAndRepliesFindEachOther()
    {
        var link = Connected();
        // A head of 16 bytes comes first, then the SessionID "abc" in ASCII.
        Assert.Equal([0x4D, 0x42, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0x61, 0x62, 0x63], link.Sent[0]);
        var pushed = new List<object?>();
        EventCenter.AddListener(EventNames.OnServerPushPB, pushed.Add);
        Send("first");
        Send("second");
        // Request numbers go up by two, 9 and then 11, and leave the even number after each for
        // its reply: 10 answers "first" and 12 answers "second".
        Assert.Equal((9, 11, "42"), (link.Read(1).Head.Seq, link.Read(2).Head.Seq, link.Read(1).Head.UID));
        // The second request is answered first, which only works if replies are matched by Seq and
        // not by order. The same message with Seq 0 belongs to no request and goes to the push
        // listeners.
        link.Say((int)CMD.GameSpinWheelReq + 1, 12, new GameSpinWheelRsp());
        link.Say((int)CMD.GameSpinWheelReq + 1, 0, new GameSpinWheelRsp());
        Frames(2);
        Assert.Equal(["second GameSpinWheelRsp"], _answers);
        Assert.Single(pushed);
        // Seq 10 still finds "first", but no message type is known for command 99999, so the
        // request ends with none.
        link.Say(99999, 10, new GameSpinWheelRsp());
        Frames(2);
        Assert.Equal("first none", _answers[^1]);
        Assert.Equal(5, Socket.GetServerTimeSeconds());
        // The clock runs on from the last packet: 5 and 2.5 seconds make 7.5, told as 7.
        Seconds(2.5f);
        Assert.Equal(7, Socket.GetServerTimeSeconds());
    }

    [Fact]
    public void SilenceEndsARequestAfterTenSeconds()
    {
        Connected();
        Send("lost");
        // The two waits lie on either side of the ten-second limit, at 9.8 and 10.2 seconds.
        Seconds(9.8f);
        Assert.Empty(_answers);
        Seconds(0.4f);
        Assert.Equal(["lost none"], _answers);
    }

    [Fact]
    public void ARequestWaitsForTheConnectionButNotForAnotherSession()
    {
        Send("patient");
        Frames(3);
        // Nobody called Connect: the waiting request opened the link itself. Once accepted, the
        // link has sent two things, the handshake and the request.
        Assert.Single(_links);
        _links[0].Accept();
        Frames(2);
        Assert.Equal(2, _links[0].Sent.Count);

        _links[0].IsOpen = false;
        Send("left behind");
        Socket.EndSession();
        Frames(2);
        Assert.Equal(["left behind none"], _answers);
    }

    [Fact]
    public void ARequestWaitsForTheSessionThatTakesTheOldOnesPlace()
    {
        // The 1 refuses the session, so the request has to outlive it. It stays unanswered while
        // the login data change and leaves on the new link, right after that link's handshake.
        Connected().Listener.OnBinary([.. new byte[16], 1]);
        Send("patient");
        Frames(2);
        GameManager.Instance.accPreLogin = new AccPreLoginRsp(GameManager.Instance.accPreLogin!) { SessionID = "new" };
        Socket.Connect();
        Frames(2);
        Assert.Empty(_answers);
        _links[^1].Accept();
        Frames(2);
        Assert.Equal(2, _links[^1].Sent.Count);
    }

    [Fact]
    public void ThreeFailedAttemptsLogThePlayerOut()
    {
        var results = new List<GameSocket.GameSocketConnectResult>();
        int logouts = 0;
        EventCenter.RemoveAll();
        EventCenter.AddListener(EventNames.Logout, _ => logouts++);
        // The second Connect joins the attempt already under way, so one error fails both callers.
        // Three rounds make 3 links and 6 failures; the fourth Connect opens no link, fails at
        // once as the seventh and logs out.
        for (int i = 0; i < 3; i++)
        {
            Socket.Connect(results.Add);
            Socket.Connect(results.Add);
            _links[^1].Listener.OnError("refused");
        }
        Assert.Equal(0, logouts);
        Socket.Connect(results.Add);
        Assert.Equal((3, 1), (_links.Count, logouts));
        Assert.Equal(7, results.Count(r => r == GameSocket.GameSocketConnectResult.fail));
    }

    [Fact]
    public void LostHeartbeatsReconnect()
    {
        Global.UserData = new UserData { Name = "Ann" };
        var link = Connected();
        // The first heartbeat leaves after about five seconds. None is answered here, so within
        // the next 20 seconds the socket gives the link up and makes a second one; after
        // EndSession it makes no third.
        Seconds(5.1f);
        Assert.Equal((1, (int)CMD.GameHeartbeatReq), (link.Read(1).Head.Seq, link.Read(1).Head.Cmd));
        Seconds(20);
        Assert.Equal(2, _links.Count);
        Socket.EndSession();
        Seconds(20);
        Assert.Equal(2, _links.Count);
    }

    /// <summary>
    /// The limit itself still keeps the session: 1800 seconds away is allowed, 1801 logs out.
    /// </summary>
    [Theory]
    [InlineData(1800, 0)]
    [InlineData(1801, 1)]
    public void HalfAnHourAwayKeepsTheSession(int seconds, int expected)
    {
        int logouts = 0;
        EventCenter.RemoveAll();
        EventCenter.AddListener(EventNames.Logout, _ => logouts++);
        Connected();
        Socket.OnApplicationFocus(true);
        Socket.OnApplicationFocus(false);
        Clock.SetDate(Clock.GetUtcNow().AddSeconds(seconds));
        Socket.OnApplicationFocus(true);
        Assert.Equal(expected, logouts);

        // The computer sleeps: no frames, and no word about it.
        logouts = 0;
        // This frame takes in the clock as the first half left it. The counter is then reset, so
        // only the jump before the next frame is measured.
        Frame();
        logouts = 0;
        Clock.SetDate(Clock.GetUtcNow().AddSeconds(seconds));
        Frame();
        Assert.Equal(expected, logouts);
    }

    [Fact]
    public void NonsenseIsDroppedAndARefusedSessionCloses()
    {
        var link = Connected();
        // Two frames are shorter than the 16 leading bytes, the third leaves 24 bytes, which is no
        // whole number of cipher blocks, and the last decrypts well but to bytes that are no
        // packet. Each is logged once, without the key, and the session goes on.
        foreach (byte[] frame in (byte[][])[[1, 2, 3], new byte[10], new byte[40], [.. new byte[16], .. AESPacketCrypto.Encrypt([1, 2], SessionKey)]])
            link.Listener.OnBinary(frame);
        Assert.Equal(4, Failures.Count(f => f.Contains("解包失败")));
        Assert.DoesNotContain(Lines, l => l.Text.Contains(SessionKey));
        Assert.True(Socket.IsReady());
        link.Listener.OnBinary([.. new byte[16], 1]);
        Assert.False(Socket.IsReady());
    }

    /// <summary>
    /// Padding is always added, so a length that already fills its blocks gets one more: 16 bytes
    /// become 32, just as 17 do.
    /// </summary>
    [Theory]
    [InlineData(0, 16)]
    [InlineData(16, 32)]
    [InlineData(17, 32)]
    public void TheCipherFillsWholeBlocks(int length, int expected)
    {
        var plain = new byte[length];
        var cipher = AESPacketCrypto.Encrypt(plain, null);
        Assert.Equal((expected, true), (cipher.Length, cipher.AsSpan().SequenceEqual(AESPacketCrypto.Encrypt(plain, ""))));
        Assert.Equal(plain, AESPacketCrypto.Decrypt(cipher, null));
        // AES takes keys of 16, 24 or 32 bytes, so 15 letters must throw.
        Assert.ThrowsAny<System.Security.Cryptography.CryptographicException>(() => AESPacketCrypto.Encrypt(plain, "15 letters long"));
    }
}
