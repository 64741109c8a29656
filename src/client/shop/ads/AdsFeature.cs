/*
 * Enters the managers, windows, jump and activities of the ads in the feature registry, so that
 * other code reaches them by type, window ID or name.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class AdsFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<AdvertisingMgr>(42);
        on.Manager<SceneSubsidyShareMgr>(43);
        on.Manager<SceneSubsidyMgr>(44);
        on.Manager<ADGiftBoxMgr>(65);
        on.Windows("SceneSubsidy", WinID.WatchAdView, WinID.AdBalloonView, WinID.SceneSubsidyShareView);
        on.Windows("ADGiftBox", WinID.UIADGiftBoxPanel);
        // A tap on the gift box entrance jumps with this type and so ends in JumpToADGiftBox.
        on.Jump(JumpType.ADGiftBox, JumpToADGiftBox);
        on.Event(ActivityName.ADGiftBox, ActivityData.Create<ADGiftBoxData>);
        on.Event(ActivityName.TiliBottle, ActivityData.Create<TiliBottleEntranceData>, entrance: "TiliBottle");
    }

    private static IEnumerator JumpToADGiftBox(object? extraInfo) => JumpInfoHelper.Open(WinID.UIADGiftBoxPanel);
}
