/*
 * Keeps the table of activity runs and the table of what reward items bring, and starts runs from
 * the first one when their time comes. LoadConfig fetches both, and a change of configuration
 * loads them again. Two kinds of look-up read the rows: CheckActivityMatch also asks for the
 * player's island and program version, LiveRow only for the time. Once a second
 * CheckActivityOnline goes through the timed events and lets BringOnline add a record for each one
 * that has a matching row and no running record.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>An activity that comes by itself when its time has come.</summary>
public sealed class ActivityOnlineCheck(string activityName, Func<ActivityConfig, bool>? onlineCheck = null)
{
    public string activityName = activityName;
    /// <summary>
    /// A further condition on the row. Null sets none, and only a result of false holds the row
    /// back.
    /// </summary>
    public Func<ActivityConfig, bool>? OnlineCheck = onlineCheck;
}

// The table of runs: when each begins and ends, how it looks, and which come without being told.
public sealed partial class ActivityCenterMgr
{
    private readonly List<ActivityOnlineCheck> dynamicOnlineActivityList = [];
    /// <summary>
    /// The running check, kept so that a new start can stop it.
    /// </summary>
    private Routine? checkCorId;

    /// <summary>
    /// Null until the table has come; Rows then gives an empty sequence, so look-ups find nothing
    /// instead of failing.
    /// </summary>
    public SnoutkinActivityConfigAry? ActivityConfig { get; private set; }
    public SnoutkinPropertyConfigAry? PropertyConfig { get; private set; }
    public List<ActivityConfig> wheelLimitTimeEventList { get; private set; } = [];

    public IEnumerator LoadConfig()
    {
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinActivityConfigAry>(ConfigKeys.SnoutkinActivityConfig, OnActivityConfigLoadHadler);
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinPropertyConfigAry>(ConfigKeys.SnoutkinPropertyConfig, OnPropertyConfigLoadHadler);
    }

    public IEnumerator ReloadConfig() => LoadConfig();

    private void OnConfigChangeEventHandle(object? _)
    {
        Debug.Log(logTag + " OnConfigChangeEventHandle");
        StartRoutine(ReloadConfig());
    }

    public void OnActivityConfigLoadHadler(object? table)
    {
        ActivityConfig = table as SnoutkinActivityConfigAry;
        // Reads through Rows, so the new table must be set first. The event comes last, so that
        // listeners find both up to date.
        wheelLimitTimeEventList = GetActivityAllConfig(ActivityName.WheelEventLimitTime);
        EventCenter.Invoke(EventNames.ActivityConfigReloadComplete);
    }

    public void OnPropertyConfigLoadHadler(object? table) => PropertyConfig = table as SnoutkinPropertyConfigAry;

    /// <summary>What a reward that starts an activity brings.</summary>
    public SnoutkinPropertyConfig? GetActPropsConfig(long id) => PropertyConfig?.Ary.FirstOrDefault(row => row.ID == id);

    /// <summary>Which activity a reward starts; empty for none.</summary>
    public static string GetActivityNameByRewardItem(RewardItemData reward) => (ActivityPropsType)reward.SubKey switch
    {
        ActivityPropsType.BetBlast => ActivityName.BetBlast,
        ActivityPropsType.CardsBoom => ActivityName.CardsBoom,
        ActivityPropsType.IslandDiscount => ActivityName.IslandDiscount,
        ActivityPropsType.SetBlast => ActivityName.SetBlast,
        _ => "",
    };

    /// <summary>Seconds.</summary>
    public long GetActPropsExpireTime(long id) => GetActPropsConfig(id)?.Expire ?? 0;
    /// <summary>
    /// 0 when the table is not loaded or has no such row.
    /// </summary>
    public long GetActPropsSID(long id) => GetActPropsConfig(id)?.SID ?? 0;

    /// <summary>The run's id contains that of its activity.</summary>
    private static bool IsFor(ActivityConfig row, string id) => row.UniqueID.Contains(id, StringComparison.Ordinal);

    /// <summary>
    /// The start belongs to the run and the end does not: from 100 to 200 it is live at 100 and at
    /// 199, but not at 200.
    /// </summary>
    private static bool IsLive(ActivityConfig row) => row.StartTime <= ActivityData.ServerSeconds && ActivityData.ServerSeconds < row.EndTime;

    private IEnumerable<ActivityConfig> Rows => ActivityConfig?.Ary ?? Enumerable.Empty<ActivityConfig>();

    public List<ActivityConfig> GetActivityAllConfig(string id) => [.. Rows.Where(row => IsFor(row, id))];

    /// <summary>
    /// False until the player's data is there. Versions are compared as numbers, "1.2.3" being
    /// 1020300; a row whose version has fewer than three parts counts as 0 and so admits every
    /// version.
    /// </summary>
    public bool CheckActivityMatch(ActivityConfig? row, string id) => row != null && Global.UserData?.IslandData is { } island
        && IsFor(row, id) && island.IslandId >= row.MinOrbelle
        && Utils.GetVersionCode(GameConfig.Version) >= Utils.GetVersionCode(row.Version) && IsLive(row);

    /// <summary>
    /// The first match in the order of the table wins.
    /// </summary>
    public ActivityConfig? GetVaildActivityConfig(string id) => Rows.FirstOrDefault(row => CheckActivityMatch(row, id));

    /// <summary>
    /// Asks for neither island nor version, since it serves entries that the server has already
    /// sent. The choice narrows the rows further.
    /// </summary>
    private ActivityConfig? LiveRow(string id, Func<ActivityConfig, bool> choice)
    {
        if (ActivityConfig == null)
            Debug.Log("not load ActConfig!");
        return Rows.FirstOrDefault(row => IsFor(row, id) && choice(row) && IsLive(row));
    }

    /// <summary>Writes the values of the run's row over those of the server's entry.</summary>
    public void GetActivityConfig(JToken? entry)
    {
        // Without a live row the entry keeps the server's values. The entry itself is changed, so
        // this has to happen before a record is built from it.
        if (entry is not JObject values || LiveRow(JsonUtils.GetString(entry, "id"), static _ => true) is not { } row)
            return;
        (values["icon"], values["skinName"], values["skinIcon"], values["banner"]) = (row.SkinIcon, row.SkinName, row.SkinIcon, row.SkinBanner);
        (values["weight"], values["uniqueID"], values["packCollect"]) = (row.Weight, row.UniqueID, row.PackCollect);
    }

    public void GetActivityConfigById(string id, JToken? detail)
    {
        // Rows without a banner are passed over, so an empty one never replaces what the server
        // sent.
        if (detail is JObject values && LiveRow(id, static row => row.SkinBanner.Length > 0) is { } row)
            (values["banner"], values["weight"], values["uniqueID"]) = (row.SkinBanner, row.Weight, row.UniqueID);
    }

    public void AppendNewActivityData(string id, ActivityConfig row)
    {
        // The countdown is what is left by the server's clock: an end at 1000 seen at 940 gives 60
        // seconds.
        var entry = new JObject
        {
            ["id"] = id, ["countdown"] = (int)(row.EndTime - ActivityData.ServerSeconds), ["SID"] = row.SID,
            ["skinName"] = row.SkinName, ["skinIcon"] = row.SkinIcon, ["skinBanner"] = row.SkinBanner,
            ["weight"] = row.Weight, ["uniqueID"] = row.UniqueID,
        };
        Debug.Log("[AppendNewActivityData] " + entry.ToString(Newtonsoft.Json.Formatting.None));
        var record = ActivityDataFactory.CreateActivityData(entry);
        var position = (ActivityPosition)(int)row.Location;
        // Clears the id from this position only, unlike the other overloads, which remove it from
        // every list.
        ListMadeAt(position).RemoveAll(old => old.ID == id);
        Place(position, record);
        SortActivityIcon();
    }

    public void StartCheckActivityOnline()
    {
        dynamicOnlineActivityList.Clear();
        dynamicOnlineActivityList.AddRange(Features.All.TimedEvents.Select(static id => new ActivityOnlineCheck(id)));
        // Without this each new answer from the server would add another loop beside the old one.
        checkCorId?.Stop();
        checkCorId = StartRoutine(CheckActivityOnline());
    }

    private IEnumerator CheckActivityOnline()
    {
        // Looks at once and then every second, until StartCheckActivityOnline stops it.
        while (true)
        {
            foreach (var check in dynamicOnlineActivityList)
                BringOnline(check);
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    private void BringOnline(ActivityOnlineCheck check)
    {
        string id = check.activityName;
        // A record whose time is up does not stand in the way, so the next run of the same
        // activity can replace it.
        if (GetActivityData(id) is { LeftSecond: > 0 })
            return;
        foreach (var row in Rows)
        {
            // A row that fails is skipped and the search goes on, as the table may hold several
            // runs of one activity.
            if (!CheckActivityMatch(row, id) || check.OnlineCheck?.Invoke(row) == false)
                continue;
            // The record is placed before the events go out, so that listeners already find it.
            // After the first fitting row the search ends.
            AppendNewActivityData(id, row);
            EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
            EventCenter.Invoke(EventNames.ActivityOnline, id);
            Debug.Log(logTag + " activityName online:" + id);
            return;
        }
    }
}
