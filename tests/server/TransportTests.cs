/*
 * Tests what lies below the game rules: frames and their encryption, keys of sessions and forms,
 * repeated forms, pushes, the broadcast socket, delays and slow readers. Most tests send something
 * unusual and then check two things, the answer or the closed connection, and that an ordinary
 * player is still served. Refusals on the game socket are also looked for in the server's log
 * through ExpectLine, which wants exactly one matching line.
 */
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using Google.Protobuf;
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server.Tests;

public sealed class TransportTests : PlayerTest
{
    [Fact]
    public async Task WhatCannotBeReadIsRefusedInOneLineAndOthersPlayOn()
    {
        using var stranger = new TestClient(Test.Server);
        // Address and packet key are genuine and only the session id is invented, so the refusal
        // can come from nothing else.
        stranger.PreLogin = new AccPreLoginRsp { GatewayAddr = Client.PreLogin.GatewayAddr, SessionID = "made up", AesKey = Client.PreLogin.AesKey };
        Assert.NotEqual(0, await stranger.Connect());
        Assert.Null(await stranger.Receive());
        await ExpectLine("unknown session");

        // In turn: a body too short to be decrypted, the right key around something that is no
        // packet, a packet under a wrong key, a body of more than one MiB, and a message shorter
        // than the header of 16 bytes.
        Func<TestClient, Task>[] attempts =
        [
            client => client.SendFrame([1, 2, 3]),
            client => client.SendFrame(PacketCipher.Encrypt("no packet at all"u8, client.PreLogin.AesKey)),
            client => client.SendFrame(PacketCipher.Encrypt(new Packet { Head = new PacketHead { Cmd = 10003 } }.ToByteArray(), "0123456789abcdef")),
            client => client.SendFrame(new byte[1024 * 1024 + 16]),
            client => client.Socket.SendAsync(new byte[5], WebSocketMessageType.Binary, true, default),
        ];
        foreach (Func<TestClient, Task> attempt in attempts)
        {
            using TestClient bad = await TestClient.LoggedIn(Test.Server);
            // Cleared after the login and before the attempt, so that the single line expected
            // below belongs to this attempt.
            lock (Test.Log)
                Test.Log.Clear();
            await attempt(bad);
            Assert.Null(await bad.Receive());
            await ExpectLine("connection closed");
            // The regular player's socket must still answer after each broken one.
            Assert.Equal(0, (await Client.Ask<GameHeartbeatRsp>(CMD.GameHeartbeatReq, new GameHeartbeatReq())).Head.Code);
        }
    }

    /// <summary>The one field counts, whatever stands around it and wherever a piece of it ends.</summary>
    [Fact]
    public async Task LogsAreStoredAsTheyWereSent()
    {
        // The text has 171,000 characters, so it should arrive in pieces. The euro sign takes
        // three bytes, and +, = and & have a meaning of their own in a form; all must survive.
        string text = string.Concat(Enumerable.Repeat("€ 5 + 3 = 8 & more\n", 9000));
        using var http = new HttpClient();
        async Task<HttpResponseMessage> Post(string form) => await http.PostAsync(Test.Server.Address + "api/log_report", new StringContent(form));
        HttpResponseMessage answer = await Post($"uid=5&log={WebUtility.UrlEncode(text)}&log=second&time=1");
        Assert.Equal("1", await answer.Content.ReadAsStringAsync());
        // The answer 1 is the number in the file's name. The file holds the first log field alone,
        // not the second one.
        Assert.Equal(text, await File.ReadAllTextAsync(Path.Combine(Test.Folder, "logs", "1.txt")));
        // A form without a log field is refused instead of being stored empty.
        Assert.Equal(HttpStatusCode.BadRequest, (await Post("uid=5")).StatusCode);
    }

    [Fact]
    public async Task AGuestWhoseTokenIsLostComesBack()
    {
        // Readmit hands out a token with which a guest login leads to the same account; for an
        // unknown uid it returns null.
        string? token = Test.Server.Readmit(Client.Uid);
        using TestClient again = await TestClient.LoggedIn(Test.Server, token!);
        Assert.Equal(Client.Uid, again.Uid);
        Assert.Null(Test.Server.Readmit(12345));
    }

