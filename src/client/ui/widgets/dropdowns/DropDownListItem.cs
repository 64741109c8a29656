/*
 * Shows one choice and sends its text and index as a global event when tapped; the handler reads
 * the data at the tap, so the latest SetData counts.
 */
namespace Snoutkin.Client;

/// <summary>One choice of a drop-down list.</summary>
public sealed class DropDownListItem : Component
{
    [Child("Text")] private Text _itemText = null!;
    [Child] private Button _btn = null!;
    private DropDownListData _data = new("", 0);

    protected override void Awake() => _btn.OnClick += () => EventCenter.Invoke(EventNames.DropDownListItemSelectedEvent, _data);

    public void SetData(string text, int index)
    {
        _itemText.Content = text;
        _data = new DropDownListData(text, index);
    }
}
