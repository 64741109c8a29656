/*
 * Shows the clan's tasks as a list and, above it, a bar with chests that follows the stage count.
 * GetData asks ClanMgr for a ClanTaskData; OnGetClanTaskHandler keeps it in _data, draws the bar
 * and rebuilds the list, which then calls back for the kind and content of its rows. Events change
 * the scores, the bar or the rows later without a new request. They may come before the data, so
 * the handlers must cope with _data being null.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The tasks of the clan's members, with the bar that their rewards fill.</summary>
public sealed class ClanTaskView : ClanTabView
{
    /// <summary>
    /// The marker's way along the bar at a fill of 1.
    /// </summary>
    private const float _progressBarWidth = 525;

    /// <summary>Where the marker stands at the start and on each stage.</summary>
    private static readonly float[] posXArr = [22, 184, 343, 503];

    [Child("Stages/Bar/Fill")] private UIFillSlicedImage _progressBar = null!;
    [Child("Stages/Dots")] private Node _dotIcon = null!;
    [Child("Stages/Milestones")] private Node _milestoneTexts = null!;
    [Child("Stages/Chests")] private Node rewardTips = null!;
    [Child("Stages/Marker")] private Node _progressTips = null!;
    [Child("Stages/Marker/Text")] private Text _tipText = null!;
    [Child("List")] private VirtualList _vList = null!;
    [Child("Contribute/Text")] private Text _contributeText = null!;
    [Child("Contribute")] private Button _contributeBtn = null!;
    [Child("LimitTime/Text")] private Text _limitTimeScoreText = null!;
    [Child("LimitTime")] private Button _limitTimeBtn = null!;
    [Child("Desc")] private Node _descText = null!;
    [Child("Refresh")] private Button _refreshBtn = null!;
    [Child] private ObjectCache _objCache = null!;

    private ClanTaskData? _data;

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.ContributeChangeEvent, score => _contributeText.Content = score?.ToString() ?? ""),
        (EventNames.ClanLimitTimeScoreChangeEvent, score => _limitTimeScoreText.Content = score?.ToString() ?? ""),
        (EventNames.ClanRefreshTaskEvent, OnClanRefreshTaskHandler),
        (EventNames.ClanStageTaskRewardChangeEvent, _ => InitView()),
    ];

    protected override void Awake()
    {
        // Both callbacks must be in place before the first Rebuild, which makes the list ask for
        // rows.
        _vList.GetItemPrefabIndex = GetItemPrefabIndex;
        _vList.OnRequestItem = RequestItem;
        _contributeBtn.OnClick += () => OpenScores(ClanScoreType.Contribute);
        _limitTimeBtn.OnClick += () => OpenScores(ClanScoreType.LimitTime);
        _refreshBtn.OnClick += Refresh;
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    /// <summary>Tasks that never came are asked for again: only they tell what new ones cost.</summary>
    private void Refresh()
    {
        // The dialog takes its price from _data, so it is not opened without it.
        if (_data != null)
        {
            Open(WinID.ClanRefreshTaskDialog, _data);
            return;
        }
        AskForData();
    }

    private static void OpenScores(ClanScoreType type) => Open(WinID.UIScoreLeaderboardPanel, type);
    private static void Open(WinID id, object? param) => UIManager.Open(id, param);

    protected override void GetData(Action onDone) => ClanMgr.Instance.GetClanTask(Global.UserData.FamilyId, data =>
    {
        // The view may have been destroyed while the request was on its way.
        if (!this.IsAlive())
            return;
        onDone();
        OnGetClanTaskHandler(data);
    });

    private void OnGetClanTaskHandler(ClanTaskData data)
    {
        // Comes first, because InitView and the list's callbacks read _data.
        _data = data;
        var texts = _milestoneTexts.Children;
        // Stops at the shorter of the two: surplus texts keep what they had, and surplus stages
        // get no text.
        for (int i = 0; i < texts.Count && i < data.stageTaskItemData.stageItems.Count; i++)
            texts[i].Get<Text>()!.Content = data.stageTaskItemData.stageItems[i].condition.ToString(CultureInfo.InvariantCulture);
        InitView();
        _vList.Rebuild(data.personalTaskItems.Count);
    }

    private void InitView()
    {
        // Without stages the bar is left alone, as ShowTrack divides by their number.
        if (_data?.stageTaskItemData is { stageItems.Count: > 0 } track)
            ShowTrack(track);
        InitScoreText();
        bool isRunning = ClanMgr.IsLimitTimeRunning;
        _descText.SetActive(!isRunning);
        _limitTimeBtn.Node.SetActive(isRunning);
    }

    /// <summary>
    /// Example with conditions 100, 200 and 300: a value of 150 has reached 1 stage, which fills
    /// 1/3, and half of the way to the next adds 1/6. The fill is .5 and the marker stands at
    /// 262.5.
    /// </summary>
    private void ShowTrack(ClanStageTaskItemData track)
    {
        var stages = track.stageItems;
        long value = track.current;
        // FindLastIndex gives -1 when no stage is reached, so this is the number of stages
        // reached. It relies on conditions that rise with the stages.
        int reached = stages.FindLastIndex(stage => value >= stage.condition) + 1;
        float fill = (float)reached / stages.Count;
        if (reached < stages.Count)
        {
            int from = reached == 0 ? 0 : stages[reached - 1].condition;
            // Max keeps the divisor at 1 or more, should two conditions be equal.
            fill += (value - from) / (float)Math.Max(1, stages[reached].condition - from) / 3;
        }
        _progressBar.sliceFillAmount = fill;
        // Exactly on a condition, or at 0, the marker takes its fixed place: in the example 200
        // puts it at 343, where the fill alone would give 350.
        bool isOnMark = reached == 0 ? value == 0 : value == stages[reached - 1].condition;
        _progressTips.SetAnchoredPosX(isOnMark && reached < posXArr.Length ? posXArr[reached] : fill * _progressBarWidth);
        _tipText.Content = value.ToString(CultureInfo.InvariantCulture);
        // The first dot belongs to the start and is lit even when no stage is reached.
        for (int i = 0; i < _dotIcon.Children.Count; i++)
            _dotIcon.Children[i].SetActive(i <= reached);
        for (int i = 0; i < rewardTips.Children.Count; i++)
        {
            // Chests without a stage are hidden, and SetData is not called for them.
            rewardTips.Children[i].SetActive(i < stages.Count);
            if (i < stages.Count)
                rewardTips.Children[i].Get<ClanTaskRewardTips>()!.SetData(stages[i], value);
        }
    }

    private void InitScoreText()
    {
        // Without clan data the texts keep their last content.
        if (ClanMgr.Instance.SelfClanData is not { } clan)
            return;
        _contributeText.Content = clan.Contribution.ToString(CultureInfo.InvariantCulture);
        _limitTimeScoreText.Content = clan.ClanLimitTimeScore.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// These numbers must agree with RequestItem, which expects a different component on each
    /// prefab. Headings, and a missing _data, give 2.
    /// </summary>
    private int GetItemPrefabIndex(int row) => _data?.personalTaskItems[row].groupType switch
    {
        ClanTaskGroupType.Convention => 0,
        ClanTaskGroupType.LimitTime => 1,
        _ => 2,
    };

    private void RequestItem(VirtualListItem item)
    {
        // The list may still ask for a row that a shorter list no longer has.
        if (_data == null || item.Index >= _data.personalTaskItems.Count)
            return;
        var task = _data.personalTaskItems[item.Index];
        switch (task.groupType)
        {
            case ClanTaskGroupType.Convention: item.gameObject.Get<ClanTaskInfoItem>()!.SetData(task); break;
            case ClanTaskGroupType.LimitTime: item.gameObject.Get<ClanLimitTaskInfoItem>()!.SetData(task, this); break;
            default: item.gameObject.Get<ClanLimitTaskLabel>()!.SetData(task); break;
        }
    }

    public Sprite? GetIconSprite(string name) => _objCache.GetSprite(name);

    private void OnClanRefreshTaskHandler(object? tasks)
    {
        if (_data == null || tasks is not List<ClanPersonalTaskItemData> rows)
            return;
        // New tasks replace just the daily ones, so the event's rows are put in front again while
        // it runs. With 3 event rows and 5 new ones the list is rebuilt with 8.
        _data.personalTaskItems = ClanMgr.IsLimitTimeRunning ? [.. ClanMgr.Instance.limitTask, .. rows] : rows;
        _vList.Rebuild(_data.personalTaskItems.Count);
    }
}