    [Fact]
    public async Task FormsNeedTheKeysOfTheirPlayerAndMustEnd()
    {
        using TestClient other = await TestClient.LoggedIn(Test.Server);
        // The keys stay those of the other guest while the form now names the first player, so the
        // pair does not match.
        other.PreLogin.UID = Client.PreLogin.UID;
        Assert.Equal((int)BASE_ERROR_CODE.ErrCodeServerAuth, (int)(await other.Post("props/getAll"))["ret"]!);

        using var http = new HttpClient();
        // Two MiB without a single field. Either the status for a body too large or a dropped
        // connection is accepted, as both stop the upload.
        using var endless = new ByteArrayContent(new byte[2 * 1024 * 1024]);
        try
        {
            using HttpResponseMessage reply = await http.PostAsync(Test.Server.Address + "props/getAll/", endless);
            Assert.Equal(HttpStatusCode.RequestEntityTooLarge, reply.StatusCode);
        }
        catch (HttpRequestException)
        {
            // The server may hang up before the client has finished sending.
        }
        Assert.Equal(0, (int)(await Client.Post("props/getAll"))["ret"]!);
    }

    [Fact]
    public async Task TheSecondCopyOfAFormGetsTheFirstAnswerAndChangesNothing()
    {
        // Enough for both purchases, so a refusal cannot be blamed on the price.
        Test.Server.Change(Client.Uid, player => player.SetAmount(PropertyType.Money, 10_000_000));
        JObject first = await Client.PostStamped("userorbelle/buy", 5, ("id", 1), ("index", 1));
        JObject copy = await Client.PostStamped("userorbelle/buy", 5, ("id", 1), ("index", 1));
        Assert.Equal(0, (int)first["ret"]!);
        Assert.Equal(first.ToString(), copy.ToString());
        // The balance on the server equals the one in the first answer, which proves that the copy
        // was not charged.
        Assert.Equal((long)first["money"]!, Test.Server.Change(Client.Uid, player => player.Amount(PropertyType.Money)));
        // Two taps can fall into one millisecond.
        JObject another = await Client.PostStamped("userorbelle/buy", 5, ("id", 2), ("index", 1));
        // Stamp 5 again but another id: this is a purchase of its own, and the balance falls once
        // more.
        Assert.Equal((0, true), ((int)another["ret"]!, (long)another["money"]! < (long)first["money"]!));
    }

    [Fact]
    public async Task EverythingThatIsAskedGetsAnAnswer()
    {
        JObject unknown = await Client.Post("nobody/wrote/this");
        // A path nobody handles still gets a success with empty data.
        Assert.Equal((0, "{}"), ((int)unknown["ret"]!, unknown["data"]!.ToString()));
        GuardCardInfoRsp empty = await Client.Ask<GuardCardInfoRsp>(CMD.GameGuardCardInfoReq, new GuardCardInfoReq());
        Assert.Equal(0, empty.Head.Code);

        // A form can also travel inside a packet. It carries no keys here, since the socket is
        // already logged in.
        var tunnelled = new ModActReq { ModAct = "props/getAll", ReqBytes = ByteString.CopyFromUtf8("guide=1&orbelle=1") };
        ModActRsp form = await Client.Ask<ModActRsp>(CMD.GameModActReq, tunnelled);
        Assert.Equal(0, (int)JObject.Parse(form.RspBytes.ToStringUtf8())["ret"]!);

        // The third way in: a serialized envelope inside a form field, whose body is a serialized
        // message again. Both layers have to be opened to reach the code.
        var request = new Pb.Rpc { Head = new Pb.RpcHead { Cmd = (int)Pb.CMD.CMD_TRIBE_LIST_REQ }, Body = ProtocolHelper.Serialize(new Pb.TribeListReq()) };
        byte[] envelope = await Client.PostRpc(request);
        Pb.Rpc reply = ProtocolHelper.Deserialize<Pb.Rpc>(envelope)!;
        Assert.Equal((int)Pb.CMD.CMD_TRIBE_LIST_RSP, reply.Head.Cmd);
        Assert.Equal(0, ProtocolHelper.Deserialize<Pb.TribeListRsp>(reply.Body)!.Head.Code);
    }

    [Fact]
    public async Task APushOnTheGameSocketBelongsToNoRequest()
    {
        Test.Server.Push(Client.Uid, CMD.GameUpdateWhiteListNotify, new GameUpdateWhiteListNotify { ModActList = { "target/info" } });
        Packet push = (await Client.ReceivePacket())!;
        // Sequence 0 sets a push apart from replies, whose numbers in this client start at 10.
        Assert.Equal((18000, 0), (push.Head.Cmd, push.Head.Seq));
        Assert.Equal("target/info", Assert.Single(GameUpdateWhiteListNotify.Parser.ParseFrom(push.Body).ModActList));
    }

