namespace Snoutkin.Client;

/// <summary>One reward in the windows of the season pass.</summary>
public sealed class UIPassRewardItem : Component
{
    [Child("Hop/Item")] private RewardPreviewItem _item = null!;

    public RewardPreviewItem rewardItem => _item;

    public void SetItem(RewardItemData? item)
    {
        Node.SetActive(item != null);
        if (item != null)
            _item.SetItem(item);
    }

    /// <summary>One that can be taken hops.</summary>
    public void PlayIdle(bool isJump)
    {
        if (Node.IsActive)
            Get<ClipPlayer>()?.Play(isJump ? "Reward_Idle" : "Reward_NotJump", isJump);
    }

    /// <summary>Shows as many as there are, in the icons that stand there already and in new ones.</summary>
    public static List<UIPassRewardItem> Fill(Node container, Template template, IReadOnlyList<RewardItemData> rewards)
    {
        var items = container.Children.Select(static child => child.Get<UIPassRewardItem>()).OfType<UIPassRewardItem>().ToList();
        while (items.Count < rewards.Count)
            items.Add(template.Create<UIPassRewardItem>(container));
        for (int i = 0; i < items.Count; i++)
            items[i].SetItem(i < rewards.Count ? rewards[i] : null);
        return items;
    }
}
