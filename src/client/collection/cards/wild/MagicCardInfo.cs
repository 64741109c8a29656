/*
 * Keeps one wild card entry: its kind, its count and the moment it runs out. It is filled from a
 * reward, a diamond item or the server's answer, and ToReward turns it back into a reward.
 * Incoming seconds are stored as a moment, so LeftSecond shrinks without any update.
 */
namespace Snoutkin.Client;

/// <summary>A card that stands for another one, for a while.</summary>
public sealed class MagicCardInfo
{
    private long _expireTimestamp;

    public MagicCardInfo() { }

    public MagicCardInfo(RewardItemData reward) => Take(reward);

    public MagicCardInfo(DiamondMagicCardItem item)
    {
        (Id, CardType, Count) = (item.ID, PropertyNames.MagicCardDiamond, 1);
        ExpireIn(item.RemainSeconds);
    }

    /// <summary>Tells diamond wild cards apart.</summary>
    public int Id { get; private set; }
    public string CardType { get; private set; } = "";
    public long Count { get; private set; }
    public long LeftSecond => _expireTimestamp - NewDays.LocalTimeStamp;
    public bool IsEffective => Count >= 1 && LeftSecond > 0;

    /// <summary>
    /// With 60 seconds at time 1000 the moment is 1060. At 1070 LeftSecond is -10, and IsEffective
    /// is false whatever the count.
    /// </summary>
    private void ExpireIn(long seconds) => _expireTimestamp = NewDays.LocalTimeStamp + seconds;

    public void Take(RewardItemData reward)
    {
        (Id, CardType, Count) = (reward.SubKey, reward.PropertyName, reward.Num);
        ExpireIn(reward.LeftSecond);
    }

    public void Parse(GuardCardMagic? magic)
    {
        if (magic == null)
        {
            Clear();
            return;
        }
        CardType = PropertyNames.GetPropertyName(magic.CurCardId);
        // The answer carries two counts, and the kind of the current card decides which one
        // applies, so CardType has to be set first.
        Count = CardType == PropertyNames.PurpleMagicCard ? magic.PurpleNum : magic.Num;
        // ExpiredTime is taken as seconds from now, not as a point in time.
        ExpireIn(magic.ExpiredTime);
    }

    public void Clear() => (Id, CardType, Count, _expireTimestamp) = (0, "", 0, 0);
    public void AddCount(long n) => Count += n;

    public RewardItemData ToReward()
    {
        var reward = new RewardItemData(CardType, Count, Count, Id);
        reward.SetExpireTimestamp(LeftSecond);
        return reward;
    }
}
