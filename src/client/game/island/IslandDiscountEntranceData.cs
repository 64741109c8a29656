namespace Snoutkin.Client;

/// <summary>The builders' sale on the main screen. The activity centre has nothing to add to its window.</summary>
public sealed class IslandDiscountEntranceData : ActivityData
{
    protected override void SetOwnValues() => IsStopDetail = true;

    public override void HandleEntranceClick() => Jump(JumpType.IslandDiscount);
}
