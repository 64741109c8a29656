namespace Snoutkin.Client;

/// <summary>The hour in which a wheel event's stage carries one more prize.</summary>
public sealed class WheelEventLimitTimeData : ActivityData
{
    protected override void SetOwnValues() => (ReportModule1ID, ReportModule2ID, ReportModule3ID, IsStopDetail) = ("2", "24", "0", true);
}
