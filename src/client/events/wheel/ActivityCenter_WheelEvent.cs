/*
 * Shows the wheel event's current stage, followed by either the score table or the next prizes,
 * depending on the event's type. Awake keeps a reference to the manager's data object, and
 * OnEnable reads all numbers from it. Score events fill the three score groups through ShowGroup,
 * while other types hide them and use the same place for the rewards ahead. The height is settled
 * after the pass-stage strip has decided whether it shows.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The wheel event's page: the stage that is being filled, all that are to come, and what scores how much.</summary>
public sealed class ActivityCenter_WheelEvent : Component
{
    private const int PrizesAhead = 5;
    /// <summary>
    /// ActivityCenter_NewWheelEvent uses these heights too, so a change here resizes both pages.
    /// </summary>
    internal const float FullHeight = 352, HeightWithoutStages = 234;

    [Child("Stage/Icon")] private UICdnImage _cdnImage = null!;
    [Child("Stage/Bar/Fill")] private UIFillSlicedImage _progress = null!;
    [Child("Stage/Bar/Text")] private Text _progressText = null!;
    [Child("Stage/Item")] private RewardPreviewItem _previewItem = null!;
    [Child("Scores/Attack")] private Node _attackGo = null!;
    [Child("Scores/Steal")] private Node _stealGo = null!;
    [Child("Scores/Energy")] private Node _energyGo = null!;

    [Child("Next")] private Node _next = null!;
    [Child("Next/RewardRow")] private RewardTipsView _nextRewards = null!;

    [Child("PassStage")] private WheelEventPassStage _passStageItem = null!;

    private ActWheelEventData _wheelEventData = null!;

    protected override void Awake() => _wheelEventData = ActWheelEventMgr.Instance.GetActWheelEventData();

    protected override void OnEnable()
    {
        ShowIcon();
        long score = _wheelEventData.GetCurStageValidScore(), need = _wheelEventData.GetCurStageLimitScore();
        _progressText.Content = string.Create(CultureInfo.InvariantCulture, $"{Math.Min(score, need)}/{need}");
        // A stage with no limit leaves the bar empty instead of dividing by zero. The text caps
        // the score at the limit, the fill does not.
        _progress.sliceFillAmount = need == 0 ? 0 : (float)score / need;
        _previewItem.SetItem(_wheelEventData.GetCurStageReward());
        ShowScores();
        ShowPrizesAhead();
        _passStageItem.ShowIfRunning();
        Node.Height = _passStageItem.Node.ActiveSelf ? FullHeight : HeightWithoutStages;
    }

    /// <summary>They stand where other events list their points.</summary>
    private void ShowPrizesAhead()
    {
        // Skips the current stage and those before it: for GetCurStage() 2, entries 0 to 2 are
        // left out and at most entries 3 to 7 are taken. Near the end the list gets shorter, and
        // after the last stage it is empty.
        List<RewardItemData> ahead = [.. _wheelEventData.rewardConfigList.Skip(_wheelEventData.GetCurStage() + 1).Take(PrizesAhead).Select(static stage => stage.ItemData)];
        _next.SetActive(_wheelEventData.Type != ActWheelEventType.Score && ahead.Count > 0);
        _nextRewards.SetData(ahead);
    }

    private void ShowIcon()
    {
        var record = ActivityCenterMgr.Instance.GetActivityData(ActivityName.WheelEvent);
        // The record's own sprite is set first, so the image has something to show when there is
        // no web address. The tuple below assigns left to right, so LoadByRawUrl is already true
        // when Url is set.
        _cdnImage.Image!.Sprite = record?.GetIconSprite();
        _cdnImage.Image.SetNativeSize();
        if (Host.IsWebAddress(record?.IconUrl))
            (_cdnImage.LoadByRawUrl, _cdnImage.Url) = (true, record!.IconUrl);
    }

    private void ShowScores()
    {
        // The part names must match the child nodes below each group, because ShowGroup finds its
        // lines by them.
        ShowGroup(_attackGo, ("Hit", ActWheelEventScoreEventType.AttackBuilding), ("Blocked", ActWheelEventScoreEventType.AttackDefence));
        ShowGroup(_stealGo, ("King", ActWheelEventScoreEventType.StealFindCk), ("Missed", ActWheelEventScoreEventType.StealMissCk));
        ShowGroup(_energyGo, ("Gain", ActWheelEventScoreEventType.RotateEnergy));
    }

    private void ShowGroup(Node group, params (string Part, ActWheelEventScoreEventType Type)[] rows)
    {
        bool isShown = false;
        foreach (var (part, type) in rows)
        {
            var row = _wheelEventData.GetEventScoreConfig(type);
            // Outside score events this is false for each row, which hides all three groups.
            bool isEnabled = _wheelEventData.Type == ActWheelEventType.Score && row is { IsEnabled: true };
            var line = group.Find(part)!;
            line.SetActive(isEnabled);
            line.GetInChildren<Text>()!.Content = (row?.Score ?? 0).ToString(CultureInfo.InvariantCulture);
            // One enabled line is enough to keep the group: with "Hit" enabled and "Blocked"
            // disabled, the group shows "Hit" alone.
            isShown |= isEnabled;
        }
        group.SetActive(isShown);
    }
}
