namespace Snoutkin.Client;

/// <summary>The wish tree in the activity centre.</summary>
public sealed class WishTreeEntranceData : ActivityData
{
    protected override void SetOwnValues() => (ReportModule2ID, IsStopDetail) = ("23", true);
    public override void HandleEntranceClick() => Jump(JumpType.WishTree);
}