    [Fact]
    public async Task TheBroadcastSocketLogsInByKeyAndDeliversNotices()
    {
        using var socket = new ClientWebSocket();
        await socket.ConnectAsync(new Uri(Test.Server.Addresses.Broadcast), default);
        Task Say(string text) => socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, default);
        // Returns the msgType of the next message. Null means that the server closed, that nothing
        // came in time, or that the message has no msgType.
        async Task<string?> Hear()
        {
            using var limit = new CancellationTokenSource(TestClient.Patience);
            return await TestClient.ReceiveFrom(socket, limit.Token) is { } bytes ? (string?)JObject.Parse(Encoding.UTF8.GetString(bytes))["msgType"] : null;
        }

        // This socket speaks plain JSON text and is admitted by the mtkey from the game login, so
        // the game login must come first.
        await Say($$"""{"msgType":"login", "uid":{{Client.Uid}}, "mtkey":"{{Client.Login.MtKey}}"}""");
        Assert.Equal("LoginSucc", await Hear());
        await Say("""{"msgType":"hb", "time":1}""");
        Assert.Equal("hb", await Hear());
        Test.Server.Broadcast.Push(Client.Uid, new JObject { ["msgType"] = "NewMail" });
        Assert.Equal("NewMail", await Hear());

        // The same account on another device: this one has to leave.
        using TestClient second = await TestClient.LoggedIn(Test.Server, Client.PreLogin.GuestToken, device: "another");
        Assert.Equal("ReLogin", await Hear());
        await Say("""{"msgType":"login", "uid":1, "mtkey":"guessed"}""");
        // A guessed key ends the connection without any message.
        Assert.Null(await Hear());
    }

    [Fact]
    public async Task AnswersLeaveInTheirOrderAfterTheDelayOfANetwork()
    {
        await using TestServer slow = await TestServer.Start(delay: true);
        using TestClient player = await TestClient.LoggedIn(slow.Server);
        long start = Environment.TickCount64;
        // All five are sent before the first reply is read, so they are under way together. The
        // login has used 9, which leaves 11 to 19 for the requests and 12 to 20 for the replies.
        var sent = new List<int>();
        for (int i = 0; i < 5; i++)
            sent.Add(await player.Send(CMD.FunctionCardInfoReq, new FunctionCardInfoReq()));
        foreach (int sequence in sent)
            Assert.Equal(sequence + 1, (await player.ReceivePacket())!.Head.Seq);
        // The clock started before the first request, so the time covers the delay as a whole and
        // not the delay of one reply.
        Assert.True(Environment.TickCount64 - start >= 280);
    }

    [Fact]
    public async Task WhoDoesNotReadIsCutOffInsteadOfHoldingUpTheOthers()
    {
        // A bare TCP pair is enough, because CreateFromStream takes a stream as already upgraded
        // and needs no handshake.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var deaf = new TcpClient();
        await deaf.ConnectAsync((IPEndPoint)listener.LocalEndpoint);
        using TcpClient server = await listener.AcceptTcpClientAsync();
        var socket = WebSocket.CreateFromStream(server.GetStream(), new WebSocketCreationOptions { IsServer = true });
        using var writer = new SocketWriter(socket, WebSocketMessageType.Binary);
        // The other end never reads, so 50 million bytes fill the buffers and the write gets
        // stuck. Send must give up by itself; if it hangs, WaitAsync throws after a minute.
        await writer.Send(new byte[50_000_000]).WaitAsync(TimeSpan.FromMinutes(1));
        Assert.Equal(WebSocketState.Aborted, socket.State);
    }

    private async Task ExpectLine(string part)
    {
        // The line may be written a little after the client sees the close, so the log is polled
        // every 20 ms, for about 20 seconds at most. Two matching lines fail just as none does.
        for (int i = 0; i < 1000; i++)
        {
            lock (Test.Log)
                if (Test.Log.Count(line => line.Contains(part)) == 1)
                    return;
            await Task.Delay(20);
        }
        Assert.Fail($"no single line with \"{part}\": {string.Join('\n', Test.Log)}");
    }
}
