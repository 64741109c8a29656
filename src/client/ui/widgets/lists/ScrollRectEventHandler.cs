/*
 * Passes the start, the course and the end of a drag on to three callbacks; one that is unset is
 * skipped, and a plain assignment replaces the listeners before it.
 */
namespace Snoutkin.Client;

/// <summary>Tells others of the drags on the scroll view beside it.</summary>
public sealed class ScrollRectEventHandler : Component, IDragHandler
{
    public Action<PointerData>? OnBeginDragCallback { get; set; }
    public Action<PointerData>? OnDragCallback { get; set; }
    public Action<PointerData>? OnEndDragCallback { get; set; }

    public void OnBeginDrag(PointerData pointer) => OnBeginDragCallback?.Invoke(pointer);
    public void OnDrag(PointerData pointer) => OnDragCallback?.Invoke(pointer);
    public void OnEndDrag(PointerData pointer) => OnEndDragCallback?.Invoke(pointer);
}
