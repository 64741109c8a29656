using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The bank on the main screen.</summary>
public sealed class SnoutkinBankEntranceData : ActivityData
{
    private static string Today => Clock.LocalNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    protected override void SetOwnValues() => (ReportModule1ID, ReportModule2ID, ReportModule3ID, IsStopDetail) = ("2", "10", "22", true);

    protected override void onInitFinish()
    {
        base.onInitFinish();
        CoroutineProxy.Start(SnoutkinBankMgr.Instance.RequestSnoutkinBankInfo(static data =>
        {
            if (data != null && data.RewardData.Total >= data.MaxTiliLimit)
                DevicePrefs.SetString(PrefsKeys.SnoutkinBankFull, Today);
        }, showTips: true));
    }

    public override void SetDoneStatus(bool isDone)
    {
        base.SetDoneStatus(isDone);
        EventCenter.Invoke(EventNames.SnoutkinBankOnline, false);
    }

    /// <summary>A bank that has been full for a day calls, and one that the player has not seen yet.</summary>
    public override bool IsShowNotice() =>
        (DevicePrefs.GetString(PrefsKeys.SnoutkinBankFull) is { Length: > 0 } day && day != Today)
        || DevicePrefs.GetString(PrefsKeys.SnoutkinBankRedDot) != UniqueID;

    public override void HandleEntranceClick() => UIManager.Open(WinID.SnoutkinBankPopup);
}
