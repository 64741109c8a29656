namespace Snoutkin.Client;

public enum WishTreeTargetType { None = 0, Self = 1, Entire = 2 }

/// <summary>One line of the wishing tree's news: who got what.</summary>
public sealed class TopMessage
{
    private const int NickLength = 6;

    /// <summary>A wish of all players together has come true.</summary>
    public TopMessage(StaffWishTimesReward info)
    {
        Type = WishTreeTargetType.Entire;
        var stage = WishTreeMgr.Instance.entrieProgressInfoList.Find(stage => stage.ID == info.ID);
        if (stage is { Rewards: [var reward, ..] })
            Content = StringUtils.Format(Language.GetText("WishTree.EntireWish.Broadcast", true), Utils.ShortenNick(info.Player, NickLength), NameOf(reward), AmountOf(reward));
    }

    /// <summary>The player's own wish has come true.</summary>
    public TopMessage(RewardData info)
    {
        Type = WishTreeTargetType.Self;
        if (info.GetRewardItemList() is [var reward, ..])
            Content = StringUtils.Format(Language.GetText("WishTree.SelfWish.Broadcast", true), NameOf(reward), AmountOf(reward));
    }

    public WishTreeTargetType Type { get; }
    public string Content { get; } = "";

    private static string NameOf(RewardItemData reward) => PropertyUtils.GetShopProductName(reward.PropertyName, reward.SubKey);
    private static string AmountOf(RewardItemData reward) => StringUtils.FormatBigNumber(reward.Num, 1);
}

/// <summary>A text to be shown with a number.</summary>
public readonly record struct TipsData(string group, string key, int num);
