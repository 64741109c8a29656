using Google.Protobuf;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Protocol;

public sealed partial class ProtocolModeDefine
{
    private static readonly Dictionary<Pb.CMD, Type> s_cmdToProtoTypeMap = [];
    private static readonly Dictionary<int, Type> s_newCmdToProtoTypeMap = [];
    private static readonly Dictionary<int, MessageParser> s_cmdToProtoParseMap = [];
    private static readonly Dictionary<int, Type> s_testNewCmdToProtoTypeMap = [];

    static ProtocolModeDefine()
    {
        foreach (var (cmd, request, reply) in LegacyExchanges)
        {
            s_cmdToProtoTypeMap.Add(cmd, request);
            s_cmdToProtoTypeMap.Add(cmd + 1, reply);
        }
        foreach (var (cmd, request, reply) in Exchanges)
        {
            s_newCmdToProtoTypeMap.Add((int)cmd, request);
            s_cmdToProtoParseMap.Add((int)cmd + 1, reply);
        }
        // The one push: it comes under its own number.
        s_newCmdToProtoTypeMap.Add((int)CMD.GameUpdateWhiteListNotify, typeof(GameUpdateWhiteListNotify));
        s_cmdToProtoParseMap.Add((int)CMD.GameUpdateWhiteListNotify, GameUpdateWhiteListNotify.Parser);
        foreach (var cmd in TestCommands)
            s_testNewCmdToProtoTypeMap.Add((int)cmd, s_newCmdToProtoTypeMap[(int)cmd]);
    }

    private ProtocolModeDefine()
    {
    }

    public static ProtocolModeDefine Instance { get; } = new();

    /// <summary>The message of a request; none for a command that must not be sent.</summary>
    public Type? GetGameProtoType(int cmd) => Find(s_newCmdToProtoTypeMap, cmd, "s_newCmdToProtoTypeMap");

    /// <summary>What reads a reply or a push.</summary>
    public MessageParser? GetServerProtoType(int cmd) => Find(s_cmdToProtoParseMap, cmd, "s_cmdToProtoParseMap");

    /// <summary>The contract of an older-style request or reply.</summary>
    public Type? GetResultMessageType(Pb.CMD cmd) => Find(s_cmdToProtoTypeMap, cmd, "cmd");

    /// <summary>The message of a request that may go to the test socket.</summary>
    public Type? GetTestGameProtoType(int cmd) => s_testNewCmdToProtoTypeMap.GetValueOrDefault(cmd);

    private static T? Find<TKey, T>(Dictionary<TKey, T> map, TKey cmd, string name) where TKey : notnull where T : class
    {
        if (!map.TryGetValue(cmd, out var found))
            ProtocolLog.Error($"Can't find {name}:{cmd} define. Please check ProtocolModeDefine");
        return found;
    }
}
