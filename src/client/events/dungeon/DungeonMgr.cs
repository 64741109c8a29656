/*
 * Opens the dungeon's window and owns what the whole manager shares: the config tables and
 * dungeonData. EnterDungeon loads the tables, asks for the entrance and then opens the window, all
 * behind the loading screen. A config change only marks the tables as old, and the next entry
 * fetches them. Messages from the server are passed on as events or light a red dot.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Leads into the dungeon, and asks the server for all that happens there.</summary>
public sealed partial class DungeonMgr : MonoSingleton<DungeonMgr>
{
    private const string EnteredByDoor = "16", EnteredByCall = "20";

    internal static readonly List<string> ReportPlace = ["3", "5", "0"];

    /// <summary>
    /// Cleared before the tables are requested, so a change that comes during loading sets it again
    /// and the next entry loads once more.
    /// </summary>
    private bool _hasOldTables;

    /// <summary>The boss's rules; none until they are loaded.</summary>
    public Pb.DungeonNewConfig? dungeonCfg { get; private set; }
    public Pb.DungeonNewAttackConfig? dungeonAttckCfg { get; private set; }
    public DungeonData dungeonData { get; } = new();

    protected override (string Name, Action<object?> Handler)[] Listeners => [(EventNames.ConfigChangeEvent, OnConfigChangeHandle)];

    protected override void OnAwake()
    {
        base.OnAwake();
        AdditionalChatMgr.Instance.Kinds[ExtraChatType.DungeonHelp] = static append => new DungeonHelpExtra(append);
    }

    /// <summary>Whoever is in the dungeon plays on with the rows that it began with.</summary>
    private void OnConfigChangeHandle(object? _) => _hasOldTables = true;

    /// <param name="param">A call for help to follow; none to see the own boss.</param>
    public IEnumerator EnterDungeon(object? param)
    {
        yield return LoadingFullScreen.Show();
        try
        {
            yield return LoadTables();
            yield return RequestDungeonEntrance(null);
            // Only missing rules stop the entry, and this exit still passes through finally, which
            // hides the loading screen.
            if (dungeonCfg == null)
                yield break;
            UIManager.Instance.CloseWin(WinID.UIActivityCenterPanel);
            UIManager.Instance.CloseWin(WinID.DungeonPanel);
            yield return UIManager.Instance.OpenWin(WinID.DungeonPanel, null, param);
            ActionReport(param == null ? EnteredByDoor : EnteredByCall);
        }
        finally
        {
            // C# allows no yield return in a finally block, so the hiding runs as a coroutine of
            // its own.
            CoroutineProxy.Start(LoadingFullScreen.Hide());
        }
    }

    private IEnumerator LoadTables()
    {
        // The tables are emptied before loading, so a failed request for the rules leaves null
        // here and the next entry asks again.
        if (dungeonCfg != null && !_hasOldTables)
            yield break;
        (dungeonCfg, dungeonAttckCfg, _hasOldTables) = (null, null, false);
        var center = ConfigCenterMgr.Instance;
        yield return center.RequestConfig<Pb.DungeonNewConfigAry>(ConfigKeys.DungeonConfig, table => dungeonCfg = table?.ary.FirstOrDefault());
        yield return center.RequestConfig<Pb.DungeonNewAttackConfigAry>(ConfigKeys.DungeonNewAttack, table => dungeonAttckCfg = table?.ary.FirstOrDefault());
    }

    public static void ActionReport(string rtype) => ReportHelper.ReportUserAction(new ReportData_UserAction("2", ReportModule2.Dungeon, "0", rtype));

    public void OnReceiveServerMsg(string itype, JToken json)
    {
        if (itype == SocketMessageType.MsgTypeDungeonShot)
        {
            EventCenter.Invoke(EventNames.DungeonFriendAttack, json);
            return;
        }
        // Exactly one of the two dots is lit: a call for help sets the first, and any other type
        // that gets here sets the second.
        dungeonData.assistRedDot = itype == SocketMessageType.MsgTypeDungeonAssist;
        dungeonData.rewardRedDot = !dungeonData.assistRedDot;
        EventCenter.Invoke(EventNames.DungeonHongDian, 1);
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.Dungeon)?.SetNoticeStatus(true);
    }
}
