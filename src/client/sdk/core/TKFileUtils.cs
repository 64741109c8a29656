namespace Snoutkin.Client;

public static class TKFileUtils
{
    private static readonly ITKLogger s_logger = TKLogger.GetLogger(nameof(TKFileUtils));

    /// <param name="storageDir">Within the folder of the kit's files, or a whole path.</param>
    public static DirectoryInfo GetOrCreatePersistDirectory(string storageDir)
    {
        string path = Path.Combine(HublineCoreConfig.APPLICATION_PERSISTENT_DATA_PATH, storageDir);
        if (!Directory.Exists(path))
            s_logger.Debug(() => "Create directory " + Path.GetRelativePath(HublineCoreConfig.APPLICATION_PERSISTENT_DATA_PATH, path));
        return Directory.CreateDirectory(path);
    }
}
