/*
 * Chooses between two downloaded bet tables and passes the chosen rows to the player's bet data.
 * Activity events, a start-up check and a test switch lead to StartBlast or straight to the
 * BetBlastOnline event, which OnBetBlastHandle hears: it flips isBetBlastOnline and applies the
 * matching rows. That flag is the shared state, for it also decides which of the two tables takes
 * effect when it arrives from a reload.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Decides which bet rows are in force: the normal ones or those of a running bet blast.</summary>
public sealed class BetMgr : MonoSingleton<BetMgr>
{
    private const string BetBlast = "betBlast";
    private const string NormalTable = "SnoutkinBetMultiple.bytes", BlastTable = "SnoutkinBetMultipleBlastNew.bytes";

    private SnoutkinBetMultipleConfigAry? betMultipleConfig;
    private SnoutkinBetMultipleBlastConfigAry? betBlastConfig;

    /// <summary>The developers' own blast.</summary>
    private bool isOnline;

    public bool isBetBlastOnline { get; private set; }

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.BetBlastOnline, OnBetBlastHandle),
        (EventNames.BetBlastTest, _ => OnBetBlastTest()),
        (EventNames.ConfigChangeEvent, _ => OnConfigChangeEventHandle()),
        (EventNames.OpenNextOrbelleEvent, _ => StartRoutine(TellBetOfNewIsland())),
        (EventNames.ActivityOnline, OnActivityOnlineHandler),
        (EventNames.ActPropsTriggerEvent, OnActPropsTriggerHandle),
        (EventNames.ActPropsChangeEvent, OnActPropsChangeHandle),
        (EventNames.ActivityCenterInitComplete, _ => CheckRunningBlast()),
    ];

    /// <summary>The rows of the normal table; none without a table, which leaves those in force.</summary>
    public JToken? GetBetMultipleConfig()
    {
        // A table that is not loaded, or is of another type, becomes null through the cast, and
        // ToRows then answers null as well.
        betMultipleConfig = ConfigCenterMgr.Instance.GetConfig(NormalTable) as SnoutkinBetMultipleConfigAry;
        return ToRows(betMultipleConfig?.Ary);
    }

    /// <summary>The rows of the blast that runs; none without one.</summary>
    public JToken? GetBetBlastConfig()
    {
        betBlastConfig = ConfigCenterMgr.Instance.GetConfig(BlastTable) as SnoutkinBetMultipleBlastConfigAry;
        // The table can hold rows for several blasts; SID picks those of the running one. Without
        // a match the answer is null, just as without a blast.
        return RunningBlast is { } blast ? ToRows(betBlastConfig?.Ary.Where(row => row.SID == blast.SID)) : null;
    }

    /// <summary>
    /// Time left decides: an activity that is still listed but has 0 seconds left counts as no
    /// blast.
    /// </summary>
    private static ActivityData? RunningBlast => ActivityCenterMgr.Instance?.GetActivityData(BetBlast) is { LeftSecond: > 0 } blast ? blast : null;

    private static JArray? ToRows(IEnumerable<SnoutkinBetMultipleConfig>? table)
    {
        var rows = new JArray((table ?? []).Select(static row => new JObject
        {
            ["minStamina"] = row.MinStamina,
            ["minOrbelle"] = row.MinOrbelle,
            ["multiple"] = row.Multiple,
        }));
        // A missing table, an empty one and one without a matching row all end as null, so callers
        // have a single sign for "no rows".
        return rows.Count > 0 ? rows : null;
    }

    /// <summary>
    /// Rows that come before there is bet data are dropped without an error.
    /// </summary>
    private static void Apply(JToken? rows) => Global.UserData.BetData?.UpdateBetConfig(rows);

    /// <summary>Whether a bet blast of this description can run here and now.</summary>
    public static bool CheckActivityIsMatch(ActivityConfig item)
    {
        // Server time is divided from milliseconds into seconds, the unit in which start and end
        // are compared: 5999 becomes 5. The start second belongs to the blast, the end second no
        // longer does.
        long now = GameManager.Instance.gameSocket.ServerTime() / 1000;
        return item.UniqueID.Contains(BetBlast, StringComparison.Ordinal)
            && now >= item.StartTime && now < item.EndTime
            && Utils.GetVersionCode(GameConfig.Version) >= Utils.GetVersionCode(item.Version)
            && Global.UserData.IslandData.IslandId >= item.MinOrbelle;
    }

    private void OnBetBlastHandle(object? args)
    {
        // Repeats and arguments that are no bool change nothing. A caller that needs fresh rows
        // while the flag already has its value must therefore apply them itself, as StartBlast
        // does.
        if (args is not bool isOn || isOn == isBetBlastOnline)
            return;
        isBetBlastOnline = isOn;
        if (!isOn)
            Debug.Log("[BetMgr] BetBlast offline");
        Apply(isOn ? GetBetBlastConfig() : GetBetMultipleConfig());
    }

    private void CheckRunningBlast()
    {
        if (RunningBlast != null)
            StartBlast();
    }

    private void StartBlast()
    {
        // Needed besides the event: if a blast follows another while the flag is still true,
        // OnBetBlastHandle ignores the event, and only this call brings in the new rows.
        Apply(GetBetBlastConfig());
        EventCenter.Invoke(EventNames.BetBlastOnline, true);
    }

    private void OnActPropsTriggerHandle(object? activity)
    {
        if (activity is ActivityData { ID: BetBlast })
            StartBlast();
    }

    private void OnActPropsChangeHandle(object? id)
    {
        // The constant pattern compares the string's value and turns away null and other types
        // too.
        if (id is not BetBlast)
            return;
        // The event says only that something changed, so the time left decides between starting
        // and ending. Ending leaves the return to the normal rows to OnBetBlastHandle.
        if (RunningBlast != null)
            StartBlast();
        else
            EventCenter.Invoke(EventNames.BetBlastOnline, false);
    }

    private void OnActivityOnlineHandler(object? id)
    {
        if (id is BetBlast)
            StartRoutine(OnBetBlastOnline());
    }

    private IEnumerator OnBetBlastOnline()
    {
        // Both tables are requested first, since StartBlast takes its rows from the blast table
        // and an old one may lack this blast's SID.
        yield return ReloadConfig();
        StartBlast();
    }

    private void OnConfigChangeEventHandle()
    {
        Debug.Log("[BetMgr] OnConfigChangeEventHandle");
        StartRoutine(ReloadConfig());
    }

    private IEnumerator ReloadConfig()
    {
        // The requests run one after the other, and each callback puts its own table in force if
        // the flag calls for it.
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinBetMultipleConfigAry>(NormalTable, OnBetMultipleConfig);
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinBetMultipleBlastConfigAry>(BlastTable, OnBetMultipleBlastConfig);
    }

    private void OnBetMultipleConfig(SnoutkinBetMultipleConfigAry? table)
    {
        betMultipleConfig = table;
        // Normal rows that arrive during a blast are not applied, or they would push out the
        // higher bets. The blast's callback keeps the opposite rule.
        if (!isBetBlastOnline)
            Apply(GetBetMultipleConfig());
    }

    private void OnBetMultipleBlastConfig(SnoutkinBetMultipleBlastConfigAry? table)
    {
        betBlastConfig = table;
        if (isBetBlastOnline)
            Apply(GetBetBlastConfig());
    }

    /// <summary>A new island may offer more. The button shows it when the player is back at the wheel.</summary>
    private static IEnumerator TellBetOfNewIsland()
    {
        yield return Wait.Until(static () => GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel);
        EventCenter.Invoke(EventNames.UpdateBetEvent);
    }

    private void OnBetBlastTest()
    {
        isOnline = !isOnline;
        Debug.Log(StringUtils.Format("{0} BetBlast isOnline: {1}", "[BetMgr]", isOnline));
        if (!isOnline)
        {
            // Switching off goes through the activity itself; BetBlastEntranceData restores the
            // normal rows and sends the offline event in its SetDoneStatus.
            ActivityCenterMgr.Instance.GetActivityData(BetBlast)?.SetDoneStatus(true);
            return;
        }
        Apply(GetBetBlastConfig());
        ActivityCenterMgr.Instance.AppendNewActivityData(BetBlast, 10, ActivityPosition.TopRight);
        // The activity has to be added before this event, because OnBetBlastHandle finds the rows
        // through the running activity and its SID.
        EventCenter.Invoke(EventNames.BetBlastOnline, true);
        EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
    }
}
