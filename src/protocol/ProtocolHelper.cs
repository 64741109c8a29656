/*
 * Turns protobuf-net contracts into bytes and back, and into indented text. Serialize and
 * Deserialize pass null through, and Copy chains the two. GetRetCode finds a reply's head by
 * reflection. ToString clears the calling thread's buffer and hands it to PrintObject, which
 * passes contracts and lists to their own printers; these call it again for each nested value, one
 * level deeper.
 */
using System.Collections;
using System.Text;
using Pb;
using ProtoBuf;
using ProtoBuf.Meta;

namespace Snoutkin.Protocol;

/// <summary>Writes, reads, copies and prints the older-style contracts of <see cref="Pb"/>.</summary>
public static class ProtocolHelper
{
    /// <summary>What <see cref="GetRetCode"/> gives when there is no result code to be had.</summary>
    public const int NoRetCode = int.MinValue;

    /// <summary>
    /// It has no initializer, since that would run on one thread only; ToString creates the buffer
    /// at each thread's first use.
    /// </summary>
    [ThreadStatic] private static StringBuilder? s_buffer;

    // A player sends and gets few of these: code made for each kind would take longer than it saves, and hold up the game.
    static ProtocolHelper() => RuntimeTypeModel.Default.AutoCompile = false;

    public static byte[]? Serialize(object? message)
    {
        if (message == null)
            return null;
        using var stream = new MemoryStream();
        Serializer.NonGeneric.Serialize(stream, message);
        return stream.ToArray();
    }

    public static T? Deserialize<T>(byte[]? bytes) where T : class => (T?)Deserialize(typeof(T), bytes);

    /// <exception cref="InvalidDataException">The bytes are not a message of this type.</exception>
    public static object? Deserialize(Type type, byte[]? bytes)
    {
        if (bytes == null)
            return null;
        try
        {
            return Serializer.NonGeneric.Deserialize(type, new MemoryStream(bytes, writable: false));
        }
        catch (Exception e) when (e is ProtoException or IOException or OverflowException or ArgumentException or InvalidOperationException)
        {
            // The kinds of failure listed above come out as one exception, with the first kept
            // inside it; others pass through unchanged.
            throw new InvalidDataException($"{bytes.Length} bytes are no {type.Name}: {e.Message}", e);
        }
    }

    /// <summary>
    /// Going through bytes makes nested objects new too, but carries over only what the contract
    /// serializes.
    /// </summary>
    public static T? Copy<T>(T? source) where T : class => Deserialize<T>(Serialize(source));

    public static int GetRetCode(object? reply)
    {
        if (reply == null)
            return NoRetCode;
        var head = reply.GetType().GetProperty("Head");
        if (head == null)
            ProtocolLog.Error($"Protocol[{reply.GetType().Name}] dosn't has a 'ret(int32)' field!");
        // A head that is null or of another class gives NoRetCode without a log line; only a
        // missing property is logged.
        return head?.GetValue(reply) is RpcRspHead { Code: var code } ? code : NoRetCode;
    }

    public static string ToString(Type type, object? value, int rootIndentLevel = 0)
    {
        var buffer = s_buffer ??= new StringBuilder(4096);
        buffer.Clear();
        PrintIndent(buffer, rootIndentLevel);
        PrintObject(type, value, buffer, rootIndentLevel);
        return buffer.ToString();
    }

    private static void PrintIndent(StringBuilder buffer, int level) => buffer.Append(' ', 2 * level);

    private static void PrintObject(Type type, object? value, StringBuilder buffer, int level)
    {
        // A contract is tested for before a list. Null matches neither and adds only the line
        // break, while a byte array is an IList and prints one line per byte.
        switch (value)
        {
            case IExtensible:
                PrintContract(type, value, buffer, level);
                break;
            case IList list:
                PrintList(list, buffer, level);
                break;
            default:
                buffer.Append(value).Append('\n');
                break;
        }
    }

    private static void PrintContract(Type type, object contract, StringBuilder buffer, int level)
    {
        buffer.Append("{\n");
        // The properties come from the declared type, so those that only a subclass has are left
        // out.
        foreach (var property in type.GetProperties())
        {
            PrintIndent(buffer, level + 1);
            buffer.Append(property.Name).Append(':');
            PrintObject(property.PropertyType, property.GetValue(contract), buffer, level + 1);
        }
        PrintIndent(buffer, level);
        buffer.Append("}\n");
    }

    private static void PrintList(IList list, StringBuilder buffer, int level)
    {
        buffer.Append("[\n");
        for (int i = 0; i < list.Count; i++)
        {
            PrintIndent(buffer, level + 1);
            buffer.Append('[').Append(i).Append("]:");
            // An untyped list does not tell its element type, so each element's own class is used.
            PrintObject(list[i]?.GetType() ?? typeof(object), list[i], buffer, level + 1);
        }
        PrintIndent(buffer, level);
        buffer.Append("]\n");
    }
}
