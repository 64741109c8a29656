/*
 * Holds the records of all activities, grouped by the position where they show, and answers
 * look-ups by id and by position. _activityListDict is the state that everything here shares:
 * ListAt finds a list, ListMadeAt also creates it, and most additions go through Place, which
 * notes the position in the record. Methods that bring in a single new run remove the old record
 * of the same id first and sort afterwards. The lists are handed out as they are, so they are
 * refilled in place and not exchanged.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Knows what runs for the player and where it shows.</summary>
public sealed partial class ActivityCenterMgr : MonoSingleton<ActivityCenterMgr>
{
    private const string logTag = "[ActivityCenterMgr]";

    /// <summary>The places as servers number them.</summary>
    public const int ActivityLocationTypeLeft = 1, ActivityLocationTypeRight = 2, ActivityLocationTypeCenter = 3, ActivityLocationTypeMission = 4;

    private static readonly List<string> NotShowCenterPanelDesc = [ActivityName.WheelEvent, ActivityName.NewWheelEvent];

    /// <summary>
    /// Nodes by activity id. They can be destroyed while they stand here, so read them through
    /// GetEntrance.
    /// </summary>
    private readonly Dictionary<string, Node> _dictEntrance = [];

    /// <summary>The event whose page the player saw last.</summary>
    internal string LastPage { get; set; } = "";

    // Look-ups go through the lists in the order in which they were made.

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.OpenNextOrbelleEvent, OnOpenNextOrbelle),
        (EventNames.ConfigChangeEvent, OnConfigChangeEventHandle),
        (EventNames.ActPropsTriggerEvent, OnActPropsTriggerHandle),
        (EventNames.ActPropsExpireEvent, OnActPropsExpireEventHandle),
    ];

    /// <summary>
    /// A list of pairs and not a dictionary, because the order in which positions were added
    /// decides which record a look-up meets first.
    /// </summary>
    private readonly List<(ActivityPosition Position, List<ActivityData> Records)> _activityListDict = [];

    /// <summary>
    /// The last record made for each activity id. It is not cleared with the lists, so a record can
    /// outlive a new answer from the server.
    /// </summary>
    private readonly Dictionary<string, ActivityData> _lastRecords = [];

    /// <summary>The record that this run already has, or else the new one.</summary>
    internal T RecordOfRun<T>(T made, JToken? json) where T : ActivityData
    {
        string id = JsonUtils.GetString(json, "id");
        // Type and unique id must both agree. A run with another unique id gets the new record,
        // which then replaces the known one; otherwise nothing of the new one is taken over here.
        if (_lastRecords.GetValueOrDefault(id) is T known && known.GetType() == made.GetType() && known.UniqueID == JsonUtils.GetString(json, "uniqueID"))
            return known;
        _lastRecords[id] = made;
        return made;
    }

    /// <summary>The first list of this session has come.</summary>
    public bool IsDataBack { get; private set; }

    /// <summary>
    /// Needs no callback, because the request announces its end through events.
    /// </summary>
    private void OnOpenNextOrbelle(object? _) => OwnQuestions.During(() => StartRoutine(RequestActivityCenterList(null)));

    /// <summary>
    /// Find gives an empty pair when the position is missing, and its Records is then null.
    /// </summary>
    private List<ActivityData>? ListAt(ActivityPosition position) => _activityListDict.Find(entry => entry.Position == position).Records;

    /// <summary>
    /// Use this to add and ListAt to look: this one leaves a list behind, and offers can join it
    /// later.
    /// </summary>
    private List<ActivityData> ListMadeAt(ActivityPosition position)
    {
        if (ListAt(position) is { } records)
            return records;
        _activityListDict.Add((position, []));
        return _activityListDict[^1].Records;
    }

    /// <summary>
    /// Runs over the living lists each time it is enumerated, so make a copy before adding or
    /// removing in a loop.
    /// </summary>
    private IEnumerable<ActivityData> AllRecords => _activityListDict.SelectMany(static entry => entry.Records);

    /// <summary>
    /// If an id stands in two lists, the record in the list that was made earlier is returned.
    /// </summary>
    public ActivityData? GetActivityData(string id) => AllRecords.FirstOrDefault(record => record.ID == id);

    /// <summary>The living list, or an empty one that nobody keeps.</summary>
    public List<ActivityData> GetPositionActivityDatas(ActivityPosition position) => ListAt(position) ?? [];

    /// <summary>
    /// A new list, which the caller may change without touching the one kept here.
    /// </summary>
    public List<ActivityData> GetPositionVaildActivityDatas(ActivityPosition position) =>
        GetPositionActivityDatas(position).FindAll(static record => record.IsActive);

    /// <summary>Whether something there wants to be looked at; in the activity centre only what really shows there counts.</summary>
    public bool IsEntryRedPoint(ActivityPosition position) => GetPositionActivityDatas(position).Exists(record =>
        record is { IsActive: true, IsNotice: true } && (position != ActivityPosition.ActivityPanel || record.ConfigData != null));

    public bool IsHideCenterPanelBottomDesc(string name) => NotShowCenterPanelDesc.Contains(name);

    /// <summary>
    /// Compares b with a, so that higher numbers come first.
    /// </summary>
    public int SortComparatorForPriorityPackCollectPos(ActivityData a, ActivityData b) => b.PackCollectPos.CompareTo(a.PackCollectPos);

    /// <summary>Where things fly that an event gains.</summary>
    public void RegisterEntrance(string id, Node transform) => _dictEntrance[id] = transform;
    /// <summary>
    /// Null for an id that was never registered as well as for a node that has been destroyed.
    /// </summary>
    public Node? GetEntrance(string id) => _dictEntrance.GetValueOrDefault(id) is { } entrance && entrance.IsAlive() ? entrance : null;

    private static bool IsKnown(JToken? entry)
    {
        string id = JsonUtils.GetString(entry, "id");
        if (ActivityDataFactory.ActivityWhiteList.Contains(id))
            return true;
        // Told once only, because the same lists are fetched again and again.
        Debug.LogErrorOnce($"{logTag} the server lists \"{id}\", which no feature registers as an event");
        return false;
    }

    /// <summary>
    /// Does not look for an older record of the same id; whoever replaces one has to remove it
    /// first.
    /// </summary>
    private void Place(ActivityPosition position, ActivityData record)
    {
        record.Position = position;
        ListMadeAt(position).Add(record);
    }

    public void InsertPositionData(ActivityPosition position, JToken? entry)
    {
        // Made even if the entry turns out to be unknown, so that offers for this position find a
        // list.
        ListMadeAt(position);
        if (IsKnown(entry))
            Place(position, ActivityDataFactory.CreateActivityData(entry));
    }

    public void InitPositionData(ActivityPosition position, IEnumerable<JToken> entries)
    {
        // Needed for an empty array, where the loop would never create the list.
        ListMadeAt(position);
        foreach (var entry in entries)
            InsertPositionData(position, entry);
    }

    /// <summary>
    /// The server's numbers are not those of ActivityPosition and are translated here. The centre,
    /// 3, and every unlisted number go to the activity panel.
    /// </summary>
    public void InsertActivity(int location, ActivityData record) => Place(location switch
    {
        ActivityLocationTypeLeft => ActivityPosition.TopLeft,
        ActivityLocationTypeRight => ActivityPosition.TopRight,
        ActivityLocationTypeMission => ActivityPosition.MissionPanel,
        _ => ActivityPosition.ActivityPanel,
    }, record);

    /// <summary>Offers join lists that are there; they never open one.</summary>
    public void InitGiftPackageData(IEnumerable<JToken> entries)
    {
        foreach (var entry in entries.Where(IsKnown))
        {
            var record = ActivityDataFactory.CreateActivityData(entry);
            // An offer without a registered place gets the default position. If no list is there,
            // the record is made but appears nowhere.
            record.Position = Features.All.OfferPlaces.GetValueOrDefault(record.ID, ActivityPosition.Default);
            ListAt(record.Position)?.Add(record);
        }
    }

    /// <summary>The card album is always there, from the fourth island on.</summary>
    public void InsertGuardData()
    {
        var album = ActivityDataFactory.CreateActivityData(new JObject { ["id"] = ActivityName.Guard, ["open"] = 4, ["stay"] = 1 });
        album.Position = ActivityPosition.TopLeft;
        // Put in front of what the server listed. A later sort keeps it there only as long as no
        // other record weighs more.
        ListMadeAt(ActivityPosition.TopLeft).Insert(0, album);
    }

    public void AppendTiliBottle() =>
        Place(ActivityPosition.TopRight, ActivityDataFactory.CreateActivityData(new JObject { ["id"] = ActivityName.TiliBottle }));

    public void RemoveActivityData(string id)
    {
        // Looks through every position, and a list that becomes empty stays, so offers can still
        // join it.
        foreach (var (position, records) in _activityListDict)
            if (records.RemoveAll(record => record.ID == id) > 0)
                Debug.Log(StringUtils.Format("remove item {0},{1}", position, id));
    }

    /// <summary>
    /// Only builds the record; it is in no list until someone places it.
    /// </summary>
    public ActivityData CreateActivityData(string id, int countdown, ActivityPosition position) =>
        ActivityDataFactory.CreateActivityData(new JObject { ["id"] = id, ["countdown"] = countdown, ["location"] = (int)position });

    public void AppendNewActivityData(string id, int countdown, ActivityPosition position)
    {
        var record = ActivityDataFactory.CreateActivityData(new JObject { ["id"] = id, ["countdown"] = countdown });
        // Without this the old record would stay beside the new one, and GetActivityData might
        // still return it.
        RemoveActivityData(id);
        Place(position, record);
        SortActivityIcon();
    }

    public ActivityData? CreateAndAppendNewActivityData(string id, int countdown, ActivityPosition position)
    {
        AppendNewActivityData(id, countdown, position);
        return GetActivityData(id);
    }

    /// <summary>The record's own position stays open: it is there to be collected by whoever started it.</summary>
    public ActivityData AppendNewActivityData(JToken entry)
    {
        var record = ActivityDataFactory.CreateActivityData(entry);
        RemoveActivityData(record.ID);
        // The list is chosen by the entry's location, but Place is passed by so that Position is
        // not written.
        ListMadeAt((ActivityPosition)JsonUtils.GetInt(entry, "location")).Add(record);
        SortActivityIcon();
        return record;
    }

    public void SortActivityIcon()
    {
        // Equal weights keep their order: icons must not jump about.
        foreach (var (_, records) in _activityListDict)
        {
            // OrderByDescending is stable, which List.Sort is not. The copy must be complete
            // before the list is cleared, because the ordering would otherwise read an empty list.
            var sorted = records.OrderByDescending(static record => record.Weight).ToList();
            // The same list is filled again, since callers of GetPositionActivityDatas may still
            // hold it.
            records.Clear();
            records.AddRange(sorted);
        }
    }

    /// <summary>Sends everything in the collection of packs back to where it came from.</summary>
    public void PackCollectActReset()
    {
        if (ListAt(ActivityPosition.PackCollect) is not { } packs)
            return;
        // Backwards, to undo the reversal made in CollectPacks.
        for (int i = packs.Count - 1; i >= 0; i--)
        {
            var home = ListMadeAt(packs[i].Position);
            // A pack that is already home is not added twice. The others go to the end of the list
            // and find their place by weight at the next SortActivityIcon.
            if (!home.Contains(packs[i]))
                home.Add(packs[i]);
        }
        packs.Clear();
    }
}
