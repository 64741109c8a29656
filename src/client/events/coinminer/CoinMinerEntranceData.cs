namespace Snoutkin.Client;

/// <summary>The door to the coin miner. A new run of the event is marked until the player has been there.</summary>
public sealed class CoinMinerEntranceData : ActivityData
{
    protected override void SetOwnValues() => (ReportModule1ID, ReportModule2ID, ReportModule3ID, IsStopDetail) = ("2", "26", "0", true);

    protected override void onInitFinish()
    {
        base.onInitFinish();
        CoroutineProxy.Start(CoinMinerMgr.Instance.CheckRedDotInfo());
    }

    public override void OnActCenterEntranceClick()
    {
        base.OnActCenterEntranceClick();
        RememberVisit();
    }

    public override void HandleEntranceClick()
    {
        SetNoticeStatus(false);
        RememberVisit();
        UIManager.Open(WinID.CoinMinerPopup);
    }

    private void RememberVisit() => DevicePrefs.SetString(PrefsKeys.CoinMinerRedDot, UniqueID);

    public override bool IsShowNotice() => CoinMinerMgr.Instance.CheckHadRedDot() || DevicePrefs.GetString(PrefsKeys.CoinMinerRedDot) != UniqueID;
}
