/*
 * Unpacks a request that came through the game socket, hands it to LegacyRpc or the dispatcher,
 * and wraps the answer's bytes in a ModActRsp. The task returned beside it is passed on unawaited;
 * GameGateway waits for it before sending.
 */
using System.Text;
using Google.Protobuf;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>Web forms and older-style commands that a client sends through the game socket instead.</summary>
internal sealed class Tunnel(Dispatcher dispatcher, LegacyRpc legacy)
{
    public (IMessage Reply, Task Leaves) Run(Session session, ByteString body)
    {
        ModActReq request;
        try
        {
            request = ModActReq.Parser.ParseFrom(body);
        }
        catch (InvalidProtocolBufferException)
        {
            return (new ModActRsp { Head = new RspHead { Code = (int)BASE_ERROR_CODE.ErrCodeServerDecode } }, Task.CompletedTask);
        }
        var reply = new ModActRsp { Head = new RspHead(), ModAct = request.ModAct, RPCCMD = request.RPCCMD };
        // An empty ModAct means an older-style command, named by RPCCMD. No stamp is passed, so
        // repeated copies cannot be told apart.
        if (request.ModAct == "")
        {
            (byte[] answer, Task leaves) = legacy.Run(session, request.RPCCMD, request.ReqBytes.ToByteArray());
            reply.RspBytes = ByteString.CopyFrom(answer);
            return (reply, leaves);
        }
        else
        {
            (JObject answer, Task leaves) = dispatcher.RunTunnelled(session, request.ModAct.Trim('/'), Form.Parse(request.ReqBytes.Span));
            // ReqBytes was read as a form body, and slashes around the path were trimmed: "/a/b/"
            // is looked up as "a/b".
            reply.RspBytes = ByteString.CopyFrom(answer.ToString(Formatting.None), Encoding.UTF8);
            return (reply, leaves);
        }
    }
}
