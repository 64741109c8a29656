/*
 * Builds one row per option. A tap on a row goes through Choose, which updates Value and the shown
 * text, folds the list and then calls OnValueChanged. SetOptions and Select go straight to Show
 * and so call nobody.
 */
namespace Snoutkin.Client;

/// <summary>Shows the chosen of several texts; a tap unfolds the others.</summary>
public sealed class ToolDropdown : Component
{
    [Child("Text")] private readonly Text _text = null!;
    [Child] private readonly Button _button = null!;
    [Child("List")] private readonly ScrollView _list = null!;
    [Child("List/Content")] private readonly Node _rows = null!;
    [Child("Row")] private readonly Template _row = null!;

    private List<string> _options = [];

    public int Value { get; private set; }
    public Action<int>? OnValueChanged { get; set; }

    protected override void Awake() => _button.OnClick = () => _list.Node.SetActive(!_list.Node.ActiveSelf);

    public void SetOptions(List<string> options)
    {
        _options = options;
        _rows.DestroyChildren();
        for (int i = 0; i < options.Count; i++)
        {
            // Each row's handler needs its own copy; the loop variable would be options.Count for
            // all of them at the tap.
            int index = i;
            var row = _row.Create(_rows);
            row.Find("txt")!.Get<Text>()!.Content = options[i];
            row.Get<Button>()!.OnClick = () => Choose(index);
        }
        Show(0);
    }

    /// <summary>Without telling anybody; below 0 for the first.</summary>
    public void Select(int index) => Show(Math.Max(0, index));

    private void Choose(int index)
    {
        Show(index);
        OnValueChanged?.Invoke(index);
    }

    private void Show(int index)
    {
        Value = index;
        // With no options Value is 0 and the text is empty.
        _text.Content = index < _options.Count ? _options[index] : "";
        _list.Node.SetActive(false);
    }
}
