/*
 * Answers the log calls of clients. Answer takes the lock, picks a handler by the name of the call
 * and parses the body for it. Login checks the secret and gives out a signed token, by which
 * DeviceOf finds the device in later calls. Descriptions are cached in memory, and changed ones
 * are written by a timer or by Dispose, while logs and records go to disk at once. The handlers
 * share the dictionaries and the files, so they have to run under the lock.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

using Tarnwick.Hubline.Proto;

/// <summary>
/// What support and operations see of running clients. Each device has a folder under "logsrv" with who it is, what it has counted
/// and which logs it has sent, all to be read as text. "orders.json" there says what the clients shall send and try out; it counts
/// from their next question on.
/// </summary>
public sealed class LogServer : IDisposable
{
    /// <summary>A client's file has a megabyte and what came with the last words.</summary>
    public const int LargestLog = 16 << 20;

    private const int TimeLength = 11, SignatureLength = 32, LongestDeviceId = 64, MostDevices = 200;

    /// <summary>A client may go on with its token as long as it runs, also when the servers were away.</summary>
    private static readonly TimeSpan LongestSession = TimeSpan.FromDays(30);

    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(3), s_afterFailure = TimeSpan.FromMinutes(1);

    private readonly byte[] _scrambleKey = Encoding.ASCII.GetBytes(DeploymentKeys.Current.LogScrambleKey);
    private readonly Lock _gate = new();
    private readonly Dictionary<string, DBDeviceInfo> _devices = [];
    private readonly ServerOptions _options;
    private readonly DeviceFolders _folders;
    /// <summary>
    /// What the disk does not have yet. An entry stays until its save has succeeded.
    /// </summary>
    private readonly Dictionary<string, DBDeviceInfo> _changed = [];
    private readonly ITimer _later;

    internal LogServer(ServerOptions options)
    {
        _options = options;
        _folders = new DeviceFolders(Path.Combine(options.DataFolder, "logsrv"), options.Log);
        // Starts idle and has no period: SaveSoon or a failed save sets it each time.
        _later = options.Time.CreateTimer(_ => SaveChanged(), null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
    }

    private static string Secret => DeploymentKeys.Current.LogServerSecret;
    private long Now => _options.Time.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>Answers what a client's kit asks or tells.</summary>
    internal IMessage Answer(string call, IQueryCollection query, IFormCollection? form, byte[] body)
    {
        // Held during disk access too, so calls run one after another. The timer's SaveChanged
        // takes the same lock.
        lock (_gate)
            return call switch
            {
                "verify_device" => Verify(LogSrvVerifyDeviceIDReq.Parser.ParseFrom(body)),
                "login" => Login(LogSrvLoginReq.Parser.ParseFrom(body)),
                "pull" => Pull(DeviceOf(query), LogSrvPullReq.Parser.ParseFrom(body)),
                "log_report" => TakeStatistics(query, body),
                "event_report" => TakeRecords(query, body),
                "client_log_report" when form is { Files.Count: 1 } => TakeLog(DeviceOf(query), form),
                _ => throw new BadHttpRequestException("nobody answers this", StatusCodes.Status404NotFound),
            };
    }

    private LogSrvClientLogReportRsp TakeLog(DBDeviceInfo? device, IFormCollection form)
    {
        if (device == null)
            return Refuse<LogSrvClientLogReportRsp>(ERR_CODE.ServerAuth);
        using var content = new MemoryStream();
        form.Files[0].CopyTo(content);
        byte[] text = content.ToArray();
        string name = $"{form["UID"]}_{Path.GetFileNameWithoutExtension(form.Files[0].FileName)}";
        // The checksum is the middle 16 of the 32 hex digits, taken over the bytes as they came,
        // so it is compared before they are unscrambled. Underscores are left out of the name
        // test: "12_log" is tested as "12log".
        if (Convert.ToHexStringLower(MD5.HashData(text))[8..24] != form["FileCheckSum"] || !IsPlain(name.Replace("_", "")))
            return Refuse<LogSrvClientLogReportRsp>(ERR_CODE.ServerBadParam);
        // XOR with the repeated key, in place.
        for (int i = 0; i < text.Length; i++)
            text[i] ^= _scrambleKey[i % _scrambleKey.Length];
        return _folders.KeepLog(device.DeviceID, name, text) ? new LogSrvClientLogReportRsp { Head = new RspHead() } : Refuse<LogSrvClientLogReportRsp>(ERR_CODE.ServerDatabase);
    }

    /// <summary>After a while: clients log in while their game starts, and on this very computer.</summary>
    private void SaveSoon(DBDeviceInfo device)
    {
        _changed[device.DeviceID] = device;
        // Each call starts the three seconds again, so several changes in a row lead to one save
        // after the last.
        _later.Change(s_patience, Timeout.InfiniteTimeSpan);
    }

    private void SaveChanged()
    {
        lock (_gate)
        {
            // ToList finishes the saves before the first entry is removed, so the dictionary does
            // not change while it is walked through. What could not be saved stays for the next
            // try.
            foreach (DBDeviceInfo device in _changed.Values.Where(_folders.Save).ToList())
                _changed.Remove(device.DeviceID);
            if (_changed.Count > 0)
                _later.Change(s_afterFailure, Timeout.InfiniteTimeSpan);
        }
    }

    public void Dispose()
    {
        // Writes what still waits for the timer. A failed save sets the timer again, so it is
        // disposed only afterwards.
        SaveChanged();
        _later.Dispose();
    }

    private LogSrvVerifyDeviceIDRsp Verify(LogSrvVerifyDeviceIDReq request)
    {
        // A plain ID is confirmed without a look at what is stored. An empty or odd one is
        // replaced by 32 hex digits, which are plain themselves.
        bool isKnown = IsPlain(request.DeviceID);
        return new LogSrvVerifyDeviceIDRsp
        {
            Head = new RspHead(),
            VerifyResult = isKnown ? DeviceVerifyResult.Update : DeviceVerifyResult.New,
            DeviceID = isKnown ? request.DeviceID : Guid.NewGuid().ToString("N"),
        };
    }

    /// <summary>It becomes the name of a folder, and a part of addresses.</summary>
    private static bool IsPlain(string id) => id.Length is > 0 and <= LongestDeviceId && id.All(char.IsAsciiLetterOrDigit);

    private LogSrvLoginRsp Login(LogSrvLoginReq request)
    {
        // The comparison does not end at the first difference. Refusing before Find keeps a wrong
        // login from creating a device.
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(request.AppSecret), Encoding.UTF8.GetBytes(Secret)) || !IsPlain(request.DeviceID))
            return Refuse<LogSrvLoginRsp>(ERR_CODE.ServerAuth);
        DBDeviceInfo device = Find(request.DeviceID);
        (device.AppID, device.DeviceInfo, device.AppInfo, device.RuntimeInfo) = (request.AppID, request.DeviceInfo, request.AppInfo, request.RuntimeInfo);
        (device.LastLoginTime, device.SdkVersion) = (Now, request.AppInfo?.SDKVersion ?? "");
        // Zero marks a device that has not logged in before; later logins keep the first time.
        if (device.RegisterTime == 0)
            device.RegisterTime = Now;
        SaveSoon(device);
        _options.Log($"[LogServer] device {device.DeviceID} is here");
        // The orders may bring a prepared reply. Head, time, sequence number and token are set
        // over it in any case, the configuration only if it has none.
        LogSrvLoginRsp reply = _folders.Orders.Login ?? new LogSrvLoginRsp();
        reply.Head = new RspHead();
        reply.Cfg ??= new ConstantConfig { StatisticsEnable = true, FileSizeLimit = 3000, UploadPeriodLimit = 600_000, StatisticsInterval = 60_000, PullInterval = 300_000 };
        (reply.SvrTimeStamp, reply.UploadSeq, reply.AccessToken) = (Now, device.LastUploadSeq, MakeToken(device.DeviceID));
        return reply;
    }

    private LogSrvPullRsp Pull(DBDeviceInfo? device, LogSrvPullReq request)
    {
        if (device == null)
            return Refuse<LogSrvPullRsp>(ERR_CODE.ServerAuth);
        // Saved only when the player has changed, so repeated questions cost no write.
        if (device.GameUID != request.UID)
        {
            device.GameUID = request.UID;
            SaveSoon(device);
        }
        LogSrvPullRsp reply = _folders.Orders.Pull ?? new LogSrvPullRsp();
        reply.Head = new RspHead();
        // Backwards, because removing an entry shifts those after it. With TaskID 3, tasks 2 and 3
        // go and 5 stays.
        for (int i = reply.NetworkDetectTaskList.Count - 1; i >= 0; i--)
            if (reply.NetworkDetectTaskList[i].ID <= request.TaskID)
                reply.NetworkDetectTaskList.RemoveAt(i);
        return reply;
    }

    private LogSrvUploadFileRsp TakeStatistics(IQueryCollection query, byte[] body)
    {
        string number = query["UploadSeq"].ToString();
        // NumberStyles.None takes digits only, without sign or blanks. The signature covers the
        // number as the text that was sent.
        if (DeviceOf(query) is not { } device || !IsSigned(query, device, number) || !long.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out long seq))
            return Refuse<LogSrvUploadFileRsp>(ERR_CODE.ServerAuth);
        // A file whose answer was lost comes again.
        if (seq > device.LastUploadSeq)
        {
            if (!_folders.KeepRecords(device.DeviceID, body))
                return Refuse<LogSrvUploadFileRsp>(ERR_CODE.ServerDatabase);
            // Raised only once the records are stored, so the same file is accepted again after a
            // failed write. One that is already stored gets the normal answer without being
            // appended twice.
            device.LastUploadSeq = seq;
            SaveSoon(device);
        }
        return new LogSrvUploadFileRsp { Head = new RspHead(), Seq = seq };
    }

    private LogSrvEventReportRsp TakeRecords(IQueryCollection query, byte[] body)
    {
        // These calls are signed without a number, and no sequence is kept for them: what comes is
        // appended.
        if (DeviceOf(query) is not { } device || !IsSigned(query, device, ""))
            return Refuse<LogSrvEventReportRsp>(ERR_CODE.ServerAuth);
        return _folders.KeepRecords(device.DeviceID, body) ? new LogSrvEventReportRsp { Head = new RspHead() } : Refuse<LogSrvEventReportRsp>(ERR_CODE.ServerDatabase);
    }

    internal static IMessage Refuse(int code) => new LogSrvCommonRsp { Head = new RspHead { Code = code } };

    private static T Refuse<T>(ERR_CODE code) where T : IMessage<T>, new()
    {
        var reply = new T();
        // The head is set by its field's name, so that one method serves the different reply
        // types. T needs a field "Head".
        reply.Descriptor.FindFieldByName("Head").Accessor.SetValue(reply, new RspHead { Code = (int)code });
        return reply;
    }

    private DBDeviceInfo Find(string id)
    {
        if (_devices.TryGetValue(id, out DBDeviceInfo? device))
            return device;
        // The whole cache is emptied at 200 devices. Nothing is lost, as unsaved changes are held
        // in _changed and the rest can be loaded again.
        if (_devices.Count >= MostDevices)
            _devices.Clear();
        // What the disk did not take yet is newer than what lies there.
        return _devices[id] = _changed.GetValueOrDefault(id) ?? _folders.Load(id) ?? new DBDeviceInfo { DeviceID = id };
    }

    /// <summary>
    /// The order of the parts is fixed, and the hash has to arrive in lowercase hex. AppID is the
    /// one from the device's last login.
    /// </summary>
    private static bool IsSigned(IQueryCollection query, DBDeviceInfo device, string number) =>
        query["CheckSum"] == Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes(device.AppID + Secret + query["AccessToken"] + device.DeviceID + number)));

    /// <summary>It says itself whose it is and since when, so that it outlives the servers.</summary>
    private string MakeToken(string device)
    {
        // For the device "ab" this gives 2 letters, 11 hex digits of time and 32 of signature, 45
        // in all. Padding keeps the time at a fixed length, so DeviceOf can cut from the end
        // whatever the length of the ID.
        string content = device + Now.ToString("x11", CultureInfo.InvariantCulture);
        return content + Sign(content);
    }

    private static string Sign(string content) => Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(Secret), Encoding.UTF8.GetBytes(content)))[..SignatureLength];

    private DBDeviceInfo? DeviceOf(IQueryCollection query)
    {
        string token = query["AccessToken"].ToString();
        // The length is tested first, because cutting a shorter text would throw; it also demands
        // at least one letter of ID.
        if (token.Length <= TimeLength + SignatureLength || Sign(token[..^SignatureLength]) != token[^SignatureLength..])
            return null;
        string device = token[..^(TimeLength + SignatureLength)], time = token[device.Length..^SignatureLength];
        // The signature shows that MakeToken wrote this time, so it can be parsed. After 30 days
        // the token gives null and the client has to log in again.
        return Now - long.Parse(time, NumberStyles.HexNumber, CultureInfo.InvariantCulture) < LongestSession.TotalMilliseconds ? Find(device) : null;
    }
}
