/*
 * Works buttons, sliders, toggles, swipes and pointer handles through the simulated finger and
 * keys of EngineRun. Box hangs a node that can be hit into the stage, and NewButton adds a button
 * with a listener. Tests tap by node name and compare the notes or counts that the listeners
 * gathered. Each test has its own run, which ends in Dispose.
 */
using System.Collections;

namespace Snoutkin.Engine.Tests;

public sealed class WidgetTests : IDisposable
{
    private readonly EngineRun _run = new();

    public void Dispose() => _run.Dispose();

    private static Node Box(string name, Vec2 place, Vec2 size, Node? parent = null)
    {
        var node = new Node(name) { SizeDelta = size, AnchoredPosition = place };
        node.Add<HitArea>();
        node.SetParent(parent ?? Stage.Root);
        return node;
    }

    private static Button NewButton(string name, Vec2 place, Action click, Node? parent = null)
    {
        var button = Box(name, place, (120, 60), parent).Add<Button>();
        button.OnClick += click;
        return button;
    }

    [Fact]
    public void ListenersMayComeAndGoDuringTheClick()
    {
        string notes = "";
        var button = NewButton("Go", (0, 0), () => notes += "a");
        // Declared before it is set, as the listener refers to itself to take itself off.
        Action guide = null!;
        guide = () =>
        {
            notes += "g";
            button.OnClick -= guide;
            button.OnClick += () => notes += "n";
            throw new InvalidOperationException("on purpose");
        };
        // Puts the guide first. It throws, yet the button's own listener must still run; the one
        // it adds waits for the next tap. So the first tap gives "ga" and the second "an".
        button.OnClick = guide + button.OnClick;
        _run.Tap("Go");
        Assert.Equal("ga", notes);
        _run.Tap("Go");
        Assert.Equal("gaan", notes);
    }

    [Fact]
    public void ASecondTapDoesNothingWhileTheFirstOnesWorkRuns()
    {
        string notes = "";
        var worker = Box("Worker", (0, -200), (10, 10)).Get<HitArea>()!;
        NewButton("Ask", (0, 0), () => Start("a"));
        NewButton("Other", (0, 200), () => notes += "o");
        // The second tap on Ask is swallowed while its work runs. Tapping Other ends that, so the
        // last tap on Ask counts again: "a", "o", "a".
        Tap("Ask", "Ask", "Other", "Ask");
        Assert.Equal("aoa", notes);
        Button.LetGo();
        Tap("Ask", "Ask");
        Assert.Equal("aoaa", notes);
        Button.OnStillWorking = () => notes += "w";
        // After 2.5 of the 3 seconds a tap only reports that work still runs. One second later the
        // work is over and the tap counts, which adds "w" and "a".
        _run.Seconds(2.5f);
        Tap("Ask");
        _run.Seconds(1);
        Tap("Ask");
        Button.OnStillWorking = null;
        Assert.Equal("aoaawa", notes);

        void Start(string note)
        {
            notes += note;
            Button.HoldWhile(worker.StartRoutine(Work()));
        }

        static IEnumerator Work()
        {
            yield return Wait.Seconds(3);
        }

        void Tap(params ReadOnlySpan<string> buttons)
        {
            foreach (string button in buttons)
                _run.Tap(button);
        }
    }

    [Fact]
    public void AButtonGivesWayUnderTheFingerAndComesBackExactly()
    {
        int clicks = 0;
        var button = NewButton("Go", (0, 0), () => clicks++);
        button.Node.Scale = 1.2f;
        var middle = EngineRun.PlaceOf(button.Node);
        _run.Press(middle);
        _run.Seconds(.1f);
        // The press shrinks the button relative to its own scale: 1.2 · .94 = 1.128.
        Assert.Equal((Button.Pressed, 1.2f * .94f), (button.State, button.Node.Scale.Y));
        // 200 up is far outside a button 60 high, so letting go there is no click.
        _run.MoveTo(middle + (0, 200));
        _run.Release(middle + (0, 200));
        _run.Seconds(.3f);
        Assert.Equal((0, Button.Normal, new Vec2(1.2f, 1.2f)), (clicks, button.State, button.Node.Scale));

        button.Interactable = false;
        _run.Tap("Go");
        Assert.Equal((0, Look.Grey), (clicks, button.Get<Group>()!.Look));
        button.Interactable = true;
        _run.Press(middle);
        // Switched off while pressed, the button must get its scale back at once, with no frame
        // left to animate it.
        button.Node.SetActive(false);
        Assert.Equal(new Vec2(1.2f, 1.2f), button.Node.Scale);
    }

