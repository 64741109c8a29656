namespace Snoutkin.Client;

/// <summary>What every web request tells about the player and this client, as it is at the moment of asking.</summary>
public static class NetworkParam
{
    public static string MtKey => Global.UserData.MtKey;
    public static string Skey => Global.UserData.Skey;
    public static string CgiBaseUrl => GameConfig.CgiBaseUrl;
    public static string Version => GameConfig.Version;
    public static string Device => GameConfig.Device;
    public static string Channel => GameConfig.Channel;
    public static int Uid => Global.UserData.Uid;

    /// <summary>As the servers call it, not as the player does.</summary>
    public static string CurrentLanguage => SupportedLanguages.ConvertToServerLang(Language.CurrentLanguage);

    public const string CommonPbUrl = URLs.GatewayRpc;

    public static string GetReportLang() => CurrentLanguage;

    /// <summary>Where notices come from; empty when the login named no address.</summary>
    public static string GetSocketUrl() => Global.UserData.SocketUrlList.FirstOrDefault() ?? "";
}
