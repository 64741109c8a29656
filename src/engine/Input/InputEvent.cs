namespace Snoutkin.Engine;

public enum InputKind { PointerDown, PointerMove, PointerUp, PointerCancel, Wheel, KeyDown, KeyUp, Text, Composition }

public enum Key
{
    None, Escape, Enter, Space, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, PageUp, PageDown,
    A, C, V, X, Z, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

/// <summary>What the window heard. Positions are canvas units from the lower left corner of the picture.</summary>
/// <param name="Pointer">0 is the mouse or the first finger.</param>
/// <param name="Delta">Steps of the wheel, up and right positive.</param>
/// <param name="Text">Typed letters, or with <see cref="InputKind.Composition"/> what an input method is still composing.</param>
public readonly record struct InputEvent(InputKind Kind, int Pointer = 0, Vec2 Position = default, Vec2 Delta = default,
    Key Key = Key.None, bool Control = false, bool Shift = false, string Text = "");
