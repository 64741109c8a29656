using System.Buffers.Binary;
using Google.Protobuf;

namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>One record of the statistics.</summary>
/// <param name="address">Completes a record of a connection.</param>
public sealed class MsgToWrite(RecordType recordType, IMessage message, Task<ServerAddress>? address = null)
{
    private const int HeadSize = 16;
    private static readonly TimeSpan LongestLookUp = TimeSpan.FromSeconds(5);

    private byte[]? _bytes;

    public static MsgToWrite From(DeviceInfo info) => new(RecordType.DeviceInfo, info);
    public static MsgToWrite From(AppInfo info) => new(RecordType.AppInfo, info);
    public static MsgToWrite From(RuntimeInfo info) => new(RecordType.RuntimeInfo, info);

    /// <summary>Four numbers of four bytes, the lowest byte first, then the message.</summary>
    public async Task<byte[]> ToBytes(CancellationToken token)
    {
        if (_bytes != null)
            return _bytes;
        if (address != null)
            await Task.WhenAny(address, Task.Delay(LongestLookUp, token));
        Complete();
        _bytes = new byte[HeadSize + message.CalculateSize()];
        foreach (var (place, value) in (ReadOnlySpan<(int, int)>)[(0, NetStatPlugin.VERSION_CODE), (4, _bytes.Length - HeadSize), (8, (int)recordType), (12, 0)])
            BinaryPrimitives.WriteInt32LittleEndian(_bytes.AsSpan(place), value);
        message.WriteTo(_bytes.AsSpan(HeadSize));
        return _bytes;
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
}

/// <summary>Records on their way to the log server. Nothing comes in while the server wants no statistics.</summary>
public sealed class MsgQueue
{
    /// <summary>More than anybody waits for: what is older makes room.</summary>
    private const int MostRecords = 5000;

    private readonly Queue<MsgToWrite> DataToWrite = new();

    public static MsgQueue Instance => TKSingleton.GetInstance<MsgQueue>();

    public int count
    {
        get
        {
            lock (DataToWrite)
                return DataToWrite.Count;
        }
    }

    public void AddNetworkStat(NetworkStat stat)
    {
        stat.TimeStamp = TKTimeUtils.GetUptime();
        Add(new MsgToWrite(RecordType.NetworkStat, stat));
    }

    public void AddNetworkEvent(NetworkEvent evt, Task<ServerAddress>? address = null)
    {
        evt.TimeStamp = TKTimeUtils.GetUptime();
        Add(new MsgToWrite(RecordType.NetworkEvent, evt, address));
    }

    public void AddAppEvent(AppEvent evt)
    {
        evt.TimeStamp = TKTimeUtils.GetUptime();
        Add(new MsgToWrite(RecordType.AppEvent, evt));
    }

    public void AddRuntimeInfo(RuntimeInfo info) => Add(MsgToWrite.From(info));

    private void Add(MsgToWrite record)
    {
        if (!NetStatConfig.IsStatEnabled)
            return;
        lock (DataToWrite)
        {
            if (DataToWrite.Count == MostRecords)
                DataToWrite.Dequeue();
            DataToWrite.Enqueue(record);
        }
    }

    /// <summary>The oldest record, or none.</summary>
    public MsgToWrite? Shift()
    {
        lock (DataToWrite)
            return DataToWrite.TryDequeue(out var record) ? record : null;
    }

    /// <summary>What every file and every report begins with: who is speaking.</summary>
    public static MsgToWrite[] Headers() =>
        [MsgToWrite.From(TKDeviceInfo.GetDeviceInfo()), MsgToWrite.From(TKDeviceInfo.GetAppInfo()), MsgToWrite.From(DeviceInfoCollector.GetRuntimeInfo())];
}
