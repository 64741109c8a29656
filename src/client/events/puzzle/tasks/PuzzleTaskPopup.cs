/*
 * Lists the puzzle's tasks and shows a small reward view where a row was tapped. InitView takes
 * the list from PuzzleMgr.puzzleData and rebuilds the virtual list, which then calls back by index
 * for the prefab and the content of a row. The RefreshPuzzleTask event runs InitView again, so the
 * new list has to be in puzzleData before that event is raised.
 */
namespace Snoutkin.Client;

/// <summary>The tasks that bring pieces.</summary>
public sealed class PuzzleTaskPopup : UIWin
{
    [Child("Panel/Content/Refresh")] private Button _refreshBtn = null!;
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Tips")] private Node _rewardTipsTrans = null!;
    [Child("Tips/View")] private Node _rewardTips = null!;
    [Child("Tips/View/RewardRow")] private RewardTipsView _rewardTipsView = null!;
    private TipMask _tipMask = null!;
    private List<PuzzleTaskItemData> _taskList = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _refreshBtn.OnClick += OnRefresh;
        // Prefab 0 is a title and 1 a task, so the order of the list's prefabs must stay in step.
        _vList.GetItemPrefabIndex = index => _taskList[index].IsTitle ? 0 : 1;
        _vList.OnRequestItem = OnRequestItem;
        _tipMask = Node.GetOrAdd<TipMask>();
        _tipMask.SetOnClickCallback(() => ShowTips(false));
        _rewardTips.SetActive(false);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        AddListener(EventNames.GoFinishTaskEvent, _ => CloseWithoutParam());
        AddListener(EventNames.RefreshPuzzleTask, _ => InitView());
        AddListener(EventNames.ShowPuzzleTaskReward, OnShowReward);
        ShowTips(false);
        InitView();
    }

    /// <summary>A whole picture needs no tasks, and the next one brings its own.</summary>
    private static void OnRefresh()
    {
        if (PuzzleMgr.Instance.puzzleData?.isComplete == true)
            TopTip.Show(Language.GetText("Puzzle.Complete.Tips"));
        else
            UIManager.Open(WinID.PuzzleTaskRefreshDialog);
    }

    private void InitView()
    {
        // Set before Rebuild, because the list's callbacks index into it; without puzzle data the
        // list is empty.
        _taskList = PuzzleMgr.Instance.puzzleData?.taskList ?? [];
        _vList.Rebuild(_taskList.Count);
    }

    private void OnRequestItem(VirtualListItem item)
    {
        // A row has the component of its own kind, and the Get that finds nothing is skipped.
        item.gameObject.Get<TaskTitleItem>()?.SetData(_taskList[item.Index]);
        item.gameObject.Get<PuzzleTaskItem>()?.SetData(_taskList[item.Index]);
    }

    private void OnShowReward(object? arg)
    {
        if (arg is not PuzzleTaskParams tapped)
            return;
        ShowTips(true);
        // The tapped place is in screen coordinates and has to be turned into those of the Tips
        // node.
        _rewardTips.LocalPosition = Screens.ScreenToLocal(_rewardTipsTrans, tapped.pos);
        _rewardTipsView.SetData(tapped.rewardList);
        _rewardTipsTrans.SetAsLastSibling();
    }

    /// <summary>
    /// Mask and view switch together, so that a tap on the mask can end the view.
    /// </summary>
    private void ShowTips(bool isShown)
    {
        _tipMask.SetStatus(isShown);
        _rewardTips.SetActive(isShown);
    }
}
