/*
 * Queues raw events through Push and works them off in Frame, so that the state game code reads
 * changes at one point. Each event goes to Heard, then Handle routes it to the typing field, the
 * wheel or a pointer. Pointer events update a PointerData, settle the hover and then run Press,
 * Drag, Release or Cancel. These find their receivers by climbing from the hit node with
 * HandlerAbove and call them through Tell.
 */
namespace Snoutkin.Engine;

/// <summary>Hands out what the player does: to the component under the pointer, to whoever takes the typing, and as plain state.</summary>
public static class PlayerInput
{
    /// <summary>
    /// In canvas units from the press to the current position. Pressed at (100, 100) and now at
    /// (106, 108) is exactly 10 away and already a drag.
    /// </summary>
    private const float DragThreshold = 10;

    private static readonly Queue<InputEvent> Waiting = new();
    /// <summary>
    /// Entry 0 stays after a release, so the mouse keeps its position and hover; other entries go
    /// when they are released or cancelled.
    /// </summary>
    private static readonly List<PointerData> Pointers = [];
    private static readonly HashSet<Key> Pressed = [];

    /// <summary>Takes typed letters and keys while it is set.</summary>
    public static ITyping? Typing { get; set; }

    /// <summary>Every event before anybody else gets it: for gestures and test panels.</summary>
    public static event Action<InputEvent>? Heard;

    /// <summary>When the player last pressed a key or touched something, in game time.</summary>
    public static double LastPress { get; private set; }

    public static bool IsPrimaryHeld { get; private set; }
    public static bool WentDown { get; private set; }
    public static bool WentUp { get; private set; }
    public static Vec2 PrimaryPosition { get; private set; }

    /// <summary>Called by the window, and by tests in its place.</summary>
    public static void Push(in InputEvent e) => Waiting.Enqueue(e);

    /// <summary>Whether the key went down in this frame.</summary>
    public static bool WasPressed(Key key) => Pressed.Contains(key);

    internal static void Frame()
    {
        (WentDown, WentUp) = (false, false);
        Pressed.Clear();
        // The count is taken once: what a handler pushes during the loop waits for the next frame
        // instead of prolonging this one.
        for (int n = Waiting.Count; n > 0; n--)
        {
            var e = Waiting.Dequeue();
            // A failing event is logged and the rest still run. If a Heard listener throws, Handle
            // is skipped for that event.
            try
            {
                Heard?.Invoke(e);
                Handle(e);
            }
            catch (Exception error)
            {
                Log.Exception(error, "input");
            }
        }
    }

    private static void Handle(in InputEvent e)
    {
        if (e.Kind is InputKind.KeyDown or InputKind.PointerDown)
            LastPress = GameTime.Now;
        switch (e.Kind)
        {
            case InputKind.KeyDown:
                // What a text field uses is no key press for the game: Escape ends the typing, not the window.
                if (Typing?.OnKey(e) != true)
                    Pressed.Add(e.Key);
                break;
            case InputKind.Text or InputKind.Composition:
                Typing?.OnText(e);
                break;
            case InputKind.Wheel:
                OnWheel(e);
                break;
            case InputKind.PointerDown or InputKind.PointerMove or InputKind.PointerUp or InputKind.PointerCancel:
                OnPointer(e);
                break;
        }
    }

    private static void OnPointer(in InputEvent e)
    {
        var p = PointerOf(e.Pointer);
        p.Delta = e.Position - p.Position;
        p.Position = e.Position;
        if (e.Pointer == 0)
        {
            PrimaryPosition = e.Position;
            WentDown |= e.Kind == InputKind.PointerDown;
            WentUp |= e.Kind is InputKind.PointerUp or InputKind.PointerCancel;
            // A move keeps the state it finds, so moving an unpressed mouse does not start a hold.
            IsPrimaryHeld = e.Kind == InputKind.PointerDown || IsPrimaryHeld && e.Kind == InputKind.PointerMove;
        }
        // Has to come before the switch, because Press copies Hit and Release compares it.
        Hover(p, HitTest.At(e.Position));
        switch (e.Kind)
        {
            case InputKind.PointerDown:
                Press(p);
                break;
            case InputKind.PointerMove when p.IsDown:
                Drag(p);
                break;
            case InputKind.PointerUp when p.IsDown:
                Release(p);
                break;
            case InputKind.PointerCancel when p.IsDown:
                Cancel(p);
                break;
        }
    }

