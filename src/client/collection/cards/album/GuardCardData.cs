/*
 * Keeps the album as the server last reported it: card counts, open sets, first-copy rewards and
 * magic cards. Parse replaces the lists from a full reply and writes the counts into the shared
 * card records of the sets, so views that hold those records see the new numbers. Magic cards live
 * in two places: one MagicCardInfo that is updated in place, and a list for the diamond ones. The
 * other methods change or query these between replies.
 */
namespace Snoutkin.Client;

/// <summary>The player's album, as the server told it last.</summary>
public sealed class GuardCardData
{
    private readonly Dictionary<long, RewardData> _cardRewardDict = [];
    private readonly List<MagicCardInfo> _diamondMagicCardList = [];

    public List<Tarnwick.Com.Orbelle.Proto.GuardCardItem> cardList { get; } = [];

    /// <summary>The sets of the album, then those of seasons that have been looked at.</summary>
    public List<GuardCardGroupData> openGroupCardData { get; } = [];
    public MagicCardInfo MagicCardInfo { get; } = new();

    public void Parse(GuardCardInfoRsp reply, IReadOnlyDictionary<long, GuardCardGroupData> groups)
    {
        cardList.Clear();
        cardList.AddRange(reply.CardList);
        _cardRewardDict.Clear();
        // If a card is named twice, the last entry wins, where Add would throw.
        foreach (var reward in reply.DiamondCardRewards)
            _cardRewardDict[reward.CardID] = new RewardData(reward.NewCardRewards);
        openGroupCardData.Clear();
        // Ids run from 1 without gaps; the first one missing from the table ends the list, even if
        // OpenGroup is higher.
        for (long id = 1; id <= reply.OpenGroup && groups.TryGetValue(id, out var group); id++)
            openGroupCardData.Add(group);
        // Must follow the filling of openGroupCardData, since only cards of the listed sets and
        // the season sets receive counts.
        CountCards([.. openGroupCardData, .. GuardCardMgr.Instance.GetAllSeasonCardGroup()]);
        foreach (long id in reply.CompleteGroupList)
            if (groups.TryGetValue(id, out var group))
                group.IsComplete = true;
        ParseMagicCard(reply.MagicCard);
    }

    /// <summary>Cards that the server does not name keep their number.</summary>
    private void CountCards(List<GuardCardGroupData> groups)
    {
        // DistinctBy comes first because ToDictionary throws on a repeated key.
        var cards = groups.SelectMany(static group => group.CardDatas).DistinctBy(static card => card.Id).ToDictionary(static card => card.Id);
        foreach (var item in cardList)
            cards.GetValueOrDefault(item.CardID)?.Init(item);
    }

    public void ParseMagicCard(GuardCardMagic? magic) => MagicCardInfo.Parse(magic);

    public void ParseDiamondMagicCard(DiamondMagicCardInfoRsp reply)
    {
        _diamondMagicCardList.Clear();
        _diamondMagicCardList.AddRange(reply.Cards.Select(static card => new MagicCardInfo(card)));
    }

    /// <summary>What the first copy of a diamond card pays.</summary>
    public RewardData? GetCardReward(long cardId) => _cardRewardDict.GetValueOrDefault(cardId);

    /// <summary>
    /// The first in list order wins; null if none is in force.
    /// </summary>
    public MagicCardInfo? GetEffectiveDiamondCard() => _diamondMagicCardList.Find(static card => card.IsEffective);

    /// <summary>Drops wild cards whose time is over.</summary>
    /// <returns>Whether there were any.</returns>
    public bool CheckMagicCardExpire()
    {
        // Read before Clear, because the return value still needs the answer. An entry with Count
        // 0 does not count as expired, so it triggers no request.
        bool isExpired = MagicCardInfo is { Count: >= 1, LeftSecond: <= 0 };
        if (isExpired)
        {
            MagicCardInfo.Clear();
            CoroutineProxy.Start(GuardCardMgr.Instance.RequestMagicCardInfo(null));
        }
        // RemoveAll stands on the left of the "or" so that it runs even when isExpired is already
        // true.
        return _diamondMagicCardList.RemoveAll(static card => card.LeftSecond < 1) > 0 || isExpired;
    }

    public void RemoveDiamondMagicCard(int id)
    {
        // Takes out at most one card, the latest added with this id; an unknown id changes
        // nothing.
        int at = _diamondMagicCardList.FindLastIndex(card => card.Id == id);
        if (at >= 0)
            _diamondMagicCardList.RemoveAt(at);
    }

    /// <summary>One kind of wild card is in force at a time; diamond ones lie beside it.</summary>
    public void AddMagicCard(RewardItemData reward)
    {
        if (reward.PropertyName == PropertyNames.MagicCardDiamond)
            _diamondMagicCardList.Add(new MagicCardInfo(reward));
        else if (!MagicCardInfo.IsEffective)
            MagicCardInfo.Take(reward);
        else if (MagicCardInfo.CardType == reward.PropertyName)
            MagicCardInfo.AddCount(reward.Num);
    }

    public List<RewardJumpInfo> GetMagicCardJumpList()
    {
        // The single magic card leads the list, and only while it is in force.
        List<MagicCardInfo> cards = MagicCardInfo.IsEffective ? [MagicCardInfo, .. _diamondMagicCardList] : [.. _diamondMagicCardList];
        return cards.ConvertAll(static card => new RewardJumpInfo(card.ToReward()));
    }
}
