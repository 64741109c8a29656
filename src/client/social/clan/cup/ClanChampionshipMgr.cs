/*
 * Holds the state of the clan championship and keeps it in step with the clock, the activity
 * tables and the server. Activity events choose a match, which sets _targetItem and actData, and
 * load the reward and score tables. Replies to RequestActivityInfoReq fill data, and
 * CheckClanChampionshipStatus derives the status from that and the match's times. While the status
 * is Join, a routine asks again at intervals. Windows and the entrance read the result through
 * Status, HasRankReward, data and actData.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The championship of the clans: which match runs, how it stands, and what its results bring.</summary>
public sealed partial class ClanChampionshipMgr : MonoSingleton<ClanChampionshipMgr>
{
    private const string logTag = "[ClanChampionshipMgr]";
    private const float RefreshSeconds = 30, PopupDelay = 2;
    private const int PopupPriority = 100;

    public const string ScoreIcon = "<quadType=image id=ClanChampionship_Score_Small assetId=ClanChampionship_Score_Small assetType=dynamical w=50 h=40/>";

    // The names of the table's kinds.
    private const string Fire = "Fire", Steal = "Steal", Energy = "Energy", Shield = "Shield";

    private Routine? _update;
    private ClanChampionshipStatus _status = ClanChampionshipStatus.NotOpen;
    /// <summary>
    /// The tables stay null until RequestConfig has brought them, and their readers take an empty
    /// list instead.
    /// </summary>
    private SnoutkinFamilyCompWheelConfigAry? _configAry;
    private SnoutkinFamilyCompRankConfigAry? _rankConfigAry;
    private SnoutkinFamilyCompFamilyRankConfigAry? _familyRankConfigAry;
    /// <summary>
    /// The table row of the chosen match. The status is worked out from its times, because the
    /// setter of Status may clear the end time in actData.
    /// </summary>
    private ActivityConfig? _targetItem;

    public ClanChampionshipData data { get; } = new();
    public ActivityData? actData { get; private set; }

    /// <summary>A list for each kind of result.</summary>
    public List<List<ClanChampionshipTipsItemData>> tipsItemDatas { get; private set; } = [];

    private static long Now => ActivityData.ServerSeconds;

    /// <summary>The match is over, and its reward waits.</summary>
    public bool HasRankReward => Status == ClanChampionshipStatus.Close && !data.HasReward && Global.UserData.FamilyId > 0;

    public ClanChampionshipStatus Status
    {
        get => _status;
        private set
        {
            // The new value is stored first, so that listeners to the event below read it. NotOpen
            // and Close clear the end time of the current match, and any status but Join stops the
            // periodic update.
            _status = value;
            if (value is ClanChampionshipStatus.NotOpen or ClanChampionshipStatus.Close)
                actData?.SetEndTimestamp(0);
            if (value != ClanChampionshipStatus.Join)
                StopUpdateCoroutine();
            EventCenter.Invoke(EventNames.ClanChamiponshipStatusUpdate);
        }
    }

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.ActivityCenterInitComplete, _ =>
        {
            // The match must be chosen first, as CheckAutoPopup does nothing without actData.
            ActivityInitHandle();
            CheckAutoPopup();
        }),
        (EventNames.ActivityConfigReloadComplete, _ => ActivityInitHandle()),
        (EventNames.ActivityOnline, id =>
        {
            // This comes before the request, so that actData is already the new match when its SID
            // is sent.
            GetClanChampionshipActivityData();
            // How the last match ended says nothing about the one that has just begun.
            if (id is ActivityName.ClanChampionship && actData is { } match)
                StartRoutine(RequestActivityInfoReq(match.SID, null));
        }),
        (EventNames.WheelEventAttackComplete, _ => OnWheelEventHandler(GetWheelEventScore(Fire))),
        (EventNames.WheelEventStealComplete, _ => OnWheelEventHandler(GetWheelEventScore(Steal))),
        (EventNames.WheelEventRotateEnergy, _ => OnWheelEventHandler(GetWheelEventScore(Energy))),
        (EventNames.WheelEventRotateShield, _ => OnWheelEventHandler(GetWheelEventScore(Shield))),
    ];

    private void ActivityInitHandle()
    {
        GetClanChampionshipActivityData();
        // The tables are loaded after the choice of a match, because the score rows are filtered
        // by its SID.
        if (_targetItem != null)
            StartRoutine(RequestConfig());
    }

    /// <summary>In the order of time.</summary>
    private static List<ActivityConfig> Matches => ActivityCenterMgr.Instance.GetActivityAllConfig(ActivityName.ClanChampionship)
        .FindAll(static row => Global.UserData?.IslandData is { } island && island.IslandId >= row.MinOrbelle
            && Utils.GetVersionCode(GameConfig.Version) >= Utils.GetVersionCode(row.Version));

    /// <summary>0 while no further match is known.</summary>
    public static long SecondsToNext => Matches.Find(static row => row.StartTime > Now) is { } next ? next.StartTime - Now : 0;

    /// <summary>The running match; between two of them the one that has just ended, and before all the first.</summary>
    private void GetClanChampionshipActivityData()
    {
        var center = ActivityCenterMgr.Instance;
        var mine = Matches;
        // With matches from 100 to 200 and from 300 to 400, the time 150 gives the first as
        // running, 200 and 250 give it as just ended, 350 gives the second, and 50 falls back to
        // the first in the list. FindLast finds the latest one ended only because the list is in
        // order of time.
        var chosen = mine.Find(static row => row.StartTime <= Now && Now < row.EndTime) ?? mine.FindLast(static row => row.EndTime <= Now) ?? mine.FirstOrDefault();
        if (chosen == null)
            return;
        _targetItem = chosen;
        // The row must be handed to the center before actData is read back from it.
        center.AppendNewActivityData(ActivityName.ClanChampionship, chosen);
        EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
        actData = center.GetActivityData(ActivityName.ClanChampionship);
    }

    private IEnumerator RequestConfig()
    {
        var tables = ConfigCenterMgr.Instance;
        yield return tables.RequestConfig(ConfigKeys.SnoutkinFamilyCompWheelConfig, table =>
        {
            _configAry = table as SnoutkinFamilyCompWheelConfigAry;
            // Keeps the rows of the current match and groups them by Type: Fire 5, Fire 10 and
            // Steal 3 become a list of two and a list of one. Without a match the earlier lists
            // stay.
            if (_configAry != null && actData != null)
                tipsItemDatas = [.. _configAry.Ary.Where(row => row.SID == actData.SID).GroupBy(static row => row.Type)
                    .Select(static kind => kind.Select(row => new ClanChampionshipTipsItemData(kind.Key.ToString(), kind.Key.ToString(), (int)row.Score)).ToList())];
        });
        yield return tables.RequestConfig(ConfigKeys.SnoutkinFamilyCompRankConfig, table => _rankConfigAry = table as SnoutkinFamilyCompRankConfigAry);
        yield return tables.RequestConfig(ConfigKeys.SnoutkinFamilyCompFamilyRankConfig, table => _familyRankConfigAry = table as SnoutkinFamilyCompFamilyRankConfigAry);
    }

    private void CheckClanChampionshipStatus()
    {
        if (_targetItem is not { } match)
            return;
        // The end belongs to the time after the match: with an end at 200, second 200 gives Close,
        // or NotOpen if the reward is taken. During the match both the server's IsJoin and enough
        // own points are needed: with an EnterScore of 50, 49 points give Open and 50 give Join.
        var status = Now < match.StartTime ? ClanChampionshipStatus.NotOpen
            : Now >= match.EndTime ? data.HasReward ? ClanChampionshipStatus.NotOpen : ClanChampionshipStatus.Close
            : data.IsJoin && data.MemberScore >= data.EnterScore ? ClanChampionshipStatus.Join : ClanChampionshipStatus.Open;
        // The setter raises an event even for an equal value, so it is called on a change only.
        if (status != _status)
            Status = status;
        // This is checked even if the status is unchanged, so a loop that has ended starts again,
        // while a running one is not doubled.
        if (status == ClanChampionshipStatus.Join && _update is not { IsDone: false })
            _update = StartRoutine(UpdateRankInfo());
    }

    private void StopUpdateCoroutine()
    {
        StopRoutine(_update);
        // Cleared so that the next Join starts a new loop.
        _update = null;
    }

    private IEnumerator UpdateRankInfo()
    {
        while (Status == ClanChampionshipStatus.Join && actData != null)
        {
            // The wait comes first, since the reply that led to Join has just brought fresh
            // figures.
            yield return Yielders.GetWaitForSeconds(RefreshSeconds);
            // The request runs as a routine of its own, because its reply can change the status
            // and thereby stop this loop.
            StartRoutine(RequestActivityInfoReq(actData.SID, null));
        }
    }

    /// <summary>
    /// The dot is lit for a waiting rank reward or for a stage that is reached but not taken: a
    /// stage at 300 counts from a score of 300 on, until its Status is true.
    /// </summary>
    private void UpdateIconReadDotStatus() =>
        actData?.SetNoticeStatus(HasRankReward || data.Stages.Exists(stage => stage.Score <= data.Score && !stage.Status));

    /// <summary>Who could take part but does not yet hears of it.</summary>
    private void CheckAutoPopup()
    {
        if (actData != null)
            StartRoutine(RequestActivityInfoReq(actData.SID, reply =>
            {
                // The request has renewed Status before this callback runs, so the test sees the
                // present state. Open here means that the match runs and the player falls short of
                // joining.
                if (reply is { IsJoin: false } && Status == ClanChampionshipStatus.Open)
                    StartRoutine(PopupLater());
            }));
    }

    private static IEnumerator PopupLater()
    {
        yield return Yielders.GetWaitForSeconds(PopupDelay);
        // After the delay the jump still waits for a calm screen, and it holds back while the
        // message center is on top or a guide is running.
        FreeScreen.WhenCalm(PopupPriority, static () => UIManager.Instance.GetTopWinID() != WinID.MessageCenterPanel && !GuideMgr.Instance.IsGuiding(),
            static () => JumpInfoHelper.Jump(JumpType.ClanChampionship, JumpFormType.None, null));
    }

    /// <summary>For each rank the members' rewards, then the clan's.</summary>
    public List<RankConfig> GetRankConfig(int sId) =>
    [
        .. (_rankConfigAry?.Ary ?? Enumerable.Empty<SnoutkinFamilyCompRankConfig>()).Where(row => row.SID == sId).Select(row => new RankConfig(row.Rank,
        [
            .. CreateRewardList(new RewardData(row.Rewards)),
            .. (_familyRankConfigAry?.Ary ?? Enumerable.Empty<SnoutkinFamilyCompRankConfig>()).Where(clan => clan.SID == sId && clan.Rank == row.Rank)
                .SelectMany(static clan => CreateRewardList(new RewardData(clan.Rewards))),
        ])),
    ];

    /// <summary>
    /// GetRankConfig sends the rewards of both rank tables through here, so the members' and the
    /// clan's items of a rank are converted alike before they are joined in one list.
    /// </summary>
    public static List<RewardItemData> CreateRewardList(RewardData rewards)
    {
        var list = rewards.GetRewardItemList();
        list.ForEach(static item => item.ConversionCoefficient());
        return list;
    }
}
