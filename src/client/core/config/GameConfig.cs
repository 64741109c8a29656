/*
 * Holds the client's configuration and works out which servers it talks to. InitGameConfig reads
 * one built-in JSON text, copies its sections into static properties, and then lets
 * ModifyCgiByCgiType replace the report and game addresses according to GameSettings.GameCgiType.
 * Until it has run, the addresses and the channel are empty, so it must come before code that
 * sends requests or asks UnionChannel. CdnUrl, which the picture addresses build on, is not filled
 * here and has to be set separately. IsTwIos depends on the device and country instead of the
 * JSON.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The configuration of the client: what the build brings, and the addresses that the servers hand out.</summary>
public static partial class GameConfig
{
    public const int TargetFrameRate = GameTime.FramesPerSecond;
    public const float DefaultTimeout = 10;
    public const string GameConfigFileName = "GameConfig/Game";

    /// <summary>Where remote pictures lie below the content root.</summary>
    public const string DefaultDirectoryName = "img/changeLog/";

    public static readonly Vec2 ReferenceResolution = Screens.Size;

    /// <summary>
    /// Starts as the address from app_config; GetCgi replaces it for test, pre and develop builds.
    /// </summary>
    public static string CgiBaseUrl { get; set; } = "";
    public static string DomainUrl { get; set; } = "";
    public static string BlipaySignUrl { get; set; } = "";
    /// <summary>
    /// Must end in a slash, because GetCdnImageUrl puts nothing between it and the directory.
    /// </summary>
    public static string CdnUrl { get; set; } = "";
    public static string AppRootUrl { get; set; } = "";
    /// <summary>
    /// Becomes the first part of the host name in test and pre addresses, so it has to be read
    /// before GetCgi runs.
    /// </summary>
    public static string AppPlatform { get; set; } = "";

    /// <summary>The server's offset from UTC in whole hours.</summary>
    public static int TimeZone { get; set; } = 1;

    public static string FanPageUrl { get; set; } = "";
    public static string AppStoreId { get; set; } = "";

    /// <summary>Where players rate the game.</summary>
    public static string StoreUrl { get; private set; } = "";
    public static string ReportCgi { get; set; } = "";

    /// <summary>Where support receives log files.</summary>
    public static string LogReportCgi { get; private set; } = "";

    /// <summary>The app's token at the attribution service.</summary>
    public static string AttributionApp { get; private set; } = "";

    /// <summary>The tokens of the events that the service knows.</summary>
    public static Dictionary<string, string> AttributionEvents { get; internal set; } = [];
    public static string FacebookCgi { get; set; } = "";
    public static string IronsrcAppkey { get; set; } = "";
    public static string WebShopUrl { get; set; } = "";

    /// <summary>The payment providers' hosts; without them the game's own servers stand for them.</summary>
    public static string PayCgi { get; private set; } = "";
    public static string CheckoutCgi { get; private set; } = "";

    /// <summary>The game's number at the provider.</summary>
    public static string PayServiceId { get; private set; } = "";
    public static string EnviromentName { get; set; } = "";

    // The servers of the other build types.
    public static string PrivacyPolicyUrl { get; private set; } = "";
    public static string TestReportCgi { get; private set; } = "";
    public static string PreReportCgi { get; private set; } = "";
    public static string TestCgiDomain { get; private set; } = "";
    public static string RefactorTestCgiDomain { get; private set; } = "";
    public static string PreCgiDomain { get; private set; } = "";

    /// <summary>Development servers by their short names.</summary>
    public static Dictionary<string, string> DevServers { get; private set; } = [];

    /// <summary>
    /// When true, IsTwIos() answers true without looking at the device or the country.
    /// </summary>
    public static bool isTwIos;

    private static string s_appChannel = "";

    /// <summary>
    /// Empty until InitGameConfig has run; after that the configured channel, or the platform name
    /// from Device if the configuration names none.
    /// </summary>
    public static string Channel => s_appChannel;

    /// <summary>Shared with the chat server.</summary>
    public static string XOR_KEY_FOR_IM => DeploymentKeys.Current.ChatKey;

    public static void InitGameConfig()
    {
        // Null when the text is missing or empty.
        var text = ReadJsonDataFromFile(GameConfigFileName);
        var config = JsonUtils.GetJson(text, "app_config");
        CgiBaseUrl = JsonUtils.GetString(config, "cgi");
        s_appChannel = JsonUtils.GetString(config, "app_channel");
        AppPlatform = JsonUtils.GetString(config, "app_platform");
        FanPageUrl = JsonUtils.GetString(config, "fan_page_url");
        AppStoreId = JsonUtils.GetString(config, "app_store_id");
        ReportCgi = JsonUtils.GetString(config, "report_cgi");
        LogReportCgi = JsonUtils.GetString(config, "log_report_cgi");
        FacebookCgi = JsonUtils.GetString(config, "fb_cgi");
        (PayCgi, CheckoutCgi, PayServiceId) = (JsonUtils.GetString(config, "pay_cgi"), JsonUtils.GetString(config, "checkout_cgi"), JsonUtils.GetString(config, "pay_sid"));
        // Must follow AppStoreId, which goes into StoreUrl, and precede ModifyCgiByCgiType, which
        // picks from the test and pre addresses read here.
        ReadOtherServers(JsonUtils.GetJson(text, "other_servers"));
        DevServers = ReadTexts(text, "dev_servers");
        AttributionApp = JsonUtils.GetString(config, "attribution_app");
        AttributionEvents = ReadTexts(text, "attribution_events");
        Debug.Log(StringUtils.Format("FacebookCgi: {0} AppPlatform: {1}, isTwIos:{2}", FacebookCgi, AppPlatform, isTwIos));
        // Runs once the defaults and the other servers are in place: it overwrites the former with
        // the latter, and a later read of app_config would undo its choice.
        ModifyCgiByCgiType();
        if (s_appChannel.Length == 0)
            s_appChannel = Device;
        // The key ends in the lower-case platform name, so one configuration can hold a separate
        // app key for each platform.
        IronsrcAppkey = JsonUtils.GetString(config, "ironsrc_appkey_" + Device);
    }

    private static void ReadOtherServers(JToken? servers)
    {
        PrivacyPolicyUrl = JsonUtils.GetString(servers, "privacy_policy");
        StoreUrl = StringUtils.Format("{0}store/apps/details?id={1}", JsonUtils.GetString(servers, "store"), AppStoreId);
        TestReportCgi = JsonUtils.GetString(servers, "test_report_cgi");
        PreReportCgi = JsonUtils.GetString(servers, "pre_report_cgi");
        TestCgiDomain = JsonUtils.GetString(servers, "test_domain");
        RefactorTestCgiDomain = JsonUtils.GetString(servers, "refactor_test_domain");
        PreCgiDomain = JsonUtils.GetString(servers, "pre_domain");
    }

    /// <summary>
    /// A missing key, or a value that is no JSON object, gives an empty dictionary, so lookups need
    /// no null check. Names keep their case and are compared exactly: GameCommandCgi looks up
    /// DevServers in lower case, so those names must be written in lower case to be found.
    /// </summary>
    private static Dictionary<string, string> ReadTexts(JToken? config, string key) =>
        (JsonUtils.GetJson(config, key) as JObject)?.Properties().ToDictionary(p => p.Name, p => JsonUtils.ToString(p.Value)) ?? [];

    public static JToken? ReadJsonDataFromFile(string fileName)
    {
        // Without a name nothing is read and no warning is logged, unlike a name whose text is
        // missing or empty.
        if (string.IsNullOrEmpty(fileName))
            return null;
        string? text = BuiltInText.Read(fileName);
        if (string.IsNullOrEmpty(text))
        {
            Log.Warning(StringUtils.Format("load {0} fail!", fileName));
            return null;
        }
        var json = JsonUtils.Parse(text);
        // The log is uploaded, and the text holds keys: only what is there, not what it says.
        Log.Info(StringUtils.Format("{0} content : \n{1}", fileName, DescribeValues(json)));
        return json;
    }

    /// <summary>
    /// Lists the path and text length of each plain value below the root: a value at a.b whose text
    /// has 3 characters appears as a.b(3). Null, or a root that is itself a plain value, gives an
    /// empty string.
    /// </summary>
    private static string DescribeValues(JToken? json) => string.Join(", ",
        (json as JContainer)?.DescendantsAndSelf().OfType<JValue>().Select(v => $"{v.Path}({JsonUtils.ToString(v).Length})") ?? []);

    public static void ModifyCgiByCgiType()
    {
        var type = GameSettings.GameCgiType;
        Log.Info("modify cgi.type : " + type);
        // The last arm keeps the address from app_config, which is how a release build reports to
        // its own server.
        ReportCgi = type switch
        {
            CgiType.Test or CgiType.RefactorTest or CgiType.Develop => TestReportCgi,
            CgiType.Pre => PreReportCgi,
            _ => ReportCgi,
        };
        GetCgi();
    }

    /// <summary>
    /// Test and pre addresses are built from scratch, so repeated calls give the same result.
    /// Develop takes the address stored by GameCommandCgi and falls back to the present one if
    /// nothing or an empty text is stored. The last arm keeps whatever is set, so going back from
    /// test to release needs InitGameConfig to run again, as it does after a restart.
    /// </summary>
    public static void GetCgi() => CgiBaseUrl = GameSettings.GameCgiType switch
    {
        CgiType.Test => $"https://{AppPlatform}.{TestCgiDomain}/",
        CgiType.Pre => $"https://{AppPlatform}.{PreCgiDomain}/",
        CgiType.Develop => DevicePrefs.GetString(PrefsKeys.DevelopCgi, CgiBaseUrl) is { Length: > 0 } own ? own : CgiBaseUrl,
        _ => CgiBaseUrl,
    };

    /// <summary>
    /// Joined without separators: DefaultDirectoryName and "a.png" give the content root followed
    /// by "img/changeLog/a.png".
    /// </summary>
    public static string GetCdnImageUrl(string imageName, string directoryName) => CdnUrl + directoryName + imageName;

    /// <summary>The content root up to its first "cdn"; all of it when there is none.</summary>
    public static string CdnRoot => CdnUrl.IndexOf("cdn", StringComparison.Ordinal) is var at and >= 0 ? CdnUrl[..at] : CdnUrl;

    public static Vec2 GetResolution() => Utils.GetResolution();

    /// <summary>
    /// The flag decides first. Without it the answer is true just for an iPhone whose country is
    /// not "cn".
    /// </summary>
    public static bool IsTwIos()
    {
        if (isTwIos)
        {
            Debug.Log("[GameConfig] isTwIos true");
            return true;
        }
        if (!Utils.IsIPhone())
        {
            Debug.Log("[GameConfig] Not IPhonePlayer");
            return false;
        }
        // An exact comparison, so an empty country also counts as different from "cn".
        if (Global.Country != "cn")
            return true;
        Debug.Log("[GameConfig] country is not match, country:" + Global.Country);
        return false;
    }
}

/// <summary>
/// Compares the channel exactly and with regard to case, so these checks are false until
/// InitGameConfig has set it.
/// </summary>
public static class UnionChannel
{
    public static bool IsOppo() => GameConfig.Channel == "oppo";
    public static bool IsVivo() => GameConfig.Channel == "vivo";
    public static bool IsXiaoMi() => GameConfig.Channel == "mi";
}
