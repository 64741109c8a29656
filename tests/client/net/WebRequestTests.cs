/*
 * Puts a recording function in place of WebCall.Send, so that each post becomes a Call which stays
 * unanswered until the test answers it. A test sends a request, fills in the answer of a call in
 * _calls, and lets time pass with Frames or Seconds so that the waiting operation notices it. Then
 * it checks the operation, the posted bytes, the toasts and the log. The sender, the addresses and
 * the user data are static, so the constructor sets them before any request.
 */
using System.Text;
using Google.Protobuf;
using Newtonsoft.Json.Linq;
using Snoutkin.Engine;
using Snoutkin.Protocol;

namespace Snoutkin.Client.Tests;

/// <summary>Web requests against a network that the test plays itself.</summary>
public sealed class WebRequestTests : ClientTest
{
    /// <summary>
    /// Begins undone with status 0, so a call that the test leaves alone looks like a server that
    /// keeps silent.
    /// </summary>
    private sealed class Call(WebPost post) : IWebCall
    {
        public readonly WebPost Post = post;
        public bool IsDone { get; private set; }
        public bool IsReleased { get; private set; }
        public int Status { get; private set; }
        public string Error { get; private set; } = "";
        public byte[] Bytes { get; private set; } = [];

        public string Body => Encoding.UTF8.GetString(Post.Body);

        /// <summary>
        /// A failure is "done" too; only the status and the error text tell it from a success.
        /// </summary>
        public void Answer(int status, byte[] bytes, string error = "") => (IsDone, Status, Bytes, Error) = (true, status, bytes, error);
        public void Answer(string text) => Answer(200, Encoding.UTF8.GetBytes(text));
        /// <summary>
        /// Just notes the release, so that a test can see that a finished attempt was let go before
        /// its repeat.
        /// </summary>
        public void Dispose() => IsReleased = true;
    }

    /// <summary>
    /// Field initialisers run before the constructor's body, so this still gets the sender from
    /// before the exchange.
    /// </summary>
    private readonly Func<WebPost, IWebCall> _sendBefore = WebCall.Send;
    private readonly List<Call> _calls = [];
    /// <summary>
    /// Filtered anew from the log at each reading, so counts taken at different moments can be
    /// compared.
    /// </summary>
    private List<LogLine> _toasts => Lines.FindAll(l => l.Text.Contains("toast:"));

    public WebRequestTests()
    {
        DevicePrefs.DeleteAll();
        GameConfig.CgiBaseUrl = "http://game.example/";
        GameConfig.DomainUrl = "";
        // Both keys contain the word "secret", so one search of the log finds either of them.
        Global.UserData = new UserData { Uid = 42, MtKey = "secret mt", Skey = "secret s", Guide = 1 };
        WebCall.Send = post =>
        {
            _calls.Add(new Call(post));
            return _calls[^1];
        };
        Debug.enabled = true;
    }

    /// <summary>
    /// The static values outlive the test. If the sender were not put back, later requests would
    /// land in this test's list.
    /// </summary>
    public override void Dispose()
    {
        WebCall.Send = _sendBefore;
        Global.UserData = new UserData();
        Debug.enabled = false;
        HTTP.UpdateWhiteList(["-"], [-1]);
        base.Dispose();
    }

    /// <summary>
    /// SendRequest alone sends the first attempt; the coroutine is what waits for the answer and
    /// goes on from there. The name holds an ampersand, a space and an umlaut, which would spoil
    /// the form if they were not escaped.
    /// </summary>
    private HTTPOperation Wait(string path = "userorbelle/buy", bool report = true)
    {
        var operation = HTTP.SendRequest(path, new WebForm { { "id", 3 }, { "name", "a&b ü" } }, report);
        CoroutineProxy.Start(operation);
        return operation;
    }

    [Fact]
    public void AFormCarriesThePlayerAndItsAnswerComesWithTheServersTime()
    {
        int successes = 0;
        EventCenter.AddListener(EventNames.RequestSuccess, _ => successes++);
        var operation = Wait();
        var post = Assert.Single(_calls).Post;
        // The path came without a slash at its end and gets one. "after/login/" in a later test
        // has one already and keeps just that.
        Assert.Equal(("http://game.example/userorbelle/buy/", "application/x-www-form-urlencoded", 10), (post.Address, post.ContentType, post.Seconds));
        Assert.Equal("Cookie", Assert.Single(post.Headers).Key);
        // Compares the field names in their order: first the form's own, then those that are added
        // to it.
        Assert.Equal("id name _mtkey _skey _uid _version _device _channel _lan _reversion deviceToken time",
            string.Join(' ', _calls[0].Body.Split('&').Select(f => f.Split('=')[0])));
        // The & becomes %26, the space %20 and not a plus sign, and ü its two UTF-8 bytes %C3%BC.
        Assert.StartsWith("id=3&name=a%26b%20%C3%BC&_mtkey=secret%20mt&_skey=secret%20s&_uid=42&", _calls[0].Body);
        Assert.EndsWith("&time=" + Noon.ToUnixTimeMilliseconds(), _calls[0].Body);

        // GetJsonData gives the inner "_d" object, yet "_t" from the outer one can be read from it
        // too, as the next check shows.
        _calls[0].Answer("""{"_t":1595814412.038384,"_s":[],"_d":{"ret":0,"data":{"mtkey":"fresh secret"}}}""");
        Frames(1);
        Assert.Equal((0, 1595814412.038384), (JsonUtils.GetRequestRet(operation.GetJsonData()), JsonUtils.GetDouble(operation.GetJsonData(), "_t")));
        Assert.Equal("fresh secret", (string?)operation.GetJsonData()!["data"]!["mtkey"]);
        Assert.Empty(_toasts);
        Assert.Equal(1, successes);
        Assert.DoesNotContain(Lines, l => l.Text.Contains("secret"));
    }

