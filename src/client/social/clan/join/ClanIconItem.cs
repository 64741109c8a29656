namespace Snoutkin.Client;

/// <summary>One of the badges that a clan can wear.</summary>
public sealed class ClanIconItem : Component
{
    [Child] private Button _iconBtn = null!;
    [Child("Icon")] private Image _icon = null!;
    private int _idx;

    protected override void Awake() => _iconBtn.OnClick += () => EventCenter.Invoke(EventNames.SelectedClanIconEvent, _idx);

    public void SetData(int id)
    {
        _idx = id;
        _icon.Sprite = UserInfoPanel.ClanIcon(id);
    }
}
