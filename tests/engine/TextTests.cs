/*
 * Checks the geometry that a Text builds, as its mesh effects get to see it. Write puts a Corners
 * effect and a Text on one node, and Corners keeps a copy of the vertices each time ModifyMesh is
 * called. A test changes the text, steps a frame and then reads that copy. The preferred width and
 * height are read straight after a change, without a frame between.
 */
using Snoutkin.Content;

namespace Snoutkin.Engine.Tests;

public sealed class TextTests : SceneTest
{
    public TextTests() => BuiltContent.UseFonts();

    /// <summary>Keeps the corners that a text hands to its effects.</summary>
    private sealed class Corners : MeshEffect
    {
        /// <summary>
        /// Empty until the first frame has built the text, then replaced as a whole by each call.
        /// </summary>
        public Vertex[] All { get; private set; } = [];
        public float Lift { get; set; }

        public override void ModifyMesh(Span<Vertex> vertices)
        {
            // A span cannot be kept in a property, so the vertices are copied. This happens before
            // the shift, so All holds the positions without Lift.
            All = vertices.ToArray();
            for (int i = 0; i < vertices.Length; i++)
                vertices[i].Position += new Vec2(0, Lift);
        }
    }

    /// <summary>
    /// The checks below measure positions from the middle of the box: a width of 400 runs from -200
    /// to 200.
    /// </summary>
    private static (Text Text, Corners Corners) Write(string content, float size = 30, float width = 400, float height = 100)
    {
        var node = NewNode();
        node.SetSize((width, height));
        var corners = node.Add<Corners>();
        var text = node.Add<Text>();
        (text.Content, text.FontSize) = (content, size);
        return (text, corners);
    }

    /// <summary>
    /// Blanks, tabs and line breaks give no corners, so "a b\n\tc" counts 3. A quad counts like a
    /// letter, and "1 &lt; 2 &lt;you&gt;" makes 8 because its brackets are drawn.
    /// </summary>
    [Theory]
    [InlineData("abc", 3)]
    [InlineData("a b\n\tc", 3)]
    [InlineData("<color=#ff0000>a</color><b>b</b><size=40>c</size> <material=underline c=#fff>d</material>", 4)]
    [InlineData("a<quad size=20 width=1.5 height=1/>b", 3)]
    [InlineData("1 < 2 <you>", 8)]                     // no tags: written as they stand
    [InlineData("fi ffl", 5)]                          // no ligature swallows a letter
    [InlineData("กี่", 3)]                               // a letter and its two marks
    [InlineData("é\u200b", 2)]                         // a unit without ink has its corners as well
    public void EveryVisibleUnitHasFourCorners(string content, int units)
    {
        var (_, corners) = Write(content);
        Frames(1);
        Assert.Equal(units * 4, corners.All.Length);
        Assert.Empty(Failures);
    }

    [Fact]
    public void CornersGoAroundTheInkInTextOrder()
    {
        var (text, corners) = Write("Ho");
        Frames(1);
        var c = corners.All.Select(v => v.Position).ToArray();
        // The order is top left, top right, bottom right, bottom left, with Y growing upwards. The
        // second letter starts at index 4, so c[5] is its right edge.
        Assert.True(c[0].X == c[3].X && c[1].X == c[2].X && c[0].X < c[1].X, "left and right");
        Assert.True(c[0].Y == c[1].Y && c[2].Y == c[3].Y && c[3].Y < c[0].Y, "top and bottom");
        Assert.True(c[1].X < c[4].X, "one after the other");
        Assert.InRange(c[0].Y - c[3].Y, .55f * 30, .8f * 30);                  // a capital's height, no padding
        Assert.InRange((c[0].Y + c[3].Y) / 2, -1, 1);                         // capitals stand in the middle
        Assert.InRange((c[0].X + c[5].X) / 2, -2, 2);
        // The width may exceed the ink a little, as letters keep some blank space at their sides.
        Assert.InRange(text.PreferredWidth, c[5].X - c[0].X, c[5].X - c[0].X + 8);
    }

    [Fact]
    public void AQuadIsAnEmptyBoxInTheLine()
    {
        var (text, corners) = Write("a<quad size=20 width=1.5 height=1/>b");
        Frames(1);
        var c = corners.All;
        // Size 20 times width 1.5 gives 30, and times height 1 gives 20. Indices 4 to 7 belong to
        // the quad, between the two letters.
        Assert.Equal(30, c[5].Position.X - c[4].Position.X, .01);
        Assert.Equal(20, c[4].Position.Y - c[7].Position.Y, .01);
        Assert.True(c[8].Position.X >= c[5].Position.X);
        float with = text.PreferredWidth;
        text.Content = "ab";
        Assert.Equal(30, with - text.PreferredWidth, 1.0);
    }

    [Fact]
    public void TagsColourLettersAndEffectsAreCalledForEachChange()
    {
        var (text, corners) = Write("a<color=#ff0000>b</color>");
        text.Color = new Color(0, 0, 1, .5f);
        Frames(1);
        Assert.Equal(new Color(0, 0, 1, .5f), corners.All[0].Color);
        // The tag sets the hue only; the text's own alpha of .5 still holds.
        Assert.Equal(new Color(1, 0, 0, .5f), corners.All[4].Color);
        text.Content = "abcd";
        Frames(1);
        Assert.Equal(16, corners.All.Length);
    }

