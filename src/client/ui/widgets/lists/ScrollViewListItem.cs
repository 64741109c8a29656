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

    /// <summary>The first cells move to the middle when the row is not full.</summary>
    public void Center(int count, float lower)
    {
        float step = cardItemList.Count > 1 ? cardItemList[1].Node.LocalPosition.X - cardItemList[0].Node.LocalPosition.X : 0;
        for (int i = 0; i < cardItemList.Count; i++)
            cardItemList[i].Node.LocalPosition = (step * (i - (Math.Clamp(count, 1, cardItemList.Count) - 1) / 2f), -lower);
    }

    public Node? GetListItem(int i) => i >= 0 && i < cardItemList.Count ? cardItemList[i].Node : null;
}
