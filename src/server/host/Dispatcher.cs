/*
 * Turns requests into answers on four routes: protobuf commands, posted forms, older contracts,
 * and forms tunnelled through the game socket. A handler from the registry runs inside
 * world.Change, and the answer comes back with a task that completes when it may be sent.
 * Exceptions become answers with a code from CodeOf, so handlers refuse by throwing. Posted forms
 * and older contracts pass through Once, which replays the kept answer for a known stamp. On
 * success the place in the session's answer line is taken inside the change, together with the
 * totals the answer carries.
 */
using System.Text;
using Google.Protobuf;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Finds the handler of a request, runs it as one change and says when the answer may leave.</summary>
internal sealed class Dispatcher(World world, Registry registry, Faults faults, ServerOptions options)
{
    /// <summary>Whether clients can send this command at all.</summary>
    public bool Knows(int command) => ProtocolModeDefine.Instance.GetServerProtoType(command + 1) != null;

    public (IMessage Reply, Task Leaves) Run(Session session, int command, ByteString body)
    {
        Registry.CommandHandler? handler = registry.Commands.GetValueOrDefault(command);
        // A command without a handler gets the usual delay and, below, an empty reply with code 0.
        TimeSpan delay = handler?.AtOnce == true ? TimeSpan.Zero : Delay();
        try
        {
            return world.Change(() =>
            {
                IMessage reply = handler == null ? EmptyReply(command) : handler.Handle(world.Player(session.Uid), handler.Parser.ParseFrom(body));
                SetHead(reply, 0);
                // Test changes come after the head is filled, so they have the last word on the
                // reply.
                faults.Apply(reply.Descriptor.Name, reply);
                return (reply, session.Answers.Next(delay));
            });
        }
        catch (Exception e)
        {
            // A failed request takes a place in the line too, so its code does not overtake
            // earlier answers.
            return (Refuse(command, CodeOf(e, Faults.Name(command), session)), session.Answers.Next(delay));
        }
    }

    /// <summary>The reply of a command that carries nothing but a code.</summary>
    public static IMessage Refuse(int command, int code)
    {
        IMessage reply = EmptyReply(command);
        SetHead(reply, code);
        return reply;
    }

    /// <summary>The whole answer to a posted form.</summary>
    public (byte[] Answer, Task Leaves) Run(Session session, string path, Form form)
    {
        TimeSpan delay = DelayOf(path);
        try
        {
            string stamp = form.Stamp;
            // Without a stamp a copy cannot be told from a new request. Answers of forms marked
            // HoldsKeys are not stored, so a repeat runs the handler again.
            bool isKept = stamp != "" && registry.Forms.GetValueOrDefault(path)?.HoldsKeys != true;
            // The path is part of the key, so one stamp on two paths means two requests. The
            // envelope is made inside the work, so a copy gets the same bytes, time included.
            return Once(session, $"{path} {stamp}", isKept, delay, () => Envelope(Answer(session, path, form)));
        }
        catch (Exception e)
        {
            return (Envelope(Refuse(CodeOf(e, path, session))), session.Answers.Next(delay));
        }
    }

    /// <summary>The answer to an older-style contract, which <paramref name="seal"/> turns into bytes.</summary>
    public (byte[] Answer, Task Leaves) RunLegacy(Session session, int command, byte[] body, string stamp, Func<object, byte[]> seal)
    {
        TimeSpan delay = Delay();
        Type? replyType = ProtocolModeDefine.Instance.GetResultMessageType((Pb.CMD)(command + 1));
        // Without a reply type not even an error can be built, so the answer is no bytes at all.
        if (replyType == null)
            return ([], session.Answers.Next(delay));
        try
        {
            return Once(session, $"{command} {stamp}", stamp != "", delay, () =>
                seal(registry.LegacyCommands.TryGetValue(command, out Func<Player, byte[], object>? handle)
                    ? handle(world.Player(session.Uid), body)
                    : LegacyReply(replyType, 0)));
        }
        catch (Exception e)
        {
            return (seal(LegacyReply(replyType, CodeOf(e, $"older command {command}", session))), session.Answers.Next(delay));
        }
    }

