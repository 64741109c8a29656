/*
 * Draws a stage as a fill bar cut into cells, with its prize, its count and a figure. SetData
 * comes first: it stores the stages and draws the current one at its present value. In the banner
 * PlayAni then fills the bar through the passed stages up to the final one and calls the finish
 * callback. Standing and moving bars both go through ShowFill, so the texts keep step with the
 * fill.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A stage as a bar with one cell for each point.</summary>
public sealed class WheelEventPassStage : Component
{
    private const float ProgressAniLength = 1, StillSeconds = 3, AfterSeconds = .5f;
    private const int LinePool = 8;

    [Child("Bar/Fill")] private UIFillSlicedImage _slicedImg = null!;
    [Child("Desc")] private Text _desc = null!;
    [Child("Bar/Text")] private Text _progressText = null!;
    [Child("Figure")] private ClipPlayer _snoutSkeleton = null!;
    [Child("Line")] private Template _lineGoTemplate = null!;
    [Child("Bar/Lines")] private Node _lineParent = null!;
    [Child("Prize")] private RewardPreviewItem _rewardItem = null!;

    private AccumulateStageInfo? _curShowStageInfo, _finalStageInfo;
    private List<AccumulateStageInfo> _passStageList = [];
    private Action? _aniFinishCallBack;
    private ObjectPool? _linePool;
    private bool _isToptip;

    /// <param name="isTopTip">In the banner it moves; elsewhere it stands still.</param>
    public void SetData(UIWheelEventPassStageOpenParam param, bool isTopTip, Action? aniFinishCall)
    {
        (_curShowStageInfo, _finalStageInfo, _passStageList) = (param.CurStage, param.FinalStage, param.PassStageList ?? []);
        (_isToptip, _aniFinishCallBack) = (isTopTip, aniFinishCall);
        SetCurStageInfoForce();
        _snoutSkeleton.Play(isTopTip ? "animation" : "loop", loop: true);
    }

    /// <summary>On an event's page it shows while there is a stage to fill.</summary>
    public void ShowIfRunning()
    {
        var stages = WheelEventPassStageMgr.Instance;
        Node.SetActive(stages.IsShowItem);
        if (stages.IsShowItem && stages.InfoData.CurStage is { } stage)
            SetData(new UIWheelEventPassStageOpenParam(stage, null, null, null, null), false, null);
    }

    protected override void OnDestroy() => _linePool?.Destroy();

    /// <summary>
    /// At least 1, because the result is a divisor for the cell width and the fill.
    /// </summary>
    private static long NeedOf(AccumulateStageInfo stage) => Math.Max(1, stage.Need);

    private void ProgressBarCut(AccumulateStageInfo stage)
    {
        _linePool ??= new ObjectPool(_lineGoTemplate, LinePool, autoRecycle: true);
        // Lines of the stage drawn before go back to the pool, or they would stay between the new
        // cells.
        _linePool.Recycle();
        float cell = _lineParent.Width / NeedOf(stage);
        // Only the inner borders get a line: a width of 300 and a need of 5 give cells of 60 and
        // four lines, at 60, 120, 180 and 240.
        for (int k = 1; k < NeedOf(stage); k++)
        {
            var line = _linePool.Retrive();
            line.SetParent(_lineParent);
            (line.AnchoredPosition, line.Scale) = ((cell * k, 0), 1);
        }
    }

    private void SetCurStageInfoForce()
    {
        if (_curShowStageInfo is { } stage)
            Draw(stage, stage.Value);
    }

    private void Draw(AccumulateStageInfo stage, long value)
    {
        ProgressBarCut(stage);
        _rewardItem.SetItem(stage.Rewards.Count > 0 ? new RewardItemData(stage.Rewards[0]) : null);
        ShowFill(stage, (float)value / NeedOf(stage));
    }

    /// <summary>
    /// Also called for each step of the tween. With a need of 10 and a fill of .55 the floor gives
    /// 5, so the text reads "5/10" and the description names the 5 that are left.
    /// </summary>
    private void ShowFill(AccumulateStageInfo stage, float fill)
    {
        // Rounding must not take a point away that is full.
        long value = (long)MathF.Floor(NeedOf(stage) * fill + .001f);
        _slicedImg.sliceFillAmount = fill;
        _progressText.Content = StringUtils.Format("{0}/{1}", value, NeedOf(stage));
        _desc.Content = StringUtils.FormatLanguage("WheelEvent.PassStage.Desc", NeedOf(stage) - value);
    }

    public void PlayAni()
    {
        // Outside the banner nothing starts, and the finish callback is not called either.
        if (_isToptip)
            StartRoutine(PlayIncreaseAnimat());
    }

    private IEnumerator PlayIncreaseAnimat()
    {
        if (_curShowStageInfo is { } stage)
        {
            // With nothing to fill, the banner just holds the bar still for a while.
            if (_finalStageInfo == null && _passStageList.Count == 0)
                yield return Yielders.GetWaitForSeconds(StillSeconds);
            // The entries only count how many bars to fill; the stages come from StageList by
            // number. With stage 2 current and one passed stage, bar 2 fills up, stage 3 is drawn
            // at 0, and the final fill below moves it on. After the last stage there is no next
            // one, and the loop ends.
            foreach (var _ in _passStageList)
            {
                yield return Fill(stage, 1);
                if (WheelEventPassStageMgr.Instance.InfoData.StageList.Find(next => next.Stage == stage.Stage + 1) is not { } next)
                    break;
                Draw(stage = next, 0);
            }
            if (_finalStageInfo is { } final)
                yield return Fill(final, (float)final.Value / NeedOf(final));
            yield return Yielders.GetWaitForSeconds(AfterSeconds);
        }
        // Stands outside the condition, so the caller is told even when there was no stage to
        // show.
        _aniFinishCallBack?.Invoke();
    }

    /// <summary>
    /// The time is in proportion to the way: from .25 to 1 takes .75 of ProgressAniLength. A target
    /// below the present fill gives 0, not a negative time.
    /// </summary>
    private Tween Fill(AccumulateStageInfo stage, float to) => Tween.Value(_slicedImg.sliceFillAmount, to,
        Math.Max(0, to - _slicedImg.sliceFillAmount) * ProgressAniLength, fill => ShowFill(stage, fill), Ease.Linear, _slicedImg);
}
