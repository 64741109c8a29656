/*
 * Gets files over the web with a cache on disk in front. Download and DownloadTexture look for a
 * copy through ReadCopy, go to SendRequest if it yields nothing, and store the result with
 * KeepCopy. A copy is named by the MD5 of its address and begins with the MD5 of its content.
 * ReadCopy also renews the file's write time, by which RemoveUnused, started when the component
 * awakes, tells what to delete. Textures and triggered requests run on the component behind
 * Instance, while Download runs wherever its caller starts it.
 */
using System.Collections;
using System.Security.Cryptography;
using System.Text;

namespace Snoutkin.Client;

/// <summary>
/// Fetches files by their address and keeps what it got under that address for ever: new content comes with a new address.
/// A copy carries its own digest, so that a damaged one is fetched anew.
/// </summary>
public sealed class DownloadHelper : Component
{
    private const string logTag = "[DownloadHelper]";
    private const int DigestBytes = 16;

    /// <summary>A copy that nobody has wanted for so long belongs to an address that is no more.</summary>
    private static readonly TimeSpan KeepUnused = TimeSpan.FromDays(30);

    private static DownloadHelper? s_instance;

    /// <summary>
    /// Once Clear has destroyed the node, the next use builds a new one, whose Awake sweeps the
    /// folder again.
    /// </summary>
    public static DownloadHelper Instance =>
        s_instance.IsAlive() ? s_instance : s_instance = new Node(nameof(DownloadHelper), Stage.Root).Add<DownloadHelper>();

    protected override void Awake() => _ = new Background<int>(static () => RemoveUnused());

    private static int RemoveUnused()
    {
        int removed = 0;
        // Until a first copy is kept there may be no folder, which counts as an empty one.
        foreach (var file in new DirectoryInfo(CacheFolder) is { Exists: true } folder ? folder.GetFiles() : [])
            if (Clock.UtcNow - file.LastWriteTimeUtc > KeepUnused)
                Log.Guard(() =>
                {
                    file.Delete();
                    removed++;
                }, logTag);
        return removed;
    }

    public static void Clear() => s_instance?.Node.Destroy();

    private static string CacheFolder => Path.Combine(Utils.GetPersistentDataURL(), "_webdl");

    public static string ConvertUrlToLocalPath(string url) => Path.Combine(CacheFolder, MD5String(url));

    public static string GetLocalCachePath(string url) => ConvertUrlToLocalPath(url) is var path && File.Exists(path) ? path : "";

    public static bool IsHasCacheUrl(string url) => GetLocalCachePath(url).Length > 0;

    /// <summary>
    /// Addresses hold characters that file names cannot, so 32 hex digits stand in for them.
    /// Another hash or encoding here would leave the copies on disk unfound.
    /// </summary>
    public static string MD5String(string text) => Convert.ToHexString(MD5.HashData(Encoding.ASCII.GetBytes(text)));

    /// <summary>Tells an address something without caring for its answer.</summary>
    public static void TriggerRequest(string url) => Instance.StartRoutine(SendRequest(url, 12, static _ => { }));

    /// <summary>One attempt; the callback gets the body, or nothing.</summary>
    public static IEnumerator Download(string url, bool needSave2File, Action<byte[]?> onFinish, float timeout)
    {
        byte[]? body = ReadCopy(url);
        if (body == null)
        {
            yield return SendRequest(url, timeout, received => body = received);
            if (needSave2File)
                KeepCopy(url, body);
        }
        onFinish(body);
    }

    /// <summary>A text, kept under its address; empty after a failure.</summary>
    public static IEnumerator DownloadText(string url, Action<string> onFinish, float timeout) =>
        Download(url, true, body => onFinish(Encoding.UTF8.GetString(body ?? [])), timeout);

    /// <param name="retryTimes">Attempts in all.</param>
    public static void DownloadTexture(string url, Action<Texture?> onFinish, float timeout, int retryTimes = 1)
    {
        // An address that ends in a slash names no picture: the callback gets null before this
        // method returns, without a request.
        if (url.EndsWith('/'))
            onFinish(null);
        else
            Instance.StartRoutine(DownloadTextureByRetryTimes(url, onFinish, timeout, retryTimes));
    }

    private static IEnumerator DownloadTextureByRetryTimes(string url, Action<Texture?> onFinish, float timeout, int retryTimes)
    {
        Texture? texture = null;
        // Attempts follow one another without a pause, and the callback comes once, after the
        // last: 3 means up to three requests, 0 means null without one.
        for (int i = 0; i < retryTimes && texture == null; i++)
            yield return DownloadTextureInternal(url, picture => texture = picture, timeout);
        onFinish(texture);
    }

    private static IEnumerator DownloadTextureInternal(string url, Action<Texture?> onFinish, float timeout)
    {
        bool isCopy = true;
        byte[]? body = ReadCopy(url);
        if (body == null)
        {
            isCopy = false;
            yield return SendRequest(url, timeout, received => body = received);
        }
        var pixels = body == null ? null : PictureFile.Read(body);
        // Kept after it has been read as a picture. Otherwise a page sent in its place with a
        // success status would be stored under this address and come back at the next call.
        if (pixels != null && !isCopy)
            KeepCopy(url, body);
        onFinish(pixels == null ? null : new Texture(url, pixels));
    }

    private static IEnumerator SendRequest(string url, float timeout, Action<byte[]?> onFinish)
    {
        using var request = WebRequest.Get(url, timeout);
        double start = GameTime.UnscaledNow;
        yield return Wait.Until(() => request.IsDone);
        if (request.IsSuccess)
            Debug.Log(StringUtils.Format("{0} download finish: url={1}, time={2}", logTag, url, GameTime.UnscaledNow - start));
        else
            Debug.LogError(StringUtils.Format("{0} download failed, url={1}, error={2}", logTag, url, request.Error.Length > 0 ? request.Error : request.Status));
        // An empty file is a file: a table without rows has no bytes.
        onFinish(request.IsSuccess ? request.Bytes : null);
    }

    private static byte[]? ReadCopy(string url)
    {
        string path = GetLocalCachePath(url);
        if (path.Length == 0)
            return null;
        try
        {
            byte[] file = File.ReadAllBytes(path);
            // The first 16 bytes have to be the hash of the rest: a body of 100 bytes makes a file
            // of 116. A file of 16 or fewer has no body and counts as damaged.
            if (file.Length > DigestBytes && MD5.HashData(file.AsSpan(DigestBytes)).AsSpan().SequenceEqual(file.AsSpan(0, DigestBytes)))
            {
                Debug.Log(StringUtils.Format("{0} Hit local file cache: url = {1}, path = {2}", logTag, url, path));
                File.SetLastWriteTimeUtc(path, Clock.UtcNow);
                return file[DigestBytes..];
            }
            Debug.LogWarning($"{logTag} the copy of {url} is damaged");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Debug.LogError(logTag, path, e.Message);
        }
        // To the callers a damaged or unreadable copy is the same as none, and they go to the
        // network.
        return null;
    }

    private static void KeepCopy(string url, byte[]? body)
    {
        // A failed request gives null and an empty file no bytes; neither leaves a copy, so the
        // next call asks again.
        if (body is not { Length: > 0 })
            return;
        string path = ConvertUrlToLocalPath(url);
        // A full disk costs the copy and not the download: the caller still has the body.
        try
        {
            Directory.CreateDirectory(CacheFolder);
            SafeFile.Write(path, [.. MD5.HashData(body), .. body]);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Debug.LogError(logTag, path, e.Message);
        }
    }
}