    [Fact]
    public void WhatLiesOnTopTakesTheTap()
    {
        int clicks = 0;
        NewButton("Go", (0, 0), () => clicks++);
        // Hung in after the button and at the same place, so it lies on top.
        var cover = Box("Cover", (0, 0), (600, 600));
        Assert.Contains("Cover lies over it", Assert.Throws<RunException>(() => _run.Tap("Go")).Message);
        cover.Add<Group>().BlocksRaycasts = false;
        _run.Tap("Go");
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void ARelayTellsWhereThePointerWasLetGo()
    {
        var handle = Box("Play", (0, 0), (100, 100)).Add<PointerHandle>();
        var seen = new List<PointEventType>();
        handle.PointerEventCallback = e => seen.Add(e.EventType);
        _run.Tap("Play");
        _run.Drag("Play", (90, 0), .07f);
        // The tap leaves the pointer over the node, so the drag brings no second Enter. The edge
        // is 50 from the middle: three even steps reach 30, 60 and 90, so Exit comes with the
        // second, and a release outside ends in Cancel.
        Assert.Equal("Enter Down Up Down Drag Exit Drag Drag Cancel", string.Join(" ", seen));
    }

    /// <summary>
    /// The longer axis decides, and Y grows upwards: (-20, 100) is Up. Both length and time count:
    /// 100 in a second is nothing, 160 in 1.5 seconds is a stroke.
    /// </summary>
    [Theory]
    [InlineData(200, 10, .2f, "Right")]
    [InlineData(-20, 100, .2f, "Up")]
    [InlineData(0, -100, 1, "")]          // the pointer has only crept along
    [InlineData(-160, 20, 1.5f, "Left")]  // a calm stroke with the mouse
    [InlineData(-30, 0, .2f, "")]         // too short
    public void ASwipeHasOneOfFourDirections(float x, float y, float seconds, string expected)
    {
        string seen = "";
        Swipes.Swiped += s => seen += s.Direction;
        _run.Drag((300, 500), (300 + x, 500 + y), seconds);
        Assert.Equal(expected, seen);
    }

    [Fact]
    public void AnArrowKeyIsAStrokeUnlessSomebodyTypes()
    {
        string seen = "";
        Swipes.Swiped += s => seen += s.Direction;
        _run.Key(Key.Left);
        _run.Key(Key.Up);
        var field = Box("Name", (0, 0), (200, 40)).Add<InputField>();
        field.Select();
        _run.Key(Key.Left);
        field.Deselect();
        // A key gives the stroke opposite to its arrow: Left gives "Right" and Up gives "Down".
        // The third key adds nothing because the field has the focus.
        Assert.Equal("RightDown", seen);
    }

    [Fact]
    public void SliderAndToggleFollowTheFinger()
    {
        var slider = Box("Volume", (0, 0), (200, 40)).Add<Slider>();
        (slider.Max, slider.WholeNumbers) = (10, true);
        // The drag starts in the middle, so it ends at 161 of 200. That is .805 of 10, which
        // rounds to 8.
        _run.Drag("Volume", (61, 0));
        Assert.Equal(8, slider.Value);

        var toggle = Box("Music", (0, 100), (50, 50)).Add<Toggle>();
        string heard = "";
        toggle.OnChanged = on => heard += on;
        _run.Tap("Music");
        _run.Tap("Music");
        toggle.SetQuietly(true);
        // Two taps are heard and the quiet change is not.
        Assert.Equal("TrueFalse", heard);
    }
}
