/*
 * Asks for the member's draws once the activity is set up, and queues the offer to open by itself
 * when a saved round id differs from the current one. Two saved values steer it: that round id,
 * which QueuePopup writes just before it opens the offer, and the date of the last tap, which
 * IsShowNotice weighs together with the draws left. A tap saves the date before the dot is turned
 * off.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The door to the membership. Its red dot shows once a day, and while a member has draws left.</summary>
public sealed class SVIPEntranceData : ActivityData
{
    private const float PopupDelay = 3;

    private static SVIPMgr Mgr => SVIPMgr.Instance;
    private static string Today => Clock.LocalNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    public static bool hadLotteryTimes => Global.UserData.IsSVIP && Mgr.svipData.RemainTimes > 0;

    protected override void SetOwnValues() => (ReportModule1ID, ReportModule2ID, ReportModule3ID, IsStopDetail) = ("2", "31", "0", true);

    protected override void onInitFinish()
    {
        CoroutineProxy.Start(Mgr.RequestLotteryInfo(isDone =>
        {
            if (isDone && Mgr.svipData.HasBuy && hadLotteryTimes)
                SetNoticeStatus(true);
        }));
        // Shows itself again when another round of it begins.
        if (UserPrefs.GetString(PrefsKeys.SVIP) is { Length: > 0 } seen && seen != UniqueID)
            Utils.DelayCall(QueuePopup, PopupDelay);
    }

    private void QueuePopup() => FreeScreen.WhenCalm(TaskPriority.GameStart, static () => UIManager.Instance.GetTopWinID() != WinID.MessageCenterPanel, () =>
    {
        // A refusal returns before the round id is saved, so this round still counts as unseen at
        // the next start.
        if (!OpeningOffer.Take(ActivityName.SVIP))
            return null;
        UserPrefs.SetString(PrefsKeys.SVIP, UniqueID);
        return JumpInfoHelper.Jump(JumpType.SVIP, JumpFormType.MainEntrance, null);
    });

    public override bool IsShowNotice() => UserPrefs.GetString(PrefsKeys.SVIPRedDot) != Today || hadLotteryTimes;

    public override void HandleEntranceClick()
    {
        UserPrefs.SetString(PrefsKeys.SVIPRedDot, Today);
        SetNoticeStatus(false);
        Jump(JumpType.SVIP);
    }
}
