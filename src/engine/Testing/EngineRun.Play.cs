namespace Snoutkin.Engine;

// Pointer and keys. Positions are canvas units from the lower left corner of the picture.
public partial class EngineRun
{
    /// <summary>Presses the middle of something and lets go, as a finger does. Fails when something else lies over it.</summary>
    public void Tap(string nameOrWords) => Tap(Get(nameOrWords));

    public void Tap(Node node)
    {
        var place = PlaceOf(node);
        if (!IsInReach(node, out var hit))
            throw new RunException($"{node} cannot be tapped at {place}: {(hit == null ? "nothing takes taps there" : $"{hit} lies over it")}{RecentFailures()}");
        Tap(place);
    }

    public void Tap(Vec2 place)
    {
        Press(place);
        Frames(2);
        Release(place);
    }

    public static Vec2 PlaceOf(Node node) => Sight.PlaceOf(node);
    protected static bool IsInReach(Node node, out Node? hit) => Sight.IsInReach(node, out hit);

    public void Press(Vec2 place) => Push(new InputEvent(InputKind.PointerDown, Position: place));
    public void MoveTo(Vec2 place) => Push(new InputEvent(InputKind.PointerMove, Position: place));
    public void Release(Vec2 place) => Push(new InputEvent(InputKind.PointerUp, Position: place));

    /// <summary>Moves the finger evenly from one place to another.</summary>
    /// <param name="hold">How long it rests before it is lifted; without a rest a list glides on.</param>
    public void Drag(Vec2 from, Vec2 to, float seconds = .3f, float hold = 0)
    {
        Press(from);
        int steps = Math.Max(1, (int)(seconds * GameTime.FramesPerSecond));
        for (int i = 1; i <= steps; i++)
            MoveTo(Vec2.Lerp(from, to, i / (float)steps));
        Seconds(hold);
        Release(to);
    }

    public void Drag(string nameOrWords, Vec2 way, float seconds = .3f, float hold = 0)
    {
        var from = PlaceOf(Get(nameOrWords));
        Drag(from, from + way, seconds, hold);
    }

    public void Wheel(string nameOrWords, float steps) =>
        Push(new InputEvent(InputKind.Wheel, Position: PlaceOf(Get(nameOrWords)), Delta: new Vec2(0, steps)));

    /// <summary>Types into the field that has the focus.</summary>
    public void Type(string text) => Push(new InputEvent(InputKind.Text, Text: text));

    /// <summary>What an input method shows before the player has chosen; an empty text takes it back.</summary>
    public void Compose(string text) => Push(new InputEvent(InputKind.Composition, Text: text));

    public void Key(Key key, bool control = false, bool shift = false)
    {
        Push(new InputEvent(InputKind.KeyDown, Key: key, Control: control, Shift: shift));
        Push(new InputEvent(InputKind.KeyUp, Key: key, Control: control, Shift: shift));
    }

    private void Push(in InputEvent e)
    {
        PlayerInput.Push(e);
        Frame();
    }
}
