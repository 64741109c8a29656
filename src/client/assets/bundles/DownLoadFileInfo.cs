namespace Snoutkin.Client;

/// <summary>How urgent a download is; higher goes first.</summary>
public static class DownloadPriority
{
    public const int Auto = -100;
    public const int Default = 0;
    public const int Fire = 10;
    public const int Steal = 11;

    /// <summary>The newest wish of this kind replaces those that still wait.</summary>
    public const int Insert = 100;
}

/// <summary>A bundle that somebody wants from the content server. Two wishes for the same file are equal.</summary>
public sealed class DownLoadFileInfo(string fileName, Action<bool>? onComplete = null, Action<float, double, double>? updateProgress = null,
    int priority = DownloadPriority.Default, int retryTimes = 3) : IEquatable<DownLoadFileInfo>
{
    /// <summary>The bundle's name or an asset folder that names it.</summary>
    public string FileName { get; } = fileName;
    public int Priority { get; } = priority;

    /// <summary>Told false after every failed attempt and once more at the end, true when the file is here.</summary>
    public Action<bool>? OnComplete { get; set; } = onComplete;
    public Action<float, double, double>? UpdateProgress { get; set; } = updateProgress;

    /// <summary>A newer wish has taken its place: no attempt follows.</summary>
    public bool IsDropped { get; set; }

    /// <summary>The number of attempts.</summary>
    public int RetryTimes { get; } = retryTimes;

    public bool Equals(DownLoadFileInfo? other) => other != null && other.FileName == FileName;
    public override bool Equals(object? obj) => Equals(obj as DownLoadFileInfo);
    public override int GetHashCode() => FileName.GetHashCode(StringComparison.Ordinal);
}

/// <summary>One attempt at one or more files: adds up their progress and reports its end once.</summary>
public sealed class DownloadFileRequest
{
    private readonly Dictionary<string, ulong> _loadedBytesDict = [];
    private Action<bool>? _onComplete;
    private Action<float, double, double>? _updateProgress;
    private ulong _totalBytes;

    public Dictionary<string, AssetBundleFileInfo> fileInfoDict { get; } = [];

    public ulong totalBytes
    {
        get
        {
            if (_totalBytes == 0)
                foreach (var info in fileInfoDict.Values)
                    _totalBytes += info.size;
            return _totalBytes;
        }
    }

    public float Progress { get; private set; }

    public void SetCallback(Action<bool>? onComplete, Action<float, double, double>? updateProgress) =>
        (_onComplete, _updateProgress) = (onComplete, updateProgress);

    public void AddFileInfo(AssetBundleFileInfo info)
    {
        fileInfoDict[info.fileName] = info;
        _loadedBytesDict[info.fileName] = 0;
        _totalBytes = 0;
    }

    public void UpdateProgress(AssetBundleFileInfo info, ulong loadedBytes)
    {
        if (!_loadedBytesDict.TryGetValue(info.fileName, out ulong known) || known == loadedBytes)
            return;
        _loadedBytesDict[info.fileName] = loadedBytes;
        ulong loaded = 0;
        foreach (ulong bytes in _loadedBytesDict.Values)
            loaded += bytes;
        Progress = totalBytes == 0 ? 1 : Math.Min(1, (float)((double)loaded / totalBytes));
        _updateProgress?.Invoke(Progress, loaded, totalBytes);
    }

    public void OnComplete(bool success)
    {
        var callback = _onComplete;
        Dispose();
        callback?.Invoke(success);
    }

    public void Dispose() => (_onComplete, _updateProgress) = (null, null);
}
