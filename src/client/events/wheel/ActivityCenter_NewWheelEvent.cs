/*
 * Draws the wheel-score event's page from data held by the activity centre and NewWheelEventMgr.
 * Awake looks up the activity record, wires the ranking button and settles the red mark; OnEnable
 * then redraws the icon, the progress and the score rows. The page's height comes last, because it
 * depends on whether the pass-stage strip is active. Each NewWheelEventScoreItem is filled from
 * one config row.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The wheel-score event's page: the level that is being filled, what each slot scores, and the door to the ranking.</summary>
public sealed class ActivityCenter_NewWheelEvent : Component
{
    private const string RankRedDot = "NewWheelEventRankRedDot";

    [Child("Stage/Icon")] private Image _icon = null!;
    [Child("Stage/Bar/Fill")] private UIFillSlicedImage _progress = null!;
    [Child("Stage/Bar/Text")] private Text _progressText = null!;
    [Child("Stage/Item")] private RewardPreviewItem _previewItem = null!;
    [Child("Rank")] private Button _rankBtn = null!;
    [Child("Rank/RedMark")] private Node _rankRedDotGo = null!;
    [Child("Scores")] private Node _eventItemContainer = null!;
    [Child("Score")] private Template _wheelEventItemGo = null!;
    [Child("PassStage")] private WheelEventPassStage _passStageItem = null!;

    private readonly List<NewWheelEventScoreItem> _itemList = [];
    private ActivityData? _actData;

    private string Run => _actData?.UniqueID ?? "";

    protected override void Awake()
    {
        _actData = ActivityCenterMgr.Instance.GetActivityData(ActivityName.NewWheelEvent);
        _rankBtn.OnClick += OnRankBtnClickHandle;
        // The stored id is compared with this run's, so a run with another id brings the mark back
        // although an earlier ranking was opened.
        _rankRedDotGo.SetActive(UserPrefs.GetString(RankRedDot) is var seen && (seen.Length == 0 || seen != Run));
    }

    protected override void OnEnable()
    {
        _icon.Sprite = _actData?.GetIconSprite();
        _icon.SetNativeSize();
        SetProgress();
        CreateWheelEventScoreItem();
        _passStageItem.ShowIfRunning();
        // Must follow ShowIfRunning, since the height is chosen by whether the strip is active
        // after that call.
        Node.Height = _passStageItem.Node.ActiveSelf ? ActivityCenter_WheelEvent.FullHeight : ActivityCenter_WheelEvent.HeightWithoutStages;
    }

    private void SetProgress()
    {
        // Without levels the bar, text and preview keep what they showed before.
        if (NewWheelEventMgr.Instance.newWheelEventData?.GetCurrentLevelInfo() is not { } level)
            return;
        _progressText.Content = string.Create(CultureInfo.InvariantCulture, $"{Math.Min(level.Score, level.NeedScore)}/{level.NeedScore}");
        // Math.Max keeps a level that needs 0 from dividing by zero. A level at 30 of 120 reads
        // "30/120" and fills 0.25.
        _progress.sliceFillAmount = (float)level.Score / Math.Max(1, level.NeedScore);
        _previewItem.SetItem(level.Rewards.FirstOrDefault());
    }

    private void CreateWheelEventScoreItem() => _itemList.Fit(_wheelEventItemGo, _eventItemContainer,
        NewWheelEventMgr.Instance.GetWheelEventConfig(), static (item, row) => item.SetData(row));

    private void OnRankBtnClickHandle()
    {
        _rankRedDotGo.SetActive(false);
        // Storing the run's id is what keeps the mark hidden when a later Awake compares the two.
        UserPrefs.SetString(RankRedDot, Run);
        UIManager.Open(WinID.NewWheelEventLeaderboardPanel);
    }
}

/// <summary>A slot that scores, and how much.</summary>
public sealed class NewWheelEventScoreItem : Component
{
    [Child("Icon")] private Image _wheelEventIcon = null!;
    [Child("Name")] private Text _descText = null!;
    [Child("Num")] private Text _numText = null!;

    public void SetData(WheelScoreConfig row)
    {
        Debug.Log(StringUtils.Format("EventType: {0}", row.EventType));
        _wheelEventIcon.Sprite = NewActWheelEvent.GetIconSprite(row.EventType);
        _wheelEventIcon.SetNativeSize();
        // The key ends in the enum member's name, so a new scoring type needs its own language
        // entry.
        _descText.Content = Language.GetText("NewWheelEvent." + row.EventType, true);
        _numText.Content = "+" + row.Score.ToString(CultureInfo.InvariantCulture);
    }
}
