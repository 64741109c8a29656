using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Tells the player about the result codes of web requests.</summary>
public static class ErrorCodeHelper
{
    /// <summary>
    /// Only the built-in texts count: the remote ones may not be there while the network fails. Most codes mean the same on both
    /// roads, and their words stand once, with those of the game socket.
    /// </summary>
    public static string? GetErrorMessage(int errorCode, bool useDefaultWhenNotFound)
    {
        string code = errorCode.ToString(CultureInfo.InvariantCulture);
        string? key = Array.Find(["E." + code, "ERROR." + code], Language.ContainsKey);
        string? text = key == null ? null : Language.GetText(key, true);
        return !string.IsNullOrEmpty(text) || !useDefaultWhenNotFound ? text
            : errorCode == HTTP.UnknowErrorCode ? NetworkUtils.GetBadNetworkText() : $"{NetworkUtils.GetBadNetworkText()}({errorCode})";
    }

    public static void ProcessErrorCodeGenerally(int errorCode, string? msgPrefix, params object?[] paramList)
    {
        string? message = GetErrorMessage(errorCode, true);
        if (!string.IsNullOrEmpty(message))
            // Without parameters a brace is only a brace.
            NetworkUtils.Tell(paramList.Length == 0 ? message : StringUtils.Format(message, paramList));
        Debug.LogError($" {msgPrefix} ErrorCode:{errorCode}");
    }
}
