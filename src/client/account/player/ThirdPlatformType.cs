namespace Snoutkin.Client;

/// <summary>Where a player's account comes from.</summary>
public enum ThirdPlatformType
{
    Guest = 0,
    Facebook = 1,
    QQ = 2,
    WX = 3,
    Blibay = 4,
    QQGame = 5,
    QQH5 = 6,
    WXH5 = 7,
    QZone = 8,
    WXApp = 9,
    Wechat = 11,
}
