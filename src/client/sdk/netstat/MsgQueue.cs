using Google.Protobuf;

namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>Records on their way to the log server. Nothing comes in while the server wants no statistics.</summary>
public sealed class MsgQueue
{
    /// <summary>More than anybody waits for: what is older makes room.</summary>
    private const int MostRecords = 5000;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<MsgQueue>();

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
        Add(new MsgToWrite(RecordType.NetworkStat, stat), stat);
    }

    public void AddNetworkEvent(NetworkEvent evt, Task<ServerAddress>? address = null)
    {
        evt.TimeStamp = TKTimeUtils.GetUptime();
        Add(new MsgToWrite(RecordType.NetworkEvent, evt, address), evt);
    }

    public void AddAppEvent(AppEvent evt)
    {
        evt.TimeStamp = TKTimeUtils.GetUptime();
        Add(MsgToWrite.From(evt), evt);
    }

    public void AddRuntimeInfo(RuntimeInfo info) => Add(MsgToWrite.From(info), info);

    /// <summary>Says who goes on with a file of an earlier run. It stands behind what already waits, whatever it is called.</summary>
    public void UnshiftRuntimeInfo(RuntimeInfo info) => AddRuntimeInfo(info);

    private void Add(MsgToWrite record, IMessage message)
    {
        if (!NetStatConfig.IsStatEnabled)
            return;
        s_logger.Debug(() => "Queue -> " + MessageLog.Describe(message));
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
