/*
 * Lays out the activity tabs and keeps the arrow at their edge in step with the scrolling.
 * PlaceTabs sizes the strip by the number of tabs and gives the pages below the height that is
 * left. BringIn and ShowMore work from the widths and positions it has set, so they have to run
 * after it. A change of the scroll position calls ShowMore again.
 */
namespace Snoutkin.Client;

// The strip of tabs: two rows that are filled column by column and move as one. Each event keeps its place while others become ready or end soon.
public sealed partial class UIActivityCenterPanel
{
    private const int Rows = 2, MostInOneRow = 5;
    private const float StripHeight = 298, ShortStrip = 192;
    private const float ColumnStep = 100.4f, RowStep = 121, FirstColumn = 57, FirstRow = 36, OneRow = -20, LargestTab = 1.1f, ScrollSeconds = .25f, Margin = 10, ArrowRoom = 26;

    [Child("Panel/Content/Tabs/List")] private ScrollView _tabButtonList = null!;
    [Child("Panel/Content/Tabs/End")] private Node _tabsEnd = null!;
    [Child("Panel/Content/Tabs/More")] private Button _moreButton = null!;
    [Child("Panel/Content/Tabs/More/Mark")] private Node _moreMark = null!;
    [Child("Panel/Content/Tabs/More/Mark/Text")] private Text _moreText = null!;

    private readonly List<UIActivityCenterTabButton> _tabs = [];

    private Node Strip => _tabButtonList.Content!;
    /// <summary>
    /// Centred tabs get a strip as wide as the view, so this is 0 and nothing can scroll. Otherwise
    /// it turns the normalized position, 0 to 1, into a distance.
    /// </summary>
    private float HiddenWidth => Strip.Width - _tabButtonList.Node.Width;

    private void AwakeStrip()
    {
        _tabButtonList.OnValueChanged = _ => ShowMore();
        _moreButton.OnClick += () => _tabButtonList.ScrollTo(1, ScrollSeconds, isVertical: false);
    }

    /// <summary>A few stand in one row, as large as it allows.</summary>
    private void PlaceTabs()
    {
        // The division rounds up: 7 tabs in 2 rows need (7 + 1) / 2 = 4 columns. Without tabs
        // there is one row and 0 columns, which is why the scale below divides by at least 1.
        int rows = _tabs.Count <= MostInOneRow ? 1 : Rows, columns = (_tabs.Count + rows - 1) / rows;
        _tabGroup.Node.Height = rows == 1 ? ShortStrip : StripHeight;
        foreach (var page in (Node[])[_detailNode, _customDetailNode, _overlayNode, _signs])
            page.Height = page.Parent!.Height - page.AnchoredPosition.Y - _tabGroup.Node.Height;
        float view = _tabButtonList.Node.Width;
        // In a view of 500, five tabs shrink to 490 / 502 = 0.98, while two could grow to 2.44 and
        // are held at 1.1.
        float scale = rows == 1 ? Math.Min(LargestTab, (view - Margin) / (ColumnStep * Math.Max(1, columns))) : 1, step = ColumnStep * scale;
        bool isCentred = step * columns + Margin <= view;
        float first = isCentred ? (view - step * (columns - 1)) / 2 : FirstColumn;
        Strip.Width = isCentred ? view : FirstColumn * 2 + step * (columns - 1);
        for (int i = 0; i < _tabs.Count; i++)
        {
            // With two rows, tab 5 lands in column 5 / 2 = 2 and row 5 % 2 = 1, at a height of 36
            // - 121 = -85.
            _tabs[i].Node.AnchoredPosition = (first + step * (i / rows), rows == 1 ? OneRow : FirstRow - RowStep * (i % rows));
            _tabs[i].Node.Scale = scale;
        }
    }

    /// <summary>A tab that was half in sight comes in whole.</summary>
    private void BringIn(int index, float seconds)
    {
        if (_tabs.ElementAtOrDefault(index) is not { } tab || HiddenWidth <= 0)
            return;
        float middle = tab.Node.AnchoredPosition.X, view = _tabButtonList.Node.Width, now = _tabButtonList.HorizontalNormalizedPosition * HiddenWidth;
        // The strip moves no further than it must. In a view of 500, a tab at 659.4 needs an
        // offset between 242.4 and 602.4, so from 0 it goes to 242.4. The view must be at least
        // 140 wide, or the bounds cross and Math.Clamp throws. For the last column the room for
        // the arrow takes the goal past 1, hence the second clamp below.
        float goal = Math.Clamp(now, middle + FirstColumn + ArrowRoom - view, middle - FirstColumn) / HiddenWidth;
        if (seconds > 0)
            _tabButtonList.ScrollTo(Math.Clamp(goal, 0, 1), seconds, isVertical: false);
        else
            _tabButtonList.HorizontalNormalizedPosition = Math.Clamp(goal, 0, 1);
    }

    /// <summary>The arrow counts what is ready beyond the edge, and goes when the end is in sight.</summary>
    private void ShowMore()
    {
        float end = _tabButtonList.HorizontalNormalizedPosition * HiddenWidth + _tabButtonList.Node.Width;
        bool hasMore = HiddenWidth > 0 && end < Strip.Width - Margin;
        // A tab counts once its middle is past the right edge, so one that is more than half in
        // sight is left out.
        int ready = hasMore ? _tabs.Count(tab => tab.IsReady && tab.Node.AnchoredPosition.X > end) : 0;
        _moreButton.Node.SetActive(hasMore);
        _tabsEnd.SetActive(hasMore);
        _moreMark.SetActive(ready > 0);
        _moreText.Content = ready.ToString(System.Globalization.CultureInfo.InvariantCulture);
    }
}
