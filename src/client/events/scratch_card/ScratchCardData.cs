namespace Snoutkin.Client;

/// <summary>The scratch cards' entrance.</summary>
public sealed class ScratchCardData : ActivityData
{
    public long OwnCardCount { get; private set; }

    public override void HandleEntranceClick() => Jump(JumpType.ScratchCard);
}
