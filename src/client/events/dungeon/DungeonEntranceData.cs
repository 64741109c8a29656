/*
 * Sets the event's reporting values and turns a tap on its entrance into a jump to the dungeon.
 */
namespace Snoutkin.Client;

/// <summary>The dungeon's page among the events.</summary>
public sealed class DungeonEntranceData : ActivityData
{
    protected override void SetOwnValues() => (ReportModule2ID, IsStopDetail) = (ReportModule2.Dungeon, true);

    public override void HandleEntranceClick()
    {
        base.HandleEntranceClick();
        Jump(JumpType.Dungeon);
    }
}
