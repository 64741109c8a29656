using System.Collections;
using Google.Protobuf;

namespace Snoutkin.Client;

// Requests and the replies that belong to them.
public abstract partial class PacketSocket
{
    protected const float time_out = 10;
    private const int FirstPacketSeq = 9, LastPacketSeq = 90_000_000;

    /// <summary>The tunnel wraps other requests, which log themselves.</summary>
    private const int TunnelCommand = (int)CMD.GameModActReq;

    /// <summary>Waits for the packet with one sequence number.</summary>
    private sealed class PBHandler(int req, float time, Action<Packet?> handler)
    {
        public readonly int req = req;
        public readonly Action<Packet?> handler = handler;
        public float time = time;
    }

    private sealed class Exchange
    {
        public readonly double Start = GameTime.Now;
        public readonly bool IsRepeated = OwnQuestions.AreAsked;
        public bool IsSettled;
        public PacketHead? Head;
        public IMessage? Result;
    }

    private const float BetweenTexts = 2;
    private double _toldAt = double.MinValue;

    private readonly Queue<Packet> sEvents = new();
    private readonly Dictionary<int, PBHandler> _handlerDic = [];
    private int packetSeq = FirstPacketSeq;

    /// <summary>Requests whose reply has not come.</summary>
    internal int Waiting => _handlerDic.Count;

    /// <summary>Their replies' sequence numbers.</summary>
    internal IEnumerable<int> Awaited => _handlerDic.Keys;

    /// <summary>Brings the connection back for a request; ends without one when there is none to be had.</summary>
    protected abstract IEnumerator Reconnect();

    /// <summary>Sends a request and hands its reply over, or nothing and nothing.</summary>
    protected IEnumerator Request(int cmd, IMessage msg, Action<PacketHead?, IMessage?>? callback)
    {
        if (cmd != TunnelCommand && Debug.enabled)
            Debug.Log($"{LogTag} SendProto: [{(CMD)cmd}] {MessageLog.Describe(msg)}");
        if (!IsReady())
            yield return Reconnect();
        var exchange = new Exchange();
        if (IsReady())
        {
            var packet = AllocPacket(cmd, 0, msg);
            AddHandler(packet.Head.Seq + 1, time_out, reply => Settle(exchange, cmd, reply));
            exchange.IsSettled = !SendPacket(packet);
            yield return Wait.Until(() => exchange.IsSettled);
        }
        if (exchange.Result == null)
            Debug.Log(LogTag, "超时处理", cmd + 1);
        callback?.Invoke(exchange.Head, exchange.Result);
    }

    /// <summary>A reply that cannot be read counts as none, so that nobody waits for it for ever.</summary>
    private void Settle(Exchange exchange, int cmd, Packet? reply)
    {
        exchange.IsSettled = true;
        if (reply == null || Parse(reply) is not { } message)
        {
            // Many requests end with one connection.
            if (GameTime.Now - _toldAt > BetweenTexts)
                NetworkUtils.Tell($"{Language.GetText("Common.BadNetwork", true)} {cmd}");
            _toldAt = GameTime.Now;
            if (!exchange.IsRepeated)
                Recount.AfterLostAnswer();
            return;
        }
        (exchange.Head, exchange.Result) = (reply.Head, message);
        Recount.AfterAnswer(GameTime.Now - exchange.Start);
        if (cmd != TunnelCommand && Debug.enabled)
            Debug.Log($"{LogTag} 解析[{(CMD)reply.Head.Cmd}] {reply.Head.UID} {reply.Head.Seq} {reply.Body.Length} {MessageLog.Describe(message)}");
    }

    internal static IMessage? Parse(Packet packet)
    {
        try
        {
            return ProtocolModeDefine.Instance.GetServerProtoType(packet.Head.Cmd)?.Read(packet.Body.Span);
        }
        catch (InvalidDataException e)
        {
            Debug.LogError(e.Message);
            return null;
        }
    }

    protected void AddHandler(int req, float time, Action<Packet?> handler) => _handlerDic.TryAdd(req, new PBHandler(req, time, handler));

    /// <summary>A logout asks nobody any more: whoever waited has ended with the session.</summary>
    protected void ForgetHandlers()
    {
        _handlerDic.Clear();
        sEvents.Clear();
    }

    protected Packet AllocPacket(int cmd, int seq, IMessage body) => new() { Head = AllocHead(cmd, seq), Body = body.ToByteString() };

    /// <param name="seq">0 takes the next number for requests.</param>
    private PacketHead AllocHead(int cmd, int seq)
    {
        if (seq == 0)
        {
            seq = packetSeq;
            packetSeq = packetSeq + 2 > LastPacketSeq ? FirstPacketSeq : packetSeq + 2;
        }
        return new PacketHead
        {
            Cmd = cmd,
            Seq = seq,
            Time = Utils.getTime(true),
            ClientVer = GameConfig.Version,
            UID = Session?.UID ?? "",
            ClientRevision = GameConfig.Reversion,
        };
    }

    /// <summary>Hands out what has come, then ages the waiting ones; at most one gives up in a frame.</summary>
    protected void Pump()
    {
        while (sEvents.Count > 0)
            Dispatch(sEvents.Dequeue());
        foreach (var waiting in _handlerDic.Values)
        {
            waiting.time -= GameTime.Delta;
            if (waiting.time > 0)
                continue;
            _handlerDic.Remove(waiting.req);
            Tell(waiting, null);
            return;
        }
    }

    private void Dispatch(Packet packet)
    {
        if (packet.Head.Seq == 0)
            Log.Guard(() => EventCenter.Invoke(EventNames.OnServerPushPB, packet), LogTag);
        else if (_handlerDic.Remove(packet.Head.Seq, out var waiting))
            Tell(waiting, packet);
    }

    private void Tell(PBHandler waiting, Packet? reply) => Log.Guard(() => waiting.handler(reply), LogTag);
}
