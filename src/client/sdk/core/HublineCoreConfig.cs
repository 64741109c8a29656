using System.Net;

namespace Snoutkin.Client;

/// <summary>Which log server the kit talks to, and as which app.</summary>
public sealed class HublineCoreConfig
{
    private const long UsualPullInterval = 300_000;
    private static long s_pullInterval = UsualPullInterval;

    private HublineCoreConfig(string appId) => this.appId = appId;

    public string appId { get; }

    /// <summary>Never logged or shown.</summary>
    public string appSecret => DeploymentKeys.Current.LogServerSecret;

    /// <summary>The folder in which the kit keeps its files.</summary>
    public static string APPLICATION_PERSISTENT_DATA_PATH { get; set; } = "";

    /// <summary>The base address of the log server.</summary>
    public static string CGI_ROOT { get; private set; } = "";

    /// <summary>Milliseconds between two questions to the server. A server that names none keeps what was.</summary>
    public static long pullInterval
    {
        get => Volatile.Read(ref s_pullInterval);
        set => Volatile.Write(ref s_pullInterval, value > 0 ? value : pullInterval);
    }

    /// <returns>None without a server that may be trusted with logs.</returns>
    public static HublineCoreConfig? Load()
    {
        var config = JsonUtils.GetJson(JsonUtils.Parse(BuiltInText.Read(GameConfig.GameConfigFileName)), "app_config");
        CGI_ROOT = JsonUtils.GetString(config, "log_server").TrimEnd('/');
        s_pullInterval = UsualPullInterval;
        return IsSafe(CGI_ROOT) ? new HublineCoreConfig(JsonUtils.GetString(config, "log_app_id")) : null;
    }

    public static Task<HublineCoreConfig?> LoadAsync() => Task.Run(Load);

    /// <summary>Logs and tokens leave this machine only where nobody on the way can read them.</summary>
    public static bool IsSafe(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttps || (uri.Scheme == Uri.UriSchemeHttp && IsThisMachine(uri)));

    internal static bool IsThisMachine(Uri address) =>
        address.Host == "localhost" || (IPAddress.TryParse(address.Host.Trim('[', ']'), out var ip) && IPAddress.IsLoopback(ip));

    public override string ToString() => $"{nameof(HublineCoreConfig)}[{appId}]";
}
