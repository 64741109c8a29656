namespace Snoutkin.Client;

/// <summary>The server counts all cards of a box at once, the player sees them one by one: this is what he has not seen yet.</summary>
public sealed class CardsInBox
{
    private readonly List<RewardItemData> _coming;

    public CardsInBox(IEnumerable<RewardItemData> cards)
    {
        _coming = [.. cards.Concat(RewardMgr.Instance.CardsWaiting).Where(static card => card.IsNew)];
        // A total that came while they had to wait counts them already.
        Stars = Global.UserData.Star.Value - _coming.Where(static card => Global.UserData.Star.Includes(card.Word))
            .Sum(static card => GuardCardMgr.Instance.GetGuardCardCardDataById(card.SubKey).StarWorth);
    }

    /// <summary>Those from before the box, and of the cards that have come out of it.</summary>
    public long Stars { get; private set; }

    public void TakeOut(RewardItemData card, long stars)
    {
        if (_coming.Remove(card))
            Stars += stars;
    }

    public int CountOf(long group, RewardItemData without) => _coming.Count(card => card != without && card.SubKey / 100 == group);
}
