using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>
/// The bar of a wheel event below the wheel. It holds the wheel while it shows a gain, lets the bar grow, and pays the stages
/// that are full. What stands on it is told by the two kinds of events.
/// </summary>
public abstract partial class WheelEventBar : Component
{
    private const float RestScale = .8f, PulseSeconds = .06f, FlySeconds = .48f, FirstLook = 2;

    [Child] private Button _button = null!;
    [Child("Panel/Bar/Fill")] private UIFillSlicedImage _progress = null!;
    [Child("Panel/Bar/Text")] private Text _progressText = null!;
    [Child("Panel/AddNum")] private Text _addNumText = null!;
    [Child("Panel/Reward/Item")] private RewardPreviewItem _previewItem = null!;
    [Child("Panel/Reward/Burst")] private ClipPlayer _skeleton = null!;
    [Child("Panel/Icon")] private UICdnImage _cdnImage = null!;

    /// <summary>A gain is on its way to this bar.</summary>
    protected bool isAddScoreAnimation { get; private set; }

    protected abstract string ActivityId { get; }
    protected abstract JumpFormType Origin { get; }

    /// <summary>The event still runs for the player.</summary>
    protected abstract bool IsValid { get; }
    protected abstract bool IsDone { get; }
    protected abstract bool IsCanGetReward { get; }

    /// <summary>The score inside the stage that is being filled, and what that one needs.</summary>
    protected abstract (long Score, long Need) Stage { get; }
    protected abstract RewardItemData? StageReward { get; }

    private string Tag => $"[{GetType().Name}]";

    protected ActivityData? Record => ActivityCenterMgr.Instance.GetActivityData(ActivityId);

    protected override void Awake()
    {
        _button.OnClick += () => StartRoutine(JumpInfoHelper.Jump(JumpType.ActivityCenter, Origin, ActivityId));
        _skeleton.OnComplete = clip => _skeleton.Node.SetActive(clip != BurstClip);
        ShowScore(0, 0, 0);
        _addNumText.Node.SetActive(false);
        _skeleton.Node.SetActive(false);
        AwakeBank();
        AwakeLimitTime();
    }

    protected override void OnEnable()
    {
        ListenToBank();
        ListenToLimitTime();
        StartRoutine(WatchEnd());
    }

    protected override void OnDisable()
    {
        StopListeningToBank();
        StopListeningToLimitTime();
        ResetHandle();
    }

    /// <summary>The wheel may go on, and so may all others who have a gain to show.</summary>
    protected void ResetHandle()
    {
        GameStateMgr.Instance?.WheelPlayInterrupt.SetValue(false, GameStateChannel.WheelEvent);
        isAddScoreAnimation = false;
        if (ActWheelEventMgr.Instance is { } manager)
            manager.IsActWheelEventAnimation = false;
    }

    private IEnumerator WatchEnd()
    {
        while (IsValid || isAddScoreAnimation)
            yield return Yielders.GetWaitForSeconds(1);
        Node.Destroy();
    }

    /// <summary>Shows the event a moment after the wheel is there, and pays what is full already.</summary>
    protected void Begin()
    {
        SetIcon(_cdnImage);
        _previewItem.SetItem(StageReward);
        Utils.DelayCall(() =>
        {
            if (this.IsAlive())
                CoroutineProxy.Start(ShowAtFirst());
        }, FirstLook);
    }

    private IEnumerator ShowAtFirst()
    {
        yield return RefreshUI();
        if (!isAddScoreAnimation)
            yield return CheckReward();
    }

    private void SetIcon(UICdnImage target)
    {
        target.Image!.Sprite = Record?.GetIconSprite();
        target.Image.SetNativeSize();
        if (!Host.IsWebAddress(Record?.IconUrl))
            return;
        target.LoadByRawUrl = true;
        target.Url = Record!.IconUrl;
    }

