/*
 * Fetches bundle files from the content server into the data folder. A wish enters a list sorted
 * by priority, DownloadNext starts the first one when a slot is free, and a routine repeats
 * DownloadFile until the file is here or the attempts are used up. DownloadFile tries local
 * copies, then joins or opens the SharedTransfer for the address, waits in Watch and lets Store
 * check and write the bytes. OnComplete frees the slot and goes on to the next wish only after a
 * success, so paths that give up for good call DownloadNext themselves. CheckRemoteConfigFile must
 * have set _rootURL before.
 */
using System.Collections;
using System.Security.Cryptography;

namespace Snoutkin.Client;

// The queue of downloads: by urgency, three at a time, with patience and repeats.
public sealed partial class AssetBundleManager
{
    private const int MaxDownloadFileCount = 3;
    private const float maxIdleTime = 15, MoreIdleTimeEachAttempt = 5, PauseBetweenAttempts = 0.5f;

    /// <summary>A login waits for the list of bundles, and goes on with the old one after so many seconds.</summary>
    private const float PatienceForList = 15;

    /// <summary>
    /// Kept in falling order of priority, so index 0 is the next to start.
    /// </summary>
    private readonly List<DownLoadFileInfo> _downloadFileList = [];
    /// <summary>
    /// One entry for each running attempt; its count is what the limit of three is measured
    /// against.
    /// </summary>
    private readonly List<DownloadFileRequest> _reuqestList = [];
    private readonly Dictionary<string, SharedTransfer> _downloadingRequestDict = [];

    /// <summary>What comes from one address, for all who want it at the same time.</summary>
    private sealed class SharedTransfer(WebRequest request)
    {
        public WebRequest Request { get; } = request;
        public int Waiting { get; set; }

        /// <summary>Megabytes are checked and written once, and the game goes on meanwhile.</summary>
        public Background<string>? Storing { get; set; }
    }

    /// <summary>Of those in a hurry only the newest waits; the one before hears at once that nothing comes.</summary>
    public void DownloadRemoteFile(DownLoadFileInfo info)
    {
        if (info.Priority == DownloadPriority.Insert && _downloadFileList.Find(static waiting => waiting.Priority == DownloadPriority.Insert) is { } older)
        {
            _downloadFileList.Remove(older);
            older.IsDropped = true;
            older.OnComplete?.Invoke(false);
        }
        // Goes before the first wish of lower priority, so equals keep their order of arrival: a
        // new 10 in [100, 10, 0] lands at index 2.
        int at = _downloadFileList.FindIndex(waiting => waiting.Priority < info.Priority);
        _downloadFileList.Insert(at < 0 ? _downloadFileList.Count : at, info);
        DownloadNext();
    }

    public void DownloadNext()
    {
        if (_downloadFileList.Count == 0 || _reuqestList.Count >= MaxDownloadFileCount)
            return;
        var info = _downloadFileList[0];
        _downloadFileList.RemoveAt(0);
        StartRoutine(DownloadRemoteFile(info.FileName, info.OnComplete, info.UpdateProgress, info.RetryTimes));
    }

    private IEnumerator DownloadRemoteFile(string fileName, Action<bool>? onComplete, Action<float, double, double>? progress, int attempts)
    {
        Debug.Log($"{logTag} DownloadRemoteFile start download file: {fileName}");
        string name = AssetPathRules.BundleOfFolder(fileName) ?? "";
        for (int attempt = 0; attempt < attempts; attempt++)
        {
            bool isHere = false;
            var request = new DownloadFileRequest();
            // Each attempt has its own request, which drops its callbacks once it has reported;
            // isHere carries the result out to the loop.
            request.SetCallback(success =>
            {
                isHere = success;
                onComplete?.Invoke(success);
            }, progress);
            _reuqestList.Add(request);
            if ((IsOriginFile(name) ? _oriRemoteManifest : _remoteManifest).Find(name) is not { } info)
            {
                Debug.LogError($"{logTag} The download file is not exist: {name}");
                // A failure does not pull the next wish, and no repeat can help a name that is not
                // listed, so DownloadNext is called here by hand.
                OnComplete(request, false);
                DownloadNext();
                yield break;
            }
            if (IsFileExists(info))
            {
                Debug.Log($"{logTag} File do not need download: {name}");
                OnComplete(request, true);
                yield break;
            }
            // Progress for a file that was not added is ignored by the request, so this must come
            // before DownloadFile.
            request.AddFileInfo(info);
            yield return DownloadFile(info, request, attempt);
            if (isHere)
            {
                Debug.Log($"{logTag} download file {fileName}  success ");
                yield break;
            }
            Debug.Log($"{logTag} retry {attempt}  times to download");
            yield return Yielders.GetWaitForSeconds(PauseBetweenAttempts);
        }
        Debug.LogWarning($"{logTag} retried {attempts}  times still download failed ");
        onComplete?.Invoke(false);
        DownloadNext();
    }

