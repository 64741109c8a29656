namespace Snoutkin.Engine;

public enum SwipeDirection { Left, Right, Up, Down }

/// <summary>One stroke, told when the finger is lifted. Places are canvas units of the picture.</summary>
public readonly record struct Swipe(SwipeDirection Direction, Vec2 Start, Vec2 End, float Seconds);

/// <summary>Recognises strokes anywhere on the picture, whatever lies under them. Without a finger at hand, arrow keys do the same.</summary>
public static class Swipes
{
    /// <summary>A quick flick may be short. A calm stroke with the mouse counts by its length alone.</summary>
    private const float ShortestWay = 60, ShortestCalmWay = 110, QuickSeconds = .6f;

    private static Vec2 _start;
    private static double _startTime = double.NegativeInfinity;
    private static Action<Swipe>? _swiped;

    public static event Action<Swipe>? Swiped
    {
        add
        {
            if (_swiped == null)
                PlayerInput.Heard += Listen;
            _swiped += value;
        }
        remove
        {
            _swiped -= value;
            if (_swiped == null)
                PlayerInput.Heard -= Listen;
        }
    }

    private static void Listen(InputEvent e)
    {
        if (e.Kind == InputKind.KeyDown && PlayerInput.Typing == null && StrokeFor(e.Key) is { } direction)
            Tell(new Swipe(direction, Vec2.Zero, Vec2.Zero, 0));
        if (e.Pointer != 0)
            return;
        if (e.Kind == InputKind.PointerDown)
            (_start, _startTime) = (e.Position, GameTime.UnscaledNow);
        else if (e.Kind == InputKind.PointerUp)
            Finish(e.Position);
    }

    /// <summary>An arrow leads to what lies on its side; a stroke to the other side draws that in.</summary>
    private static SwipeDirection? StrokeFor(Key arrow) => arrow switch
    {
        Key.Left => SwipeDirection.Right,
        Key.Right => SwipeDirection.Left,
        Key.Up => SwipeDirection.Down,
        Key.Down => SwipeDirection.Up,
        _ => null,
    };

    private static void Finish(Vec2 end)
    {
        var way = end - _start;
        float seconds = (float)(GameTime.UnscaledNow - _startTime);
        if (way.Length < (seconds > QuickSeconds ? ShortestCalmWay : ShortestWay))
            return;
        var direction = MathF.Abs(way.X) >= MathF.Abs(way.Y)
            ? way.X < 0 ? SwipeDirection.Left : SwipeDirection.Right
            : way.Y < 0 ? SwipeDirection.Down : SwipeDirection.Up;
        Tell(new Swipe(direction, _start, end, seconds));
    }

    private static void Tell(in Swipe swipe) => Log.GuardAll(_swiped, swipe, nameof(Swipes));

    internal static void Reset() => _swiped = null;
}
