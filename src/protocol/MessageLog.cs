using Google.Protobuf;
using Google.Protobuf.Reflection;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Protocol;

/// <summary>How messages appear in log lines, which players send to us: without keys, tokens and what tells who they are.</summary>
public static class MessageLog
{
    private static readonly string[] HiddenEndings = ["token", "key", "sessionid", "deviceid", "openuuid", "mac", "bytes"];
    private static readonly MessageParser[] HiddenMessages = [GameCheckIDCardAuthReq.Parser, CreateTokenRsp.Parser];

    /// <summary>The message's name and content; only name and size until the descriptors are loaded.</summary>
    public static string Describe(IMessage message)
    {
        string name = message.GetType().Name;
        if (!ProtocolWarmUp.IsDone || HiddenMessages.Contains(message.Descriptor.Parser))
            return $"{name} ({message.CalculateSize()} bytes)";

        var hidden = message.Descriptor.Fields.InDeclarationOrder().Where(IsHidden).ToList();
        return $"{name} {(hidden.Count == 0 ? message : Without(hidden, message))}";
    }

    private static bool IsHidden(FieldDescriptor field) =>
        field.FieldType is FieldType.String or FieldType.Bytes
        && HiddenEndings.Any(ending => field.Name.EndsWith(ending, StringComparison.OrdinalIgnoreCase));

    private static IMessage Without(List<FieldDescriptor> hidden, IMessage message)
    {
        var copy = message.Descriptor.Parser.ParseFrom(message.ToByteString());
        foreach (var field in hidden)
            field.Accessor.Clear(copy);
        return copy;
    }
}
