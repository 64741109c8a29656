/*
 * Prepares a list of rewards for showing: equal magic cards are merged and equal boxes packed,
 * exchanged things are put back to what they were, and what has a show of its own is taken out.
 * DisplayReward calls RecountRewardData, ReplaceReward and TakeSpecial in that order, so merging
 * sees the exchanged items, while sorting and splitting go by the replaced ones. RewardKind
 * decides the groups and the ranks. ReplaceReward and TakeSpecial change the list they are given;
 * RecountRewardData fills a new RewardData.
 */
namespace Snoutkin.Client;

// Which rewards are shown together, and in which order.
public sealed partial class RewardMgr
{
    private const int BoxesInOneShow = 10;

    private static readonly string[] _magicCardTypeList = RewardKind.Where(static kind => kind.IsMagicCard);
    private static readonly string[] _boxList = RewardKind.Where(static kind => kind.IsBox);
    /// <summary>
    /// Static fields are set from top to bottom, so this has to stay below the two lists that it
    /// joins.
    /// </summary>
    private static readonly string[] _mergeTypeList = [.. _boxList, .. _magicCardTypeList];

    /// <summary>Each of these has a show of its own.</summary>
    private static readonly string[] _filterList = RewardKind.Where(static kind => kind.Show != null);

    /// <summary>The player sees these themselves, not what they were exchanged into.</summary>
    private static readonly string[] needReplaceProps = RewardKind.Where(static kind => kind.IsShownExchanged);

    public static bool IsMagicCardType(string propertyType) => _magicCardTypeList.Contains(propertyType);

    /// <summary>
    /// A missing or empty origin list does not match the pattern, so ReplaceReward can take the
    /// first origin without a check.
    /// </summary>
    public static bool IsReplace(RewardItemData rewardItem) =>
        rewardItem.OriginRewardList is [var origin, ..] && needReplaceProps.Contains(origin.PropertyName);

    public static List<RewardItemData> ReplaceReward(List<RewardItemData> list, RewardDisplayInfo displayParams)
    {
        for (int i = 0; i < list.Count; i++)
        {
            if (!IsReplace(list[i]))
                continue;
            list[i] = list[i].OriginRewardList[0];
            list[i].IsExchanged = true;
        }
        return list;
    }

    public static int SortFunc(RewardItemData a, RewardItemData b) => Rank(a).CompareTo(Rank(b));

    private static int Rank(RewardItemData item) => RewardKind.Of(item.PropertyName).Rank;

    /// <summary>Moves what has a show of its own out of the list.</summary>
    private static List<RewardItemData> TakeSpecial(List<RewardItemData> items)
    {
        var inOrder = items.OrderBy(Rank).ToList();
        items.Clear();
        items.AddRange(inOrder.Where(static item => !_filterList.Contains(item.PropertyName)));
        var special = inOrder.FindAll(static item => _filterList.Contains(item.PropertyName));
        // OrderBy leaves equal ranks as it finds them, so turning the list round first puts the
        // later of two equals in front: A1, B, A2 with ranks 2, 1, 2 end as B, A2, A1.
        special.Reverse();
        return FullBoxesFirst([.. special.OrderBy(Rank)]);
    }

    /// <summary>Neighbouring boxes stand by what is in them, most first; nothing else moves.</summary>
    private static List<RewardItemData> FullBoxesFirst(List<RewardItemData> items)
    {
        for (int start = 0; start < items.Count; start++)
        {
            int end = start;
            while (end < items.Count && _boxList.Contains(items[end].PropertyName))
                end++;
            if (end - start < 2)
                continue;
            var boxes = items.GetRange(start, end - start).OrderByDescending(static box => box.InnerRewardList.Count).ToList();
            items.RemoveRange(start, boxes.Count);
            items.InsertRange(start, boxes);
            // The item at end is no box, or the list is over, so the loop's own step may pass it
            // by.
            start = end;
        }
        return items;
    }

    /// <summary>Equal magic cards become one, equal boxes are opened ten at a time.</summary>
    public static RewardData RecountRewardData(RewardData rewardData)
    {
        var result = new RewardData();
        var groups = new OrderedDictionary<string, RewardItemData>();
        foreach (var item in rewardData.GetRewardItemList())
        {
            if (!_mergeTypeList.Contains(item.PropertyName))
            {
                result.AddRewardItem(item);
                continue;
            }
            string name = PropertyUtils.GetPropertyName(item.PropertyName, item.SubKey);
            bool isBox = _boxList.Contains(item.PropertyName);
            // A card is cloned so that later merges go into the copy. For boxes the group only
            // holds the gathered boxes, which PackBoxes then divides.
            if (!groups.TryGetValue(name, out var group))
                groups.Add(name, group = isBox ? new RewardItemData(item.PropertyName, 1, 1, item.SubKey) : item.Clone());
            else if (!isBox)
                group.Merge(item);
            if (isBox)
                group.InnerRewardList.Add(item);
        }
        foreach (var group in groups.Values)
            result.AddRangeRewardItem(_boxList.Contains(group.PropertyName) ? PackBoxes(group) : [group]);
        return result;
    }

    private static List<RewardItemData> PackBoxes(RewardItemData group)
    {
        if (group.PropertyName == PropertyNames.SeasonBox)
            SeasonBoxMgr.Instance?.OnGainSeasonBox(new RewardData(group.InnerRewardList));
        // Chunks count entries, not amounts: 23 entries give packs of 10, 10 and 3. An entry with
        // Num 5 is one of the ten but adds 5 to the pack's amount, and one with Num 0 adds 1.
        return [.. group.InnerRewardList.Chunk(BoxesInOneShow).Select(boxes =>
        {
            long num = boxes.Sum(static box => Math.Max(1, box.Num));
            var pack = new RewardItemData(group.PropertyName, num, num, group.SubKey);
            pack.InnerRewardList.AddRange(MergeItemList(boxes));
            return pack;
        })];
    }

    /// <summary>What is in all the boxes together.</summary>
    public static List<RewardItemData> MergeItemList(IEnumerable<RewardItemData> list) =>
        [.. list.Where(static item => _boxList.Contains(item.PropertyName)).SelectMany(static box => box.InnerRewardList)];
}
