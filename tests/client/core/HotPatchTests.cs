/*
 * Runs HotPatchLoader against a local HttpListener and checks what it downloads, stores and loads.
 * The test class is itself the IHotPatchRuntime, so a loaded entry is only written down in _loaded
 * and not executed. Answer notes each request in _asked and sends _body, whatever was asked for.
 * Process drives one patch run to its end and sums it up as the number of requests followed by the
 * loaded entries.
 */
using System.IO.Compression;
using System.Net;
using System.Security.Cryptography;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>Against a small content server on this machine.</summary>
public sealed class HotPatchTests : ClientTest, IHotPatchRuntime
{
    private readonly string _folder = Directory.CreateTempSubdirectory("patch").FullName;
    private readonly HttpListener _server;
    private readonly List<string> _asked = [], _loaded = [];
    private byte[] _body = [];

    public HotPatchTests()
    {
        DataFolder.Use(_folder);
        DevicePrefs.DeleteAll();
        HotPatchLoader.Runtime = this;
        (_server, string address) = FreePort.Listen();
        _server.BeginGetContext(Answer, null);
        GameConfig.CdnUrl = address + "cdn/";
    }

    public override void Dispose()
    {
        _server.Close();
        HotPatchLoader.Runtime = new PatchReport();
        GameConfig.CdnUrl = "";
        Directory.Delete(_folder, true);
        base.Dispose();
    }

    void IHotPatchRuntime.Load(string name, Stream content) => _loaded.Add($"{name}={new StreamReader(content).ReadToEnd()}");

    private void Answer(IAsyncResult result)
    {
        // Closing the listener completes the pending wait and calls this method once more;
        // EndGetContext would throw then.
        if (!_server.IsListening)
            return;
        var context = _server.EndGetContext(result);
        // Noted before the response is closed, so the request is on the list by the time the
        // loader can have the complete answer.
        _asked.Add(context.Request.Url!.AbsolutePath);
        context.Response.OutputStream.Write(_body);
        context.Response.Close();
        // One BeginGetContext accepts one request, so the wait has to be started again for a retry
        // to be answered.
        _server.BeginGetContext(Answer, null);
    }

    /// <summary>
    /// Gives the thread that answers requests a chance to run between frames.
    /// </summary>
    protected override void BeforeFrame() => Thread.Yield();

    private static byte[] Archive(params string[] entries)
    {
        using var bytes = new MemoryStream();
        // The inner using has to end before ToArray, because ZipArchive writes its directory of
        // entries when it is disposed.
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
            foreach (string entry in entries)
                using (var writer = new StreamWriter(archive.CreateEntry(entry).Open()))
                    writer.Write(entry.Length);
        return bytes.ToArray();
    }

    /// <summary>
    /// The name carries 16 of the 32 hex digits of the content's MD5, from index 8 to 23, which
    /// ties a file name to its bytes.
    /// </summary>
    private static string NameFor(byte[] body) => $"patch_{Convert.ToHexStringLower(MD5.HashData(body))[8..24]}.zip";

    private string Process(int revision, string name)
    {
        _loaded.Clear();
        _asked.Clear();
        var run = CoroutineProxy.Start(new HotPatchLoader().ProcessingPatch(new HotFix { Revision = revision, FileName = name }));
        var patience = System.Diagnostics.Stopwatch.StartNew();
        // Frames go on until the routine is done, with 20 seconds of real time as the limit, since
        // the network does not follow the game clock.
        while (!run.IsDone && patience.Elapsed.TotalSeconds < 20)
            Frames(1);
        Assert.True(run.IsDone);
        return $"{_asked.Count}: {string.Join(" ", _loaded)}";
    }

    [Fact]
    public void KeepsAndReadsWhatTheServerNames()
    {
        _body = Archive("a", "folder/bc");
        string name = NameFor(_body);
        // Each entry contains the length of its own name, so "folder/bc" is loaded with the
        // content 9.
        Assert.Equal("1: a=1 folder/bc=9", Process(5, name));
        Assert.EndsWith("/patch/" + name, _asked[0]);
        // The same name again is served from the stored file without a request.
        Assert.Equal("0: a=1 folder/bc=9", Process(5, name));

        // The next one never arrives as it should: the old one stays in force.
        string next = NameFor([1, 2, 3]);
        // The server still sends the old archive, which does not fit the new name. The loader asks
        // three times, then loads the earlier patch and keeps its revision and name in the
        // preferences.
        Assert.Equal("3: a=1 folder/bc=9", Process(6, next));
        Assert.Equal((5, name), (DevicePrefs.GetInt(HotPatchLoader.RevisionKey), DevicePrefs.GetString(HotPatchLoader.FileNameKey)));

        // Somebody changed the stored file.
        File.WriteAllText(Path.Combine(_folder, "PatchesCache", name), "other code");
        CoroutineProxy.Start(new HotPatchLoader().ApplyPatch());
        // The two entries are those left by the last Process; the changed file no longer fits its
        // name and adds nothing.
        Assert.Equal(2, _loaded.Count);
    }

    /// <summary>
    /// Zero requests means that such a name is turned down before anything is downloaded.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("patch_12")]
    [InlineData("../../patch_0123456789abcdef")]
    [InlineData("C:patch_0123456789abcdef")]
    public void NamesThatAreNoneAreRefused(string name) => Assert.Equal("0: ", Process(1, name));

    [Fact]
    public void ABrokenArchiveEndsTheStep()
    {
        // The name is computed from these bytes, so the download is accepted at the first try and
        // the trouble comes only when it is opened as an archive. The routine must still finish.
        _body = [80, 75, 1, 2, 3];
        Assert.Equal("1: ", Process(1, NameFor(_body)));
    }
}
