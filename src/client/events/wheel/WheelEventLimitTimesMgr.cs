namespace Snoutkin.Client;

public sealed class WheelEventLimitTimeData : ActivityData
{
    protected override void SetOwnValues() => (ReportModule1ID, ReportModule2ID, ReportModule3ID, IsStopDetail) = ("2", "24", "0", true);
}

public sealed class WheelEventLimitTimesMgr : MonoSingleton<WheelEventLimitTimesMgr>;
