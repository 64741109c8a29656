using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>The older-style commands, which travel as an envelope in a form field or through the game socket.</summary>
internal sealed class LegacyRpc(Dispatcher dispatcher, World world, ServerOptions options)
{
    public const string Path = "gateway/rpc";

    /// <summary>The number of the command in a form; 0 when it cannot be read.</summary>
    public int CommandOf(Form form) => Open(form)?.Head?.Cmd ?? 0;

    /// <summary>Answers the envelope in the field "rpcData".</summary>
    public (byte[] Answer, Task Leaves) Run(Session session, Form form)
    {
        if (Open(form) is { Head: not null } request)
            return Run(session, request.Head.Cmd, request.Body, form.Stamp);
        options.Log($"[LegacyRpc] unreadable envelope from player {session.Uid}");
        return ([], Task.CompletedTask);
    }

    private static Pb.Rpc? Open(Form form)
    {
        try
        {
            return ProtocolHelper.Deserialize<Pb.Rpc>(Convert.FromBase64String(form.Text("rpcData")));
        }
        catch (Exception e) when (e is FormatException or InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>Answers one contract with a whole envelope.</summary>
    /// <param name="stamp">Tells the second copy of a request from a new one; empty when copies cannot be told.</param>
    public (byte[] Answer, Task Leaves) Run(Session session, int command, byte[]? body, string stamp = "") =>
        dispatcher.RunLegacy(session, command, body ?? [], stamp, reply => ProtocolHelper.Serialize(new Pb.Rpc
        {
            Head = new Pb.RpcHead { Cmd = command + 1, Time = world.NowMs, UID = session.Uid.ToString() },
            Body = ProtocolHelper.Serialize(reply),
        })!);
}
