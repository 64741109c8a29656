namespace Snoutkin.Client;

/// <summary>A row of card cells, for lists of cards.</summary>
public sealed class ScrollViewListItem : Component
{
    private List<ScrollViewCardItem>? _cells;

    /// <summary>In the order of the template.</summary>
    public List<ScrollViewCardItem> cardItemList => _cells ??= Node.GetAllInChildren<ScrollViewCardItem>();

    public void SetData(List<RewardItemData> rewards)
    {
        for (int i = 0; i < Math.Min(rewards.Count, cardItemList.Count); i++)
            cardItemList[i].SetItem(rewards[i]);
    }

    public Node? GetListItem(int i) => i >= 0 && i < cardItemList.Count ? cardItemList[i].Node : null;
}
