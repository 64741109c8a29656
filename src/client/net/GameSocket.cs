using System.Collections;
using Google.Protobuf;

namespace Snoutkin.Client;

/// <summary>The connection to the game server. There is one for the whole run; a logout only closes it.</summary>
public sealed partial class GameSocket : PacketSocket
{
    public enum GameSocketConnectResult { success = 0, fail = 1, connecting = 2, init = 3 }

    private const int MostAttempts = 3;

    private readonly TestGameSocket? _testSocket = GameSettings.GameCgiType == CgiType.Release ? null : new TestGameSocket();
    private readonly List<Action<GameSocketConnectResult>> _waitingForConnect = [];
    private GameSocketConnectResult curStatus = GameSocketConnectResult.init;
    private int connectionID, ReConnectCount, _refusals;
    private double _nextAttempt;

    internal bool IsConnecting => curStatus == GameSocketConnectResult.connecting;

    protected override string LogTag => "[GameSocket]";

    private static NetStat4LongConn Stat => NetStatPlugin.GetLongConnectionStat();

    /// <summary>Commands that the testers' own server answers while it runs.</summary>
    public static bool IsTestCmd(int cmd) =>
        GameSettings.GameCgiType != CgiType.Release && ProtocolModeDefine.Instance.GetTestGameProtoType(cmd) != null;

    /// <summary>Sends a request; the callback gets the reply, or nothing and nothing. Nothing happens until somebody runs it.</summary>
    public static IEnumerator SendProto(int cmd, IMessage msg, Action<PacketHead?, IMessage?>? callback)
    {
        var socket = GameManager.Instance.gameSocket;
        if (socket._testSocket is not { } twin || !twin.IsReady() || !IsTestCmd(cmd))
            return socket.Request(cmd, msg, callback);
        Debug.LogWithTag("GameSocket", "test socket sendProto");
        return twin.SendProto(cmd, msg, callback);
    }

    /// <summary>
    /// Asks once and hands over the answer of success, or none. What went wrong has been told by then, once. No answer is not a
    /// refusal: what was asked for can have been done, so nothing is said here, and what the servers hold is asked again (<see cref="Recount"/>).
    /// The step belongs to the session: what the server has done counts here too, also when the window that asked has closed.
    /// </summary>
    /// <param name="isTold">Whether the player reads the code of a refusal.</param>
    /// <param name="refused">Has words of its own for a refusal. It never hears of a lost answer.</param>
    public static IEnumerator Ask<T>(CMD command, IMessage request, Action<T?> answer, bool isTold = true, Action<int>? refused = null) where T : class, IMessage =>
        Ask<T>(command, request, (code, reply) =>
        {
            if (code != 0 && (isTold || refused != null))
                (refused ?? NetworkUtils.ResultErrHandle)(code);
            answer(code == 0 ? reply : null);
        }, () => answer(null));

    /// <summary>For something that only a success changes.</summary>
    public static IEnumerator Take<T>(CMD command, IMessage request, Action<T> onSuccess, bool isTold = true, Action<int>? refused = null) where T : class, IMessage => Ask<T>(command, request, reply =>
    {
        if (reply != null)
            onSuccess(reply);
    }, isTold, refused);

    /// <summary>For refusals with a meaning of their own: hands over whatever came, with its code.</summary>
    /// <param name="lost">Nothing came.</param>
    public static IEnumerator Ask<T>(CMD command, IMessage request, Action<int, T> answer, Action? lost = null) where T : class, IMessage
    {
        T? reply = null;
        return CoroutineProxy.TakeAnswer(OwnQuestions.Ask(() => SendProto((int)command, request, (_, message) => reply = message as T), () => reply == null ? null : Code(reply)), () =>
        {
            if (reply != null)
                answer(Code(reply), reply);
            else
                lost?.Invoke();
        });

        static int Code(T reply) => (reply.Descriptor.FindFieldByName("Head")?.Accessor.GetValue(reply) as RspHead)?.Code ?? 0;
    }

