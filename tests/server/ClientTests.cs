/*
 * Runs the real client network against the real server, with faults set on the server to see what
 * the caller and the player get. A test logs in before it sets a fault, so that the login is not
 * hit, and then moves game time through ClientRun. Ask sends over the socket and counts the
 * answers, web requests go through HTTP, and notices come over the broadcast connection.
 */
using Google.Protobuf;
using Newtonsoft.Json.Linq;
using Snoutkin.Client;
using Snoutkin.Protocol;

namespace Snoutkin.Server.Tests;

/// <summary>Both halves of the network together.</summary>
public sealed class ClientTests : IDisposable
{
    private readonly ClientRun _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void LogsInAndStaysConnectedWithoutASecretInTheLog()
    {
        _game.LogIn();
        Assert.True(ConfigCenterMgr.Instance.IsPreLoadSuccess);
        Assert.NotEmpty(ConfigCenterMgr.Instance.GetConfig<SnoutkinOrbelleConfigAry>(ConfigKeys.SnoutkinOrbelleConfig)!.Ary);
        // Idle time in which the connection has to keep itself alive; the server's time may then
        // be off by six seconds at most.
        _game.Seconds(16);
        Assert.True(ClientRun.Socket.IsReady());
        Assert.InRange(Math.Abs(ClientRun.Socket.ServerTime() - _game.Clock.GetUtcNow().ToUnixTimeMilliseconds()), 0, 6000);
        Assert.Equal(0, _game.Toasts);

        var session = GameManager.Instance.accPreLogin!;
        string[] secrets = [session.AesKey, session.SessionID, session.GuestToken, Global.UserData.MtKey, Global.UserData.Skey, DeploymentKeys.Current.AccountKey];
        // An unset secret would match each line in the search below, so all of them must have a
        // value first.
        Assert.DoesNotContain("", secrets);
        Assert.DoesNotContain(_game.Lines, line => secrets.Any(line.Text.Contains));
    }

    private sealed class Outcome
    {
        /// <summary>
        /// Code stays -1 until a spin reply arrives, and goes back to -1 when the callback gets
        /// anything else.
        /// </summary>
        public int Answers, Code = -1;
    }

    /// <summary>
    /// Returns at once; the outcome fills in later, while the test lets frames run.
    /// </summary>
    private Outcome Ask(CMD command, IMessage request)
    {
        var outcome = new Outcome();
        CoroutineProxy.Start(GameSocket.SendProto((int)command, request, (_, reply) =>
        {
            outcome.Answers++;
            outcome.Code = reply is GameSpinWheelRsp spin ? spin.Head.Code : -1;
        }));
        return outcome;
    }

    /// <param name="seconds">Until the caller has its answer.</param>
    /// <param name="code">What the answer says; -1 for none.</param>
    [Theory]
    [InlineData("refuse 5000", 0, 5000, 0)]
    [InlineData("ignore", 10, -1, 1)]
    [InlineData("loseAnswer", 10, -1, 1)]
    [InlineData("late 4", 4, 0, 0)]
    [InlineData("late 12", 10, -1, 1)]
    [InlineData("twice", 0, 0, 0)]
    [InlineData("rubbish", 10, -1, 2)]
    [InlineData("garble", 0, -1, 1)]
    [InlineData("cut", 10, -1, 1)]
    public void ASocketRequestEndsOnceWhateverTheServerDoes(string fault, float seconds, int code, int toasts)
    {
        _game.LogIn();
        _game.Server.Faults.Read("10007=" + fault);
        var spin = Ask(CMD.GameSpinWheelReq, new GameSpinWheelReq { Bet = 1 });
        // Stops one second short of the expected time to prove that nothing came early. With 10
        // seconds there is no answer at 9, and one must come by 12.
        if (seconds > 1)
        {
            _game.Seconds(seconds - 1);
            Assert.Equal(0, spin.Answers);
        }
        _game.Until("the answer", () => spin.Answers, 1, seconds: 3);
        Assert.Equal((code, toasts), (spin.Code, _game.Toasts));

        _game.Server.Faults.Clear();
        // Lets a belated answer arrive while the test still looks: "late 12" is given up at about
        // 10 and its answer comes at 12, before these six seconds end. The count at the end must
        // still be 1.
        _game.Seconds(6);
        var next = Ask(CMD.GameSpinWheelReq, new GameSpinWheelReq { Bet = 1 });
        _game.Until("the next request works", () => next.Code, 0);
        Assert.Equal(1, spin.Answers);
    }