    [Fact]
    public void AFailedAttemptIsRepeatedOnceWithTheSameBytes()
    {
        var operation = Wait();
        _calls[0].Answer(500, []);
        Frames(1);
        Assert.Equal((2, true), (_calls.Count, _calls[0].IsReleased));
        // The bodies are equal to the last byte, the time field included: a repeat is not put
        // together anew.
        Assert.Equal(_calls[0].Post.Body, _calls[1].Post.Body);
        // Nobody answers the second attempt, so it runs into its limit of 10 seconds: after 9.9
        // nothing is shown, after 10.1 the timeout is.
        Seconds(9.9f);
        Assert.Empty(_toasts);
        Seconds(0.2f);
        Assert.Equal((2, 1, "Timeout"), (_calls.Count, _toasts.Count, operation.Error));
        Assert.Null(operation.GetJsonData());
        Seconds(30);
        Assert.Equal((2, 1), (_calls.Count, _toasts.Count));
    }

    /// <summary>
    /// Call 0 is refused, call 1 is its repeat with the old time, and call 2 is a new request that
    /// must have a time of its own.
    /// </summary>
    [Fact]
    public void RequestsToOneAddressKeepTheirOwnTimes()
    {
        Wait();
        _calls[0].Answer(0, [], "refused");
        Frames(1);
        Wait();
        Assert.Contains("&time=", _calls[2].Body);
        Assert.NotEqual(_calls[1].Body, _calls[2].Body);
    }

    /// <summary>
    /// int.MinValue is the result when no code can be read: "ret" is missing, stands outside "_d",
    /// or the answer is no JSON at all.
    /// </summary>
    [Theory]
    [InlineData("""{"_d":{"ret":0}}""", 0, 0)]
    [InlineData("""{"_d":{"ret":7}}""", 7, 1)]
    [InlineData("""{"_d":{}}""", int.MinValue, 1)]
    [InlineData("""{"ret":0}""", int.MinValue, 1)]
    [InlineData("<html>", int.MinValue, 1)]
    public void ResultCodesReachThePlayerWhenTheFeatureWantsThat(string answer, int ret, int toasts)
    {
        var operation = Wait();
        // The second request gets the same answer but must not report it. With ret 7 there is thus
        // one toast and not two.
        Wait(report: false);
        _calls.ForEach(c => c.Answer(answer));
        Frames(1);
        Assert.Equal((ret, toasts), (JsonUtils.GetRequestRet(operation.GetJsonData()), _toasts.Count));
    }

    [Fact]
    public void NobodyWaitingMeansOneAttempt()
    {
        // No coroutine is started for this operation, so nobody notices the failure: no repeat, no
        // toast.
        HTTP.SendRequest("after/login/");
        Assert.Equal("http://game.example/after/login/", _calls[0].Post.Address);
        _calls[0].Answer(500, []);
        Seconds(30);
        Assert.Single(_calls);
        Assert.Empty(_toasts);
    }

    [Fact]
    public void SubmittedFormsAnswerAlsoAfterAFailure()
    {
        var answers = new List<JToken?>();
        HTTP.Submit("pet/get", null, (json, _) => answers.Add(json), processErrorCodeByDefault: false);
        // Two attempts of 10 seconds run out within 21. Then the callback must have come exactly
        // once, with null in place of an answer.
        Seconds(21);
        Assert.Null(Assert.Single(answers));
        Assert.Empty(_toasts);
    }

