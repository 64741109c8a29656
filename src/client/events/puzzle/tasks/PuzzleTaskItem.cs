/*
 * Draws the rows of the puzzle's task list, titles as well as tasks. SetData hands a row its
 * record, and SetBtnStatus picks go, claim or tick from the status in it. Go closes the puzzle
 * windows by event and then jumps; claim requests the reward, and its callback changes the record
 * before the row is redrawn.
 */
namespace Snoutkin.Client;

/// <param name="pos">The tapped place on the screen.</param>
/// <param name="rewardList">What the task pays.</param>
public sealed record PuzzleTaskParams(Vec2 pos, List<RewardItemData> rewardList);

/// <summary>Names a group of tasks.</summary>
public sealed class TaskTitleItem : Component
{
    [Child("Text")] private Text _titleText = null!;

    /// <summary>
    /// Any type other than DailyTitle gets the main-task title.
    /// </summary>
    public void SetData(PuzzleTaskItemData data) => _titleText.Content = Language.GetText(
        data.taskType == PuzzleTaskItemData.TaskType.DailyTitle ? "Puzzle.TaskPopup.DailyTask.Title" : "Puzzle.TaskPopup.MainTask.Title");
}

/// <summary>A task: how far it is, and where it can be done.</summary>
public sealed class PuzzleTaskItem : Component
{
    [Child("Title")] private ScrollTitle _titleText = null!;
    [Child("Desc")] private Text _descTxt = null!;
    [Child("ProgressBar/Text")] private Text _progressTxt = null!;
    [Child("ProgressBar/Fill")] private UIFillSlicedImage _progressBar = null!;
    [Child("Go")] private Button _goBtn = null!;
    [Child("Claim")] private Button _claimBtn = null!;
    [Child("Tick")] private Node _tickGo = null!;
    [Child("Reward")] private Button _itemBtn = null!;
    private PuzzleTaskItemData _data = new();

    protected override void Awake()
    {
        _goBtn.OnClick += OnGoClickHandle;
        _claimBtn.OnClick += OnClaimClickHandle;
        // Reads _data at the moment of the tap, so a row that was given another task shows that
        // task's rewards.
        _itemBtn.OnClick += () => EventCenter.Invoke(EventNames.ShowPuzzleTaskReward,
            new PuzzleTaskParams(Screens.WorldToScreen(_itemBtn.Node.Position), _data.showRewardList));
        // Many rows share one guide target: a row takes it only while no living node holds it.
        if (!GuideMgr.Instance.IsTargetAlive(GuideTargetID.PuzzleTaskGoBtn))
            GuideMgr.Instance.SetTarget(GuideTargetID.PuzzleTaskGoBtn, _goBtn.Node, GuideTargetType.UI);
    }

    public void SetData(PuzzleTaskItemData data)
    {
        _data = data;
        data.GetTaskLibConfig();
        data.GetShowRewardList();
        _titleText.SetText(data.taskName);
        _descTxt.Content = data.taskDesc;
        _progressTxt.Content = StringUtils.Format("{0}/{1}", data.progress, data.total);
        // The cast keeps the fraction: 3 of 4 fills 0.75. 5 of 4 is held at 1, and a total of 0
        // counts as full instead of being divided by.
        _progressBar.sliceFillAmount = data.total <= 0 ? 1 : Math.Clamp((float)data.progress / data.total, 0, 1);
        SetBtnStatus();
    }

    private void SetBtnStatus()
    {
        _goBtn.Node.SetActive(_data.status == PuzzleTaskStatus.Progress);
        _claimBtn.Node.SetActive(_data.status == PuzzleTaskStatus.Complete);
        _tickGo.SetActive(_data.status == PuzzleTaskStatus.GotReward);
    }

    private void OnGoClickHandle()
    {
        var target = (JumpType)_data.scenes;
        WayBack.Forget();
        // Closes the windows even if the pet check below ends in a tip. As this row goes with
        // them, the jump runs on CoroutineProxy.
        EventCenter.Invoke(EventNames.GoFinishTaskEvent);
        if (target == JumpType.Pet && !PetMgr.Instance.HasPet())
            TopTip.Show(Language.GetText("Pet.Module.NeedUnlock"));
        else
            CoroutineProxy.Start(JumpInfoHelper.Jump(target, JumpFormType.PuzzleTask, null));
    }

    private void OnClaimClickHandle()
    {
        // Keeps the claimed record, since SetData may put another one into _data while the request
        // runs.
        var data = _data;
        Utils.SetButtonLocked(_claimBtn, true, changeColor: false);
        CoroutineProxy.Start(Claim(data));
    }

    private System.Collections.IEnumerator Claim(PuzzleTaskItemData data)
    {
        yield return PuzzleMgr.Instance.RequestPuzzleTaskReward(data.taskId, () => data.status = PuzzleTaskStatus.GotReward);
        // The routine lives on the proxy, so the row may be gone by now; the callback has no need
        // of it.
        if (!this.IsAlive())
            yield break;
        Utils.SetButtonLocked(_claimBtn, false, changeColor: false);
        // If the callback did not run, the status is unchanged and the claim button stays.
        SetBtnStatus();
    }
}
