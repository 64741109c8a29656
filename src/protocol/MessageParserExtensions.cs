using Google.Protobuf;

namespace Snoutkin.Protocol;

public static class MessageParserExtensions
{
    /// <summary>Reads a message that came from outside.</summary>
    /// <exception cref="InvalidDataException">The bytes are not a message of this type.</exception>
    public static T Read<T>(this MessageParser<T> parser, ReadOnlySpan<byte> bytes) where T : IMessage<T> =>
        (T)Read((MessageParser)parser, bytes);

    /// <inheritdoc cref="Read{T}"/>
    public static IMessage Read(this MessageParser parser, ReadOnlySpan<byte> bytes)
    {
        try
        {
            return parser.ParseFrom(bytes);
        }
        catch (InvalidProtocolBufferException e)
        {
            string name = parser.GetType().GenericTypeArguments[0].Name;
            throw new InvalidDataException($"{bytes.Length} bytes are no {name}: {e.Message}", e);
        }
    }
}