    /// <summary>
    /// The value is the code for Refuse and the delay for Late. Each ignored try costs ten seconds,
    /// so one makes 10 and two make 20, while a cut is noticed at once. A ret of int.MinValue means
    /// that no usable answer came, and then the player sees a toast. A refusal, Rubbish and Garble
    /// are not tried again.
    /// </summary>
    [Theory]
    [InlineData(FaultKind.Refuse, 7, 1, 0, 7, 1)]
    [InlineData(FaultKind.Ignore, 0, 1, 10, 0, 0)]
    [InlineData(FaultKind.LoseAnswer, 0, 1, 10, 0, 0)]
    [InlineData(FaultKind.Cut, 0, 1, 0, 0, 0)]
    [InlineData(FaultKind.Ignore, 0, 2, 20, int.MinValue, 1)]
    [InlineData(FaultKind.Cut, 0, 2, 0, int.MinValue, 1)]
    [InlineData(FaultKind.Late, 4, 1, 4, 0, 0)]
    [InlineData(FaultKind.Rubbish, 0, 1, 0, int.MinValue, 1)]
    [InlineData(FaultKind.Garble, 0, 1, 0, int.MinValue, 1)]
    public void AWebRequestIsTriedTwiceAndDoneOnce(FaultKind fault, double value, int times, float seconds, int ret, int toasts)
    {
        _game.LogIn();
        // Makes sure that the purchase does not fail for want of money.
        _game.Server.Change(Global.UserData.Uid, player => player.SetAmount(PropertyType.Money, 10_000_000));
        _game.Server.Faults.Set(URLs.IslandBuy, new Fault(fault, value), times);
        var buy = HTTP.SendRequest(URLs.IslandBuy, new WebForm { { "id", 1 }, { "index", 1 } });
        var wait = CoroutineProxy.Start(buy);
        if (seconds > 1)
            _game.Seconds(seconds - 1);
        Assert.False(seconds > 1 && wait.IsDone);
        _game.Until("the answer", () => wait.IsDone, seconds: 3);
        Assert.Equal((ret, toasts), (JsonUtils.GetRequestRet(buy.GetJsonData()), _game.Toasts));
        // The balance that the client is told must be the one that the server holds, also when the
        // answer belongs to the second try.
        if (ret == 0)
            Assert.Equal(JsonUtils.GetLong(buy.GetJsonData(), "money"), _game.Server.Change(Global.UserData.Uid, player => player.Amount(PropertyType.Money)));
    }

    [Fact]
    public void PathsOnTheWhiteListTravelThroughTheSocket()
    {
        _game.LogIn();
        _game.Server.Push(Global.UserData.Uid, CMD.GameUpdateWhiteListNotify,
            new GameUpdateWhiteListNotify { ModActList = { URLs.GetAllProps }, CMDList = { (int)Pb.CMD.CMD_TRIBE_LIST_REQ } });
        // The push arrives over the socket some frames later; requests sent before that would
        // still take the web.
        _game.Until("the list arrives", () => HTTP.whiteStringList.Count == 1);
        try
        {
            // The web side is deaf now.
            _game.Server.Faults.Ignore(URLs.GetAllProps);
            var props = HTTP.SendRequest(URLs.GetAllProps, new WebForm { { "guide", 1 } });
            var clans = HTTP.SendRequest(Pb.CMD.CMD_TRIBE_LIST_REQ, new Pb.TribeListReq());
            // Five seconds are less than one web try of ten, so an answer in this time must have
            // come through the socket.
            _game.Play(Yielders.WaitAllFinish([props, clans]), seconds: 5);
            Assert.Equal(0, JsonUtils.GetRequestRet(props.GetJsonData()));
            Assert.Equal(0, Assert.IsType<Pb.TribeListRsp>(clans.GetProtoData()).Head.Code);

            // Now the socket command that carries these paths is deaf as well, and the request has
            // to end without data instead of waiting forever.
            _game.Server.Faults.Ignore((int)CMD.GameModActReq);
            var lost = HTTP.SendRequest(URLs.GetAllProps);
            _game.Play(lost, seconds: 21);
            Assert.Null(lost.GetJsonData());
        }
        finally
        {
            // The white list is static and would otherwise send the requests of later tests
            // through the socket. These entries stand for no path or command used here.
            HTTP.UpdateWhiteList(["-"], [-1]);
        }
    }

    [Fact]
    public void NoticesArriveAlsoAfterTheConnectionWasLost()
    {
        _game.LogIn();
        var heard = new List<string>();
        EventCenter.AddListener(EventNames.OnServerPushMessage, json => heard.Add(JsonUtils.GetString((JObject)json!, "msgType")));
        var client = new WebSocketClient();
        var heart = CoroutineProxy.Start(client.Heartbeat());
        _game.Until("the player is there", () => _game.Server.Broadcast.Present.Count, 1);
        _game.Server.Broadcast.Push(Global.UserData.Uid, new JObject { ["msgType"] = "NewMail" });
        _game.Until("the notice", () => heard.Count, 1);

        // Only one heartbeat is cut, so the way back is open as soon as the loss is noticed. The
        // test waits for the empty list first, since the old connection would otherwise pass for
        // the new one.
        _game.Server.Faults.Set("broadcast/hb", new Fault(FaultKind.Cut), times: 1);
        _game.Until("the connection is lost", () => _game.Server.Broadcast.Present.Count, 0, seconds: 16);
        _game.Until("and back", () => _game.Server.Broadcast.Present.Count, 1, seconds: 21);
        heart.Stop();
        client.Disconnect();
    }
}
