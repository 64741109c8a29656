namespace Snoutkin.Client;

// The clipboard and other programs.
public static partial class Utils
{
    public static void CopyStrToClipboard(string str)
    {
        Host.Current.Clipboard = str;
        if (str.Length > 0 && Host.Current.Clipboard == str)
            TopTip.Show(Language.GetText("UserProfile.Panel.Copy.Succ", true));
    }

    /// <summary>A desktop has no share sheet: the link goes where every program can take it from.</summary>
    public static void LaunchNativeShare(string url, Action<bool, string>? callback)
    {
        Host.Current.Clipboard = url;
        callback?.Invoke(url.Length > 0 && Host.Current.Clipboard == url, "");
    }

    /// <summary>Both are there as soon as somebody has signed in.</summary>
    public static bool IsFBAppInstalled() => FacebookUtils.Client.IsLoggedIn;
    public static bool IsMessengerAppInstalled() => FacebookUtils.Client.IsLoggedIn;
}
