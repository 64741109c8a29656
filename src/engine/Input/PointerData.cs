namespace Snoutkin.Engine;

/// <summary>One finger or the mouse on its way from pressing to letting go.</summary>
public sealed class PointerData
{
    public int Id { get; internal init; }

    /// <summary>Canvas units from the lower left corner of the picture.</summary>
    public Vec2 Position { get; internal set; }
    public Vec2 PressPosition { get; internal set; }
    public Vec2 Delta { get; internal set; }
    public Vec2 WorldPosition => Screens.ScreenToWorld(Position);

    /// <summary>The node right under the pointer now, and the one that was pressed; the event may have gone to a parent.</summary>
    public Node? Hit { get; internal set; }
    public Node? PressedHit { get; internal set; }
    public Vec2 Wheel { get; internal set; }
    public bool IsDragging { get; internal set; }

    internal Node? DownHandler, DragHandler;
    internal bool IsDown, MayClick;
}

/// <summary>A component whose node can be under the pointer: every picture and text, and invisible areas.</summary>
public interface IHitArea
{
    bool RaycastTarget { get; }
    bool Contains(Vec2 world);
}

public interface IPointerDown { void OnPointerDown(PointerData pointer); }

/// <summary>Let go after a press on the same component, wherever that happens.</summary>
public interface IPointerUp { void OnPointerUp(PointerData pointer); }
public interface IPointerClick { void OnPointerClick(PointerData pointer); }
public interface IPointerEnter { void OnPointerEnter(PointerData pointer); }
public interface IPointerExit { void OnPointerExit(PointerData pointer); }

/// <summary>The press came to nothing: the system took the pointer away, or a drag began elsewhere.</summary>
public interface IPointerCancel { void OnPointerCancel(PointerData pointer); }
public interface IDragHandler
{
    /// <summary>Pressed, and perhaps about to be dragged; another component may get the click.</summary>
    void OnPress(PointerData pointer) { }

    /// <summary>Whether a drag that begins in this direction is meant for it; otherwise one further up may take it.</summary>
    bool Wants(Vec2 way) => true;
    void OnBeginDrag(PointerData pointer);
    void OnDrag(PointerData pointer);
    void OnEndDrag(PointerData pointer);
}
public interface IWheelHandler { void OnWheel(PointerData pointer); }
