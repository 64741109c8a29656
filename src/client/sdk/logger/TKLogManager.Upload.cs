namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;
using static TKLoggerConfig;

// What the log server asks for goes there, file by file.
public sealed partial class TKLogManager
{
    private const int MostAttemptsInAll = 10, AttemptsInAPass = 3, UploadSeconds = 300;

    private async Task CheckUploadWorkerLoop(CancellationToken cancellationToken)
    {
        while (true)
        {
            await uploadFilesTrigger.WaitAsync(cancellationToken);
            try
            {
                s_logger.Debug("checking upload ..");
                if (string.IsNullOrEmpty(gamePlayerUID))
                    s_logger.Debug("player not login");
                else if (uploadTimeStart <= 0 || uploadTimeEnd <= 0)
                    s_logger.Debug("upload time not set");
                else
                    await UploadWanted(cancellationToken);
            }
            catch (Exception e) when (!cancellationToken.IsCancellationRequested)
            {
                s_logger.Warn(e);
            }
        }
    }

    private async Task UploadWanted(CancellationToken cancellationToken)
    {
        long start = ToCompareNumber(TKTimeUtils.UnixMsToDateTime(Math.Min(uploadTimeStart, uploadTimeEnd)));
        long end = ToCompareNumber(TKTimeUtils.UnixMsToDateTime(Math.Max(uploadTimeStart, uploadTimeEnd)));
        foreach (var file in FilesIn(LOG_STORAGE_DIR))
            if (file.Name != writingFileName && ParseLoggerFileName(file.Name) is var hour && hour >= start && hour <= end && hour > 0)
                await TryUpload(file, cancellationToken);
    }

    /// <summary>A file that is locked or has gone holds up none of the others.</summary>
    private async Task TryUpload(FileInfo file, CancellationToken cancellationToken)
    {
        try
        {
            if (file.Length == 0)
                DeleteLogFileForReason(file, "empty");
            else
                await UploadLogFile(file, cancellationToken);
        }
        catch (Exception e) when (!cancellationToken.IsCancellationRequested)
        {
            s_logger.Warn(e);
        }
    }

    /// <summary>Three attempts, and one in each later pass when it has failed too often.</summary>
    private async Task UploadLogFile(FileInfo file, CancellationToken cancellationToken)
    {
        string key = PERSIST_KEY_LOG_UPLOAD_FAILED_COUNT_ + file.Name;
        s_logger.Info("Upload log file -> " + file.Name);
        while (!await UploadSingleLogFileAsync(file))
        {
            int count = DevicePrefs.GetInt(key) + 1;
            DevicePrefs.SetInt(key, count);
            int attempt = count % AttemptsInAPass;
            if (count >= MostAttemptsInAll || attempt == 0)
            {
                s_logger.Info(count >= MostAttemptsInAll ? $"total retried {count}, skip.." : "out of session retry times, skip..");
                return;
            }
            s_logger.Info($"session retried {attempt}, waitting {attempt + 2}s");
            await Awaiters.Seconds(attempt + 3, cancellationToken);
        }
        DeleteLogFileForReason(file, "uploaded");
    }

    private async Task<bool> UploadSingleLogFileAsync(FileInfo file)
    {
        string owner = file.Directory!.Name;
        var form = new MultipartFormDataContent();
        foreach (var (name, value) in new[]
        {
            ("UID", owner == Path.GetFileName(LOG_STORAGE_DIR) ? DevicePrefs.GetString(PERSIST_KEY_LAST_LOGIN_PLAYER_UID) : owner),
            ("Platform", gamePlatform ?? DevicePrefs.GetString(PERSIST_KEY_LAST_LOGIN_PLATFORM, "unknown")),
            ("Env", gameEnvironment ?? DevicePrefs.GetString(PERSIST_KEY_LAST_LOGIN_ENV, "unknown")),
            ("FileCheckSum", TKCryptoUtils.MD5File16(file.FullName)),
        })
            form.Add(new StringContent(value), name);
        form.Add(new StreamContent(new FileStream(file.FullName, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete)), "LogFile", file.Name);
        var answer = await HublineAnswer.Post($"{HublineCoreConfig.CGI_ROOT}/client_log_report?AccessToken={ctx.sessionMgr.accessToken}", form, UploadSeconds);
        return answer.Read(LogSrvClientLogReportRsp.Parser, s_logger, "upload") is { Head.Code: 0 };
    }
}
