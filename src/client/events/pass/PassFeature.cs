/*
 * Hooks the season pass into the client: its manager, its windows, the jump that opens it, its
 * event data, and two properties that share one change event.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class PassFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<PassMgr>(56);
        on.Windows("Pass", WinID.UIPass, WinID.UIPassBuyPass, WinID.UIPassBuyPassTips, WinID.UIPassBuyBoost, WinID.UIPassEventIntroduce,
            WinID.UnlockPassMedalPopup, WinID.PassMedalGetRewardPopup);
        on.Jump(JumpType.Pass, JumpToPassPanel);
        on.Event(ActivityName.Pass, ActivityData.Create<PassMedalData>, windows: [WinID.UIPass, WinID.UnlockPassMedalPopup]);
        on.Property(PropertyNames.PassMedal, EventNames.PassMedalChanged);
        on.Property(PropertyNames.PowerBaby, EventNames.PassMedalChanged);
    }

    private static IEnumerator JumpToPassPanel()
    {
        // ShowPass starts a routine of its own, so the jump ends without waiting for the window.
        PassMgr.Instance.ShowPass();
        yield return null;
    }
}