    private static PointerData PointerOf(int id)
    {
        foreach (var known in Pointers)
            if (known.Id == id)
                return known;
        var p = new PointerData { Id = id };
        Pointers.Add(p);
        return p;
    }

    /// <summary>Going from a button to the picture on it does not leave the button.</summary>
    private static void Hover(PointerData p, Node? hit)
    {
        var before = p.Hit;
        p.Hit = hit;
        if (ReferenceEquals(before, hit))
            return;
        // Climbs outward and stops at the first node that is also at or above the new hit. From a
        // button to its picture nothing exits and the picture alone enters; with no new hit, the
        // exits go on up to the root.
        for (var node = before; node != null && !IsAtOrAbove(node, hit); node = node.Parent)
            Tell<IPointerExit>(node, p, static (h, d) => h.OnPointerExit(d));
        for (var node = hit; node != null && !IsAtOrAbove(node, before); node = node.Parent)
            Tell<IPointerEnter>(node, p, static (h, d) => h.OnPointerEnter(d));
    }

    private static bool IsAtOrAbove(Node upper, Node? node)
    {
        for (; node != null; node = node.Parent)
            if (ReferenceEquals(node, upper))
                return true;
        return false;
    }

    private static void Press(PointerData p)
    {
        (p.IsDown, p.MayClick, p.IsDragging) = (true, true, false);
        (p.PressPosition, p.PressedHit) = (p.Position, p.Hit);
        // Who only wants clicks is still the one that was pressed.
        p.DownHandler = HandlerAbove<IPointerDown>(p.Hit) ?? HandlerAbove<IPointerClick>(p.Hit);
        p.DragHandler = HandlerAbove<IDragHandler>(p.Hit);
        // Told before the new press is handed out. Typing is not cleared here; giving it up is
        // left to the field.
        if (Typing is { } typing && !IsAtOrAbove(typing.Node, p.Hit))
            typing.OnPressElsewhere();
        // Each enabled drag handler up the tree hears of the press, since DragHandlerFor may later
        // pick any of them.
        for (var node = p.DragHandler; node != null; node = HandlerAbove<IDragHandler>(node.Parent))
            Tell<IDragHandler>(node, p, static (h, d) => h.OnPress(d));
        // Reaches nobody when the node was found through IPointerClick alone; it is still
        // remembered for a later up or cancel.
        Tell<IPointerDown>(p.DownHandler, p, static (h, d) => h.OnPointerDown(d));
    }

    private static void Drag(PointerData p)
    {
        if (!p.IsDragging)
        {
            // Without a drag handler no drag begins, so the press stays a possible click however
            // far it wanders.
            if (p.DragHandler == null || Vec2.Distance(p.Position, p.PressPosition) < DragThreshold)
                return;
            p.IsDragging = true;
            p.DragHandler = DragHandlerFor(p.Position - p.PressPosition, p.DragHandler);
            // The pressed node loses its press unless it is also the one being dragged; then it
            // still gets the up and perhaps a click.
            if (!ReferenceEquals(p.DragHandler, p.DownHandler))
                DropPress(p);
            Tell<IDragHandler>(p.DragHandler, p, static (h, d) => h.OnBeginDrag(d));
        }
        Tell<IDragHandler>(p.DragHandler, p, static (h, d) => h.OnDrag(d));
    }

    /// <summary>A row of pictures in a list moves sideways, and leaves up and down to the list.</summary>
    private static Node DragHandlerFor(Vec2 way, Node nearest)
    {
        for (Node? node = nearest; node != null; node = HandlerAbove<IDragHandler>(node.Parent))
            if (Wants(node, way))
                return node;
        // Nobody wants this direction, so the nearest takes the drag anyway.
        return nearest;
    }

    /// <summary>
    /// One enabled handler that refuses speaks for the whole node.
    /// </summary>
    private static bool Wants(Node node, Vec2 way)
    {
        foreach (var component in node.ComponentList)
            if (component is IDragHandler handler && component.IsActiveAndEnabled && !handler.Wants(way))
                return false;
        return true;
    }

