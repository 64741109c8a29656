/*
 * Keeps a folder for each device under the root, with its description, its records and its logs.
 * The methods that write run within Try, which turns disk errors into false and a log line, so
 * that the caller can refuse the client or try again later. Whole files are written beside their
 * target and moved over it; appended text is cut off again on failure. Files that cannot be read
 * count as missing. There is no lock here: LogServer makes its calls while holding its own.
 */
using System.Buffers.Binary;
using System.Text;
using Google.Protobuf;

namespace Snoutkin.Server;

using Tarnwick.Hubline.Proto;

/// <summary>
/// The texts that the log server keeps of each device. Old ones make room once the new one is there: a full disk refuses what
/// comes, and keeps what it has.
/// </summary>
internal sealed class DeviceFolders(string root, Action<string> log)
{
    private const int MostLogs = 50, MostDevices = 200, HeadSize = 16;
    private const long LargestRecords = 1 << 20;

    /// <summary>
    /// A field that the message type does not know is skipped instead of making the whole file
    /// unreadable.
    /// </summary>
    private static readonly JsonParser s_reader = new(JsonParser.Settings.Default.WithIgnoreUnknownFields(true));
    private static readonly JsonFormatter s_writer = new(JsonFormatter.Settings.Default.WithIndentation());

    /// <summary>
    /// The name goes into the path as it is, so it has to be plain; LogServer checks that at login.
    /// </summary>
    private string FolderOf(string device) => Path.Combine(root, device);

    /// <summary>What the clients are told, read anew each time: an object "login" and one "pull", in the form of these replies.</summary>
    public (LogSrvLoginRsp? Login, LogSrvPullRsp? Pull) Orders
    {
        get
        {
            try
            {
                string file = Path.Combine(root, "orders.json");
                // No orders is not an error: both parts are null and nothing is logged.
                if (!File.Exists(file))
                    return default;
                var orders = Newtonsoft.Json.Linq.JObject.Parse(File.ReadAllText(file));
                // An absent part gives null, and LogServer then starts from an empty reply. Each
                // reading makes new objects, so the caller may change what it gets.
                return (Read(LogSrvLoginRsp.Parser, "login"), Read(LogSrvPullRsp.Parser, "pull"));

                T? Read<T>(MessageParser<T> parser, string part) where T : class, IMessage<T>, new() =>
                    orders[part] is { } text ? s_reader.Parse<T>(text.ToString()) : null;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or Newtonsoft.Json.JsonException or InvalidProtocolBufferException or InvalidJsonException)
            {
                log($"[LogServer] the orders cannot be read: {e.Message}");
                return default;
            }
        }
    }

    /// <summary>
    /// Null means either that there is no such file or that it could not be read; LogServer then
    /// starts a fresh description.
    /// </summary>
    public DBDeviceInfo? Load(string device)
    {
        string file = Path.Combine(FolderOf(device), "device.json");
        try
        {
            return File.Exists(file) ? s_reader.Parse<DBDeviceInfo>(File.ReadAllText(file)) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidProtocolBufferException or InvalidJsonException)
        {
            log($"[LogServer] {file} cannot be read: {e.Message}");
            return null;
        }
    }

    public bool Save(DBDeviceInfo device) => Try(() =>
    {
        // Has to be asked before the folder is created in the next step.
        bool isNew = !Directory.Exists(FolderOf(device.DeviceID));
        string folder = Directory.CreateDirectory(FolderOf(device.DeviceID)).FullName;
        Write(Path.Combine(folder, "device.json"), Encoding.UTF8.GetBytes(s_writer.Format(device)));
        // Only a new folder can raise the number of devices, so the others are spared the listing.
        if (!isNew)
            return;
        // Replacing a file in a folder renews the folder's time, so the one that goes is the one
        // left untouched longest.
        foreach (DirectoryInfo old in new DirectoryInfo(root).EnumerateDirectories().OrderByDescending(static f => f.LastWriteTimeUtc).Skip(MostDevices))
            old.Delete(recursive: true);
    });

