/*
 * Fills one row of the list with a task, its progress and its reward, and offers the button that
 * fits its state. SetData may give the row another task at any time, so an answer from the server
 * is written to the task that was clicked, and the row is drawn again just when it still shows
 * that task. GoToScene is static and needs no row.
 */
namespace Snoutkin.Client;

/// <summary>A task of every day.</summary>
public sealed class ClanTaskInfoItem : Component
{
    private const string TextKey = "Clan.TaskInfo.Task.";

    [Child("Desc")] private Text _descText = null!;
    [Child("Receive")] private Button _receiveBtn = null!;
    [Child("Done")] private Node _tick = null!;
    [Child("Go")] private Button _goBtn = null!;
    [Child("Well/Prize")] private RewardPreviewItem _rewardItem = null!;

    private ClanPersonalTaskItemData? _data;

    protected override void Awake()
    {
        _receiveBtn.OnClick += OnReceiveBtnClickHandler;
        _goBtn.OnClick += () =>
        {
            if (_data != null)
                GoToScene(_data);
        };
    }

    public void SetData(ClanPersonalTaskItemData task)
    {
        _data = task;
        // The inner text is the task's name with its goal; the outer one adds the progress. For 2
        // of 5, the name gets 5 and the description gets the name, 2 and 5.
        _descText.Content = StringUtils.FormatLanguage(TextKey + "Desc", StringUtils.FormatLanguage(TextKey + "Name." + task.name, task.times), task.realTimes, task.times);
        _rewardItem.SetItem(task.reward);
        ShowButtons(task);
    }

    /// <summary>
    /// At 2 of 5 the go button shows; at 5 of 5 the receive button does, until received turns it
    /// into the tick.
    /// </summary>
    private void ShowButtons(ClanPersonalTaskItemData task)
    {
        _goBtn.Node.SetActive(task.realTimes < task.times);
        _receiveBtn.Node.SetActive(task.CanReceive);
        _tick.SetActive(task.received);
    }

    private void OnReceiveBtnClickHandler()
    {
        if (_data is not { CanReceive: true } task)
            return;
        ClanMgr.Instance.GetPersonalTaskReward(task.groupId, task.name, () =>
        {
            // Set even when the row is gone, as the list reads the same object when it draws the
            // task again.
            task.received = true;
            // The row may show another task by now.
            if (this.IsAlive() && _data == task)
                ShowButtons(task);
        });
    }

    /// <summary>Leaves the clan for the place where the task is done.</summary>
    internal static void GoToScene(ClanPersonalTaskItemData task)
    {
        // Raised before the check for a pet, so the clan's view is told to close even when a tip
        // takes the place of the jump.
        EventCenter.Invoke(EventNames.ExitClanMainViewEvent);
        var type = (JumpType)task.scenes;
        if (type == JumpType.Pet && !PetMgr.Instance.HasPet())
            TopTip.Show(Language.GetText("Pet.Module.NeedUnlock", true), 2);
        else
            CoroutineProxy.Start(JumpInfoHelper.Jump(type, JumpFormType.ClanTask, task.condition));
    }
}