    /// <summary>
    /// Clearing DownHandler makes a later OnPointerUp go nowhere and keeps Cancel from telling the
    /// same node twice.
    /// </summary>
    private static void DropPress(PointerData p)
    {
        p.MayClick = false;
        Tell<IPointerCancel>(p.DownHandler, p, static (h, d) => h.OnPointerCancel(d));
        p.DownHandler = null;
    }

    private static void Release(PointerData p)
    {
        // Compares click handlers, not hit nodes: pressing a button's text and letting go on its
        // picture is a click. This is settled before OnPointerUp can change the tree.
        var (down, clicks) = (p.DownHandler, p.MayClick && ReferenceEquals(HandlerAbove<IPointerClick>(p.Hit), HandlerAbove<IPointerClick>(p.PressedHit)));
        p.IsDown = false;
        Tell<IPointerUp>(down, p, static (h, d) => h.OnPointerUp(d));
        if (clicks)
            Tell<IPointerClick>(HandlerAbove<IPointerClick>(p.PressedHit), p, static (h, d) => h.OnPointerClick(d));
        EndDrag(p);
        Forget(p);
    }

    private static void Cancel(PointerData p)
    {
        p.IsDown = false;
        DropPress(p);
        EndDrag(p);
        Forget(p);
    }

    private static void EndDrag(PointerData p)
    {
        if (p.IsDragging)
            Tell<IDragHandler>(p.DragHandler, p, static (h, d) => h.OnEndDrag(d));
        p.IsDragging = false;
    }

    /// <summary>A lifted finger is gone; the mouse stays where it is.</summary>
    private static void Forget(PointerData p)
    {
        (p.DownHandler, p.DragHandler, p.PressedHit) = (null, null, null);
        if (p.Id != 0)
            Pointers.Remove(p);
    }

    private static void OnWheel(in InputEvent e)
    {
        var p = PointerOf(e.Pointer);
        (p.Position, p.Wheel) = (e.Position, e.Delta);
        Tell<IWheelHandler>(HandlerAbove<IWheelHandler>(HitTest.At(e.Position)), p, static (h, d) => h.OnWheel(d));
    }

    /// <summary>
    /// Starts with the node itself and climbs to the nearest one with an enabled component of the
    /// type; null when there is none.
    /// </summary>
    private static Node? HandlerAbove<T>(Node? node) where T : class
    {
        for (; node != null; node = node.Parent)
            foreach (var component in node.ComponentList)
                if (component is T && component.IsActiveAndEnabled)
                    return node;
        return null;
    }

    /// <summary>
    /// Calls the fitting components of this one node and does not climb; a null or dead node is
    /// skipped. Each call has its own catch, so one failure does not silence the next component.
    /// </summary>
    private static void Tell<T>(Node? node, PointerData p, Action<T, PointerData> call) where T : class
    {
        if (!node.IsAlive())
            return;
        var components = node.ComponentList;
        for (int i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component is not T handler || !component.IsActiveAndEnabled)
                continue;
            try
            {
                call(handler, p);
            }
            catch (Exception e)
            {
                Log.Exception(e, component.GetType().Name);
            }
            // The component has left its slot, so the slot is visited again. If A removes itself
            // from A, B, C at index 0, B moves to 0 and would otherwise be missed.
            if (i < components.Count && !ReferenceEquals(components[i], component))
                i--;
        }
    }

    /// <summary>
    /// Drops the listeners of Heard as well, so they must subscribe again.
    /// </summary>
    internal static void Reset()
    {
        Waiting.Clear();
        Pointers.Clear();
        Pressed.Clear();
        (Typing, Heard, IsPrimaryHeld, LastPress) = (null, null, false, 0);
    }
}

/// <summary>A text field that has the focus.</summary>
public interface ITyping
{
    Node Node { get; }

    void OnPressElsewhere();
    void OnText(in InputEvent e);

    /// <returns>Whether the field used the key, so that the game must not see it.</returns>
    bool OnKey(in InputEvent e);
}
