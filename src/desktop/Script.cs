/*
 * Drives the running program through the steps of a text file, then adds a FrameLimit if a number
 * of frames is asked for. Play takes the steps in order and waits on IsReady for each, which also
 * leaves the target's place in _place for Tap. A step that is not ready within Patience sets
 * Failure and closes the window; Program looks at Failure once the run is over.
 */
using System.Collections;
using Snoutkin.Engine;

namespace Snoutkin.Desktop;

/// <summary>Takes a developer to the place that matters.</summary>
internal sealed class Script(Options options, Window window, Boot boot) : Component
{
    private const double Patience = 60;

    /// <summary>What opens, grows or slides is no good aim yet.</summary>
    private const int FramesAtRest = 15;

    /// <summary>News and offers come a while after the main screen, one after the other.</summary>
    private const int FramesUndisturbed = 5 * GameTime.FramesPerSecond;

    /// <summary>
    /// _rest counts the checks in a row that found the target in reach and unmoved; a move or a
    /// cover sets it to 0. _covered runs on from step to step.
    /// </summary>
    private int _rest, _covered;
    private Vec2 _place;

    public enum Verb { See, Tap, Reach }

    public readonly record struct Step(Verb Verb, string What)
    {
        public override string ToString() => $"\"{Verb} {What}\"";
    }

    /// <summary>The step that could not be taken.</summary>
    public string? Failure { get; private set; }

    public static List<Step> Read(string file)
    {
        if (!File.Exists(file))
            throw new FormatException($"there is no file {file}");
        // Only the first space splits, so "tap Play now" looks for "Play now". Empty lines are
        // skipped.
        return [.. File.ReadLines(file).Where(static line => line.Length > 0).Select(static line =>
            line.Split(' ', 2) is [var verb, var what] && Enum.TryParse(verb, ignoreCase: true, out Verb known)
                ? new Step(known, what)
                : throw new FormatException($"\"{line}\" begins neither with tap nor with see or reach"))];
    }

    protected override void Start() => StartRoutine(Play());

    private IEnumerator Play()
    {
        // A first start builds the content, which takes as long as it takes.
        if (options.Play.Count > 0)
            yield return Wait.Until(() => !boot.IsAlive());
        foreach (var step in options.Play)
        {
            double start = GameTime.UnscaledNow;
            bool isReady = false;
            _rest = 0;
            // IsReady is asked before the clock, so a step that becomes ready in the very check
            // where time runs out still counts.
            yield return Wait.Until(() => (isReady = IsReady(step)) || GameTime.UnscaledNow - start > Patience);
            if (!isReady)
            {
                Failure = $"{step} waits in vain; on the screen are: {string.Join(", ", Sight.Texts())}";
                window.CloseWindow();
                yield break;
            }
            if (step.Verb == Verb.Tap)
                yield return Tap(_place);
        }
        if (options.Frames > 0)
            Node.Add(new FrameLimit(options.Frames, options.Picture, window));
    }

    private bool IsReady(Step step)
    {
        var node = Sight.Find(step.What) ?? Sight.FindText(step.What);
        if (node == null || step.Verb == Verb.See)
            return node != null;
        var place = Sight.PlaceOf(node);
        bool isInReach = Sight.IsInReach(node, out _);
        (_rest, _place) = (isInReach && place == _place ? _rest + 1 : 0, place);
        // Escape goes out at covered checks 15, 30 and so on, which leaves what lies above the
        // target time to close in between.
        if (!isInReach && step.Verb == Verb.Reach && ++_covered % FramesAtRest == 0)
            GoBack();
        // A target found at a new place starts at 0, so a tap needs 15 further checks at that same
        // place.
        return _rest >= (step.Verb == Verb.Reach ? FramesUndisturbed : FramesAtRest);
    }

    private static void GoBack()
    {
        PlayerInput.Push(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
        PlayerInput.Push(new InputEvent(InputKind.KeyUp, Key: Key.Escape));
    }

    /// <summary>
    /// Down and up are two turns of the routine apart, both at the place where the target came to
    /// rest.
    /// </summary>
    private static IEnumerator Tap(Vec2 place)
    {
        PlayerInput.Push(new InputEvent(InputKind.PointerDown, Position: place));
        yield return null;
        yield return null;
        PlayerInput.Push(new InputEvent(InputKind.PointerUp, Position: place));
    }
}