    /// <summary>
    /// A form is posted a second time when its answer was lost. Its stamp tells that copy from a new request:
    /// it gets the first answer and changes nothing.
    /// </summary>
    private (byte[] Answer, Task Leaves) Once(Session session, string request, bool stamped, TimeSpan delay, Func<byte[]> work) =>
        world.Change(() =>
        {
            byte[]? answer = stamped ? world.Database.FindAnswer(session.Uid, request) : null;
            if (answer == null)
            {
                // If the work throws, KeepAnswer is not reached, and the same stamp runs the
                // handler again next time.
                answer = work();
                if (stamped)
                    world.Database.KeepAnswer(session.Uid, request, answer);
            }
            return (answer, session.Answers.Next(delay));
        });

    private static object LegacyReply(Type type, int code)
    {
        // The reply type is known only at run time, hence the reflection; a type without a Head
        // goes out without a code.
        object reply = Activator.CreateInstance(type)!;
        type.GetProperty("Head")?.SetValue(reply, new Pb.RpcRspHead { Code = code });
        return reply;
    }

    /// <summary>The bare answer to a form that came through the game socket, without envelope and stamp.</summary>
    public (JObject Answer, Task Leaves) RunTunnelled(Session session, string path, Form form)
    {
        // Once is not used here, so a repeated form runs its handler again.
        TimeSpan delay = DelayOf(path);
        try
        {
            return world.Change(() => (Answer(session, path, form), session.Answers.Next(delay)));
        }
        catch (Exception e)
        {
            return (Refuse(CodeOf(e, path, session)), session.Answers.Next(delay));
        }
    }

    public static JObject Refuse(int code) => new() { ["ret"] = code };

    private JObject Answer(Session session, string path, Form form)
    {
        // Pages in the browser speak the language of the game.
        if (form.Text("_lan") is { Length: > 0 and < 20 } language)
            world.Player(session.Uid).Record<AccountRecord>().Language = language;
        // A path without a handler counts as a success with empty data.
        JObject answer = registry.Forms.TryGetValue(path, out Registry.FormHandler? handler)
            ? handler.Handle(world.Player(session.Uid), form)
            : new JObject { ["data"] = new JObject() };
        // TryAdd keeps a "ret" that the handler has set itself.
        answer.TryAdd("ret", 0);
        faults.Apply(path, answer);
        return answer;
    }

    private TimeSpan DelayOf(string path) =>
        registry.Forms.TryGetValue(path, out Registry.FormHandler? handler) && handler.AtOnce ? TimeSpan.Zero : Delay();

    /// <summary>
    /// "_t" is in seconds with a fraction: 1500 ms becomes 1.5.
    /// </summary>
    public byte[] Envelope(JObject answer) =>
        Encoding.UTF8.GetBytes(new JObject { ["_t"] = world.NowMs / 1000.0, ["_s"] = new JArray(), ["_d"] = answer }.ToString(Formatting.None));

    /// <summary>
    /// The upper bound is excluded, so the delay is 300 to 599 ms.
    /// </summary>
    private TimeSpan Delay() => options.Delay ? TimeSpan.FromMilliseconds(Random.Shared.Next(300, 600)) : TimeSpan.Zero;

    private int CodeOf(Exception e, string request, Session session)
    {
        // A Refusal is an expected answer and is not logged. Other exceptions are logged in full,
        // while the client only learns whether decoding or something else failed.
        if (e is Refusal refusal)
            return refusal.Code;
        options.Log($"[Server] {request} of player {session.Uid} failed: {e}");
        return (int)(e is InvalidProtocolBufferException ? BASE_ERROR_CODE.ErrCodeServerDecode : BASE_ERROR_CODE.ErrCodeServerInternalUnknown);
    }

    /// <summary>
    /// A reply's number is one above its request's: 10007 is answered by 10008. This throws when no
    /// such type exists, so a command must pass Knows first.
    /// </summary>
    private static IMessage EmptyReply(int command) =>
        ProtocolModeDefine.Instance.GetServerProtoType(command + 1)!.ParseFrom(ByteString.Empty);

    private static void SetHead(IMessage reply, int code)
    {
        var head = reply.Descriptor.FindFieldByName("Head")?.Accessor;
        // Only an empty head is filled, so a code that a handler has set stays.
        if (head != null && head.GetValue(reply) == null)
            head.SetValue(reply, new RspHead { Code = code });
    }
}
