namespace Snoutkin.Client;

/// <summary>Higher bets for a while.</summary>
public sealed class BetBlastEntranceData : ActivityData
{
    protected override void SetOwnValues() => (ReportModule1ID, ReportModule2ID, ReportModule3ID, IsStopDetail) = ("2", ReportModule2.BetBlast, "0", true);

    public override void HandleEntranceClick() => Jump(JumpType.BetBlast);

    /// <summary>Whatever is said of it, the usual bets hold then, unless another blast has taken its place.</summary>
    public override void SetDoneStatus(bool isDone)
    {
        base.SetDoneStatus(isDone);
        if (ActivityCenterMgr.Instance.GetActivityData(ID) is { LeftSecond: > 0 } running && running != this)
            return;
        Global.UserData.BetData.UpdateBetConfig(BetMgr.Instance.GetBetMultipleConfig());
        EventCenter.Invoke(EventNames.BetBlastOnline, false);
    }
}
