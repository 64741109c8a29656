namespace Snoutkin.Client;

/// <summary>The tab of a running activity: its picture, its name, and a mark while it has something to say.</summary>
public sealed class UIActivityCenterTabButton : Component
{
    [Child("Icon")] private Image _icon = null!;
    [Child("Icon")] private UICdnImage _cdnImage = null!;
    [Child("On/Text")] private Text _actNameSel = null!;
    [Child("Off/Text")] private Text _actNameUnSel = null!;
    [Child("Mark")] private Node _redPoint = null!;
    [Child] private TabButton _tabButton = null!;

    private ActivityData? _actData;

    public TabButton TabButton => _tabButton;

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
    }

    private void OnActRefresh(object? arg)
    {
        if (_actData != null && arg is string id && id == _actData.ID)
            SetRedPoint(_actData is { IsActive: true, IsNotice: true });
    }

    public void SetRedPoint(bool isShown) => _redPoint.SetActive(isShown);
}
