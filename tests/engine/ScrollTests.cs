/*
 * Plays with a list 2000 high in a window of 400, which leaves 1600 to scroll, through EngineRun's
 * presses, drags and wheel. The content's AnchoredPosition.Y is 0 at the top and 1600 at the
 * bottom, while the normalized position runs the other way, from 1 to 0. A drag with a hold lets
 * the finger rest before it is lifted, so that nothing glides on where a test needs the list to be
 * still.
 */
namespace Snoutkin.Engine.Tests;

public sealed class ScrollTests : IDisposable
{
    private readonly EngineRun _run = new();
    private readonly ScrollView _scroll;
    private readonly Node _content;

    /// <summary>A window of 300 x 400 on a list of 20 rows, 100 high each.</summary>
    public ScrollTests()
    {
        var list = new Node("List") { SizeDelta = (300, 400) };
        _scroll = list.Add<ScrollView>();
        _content = new Node("Content", list) { AnchorMin = (0, 1), AnchorMax = (1, 1), Pivot = (.5f, 1) };
        _content.Add<VerticalLayout>();
        _content.Add<SizeFitter>().Height = Fit.Preferred;
        for (int i = 0; i < 20; i++)
            new Node($"Row{i}", _content) { SizeDelta = (300, 100) };
        // Components wake only when their node joins the scene, so the ScrollView wakes with its
        // content and rows already in place.
        list.SetParent(Stage.Root);
        _run.Frame();
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void PositionsCountFromTheBottomToTheTop()
    {
        Assert.Equal(1, _scroll.VerticalNormalizedPosition);
        _scroll.VerticalNormalizedPosition = .25f;
        // (1 - .25) * 1600 = 1200.
        Assert.Equal(1200, _content.AnchoredPosition.Y, 2);
        _scroll.ScrollTo(0, 1);
        _run.Seconds(1.1f);
        Assert.Equal(1600, _content.AnchoredPosition.Y, 2);
    }

    [Fact]
    public void AHeldFingerMovesTheListAndAThrowGlidesOn()
    {
        _run.Drag("List", (0, 150), .3f, hold: .3f);
        float held = _content.AnchoredPosition.Y;
        Assert.InRange(held, 130, 150);         // the first units only tell that it is a drag
        _run.Seconds(1);
        Assert.Equal(held, _content.AnchoredPosition.Y);

        _run.Drag("List", (0, 150), .15f);
        float left = _content.AnchoredPosition.Y;
        _run.Seconds(.5f);
        float half = _content.AnchoredPosition.Y - left;
        Assert.InRange(half, 200, 500);
        _run.Seconds(.5f);
        // The glide has to slow down without breaking off: after 300 in the first half second, 60
        // to 210 may follow in the next.
        Assert.InRange(_content.AnchoredPosition.Y - left - half, half * .2f, half * .7f);
        _run.Tap((320, 570));
        float stopped = _content.AnchoredPosition.Y;
        _run.Seconds(1);
        Assert.Equal(stopped, _content.AnchoredPosition.Y);
    }

    [Fact]
    public void TheEndsGiveWayAndPullBack()
    {
        var at = EngineRun.PlaceOf(_scroll.Node);
        _run.Press(at);
        _run.MoveTo(at - (0, 50));
        _run.MoveTo(at - (0, 150));
        // Pulled 150 past its top, the list gives way by only 40 to 90.
        Assert.InRange(_content.AnchoredPosition.Y, -90, -40);
        _run.Release(at - (0, 150));
        _run.Seconds(1);
        Assert.Equal(0, _content.AnchoredPosition.Y, 2);

        _scroll.Elastic = false;
        _run.Drag("List", (0, -150));
        Assert.Equal(0, _content.AnchoredPosition.Y, 2);
        // This is far enough to reach the lower end, where the list has to stop exactly.
        _run.Wheel("List", -100);
        _run.Seconds(2);
        Assert.Equal(0, _scroll.VerticalNormalizedPosition, 3);
    }

    [Fact]
    public void ButtonsInAListLoseTheirPressToTheDrag()
    {
        var row = _content.Find("Row1")!;
        row.Add<HitArea>();
        int clicks = 0, told = 0;
        row.Add<Button>().OnClick += () => clicks++;
        _scroll.OnValueChanged += _ => told++;
        // The hold also keeps a glide from raising told again after it is set back to 0.
        _run.Drag("Row1", (0, 60), .2f, hold: .2f);
        Assert.Equal(0, clicks);
        Assert.True(told > 0);
        told = 0;
        _run.Tap("Row1");
        _run.Seconds(1);
        Assert.Equal((1, 0), (clicks, told));
    }

    [Fact]
    public void ARowOfPicturesInAListTakesOnlyTheSidewaysDrag()
    {
        var row = _content.Find("Row1")!;
        var pictures = row.Add<ScrollView>();
        (pictures.Horizontal, pictures.Vertical) = (true, false);
        pictures.Content = new Node("Pictures", row) { SizeDelta = (900, 100), Pivot = (0, .5f), AnchorMin = (0, .5f), AnchorMax = (0, .5f) };
        _run.Drag("Row1", (0, 100), hold: .2f);
        // The drag went straight up, which the row does not take, so it moved the list around it.
        Assert.Equal((0f, true), (pictures.Content.AnchoredPosition.X, _content.AnchoredPosition.Y > 50));
        float place = _content.AnchoredPosition.Y;
        // This one is mostly sideways: the row takes it whole, and the 10 upwards do not reach the
        // list.
        _run.Drag("Row1", (-100, 10), hold: .2f);
        Assert.Equal((true, place), (pictures.Content.AnchoredPosition.X < -50, _content.AnchoredPosition.Y));
    }

    [Fact]
    public void AListThatFitsStaysAtItsTop()
    {
        for (int i = 2; i < 20; i++)
            _content.Find($"Row{i}")!.Destroy();
        _run.Frames(2);
        _run.Drag("List", (0, 300));
        _run.Seconds(1);
        // Two rows are 200 high in a window of 400, so there is nothing to scroll, and the
        // position must still read 1.
        Assert.Equal((0f, 1f), (MathF.Round(_content.AnchoredPosition.Y, 2), _scroll.VerticalNormalizedPosition));
    }
}
