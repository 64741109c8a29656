/*
 * Puts raw SDL events into the system queue and checks what the game makes of them.
 * Window.HandleEvents turns them into input events, which PlayerInput reports to the list kept
 * here, and the next frame hands them to the scene. The window is half as large as the scene and
 * counts Y downwards, so positions are doubled and turned over.
 */
using SDL;
using static SDL.SDL3;

namespace Snoutkin.Engine.Tests;

/// <summary>What the system tells the window must reach the scene in the scene's own measures.</summary>
public sealed class WindowTests : PictureTest
{
    private readonly List<InputEvent> _heard = [];

    public WindowTests() : base(320, 570) => PlayerInput.Heard += _heard.Add;

    private void Push(SDL_Event e)
    {
        unsafe
        {
            // SDL copies the event into its queue, so the address of a parameter is good enough.
            SDL_PushEvent(&e);
        }
    }

    /// <summary>
    /// SDL_Event is a union, so the type set in one member is the type of the whole event.
    /// </summary>
    private void Mouse(SDL_EventType type, float x, float y) =>
        Push(new SDL_Event { button = new SDL_MouseButtonEvent { type = type, button = 1, x = x, y = y } });

    [Fact]
    public void AClickReachesTheButtonUnderIt()
    {
        int clicks = 0;
        var node = Place(100, 1100, 80, 40);
        node.Add<Image>();
        node.Add<Button>().OnClick += () => clicks++;
        Mouse(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 50, 20);
        Mouse(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, 51, 21);
        Window.HandleEvents();
        Frames(1);
        // 50 becomes 100, and 20 from the top becomes 1140 - 40 = 1100. The release at (102, 1098)
        // is still on the button.
        Assert.Equal(new Vec2(100, 1100), _heard[0].Position);
        Assert.Equal(1, clicks);
    }

    /// <summary>A window can be wider than its picture, and closed menus wait beside that.</summary>
    [Fact]
    public void NothingLiesBesideThePicture()
    {
        int clicks = 0;
        var node = Place(320, 600, 720, 400);
        node.Add<Image>();
        node.Add<Button>().OnClick += () => clicks++;
        // The button reaches from -40 to 680, past the picture on both sides. 640 is already
        // outside, as the last column starts at 639. The valid place comes last because the clicks
        // add up.
        foreach (float x in (float[])[-20, 640, 5])
        {
            PlayerInput.Push(new InputEvent(InputKind.PointerDown, Position: (x, 600)));
            PlayerInput.Push(new InputEvent(InputKind.PointerUp, Position: (x, 600)));
            Frames(1);
            Assert.Equal(x == 5 ? 1 : 0, clicks);
        }
    }

    [Fact]
    public void FingersKeysAndTextArrive()
    {
        // SDL gives finger positions as shares of the window, so .5 and .5 mean (320, 570).
        void Finger(SDL_EventType type, int finger, float x, float y) =>
            Push(new SDL_Event { tfinger = new SDL_TouchFingerEvent { type = type, fingerID = (SDL_FingerID)finger, x = x, y = y } });
        // The system's finger numbers are arbitrary; the scene gets 0 and 1 in the order of
        // touching.
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 77, .5f, .5f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 78, 0, .5f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_UP, 77, .5f, .5f);
        Push(new SDL_Event { key = new SDL_KeyboardEvent { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_ESCAPE, down = true } });
        // A held key repeats, and the expected list has Escape only once.
        Push(new SDL_Event { key = new SDL_KeyboardEvent { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_ESCAPE, down = true, repeat = true } });
        Push(new SDL_Event { key = new SDL_KeyboardEvent { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_V, down = true, mod = SDL_Keymod.SDL_KMOD_LCTRL } });
        Window.HandleEvents();
        Frames(1);
        Assert.Equal(
        [
            new InputEvent(InputKind.PointerDown, 0, (320, 570)), new InputEvent(InputKind.PointerDown, 1, (0, 570)),
            new InputEvent(InputKind.PointerUp, 0, (320, 570)), new InputEvent(InputKind.KeyDown, Key: Key.Escape),
            new InputEvent(InputKind.KeyDown, Key: Key.V, Control: true),
        ], _heard);
    }

    [Fact]
    public void LosingTheFocusLetsGoOfWhatIsHeld()
    {
        // Starts as null, so the check fails as well if nobody reports the change.
        bool? focused = null;
        Stage.FocusChanged += f => focused = f;
        Mouse(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 100, 100);
        Push(new SDL_Event { window = new SDL_WindowEvent { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST } });
        Window.HandleEvents();
        Frames(1);
        Assert.Equal(InputKind.PointerCancel, _heard[^1].Kind);
        Assert.False(focused);
    }
}
