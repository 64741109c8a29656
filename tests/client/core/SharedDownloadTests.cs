/*
 * Checks that two requests for the same bundle share one download, and that the first giving up
 * does not end it for the second. A local HTTP listener answers the list at once but parks
 * requests for the bundle in a queue, so the test decides when the bytes arrive. Take fills the
 * queue and the counter, while the test lets frames pass with Until and reads both. The list has
 * to be loaded before Want is called.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Security.Cryptography;
using System.Text;

namespace Snoutkin.Client.Tests;

/// <summary>Bundles from a content server that answers when the test wants it to.</summary>
public sealed class SharedDownloadTests : ClientTest
{
    private const string Bundle = "remote_island_777";
    /// <summary>
    /// The cast wraps after 255, so the 400 bytes run 0 to 255 and then 0 to 143.
    /// </summary>
    private static readonly byte[] s_bundle = [.. Enumerable.Range(0, 400).Select(static i => (byte)i)];
    /// <summary>
    /// One line of name, MD5 and length, here ending in 400. Static fields are set in textual
    /// order, so s_bundle must stay above this one.
    /// </summary>
    private static readonly byte[] s_list = Encoding.UTF8.GetBytes($"{Bundle}|{Digest(s_bundle)}|{s_bundle.Length}\n");

    private readonly HttpListener _server;
    private readonly ConcurrentQueue<HttpListenerContext> _waiting = [];
    private readonly string _address;
    private volatile int _asked;

    public SharedDownloadTests()
    {
        (_server, _address) = FreePort.Listen();
        _ = SmallServer.Run(_server, Take);
    }

    public override void Dispose()
    {
        _server.Close();
        DevicePrefs.DeleteAll();
        base.Dispose();
    }

    /// <summary>The answers take real time.</summary>
    protected override void BeforeFrame() => Thread.Sleep(5);

    private static string Digest(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    private Task Take(HttpListenerContext call)
    {
        if (call.Request.Url!.AbsolutePath.Contains(Bundle))
        {
            // Queued before the count rises, so a test that has seen _asked reach 1 finds the call
            // in the queue.
            _waiting.Enqueue(call);
            _asked++;
        }
        else
            Answer(call, s_list);
        return Task.CompletedTask;
    }

    private static void Answer(HttpListenerContext call, byte[] bytes)
    {
        call.Response.ContentLength64 = bytes.Length;
        // Does not wait for the client to take the bytes, so the test can go on running the frames
        // that receive them.
        call.Response.Close(bytes, willBlock: false);
    }

    /// <summary>
    /// The returned list is filled later by the callback: empty means no answer yet, and one entry
    /// holds the outcome.
    /// </summary>
    private List<bool> Want(int priority = DownloadPriority.Default)
    {
        List<bool> told = [];
        AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(Bundle, told.Add, priority: priority, retryTimes: 1));
        return told;
    }

    [Fact]
    public void WhoLosesPatienceLeavesTheFileToTheOthers()
    {
        bool isListed = false;
        CoroutineProxy.Start(List());
        Until("the list is there", () => isListed, seconds: 60);
        List<bool> first = Want();
        Until("the server is asked", () => _asked == 1);
        // The head start makes the first request five seconds older, so it runs out of patience
        // while the second is still waiting.
        Seconds(5);
        List<bool> second = Want();
        Until("the first has waited long enough", () => first.Count > 0, seconds: 20);
        Assert.Equal((false, 0), (first[0], second.Count));

        Assert.True(_waiting.TryDequeue(out HttpListenerContext? call));
        Answer(call!, s_bundle);
        Until("the file comes for the other", () => second.Count > 0, seconds: 60);
        // A count still at 1 proves that the second request joined the running download instead of
        // asking the server again.
        Assert.Equal((true, 1, true), (second[0], _asked, AssetBundleManager.Instance.IsFileExist(Bundle)));

        System.Collections.IEnumerator List()
        {
            yield return AssetBundleManager.Instance.CheckRemoteConfigFile(_address, Digest(s_list));
            isListed = true;
        }
    }
}
