using System.Buffers.Binary;
using Google.Protobuf;

namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>One record of the statistics.</summary>
/// <param name="address">Completes a record of a connection.</param>
public sealed class MsgToWrite(RecordType recordType, IMessage message, Task<ServerAddress>? address = null)
{
    private const int HeadSize = 16, recordSubType = 0;
    private static readonly TimeSpan LongestLookUp = TimeSpan.FromSeconds(5);
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<MsgToWrite>();

    /// <summary>Made once: what is written again is the same.</summary>
    private byte[]? _bytes;

    public static MsgToWrite From(DeviceInfo info) => new(RecordType.DeviceInfo, info);
    public static MsgToWrite From(AppInfo info) => new(RecordType.AppInfo, info);
    public static MsgToWrite From(RuntimeInfo info) => new(RecordType.RuntimeInfo, info);
    public static MsgToWrite From(AppEvent evt) => new(RecordType.AppEvent, evt);

    public async Task WriteTo(Stream stream, CancellationToken token) => stream.Write(_bytes ??= await ToBytes(token));

    /// <summary>Four numbers of four bytes, the lowest byte first, then the message.</summary>
    private async Task<byte[]> ToBytes(CancellationToken token)
    {
        if (address is { IsCompleted: false })
        {
            s_logger.Debug("waiting for DNS Resolve ..");
            await Task.WhenAny(address, Task.Delay(LongestLookUp, token));
        }
        Complete();
        s_logger.Debug(() => $"Writing => {recordType}: {MessageLog.Describe(message)}");
        byte[] bytes = new byte[HeadSize + message.CalculateSize()];
        foreach (var (place, value) in (ReadOnlySpan<(int, int)>)[(0, NetStatPlugin.VERSION_CODE), (4, bytes.Length - HeadSize), (8, (int)recordType), (12, recordSubType)])
            BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(place), value);
        message.WriteTo(bytes.AsSpan(HeadSize));
        return bytes;
    }

    /// <summary>The server reads its own time, not how long this computer has been on.</summary>
    private void Complete()
    {
        switch (message)
        {
            case NetworkEvent evt:
                evt.TimeStamp = TKTimeUtils.UptimeToServerTime(evt.TimeStamp);
                if (address is { IsCompletedSuccessfully: true })
                    (evt.SrvIP, evt.DNSResolveTime) = address.GetAwaiter().GetResult();
                break;
            case NetworkStat stat:
                stat.TimeStamp = TKTimeUtils.UptimeToServerTime(stat.TimeStamp);
                break;
            case AppEvent evt:
                evt.TimeStamp = TKTimeUtils.UptimeToServerTime(evt.TimeStamp);
                break;
        }
    }

    /// <summary>How much of these bytes is whole records: a program that was killed can have left half a one.</summary>
    internal static int LengthOfWhole(ReadOnlySpan<byte> records)
    {
        int at = 0;
        while (records.Length - at >= HeadSize && BinaryPrimitives.ReadInt32LittleEndian(records[(at + 4)..]) is >= 0 and var length && length <= records.Length - at - HeadSize)
            at += HeadSize + length;
        return at;
    }
}
