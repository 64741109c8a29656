using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What the game asks of the system it runs on. A desktop has neither a phone's data nor its apps.</summary>
public static class NativeInterface
{
    public static string GetVersionName() => "10.0.0";
    public static string GetLocalStoreDeviceToken() => "";

    /// <summary>Asked when the system itself names no language.</summary>
    public static string GetSystemLanguage() => "en";

    public static string GetDeviceInfo() => "";

    /// <summary>Tells this installation from others, so that a login elsewhere is noticed here. It says nothing about the computer.</summary>
    public static string GetMac()
    {
        // Testers can be somebody else.
        if (GameSettings.GameCgiType != CgiType.Release && DevicePrefs.GetString(PrefsKeys.NewGuestUid) is { Length: > 0 } guest)
            return guest;
        return DeviceUniqueIdentifier;
    }

    /// <summary>Made once for each installation.</summary>
    public static string DeviceUniqueIdentifier
    {
        get
        {
            string id = DevicePrefs.GetString(PrefsKeys.DeviceUniqueIdentifierKey);
            if (id.Length > 0)
                return id;
            id = Convert.ToBase64String(Guid.NewGuid().ToByteArray()).Replace("=", "").Replace("+", "");
            DevicePrefs.SetString(PrefsKeys.DeviceUniqueIdentifierKey, id);
            DevicePrefs.Save();
            return id;
        }
    }

    public static string GetOpenUDID() => "";
    public static void RequestFullScreen() { }
    public static void RegisterNotify() => FireBaseMessageHelper.InitializeService();

    public static void KeepOrder(string orderId, PayType way) => OpenOrders.Keep(orderId, way);
    public static void ForgetOrder(string orderId) => OpenOrders.Forget(orderId);

    /// <summary>Reports orders whose goods have not come, when there are any.</summary>
    public static void CheckOrder()
    {
        if (OpenOrders.Tell() is { } report)
            EventCenter.Invoke(EventNames.UnFinishOrderHandle, report);
    }

    /// <summary>Takes the report back; what it marks as settled is forgotten.</summary>
    public static void CompleteOrder(string report, bool isList)
    {
        foreach (var order in JsonUtils.GetArray(JsonUtils.Parse(report), "list").Where(static order => JsonUtils.GetBool(order, "isFinish")))
            OpenOrders.Forget(JsonUtils.GetString(order, "orderId"));
    }

    private static Action<JToken>? _payResultCallback;

    /// <summary>A computer has no payment apps: their page opens in the browser. Coming back from it ends the call; the server knows whether anything was paid.</summary>
    public static void DoPay(string payJson, Action<JToken> callback)
    {
        _payResultCallback = null;
        if (!Host.Current.OpenAddress(JsonUtils.GetString(JsonUtils.Parse(payJson), "url")))
        {
            callback(new JObject { ["ret"] = 0 });
            return;
        }
        _payResultCallback = callback;
        Stage.FocusChanged -= OnPayResult;
        Stage.FocusChanged += OnPayResult;
    }

    private static void OnPayResult(bool isFocused)
    {
        if (!isFocused)
            return;
        Stage.FocusChanged -= OnPayResult;
        var callback = _payResultCallback;
        _payResultCallback = null;
        callback?.Invoke(new JObject { ["ret"] = 1 });
    }

    /// <summary>Nor does it send messages: the servers' own phone does, on a page.</summary>
    public static bool SendSmsTo(string number, string text) =>
        Host.Current.OpenAddress($"{GameConfig.CgiBaseUrl}sms/phone?{new WebForm { { "to", number }, { "text", text } }}");

    /// <summary>Only phones have to ask.</summary>
    public static bool GetPhoneStatePermissionComplete { get; private set; }
    public static void GetPhoneStatePermission(int loginType, bool askAgain) => GetPhoneStatePermissionComplete = true;

    /// <summary>Only for players who want it.</summary>
    public static void Vibrate()
    {
        if (UserPrefs.GetInt(PrefsKeys.SettingVibrationSwitchValue, 1) == 1)
            Host.Current.Vibrate();
    }

    /// <summary>The page in the browser stands for the payment app.</summary>
    public static bool CheckAppInstalled(string name) => name == "com.tencent.mm";
    public static bool CheckWxInstalled() => false;
    public static void GetWxAuthCode() { }

    /// <summary>The callback gets whether there is a code, and the code.</summary>
    public static void GetAPAuthCode(Action<JToken> callback) => callback(new JObject { ["success"] = 0 });
}
