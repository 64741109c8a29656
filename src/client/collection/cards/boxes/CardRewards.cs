/*
 * Chooses the window and parameters with which gained cards are shown. The methods return
 * coroutines that pass the RewardDisplayInfo on to RewardMgr.ShowWin; box, diamond and magic cards
 * need its RewardData to be set.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>How the cards that a player gains come to the screen.</summary>
internal static class CardRewards
{
    public static IEnumerator ShowBox(RewardDisplayInfo info) => RewardMgr.ShowWin(WinID.UIGuardCardBoxAnimation, info.RewardData!, info);

    /// <summary>Cards that came without a box are shown out of one.</summary>
    public static IEnumerator ShowCards(RewardDisplayInfo info)
    {
        // The animation window expects a box, so loose cards are put into a made-up one as its
        // inner rewards.
        var box = new RewardItemData(PropertyNames.GuardCardBox, 1, 1, 1);
        box.InnerRewardList.AddRange(info.GetRewardsByType(PropertyNames.GuardCard));
        return RewardMgr.ShowWin(WinID.UIGuardCardBoxAnimation, new RewardData(box), info);
    }

    public static IEnumerator ShowDiamondCard(RewardDisplayInfo info)
    {
        if (info.RewardData!.GetRewardItemList()[0].InnerRewardList is [var card, ..])
        {
            // The album is loaded before the window opens, and the first inner card alone is
            // shown.
            yield return UIGuardCardGainCard.LoadAlbum();
            yield return RewardMgr.ShowWin(WinID.UIGuardCardGainCard, new GainGuardCardShowParam(card), info);
            yield break;
        }
        // With no inner card there is no window to end the display, so it is finished here.
        info.Finish();
    }

    public static IEnumerator ShowMagicCard(RewardDisplayInfo info) => RewardMgr.ShowWin(WinID.GainGuardMagicCardPanel, info.RewardData!, info,
        static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.Guard)?.SetNoticeStatus(true));
}
