using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Puts what is on the screen into a share: this island, this attack, this win.</summary>
public static class ShareMoment
{
    private const string Scheme = "moment:";
    private const int PictureWidth = 600;

    /// <summary>Where scenes and windows show what matters, in canvas units from the middle.</summary>
    private static readonly Rect s_view = new(-320, -150, 640, 440);

    private static Pixels? s_picture;
    private static int s_count;

    /// <summary>The picture stays with the game; its address is good for the next page.</summary>
    public static void TakePicture(ShareParam param, PlatformSocialChannelParam channel) => TakePicture(channel, s_view);

    public static void TakePicture(PlatformSocialChannelParam channel, Rect view)
    {
        if (Host.Current.TakePicture(view, PictureWidth) is not { } picture)
            return;
        s_picture = picture;
        channel.picPath = Scheme + (++s_count).ToString(CultureInfo.InvariantCulture);
    }

    public static Pixels? Find(string address) => address == Scheme + s_count.ToString(CultureInfo.InvariantCulture) ? s_picture : null;
}
