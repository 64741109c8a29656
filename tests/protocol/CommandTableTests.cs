/*
 * Checks the tables that lead from command numbers to message types, for both the newer CMD and
 * the older Pb.CMD. The first two tests walk through the whole enums and rely on a reply having
 * the number after its request; the others pin single numbers and the errors logged for unknown
 * ones. The table and the error queue are shared by all the tests.
 */
using System.Collections.Concurrent;
using Google.Protobuf;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Protocol.Tests;

public class CommandTableTests
{
    /// <summary>
    /// Other lookups may log here as well, so the tests look for a message among the rest and do
    /// not count them.
    /// </summary>
    private static readonly ConcurrentQueue<string> Errors = new();
    private static readonly ProtocolModeDefine Tables = ProtocolModeDefine.Instance;

    static CommandTableTests() => ProtocolLog.Error = Errors.Enqueue;

    /// <summary>
    /// Swaps the last three letters: GameLoginReq becomes GameLoginRsp.
    /// </summary>
    private static string Reply(string request) => request[..^3] + "Rsp";

    /// <summary>
    /// Parsing no bytes gives an empty message, enough to learn its type from the descriptor; a
    /// number without a reader gives null.
    /// </summary>
    private static string? Read(int cmd) => Tables.GetServerProtoType(cmd)?.ParseFrom(ByteString.Empty).Descriptor.Name;

    [Fact]
    public void EveryRequestHasAReaderForItsReply()
    {
        var requests = Enum.GetValues<CMD>().Select(c => (Cmd: (int)c, Type: Tables.GetGameProtoType((int)c))).Where(r => r.Type != null).ToList();
        Assert.NotEmpty(requests);
        // 18000 is a notification with a reader under its own number, so it has no reply at 18001.
        Assert.All(requests.Where(r => r.Cmd != 18000), r => Assert.Equal(Reply(r.Type!.Name), Read(r.Cmd + 1)));
    }

    [Fact]
    public void EveryOlderRequestHasAContractForItsReply()
    {
        var types = Enum.GetValues<Pb.CMD>().Select(c => (Cmd: c, Type: Tables.GetResultMessageType(c))).Where(r => r.Type != null).ToList();
        Assert.NotEmpty(types);
        // Even numbers are requests here and odd ones replies, as 10019 is for TribeListRsp.
        Assert.All(types.Where(r => (int)r.Cmd % 2 == 0), r =>
        {
            var reply = Tables.GetResultMessageType(r.Cmd + 1)!;
            Assert.Equal(Reply(r.Type!.Name), reply.Name);
            Assert.Equal(typeof(Pb.RpcRspHead), reply.GetProperty("Head")!.PropertyType);
            Assert.Null(r.Type.GetProperty("Head"));
        });
    }

    [Fact]
    public void NumbersAndMessagesBelongTogether()
    {
        Assert.Equal(typeof(GameLoginReq), Tables.GetGameProtoType(10001));
        Assert.Equal(typeof(GameTaskTriggerReq), Tables.GetGameProtoType(10245));
        Assert.Equal(typeof(ShopReq), Tables.GetGameProtoType(100155));
        Assert.Equal(typeof(GameUpdateWhiteListNotify), Tables.GetGameProtoType(18000));
        Assert.Equal("GameUpdateWhiteListNotify", Read(18000));
        Assert.Equal(typeof(Pb.TribeListRsp), Tables.GetResultMessageType((Pb.CMD)10019));
        Assert.Equal(typeof(Pb.CreateTokenRsp), Tables.GetResultMessageType((Pb.CMD)307001));
    }

    [Fact]
    public void AnUnknownNumberIsLogged()
    {
        Assert.Null(Tables.GetGameProtoType(17105));
        Assert.Null(Tables.GetServerProtoType(10018));
        // This number has a name in the enum but no type, and the log shows the name instead of
        // the number.
        Assert.Null(Tables.GetResultMessageType((Pb.CMD)10060));
        Assert.Null(Tables.GetTestGameProtoType(10001));
        Assert.Contains("Can't find s_newCmdToProtoTypeMap:17105 define. Please check ProtocolModeDefine", Errors);
        Assert.Contains("Can't find s_cmdToProtoParseMap:10018 define. Please check ProtocolModeDefine", Errors);
        Assert.Contains("Can't find cmd:CMD_RECHARGE_DETAIL_REQ define. Please check ProtocolModeDefine", Errors);
    }
}
