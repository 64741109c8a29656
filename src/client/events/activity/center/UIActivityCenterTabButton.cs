/*
 * Draws one activity's tab from the ActivityData given to InitWithData. That call sets the picture
 * and name, then the ready colours and the clock for the first time. Later the colours follow the
 * ActivityDataRefresh event, while the clock changes when the owner calls ShowTime. Before
 * InitWithData there is no data, and the tab counts as neither ready nor ending.
 */
namespace Snoutkin.Client;

/// <summary>The tab of a running activity: its picture and name, green and with a mark while something is ready, and with a clock when it ends soon.</summary>
public sealed class UIActivityCenterTabButton : Component
{
    private const int Soon = 6 * 3600;
    private static readonly Color Quiet = Color.Parse("1B3A8A"), Ready = Color.Parse("12601C");

    [Child("Icon")] private Image _icon = null!;
    [Child("Icon")] private UICdnImage _cdnImage = null!;
    [Child("On/Text")] private Text _actNameSel = null!;
    [Child("Off/Text")] private Text _actNameUnSel = null!;
    [Child("Off/Ready")] private Node _readyGround = null!;
    [Child("Soon")] private Node _soon = null!;
    [Child("Soon/Text")] private Text _soonText = null!;
    [Child("Mark")] private Node _redPoint = null!;
    [Child] private TabButton _tabButton = null!;

    private ActivityData? _actData;

    public TabButton TabButton => _tabButton;
    public bool IsReady => _actData is { IsActive: true, IsNotice: true };
    /// <summary>
    /// Exactly 6 hours (21600 seconds) shows no clock yet, and 0 shows none any more.
    /// </summary>
    public bool IsSoonOver => _actData is { IsShowLeftSecond: true, LeftSecond: > 0 and < Soon };

    protected override void Awake() => this.Hear(EventNames.ActivityDataRefresh, OnActRefresh);

    public void InitWithData(ActivityData actData)
    {
        _actData = actData;
        _icon.Sprite = actData.GetIconSprite();
        _icon.SetNativeSize();
        if (Host.IsWebAddress(actData.IconUrl))
            (_cdnImage.LoadByRawUrl, _cdnImage.Url) = (true, actData.IconUrl);
        _actNameSel.Content = _actNameUnSel.Content = actData.GetName();
        OnActRefresh(actData.ID);
        ShowTime();
    }

    /// <summary>Hours, and minutes in the last one.</summary>
    public void ShowTime()
    {
        _soon.SetActive(IsSoonOver);
        if (!IsSoonOver)
            return;
        // Whole units, rounded down: 7300 seconds are 121 minutes and show as 2 hours. 45 seconds
        // would be 0 minutes and show as 1. The data cannot be null here, since IsSoonOver was
        // true.
        int minutes = _actData!.LeftSecond / 60;
        _soonText.Content = minutes >= 60
            ? StringUtils.FormatLanguage("ActivityCenter.Tab.Hours", minutes / 60)
            : StringUtils.FormatLanguage("ActivityCenter.Tab.Minutes", Math.Max(1, minutes));
    }

    private void OnActRefresh(object? arg)
    {
        // The event carries the id of one activity and reaches the other tabs as well, so each
        // reacts to its own id.
        if (_actData != null && arg is string id && id == _actData.ID)
            SetRedPoint(IsReady);
    }

    public void SetRedPoint(bool isShown)
    {
        _redPoint.SetActive(isShown);
        _readyGround.SetActive(isShown);
        _actNameUnSel.Color = isShown ? Ready : Quiet;
    }
}
