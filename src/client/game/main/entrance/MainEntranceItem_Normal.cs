/*
 * Gives an activity its icon with a coloured ball, a clock, rising gains and a passing progress
 * bar. Gains and progress arrive as events that every such icon hears, and each keeps those with
 * its own id. Gains go into a queue that a single routine empties, creating one label for each and
 * calling back when it is gone. Subclasses can extend that routine and reuse Rise.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The icon that most activities get. Amounts gained rise beside it, and a bar can show how far the player has come.</summary>
public class MainEntranceItem_Normal : MainEntrancePanelItem
{
    private const float RiseSeconds = 0.3f, FadeSeconds = 0.2f, ScoreGap = 0.2f, ProgressSeconds = 1;

    /// <summary>Colours of the ball; an activity always gets the same one.</summary>
    [FromTemplate] private Sprite[] _balls = [];
    [Child("AddScore", Optional = true)] private Template? _addScore = null;
    [Child("Progress", Optional = true)] private Node? _progressGO = null;
    [Child("Progress/Fill", Optional = true)] private UIFillSlicedImage? _progressBar = null;
    [Child("FullText", Optional = true)] protected Text? _fullText;
    private readonly Queue<ScoreAnimationParams> _addRewardList = new();
    private Routine? _showAddScoreId;
    /// <summary>
    /// Once a record has had time left this stays true, which tells a run that has ended from an
    /// activity that never had a clock.
    /// </summary>
    private bool _isTimed;

    protected override void OnItemAwake()
    {
        base.OnItemAwake();
        _progressGO?.SetActive(false);
        _fullText?.Node.SetActive(false);
    }

    protected override void OnItemEnable()
    {
        base.OnItemEnable();
        EventCenter.AddListener(EventNames.AddScoreEvent, OnScoreHandle);
        EventCenter.AddListener(EventNames.ShowProgressEvent, OnShowProgressHandle);
    }

    protected override void OnItemDisable()
    {
        base.OnItemDisable();
        EventCenter.RemoveListener(EventNames.AddScoreEvent, OnScoreHandle);
        EventCenter.RemoveListener(EventNames.ShowProgressEvent, OnShowProgressHandle);
    }

    protected override void SetContent()
    {
        base.SetContent();
        // The ball is the sum of the id's character codes modulo the number of balls: "AB" gives
        // 65 + 66 = 131, and with 4 balls that is number 3. Reordering the balls recolours the
        // activities.
        if (_balls.Length > 0 && _button?.Get<Image>() is { } ball)
            ball.Sprite = _balls[Data!.ID.Sum(static letter => letter) % _balls.Length];
        _isTimed |= Data is { LeftSecond: > 0 };
        ShowClock();
    }

    private void ShowClock() => ShowTime(_isTimed && IsClockReadable(Data?.LeftSecond ?? 0));

    protected override void OnCountDown()
    {
        SetLeftTime();
        ShowClock();
        // An activity without a clock has no time left either, so without _isTimed it would be
        // marked done at the first tick. IsStay keeps an ended one in place.
        if (_isTimed && Data is { LeftSecond: <= 0, IsStay: false })
            Data.SetDoneStatus(true);
    }

    protected override void OnRefreshIcon(object? obj) => SwapIcon(obj);
    public override void PlayReceiveAction() => PlayReceivePulse(_panelTrans);

    public void OnScoreHandle(object? obj)
    {
        if (obj is not AddScoreParams score || score.id != Data?.ID)
            return;
        _addRewardList.Enqueue(new ScoreAnimationParams(new RewardItemData(score.propertyName, score.propertyNum, score.propertyNum), score.callback));
        // A running routine picks up the new entry itself; a second one would break the gap
        // between labels. The pattern holds for no routine as well as for a finished one.
        if (_showAddScoreId is not { IsDone: false })
            _showAddScoreId = StartRoutine(ShowAddScore());
    }

    public virtual IEnumerator ShowAddScore()
    {
        while (_addRewardList.TryDequeue(out var entry))
        {
            // Without a template the callback still runs, so whoever waits for the gain is not
            // left hanging.
            if (_addScore != null)
                RiseScore(_addScore.Create(Node), entry);
            else
                entry.Callback?.Invoke();
            // Shorter than the 0.5 seconds that one label lives, so up to three can be seen at
            // once: those started at 0, 0.2 and 0.4.
            yield return Yielders.GetWaitForSeconds(ScoreGap);
        }
    }

    private void RiseScore(Node label, ScoreAnimationParams entry)
    {
        if (IsOnRightEdge)
            label.LocalPosition = (-140, -20);
        label.GetInChildren<RewardPreviewItem>()?.SetItem(entry.ItemData);
        Rise(label).OnGone(() =>
        {
            label.Destroy();
            entry.Callback?.Invoke();
        });
    }

    /// <summary>Comes up out of nothing and fades again.</summary>
    protected static Tween Rise(Node label)
    {
        var group = label.GetOrAdd<Group>();
        // Starts invisible and ends at 0.4, not at 0, so the caller has to hide or destroy the
        // label afterwards.
        group.Alpha = 0;
        return Tween.Sequence(
            Tween.Together(group.FadeTo(1, RiseSeconds), Tween.Of(label, 10, RiseSeconds, () => label.LocalPosition.Y, y => label.LocalPosition = (label.LocalPosition.X, y))),
            group.FadeTo(0.4f, FadeSeconds)).Of(label);
    }

    public void OnShowProgressHandle(object? obj)
    {
        if (obj is ShowProgressParams progress && progress.id == Data?.ID)
            ShowProgress(progress.endValue);
    }

    public void ShowProgress(float endValue)
    {
        if (_progressGO == null || _progressBar == null)
            return;
        // Stops a run that is still filling, so that two animations do not write the same bar; the
        // new one starts from 0 again.
        Tween.KillOf(_progressBar);
        _progressGO.SetActive(true);
        Tween.Value(0, endValue, ProgressSeconds, value => _progressBar.sliceFillAmount = value, Ease.OutQuad, _progressBar)
            .OnEnd(() => _progressGO.SetActive(false));
    }
}
