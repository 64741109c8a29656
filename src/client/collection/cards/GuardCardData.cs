namespace Snoutkin.Client;

/// <summary>A card that stands for any other, for a while.</summary>
public sealed class MagicCardInfo
{
    public string CardType { get; set; } = "";
    public int Count { get; set; }
    public long LeftSecond { get; set; }
    public bool IsEffective => Count >= 1 && LeftSecond > 0;
}

/// <summary>The player's card album.</summary>
public sealed class GuardCardData
{
    public MagicCardInfo? MagicCardInfo { get; set; }
    public MagicCardInfo? GetEffectiveDiamondCard() => null;
}
