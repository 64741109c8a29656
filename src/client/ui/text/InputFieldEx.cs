/*
 * Passes selection, deselection, each change and the end of editing to OnEventCallback as a bare
 * EventType, without the text. Awake hooks the two value events, and the callback is read anew
 * each time, so it may be set or replaced later.
 */
namespace Snoutkin.Client;

/// <summary>A text field that tells one listener what happens to it.</summary>
public sealed class InputFieldEx : InputField
{
    public enum EventType { Select = 0, Deselect = 1, ValueChanged = 2, EndEdit = 3 }

    public Action<EventType>? OnEventCallback { get; set; }

    protected override void Awake()
    {
        base.Awake();
        OnValueChanged += _ => OnEventCallback?.Invoke(EventType.ValueChanged);
        OnEndEdit += _ => OnEventCallback?.Invoke(EventType.EndEdit);
    }

    protected override void OnSelect()
    {
        base.OnSelect();
        OnEventCallback?.Invoke(EventType.Select);
    }

    protected override void OnDeselect()
    {
        base.OnDeselect();
        OnEventCallback?.Invoke(EventType.Deselect);
    }
}