    /// <summary>The callback hears once how the attempt ended; one that comes during an attempt waits for the same end.</summary>
    public void Connect(Action<GameSocketConnectResult>? callback = null)
    {
        if (curStatus == GameSocketConnectResult.connecting)
        {
            if (callback != null)
                _waitingForConnect.Add(callback);
            return;
        }
        if (ReConnectCount >= MostAttempts)
        {
            callback?.Invoke(GameSocketConnectResult.fail);
            OnLogoutHandle();
            return;
        }
        Debug.Log(LogTag, "connect", Session?.GatewayAddr, "attempt", ReConnectCount);
        if (!Uri.TryCreate(Session?.GatewayAddr, UriKind.Absolute, out var address) || address.Scheme is not ("ws" or "wss"))
        {
            callback?.Invoke(GameSocketConnectResult.fail);
            return;
        }
        Disconnect();
        if (callback != null)
            _waitingForConnect.Add(callback);
        curStatus = GameSocketConnectResult.connecting;
        ReConnectCount++;
        _nextAttempt = GameTime.Now + time_heart - GameTime.FrameSeconds;
        connectionID++;
        Stat.SetDestination(connectionID, address.Host, address.Port);
        Stat.OnStartConnect(connectionID);
        OpenLink(address);
        _testSocket?.Connect();
    }

    public override void Disconnect()
    {
        CloseLink();
        EndConnect(GameSocketConnectResult.fail);
        _testSocket?.Disconnect();
    }

    /// <summary>The session is over: nobody's reply is waited for any more, and no heartbeat or request opens a connection for it.</summary>
    public void EndSession()
    {
        GameManager.Instance?.accPreLogin = null;
        Disconnect();
        ForgetHandlers();
        (LoseHeartCount, ReConnectCount) = (0, 0);
    }

    private void EndConnect(GameSocketConnectResult result)
    {
        curStatus = GameSocketConnectResult.init;
        var waiting = _waitingForConnect.ToArray();
        _waitingForConnect.Clear();
        foreach (var callback in waiting)
            Log.Guard(() => callback(result), LogTag);
    }

    public override void OnOpen()
    {
        Debug.Log(LogTag, "open", Session?.GatewayAddr);
        base.OnOpen();
        EndConnect(GameSocketConnectResult.success);
        GameManager.Instance.ToggleLoading(false);
        (LoseHeartCount, ReConnectCount) = (0, 0);
        SendHeart();
        Stat.OnConnected(connectionID);
    }

    public override void OnError(string reason)
    {
        Debug.LogError(LogTag, Session?.GatewayAddr, reason);
        base.OnError(reason);
        EndConnect(GameSocketConnectResult.fail);
        Stat.OnConnectError(connectionID);
    }

    public override void OnClosed(string message)
    {
        Debug.Log(LogTag, "closed", Session?.GatewayAddr, message);
        base.OnClosed(message);
        EndConnect(GameSocketConnectResult.fail);
        Stat.OnDisconnected(connectionID);
    }

    /// <summary>Gives the session up.</summary>
    private void OnLogoutHandle()
    {
        (LoseHeartCount, ReConnectCount) = (0, 0);
        PushEventMgr.EndSession(Language.GetText("Common.BadNetwork", true));
    }

    /// <summary>Waits behind the loading overlay. The end of the session ends the wait too.</summary>
    protected override IEnumerator Reconnect()
    {
        if (Session == null)
            yield break;
        GameManager.Instance.ToggleLoading(true);
        while (!IsReady() && Session != null)
        {
            TryAgain();
            yield return null;
        }
    }

    /// <summary>However many ask for it: attempts keep their distance.</summary>
    private void TryAgain()
    {
        if (GameTime.Now >= _nextAttempt)
            Connect();
    }

    protected override void OnSessionReply(byte answer)
    {
        Debug.Log(LogTag, " 首帧回复", answer);
        if (answer == 0)
        {
            _refusals = 0;
            return;
        }
        Disconnect();
        // A server that refuses everybody must not be asked without pause.
        float pause = Math.Min(30, (1 << Math.Min(_refusals, 5)) - 1);
        _refusals++;
        Utils.DelayCall(static () => LoginMgr.Instance.ReLogin(), pause);
    }
}