    private const string Long = "The quick brown fox jumps over the lazy dog";

    [Fact]
    public void WrapsOverflowsAndCutsLines()
    {
        var (text, corners) = Write(Long, width: 200, height: 60);
        Assert.True(text.PreferredWidth > 400);
        // One line at size 30 takes 36, which is 1.2 times the size.
        Assert.Equal(36, text.PreferredHeight, .1);
        text.Wrap = true;
        float full = text.PreferredHeight;
        // Two lines of 36 make only 72, so more than 100 means at least three.
        Assert.True(full > 100);
        Frames(1);
        Assert.All(corners.All, v => Assert.InRange(v.Position.X, -101, 101));
        Assert.True(corners.All.Min(v => v.Position.Y) < -30, "runs on below the box");
        text.Truncate = true;
        Frames(1);
        // Cut letters keep their corners: 35 letters still give 140 vertices, but none may lie
        // below the box, which ends at -30.
        Assert.Equal(Long.Count(c => c != ' ') * 4, corners.All.Length);
        Assert.True(corners.All.Min(v => v.Position.Y) > -31, "stops at the box");
    }

    [Theory]
    [InlineData("金币大作战转动转盘。再来一次", 100)]
    [InlineData("ยินดีต้อนรับสู่เกาะที่นี่", 120)]
    [InlineData("Donaudampfschifffahrt", 100)]
    public void TextsWithoutGapsWrapToo(string content, float width)
    {
        var (text, corners) = Write(content, width: width);
        text.Wrap = true;
        Frames(1);
        // A single line would be about 36 high, so more than 50 proves a break inside a text
        // without blanks.
        Assert.True(text.PreferredHeight > 50);
        Assert.All(corners.All, v => Assert.InRange(v.Position.X, -width / 2 - 3, width / 2 + 3));
    }

    /// <summary>Three signs fill a line.</summary>
    [Theory]
    [InlineData("金币大王", 2)]
    [InlineData("金币大王来了啊！", 3)]                       // the mark belongs to its sign
    [InlineData("金币大王来\n转动转盘", 2)]                   // each paragraph for itself
    [InlineData("金币大王来", 2)]
    public void NoChineseSignStandsAloneOnTheLastLine(string content, int signs)
    {
        // Plain filling would split four signs into 3 and 1. The expected 2 means that one sign
        // moves down, giving 2 and 2; five signs fall into 3 and 2 anyway.
        var (text, corners) = Write(content, width: 100);
        text.Wrap = true;
        Frames(1);
        float[] heights = [.. corners.All.Chunk(4).Select(static sign => sign.Average(static v => v.Position.Y))];
        // Each group of four corners is one sign. Those within 18 of the lowest, half a line of
        // 36, count as the last line, so signs with ink at different heights stay together.
        Assert.Equal(signs, heights.Count(height => height < heights.Min() + 18));
    }

    [Fact]
    public void BestFitTakesTheLargestSizeThatFits()
    {
        var (text, corners) = Write(Long, width: 200, height: 100);
        (text.Wrap, text.BestFit, text.MinSize, text.MaxSize) = (true, true, 2, 60);
        Frames(1);
        float HeightOf(Vertex[] all) => all.Max(v => v.Position.Y) - all.Min(v => v.Position.Y);
        // Fitting is not enough: the text must also use at least 60 of the 100 units, or a far too
        // small size would pass.
        Assert.InRange(HeightOf(corners.All), 60, 100);
        text.Content = "Hi";
        Frames(1);
        // The box has room for more, so here MaxSize sets the limit, and a capital is 36 to 48
        // high.
        Assert.InRange(HeightOf(corners.All), .6f * 60, .8f * 60);            // no larger than allowed
        text.Content = string.Join(' ', Enumerable.Repeat(Long, 20));
        Frames(1);
        Assert.InRange(HeightOf(corners.All), 50, 100);
    }

    [Fact]
    public void AnAlignmentMovesTheText()
    {
        var (text, corners) = Write("Ag");
        (TextAnchor, int X, int Y)[] cases =
            [(TextAnchor.UpperLeft, -1, 1), (TextAnchor.UpperRight, 1, 1), (TextAnchor.MiddleCenter, 0, 0), (TextAnchor.LowerLeft, -1, -1), (TextAnchor.LowerCenter, 0, -1)];
        foreach (var (anchor, x, y) in cases)
        {
            text.Alignment = anchor;
            Frames(1);
            // Two letters have eight corners, and their mean is the middle of the text. Anything
            // within 10 of the centre counts as 0.
            var middle = corners.All.Aggregate(Vec2.Zero, (sum, v) => sum + v.Position) / 8;
            // The anchor stands on both sides only so that a failure names its case.
            Assert.Equal((anchor, x, y), (anchor, Math.Abs(middle.X) < 10 ? 0 : Math.Sign(middle.X), Math.Abs(middle.Y) < 10 ? 0 : Math.Sign(middle.Y)));
        }
    }
}
