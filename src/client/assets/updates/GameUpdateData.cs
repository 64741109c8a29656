namespace Snoutkin.Client;

/// <summary>What the account service says about this version and about the servers.</summary>
public sealed class GameUpdateData
{
    private const int VersionParts = 4;

    public string UpdateMsg { get; private set; } = "";
    public string PromptVersion { get; private set; } = "";
    public string ForceMinVersion { get; private set; } = "";
    public string ForceVersion { get; private set; } = "";

    /// <summary>Empty means the store's own page.</summary>
    public string DownloadUrl { get; private set; } = "";

    /// <summary>The servers are being worked on.</summary>
    public bool IsPause { get; private set; }
    public string Content { get; private set; } = "";
    public HotFix? HotFix { get; private set; }
    public string pkgVersion { get; private set; } = "4.7.0";

    /// <summary>What the answer leaves out stays as it was, but for the patch.</summary>
    public void ParseData(AccAppUpdateRsp? reply)
    {
        pkgVersion = GameConfig.Version;
        if (reply == null)
            return;
        if (reply.AppUpdate is { } update)
            (PromptVersion, ForceMinVersion, ForceVersion, DownloadUrl, UpdateMsg) =
                (update.PromptVersion, update.ForceMinVersion, update.ForceVersion, update.DownloadUrl, update.Content);
        if (reply.ServerInfo is { } server)
            (IsPause, Content) = (server.IsPause, server.Content);
        HotFix = reply.HotFix;
    }

    public bool IsUpdate => GetVersionCode(pkgVersion) < GetVersionCode(PromptVersion);

    public bool IsForceUpdate => GetVersionCode(pkgVersion) < GetVersionCode(ForceMinVersion) || GetVersionCode(pkgVersion) < GetVersionCode(ForceVersion);

    /// <summary>Two digits for each part; missing parts count as 0, and so does what is no number.</summary>
    public static long GetVersionCode(string version)
    {
        Debug.Log("version: " + version);
        var parts = version.Split('.');
        long code = 0;
        for (int i = 0; i < VersionParts; i++)
            code = code * 100 + (i < parts.Length && int.TryParse(parts[i], out int part) ? part : 0);
        return code;
    }
}
