namespace Snoutkin.Client;

/// <summary>A reward's first thing on its own place, and the others behind it. Their icons are used again and again.</summary>
public sealed class ScratchCardRewardRow(RewardPreviewItem first, Template extra, Node parent)
{
    private readonly List<RewardPreviewItem> _extraItems = [];

    public void Show(RewardData reward)
    {
        var items = reward.GetRewardItemList();
        first.SetItem(items.ElementAtOrDefault(0));
        while (_extraItems.Count < items.Count - 1)
            _extraItems.Add(extra.Create<RewardPreviewItem>(parent));
        for (int i = 0; i < _extraItems.Count; i++)
            _extraItems[i].SetItem(items.ElementAtOrDefault(i + 1));
    }
}
