/*
 * Stores the server type, and for development servers the address, and then quits, because the
 * choice is applied while the configuration loads. GameDebuger calls Handle with what follows the
 * command; an empty argument does nothing.
 */
namespace Snoutkin.Client;

/// <summary>Chooses the servers of the next start.</summary>
internal static class GameCommandCgi
{
    private const string Dev = "dev";

    public static void Handle(string argument)
    {
        // The argument arrives in upper case, while the names below are in lower case.
        string type = argument.ToLowerInvariant();
        if (type.Length == 0)
            return;
        if (type.StartsWith(Dev, StringComparison.Ordinal))
        {
            // "dev abc" and "devabc" both give "abc"; a plain "dev" gives an empty name.
            SetDevelopCgi(type[Dev.Length..].Trim());
            type = Dev;
        }
        ChangeTo(type);
    }

    /// <summary>A short name, or an address. Without either the stored address stays.</summary>
    private static void SetDevelopCgi(string server)
    {
        if (server.Length == 0)
            return;
        if (!GameConfig.DevServers.TryGetValue(server, out var address))
            address = server.Contains("://") ? server : "http://" + server;
        DevicePrefs.SetString(PrefsKeys.DevelopCgi, address);
    }

    private static void ChangeTo(string type)
    {
        var cgi = type switch
        {
            "test" => CgiType.Test,
            "pre" => CgiType.Pre,
            "release" => CgiType.Release,
            Dev => CgiType.Develop,
            _ => CgiType.Default,
        };
        // An unknown word removes the stored type, which brings back the build's own.
        if (cgi == CgiType.Default)
            DevicePrefs.DeleteKey(PrefsKeys.GameCgiType);
        else
            DevicePrefs.SetInt(PrefsKeys.GameCgiType, (int)cgi);
        DevicePrefs.Save();
        Utils.QuitGame();
    }
}
