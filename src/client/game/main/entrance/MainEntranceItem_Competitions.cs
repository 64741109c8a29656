/*
 * Shows the entrances of three contests: the star competition, the clan championship and the clan
 * with its timed event. Each takes its standing or time from a manager or the activity centre and
 * renews it on events and on the countdown. When the time runs out, the first two ask their
 * manager for news, while the clan icon borrows the end of the clan event for its own record.
 * Listeners of the two competitions live from enable to disable, so a hidden icon catches up
 * through its content and tips methods.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The star competition with the player's place in it.</summary>
public sealed class MainEntranceItem_StarComp : MainEntrancePanelItem
{
    [Child("Panel/Tips")] private Text _tipsText = null!;

    /// <summary>
    /// True from the moment a rank notice is queued until its turn comes, so several changes in a
    /// row lead to one panel.
    /// </summary>
    private bool _tellsRank;

    protected override void OnItemAwake()
    {
        base.OnItemAwake();
        // The target of flying score icons is one static field; of the items that set it, the last
        // to awake receives them.
        ScoreIconFlyAnimation.DestTrans = Trans;
        UpdateTipsText();
    }

    protected override void OnItemEnable()
    {
        base.OnItemEnable();
        EventCenter.AddListener(EventNames.StarCompStatusUpdate, OnStatusUpdate);
        EventCenter.AddListener(EventNames.StarCompRankChange, OnRankChange);
    }

    protected override void OnItemDisable()
    {
        base.OnItemDisable();
        EventCenter.RemoveListener(EventNames.StarCompStatusUpdate, OnStatusUpdate);
        EventCenter.RemoveListener(EventNames.StarCompRankChange, OnRankChange);
    }

    private void OnStatusUpdate(object? _)
    {
        SetContent();
        UpdateTipsText();
    }

    private void OnRankChange(object? _)
    {
        UpdateTipsText();
        // A better place that came while the last one waited to be told is told with it.
        if (_tellsRank)
            return;
        _tellsRank = true;
        FreeScreen.WhenCalm(TaskPriority.TournamentUpgrade, TaskPredicate.GameSceneAtPlay, () =>
        {
            // Cleared before the status is looked at, so a race that has ended does not leave the
            // flag set and silence later rank changes.
            _tellsRank = false;
            // The race can have ended meanwhile.
            return TournamentMgr.Instance.TData.Status != StarCompetitionStatus.Championing ? null : UIManager.Instance.OpenWin(WinID.TournamentRankUpPanel);
        }, isNews: true, WinID.TournamentRankUpPanel);
    }

    protected override void SetContent()
    {
        base.SetContent();
        ShowTime(Data is { LeftSecond: > 0 });
    }

    protected override void OnCountDown()
    {
        if (Data == null)
            return;
        SetLeftTime();
        // The next competition is there when the server says so: ask until it does, or until the player has the prize to take.
        if (Data is { LeftSecond: <= 0, IsActive: true } && TournamentMgr.Instance.TData.Status != StarCompetitionStatus.FinishReward)
            StartRoutine(TournamentMgr.Instance.StarCompCheck(null));
    }

    /// <summary>
    /// The number is the player's rank while the race runs. Missing data matches neither of the
    /// first two patterns and gives an empty text, as does any other status.
    /// </summary>
    public void UpdateTipsText() => _tipsText.Content = TournamentMgr.Instance.TData switch
    {
        { Status: StarCompetitionStatus.Championing } data => data.SelfRank.ToString(CultureInfo.InvariantCulture),
        { Status: StarCompetitionStatus.FinishReward } => Language.GetText("Tournament.MainEntrance.Finish", true),
        _ => "",
    };

    public override void PlayReceiveAction() => PlayWholePulse();
}

/// <summary>The championship of the clans. Its name line also tells the time and what comes next.</summary>
public sealed class MainEntranceItem_ClanChampionship : MainEntrancePanelItem
{
    [Child("Panel/Tips")] private Text _tipsText = null!;

    private static ClanChampionshipMgr Championship => ClanChampionshipMgr.Instance;

    protected override void OnItemAwake()
    {
        base.OnItemAwake();
        UpdateTipsText();
    }

    protected override void OnItemEnable()
    {
        base.OnItemEnable();
        EventCenter.AddListener(EventNames.ClanChamiponshipStatusUpdate, OnStatusUpdate);
        EventCenter.AddListener(EventNames.ClanChamiponshipRankChange, OnRankChange);
    }

    protected override void OnItemDisable()
    {
        base.OnItemDisable();
        EventCenter.RemoveListener(EventNames.ClanChamiponshipStatusUpdate, OnStatusUpdate);
        EventCenter.RemoveListener(EventNames.ClanChamiponshipRankChange, OnRankChange);
    }

    private void OnStatusUpdate(object? _)
    {
        // Takes the new record before drawing, because name and countdown read Data. Without a
        // record in the activity centre the icon stays as it was.
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.ClanChampionship) is not { } record)
            return;
        Data = record;
        SetContent();
    }

    private void OnRankChange(object? _) => UpdateTipsText();

    protected override void SetContent()
    {
        // The base writes the activity's name first; UpdateTipsText may then replace it with a
        // status text, so the order matters.
        base.SetContent();
        SetTime("");
        UpdateTipsText();
    }

    public void UpdateTipsText()
    {
        // The mark stays for every status but Join, which puts the clan's rank here, or 0 while
        // there is no data. NotOpen and Close speak through the name line instead.
        _tipsText.Content = "?";
        switch (Championship.Status)
        {
            case ClanChampionshipStatus.NotOpen: SetName(Language.GetText("Clan.ChampionShip.ComingSoon", true)); break;
            case ClanChampionshipStatus.Join: _tipsText.Content = (Championship.data?.FamilyScoreRank ?? 0).ToString(CultureInfo.InvariantCulture); break;
            case ClanChampionshipStatus.Close: SetName(Language.GetText("Tournament.MainEntrance.Finish", true)); break;
        }
    }

    protected override void OnCountDown()
    {
        // In these two states the name line holds the text from UpdateTipsText, and a clock would
        // overwrite it.
        if (Data == null || Championship.Status is ClanChampionshipStatus.NotOpen or ClanChampionshipStatus.Close)
            return;
        SetName(Data.LeftSecond > 0 ? StringUtils.SecondToHMS(Data.LeftSecond) : "");
        // Runs on each countdown call that still finds the time over, so asking goes on until the
        // record or the status changes.
        if (Data.LeftSecond <= 0)
            StartRoutine(Championship.RequestActivityInfoReq(Data.SID, null));
    }

    public override void PlayReceiveAction() => PlayWholePulse();
}

/// <summary>The clan, with the time of its score event while one runs.</summary>
public sealed class MainEntranceItem_Clan : MainEntrancePanelItem
{
    protected override void OnItemAwake()
    {
        base.OnItemAwake();
        ScoreIconFlyAnimation.DestTrans = Trans;
    }

    protected override void SetContent()
    {
        base.SetContent();
        // Comes before ShowTime, which would otherwise judge the record without the event's end.
        TakeEventTime();
        ShowTime(Data is { LeftSecond: > 0 });
    }

    private void TakeEventTime()
    {
        // Borrows the end only when the clan's own record has none running, so a borrowed time is
        // not written again on each tick. With the server at 1000 and 300 seconds left in the
        // event, the record ends at 1300.
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.ClanLimitTime) is { LeftSecond: > 0 } run && Data is { LeftSecond: < 1 })
            Data.SetEndTimestamp(ActivityData.ServerSeconds + run.LeftSecond);
    }

    /// <summary>A new list of events knows nothing of this end, and when the event is over the name comes back.</summary>
    protected override void OnCountDown()
    {
        if (Data == null)
            return;
        TakeEventTime();
        // Hides the capsule again once the borrowed time has run down; SetLeftTime then blanks its
        // text too.
        ShowTime(Data.LeftSecond > 0);
        SetLeftTime();
    }

    public override void PlayReceiveAction() => PlayWholePulse();
}
