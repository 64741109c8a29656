namespace Snoutkin.Client;

/// <summary>The server counts all cards of a box at once, the player sees them one by one: this is what he has not seen yet.</summary>
public sealed class CardsInBox(IEnumerable<RewardItemData> cards)
{
    private readonly List<RewardItemData> _coming = [.. cards.Where(static card => card.IsNew)];

    /// <summary>Those from before the box, and of the cards that have come out of it.</summary>
    public long Stars { get; private set; } = Global.UserData.Star.Value;

    public void TakeOut(RewardItemData card, long stars)
    {
        if (_coming.Remove(card))
            Stars += stars;
    }

    public int CountOf(long group, RewardItemData without) => _coming.Count(card => card != without && card.SubKey / 100 == group);
}
