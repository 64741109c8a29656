/*
 * Checks where layouts put children, how large they make them and when they tell of a new size. A
 * test builds a parent with children, adds a layout, and lets it run either with a frame or at
 * once through Layout.Now. Places then writes the outcome as one string, which is compared with
 * the expected one. Changes made in between take effect only when the layout next runs.
 */
using System.Globalization;

namespace Snoutkin.Engine.Tests;

public sealed class LayoutTests : SceneTest
{
    private static Node Parent(float width, float height)
    {
        var node = NewNode("parent");
        node.SizeDelta = (width, height);
        return node;
    }

    private static Node Child(Node parent, float width, float height)
    {
        var child = NewNode("child", parent);
        child.SizeDelta = (width, height);
        return child;
    }

    /// <summary>Left, top, width and height of each child, from the parent's upper left corner.</summary>
    private static string Places(Node parent) => string.Join(" | ", parent.Children.Select(c =>
    {
        var r = c.Rect;
        // The engine's y axis points up, so the distance from the top is the parent's top edge
        // minus the child's. The sums start from the parent's own Rect and so hold wherever its
        // pivot lies.
        float left = c.LocalPosition.X + r.X - parent.Rect.X, top = parent.Rect.Top - (c.LocalPosition.Y + r.Top);
        return string.Create(CultureInfo.InvariantCulture, $"{left:0.#} {top:0.#} {r.Width:0.#} {r.Height:0.#}");
    }));

    [Theory]
    // Children of 50 x 20 and 100 x 40 in a box of 300 x 100.
    [InlineData("keep", "10 10 50 20 | 65 10 100 40")]
    [InlineData("keep middle right", "135 40 50 20 | 190 30 100 40")]
    [InlineData("keep reverse", "115 10 50 20 | 10 10 100 40")]
    [InlineData("control", "10 10 50 20 | 65 10 100 40")]
    [InlineData("control expand", "10 10 112.5 80 | 127.5 10 162.5 80")]
    [InlineData("control flexible", "10 10 175 20 | 190 10 100 40")]
    public void ALineGivesPlacesAndSizes(string how, string expected)
    {
        // Padding leaves 280 of the 300, and spacing takes 5 more. The children want 150, so 125
        // are left over. Expanding gives each 62.5, hence 112.5 and 162.5; with "flexible" the
        // first child takes it all and gets 175. Aligned right, the line of 155 ends at 290 and
        // starts at 135.
        var parent = Parent(300, 100);
        var line = parent.Add<HorizontalLayout>();
        (line.Padding, line.Spacing) = (new Border(10, 10, 10, 10), 5);
        foreach (var (width, height) in new[] { (50, 20), (100, 40) })
        {
            // The wish equals the size the child already has, so "keep" and plain "control" must
            // agree.
            var wish = Child(parent, width, height).Add<LayoutElement>();
            (wish.PreferredWidth, wish.PreferredHeight) = (width, height);
        }
        line.ControlWidth = line.ControlHeight = how.Contains("control");
        line.ExpandWidth = line.ExpandHeight = how.Contains("expand");
        // Reversing changes the places but not the order of Children: the second child starts at
        // 10, and the first follows at 10 + 100 + 5 = 115.
        line.Reverse = how.Contains("reverse");
        line.Alignment = how.Contains("right") ? Corner9.MiddleRight : Corner9.UpperLeft;
        if (how.Contains("flexible"))
            parent.Children[0].Get<LayoutElement>()!.FlexibleWidth = 1;
        Frames(1);
        Assert.Equal(expected, Places(parent));
    }

    [Theory]
    [InlineData(0, 0, false, "0 0 40 30 | 50 0 40 30 | 0 40 40 30 | 50 40 40 30 | 0 80 40 30")]
    [InlineData(3, 0, false, "0 0 40 30 | 50 0 40 30 | 100 0 40 30 | 0 40 40 30 | 50 40 40 30")]
    [InlineData(0, 2, true, "0 0 40 30 | 0 40 40 30 | 50 0 40 30 | 50 40 40 30 | 100 0 40 30")]
    [InlineData(3, 0, false, "0 0 40 30 | 50 0 40 30 | 100 0 40 30 | 25 40 40 30 | 75 40 40 30", true)]
    public void AGridFillsItsCells(int columns, int rows, bool columnFirst, string expected, bool isLastRowCentered = false)
    {
        // With neither columns nor rows given, the width decides: two cells take 40 + 10 + 40 = 90
        // of 100, and a third would not fit. Three fixed columns run past the edge to 140. A
        // centred last row of two is 90 wide, so it begins at (140 - 90) / 2 = 25.
        var parent = Parent(100, 300);
        var grid = parent.Add<GridLayout>();
        (grid.CellSize, grid.Spacing, grid.Columns, grid.RowCount, grid.ColumnFirst) = ((40, 30), 10, columns, rows, columnFirst);
        grid.IsLastRowCentered = isLastRowCentered;
        for (int i = 0; i < 5; i++)
            Child(parent, 1, 1);
        Frames(1);
        Assert.Equal(expected, Places(parent));
    }

    [Fact]
    public void AListGrowsWithItsRowsAndGoesAroundHiddenOnes()
    {
        var list = Parent(200, 0);
        list.Add<SizeFitter>().Height = Fit.Preferred;
        var lines = list.Add<VerticalLayout>();
        (lines.Spacing, lines.ControlWidth, lines.ExpandWidth) = (10, true, true);
        var inner = Child(list, 0, 50);
        var hidden = Child(list, 0, 70);
        var last = Child(list, 0, 20);
        // Lays the list out without waiting for a frame. Its height becomes 50 + 70 + 20 and two
        // gaps of 10, which is 160.
        Layout.Now(list);
        Assert.Equal("0 0 200 50 | 0 60 200 70 | 0 140 200 20", Places(list));
        Assert.Equal(160, list.Height);

        hidden.SetActive(false);
        inner.Height = 30;
        last.SetAsFirstSibling();
        Assert.Equal(160, list.Height);         // nothing moves before the layout runs
        Frames(1);
        // The hidden row takes neither height nor a gap, so 20 + 10 + 30 remain.
        Assert.Equal(60, list.Height);
        // Only the two visible rows are compared, in their new order; what Places says of the
        // hidden one is left open.
        Assert.StartsWith("0 0 200 20 | 0 30 200 30", Places(list));
    }

    [Fact]
    public void SizesAreToldOnceAndOnlyWhenTheyChange()
    {
        var parent = Parent(100, 100);
        var child = NewNode("child", parent);
        child.Stretch();
        // The child is stretched, so its width follows the parent's. Its first size counts as a
        // change, which makes the count 1, while moving the parent adds nothing. Two new widths
        // before the next frame are told once, with the last value, 200.
        var watch = child.Add<SizeWatch>();
        Frames(2);
        Assert.Equal(1, watch.Count);
        parent.AnchoredPosition = (5, 5);
        Frames(1);
        Assert.Equal(1, watch.Count);
        parent.Width = 150;
        parent.Width = 200;
        Frames(3);
        Assert.Equal((2, 200f), (watch.Count, watch.Last));
    }

    private sealed class SizeWatch : Component
    {
        public int Count { get; private set; }
        public float Last { get; private set; }
        protected override void OnSizeChanged() => (Count, Last) = (Count + 1, Node.Width);
    }
}
