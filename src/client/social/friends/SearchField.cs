/*
 * Wraps an input field so that its owner hears of changed text and of a search that ended.
 * Selecting the field swaps the hint for the cross; tapping the cross, or leaving the field empty,
 * runs Clear, which brings the hint back and calls OnCleared.
 */
namespace Snoutkin.Client;

/// <summary>A field to look for somebody, with its hint and the cross that empties it.</summary>
public sealed class SearchField : Component
{
    [Child("InputField")] private InputFieldEx _inputField = null!;
    [Child("Cancel")] private Button _cancel = null!;
    [Child("PlaceHolder")] private Node _placeHolder = null!;

    public Action<string>? OnChanged { get; set; }

    /// <summary>The player has emptied it, or left it empty.</summary>
    public Action? OnCleared { get; set; }

    public string Content { get => _inputField.Content; set => _inputField.Content = value; }

    protected override void Awake()
    {
        _cancel.OnClick += Clear;
        _inputField.OnEventCallback = OnEvent;
        ShowIdle(true);
    }

    public void Clear()
    {
        _inputField.Content = "";
        ShowIdle(true);
        OnCleared?.Invoke();
    }

    private void ShowIdle(bool isIdle)
    {
        _placeHolder.SetActive(isIdle);
        _cancel.Node.SetActive(!isIdle);
    }

    private void OnEvent(InputFieldEx.EventType type)
    {
        switch (type)
        {
            case InputFieldEx.EventType.Select:
                ShowIdle(false);
                break;
            // When text is left in the field this case does not match, so the cross stays and the
            // search can still be ended by it.
            case InputFieldEx.EventType.Deselect when Content.Length == 0:
                Clear();
                break;
            case InputFieldEx.EventType.ValueChanged:
                OnChanged?.Invoke(Content);
                break;
        }
    }
}
