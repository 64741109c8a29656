/*
 * Shows the building event's level progress and opens its window when a level is full. UpdateInfo
 * waits for the manager's data, copies the score and the needed score into two fields and sets the
 * bar. A score gain raises the local score first and then animates the bar through ShowProgress,
 * whose end decides whether OpenEvent runs. The static flag is shared by all icons of this kind,
 * so one of them opening the window holds the others back until OpenWindow clears it.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The building event: a bar that fills with what is built. A full level opens the event, once.</summary>
public sealed class MainEntranceItem_BuildMadness : MainEntrancePanelItem
{
    private const float FillSeconds = 0.2f, PulseDelay = 0.2f, EmptyDelay = 0.5f;

    /// <summary>The event's window is open or on its way, whichever icon asked for it.</summary>
    private static bool isPopupBuildMadness;

    [Child("Panel/Tips")] private Text _tipsText = null!;
    [Child("Panel/Progress")] private Node _progressGO = null!;
    [Child("Panel/Progress/Fill")] private UIFillSlicedImage _progressBar = null!;
    /// <summary>
    /// The total starts at 1, so untouched fields give a share of 0 / 1 = 0; a total of 0 would
    /// stand for a full bar.
    /// </summary>
    private int _curValue, _totalValue = 1;

    private static BuildMadnessMgr Madness => BuildMadnessMgr.Instance;

    protected override void OnItemAwake()
    {
        base.OnItemAwake();
        ScoreIconFlyAnimation.DestTrans = Trans;
        _tipsText.Content = "";
        StartRoutine(UpdateInfo());
    }

    protected override void OnItemEnable()
    {
        base.OnItemEnable();
        EventCenter.AddListener(EventNames.UpdateBuildScoreProgress, OnProgressUpdate);
        EventCenter.AddListener(EventNames.BuildingScoreAdd, OnBuildingScoreAddHandle);
    }

    protected override void OnItemDisable()
    {
        base.OnItemDisable();
        EventCenter.RemoveListener(EventNames.UpdateBuildScoreProgress, OnProgressUpdate);
        EventCenter.RemoveListener(EventNames.BuildingScoreAdd, OnBuildingScoreAddHandle);
    }

    /// <summary>A new session has no window left over from the last one.</summary>
    internal static void Forget() => isPopupBuildMadness = false;

    private void OnProgressUpdate(object? _) => CoroutineProxy.Start(UpdateInfo());

    public IEnumerator UpdateInfo()
    {
        // The wait also ends when there is no manager, and the icon can be gone by then, so both
        // are checked again before anything is touched.
        yield return Wait.Until(static () => Madness == null || Madness.buildMadnessData != null);
        if (Madness == null || !this.IsAlive())
            yield break;
        (_curValue, _totalValue) = ((int)Madness.GetCurLevelScore(), (int)Madness.GetCurLevelNeedScore());
        _progressBar.sliceFillAmount = Share;
        CheckComplete();
    }

    /// <summary>After the last level nothing more is needed.</summary>
    private float Share => _totalValue > 0 ? (float)_curValue / _totalValue : 1;

    public void CheckComplete()
    {
        if (!Madness.IsCompleteAllLevel())
            return;
        _progressGO.SetActive(false);
        _tipsText.Content = Language.GetText("BuildMadness.MainEntrance.Finish", true);
    }

    protected override void SetContent()
    {
        base.SetContent();
        ShowTime(Data is { LeftSecond: > 0 });
    }

    protected override void OnCountDown()
    {
        if (Data != null)
            SetLeftTime();
    }

    private void OnBuildingScoreAddHandle(object? args)
    {
        Utils.DelayCall(() =>
        {
            if (this.IsAlive())
                PlayWholePulse();
        }, PulseDelay);
        if (args is not BuildMadnessParams gain)
            return;
        // Capped at the need of the level: at 90 of 100 a gain of 25 gives 100, not 115, so the
        // share stays at 1 at most.
        _curValue = Math.Min(_curValue + gain.score, _totalValue);
        Debug.Log(StringUtils.Format("OnBuildingScoreAddHandle _curValue:{0},_totalValue:{1}", _curValue, _totalValue));
        ShowProgress(Share, gain.callback);
    }

    public void ShowProgress(float endValue, Action? callback)
    {
        float from = _progressBar.sliceFillAmount;
        Tween.Value(from, endValue, FillSeconds, value => _progressBar.sliceFillAmount = value, Ease.OutQuad, _progressBar).OnGone(() =>
        {
            // Reads the fields and not endValue, so it judges the score as it stands when the
            // animation is over. The callback below runs whether or not the event opens.
            if (_curValue >= _totalValue && !isPopupBuildMadness && this.IsAlive())
                OpenEvent();
            callback?.Invoke();
        });
    }

    private void OpenEvent()
    {
        // Set before the waiting starts; otherwise a second full bar during a celebration would
        // start another window.
        isPopupBuildMadness = true;
        IslandMgr.AfterCelebration(static () => CoroutineProxy.Start(OpenWindow()));
        CheckComplete();
        // Empties only the picture. The two fields keep the finished level until UpdateInfo reads
        // the manager again.
        Utils.DelayCall(() => _progressBar.sliceFillAmount = 0, EmptyDelay);
    }

    private static IEnumerator OpenWindow()
    {
        // It would lie over a prize, and its own prizes would wait behind that one.
        yield return Wait.While(static () => RewardMgr.Instance.IsPlayingReward || RewardMgr.Instance.IsDisplayingReward);
        yield return JumpInfoHelper.Jump(JumpType.BuildMadness, JumpFormType.MainEntrance, new JumpHelperParams(null, static _ => isPopupBuildMadness = false));
        // Covers a jump that left no window open: its close callback could not be counted on, and
        // the flag would block later openings.
        if (!UIManager.Instance.IsWinOpened(WinID.BuildMadnessPopup))
            isPopupBuildMadness = false;
    }

    public override void PlayReceiveAction() => PlayWholePulse();
}
