/*
 * Finds a picture by its address in memory, then in a file less than a day old, then on the web.
 * Those who wait are gathered for each address in onLoadFinishDic, and Deliver hands the picture
 * to all of them and forgets them. On the disk, files are named by the MD5 of the address, and a
 * text index keeps a time for each. Web pictures go into memory and, unless the caller or the
 * local player's own address forbids it, to the disk.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>
/// Fetches players' own pictures. They stay in memory and on the disk, so that lists of players do not fetch the same
/// pictures again; whoever asks for one that is on its way gets it, too.
/// </summary>
public sealed class HeadImageDownload : Component
{
    public delegate void OnIconLoaded(Texture picture);

    private sealed class IconIndexNode(string md5, long usedTime)
    {
        public readonly string MD5 = md5;
        public long usedTime = usedTime;
    }

    private const int maxSize = 100;
    private const double timeToChangeImg = 1;
    private const string cacheDir = "img_cache";
    private const string cacheTextName = "used_time_text/CacheTextureList";
    private const float RecordSeconds = 60;
    private const float TimeoutSeconds = 30;
    /// <summary>
    /// 8 &lt;&lt; 20 is 8,388,608 bytes, the limit given to each web request.
    /// </summary>
    private const long MostBytes = 8 << 20;

    private static HeadImageDownload? s_instance;

    /// <summary>The memory: the oldest first.</summary>
    private readonly List<(string Url, Texture Picture)> _textures = [];
    private readonly List<IconIndexNode> iconIndexList = [];
    private readonly Dictionary<string, OnIconLoaded> onLoadFinishDic = [];

    /// <summary>Never emptied: what failed once is not asked for again before the next start.</summary>
    private readonly HashSet<string> onLoadingUrls = [];
    /// <summary>
    /// Times by MD5 that wait for RecordUsed to move them into the index rows.
    /// </summary>
    private readonly Dictionary<string, long> iconUsedtimeCached = [];
    private double timeToRefresh;

    /// <summary>
    /// Makes the component on first use, and anew when its node has been destroyed; the memory then
    /// starts empty and Awake reads the index again.
    /// </summary>
    public static HeadImageDownload instance =>
        s_instance.IsAlive() ? s_instance : s_instance = new Node("HeadImgDownload", Stage.Root).Add<HeadImageDownload>();

    private static string Folder => DataFolder.File(cacheDir);
    private static string IndexFile => Path.Combine(Folder, cacheTextName);
    private static string PictureOf(string md5) => Path.Combine(Folder, md5 + ".bytes");

    protected override void Awake()
    {
        Log.Guard(ReadIndex, nameof(HeadImageDownload));
        timeToRefresh = GameTime.Now + RecordSeconds;
    }

    private void ReadIndex()
    {
        if (!FileEx.Exists(IndexFile))
            return;
        // A row is 32 lowercase hex digits, "=" and a whole number. Other lines are skipped, also
        // the empty one after the last line break, and reading stops adding at 100 rows.
        foreach (string line in FileEx.ReadAllText(IndexFile).Split('\n'))
            if (iconIndexList.Count < maxSize && line.Split('=', 2) is [{ Length: 32 } md5, var time]
                && md5.All(char.IsAsciiHexDigitLower) && long.TryParse(time, NumberStyles.Integer, CultureInfo.InvariantCulture, out long usedTime))
                iconIndexList.Add(new IconIndexNode(md5, usedTime));
    }

    protected override void Update()
    {
        if (GameTime.Now >= timeToRefresh)
            RecordUsed();
    }

    private void RecordUsed()
    {
        // Set before the early return, so that an empty round also waits the full 60 seconds.
        timeToRefresh = GameTime.Now + RecordSeconds;
        if (iconUsedtimeCached.Count == 0)
            return;
        // Only times that find their row are taken out; the others wait until a row with that MD5
        // exists.
        foreach (var node in iconIndexList)
            if (iconUsedtimeCached.Remove(node.MD5, out long usedTime))
                node.usedTime = usedTime;
    }

    /// <param name="onDownload">Runs when the picture is not at hand.</param>
    public void GetImageFromUrl(string url, bool dontCache, Action? onDownload, OnIconLoaded onLoaded)
    {
        if (string.IsNullOrEmpty(url))
            return;
        // Added before the lookup, so that Deliver finds it on every path. The first for an
        // address is added to null, which gives the callback itself.
        onLoadFinishDic[url] = onLoadFinishDic.GetValueOrDefault(url) + onLoaded;
        if (_textures.Find(known => known.Url == url).Picture is { } picture)
        {
            Deliver(url, picture);
            return;
        }
        onDownload?.Invoke();
        // A logout stops all other steps; this picture would then never be asked for again.
        CoroutineProxy.StartWithoutStop(IsFresh(url) ? LoadFromDisk(url, dontCache) : LoadFromNet(url, dontCache));
    }

    public static void UnRegisterLoadedCallback(string url, OnIconLoaded callback)
    {
        // Asks s_instance, not instance: cancelling must not create the downloader.
        if (!s_instance.IsAlive() || !s_instance.onLoadFinishDic.TryGetValue(url, out var waiting))
            return;
        // Delegates are equal by target and method, so passing the same method again removes the
        // earlier entry. When none is left the difference is null and the key goes.
        if (waiting - callback is { } others)
            s_instance.onLoadFinishDic[url] = others;
        else
            s_instance.onLoadFinishDic.Remove(url);
    }

    private bool IsFresh(string url)
    {
        string md5 = Utils.StringToMD5(url);
        // The local player's own picture never counts as fresh and so comes from memory or the
        // web. For others, a row with a time of Monday 10:00 is good until Tuesday 10:00.
        return url != Global.UserData.HeadUrl && FileEx.Exists(PictureOf(md5)) && iconIndexList.Find(node => node.MD5 == md5) is { } node
            && Clock.LocalNow <= NewDays.ConvertIntDateTime(node.usedTime).AddDays(timeToChangeImg);
    }

    private IEnumerator LoadFromDisk(string url, bool dontCache)
    {
        yield return Yielders.EndOfFrame;
        if (ReadPicture(url) is { } picture)
            Deliver(url, picture);
        else
            yield return LoadFromNet(url, dontCache);
    }

    private static Texture? ReadPicture(string url)
    {
        Texture? picture = null;
        Log.Guard(() => picture = ToPicture(url, FileEx.ReadAllBytes(PictureOf(Utils.StringToMD5(url)))), nameof(HeadImageDownload));
        return picture;
    }

    /// <summary>
    /// Null for bytes that fail the check or cannot be decoded; from the disk this leads on to the
    /// web.
    /// </summary>
    private static Texture? ToPicture(string url, byte[] file) =>
        Utils.CheckImageValid(file) && PictureFile.Read(file) is { } pixels ? new Texture(url, pixels) : null;

    private IEnumerator LoadFromNet(string url, bool dontCache)
    {
        iconUsedtimeCached[Utils.StringToMD5(url)] = NewDays.LocalTimeStamp;
        // A second request for an address on its way ends here; its callback is already registered
        // and is served by the first one's Deliver.
        if (!onLoadingUrls.Add(url))
            yield break;
        yield return Yielders.EndOfFrame;
        using var request = WebRequest.Get(url, TimeoutSeconds, MostBytes);
        while (!request.IsDone)
            yield return null;
        if (!request.IsSuccess)
        {
            Debug.LogError($"Download Error {(request.Error.Length > 0 ? request.Error : request.Status)} url : {url}");
            yield break;
        }
        if (ToPicture(url, request.Bytes) is not { } picture)
            yield break;
        Deliver(url, picture);
        if (url != Global.UserData.HeadUrl && !dontCache)
            SaveToDisk(url, picture);
        Remember(url, picture);
    }

    private void Deliver(string url, Texture picture)
    {
        // Taken out before the call, so a listener that asks for the same address again gets an
        // entry of its own.
        if (onLoadFinishDic.Remove(url, out var waiting))
            waiting(picture);
    }

    private void SaveToDisk(string url, Texture picture)
    {
        if (picture.Pixels is not { } pixels)
            return;
        string md5 = Utils.StringToMD5(url);
        iconUsedtimeCached[md5] = NewDays.LocalTimeStamp;
        RecordUsed();
        if (iconIndexList.Count >= maxSize && iconIndexList.MaxBy(static node => node.usedTime) is { } last)
        {
            iconIndexList.Remove(last);
            FileEx.DeleteSafe(PictureOf(last.MD5));
        }
        // The picture is stored as JPEG whatever format it came in, and the index is rewritten
        // whole. This is the one place that writes it, so times moved by RecordUsed reach the disk
        // with the next saved picture.
        iconIndexList.Add(new IconIndexNode(md5, NewDays.LocalTimeStamp));
        FileEx.WriteAllBytes(PictureOf(md5), PictureFile.WriteJpeg(pixels));
        FileEx.WriteAllText(IndexFile, string.Concat(iconIndexList.Select(static node => $"{node.MD5}={node.usedTime}\n")));
    }

    private void Remember(string url, Texture picture)
    {
        if (_textures.Exists(known => known.Url == url))
            return;
        // At 100 pictures the first one added goes, however recently it was shown.
        if (_textures.Count >= maxSize)
            _textures.RemoveAt(0);
        _textures.Add((url, picture));
    }
}
