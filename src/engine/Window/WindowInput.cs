/*
 * Translates SDL events into InputEvents and pushes them to PlayerInput, with places converted to
 * canvas units by the window. Handle takes one event at a time and sorts it by type; key events go
 * on through HandleKey, finger events through NumberOf or Lift. The state kept between events is
 * whether the left button is down and which finger holds which pointer number. CancelPointers
 * reads that state to end whatever is still pressed, so each press and release must pass through
 * Handle to keep it true.
 */
using SDL;

namespace Snoutkin.Engine;

/// <summary>Turns what the window hears into the game's own events.</summary>
internal sealed class WindowInput(Window window)
{
    /// <summary>
    /// Command on a Mac counts as Control, so a shortcut needs no second check for the platform.
    /// </summary>
    private const SDL_Keymod ControlKeys = SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI;

    /// <summary>
    /// Looked up by keycode, which follows the keyboard layout, not by the key's place on the
    /// board. Several codes may share one Key: the back button acts as Escape, the keypad's Enter
    /// as Enter.
    /// </summary>
    private static readonly Dictionary<SDL_Keycode, Key> Keys = new()
    {
        [SDL_Keycode.SDLK_ESCAPE] = Key.Escape, [SDL_Keycode.SDLK_AC_BACK] = Key.Escape,
        [SDL_Keycode.SDLK_RETURN] = Key.Enter, [SDL_Keycode.SDLK_KP_ENTER] = Key.Enter,
        [SDL_Keycode.SDLK_SPACE] = Key.Space, [SDL_Keycode.SDLK_TAB] = Key.Tab,
        [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace, [SDL_Keycode.SDLK_DELETE] = Key.Delete,
        [SDL_Keycode.SDLK_LEFT] = Key.Left, [SDL_Keycode.SDLK_RIGHT] = Key.Right, [SDL_Keycode.SDLK_UP] = Key.Up, [SDL_Keycode.SDLK_DOWN] = Key.Down,
        [SDL_Keycode.SDLK_HOME] = Key.Home, [SDL_Keycode.SDLK_END] = Key.End, [SDL_Keycode.SDLK_PAGEUP] = Key.PageUp, [SDL_Keycode.SDLK_PAGEDOWN] = Key.PageDown,
        [SDL_Keycode.SDLK_A] = Key.A, [SDL_Keycode.SDLK_C] = Key.C, [SDL_Keycode.SDLK_V] = Key.V, [SDL_Keycode.SDLK_X] = Key.X, [SDL_Keycode.SDLK_Z] = Key.Z,
        [SDL_Keycode.SDLK_F1] = Key.F1, [SDL_Keycode.SDLK_F2] = Key.F2, [SDL_Keycode.SDLK_F3] = Key.F3, [SDL_Keycode.SDLK_F4] = Key.F4,
        [SDL_Keycode.SDLK_F5] = Key.F5, [SDL_Keycode.SDLK_F6] = Key.F6, [SDL_Keycode.SDLK_F7] = Key.F7, [SDL_Keycode.SDLK_F8] = Key.F8,
        [SDL_Keycode.SDLK_F9] = Key.F9, [SDL_Keycode.SDLK_F10] = Key.F10, [SDL_Keycode.SDLK_F11] = Key.F11, [SDL_Keycode.SDLK_F12] = Key.F12,
    };

    /// <summary>Fingers on the glass; the place in the list is the pointer's number.</summary>
    private readonly List<SDL_FingerID?> _fingers = [];
    /// <summary>
    /// Kept only for CancelPointers, which must know whether pointer 0 has a press to end.
    /// </summary>
    private bool _isMouseDown;

    /// <summary>
    /// Event types and mouse buttons without a case are dropped without a trace.
    /// </summary>
    public void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Push(InputKind.PointerMove, 0, window.ToCanvas(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                _isMouseDown = true;
                Push(InputKind.PointerDown, 0, window.ToCanvas(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                _isMouseDown = false;
                Push(InputKind.PointerUp, 0, window.ToCanvas(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                // The wheel event brings its own mouse position, so the scroll lands where the
                // pointer was then; the last vector is the amount, not a place.
                PlayerInput.Push(new InputEvent(InputKind.Wheel, 0, window.ToCanvas(e.wheel.mouse_x, e.wheel.mouse_y), new Vec2(e.wheel.x, e.wheel.y)));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                // SDL gives touches as shares of the window, 0 to 1, where the mouse comes in
                // window coordinates: x = 0.5 is the middle of the width. Hence ShareToCanvas here
                // and ToCanvas above.
                Push(InputKind.PointerDown, NumberOf(e.tfinger.fingerID), window.ShareToCanvas(e.tfinger.x, e.tfinger.y));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                Push(InputKind.PointerMove, NumberOf(e.tfinger.fingerID), window.ShareToCanvas(e.tfinger.x, e.tfinger.y));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                Lift(e.tfinger, InputKind.PointerUp);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                Lift(e.tfinger, InputKind.PointerCancel);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                HandleKey(e.key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                // A missing text becomes an empty one, so the event's Text is not null.
                PlayerInput.Push(new InputEvent(InputKind.Text, Text: e.text.GetText() ?? ""));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                PlayerInput.Push(new InputEvent(InputKind.Composition, Text: e.edit.GetText() ?? ""));
                break;
        }
    }

    private static void Push(InputKind kind, int pointer, Vec2 place) => PlayerInput.Push(new InputEvent(kind, pointer, place));

    private static void HandleKey(in SDL_KeyboardEvent e)
    {
        // A key outside the table yields the default Key; its first press and its release are
        // still pushed.
        var key = Keys.GetValueOrDefault(e.key);
        // Held keys repeat for typing; a held Escape closes one window, not all.
        if (e.repeat && (key is Key.None or Key.Escape or Key.Enter or >= Key.F1))
            return;
        // The masks cover the left and the right key, so a non-zero result means at least one of
        // them is held.
        PlayerInput.Push(new InputEvent(e.down ? InputKind.KeyDown : InputKind.KeyUp, Key: key,
            Control: (e.mod & ControlKeys) != 0, Shift: (e.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0));
    }

    /// <summary>
    /// Gives a finger the same small number for as long as it stays down. With A as 0 and B as 1,
    /// lifting A empties place 0; the next finger C takes 0 while B keeps 1.
    /// </summary>
    private int NumberOf(SDL_FingerID finger)
    {
        int known = _fingers.IndexOf(finger);
        if (known >= 0)
            return known;
        int free = _fingers.IndexOf(null);
        if (free < 0)
        {
            free = _fingers.Count;
            _fingers.Add(null);
        }
        // Places are emptied, not removed, because removal would shift the numbers of the fingers
        // behind.
        _fingers[free] = finger;
        return free;
    }

    private void Lift(in SDL_TouchFingerEvent e, InputKind kind)
    {
        // The number must be fetched before the place is emptied; afterwards the finger could no
        // longer be found.
        int number = NumberOf(e.fingerID);
        _fingers[number] = null;
        Push(kind, number, window.ShareToCanvas(e.x, e.y));
    }

    /// <summary>Who looks at another window lets go there, and we would never hear of it.</summary>
    public void CancelPointers()
    {
        // No event brings a place here, so the cancel uses PlayerInput's primary position. Without
        // a press nothing is pushed, and a second call in a row does nothing.
        if (_isMouseDown)
            Push(InputKind.PointerCancel, 0, PlayerInput.PrimaryPosition);
        _isMouseDown = false;
        for (int i = 0; i < _fingers.Count; i++)
            if (_fingers[i] != null)
                Push(InputKind.PointerCancel, i, PlayerInput.PrimaryPosition);
        // Clearing waits until the loop has sent the cancels, since the index is the pointer
        // number. The next finger then starts again at 0.
        _fingers.Clear();
    }
}