    [Fact]
    public void TheAccountServiceGetsAndSendsSealedMessages()
    {
        string key = DeploymentKeys.Current.AccountKey;
        var operation = HTTP.SendRequest("accsrv/pre_login", new AccPreLoginReq { GuestToken = "secret guest", DeviceID = "d" });
        CoroutineProxy.Start(operation);
        // Unlike a form, this post gets no slash at the end of its address and no cookie header.
        Assert.Equal(("http://game.example/accsrv/pre_login", "application/text", 0),
            (_calls[0].Post.Address, _calls[0].Post.ContentType, _calls[0].Post.Headers.Length));
        Assert.Equal("secret guest", AccPreLoginReq.Parser.ParseFrom(AESPacketCrypto.Decrypt(_calls[0].Post.Body, key)).GuestToken);
        // Before the answer has come the result is null, not an exception.
        Assert.Null(operation.GetProtoData(AccPreLoginRsp.Parser));
        _calls[0].Answer(200, AESPacketCrypto.Encrypt(new AccPreLoginRsp { UID = "42", AesKey = "secret key" }.ToByteArray(), key));
        Frames(1);
        Assert.Equal("42", operation.GetProtoData(AccPreLoginRsp.Parser)!.UID);
        Assert.DoesNotContain(Lines, l => l.Text.Contains("secret"));

        // Once DomainUrl is set it takes the place of CgiBaseUrl for this service. It has no slash
        // at its end, and the address must come out right all the same.
        GameConfig.DomainUrl = "http://other.example";
        var broken = HTTP.SendRequest("accsrv/pre_login", new AccPreLoginReq());
        CoroutineProxy.Start(broken);
        Assert.Equal("http://other.example/accsrv/pre_login", _calls[1].Post.Address);
        // Three bytes are no sealed message; the caller must get null for them.
        _calls[1].Answer(200, [1, 2, 3]);
        Frames(1);
        Assert.Null(broken.GetProtoData(AccPreLoginRsp.Parser));
    }

    [Fact]
    public void OlderCommandsTravelInAnEnvelope()
    {
        var operation = HTTP.SendRequest(Pb.CMD.CMD_TRIBE_LIST_REQ, new Pb.TribeListReq());
        // Sent only so that two envelopes can be compared: the sequence number must grow by one
        // from the first to the second.
        HTTP.SendRequest(Pb.CMD.CMD_TRIBE_LIST_REQ, new Pb.TribeListReq());
        CoroutineProxy.Start(operation);
        Assert.Equal("http://game.example/gateway/rpc/", _calls[0].Post.Address);
        var heads = _calls.Select(c => Open(c).Head).ToList();
        Assert.Equal(((int)Pb.CMD.CMD_TRIBE_LIST_REQ, "secret mt", "42"), (heads[0].Cmd, heads[0].MtKey, heads[0].UID));
        Assert.Equal(heads[0].Seq + 1, heads[1].Seq);
        Assert.False(heads[0].ShouldSerializeOpts() || heads[0].ShouldSerializeRKey());
        Assert.Equal(2, _calls[0].Body.Split('&').Count(f => f.StartsWith("_uid=")));

        // The reply is a bare serialized Rpc, without the base64 of the request. Its code 7 sits
        // in the inner message and still has to bring up a toast.
        var reply = new Pb.TribeListRsp { Head = new Pb.RpcRspHead { Code = 7 } };
        _calls[0].Answer(200, ProtocolHelper.Serialize(new Pb.Rpc
        {
            Head = new Pb.RpcHead { Cmd = (int)Pb.CMD.CMD_TRIBE_LIST_RSP }, Body = ProtocolHelper.Serialize(reply),
        })!);
        Frames(1);
        Assert.Equal(7, ((Pb.TribeListRsp)operation.GetProtoData()!).Head.Code);
        Assert.Single(_toasts);
        // The envelope travels as base64, so the log is searched for the word in that form as
        // well.
        Assert.DoesNotContain(Lines, l => l.Text.Contains("secret") || l.Text.Contains(Convert.ToBase64String("secret"u8)[..6]));
    }

    /// <summary>
    /// Cuts off the 8 characters of "rpcData=", then undoes the percent signs before the base64,
    /// the reverse of the way it was packed. Single throws unless the field is there exactly once.
    /// </summary>
    private static Pb.Rpc Open(Call call) => ProtocolHelper.Deserialize<Pb.Rpc>(
        Convert.FromBase64String(Uri.UnescapeDataString(call.Body.Split('&').Single(f => f.StartsWith("rpcData="))[8..])))!;

    /// <summary>
    /// The border lies between 399 and 400, and an error text spoils even a 200.
    /// </summary>
    [Theory]
    [InlineData(200, "", true)]
    [InlineData(204, "", true)]
    [InlineData(399, "", true)]
    [InlineData(400, "", false)]
    [InlineData(599, "", false)]
    [InlineData(200, "cut", false)]
    [InlineData(0, "refused", false)]
    public void OnlyAWholeAnswerIsASuccess(int status, string error, bool expected)
    {
        var call = new Call(new WebPost("", [], "", [], 1));
        // A call without an answer is no success either.
        Assert.False(NetworkUtils.IsWebRequestSuccess(call));
        call.Answer(status, [], error);
        Assert.Equal(expected, NetworkUtils.IsWebRequestSuccess(call));
    }
}