    private IEnumerator DownloadFile(AssetBundleFileInfo info, DownloadFileRequest? request, int attempt = 0)
    {
        // Both cases need no network: the file is shipped, or a whole copy could be moved out of
        // the temp folder.
        if (IsFileExitsInStreamingPath(info) || TakeFromTempFolder(info))
        {
            request?.UpdateProgress(info, info.size);
            OnComplete(request, true);
            yield break;
        }
        string location = _rootURL + info.signedFileName;
        Debug.Log($"{logTag} Start load file: {location}");
        // Without a request Watch sets no idle limit, so the list of bundles hands its patience to
        // the WebRequest itself.
        if (!_downloadingRequestDict.TryGetValue(location, out var shared))
            _downloadingRequestDict[location] = shared = new SharedTransfer(WebRequest.Get(location, request == null ? PatienceForList : 0));
        var transfer = shared.Request;
        shared.Waiting++;
        try
        {
            // The idle limit grows with each attempt: 15, 20 and 25 seconds for attempts 0, 1 and
            // 2.
            yield return Watch(transfer, info, request, maxIdleTime + MoreIdleTimeEachAttempt * attempt);
            // The first to get here starts the storing and the others wait for the same one, so
            // the file is not written twice at once.
            if (transfer.IsSuccess && !IsFileExists(info))
                yield return (shared.Storing ??= new Background<string>(() => Store(info, transfer.Bytes))).Done;
        }
        finally
        {
            // Stands in a finally block so that the count of those waiting also falls when an
            // exception ends the wait.
            Leave(location, shared);
        }
        if (!transfer.IsDone)
        {
            Debug.Log($"{logTag} file: {info.fileName} time out! ");
            OnComplete(request, false);
            yield break;
        }
        // Store answers an empty text for success and a message for the failures it expects; a
        // null Result means that it threw, and then Error has the message.
        string error = !transfer.IsSuccess ? transfer.Error.Length > 0 ? transfer.Error : $"HTTP {transfer.Status}"
            : shared.Storing is { } storing ? storing.Result ?? storing.Error!.Message : "";
        if (error.Length > 0)
        {
            OnComplete(request, false);
            Debug.LogError($"{logTag} Download file[{info.fileName}] failed. Error:{error}");
            yield break;
        }
        // Watch reports only while the transfer runs, so the last bytes are added here to bring
        // the progress to its end.
        request?.UpdateProgress(info, info.size);
        OnComplete(request, true);
        Debug.Log($"{logTag} Download file success: {info.fileName}");
    }

    /// <summary>Ends when the transfer is done, or when nothing has come for too long.</summary>
    private static IEnumerator Watch(WebRequest transfer, AssetBundleFileInfo info, DownloadFileRequest? request, float patience)
    {
        long loaded = 0;
        // The clock starts with the call, so a server that sends no first byte also uses up the
        // patience. Unscaled time is used, so a change of game speed does not shift the limit.
        double lastChange = GameTime.UnscaledNow;
        while (!transfer.IsDone)
        {
            request?.UpdateProgress(info, (ulong)transfer.LoadedBytes);
            if (transfer.LoadedBytes != loaded)
                (loaded, lastChange) = (transfer.LoadedBytes, GameTime.UnscaledNow);
            else if (request is { Progress: < 1 } && GameTime.UnscaledNow - lastChange > patience)
                yield break;
            yield return null;
        }
    }

    /// <summary>Puts a whole and undamaged file into its place. Answers what went wrong, or nothing.</summary>
    private string Store(AssetBundleFileInfo info, byte[] bytes)
    {
        // Checked before writing, so bytes with another signature never reach the data folder.
        if (Signature(bytes) != info.sign)
            return "the file is not the one that the list names";
        try
        {
            SafeFile.Write(Path.Combine(_persistentDataPath, info.signedFileName), bytes);
            return "";
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return e.Message;
        }
    }

    /// <summary>
    /// The hex digest goes through AssetBundleFileInfo so that it takes the same form as the signs
    /// it is compared with.
    /// </summary>
    private static string Signature(byte[] bytes) =>
        new AssetBundleFileInfo("", Convert.ToHexStringLower(MD5.HashData(bytes)), 0).sign;

    /// <summary>A file that an earlier run left behind between download and move.</summary>
    private bool TakeFromTempFolder(AssetBundleFileInfo info)
    {
        string left = Path.Combine(_downloadPath, info.signedFileName);
        if (!FileEx.Exists(left))
            return false;
        // A leftover counts only if its signature fits. Otherwise it is deleted, and the caller
        // goes on to download.
        bool isWhole = Signature(FileEx.ReadAllBytes(left)) == info.sign;
        if (isWhole)
            FileEx.Move(left, Path.Combine(_persistentDataPath, info.signedFileName));
        else
            FileEx.DeleteSafe(left);
        return isWhole;
    }

    private void OnComplete(DownloadFileRequest? request, bool success)
    {
        if (request != null)
        {
            // The slot is freed before the callback and before DownloadNext, which would otherwise
            // still count this attempt.
            _reuqestList.Remove(request);
            request.OnComplete(success);
        }
        if (success)
            DownloadNext();
    }

    /// <summary>Who loses patience leaves the transfer to the others; the last one ends it.</summary>
    private void Leave(string location, SharedTransfer transfer)
    {
        // A finished transfer is taken out by the first who leaves, so a later wish opens a new
        // one; those still waiting hold their own reference.
        if (--transfer.Waiting > 0 && !transfer.Request.IsDone)
            return;
        // Another transfer may have been opened for this address in the meantime, and only our own
        // entry may be removed.
        if (_downloadingRequestDict.GetValueOrDefault(location) == transfer)
            OnRemoveURLFromDict(location);
        if (!transfer.Request.IsDone)
            transfer.Request.Cancel();
    }

    private void OnRemoveURLFromDict(string location) => _downloadingRequestDict.Remove(location);
}
