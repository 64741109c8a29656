/*
 * Wraps raw pointer calls with their kind in a PointEventData and hands them to the single
 * PointerEventCallback, so that a receiver can follow a gesture in one method. Tell is the common
 * way out; only a release is judged before it is passed on.
 */
namespace Snoutkin.Client;

public enum PointEventType { None = 0, Down = 1, Drag = 2, Up = 3, Enter = 4, Exit = 5, Cancel = 6 }

public sealed class PointEventData(PointEventType eventType, PointerData pointerEventData)
{
    public PointEventType EventType { get; } = eventType;
    public PointerData PointerEventData { get; } = pointerEventData;
}

/// <summary>Relays raw pointer events of its rectangle to one callback.</summary>
public sealed class PointerHandle : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, IPointerCancel, IDragHandler
{
    public Action<PointEventData>? PointerEventCallback { get; set; }

    /// <summary>
    /// Without a callback no event object is made either.
    /// </summary>
    private void Tell(PointEventType type, PointerData pointer) => PointerEventCallback?.Invoke(new PointEventData(type, pointer));

    public void OnPointerDown(PointerData pointer) => Tell(PointEventType.Down, pointer);
    public void OnPointerEnter(PointerData pointer) => Tell(PointEventType.Enter, pointer);
    public void OnPointerExit(PointerData pointer) => Tell(PointEventType.Exit, pointer);
    public void OnPointerCancel(PointerData pointer) => Tell(PointEventType.Cancel, pointer);

    public void OnPointerUp(PointerData pointer)
    {
        // Up therefore means a release inside the rectangle. A finger lifted outside arrives as
        // Cancel, so a receiver need not test the position itself.
        bool isInside = Node.Rect.Contains(Screens.ScreenToLocal(Node, pointer.Position));
        Tell(isInside ? PointEventType.Up : PointEventType.Cancel, pointer);
    }

    public void OnBeginDrag(PointerData pointer) { }
    public void OnDrag(PointerData pointer) => Tell(PointEventType.Drag, pointer);
    public void OnEndDrag(PointerData pointer) { }
}
