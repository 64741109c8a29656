/*
 * Checks a scrolling list that keeps rows only for what its window shows. The constructor hooks
 * into the request and release callbacks, which fill rows and count them, so requests less
 * releases must equal the living rows. Each test rebuilds the list, scrolls or changes it, lets
 * time pass and looks at Living, often through CheckWindow. The counters start at zero in each
 * test because xUnit makes a new instance for it.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class VirtualListTests : PictureTest
{
    private const float Step = 125;

    private readonly VirtualList _list;
    private int _requested, _released;

    public VirtualListTests()
    {
        _list = ShowTemplate("Ranking").GetInChildren<VirtualList>()!;
        _list.OnRequestItem = item =>
        {
            _requested++;
            item.gameObject.Height = Step;
            item.gameObject.GetInChildren<Text>()!.Content = $"Player {item.Index}";
        };
        _list.OnReleaseItem = item =>
        {
            // A row must be handed back while it is still active.
            Assert.True(item.gameObject.IsActive);
            _released++;
        };
    }

    private List<VirtualListItem> Living
    {
        get
        {
            var living = new List<VirtualListItem>();
            // The list answers null behind its last living row, which ends the loop.
            for (int i = 0; _list.GetVirtualListItemIdx(i) is { } item; i++)
                living.Add(item);
            return living;
        }
    }

    private float Offset => _list.scrollRect.Content!.AnchoredPosition.Y;

    /// <summary>The rows stand at their places, and the window is full of them.</summary>
    private void CheckWindow()
    {
        var living = Living;
        Assert.InRange(living.Count, 6, 19);
        var view = _list.Node.Rect;
        foreach (var item in living)
        {
            // Rect.Max is the upper corner. Row 2 at an Offset of 100 has its top 4 + 250 - 100 =
            // 154 below the top of the window; 4 is the margin above the first row.
            float top = _list.Node.WorldToLocal(item.gameObject.LocalToWorld(item.gameObject.Rect.Max)).Y;
            Assert.Equal(view.Top - 4 - item.Index * Step + Offset, top, .5f);
            Assert.Equal($"Player {item.Index}", item.gameObject.GetInChildren<Text>()!.Content);
        }
        Assert.Equal(living.Select((_, i) => living[0].Index + i), living.Select(i => i.Index));
        // The first row begins at or above the upper edge and the last one, with 8 of margins,
        // reaches the lower edge.
        Assert.True(living[0].Index * Step <= Offset + .5f && (living[^1].Index + 1) * Step + 8 >= Offset + view.Height);
    }

    [Fact]
    public void TenThousandRowsNeedNineteen()
    {
        _list.Rebuild(10_000);
        Seconds(1.5f);
        Assert.Equal(0, Living[0].Index);
        // 1,250,008: the content is as high as if all rows existed, though few do.
        Assert.Equal(10_000 * Step + 8, _list.scrollRect.Content!.Height, .5f);

        // So slowly that a thousandth of the list takes many pulls.
        for (int i = 0; i < 12; i++)
        {
            Drag("List", (0, 400), .4f, hold: .6f);
            CheckWindow();
        }
        // 1 is the top of the list and 0 its bottom. The round ends at 1, so row 0 must be back
        // afterwards.
        foreach (float place in (float[])[.3f, .7f, 0, .5f, 1])
        {
            _list.scrollRect.VerticalNormalizedPosition = place;
            Seconds(2);
            if (place is > 0 and < 1)
                CheckWindow();
        }
        Assert.Equal(0, Living[0].Index);
        Assert.True(_requested - _released == Living.Count);
        // Nodes are used again, so their number stays small however far the list was scrolled.
        Assert.InRange(_list.scrollRect.Content.Find("InnerList")!.Children.Count, 1, 20);
        _list.scrollRect.VerticalNormalizedPosition = 0;
        Seconds(2);
        Assert.Equal(9999, Living[^1].Index);

        int requested = _requested;
        Seconds(1);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Seconds(2);
        // A list at rest must neither allocate on this thread nor ask for rows, since that would
        // be repeated frame after frame.
        Assert.Equal((0L, requested), (GC.GetAllocatedBytesForCurrentThread() - before, _requested));
        SavePicture("virtual-list");

        _list.ClearList();
        Assert.Equal((_requested, 0), (_released, Living.Count));
        Frame();
        Assert.Equal(8, _list.scrollRect.Content.Height, .5f);
        Assert.Empty(Failures);
    }

    [Fact]
    public void RowsMayGrowAndMoreMayFollow()
    {
        _list.Rebuild(3);
        Seconds(1);
        Living[1].gameObject.Height = 225;
        // The list learns of a new height only through this call; 3 rows, 100 more and 8 of
        // margins make 483.
        _list.NotifyItemSizeChanged(Living[1].gameObject);
        Frame();
        Assert.Equal(3 * Step + 100 + 8, _list.scrollRect.Content!.Height, .5f);

        _list.AddItems(1);
        Seconds(1);
        Assert.Equal([0, 1, 2, 3], Living.Select(i => i.Index));
        // Adding a row asks for that one alone and leaves the three others in place.
        Assert.Equal((4, 0), (_requested, _released));

        _list.AllowReverseRequest = true;
        _list.Rebuild(50);
        _list.scrollRect.VerticalNormalizedPosition = 0;
        Seconds(1);
        Assert.Equal(49, Living[^1].Index);
        CheckWindow();
    }

    [Fact]
    public void AFailingOwnerStopsTheListUntilItIsBuiltAgain()
    {
        var fill = _list.OnRequestItem;
        _list.OnRequestItem = item => throw new InvalidOperationException("no data");
        _list.Rebuild(20);
        Seconds(1);
        // The row whose request threw stays, and no further one is asked for until Rebuild.
        Assert.Single(Living);
        Assert.Contains(Failures, f => f.Contains("no data"));
        _list.OnRequestItem = fill;
        _list.Rebuild(20);
        Seconds(1);
        CheckWindow();
    }

    [Fact]
    public void SeveralTemplatesNeedAChoice()
    {
        var row = _list.GetItemPrefabs()[0];
        // The same row twice already counts as two templates, and without a chooser no row is
        // made.
        _list.SetItemPrefabs([row, row]);
        _list.Rebuild(5);
        Seconds(1);
        Assert.Empty(Living);
        Assert.Contains(Failures, f => f.Contains("[VirtualList] Must call RegGetItemPrefabIndex."));
    }
}
