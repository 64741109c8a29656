/*
 * Shows one event task with its progress and rewards, and claims it on a tap. SetData stores task
 * and parent view, fills the texts and leaves icon, tick and background to SetStatus, which also
 * runs after a claim. A tap on a task that can be received claims it through ClanMgr; with any
 * other it goes to ClanTaskInfoItem.GoToScene.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A task of the running event.</summary>
public sealed class ClanLimitTaskInfoItem : Component
{
    [Child("Well/Icon")] private Image _icon = null!;
    [Child("Well/Tick")] private Node _tickIcon = null!;
    [Child("Desc")] private Text _descText = null!;
    [Child("ProgressBar")] private Node _inProgressGo = null!;
    [Child("ProgressBar/Fill")] private UIFillSlicedImage _progressBar = null!;
    [Child("ProgressBar/Text")] private Text _inProgress_progressText = null!;
    [Child("Get")] private Node _completeGO = null!;
    [Child("Mask")] private Node _mask = null!;
    [Child("Rewards")] private Node _rewardContainerTrans = null!;
    [Child("Reward")] private Template _rewardItemPrefab = null!;
    [Child] private Button _btn = null!;
    [Child] private Image _bg = null!;

    /// <summary>Usual, and to be claimed.</summary>
    [FromTemplate] private Sprite[] _bgSprite = [];

    private readonly List<RewardPreviewItem> _rewardItemList = [];
    private ClanPersonalTaskItemData? _data;
    private ClanTaskView? _taskView;
    private bool _isClaiming;

    protected override void Awake() => _btn.OnClick += OnBtnClickHandle;

    public void SetData(ClanPersonalTaskItemData task, ClanTaskView view)
    {
        (_data, _taskView) = (task, view);
        // With a Param, that is {0} and the count {1}; without one the count moves up to {0}, so
        // the two kinds of text number their places differently.
        object[] parameters = task.Param > 0 ? [task.Param, task.times] : [task.times];
        _descText.Content = StringUtils.FormatLanguage("Clan.TaskInfo.Task.Name." + task.name, parameters);
        // The cast keeps the fraction, 3 of 4 giving 0.75 instead of 0, and the lower bound of 1
        // avoids dividing by zero.
        _progressBar.sliceFillAmount = task.realTimes / (float)Math.Max(1, task.times);
        _inProgress_progressText.Content = StringUtils.Format("{0}/{1}", task.realTimes, task.times);
        CreateReward(task);
        SetStatus(task);
    }

    private void CreateReward(ClanPersonalTaskItemData task) => _rewardItemList.Fit(_rewardItemPrefab, _rewardContainerTrans,
        task.rewardData?.GetRewardItemList() ?? [], static (icon, reward) => icon.SetItem(reward));

    private void SetStatus(ClanPersonalTaskItemData task)
    {
        _icon.Sprite = _taskView?.GetIconSprite("TaskIcon" + task.taskIcon.ToString(CultureInfo.InvariantCulture));
        _icon.Node.SetActive(!task.received);
        _tickIcon.SetActive(task.received);
        _mask.SetActive(task.received);
        _completeGO.SetActive(task.CanReceive);
        _inProgressGo.SetActive(!task.received && !task.CanReceive);
        _bg.Sprite = _bgSprite[task.CanReceive ? 1 : 0];
    }

    private void OnBtnClickHandle()
    {
        if (_data is not { } task || _isClaiming)
            return;
        if (!task.CanReceive)
        {
            ClanTaskInfoItem.GoToScene(task);
            return;
        }
        // Set before the request starts and cleared by its answer, taken or not, so that further
        // taps in between do nothing.
        _isClaiming = true;
        CoroutineProxy.Start(ClanMgr.Instance.GetClanLimitTaskReward(task.taskId, isTaken =>
        {
            _isClaiming = false;
            task.received |= isTaken;
            // The row may show another task by now; the claimed one keeps its new mark all the
            // same, but is redrawn only if still shown here.
            if (this.IsAlive() && _data == task)
                SetStatus(task);
        }));
    }
}
