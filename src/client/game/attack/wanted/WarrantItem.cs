/*
 * Shows one kind of warrant with its stock and terms, and reports a click by the index that
 * SetData gave it. The window answers by calling UpdateStatus on both items with the chosen index,
 * so an item does not mark itself.
 */
namespace Snoutkin.Client;

/// <summary>One kind of warrant, and how many of it the player has.</summary>
public sealed class WarrantItem : Component
{
    private const int UseTips = 4;

    [Child("Bg")] private Node _bg = null!;
    [Child("SelectedBg")] private Node _selectedBg = null!;
    [Child("Icon")] private Image _icon = null!;
    [Child("Name")] private Text _nameText = null!;
    [Child("Num")] private Text _numText = null!;
    [Child("Desc")] private Text _descText = null!;
    [Child] private Button _btn = null!;
    private int _currentIdx;

    protected override void Awake() => _btn.OnClick += () => EventCenter.Invoke(EventNames.WarrantItemClick, _currentIdx);

    public void SetData(int i, UserPropertyData data)
    {
        _currentIdx = i;
        _icon.Sprite = data.IconSprite;
        _nameText.Content = data.NameForShop;
        _numText.Content = StringUtils.FormatLanguage("BadGuys.Warrant.Owned", data.ValueInt);
        // Next leaves out its upper bound, so the + 1 lets the tip numbers run from 1 to 4. The
        // tip is drawn anew whenever the data is set, also after a mere change of stock.
        _descText.Content = StringUtils.Format("{0}\n{1}", Language.GetText("BadGuys.Warrant.UseTip" + Random.Shared.Next(1, UseTips + 1)),
            StringUtils.FormatLanguage("BadGuys.Warrant.Info", WarrantTerms.HoursOf(data), WarrantTerms.AttacksOf(data)));
    }

    public void UpdateStatus(int idx)
    {
        _selectedBg.SetActive(idx == _currentIdx);
        _bg.SetActive(idx != _currentIdx);
    }
}
