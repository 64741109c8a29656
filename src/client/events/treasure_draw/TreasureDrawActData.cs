/*
 * Turns a tap on the entrance into a jump to the treasure draw.
 */
namespace Snoutkin.Client;

/// <summary>The treasure draw's entrance.</summary>
public sealed class TreasureDrawActData : ActivityData
{
    public long CurrencyCount { get; private set; }

    public override void HandleEntranceClick() => Jump(JumpType.TreasureDraw);
}
