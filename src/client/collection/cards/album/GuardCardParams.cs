namespace Snoutkin.Client;

/// <summary>A full set and what it pays, for the window that celebrates it.</summary>
public sealed record GuardCardGroupRewardData(GuardCardGroupData GuardCardGroupData, RewardData GroupRewardData, Action? CompleteCallback);

/// <param name="isExchange">The card has just come out of a wild card.</param>
public sealed record GuardCardCardViewParams(GuardCardCardData cardData, bool isExchange);

/// <param name="Copies">Those that the player had before the wild card became another one.</param>
public sealed record ExchangedCardParam(GuardCardCardData CardData, long Copies);

/// <param name="PointsLeft">What a treasure hunt still needs to win the card.</param>
public sealed record FinalCardShowParam(GuardCardCardData CardData, long PointsLeft);

/// <summary>What the window for a gained card is opened with.</summary>
/// <param name="StoreCardHandler">Takes the card over when it has been seen: its node, and the scale of what holds it.</param>
public sealed record GainGuardCardShowParam(RewardItemData CardReward, bool IsAutoClose = false, Action<Node, float>? StoreCardHandler = null)
{
    /// <summary>The player taps while a card is shown that goes on by itself.</summary>
    public Action? OnSkip { get; init; }
}

/// <summary>How long wild cards of a kind last, and how far they reach.</summary>
public sealed class MagicGuardCardTimeConfig(SnoutkinGuardCardMagicTimeConfig row)
{
    public string CardName { get; } = PropertyNames.GetPropertyName(row.PropID);
    public long CardExpireTime { get; } = row.CardExpireTime;
    public long MaxGroupId { get; } = row.MaxGroupId;
}
