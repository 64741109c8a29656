/*
 * Shows the album as foldable sections, each with rows of three set tiles. SetData on a section
 * computes its label and row count, sizes it through Fold, then starts a routine that fills the
 * rows. Rows are created once and reused, and the section's height comes from the row count, not
 * from the rows that exist so far.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Three sets side by side.</summary>
public class GuardCardGroupListItem : Component
{
    public const int Slots = 3;

    private List<GuardCardGroupItem>? _groupItems;

    public virtual void SetData(List<GuardCardGroupData> groups)
    {
        _groupItems ??= Node.GetAllInChildren<GuardCardGroupItem>();
        for (int i = 0; i < _groupItems.Count; i++)
        {
            // A last row with fewer than three sets hides its spare tiles; they are given null,
            // which the tile ignores.
            _groupItems[i].Node.SetActive(i < groups.Count);
            _groupItems[i].SetData(groups.ElementAtOrDefault(i));
        }
    }
}

/// <summary>A section of the album that folds away.</summary>
public sealed class GuardCardCategoryListItem : Component
{
    private const float BarHeight = 56, RowHeight = 196;

    [Child("Bar")] private Button _categoryBtn = null!;
    [Child("Bar/Text")] private Text _categoryNameText = null!;
    [Child("Bar/Arrow")] private Node _arrowIcon = null!;
    [Child("Content")] private Node _content = null!;
    [Child("Row")] private Template _groupListItemPrefab = null!;
    private readonly List<GuardCardGroupListItem> _groupList = [];
    private int _rows;

    public bool IsShow { get; private set; } = true;

    protected override void Awake() => _categoryBtn.OnClick += () =>
    {
        IsShow = !IsShow;
        Fold();
    };

    public void SetData(int idx, List<GuardCardGroupData> groups)
    {
        int first = idx * GuardCardMgr.CategoryCount;
        // With a CategoryCount of 9, idx 2 would give "19~27".
        _categoryNameText.Content = StringUtils.Format("{0}~{1}", first + 1, first + GuardCardMgr.CategoryCount);
        // Rounds up: 7 sets need 3 rows, and none need 0.
        _rows = (groups.Count + GuardCardGroupListItem.Slots - 1) / GuardCardGroupListItem.Slots;
        Fold();
        StartRoutine(CreateContent(groups));
    }

    private void Fold()
    {
        _content.SetActive(IsShow);
        _arrowIcon.Rotation = IsShow ? 0 : 180;
        // Three rows open give 56 + 3 * 196 = 644; folded, only the bar's 56 remain. The list must
        // then hear of the change to place its other items.
        Node.SizeDelta = (Node.SizeDelta.X, BarHeight + (IsShow ? _rows * RowHeight : 0));
        Node.GetInParents<VirtualList>()?.NotifyItemSizeChanged(Node);
    }

    /// <summary>One row a frame.</summary>
    private IEnumerator CreateContent(List<GuardCardGroupData> groups)
    {
        for (int i = _rows; i < _groupList.Count; i++)
            _groupList[i].Node.SetActive(false);
        for (int i = 0; i < _rows; i++)
        {
            if (i == _groupList.Count)
            {
                var row = _groupListItemPrefab.Create<GuardCardGroupListItem>(_content);
                // Centres the row in its band: row 0 lies at -98, row 1 at -294.
                row.Node.AnchoredPosition = (0, -(i + .5f) * RowHeight);
                _groupList.Add(row);
            }
            _groupList[i].Node.SetActive(true);
            _groupList[i].SetData([.. groups.Skip(i * GuardCardGroupListItem.Slots).Take(GuardCardGroupListItem.Slots)]);
            yield return null;
        }
    }
}
