namespace Snoutkin.Client;

/// <summary>Each kind of payment service.</summary>
public enum PurchaseServieType
{
    IAP = 0, Blibay = 1, WeChat = 2, Union = 3, MolPay = 4, TrueWallet = 5, Telkomsel = 6, Indosat = 7, XL = 8, TriIndonesia = 9, GOPAY = 10,
    OVO = 11, DANA = 12, ShopeePay = 13, Maxis = 14, Digi = 15, Celcom = 16, Umobile = 17, Boost = 18, TouchNGo = 19,
}

/// <summary>What the player picks. The names travel as texts.</summary>
public enum PayChannelType
{
    Weixin = 1, Blibay = 2, Googlepay = 3, Applepay = 4, Molpay = 5, Truewallet = 6, Telkomsel = 7, Indosat = 8, XL = 9, TriIndonesia = 10, GOPAY = 11,
    OVO = 12, DANA = 13, ShopeePay = 14, Maxis = 15, Digi = 16, Celcom = 17, Umobile = 18, Boost = 19, TouchNGo = 20,
}

/// <summary>Ways to pay as the server calls them. The carriers and wallets keep their channel's name.</summary>
public static class PurchaseType
{
    public const string Android = "android";
    public const string IOS = "ios";
    public const string Blibay = "alipay";
    public const string WeiXin = "weixin";
    public const string Oppo = "oppo";
    public const string Vivo = "vivo";
    public const string Xiaomi = "mi";
    public const string Molpay = "molPay.psms";
    public const string Truewallet = "molPay.truewallet";
}
