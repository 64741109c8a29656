namespace Snoutkin.Client;

/// <summary>Where the client's files lie.</summary>
public static class AppFolders
{
    /// <summary>What comes with the program: bundles and their lists.</summary>
    public static string StreamingAssets { get; set; } = Path.Combine(AppContext.BaseDirectory, "Assets");

    /// <summary>What the client keeps between runs. Two clients on one machine need one each.</summary>
    public static string PersistentData { get; set; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Snoutkin");
}
