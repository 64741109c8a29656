/*
 * Shows the event's ladder and plays the climb from the score last seen to the present one. OnOpen
 * checks the data, then Show fills the rows and starts Climb, which refreshes the state and goes
 * up level by level, claiming each prize through BuildMadnessMgr and telling the rows by event.
 * ShowScore places the bar, marker and scroll position, and keeps the score in _score as the start
 * of the next tween. ShownScore moves only when a climb gets to its end.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The ladder of the building event. What was built since the last look climbs it, and each level on the way pays.</summary>
public sealed class BuildMadnessPopup : UIWin
{
    private const float ClimbSeconds = .5f, RestSeconds = .2f, AwardSeconds = 1, RowHeight = 128;

    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/Time")] private Text _countdownText = null!;
    [Child("Panel/Content/Hammer")] private Text _hammerText = null!;
    [Child("Panel/Content/Spanner")] private Text _spannerText = null!;
    [Child("Panel/Content/Final/Text")] private Text _finalRewardText = null!;
    [Child("Panel/Content/Final/Rewards")] private Node _finalRewardContainer = null!;
    [Child("Panel/Content/Final/Reward")] private Template _rewardItemTemplate = null!;
    [Child("Panel/Content/List")] private ScrollView _scroll = null!;
    [Child("Panel/Content/List/Content/Levels")] private Node _levelInfoContainer = null!;
    [Child("Panel/Content/List/Content/Level")] private Template _levelInfoTemplate = null!;
    [Child("Panel/Content/List/Content/Bar/Fill")] private UIFillSlicedImage _progressBar = null!;
    [Child("Panel/Content/List/Content/Marker")] private Node _tipsTrans = null!;
    [Child("Panel/Content/List/Content/Marker/Text")] private Text _curScoreText = null!;
    [Child("Panel/Content/List/BottomMask")] private Node _bottomMask = null!;
    private readonly List<BuildMadnessLevelInfo> _levelList = [];
    private readonly List<RewardPreviewItem> _rewardItemList = [];
    /// <summary>
    /// A prize that was answered but not yet displayed. Whoever takes it must set this to null
    /// first, so that it is credited by one path only: Claim displays it, or OnWinDisable books it
    /// directly.
    /// </summary>
    private RewardDisplayInfo? _pending;
    private Routine? _climb;

    private static BuildMadnessMgr Madness => BuildMadnessMgr.Instance;
    private static List<BuildMadnessLevelData> _levelDataList => Madness.levelDataList;
    /// <summary>
    /// Five levels take 4 * 128 = 512, since the last has no row. At least one row is counted,
    /// because ShowScore divides by this height.
    /// </summary>
    private static float _totalHeight => Math.Max(1, _levelDataList.Count - 1) * RowHeight;

    protected override void OnAwake()
    {
        base.OnAwake();
        _closeBtn.OnClick += CloseWithoutParam;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _countdownText.Content = "";
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.BuildMadness) is { LeftSecond: > 0 } activity)
            this.CountDown(_countdownText, () => activity.LeftSecond);
        // SetupLevels and ShowScore index into the ladder, so an empty one must not get past here.
        if (Madness.buildMadnessData is { } player && _levelDataList.Count > 0)
            Show(player);
        else
            CloseWithoutParam();
    }

    /// <summary>The way up ended at a prize whose answer was lost.</summary>
    protected internal override void OnRenew()
    {
        // A climb still running is left alone, as a second one would pull the same marker and
        // claim alongside it.
        if (_climb is { IsDone: true } && Madness.buildMadnessData is { } player && player.ShownScore != player.score)
            Show(player);
    }

    private void Show(BuildMadnessData player)
    {
        SetupLevels(player);
        _climb = StartRoutine(Climb());
    }

    protected override void OnWinDisable()
    {
        base.OnWinDisable();
        // Closing during the pause before the display would otherwise drop the prize.
        _pending?.ModifyPropertyDirectly();
        _pending = null;
        EventCenter.Invoke(EventNames.UpdateBuildScoreProgress);
    }

    private void SetupLevels(BuildMadnessData player)
    {
        if (Madness.GetBuildScoreInfo() is { } points)
            (_hammerText.Content, _spannerText.Content) = (StringUtils.Format("={0}", points.BuildingScore), StringUtils.Format("={0}", points.RepaireScore));
        new RewardData(_levelDataList[^1].rewardList).ShowByAutoLoadPreviewItem(_rewardItemTemplate, _finalRewardContainer, _rewardItemList);
        SetFinalText();
        // The highest level is the great prize above the list.
        _levelList.Fit(_levelInfoTemplate, _levelInfoContainer, [.. _levelDataList.SkipLast(1).Reverse()], (row, level) => row.SetData(level, player.awardLevel));
        _scroll.Content!.SetSize((_scroll.Content.Width, _totalHeight));
        // The points at which the last paid level was reached: awardLevel 2 with totals of 10, 30
        // and 60 gives 30. An awardLevel beyond the ladder is held to its last level.
        long paid = player.awardLevel == 0 ? 0 : _levelDataList[(int)Math.Min(player.awardLevel, _levelDataList.Count) - 1].totalLevelScore;
        // The marker starts where it was last seen, but not below the paid levels. If the score is
        // now lower than the one shown, say 15 after 40, the old mark is useless and it starts at
        // the paid levels.
        ShowScore(player.ShownScore <= player.score ? Math.Max(paid, player.ShownScore) : paid);
    }

    private void SetFinalText()
    {
        long score = Madness.buildMadnessData!.score, all = _levelDataList[^1].totalLevelScore;
        _finalRewardText.Content = score >= all ? Language.GetText("BuildMadness.MainEntrance.Finish") : StringUtils.Format("{0}/{1}", score, all);
    }

    /// <summary>How high a score stands: each level in the middle of its row, the last one at the top.</summary>
    private static float HeightOf(float score)
    {
        // With totals of 10, 30 and 60, a score of 20 has reached one level. It lies between the
        // middles of rows one and two, at 64 and 192, and 10 of the 20 points needed give 64 + 128
        // * 10 / 20 = 128.
        int reached = _levelDataList.FindLastIndex(level => level.totalLevelScore <= score) + 1;
        if (reached >= _levelDataList.Count)
            return _totalHeight;
        var next = _levelDataList[reached];
        float from = reached == 0 ? 0 : (reached - .5f) * RowHeight, to = reached == _levelDataList.Count - 1 ? _totalHeight : (reached + .5f) * RowHeight;
        // The divisor is at least 1, so a level that needs no points does not divide by zero.
        return from + (to - from) * (score - (next.totalLevelScore - next.needScore)) / Math.Max(1, next.needScore);
    }

    private float _score;

    private void ShowScore(float score)
    {
        _score = score;
        // Reached levels lie below.
        _bottomMask.SetActive(score >= _levelDataList[0].totalLevelScore);
        float height = HeightOf(score);
        _progressBar.sliceFillAmount = height / _totalHeight;
        // The marker stays 26 away from both ends. The height is at least 128, so the lower bound
        // cannot pass the upper one, which would make Clamp throw.
        _tipsTrans.AnchoredPosition = (_tipsTrans.AnchoredPosition.X, Math.Clamp(height, 26, _totalHeight - 26));
        _curScoreText.Content = ((long)score).ToString(CultureInfo.InvariantCulture);
        float hidden = _totalHeight - _scroll.Node.Height;
        // Keeps the marker in the middle of the view where possible: height 256 of 512 in a view
        // of 300 gives (256 - 150) / 212 = 0.5. When everything fits, nothing is hidden and the
        // position is 0.
        _scroll.VerticalNormalizedPosition = hidden > 0 ? Math.Clamp((height - _scroll.Node.Height / 2) / hidden, 0, 1) : 0;
    }

    /// <summary>Level by level up to the present score. The answers belong to the session: a closed window loses no prize.</summary>
    private IEnumerator Climb()
    {
        bool isBack = false;
        Madness.StartRoutine(Madness.RequestBuildMadnessInfo(_ => isBack = true));
        yield return Yielders.GetWaitForSeconds(AwardSeconds);
        // A refusal sets isBack too, and the climb goes on with the data already held.
        yield return Wait.Until(() => isBack);
        SetFinalText();
        Debug.Log(StringUtils.Format("[BuildMadnessPopup] awardLevel:{0} score:{1}", Madness.buildMadnessData!.awardLevel, Madness.buildMadnessData.score));
        // The state is read afresh on each pass, since Claim raises awardLevel. With awardLevel 1,
        // score 35 and totals of 10, 30 and 60, level 2 is claimed and level 3 ends the loop.
        while (_levelDataList.Find(static level => level.level > Madness.buildMadnessData!.awardLevel) is { } next && next.totalLevelScore <= Madness.buildMadnessData!.score)
        {
            yield return ClimbTo(next.totalLevelScore);
            EventCenter.Invoke(EventNames.BuildingMadnessStatusChange, new LevelStatusPrama(next.level, LevelInfoStatus.Complete));
            yield return Claim();
            // An unchanged awardLevel means the claim failed. Going on would claim the same level
            // without end; leaving here also keeps ShownScore behind, which lets OnRenew start
            // again.
            if (Madness.buildMadnessData!.awardLevel < next.level)
                yield break;
            EventCenter.Invoke(EventNames.BuildingMadnessStatusChange, new LevelStatusPrama(next.level, LevelInfoStatus.GotReward));
            yield return Yielders.GetWaitForSeconds(RestSeconds);
        }
        yield return ClimbTo(Madness.buildMadnessData!.score);
        Madness.buildMadnessData.ShownScore = Madness.buildMadnessData.score;
    }

    private Tween ClimbTo(float score) => Tween.Value(_score, score, ClimbSeconds, ShowScore, Ease.OutQuad, Node);

    private IEnumerator Claim()
    {
        bool isBack = false;
        Madness.StartRoutine(Madness.GetBuildMadnessReward(rsp =>
        {
            // Set before the checks, or an empty answer would leave the wait below hanging.
            isBack = true;
            if (rsp == null || rsp.LevelRewards.Count == 0)
                return;
            var prize = new RewardDisplayInfo(rsp.LevelRewards.SelectMany(static level => level.Reward));
            // With the window closed nobody would display the prize, so it is credited at once.
            if (this.IsAlive() && IsOpened)
                _pending = prize;
            else
                prize.ModifyPropertyDirectly();
        }));
        yield return Wait.Until(() => isBack);
        if (_pending == null)
            yield break;
        yield return Yielders.GetWaitForSeconds(AwardSeconds);
        // Read again after the pause, because OnWinDisable may have credited and cleared it
        // meanwhile.
        var shown = _pending;
        _pending = null;
        if (shown != null)
            yield return shown.Display().WaitForComplete();
    }
}
