namespace Snoutkin.Client;

/// <summary>The server counts all cards of a box at once, the player sees them one by one: this is what he has not seen yet.</summary>
public sealed class CardsInBox(IEnumerable<RewardItemData> cards)
{
    private readonly List<RewardItemData> _coming = [.. cards.Where(static card => card.IsNew)];

    /// <summary>Those from before the box, and of the cards that have come out of it. A total that came while the box had to wait counts its cards already.</summary>
    public long Stars { get; private set; } = Global.UserData.Star.Value
        - cards.Where(static card => card.IsNew && Global.UserData.Star.Includes(card.Word)).Sum(static card => GuardCardMgr.Instance.GetGuardCardCardDataById(card.SubKey).StarWorth);

    public void TakeOut(RewardItemData card, long stars)
    {
        if (_coming.Remove(card))
            Stars += stars;
    }

    public int CountOf(long group, RewardItemData without) => _coming.Count(card => card != without && card.SubKey / 100 == group);
}
