/*
 * Turns the pointer calls that reach a node into typed events for one callback. Each handler that
 * reports picks a type and goes through Tell; only the pressed flag lives on between calls.
 */
namespace Snoutkin.Engine;

public enum PointEventType { None = 0, Down = 1, Drag = 2, Up = 3, Enter = 4, Exit = 5, Cancel = 6 }

public sealed class PointEventData(PointEventType eventType, PointerData pointerEventData)
{
    public PointEventType EventType { get; } = eventType;
    public PointerData PointerEventData { get; } = pointerEventData;
}

/// <summary>Hands on what a pointer does to its node. Letting go outside the rectangle is a cancel.</summary>
public sealed class PointerHandle : Component, IPointerDown, IPointerUp, IPointerCancel, IPointerEnter, IPointerExit, IDragHandler
{
    private bool _isDown;

    public Action<PointEventData>? PointerEventCallback { get; set; }

    public void OnPointerDown(PointerData pointer)
    {
        _isDown = true;
        Tell(PointEventType.Down, pointer);
    }

    public void OnPointerUp(PointerData pointer)
    {
        // Cleared before telling, so a cancel raised from inside the callback stays silent.
        _isDown = false;
        // The rectangle is in local units, hence the conversion. Every release tells exactly one
        // of the two, even without a press before it.
        Tell(Node.Rect.Contains(Node.WorldToLocal(pointer.WorldPosition)) ? PointEventType.Up : PointEventType.Cancel, pointer);
    }

    public void OnPointerCancel(PointerData pointer)
    {
        // After a release outside, which already told Cancel, a later cancel adds no second one.
        if (_isDown)
            Tell(PointEventType.Cancel, pointer);
        _isDown = false;
    }

    public void OnPointerEnter(PointerData pointer) => Tell(PointEventType.Enter, pointer);
    public void OnPointerExit(PointerData pointer) => Tell(PointEventType.Exit, pointer);
    public void OnBeginDrag(PointerData pointer) { }
    public void OnDrag(PointerData pointer) => Tell(PointEventType.Drag, pointer);
    public void OnEndDrag(PointerData pointer) { }

    /// <summary>
    /// Without a callback the event object is not even created.
    /// </summary>
    private void Tell(PointEventType type, PointerData pointer) => PointerEventCallback?.Invoke(new PointEventData(type, pointer));
}
