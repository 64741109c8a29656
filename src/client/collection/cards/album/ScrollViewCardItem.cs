namespace Snoutkin.Client;

/// <summary>A place in a row of cards, empty until its card arrives.</summary>
public sealed class ScrollViewCardItem : Component
{
    [Child("Card")] private GuardCardItem _cardItem = null!;

    public RewardItemData? Reward { get; private set; }
    public bool HasCard => Reward != null && Node.IsActive;

    /// <summary>How large a card is here, in the world.</summary>
    public float CardScale => _cardItem.Node.WorldScale.X;

    protected override void OnEnable() => Clear();

    public void Clear()
    {
        Reward = null;
        _cardItem.Node.SetActive(false);
    }

    public void SetItem(RewardItemData reward)
    {
        Reward = reward;
        _cardItem.Node.SetActive(true);
        _cardItem.SetItemByReward(reward);
        AudioPlayer.Instance?.PlayWithoutCover(AudioNames.GuardCardFromBox);
    }
}
