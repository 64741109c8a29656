/*
 * Builds a fresh RuntimeInfo on each call from the network state, the stored locale, the local
 * time zone and the current player. The locale is not looked up here but taken from its property,
 * so it has to be set before the first record is made.
 */
namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>What can change while the program runs: the network, the language, the player.</summary>
public static class DeviceInfoCollector
{
    /// <summary>
    /// The key is the part of the locale before the first hyphen, and case matters: "pt-BR" is
    /// looked up as "pt" and gives Portuguese. A code that is not listed gives Unknown.
    /// </summary>
    private static readonly Dictionary<string, string> Languages = new()
    {
        ["af"] = "Afrikaans", ["ar"] = "Arabic", ["eu"] = "Basque", ["be"] = "Belarusian", ["bg"] = "Bulgarian", ["ca"] = "Catalan", ["zh"] = "Chinese",
        ["cs"] = "Czech", ["da"] = "Danish", ["nl"] = "Dutch", ["en"] = "English", ["et"] = "Estonian", ["fo"] = "Faroese", ["fi"] = "Finnish",
        ["fr"] = "French", ["de"] = "German", ["el"] = "Greek", ["he"] = "Hebrew", ["is"] = "Icelandic", ["id"] = "Indonesian", ["it"] = "Italian",
        ["ja"] = "Japanese", ["ko"] = "Korean", ["lv"] = "Latvian", ["lt"] = "Lithuanian", ["no"] = "Norwegian", ["nb"] = "Norwegian", ["pl"] = "Polish",
        ["pt"] = "Portuguese", ["ro"] = "Romanian", ["ru"] = "Russian", ["sr"] = "SerboCroatian", ["hr"] = "SerboCroatian", ["sk"] = "Slovak",
        ["sl"] = "Slovenian", ["es"] = "Spanish", ["sv"] = "Swedish", ["th"] = "Thai", ["tr"] = "Turkish", ["uk"] = "Ukrainian", ["vi"] = "Vietnamese",
        ["hu"] = "Hungarian",
    };

    /// <summary>Only the main thread may ask the system.</summary>
    internal static string Locale { get; set; } = "";

    /// <summary>
    /// TimeZone gets the whole hours of the standard offset, without daylight saving: +05:30
    /// becomes 5 and -03:30 becomes -3.
    /// </summary>
    public static RuntimeInfo GetRuntimeInfo()
    {
        return new RuntimeInfo
        {
            NetworkType = TKNetworkWatcher.Instance.internetReachability switch
            {
                ReachabilityState.ViaCarrierDataNetwork => NetworkType.Mobile,
                ReachabilityState.ViaLocalAreaNetwork => NetworkType.Wifi,
                _ => NetworkType.None,
            },
            Locale = Locale,
            Language = Languages.GetValueOrDefault(Locale.Split('-')[0], "Unknown"),
            TimeZone = Clock.Provider.LocalTimeZone.BaseUtcOffset.Hours,
            GameUID = NetStatPlugin.PlayerID ?? "",
        };
    }
}
