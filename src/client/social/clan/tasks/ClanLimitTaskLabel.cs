using System.Collections;

namespace Snoutkin.Client;

/// <summary>The heading of a group of tasks; that of the event counts its time.</summary>
public sealed class ClanLimitTaskLabel : Component
{
    [Child("Text")] private Text _taskGroupNameText = null!;
    [Child("Help")] private Button _helpBtn = null!;
    [Child] private Image _bgImg = null!;
    [FromTemplate] private Sprite[] _bgSprite = [];

    private Routine? _countDown;

    protected override void Awake() => _helpBtn.OnClick += static () => CoroutineProxy.Start(UIManager.Instance.OpenWin(WinID.UICommonHelpPanel, null,
        new UICommonHelpPanelParam(Language.GetText("Clan.TaskView.Rule", true))));

    public void SetData(ClanPersonalTaskItemData heading)
    {
        bool isEvent = heading.groupType == ClanTaskGroupType.LimitLabel;
        StopRoutine(_countDown);
        _helpBtn.Node.SetActive(isEvent);
        _bgImg.Sprite = _bgSprite[isEvent ? 0 : 1];
        if (isEvent)
            _countDown = StartRoutine(CountDown());
        else
            _taskGroupNameText.Content = Language.GetText("Clan.LimitTask.Group.2", true);
    }

    private IEnumerator CountDown()
    {
        var run = ActivityCenterMgr.Instance.GetActivityData(ActivityName.ClanLimitTime);
        for (int left = 1; left > 0;)
        {
            left = Math.Max(0, run?.LeftSecond ?? 0);
            _taskGroupNameText.Content = StringUtils.FormatLanguage("Clan.LimitTask.Group.1", StringUtils.SecondToDHMS(left));
            yield return Yielders.GetWaitForSeconds(1);
        }
    }
}
