/*
 * Plays with PopupScene by taps and a drag, and judges it by what it heard, what can be seen or
 * hit, and the colours of a picture. The constructor registers the scene's component type before
 * it shows the template that uses it. Both tests let a second pass before they touch or picture
 * the popup, as its way in takes .56 seconds.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>A whole window of real parts, to be played with and looked at.</summary>
public sealed class PopupSceneTests : PictureTest
{
    private readonly PopupScene _scene;

    public PopupSceneTests() : base(720, 1282)
    {
        ComponentTypes.Register(typeof(PopupScene).Assembly, "Snoutkin.Client.Tests");
        _scene = ShowTemplate("Popup").Get<PopupScene>()!;
    }

    [Fact]
    public void PaperAndButtonsHaveTheirColours()
    {
        // No time has passed yet, so the popup is still above the canvas.
        Assert.True(PlaceOf(Get("MISSIONS")).Y > Stage.CanvasHeight);
        Seconds(1);
        SavePicture("popup");
        var green = ColorIn("popup", 436, 700);
        Assert.True(green.Green > green.Red && green.Green > green.Blue, $"the button is {green}");
        var paper = ColorIn("popup", 320, 150);
        Assert.True(paper.Red > 230 && paper.Blue > 180, $"the paper is {paper}");
    }

    [Fact]
    public void TabsSwitchTheListScrollsAndButtonsAreHeard()
    {
        Seconds(1);
        Tap("CLAIM");
        Tap("Missions/CloseButton");
        Assert.Equal("Claim:Spin 20 times CloseButton ", _scene.Heard);

        // The last row comes into the window from below; a drag that begins on a button presses nothing.
        var last = Get("Feed your pet");
        Assert.NotEqual(last, HitAt(last));
        // The seconds after the drag let the list come to rest before the last row is looked for.
        Drag("BUY", (0, 400), .2f);
        Seconds(3);
        Assert.Equal("Claim:Spin 20 times CloseButton ", _scene.Heard);
        Assert.Equal(last, HitAt(last));

        Tap("Weekly");
        Frame();
        // "Weekly" hides its mark and lists just the last two missions.
        Assert.Equal((false, false, true), (Sees("Mark"), Sees("Spin 20 times"), Sees("Win a raid")));
        Assert.Empty(Failures);

        static Node? HitAt(Node node) => HitTest.At(PlaceOf(node));
    }
}
