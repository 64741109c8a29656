using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Which ways are open for one thing to share; none without a row in the table.</summary>
public sealed class PlatformSocialSwitchConfig(Pb.ShareSwitchConfig? config = null)
{
    public bool IsShareEnable(ShareWay way) => way switch
    {
        _ when config == null => false,
        ShareWay.None => false,
        ShareWay.Either => IsShareEnable(ShareWay.Dialogue) || IsShareEnable(ShareWay.ShareAll),
        _ => (config.way ?? "").Split('|').Contains(((int)way).ToString(CultureInfo.InvariantCulture)),
    };

    public bool IsRewardEnable() => config?.canReward == 1;

    /// <summary>The option to share begins with its mark.</summary>
    public bool IsDefaultSelect() => config?.defaultSelect == 1;
}

/// <summary>What the platform is given.</summary>
public sealed class PlatformSocialChannelParam
{
    public PlatformSocialChannelParam(string url, string picName, FacebookSocialLanguageItem item) =>
        (linkUrl, picPath, title, content, linkName) = (url, GetPicPath(picName), item.Title, item.Msg, item.LinkName);

    public PlatformSocialChannelParam(Pb.ShareToFBMessageConfig card) =>
        (linkUrl, picPath, title, content, buttonText) = (card.buttonActionUrlAndroid, GetPicPath(card.imageUrl), Words(card.mainTitle), Words(card.subTitle), Words(card.buttonText));

    /// <summary>A table can say it itself, or name one of the game's texts.</summary>
    private static string Words(string text) => Language.ContainsKey(text) ? Language.GetText(text) : text;

    public string linkUrl { get; set; }
    public string picPath { get; set; }
    public string title { get; set; }
    public string content { get; set; }
    public string linkName { get; set; } = "";
    public string buttonText { get; set; } = "";

    public static string GetPicPath(string name) => GameConfig.CdnUrl + "img/" + Global.UserData.FeedTag + name;
}
