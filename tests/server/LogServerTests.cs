/*
 * Drives DeviceFolders in a temporary root and checks that a write which cannot finish returns
 * false and leaves the earlier logs, records and device data readable. Each test first stores
 * something, which also makes the device's folder, then lets Fill block the temporary name used by
 * the next write, and reads the old content back. xunit builds a new instance per test, so the
 * root and _log are not shared between them.
 */
using Tarnwick.Hubline.Proto;

namespace Snoutkin.Server.Tests;

/// <summary>What the log server keeps when its disk is full: everything it had.</summary>
public sealed class LogServerTests : IDisposable
{
    private const string Device = "abc";

    private readonly string _root = Directory.CreateTempSubdirectory("snoutkin-logsrv-").FullName;
    private readonly List<string> _log = [];
    private readonly DeviceFolders _folders;

    public LogServerTests() => _folders = new DeviceFolders(_root, _log.Add);

    public void Dispose() => Directory.Delete(_root, recursive: true);

    private string PathOf(string file) => Path.Combine(_root, Device, file);

    /// <summary>Whatever is written there finds the disk full; where the system has no such file, it finds a folder.</summary>
    private void Fill(string file)
    {
        // /dev/full can be opened but refuses every write with "no space left", so the link makes
        // the write itself fail. A folder under that name already makes the opening fail.
        if (File.Exists("/dev/full"))
            File.CreateSymbolicLink(PathOf(file), "/dev/full");
        else
            Directory.CreateDirectory(PathOf(file));
    }

    [Fact]
    public void NothingMakesRoomForWhatDoesNotFit()
    {
        for (int i = 0; i < 50; i++)
            Assert.True(_folders.KeepLog(Device, $"log{i:D2}", [1]));
        Fill("logs/new.txt.tmp");
        Assert.False(_folders.KeepLog(Device, "new", new byte[100_000]));
        Assert.Equal(50, Directory.GetFiles(PathOf("logs"), "log*.txt").Length);
        Assert.False(File.Exists(PathOf("logs/new.txt")));
        Assert.Contains("the disk takes nothing", _log.Single());
    }

    [Fact]
    public void AFullFileOfRecordsIsLaidAsideOnlyForTheNextOne()
    {
        Assert.True(_folders.KeepRecords(Device, []));
        // 2 << 20 is 2,097,152 one-byte letters, enough for the next record to need a new file.
        File.WriteAllText(PathOf("records.txt"), new string('r', 2 << 20));
        File.WriteAllText(PathOf("records.txt.old"), "older");
        Fill("records.txt.next.tmp");
        Assert.False(_folders.KeepRecords(Device, Record()));
        Assert.Equal("older", File.ReadAllText(PathOf("records.txt.old")));

        // This removes only the link, so the same call now succeeds and "older" gives way to the
        // r's.
        File.Delete(PathOf("records.txt.next.tmp"));
        Assert.True(_folders.KeepRecords(Device, Record()));
        Assert.StartsWith("AppEvent ", File.ReadAllText(PathOf("records.txt")));
        Assert.StartsWith("rrr", File.ReadAllText(PathOf("records.txt.old")));
    }

    private static byte[] Record() => [4, 0, 0, 0, 0, 0, 0, 0, (byte)RecordType.AppEvent, 0, 0, 0, 0, 0, 0, 0];

    [Fact]
    public void WhoADeviceIsStaysReadable()
    {
        Assert.True(_folders.Save(new DBDeviceInfo { DeviceID = Device, LastUploadSeq = 41 }));
        Fill("device.json.tmp");
        Assert.False(_folders.Save(new DBDeviceInfo { DeviceID = Device, LastUploadSeq = 42 }));
        Assert.Equal(41, _folders.Load(Device)!.LastUploadSeq);
    }
}
