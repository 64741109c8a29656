/*
 * Puts the log folder, Logs, below the application's persistent data path.
 */
namespace Snoutkin.Client;

public static class TKLoggerConfig
{
    public static string LOG_STORAGE_DIR => Path.Combine(HublineCoreConfig.APPLICATION_PERSISTENT_DATA_PATH, "Logs");
}
