using Google.Protobuf;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Protocol;

/// <summary>Messages known by an id of their own rather than by a command: so far only the packet itself.</summary>
public static class ProtoDict
{
    private static readonly (int Id, Type Type, MessageParser Parser)[] s_messages = [(0, typeof(Packet), Packet.Parser)];

    public static bool ContainProtoId(int id) => s_messages.Any(m => m.Id == id);

    public static bool ContainProtoType(Type type) => s_messages.Any(m => m.Type == type);

    /// <summary>Only for a known id.</summary>
    public static Type GetProtoTypeByProtoId(int id) => s_messages.First(m => m.Id == id).Type;

    /// <summary>Only for a known type.</summary>
    public static int GetProtoIdByProtoType(Type type) => s_messages.First(m => m.Type == type).Id;

    public static MessageParser? GetMessageParser(Type type) => s_messages.FirstOrDefault(m => m.Type == type).Parser;
}