    /// <summary>Holds the wheel until the gain has been shown and everything due has been paid.</summary>
    /// <param name="icon">What flies; the event's own icon without one.</param>
    protected void PresentGain(int score, Sprite? icon = null)
    {
        Debug.Log(Tag + " WheelPlayInterrupt start");
        GameStateMgr.Instance.WheelPlayInterrupt.SetValue(true, GameStateChannel.WheelEvent);
        FreeScreen.WhenFree(TaskPriority.WheelEventScore, null, () => Present(score, icon ?? _cdnImage.Image!.Sprite));
    }

    private IEnumerator Present(int score, Sprite? icon)
    {
        isAddScoreAnimation = true;
        try
        {
            if (this.IsAlive())
                yield return PlayIncreaseAnimat(score, icon);
            if (this.IsAlive())
                yield return RefreshUI();
            if (this.IsAlive())
                yield return CheckReward();
        }
        finally
        {
            Debug.Log(Tag + " WheelPlayInterrupt complete");
            ResetHandle();
        }
    }

    private IEnumerator PlayIncreaseAnimat(int score, Sprite? icon)
    {
        var goal = _cdnImage.Node;
        var flying = new Node("Gain", goal.Parent!);
        var image = flying.Add<Image>();
        (image.Sprite, image.RaycastTarget) = (icon, false);
        image.SetNativeSize();
        var start = goal.Parent!.WorldToLocal(Vec2.Zero);
        var end = goal.LocalPosition;
        flying.LocalPosition = start;
        flying.SetActive(false);
        yield return Yielders.GetWaitForSeconds(.3f);
        flying.SetActive(true);
        yield return Tween.Together(
            flying.ScaleTo(goal.Scale, FlySeconds, Ease.InSine),
            flying.Follow([start, (end.X - 100, start.Y - 200), end], FlySeconds, Ease.InSine));
        flying.Destroy();
        AudioPlayer.PlayAt(AudioNames.PointHit, goal);
        Pulse(goal, PulseSeconds);
        PlayIncreateNumberAnimat(score);
    }

    private void PlayIncreateNumberAnimat(int score)
    {
        var label = _addNumText.Node;
        _addNumText.Content = StringUtils.Format("+{0}", score);
        label.Scale = .1f;
        label.SetActive(true);
        Tween.KillOf(label);
        Tween.Sequence(Pulse(label, .15f), Tween.Wait(1.5f)).Of(label).OnEnd(() => label.SetActive(false));
    }

    private static Tween Pulse(Node node, float back) => Tween.Sequence(
        node.ScaleTo(1.12f * RestScale, PulseSeconds, Ease.OutSine), node.ScaleTo(.96f * RestScale, back), node.ScaleTo(RestScale, back));

    /// <summary>The bar moves to where the score is; then the reward of the stage shows.</summary>
    protected IEnumerator RefreshUI()
    {
        yield return CreateSnoutkinBankLevelInfo();
        yield return SetProgress();
        if (this.IsAlive())
            _previewItem.SetItem(StageReward);
    }

    private IEnumerator SetProgress()
    {
        var (score, need) = Stage;
        Debug.Log(StringUtils.Format("{0}  curScore:{1} curLimit: {2}", Tag, score, need));
        if (need == 0)
            yield break;
        ShowText(score, need);
        float start = _progress.sliceFillAmount;
        foreach (var (end, duration) in GetProgressSegments(start, (float)score / need))
        {
            yield return Tween.Value(start, end, Math.Max(0, duration), value => _progress.sliceFillAmount = value, Ease.Linear, _progress);
            if (!this.IsAlive())
                yield break;
            _progress.sliceFillAmount = start = end;
            yield return CheckSnoutkinBankReward(end);
        }
    }

    private static string TextOf(long score, long need) => string.Create(CultureInfo.InvariantCulture, $"{Math.Min(score, need)}/{need}");

    private void ShowScore(float fill, long score, long need)
    {
        _progress.sliceFillAmount = fill;
        ShowText(score, need);
    }

    /// <summary>Without a goal there is nothing to read yet.</summary>
    private void ShowText(long score, long need)
    {
        _progressText.Content = TextOf(score, need);
        _progressText.Node.SetActive(need > 0);
    }
}
