/*
 * Draws one tab button with its icon, name and mark. The panel calls InitWithData after making it,
 * and from then on a refresh of the mission entrance event brings the mark up to date.
 */
namespace Snoutkin.Client;

/// <summary>A tab of the mission centre; the one for checking in is marked while the day's reward waits.</summary>
public sealed class UIMissionCenterTabButton : Component
{
    [Child("Icon")] private Image _icon = null!;
    [Child("On/Text")] private Text _actNameSel = null!;
    [Child("Off/Text")] private Text _actNameUnSel = null!;
    [Child("Mark")] private Node _redPoint = null!;

    private string _tabId = "";

    public TabButton TabButton => Get<TabButton>()!;

    protected override void Awake() => this.Hear(EventNames.ActivityDataRefresh, OnRefresh);

    public void InitWithData(string tabId, Sprite? icon)
    {
        // Set before UpdateRedPoint, which goes by this id; with the starting value no tab is
        // taken for the check-in.
        _tabId = tabId;
        _icon.Sprite = icon;
        _icon.SetNativeSize();
        _actNameSel.Content = _actNameUnSel.Content = Language.GetText("MissionCenter.TabName." + tabId);
        UpdateRedPoint();
    }

    private void OnRefresh(object? id)
    {
        if (id as string == ActivityName.MissionEntrance)
            UpdateRedPoint();
    }

    private void UpdateRedPoint()
    {
        // Other tabs are left alone here, so their mark stays as the template has it.
        if (_tabId == UIMissionCenterPanelTabId.DailyCheckIn)
            _redPoint.SetActive(MissionCenterMgr.Instance.IsEntryRedPoint);
    }
}
