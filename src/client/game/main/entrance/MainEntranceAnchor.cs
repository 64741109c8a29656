/*
 * Keeps the icons at one position in step with the activity records. A refresh event starts
 * SetupItems, which goes through the records, has CreateItem make what is missing, and lets
 * RemoveActivityItem clear away the rest. _itemDict finds an icon by activity ID, and the icon's
 * node bears the same ID as its name. Loading a template takes time and refreshes may overlap, so
 * CreateItem looks again after the load before it makes anything.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>One corner of the main screen: an icon for each activity that shows there.</summary>
public sealed class MainEntranceAnchor : Component
{
    [FromTemplate] private ActivityPosition _position = ActivityPosition.Default;
    /// <summary>
    /// Used when an activity has no prefab path of its own or its prefab yields no template.
    /// </summary>
    [FromTemplate] private Template? _defaultTemplate = null;
    private readonly Dictionary<string, MainEntranceItem> _itemDict = [];

    protected override void Awake() => this.Hear(EventNames.RefreshMainEntranceUI, RefreshItems);

    public void RefreshItems(object? _) => StartRoutine(SetupItems());

    /// <summary>Adds what is new and drops what has gone; icons that are there stay where they are, and show today's record.</summary>
    public IEnumerator SetupItems()
    {
        var records = ActivityCenterMgr.Instance.GetPositionVaildActivityDatas(_position);
        for (int i = 0; i < records.Count; i++)
        {
            // The index counts skipped records too. If the first of three is skipped, the others
            // ask for places 1 and 2, still in the order of the records.
            var record = records[i];
            if (!ActivityDataFactory.ActivityWhiteList.Contains(record.ID) || !record.IsActive)
                continue;
            // An icon with the same record only shows it anew; one with another record under the
            // same ID goes through SetItem, which also registers it again.
            if (!_itemDict.TryGetValue(record.ID, out var shown))
                yield return CreateItem(record, i);
            else if (shown.Data == record)
                shown.OnRecordRefreshed();
            else
                shown.SetItem(record, _position);
        }
        // Comes after the loop, which may have waited for loads, so it judges by the records as
        // they are now.
        RemoveActivityItem();
    }

    public IEnumerator CreateItem(ActivityData data, int idx)
    {
        Template? template = null;
        yield return LoadItem(ActivityDataFactory.GetSpecialEntrancePrefabPath(data), loaded => template = loaded);
        // Another refresh may have made it while this one was loading.
        if (Node.Find(data.ID) is { } made)
        {
            // The icon has its record from the refresh that made it; only its place is set here.
            made.SiblingIndex = idx;
            yield break;
        }
        // The dictionary may know an icon that is not among this node's children, such as one from
        // SetItemDict. It goes first, so that one ID never has two icons.
        if (_itemDict.Remove(data.ID, out var old))
            old.DestroyItem();
        // No entry is made without a template, so the next refresh tries again.
        if (template == null)
            yield break;
        var copy = template.Create(Node);
        // The search after the load goes by this name; without it an overlapping refresh would
        // make a second icon.
        copy.Name = data.ID;
        copy.SiblingIndex = idx;
        var item = copy.Get<MainEntranceItem>()!;
        item.SetItem(data, _position);
        _itemDict[data.ID] = item;
        SetGuideTarget(data, copy);
    }

    public IEnumerator LoadItem(string resourcePath, Action<Template?> setupItemGO)
    {
        var template = _defaultTemplate;
        if (resourcePath.Length > 0)
        {
            var request = GameAssetsManager.LoadAsset<Template>(resourcePath);
            yield return Wait.Until(request.IsLoadComplete);
            // A failed load, or an asset of another type, leaves the default template in place.
            template = request.GetAsset(0) as Template ?? template;
        }
        // Reached on both paths, with or without a load. The template is null when there is no
        // default either.
        setupItemGO(template);
    }

    public void SetGuideTarget(ActivityData? data, Node? go)
    {
        if (data == null || go == null)
        {
            Debug.Log("[MainEntranceAnchor] data is null or go is null");
            return;
        }
        // Clan and the activity entrance point the guide at their inner button, and without that
        // button nothing is set. The guard entrance below uses the whole icon.
        if (data.ID is ActivityName.Clan or ActivityName.ActivityEntrance && go.Find("Panel/Button") is { } button)
            GuideMgr.Instance.SetTarget(data.ID == ActivityName.Clan ? GuideTargetID.ClanEntranceButton : GuideTargetID.ActionActivityEntrance, button, GuideTargetType.UI);
        else if (data.ID == ActivityName.Guard)
            GuideMgr.Instance.SetTarget(GuideTargetID.MainEntranceGuardCard, go, GuideTargetType.UI);
    }

    public void RemoveActivityItem()
    {
        // Goes over a copy, because entries are taken out on the way.
        foreach (var (id, item) in _itemDict.ToArray())
        {
            // An icon stays only if its record is active, the activity centre still knows it and
            // it is not in the pack collection. One that has no record goes as well.
            if (item is { Data: { IsActive: true } data } && ActivityCenterMgr.Instance.GetActivityData(data.ID) != null && !IsCollected(id))
                continue;
            item.DestroyItem();
            _itemDict.Remove(id);
        }
    }

    /// <summary>It has moved into the collection of packs.</summary>
    private bool IsCollected(string id) => _position != ActivityPosition.PackCollect
        && ActivityCenterMgr.Instance.GetPositionActivityDatas(ActivityPosition.PackCollect).Exists(record => record.ID == id);

    /// <summary>Takes over an icon that was made elsewhere.</summary>
    public void SetItemDict(string actId, MainEntranceItem item)
    {
        // A refresh may have made one meanwhile.
        if (_itemDict.Remove(actId, out var other) && other != item)
            other.DestroyItem();
        // The old entry was taken out above in any case, so an icon that is handed in twice is not
        // destroyed but simply entered again.
        _itemDict[actId] = item;
    }
}
