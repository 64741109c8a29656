namespace Snoutkin.Client;

/// <summary>The rewards inside the older contracts.</summary>
public static class LegacyRewards
{
    public static RewardItemData ToItem(this Pb.CommonRewardItem reward)
    {
        var item = new RewardItemData(reward.type, reward.num, Math.Max(reward.num, reward.maxNum), reward.param);
        item.InnerRewardList.AddRange(reward.innerReward.Select(ToItem));
        return item;
    }

    /// <summary>What to show, with the amounts that the player has then.</summary>
    public static RewardDisplayInfo ToDisplay(this Pb.CommonRewardData? data)
    {
        var info = new RewardDisplayInfo(new RewardData(data?.reward.Select(ToItem).ToList()));
        foreach (var amount in data?.amount ?? [])
            info.Tell(amount.type, amount.num, UserPropertyData.NextWord());
        return info;
    }
}
