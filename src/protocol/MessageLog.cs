using System.Text.RegularExpressions;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Protocol;

/// <summary>How messages appear in log lines, which players send to us: without keys, tokens and what tells who they are.</summary>
public static partial class MessageLog
{
    private static readonly string[] HiddenEndings = ["token", "key", "secret", "sessionid", "deviceid", "openuuid", "mac", "bytes", "callbackurl"];

    /// <summary>Whoever knows it can pay or cancel the order.</summary>
    private const string PayingNumber = "txnid";

    private static readonly MessageParser[] HiddenMessages = [GameCheckIDCardAuthReq.Parser, CreateTokenRsp.Parser];

    /// <summary>The message's name and content; only name and size until the descriptors are loaded.</summary>
    public static string Describe(IMessage message)
    {
        string name = message.GetType().Name;
        if (!ProtocolWarmUp.IsDone || HiddenMessages.Contains(message.Descriptor.Parser))
            return $"{name} ({message.CalculateSize()} bytes)";

        var hidden = message.Descriptor.Fields.InDeclarationOrder().Where(IsHidden).ToList();
        return $"{name} {WithoutNames((hidden.Count == 0 ? message : Without(hidden, message)).ToString()!)}";
    }

    /// <summary>Logs leave the computer: what players call themselves and their clans does not.</summary>
    public static string WithoutNames(string json) => Names().Replace(json, "$1\"\"");

    [GeneratedRegex("""("(?:nick|name|nickname|[ft]name|srcname|username|familyname|patriarchname|firstname|attackname|\w*params)"\s?:\s?)(?:"(?:[^"\\]|\\.)*"|\[[^\[\]]*\])""", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Names();

    private static bool IsHidden(FieldDescriptor field) => field.Name.Equals(PayingNumber, StringComparison.OrdinalIgnoreCase)
        || field.FieldType is FieldType.String or FieldType.Bytes && HiddenEndings.Any(ending => field.Name.EndsWith(ending, StringComparison.OrdinalIgnoreCase));

    private static IMessage Without(List<FieldDescriptor> hidden, IMessage message)
    {
        var copy = message.Descriptor.Parser.ParseFrom(message.ToByteString());
        foreach (var field in hidden)
            field.Accessor.Clear(copy);
        return copy;
    }
}
