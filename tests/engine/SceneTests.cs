/*
 * Checks the scene's basic rules: when components get their moments, where anchors, pivots and
 * scales put a node, and in which order canvases are drawn. Witness notes the moments, and Take
 * returns and empties them, so each check sees only what happened since the one before.
 */
namespace Snoutkin.Engine.Tests;

public sealed class SceneTests : SceneTest
{
    [Fact]
    public void AComponentLivesThroughItsMomentsInOrder()
    {
        Witness.Take();
        var node = new Node("late");
        node.Add<Witness>();
        Assert.Equal("", Witness.Take());              // not part of the scene yet

        node.SetParent(Stage.Root);
        Assert.Equal("awake enable", Witness.Take());
        Frames(1);
        Assert.Equal("start update late", Witness.Take());

        node.SetActive(false);
        Frames(1);
        node.SetActive(true);
        // The frame spent switched off adds no update, and coming back brings no second awake.
        Assert.Equal("disable enable", Witness.Take());

        node.Destroy();
        Assert.False(node.IsAlive());
        Assert.Null(Stage.Root.Find("late"));
        Assert.Equal("", Witness.Take());              // the frame goes to its end first
        Frames(1);
        // Whether the node still gets its updates in its last frame is left open; they are cut out
        // before comparing.
        Assert.Equal("disable destroy", Witness.Take().Replace("update late ", ""));
    }

    [Fact]
    public void AnchorsPivotsAndScalesPlaceANode()
    {
        var panel = NewNode("panel");
        panel.SizeDelta = (400, 200);
        panel.Scale = 2;
        var corner = NewNode("corner", panel);
        (corner.AnchorMin, corner.AnchorMax, corner.Pivot) = (Vec2.One, Vec2.One, Vec2.One);
        corner.SizeDelta = (50, 50);
        corner.AnchoredPosition = (-10, -20);

        // The panel's upper right corner is (200, 100) from its middle, and the offset (-10, -20)
        // makes that (190, 80).
        Assert.Equal(new Vec2(190, 80), corner.LocalPosition);
        var screen = Screens.WorldToScreen(corner.Position);
        // The panel's scale doubles (190, 80) to (380, 160), counted from the middle of the screen
        // at (320, 570).
        Assert.Equal(320 + 380, screen.X, 2);
        Assert.Equal(570 + 160, screen.Y, 2);

        var wide = NewNode("wide", panel);
        wide.Stretch();
        wide.SizeDelta = (-20, -40);
        Assert.Equal(new Vec2(380, 160), wide.Size);

        corner.SetParent(Stage.Root, keepWorld: true);
        Assert.Equal(screen.X, Screens.WorldToScreen(corner.Position).X, 2);
        Assert.Equal(2, corner.Scale.X, 3);
    }

    [Fact]
    public void CanvasesOrderTheDrawingAcrossTheTree()
    {
        var back = NewNode("back");
        back.Add<Canvas>().SortingOrder = 5;
        var lifted = NewNode("lifted", back);
        var own = lifted.Add<Canvas>();
        (own.OverrideSorting, own.SortingOrder) = (true, 201);
        NewNode("plain", back);
        NewNode("front").Add<Canvas>().SortingOrder = 10;
        var hidden = NewNode("hidden");
        hidden.Add<Group>().Alpha = 0;

        // In the tree lifted comes before plain, but its own order of 201 draws it last; hidden is
        // left out because its alpha is 0.
        Assert.Equal("Root back plain front lifted", string.Join(" ", DrawOrder.Build().Select(i => i.Node.Name)));
    }
}
