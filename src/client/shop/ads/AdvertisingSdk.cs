namespace Snoutkin.Client;

/// <summary>A network that shows rewarded videos.</summary>
public abstract class AdvertisingSdk
{
    public static AdvertisingSdk CreateSdk() => new AdvertisingSdk_Local();

    public virtual void Init() { }
    public virtual bool IsAdEnable(string sceneType) => true;

    /// <summary>Tells the manager when the video opens, is watched, and closes.</summary>
    public abstract void ShowRewardedAd(string sceneType);
    public virtual void ShowTestUI() { }
}

/// <summary>Reports every video as watched at once.</summary>
public sealed class AdvertisingFakeSdk : AdvertisingSdk
{
    private const string Channel = "fakeSdk";

    public override void ShowRewardedAd(string sceneType)
    {
        AdvertisingMgr.Instance.OnRewardedAdShow(Channel);
        AdvertisingMgr.Instance.OnPlayRewardedAdResult(true, false, Channel, "");
    }
}

/// <summary>A desktop has no network of videos: the game shows a little film of its own.</summary>
public sealed class AdvertisingSdk_Local : AdvertisingSdk
{
    private const string Channel = "local";

    public override void ShowRewardedAd(string sceneType) => LocalFilm.Play(
        static () => AdvertisingMgr.Instance.OnRewardedAdShow(Channel),
        static isSeen =>
        {
            if (isSeen)
                AdvertisingMgr.Instance.OnPlayRewardedAdResult(true, false, Channel, "");
            AdvertisingMgr.Instance.OnRewardedVideoAdCloseed();
        },
        static () => AdvertisingMgr.Instance.OnPlayRewardedAdResult(false, false, Channel, ""));
}
