/*
 * Decides which list describes a bundle, whether its file is here, and from which folder it is
 * read. Awake sets the folders, and Initialize then reads the build info and the three lists, in
 * that order because the signs in the build info are part of the lists' file names. After a login
 * CheckRemoteConfigFile sets the server root, fetches the server's list if needed and reloads
 * _remoteManifest. The download queue uses the same lists and the same IsFileExists to decide
 * whether anything must be fetched.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Knows where every bundle file lies: shipped with the program, or downloaded into the data folder.</summary>
public sealed partial class AssetBundleManager : Component
{
    public const string logTag = "[AssetBundleManager]";
    /// <summary>
    /// Only a nominal size: whether the list is whole is judged by its signature, so the real
    /// length may differ.
    /// </summary>
    private const ulong ListFileSize = 1024;

    /// <summary>
    /// In this order: bundles without the remote prefix, remote bundles as presently listed, and
    /// remote bundles as listed when the program was built.
    /// </summary>
    private readonly AssetBundleFileManifest _localManifest = new(), _remoteManifest = new(), _oriRemoteManifest = new();
    /// <summary>
    /// Bundles with the remote prefix that are shipped all the same; they are looked up in
    /// _oriRemoteManifest.
    /// </summary>
    private readonly HashSet<string> _localRemoteBundleList = [.. AssetBundleConst.LocalRemoteBundle];
    private string _persistentDataPath = "", _streamingAssetsPath = "", _downloadPath = "";
    private string _rootURL = "";
    private AssetBundleBuildInfo? _buildInfo;
    private AssetBundleFileInfo? _remoteBundleFileInfo;

    public static AssetBundleManager Instance { get; private set; } = null!;

    protected override void Awake()
    {
        Instance = this;
        _persistentDataPath = Path.Combine(Utils.GetPersistentDataURL(), AssetBundleConst.AssetBundleFolder);
        _downloadPath = Path.Combine(Utils.GetPersistentDataURL(), AssetBundleConst.AssetBundleTempFolder);
        _streamingAssetsPath = Path.Combine(Utils.GetStreamingAssetsURL(), AssetBundleConst.AssetBundleFolder);
        // Only the two folders that are written to are created; the shipped one is just read.
        Directory.CreateDirectory(_persistentDataPath);
        Directory.CreateDirectory(_downloadPath);
    }

    public IEnumerator Initialize()
    {
        yield return LoadBuildInfo();
        yield return LoadManifest(_localManifest, AssetBundleConst.AssetBundleFiles, isShipped: false);
        yield return LoadManifest(_remoteManifest, AssetBundleConst.AssetBundleRemoteFiles, isShipped: false);
        yield return LoadManifest(_oriRemoteManifest, AssetBundleConst.AssetBundleRemoteFiles, isShipped: true);
    }

    public IEnumerator LoadBuildInfo()
    {
        // Read once. After a failed read the field stays null, so a later call tries again.
        if (_buildInfo != null)
            yield break;
        var read = ReadText(Path.Combine(_streamingAssetsPath, AssetBundleConst.AssetBundleBuildInfo));
        yield return read.Done;
        if (read.Result != null)
            _buildInfo = new AssetBundleBuildInfo(read.Result);
    }

    public IEnumerator LoadManifest(AssetBundleFileManifest list, string fileName, bool isShipped)
    {
        var read = ReadText(GetConfigLocalURL(fileName, isShipped));
        yield return read.Done;
        // A file that could not be read is parsed as empty text, so the routine goes on without an
        // exception from the read.
        list.Parse(read.Result ?? "");
    }

    private static Background<string> ReadText(string path) => new(() => File.ReadAllText(path));

    public string GetConfigLocalURL(string fileName, bool isShipped)
    {
        string sign = _buildInfo?.configSign ?? "";
        if (fileName == AssetBundleConst.AssetBundleRemoteFiles)
        {
            // The stored sign belongs to the list accepted after a login. A shipped list skips it
            // and takes the sign of the build, as does a device that has none stored.
            string current = isShipped ? "" : DevicePrefs.GetString(PrefsKeys.RemoteConfigSignPrefKey, "");
            sign = current.Length > 0 ? current : _buildInfo?.remoteConfigSign ?? "";
        }
        string signed = AssetBundleFileInfo.GetSignedFileName(fileName, sign);
        string downloaded = Path.Combine(_persistentDataPath, signed);
        // The data folder is asked first, and the shipped folder is the answer even if the file is
        // missing there too.
        return File.Exists(downloaded) ? downloaded : Path.Combine(_streamingAssetsPath, signed);
    }

    public static bool IsRemoteFile(string name) => name.StartsWith(AssetBundleConst.RemoteBundlePrefix, StringComparison.Ordinal);

    public bool IsOriginFile(string name) => !IsRemoteFile(name) || _localRemoteBundleList.Contains(name);

    /// <summary>
    /// No disk is touched: the two lists count as shipped when their sign equals that of the build,
    /// and a bundle counts as shipped by its name alone.
    /// </summary>
    public bool IsFileExitsInStreamingPath(AssetBundleFileInfo info) => info.fileName switch
    {
        AssetBundleConst.AssetBundleFiles => _buildInfo?.configSign == info.sign,
        AssetBundleConst.AssetBundleRemoteFiles => _buildInfo?.remoteConfigSign == info.sign,
        _ => IsOriginFile(info.fileName),
    };

    public bool IsFileExists(AssetBundleFileInfo info) =>
        IsWhole(new FileInfo(Path.Combine(_persistentDataPath, info.signedFileName)), info) || IsFileExitsInStreamingPath(info);

    /// <summary>A file that was cut off is fetched again. The list tells the sizes of all others, and is small enough to be read.</summary>
    private static bool IsWhole(FileInfo file, AssetBundleFileInfo info) => file.Exists
        && (info.fileName == AssetBundleConst.AssetBundleRemoteFiles ? Signature(File.ReadAllBytes(file.FullName)) == info.sign : file.Length == (long)info.size);

    /// <summary>The list that counts for a bundle: shipped ones keep their shipped version, whatever the server lists.</summary>
    public AssetBundleFileManifest GetFileManifest(string name) =>
        !IsRemoteFile(name) ? _localManifest : _localRemoteBundleList.Contains(name) ? _oriRemoteManifest : _remoteManifest;

    public string GetFileLocalURL(string name)
    {
        // An unlisted name is logged and handed back unchanged, so callers get a text and not
        // null. The path is built without a look at whether the file has been downloaded.
        if (GetFileManifest(name).Find(name) is not { } info)
        {
            Debug.LogError($"{logTag} Get file localURL failed. FileName: {name}");
            return name;
        }
        return Path.Combine(IsFileExitsInStreamingPath(info) ? _streamingAssetsPath : _persistentDataPath, info.signedFileName);
    }

    /// <summary>
    /// An unlisted bundle gives 32 zeros and a logged error, never null.
    /// </summary>
    public string GetFileHash128(string name)
    {
        if (GetFileManifest(name).Find(name) is { } info)
            return info.hash128;
        Debug.LogError($"{logTag} Get AssetBundle hash128 failed. FileName:{name}");
        return new string('0', 32);
    }

    /// <summary>Whether a bundle, named by itself or by an asset folder, is listed and here.</summary>
    public bool IsFileExist(string? path)
    {
        if (string.IsNullOrEmpty(path))
            return false;
        string name = AssetPathRules.BundleOfFolder(path) ?? "";
        // The same choice of list as in the download routine, so both agree on what is already
        // here.
        var list = IsOriginFile(name) ? _oriRemoteManifest : _remoteManifest;
        if (list.Find(name) is { } info)
            return IsFileExists(info);
        Debug.LogError($"{logTag} The file path:{path} is not exist: {name}.");
        return false;
    }

    /// <summary>
    /// A root with or without its closing slash gives the same address; the result ends in a slash,
    /// so a signed file name can be appended directly.
    /// </summary>
    public static string GetFullRootURL(string appRoot) =>
        $"{(appRoot.EndsWith('/') ? appRoot : appRoot + "/")}{AssetBundleConst.AssetBundleFolder}/{Utils.GetPlatformFolder()}/";

    /// <summary>After a login: follows the server's present list of remote bundles.</summary>
    public IEnumerator CheckRemoteConfigFile(string appRoot, string configSign)
    {
        // Set before the checks below, because bundle downloads need it even when the list does
        // not change.
        _rootURL = GetFullRootURL(appRoot);
        // Takes signs of 16 characters or of 24 and more: 16 and 32 pass, 20 does not. The sign
        // becomes part of a file name, hence the second test.
        if (configSign.Length is not 16 and < 24 || !FileNames.IsPlain(configSign))
            yield break;
        var info = _remoteBundleFileInfo = new AssetBundleFileInfo(AssetBundleConst.AssetBundleRemoteFiles, configSign, ListFileSize);
        // Once the key is gone, GetConfigLocalURL falls back to the sign of the build until the
        // new list has been stored.
        if (info.sign != DevicePrefs.GetString(PrefsKeys.RemoteConfigSignPrefKey, ""))
            DevicePrefs.DeleteKey(PrefsKeys.RemoteConfigSignPrefKey);
        if (configSign == _buildInfo?.remoteConfigSign)
            yield break;
        if (!IsFileExists(info))
            yield return DownloadFile(info, null);
        // DownloadFile has no request here to report to, so the result is read from the disk. On
        // failure the list in memory stays as it was.
        if (!IsFileExists(info))
            yield break;
        // Must come before LoadManifest, which finds the new file through this stored sign.
        DevicePrefs.SetString(PrefsKeys.RemoteConfigSignPrefKey, info.sign);
        yield return LoadManifest(_remoteManifest, AssetBundleConst.AssetBundleRemoteFiles, isShipped: false);
    }
}
