/*
 * Counts a good spin's points with the server, then plays them at the entrance. The wheel
 * listeners call OnWheelEventHandler, which starts CountScore; that fetches the new state and, if
 * a push has confirmed the gain, hands it to GainScore. GainScore queues ShowGain for a free
 * screen and waits for its end. ShowGain flies the icons, then leads a newcomer to the ranking or
 * shows the popup with the next chests. Auto-spin stays paused from the check to the end of the
 * show.
 */
using System.Collections;

namespace Snoutkin.Client;

// From a good spin to the points at the entrance.
public sealed partial class TournamentMgr
{
    private const string ProgressPath = "Assets/Tournament/TournamentProgress";
    private const int FlyingIcons = 8;
    private const float IconInterval = .2f, BesideEntrance = 380, Afterglow = .8f;

    private bool _isGainConfirmed;
    /// <summary>
    /// A count and not a flag, because spins can overlap: with two under way, the first to end
    /// leaves 1 and isAddScore still holds.
    /// </summary>
    private int _steps;

    /// <summary>Points are being counted or shown: the entrance does not open.</summary>
    public bool isAddScore => _steps > 0;

    private void OnWheelEventHandler(int score)
    {
        // The status is read before the routine starts, because StarCompCheck overwrites it and a
        // first gain would then look like any other.
        if (Record is { IsActive: true })
            StartRoutine(CountScore(score, isFirstGain: TData.Status == StarCompetitionStatus.None));
    }

    private IEnumerator CountScore(int score, bool isFirstGain)
    {
        _steps++;
        Debug.Log("[AutoSpin] TournamentMgr PauseAutoSpin");
        WheelMgr.Instance.PauseAutoSpin();
        try
        {
            yield return StarCompCheck(null);
            // OnStarCompScoreChange can set the flag while the check above is still waiting, so it
            // is read only afterwards.
            if (!_isGainConfirmed || TData.Status == StarCompetitionStatus.FinishReward)
                yield break;
            _isGainConfirmed = false;
            yield return GainScore(score, isFirstGain);
        }
        finally
        {
            Debug.Log("[AutoSpin] TournamentMgr ResumeAutoSpin");
            // A null Instance must not throw here, or _steps would stay up and the entrance shut.
            if (WheelMgr.Instance is { } wheel)
                wheel.ResumeAutoSpin();
            _steps--;
        }
    }

    private static bool ScorePredicate() => !ActWheelEventMgr.Instance.IsActWheelEventAnimation && GameStateMgr.Instance.InputEnabled
        && GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel;

    public IEnumerator GainScore(int score, bool isFirstGain)
    {
        bool isShown = false;
        FreeScreen.WhenFree(TaskPriority.TournamentScore, ScorePredicate, () => ShowGain(score, isFirstGain, () => isShown = true));
        // ShowGain calls onEnd in its finally block, so a show that breaks off does not leave this
        // waiting.
        yield return Wait.Until(() => isShown);
    }

    /// <summary>
    /// GetAllReward is also true for an empty list, so a competition without chests gets the flying
    /// icons but no popup.
    /// </summary>
    private IEnumerator ShowGain(int score, bool isFirstGain, Action onEnd)
    {
        try
        {
            var entrance = ActivityCenterMgr.Instance.GetEntrance(ActivityName.StarComp);
            var item = entrance?.Get<MainEntranceItem_StarComp>();
            // Taps pass through only when it is not the first gain and no chest waits to be
            // opened.
            bool leavesTaps = !isFirstGain && !TData.StageData.HadReward();
            yield return Hold(CommonAnimationHelper.Instance.PlayAddScoreFlyAnimat(
                ActivityName.StarComp, score, entrance, () => item?.PlayReceiveAction(), null, Vec2.Zero, IconInterval, FlyingIcons), leavesTaps);
            EventCenter.Invoke(EventNames.PauseWheelEventReward);
            if (isFirstGain)
                yield return ShowCompetition();
            else if (!TData.StageData.GetAllReward())
                yield return Hold(PlayScoreProgressAnimat(ProgressPath, entrance, Record?.Position ?? ActivityPosition.TopLeft), leavesTaps);
        }
        finally
        {
            EventCenter.Invoke(EventNames.ResumeWheelEventReward);
            onEnd();
        }
    }

    private static Routine Hold(IEnumerator show, bool leavesTaps) => GameStateUtils.DisableContentUntil(leavesTaps ? ContentBlocker.LeaveTaps(show) : show);

    /// <summary>The first points take the player to the ranking.</summary>
    private static IEnumerator ShowCompetition()
    {
        yield return JumpInfoHelper.Jump(JumpType.Tournament, JumpFormType.MainEntrance, new TournamentJumpParam(null));
        yield return Wait.While(static () => UIManager.Instance.IsWinOpened(WinID.UITournamentRankPanel) || UIManager.Instance.IsWinOpened(WinID.UITournamentEntryPanel));
        FreeScreen.BeginPause();
    }

    /// <summary>SPIN works meanwhile, and may have led into a battle.</summary>
    private static bool HasLeftTheWheel => GameSceneController.Instance.CurrentSceneType != GameSceneType.Wheel;

    /// <summary>Beside the entrance the player sees how far the next chest is, and gets those that were reached.</summary>
    private static IEnumerator PlayScoreProgressAnimat(string path, Node? target, ActivityPosition position)
    {
        var request = GameAssetsManager.LoadAsset<Template>(path);
        Node? popup = null;
        try
        {
            yield return Wait.Until(request.IsLoadComplete);
            // A missing asset or a vanished entrance ends the show here; the finally block still
            // unloads the request.
            if (request.GetAsset(0) is not Template template || !target.IsAlive())
                yield break;
            AudioPlayer.Play(AudioNames.TournamentScoreGain);
            popup = template.Create(Global.Canvas.Content.Node);
            popup.SetAsLastSibling();
            popup.Position = target.Position;
            if (position == ActivityPosition.TopRight)
                popup.LocalPosition -= (BesideEntrance, 0);
            bool isDone = false;
            popup.Find("TreasureNode")!.GetInChildren<TournamentStageView>()!.SetData(Instance.TData.StageData, true, () => isDone = true);
            // A destroyed popup may not report any more, so its end counts too. Leaving the wheel
            // ends the wait only while no chest waits, so an opening is not cut off.
            yield return Wait.Until(() => isDone || !popup.IsAlive() || HasLeftTheWheel && !Instance.TData.StageData.HadReward());
            if (!HasLeftTheWheel)
                yield return Yielders.GetWaitForSeconds(Afterglow);
        }
        finally
        {
            popup?.Destroy();
            request.Unload();
        }
    }
}