    public bool KeepLog(string device, string name, byte[] text) => Try(() =>
    {
        string folder = Directory.CreateDirectory(Path.Combine(FolderOf(device), "logs")).FullName;
        // A log of the same name is replaced; a new name may push out the oldest file below.
        Write(Path.Combine(folder, name + ".txt"), text);
        foreach (FileInfo old in new DirectoryInfo(folder).EnumerateFiles().OrderByDescending(static f => f.LastWriteTimeUtc).Skip(MostLogs))
            old.Delete();
    });

    /// <summary>A line for each record. The file before is kept too.</summary>
    public bool KeepRecords(string device, byte[] records) => Try(() =>
    {
        string file = Path.Combine(Directory.CreateDirectory(FolderOf(device)).FullName, "records.txt");
        byte[] text = Encoding.UTF8.GetBytes(Describe(records));
        // True for a missing file and for one of up to 1 MiB. The size is taken before appending,
        // so a file can pass the limit by one batch before it is exchanged.
        if (new FileInfo(file) is not { Exists: true, Length: > LargestRecords })
        {
            Append(file, text);
            return;
        }
        string next = file + ".next";
        // The step that needs room comes first: if it fails, both older files still stand. After
        // it there are only moves.
        Write(next, text);
        File.Move(file, file + ".old", overwrite: true);
        File.Move(next, file, overwrite: true);
    });

    /// <summary>Whole or not at all: what stood there stays until then.</summary>
    private static void Write(string file, byte[] text)
    {
        string beside = file + ".tmp";
        try
        {
            File.WriteAllBytes(beside, text);
            File.Move(beside, file, overwrite: true);
        }
        catch
        {
            // Removes a half-written file; deleting one that is not there does no harm.
            File.Delete(beside);
            throw;
        }
    }

    /// <summary>The client brings the same records again, so half of them may not stay.</summary>
    private static void Append(string file, byte[] text)
    {
        // Without a buffer, a full disk shows at the write below, where it can be undone, and not
        // when the stream is closed.
        using var stream = new FileStream(file, FileMode.OpenOrCreate, FileAccess.Write, FileShare.Read, bufferSize: 0);
        long end = stream.Seek(0, SeekOrigin.End);
        try
        {
            stream.Write(text);
        }
        catch
        {
            // Back to the length before this batch, so a repeated one does not follow a torn line.
            stream.SetLength(end);
            throw;
        }
    }

    /// <summary>Each record has four numbers before it: version, length, kind, and one that says nothing.</summary>
    internal static string Describe(byte[] records)
    {
        var text = new StringBuilder();
        // A rest shorter than a head ends the loop.
        for (int at = 0; at + HeadSize <= records.Length;)
        {
            int length = BinaryPrimitives.ReadInt32LittleEndian(records.AsSpan(at + 4)), type = BinaryPrimitives.ReadInt32LittleEndian(records.AsSpan(at + 8));
            // Moved on before the length is tested, so that it is compared with what remains.
            // Subtracting cannot overflow, whereas adding a huge length to the position could.
            at += HeadSize;
            // A program that was killed may have left half a record.
            if (length < 0 || length > records.Length - at)
                break;
            // A kind without a parser still gets its line, with no text after it.
            text.Append((RecordType)type).Append(' ').Append(Describe((RecordType)type, records.AsSpan(at, length))).Append('\n');
            at += length;
        }
        return text.ToString();
    }

    private static string Describe(RecordType type, ReadOnlySpan<byte> record)
    {
        try
        {
            return ParserOf(type)?.ParseFrom(record).ToString() ?? "";
        }
        catch (InvalidProtocolBufferException)
        {
            // One unreadable record costs only its own text; the lines around it stay.
            return "cannot be read";
        }
    }

    private static MessageParser? ParserOf(RecordType type) => type switch
    {
        RecordType.AppInfo => AppInfo.Parser,
        RecordType.DeviceInfo => DeviceInfo.Parser,
        RecordType.RuntimeInfo => RuntimeInfo.Parser,
        RecordType.NetworkEvent => NetworkEvent.Parser,
        RecordType.NetworkStat => NetworkStat.Parser,
        RecordType.AppEvent => AppEvent.Parser,
        _ => null,
    };

    /// <summary>
    /// Only disk and permission errors become false; others go on to the caller.
    /// </summary>
    private bool Try(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            log($"[LogServer] the disk takes nothing: {e.Message}");
            return false;
        }
    }
}
