/*
 * Builds the popup from its XML template for each test and drives it through EngineRun as a player
 * would, with taps, drags and passing seconds. One test checks colours in a saved picture, the
 * other which buttons PopupScene has heard and which rows can be seen or hit. The window needs
 * time to come in, so both let a second pass before they tap or take a picture.
 */
using Snoutkin.Content;

namespace Snoutkin.Engine.Tests;

/// <summary>A whole window of real parts, to be played with and to be looked at beside its target picture.</summary>
public sealed class PopupSceneTests : PictureTest
{
    private readonly PopupScene _scene;
    private readonly EngineRun _run;

    public PopupSceneTests()
    {
        // Comes before the template is used, since that builds a PopupScene from this assembly.
        ComponentTypes.Register(typeof(PopupScene).Assembly, "Snoutkin.Engine.Tests");
        var template = BuiltContent.ReadTemplate(Path.Combine(Folders.Repository, "tests/engine/Templates/Popup.xml"));
        _run = new EngineRun();
        _scene = template.Create<PopupScene>(Stage.Root);
    }

    protected override void End()
    {
        _run.Dispose();
        base.End();
    }

    [Fact]
    public void ItLooksLikeTheTarget()
    {
        _run.Frame();
        // After one frame the window is still above the canvas; it comes down during the next
        // second.
        Assert.True(EngineRun.PlaceOf(_run.Get("MISSIONS")).Y > Stage.CanvasHeight);
        _run.Seconds(1);
        using var picture = Picture("popup");
        var green = At(picture, 436, 700);
        Assert.True(green.Green > green.Red && green.Green > green.Blue, $"the button is {green}");
        var paper = At(picture, 320, 150);
        Assert.True(paper.Red > 230 && paper.Blue > 180, $"the paper is {paper}");
    }

    [Fact]
    public void TabsSwitchTheListScrollsAndButtonsAreHeard()
    {
        _run.Seconds(1);
        _run.Tap("CLAIM");
        _run.Tap("Missions/CloseButton");
        Assert.Equal("Claim:Spin 20 times CloseButton ", _scene.Heard);

        // The last row comes into the window from below; a drag that begins on a button presses nothing.
        var last = _run.Get("Feed your pet");
        Assert.NotEqual(last, HitAt(last));
        // The three seconds after this drag let the glide end, so that HitAt looks at a list at
        // rest.
        _run.Drag("BUY", (0, 400), .2f);
        _run.Seconds(3);
        Assert.Equal("Claim:Spin 20 times CloseButton ", _scene.Heard);
        Assert.Equal(last, HitAt(last));

        _run.Tap("Weekly");
        _run.Frame();
        Assert.Equal((false, false, true), (_run.Sees("Mark"), _run.Sees("Spin 20 times"), _run.Sees("Win a raid")));
        Assert.Empty(_run.Failures);

        static Node? HitAt(Node node) => HitTest.At(EngineRun.PlaceOf(node));
    }
}
