using System.Collections;

namespace Snoutkin.Client;

// Questions about sets: which are open, which lack cards, which a wild card can help.
public sealed partial class GuardCardMgr
{
    private List<GuardCardGroupData> OpenGroups => Data?.openGroupCardData ?? [];

    /// <summary>Sets of all seasons up to the last one that has begun.</summary>
    public List<GuardCardGroupData> GetAllSeasonCardGroup()
    {
        long last = SeasonCardMgr.Instance.GetMaxOpenSeasonId();
        return [.. cardGroupDict.Values.Where(group => SeasonCardMgr.IsSeasonCard(group.GroupId) && group.GroupId <= last)];
    }

    public List<GuardCardGroupData> GetCurSeasonCardGroup() =>
        [.. SeasonCardMgr.Instance.groupIds.Distinct().Select(id => cardGroupDict.GetValueOrDefault(id)).OfType<GuardCardGroupData>()];

    public List<GuardCardGroupData> GetExpireSeasonCardGroup() => GetAllSeasonCardGroup().FindAll(static group => !SeasonCardMgr.Instance.groupIds.Contains(group.GroupId));
    public List<GuardCardGroupData> GetUnCompleteSeasonCardGroup() => UnComplete(GetCurSeasonCardGroup());
    public List<GuardCardGroupData> GetExpireUnCompleteSeasonCardGroup() => UnComplete(GetExpireSeasonCardGroup());

    /// <summary>Those that lack a card which can be had, nearly full ones first.</summary>
    private static List<GuardCardGroupData> UnComplete(IEnumerable<GuardCardGroupData> groups) =>
        ByProgress(groups.Where(static group => group.IsUnlock && group.GetNotCollectedCard().Count > 0));

    private static List<GuardCardGroupData> ByProgress(IEnumerable<GuardCardGroupData> groups) =>
        [.. groups.OrderByDescending(static group => group.GetCollectedCardNum())];

    public GuardCardGroupData? GetGroupDataById(long cardId)
    {
        long id = cardId / 100;
        return (SeasonCardMgr.IsSeasonCard(id) ? GetAllSeasonCardGroup() : OpenGroups).Find(group => group.GroupId == id);
    }

    /// <summary>Whether this is the last card that its set lacks.</summary>
    public bool CheckIsCompleteCard(long cardId) => GetGroupDataById(cardId)?.GetNotCollectedCard() is [var last] && last.Id == cardId;

    public long GetCollectedCardStar(bool isSeasonCard) => (isSeasonCard ? GetAllSeasonCardGroup() : OpenGroups.FindAll(static group => !SeasonCardMgr.IsSeasonCard(group.GroupId)))
        .SelectMany(static group => group.CardDatas).Where(static card => card.Num > 0).Sum(static card => card.StarWorth);

    private int MaxGroupOf(string magicCard) =>
        _magicGuardCardTimeConfigDict.TryGetValue(magicCard, out var config) ? (int)config.MaxGroupId : int.MaxValue;

    /// <summary>Sets that lack cards; when all are full, all of them.</summary>
    public List<GuardCardGroupData> GetUnCompleteGroup(string magicGuardCardName)
    {
        var groups = OpenGroups.Take(MaxGroupOf(magicGuardCardName))
            .Where(static group => group.IsUnlock && !SeasonCardMgr.IsSeasonCard(group.GroupId)).ToList();
        return UnComplete(groups) is { Count: > 0 } open ? open : groups;
    }

    public List<GuardCardGroupData> GetAllUnCompleteGroup(string magicGuardCardName) => magicGuardCardName != PropertyNames.PurpleMagicCard
        ? GetUnCompleteGroup(magicGuardCardName)
        : [.. GetUnCompleteSeasonCardGroup(), .. ByProgress(GetUnCompleteGroup(magicGuardCardName).Concat(GetExpireUnCompleteSeasonCardGroup()))];

    /// <summary>Sets with the cards that clan members may be asked for: gold ones only while their event names them, and then first.</summary>
    public IEnumerator GetAllUnCompleteGroup(Action<List<GuardCardGroupData>> callback)
    {
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.GoldCardExchange) is not { LeftSecond: >= 1 })
            exchangeCardInfos.Clear();
        else if (exchangeCardInfos.Count == 0)
            yield return GetGoldCardExchangeInfo(null);
        List<GuardCardGroupData> withGold = [], others = [];
        foreach (var group in GetUnCompleteGroup(PropertyNames.PurpleMagicCard))
        {
            var cards = group.GetNotCollectedCard().FindAll(card => !card.IsGoldCard || IsExchangeGoldCard(card.Id));
            if (cards.Count == 0)
                continue;
            var wanted = group.Clone();
            wanted.CardDatas = cards;
            (cards.Exists(static card => card.IsGoldCard) ? withGold : others).Add(wanted);
        }
        callback([.. withGold, .. others]);
    }

    /// <summary>Where a wild card of the kind can be used: first for what is missing, else for another copy.</summary>
    public List<GuardCardGroupData> GetGroupsCanUseMagicCard(string cardType)
    {
        List<GuardCardGroupData> result = [];
        if (cardType != PropertyNames.GuardMagicCard)
            result.AddRange([.. Usable(GetCurSeasonCardGroup(), true), .. Usable(GetExpireSeasonCardGroup(), true)]);
        int limit = MaxGroupOf(cardType);
        var album = OpenGroups.FindAll(group => !SeasonCardMgr.IsSeasonCard(group.GroupId) && group.GroupId < limit);
        result.AddRange(Usable(album, true));
        return result.Count > 0 ? result : Usable(album, false);

        List<GuardCardGroupData> Usable(List<GuardCardGroupData> groups, bool unownedOnly) =>
            [.. groups.Select(group => (Group: group, group.GetCardsCanUseMagicCard(cardType, unownedOnly).Count))
                .Where(static entry => entry.Group.IsUnlock && entry.Count > 0).OrderBy(static entry => entry.Count).Select(static entry => entry.Group)];
    }
}
