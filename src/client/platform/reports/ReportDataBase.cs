/*
 * Builds one line of text for the data centre: a common header of 13 columns, then the record's
 * own content, joined by '|'. ReportHelper calls GetReportString, which puts GetCommonHeaderString
 * before the virtual FormatContent and encodes the whole. ReportData_UserAction gathers its values
 * through setters and lays them out in its own FormatContent, so the setters must run before the
 * record is sent. Columns are known by position: their order is fixed, and a value must come
 * without the '|' sign.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace Snoutkin.Client;

/// <summary>A line for one of the data centre's tables.</summary>
public class ReportDataBase(string tableName, params string[] values)
{
    private static readonly Dictionary<PayChannelType, string> payChannelMap = new()
    {
        [PayChannelType.Maxis] = ReportLocalPayChannel.Coda_Maxis,
        [PayChannelType.Digi] = ReportLocalPayChannel.Coda_Digi,
        [PayChannelType.Celcom] = ReportLocalPayChannel.Coda_Celcom,
        [PayChannelType.Umobile] = ReportLocalPayChannel.Coda_Umobile,
        [PayChannelType.Boost] = ReportLocalPayChannel.Coda_Boost,
        [PayChannelType.TouchNGo] = ReportLocalPayChannel.Coda_TouchNGo,
        [PayChannelType.Telkomsel] = ReportLocalPayChannel.Coda_Telkomsel,
        [PayChannelType.Indosat] = ReportLocalPayChannel.Coda_Indosat,
        [PayChannelType.XL] = ReportLocalPayChannel.Coda_XL,
        [PayChannelType.TriIndonesia] = ReportLocalPayChannel.Coda_TriIndonesia,
        [PayChannelType.GOPAY] = ReportLocalPayChannel.Coda_GOPAY,
        [PayChannelType.OVO] = ReportLocalPayChannel.Coda_OVO,
        [PayChannelType.DANA] = ReportLocalPayChannel.Coda_DANA,
        [PayChannelType.ShopeePay] = ReportLocalPayChannel.Coda_ShopeePay,
        [PayChannelType.Applepay] = ReportLocalPayChannel.Offical,
        [PayChannelType.Googlepay] = ReportLocalPayChannel.Offical,
    };

    /// <summary>
    /// Filled on the first read and kept for this record; another record asks the device again.
    /// </summary>
    private string? s_deviceModelAndOperatingSystem;

    public string TableName { get; } = tableName;

    /// <summary>
    /// Commas in the model become dots, so "iPhone10,6" is written as "iPhone10.6"; the system's
    /// description after the slash stays as it is.
    /// </summary>
    private string DeviceModel => s_deviceModelAndOperatingSystem ??=
        $"{GameConfig.GetDeviceInfo("deviceModel").Replace(',', '.')}/{RuntimeInformation.OSDescription}";

    /// <summary>
    /// A type without an entry gives an empty string, so its column stays in the line but is blank.
    /// Maxis, for one, gives "11".
    /// </summary>
    public static string GetPayChannel(PayChannelType type) => payChannelMap.GetValueOrDefault(type, "");

    /// <summary>
    /// The first two cases are ranges over the enum's numeric order: a new PayChannelType placed
    /// between Maxis and TouchNGo would count as MYR without any change here. What no case names is
    /// reported as USD.
    /// </summary>
    public static string GetCurrency(PayChannelType type) => type switch
    {
        >= PayChannelType.Maxis and <= PayChannelType.TouchNGo => "MYR",
        >= PayChannelType.Telkomsel and <= PayChannelType.ShopeePay => "IDR",
        PayChannelType.Weixin or PayChannelType.Blibay => "CNY",
        PayChannelType.Molpay or PayChannelType.Truewallet => "THB",
        _ => "USD",
    };

    /// <summary>
    /// A record made without values gives an empty string, and its line then ends with the '|' that
    /// follows the header.
    /// </summary>
    public virtual string FormatContent() => string.Join('|', values);

    /// <summary>Who reports when, and from which app and device.</summary>
    public string GetCommonHeaderString() => string.Join('|',
        TableName, Clock.LocalNow.ToString("yyyyMMdd", CultureInfo.InvariantCulture), Global.UserData.ServerTime,
        GameConfig.AppPlatform, GameConfig.Device, GameConfig.Channel, GameConfig.Version, DeviceModel, GetMacOrUDID(),
        "0.0.0.0", GameConfig.TimeZone, Global.Country, Global.UserData.Uid);

    /// <summary>
    /// Date, server time and player id are read during this call, so the line shows the moment of
    /// encoding and not that of the record's creation.
    /// </summary>
    public string GetReportString() => Convert.ToBase64String(Encoding.UTF8.GetBytes($"{GetCommonHeaderString()}|{FormatContent()}"));

    private static string GetMacOrUDID() => Utils.IsAndroid() ? GameConfig.GetDeviceInfo("deviceId") : NativeInterface.GetOpenUDID();
}

/// <summary>One action of the player, by the codes of the place where it happened.</summary>
public sealed class ReportData_UserAction(string module1, string module2, string module3, string actionType) : ReportDataBase(ReportTableName.T_User_Action)
{
    private readonly string _module1 = module1, _module2 = module2, _module3 = module3, _actionType = actionType;
    private string _productId = "", _productContent = "", _iconId = "", _modelId = "";
    private string _purchasePrice = "", _purchaseChannel = "", _purchaseCurrency = "";
    /// <summary>
    /// Stays 1 when SetProduct is not called, so a record without a product still reports a count
    /// of 1 beside its empty product id.
    /// </summary>
    private int _productCount = 1;

    public void SetProduct(string productId, int count, string content) => (_productId, _productCount, _productContent) = (productId, count, content);
    public void SetModelId(string modelId) => _modelId = modelId;
    public void SetIconId(string iconId) => _iconId = iconId;

    /// <param name="price">As the player sees it.</param>
    /// <param name="payChannel">A <see cref="PayChannelType"/>.</param>
    public void SetPurchaseInfo(string price, int payChannel) =>
        (_purchasePrice, _purchaseChannel, _purchaseCurrency) = (price, GetPayChannel((PayChannelType)payChannel), GetCurrency((PayChannelType)payChannel));

    /// <summary>
    /// Replaces the base version, whose values are empty here because the constructor passes the
    /// table name alone. The 12 columns are written even when blank, which keeps the later ones in
    /// place.
    /// </summary>
    public override string FormatContent() => string.Join('|',
        _module1, _module2, _module3, _actionType, _productId, _iconId, _productCount, _productContent, _modelId,
        _purchasePrice, _purchaseChannel, _purchaseCurrency);
}
