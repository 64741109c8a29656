/*
 * Shows a group's heading in one of two forms: the event's, with a help button and a running
 * countdown, or a plain one with fixed text. SetData picks the form and may run again on the same
 * row.
 */
namespace Snoutkin.Client;

/// <summary>The heading of a group of tasks; that of the event counts its time.</summary>
public sealed class ClanLimitTaskLabel : Component
{
    [Child("Text")] private Text _taskGroupNameText = null!;
    [Child("Help")] private Button _helpBtn = null!;
    [Child] private Image _bgImg = null!;
    /// <summary>
    /// Needs two entries: SetData reads 0 for the event and 1 for the rest.
    /// </summary>
    [FromTemplate] private Sprite[] _bgSprite = [];

    private Routine? _countDown;

    protected override void Awake() => _helpBtn.OnClick += static () => UIManager.Open(WinID.UICommonHelpPanel,
        new UICommonHelpPanelParam(Language.GetText("Clan.TaskView.Rule", true)));

    public void SetData(ClanPersonalTaskItemData heading)
    {
        bool isEvent = heading.groupType == ClanTaskGroupType.LimitLabel;
        // A countdown left from the last heading would go on writing over the new text.
        StopRoutine(_countDown);
        _helpBtn.Node.SetActive(isEvent);
        _bgImg.Sprite = _bgSprite[isEvent ? 0 : 1];
        if (isEvent)
            _countDown = this.CountDown(_taskGroupNameText, TimeLeft, null, "Clan.LimitTask.Group.1");
        else
            _taskGroupNameText.Content = Language.GetText("Clan.LimitTask.Group.2", true);
    }

    /// <summary>Of the clans' event.</summary>
    internal static long TimeLeft() => ActivityCenterMgr.Instance.GetActivityData(ActivityName.ClanLimitTime)?.LeftSecond ?? 0;
}
