namespace Snoutkin.Client;

/// <summary>A place in a row of cards, empty until its card arrives.</summary>
public sealed class ScrollViewCardItem : Component
{
    [Child("Card")] private Node _cardItem = null!;

    public void SetItem(RewardItemData reward)
    {
        _cardItem.SetActive(true);
        AudioPlayer.Instance?.PlayWithoutCover(AudioNames.GuardCardFromBox);
    }
}
