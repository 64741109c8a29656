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

    /// <summary>A desktop has no share sheet. Whoever asked for one gets an answer all the same.</summary>
    public static void LaunchNativeShare(string url, Action<bool, string>? callback) => callback?.Invoke(false, "");

    /// <summary>Apps of a phone are on no desktop.</summary>
    public static bool IsAppInstalled(string appName) => false;

    public static bool IsFBAppInstalled() => IsAppInstalled("com.facebook.katana");
    public static bool IsMessengerAppInstalled() => IsAppInstalled("com.facebook.orca");
}
