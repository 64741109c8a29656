/*
 * Holds an ordered list of rewards, built from JSON, single values, items or another RewardData,
 * and hands it to icons for display. Parse and the Add methods append to what is there, while
 * Merge first offers each reward to the entries it already has. Items passed in as RewardItemData
 * stay the same objects, so a later change to them shows here too; Clone, or Merge with isClone,
 * puts copies in the list instead.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Everything that one answer gives, in order.</summary>
public sealed class RewardData
{
    private readonly List<RewardItemData> _items = [];

    public RewardData() { }
    public RewardData(JToken? json) => Parse(json);
    public RewardData(string key, int value, int specificParam = 0) => _items.Add(new RewardItemData(key, value, value, specificParam));
    public RewardData(RewardItemData? item) => AddRewardItem(item);
    public RewardData(List<RewardItemData>? items) => AddRangeRewardItem(items);
    public RewardData(IEnumerable<Reward> rewards) => _items.AddRange(rewards.Select(static reward => new RewardItemData(reward).Clone()));
    public RewardData(Reward box) : this(box.InnerReward) { }
    public RewardData(RewardData other) => _items.AddRange(other._items.Select(static item => item.Clone()));

    public int RewardCount => _items.Count;

    public void Parse(JToken? json)
    {
        // Null, an empty array or anything that is no array adds nothing. Below, entries of an
        // unknown type are skipped without a message.
        if (json is not JArray { Count: > 0 } array)
            return;
        foreach (var entry in array)
            if (PropertyNames.IsKnown(JsonUtils.GetString(entry, "type")))
                _items.Add(RewardItemData.CreateByOldJson(entry));
    }

    public void AddRewardItem(RewardItemData? itemData)
    {
        if (itemData != null)
            _items.Add(itemData);
    }

    public void AddRangeRewardItem(List<RewardItemData>? list)
    {
        if (list != null)
            _items.AddRange(list);
    }

    /// <summary>The list itself: callers may change it.</summary>
    public List<RewardItemData> GetRewardItemList() => _items;

    public RewardItemData? GetRewardByIndex(int index) => index >= 0 && index < _items.Count ? _items[index] : null;

    public void Merge(RewardData otherReward, bool isClone = false)
    {
        // Goes through a copy, since _items grows inside the loop and otherReward may be this very
        // object.
        foreach (var item in otherReward._items.ToArray())
        {
            bool isTaken = false;
            // A reward with inner rewards is not joined to another but becomes an entry of its
            // own.
            if (item.InnerRewardList.Count == 0)
                foreach (var own in _items)
                    isTaken |= own.Merge(item);
            if (!isTaken)
                _items.Add(isClone ? item.Clone() : item);
        }
    }

    public RewardData Clone() => new(this);

    public RewardData ConversionReward(RewardData originData)
    {
        // The result comes from originData alone; the entries of this object play no part.
        var copy = originData.Clone();
        foreach (var item in copy._items)
        {
            item.ConversionCoefficient();
            item.InnerRewardList.ForEach(static inner => inner.ConversionCoefficient());
        }
        return copy;
    }

    public void ShowForRewardPreviewItem(IReadOnlyList<RewardPreviewItem> itemList)
    {
        if (_items.Count > itemList.Count)
            Debug.LogWarning($"Too many reward to preview, reward num = {_items.Count},  item num = {itemList.Count}");
        // Icons beyond the last reward get null: with 3 rewards and 5 icons, the last two. Rewards
        // beyond the last icon are not shown.
        for (int i = 0; i < itemList.Count; i++)
            itemList[i].SetItem(GetRewardByIndex(i));
    }

    /// <summary>Makes as many icons as there are rewards.</summary>
    public void ShowByAutoLoadPreviewItem(Template previewItemPrefab, Node parentTrans, List<RewardPreviewItem> itemList, float itemScale = 1)
    {
        // Makes just the missing icons, so a list passed in again keeps its old ones; those left
        // over get null below.
        while (itemList.Count < _items.Count)
            itemList.Add(previewItemPrefab.Create<RewardPreviewItem>(parentTrans)!);
        for (int i = 0; i < itemList.Count; i++)
        {
            itemList[i].Node.Scale = itemScale;
            itemList[i].SetItem(GetRewardByIndex(i));
        }
    }
}
