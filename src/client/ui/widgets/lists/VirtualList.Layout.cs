/*
 * Builds and measures the content of a list that keeps only some of its rows alive. Two empty
 * elements stand for the missing rows before and behind, and a third holds the living ones.
 * Initialize sets them up, takes over the owner's layout and measures a first row. Later, each
 * row's size including its spacing is kept in _itemSizes, and ChangeSize carries a difference into
 * the element that covers the row. The scroll position is worked out from these lengths.
 */
namespace Snoutkin.Client;

// The three elements under the scroll view's content: the missing rows before, the living ones, the missing ones behind.
public sealed partial class VirtualList
{
    private sealed class Part(LayoutElement _element, Axis _axis)
    {
        private double _length;

        public LayoutElement Element => _element;

        /// <summary>Kept apart from the element: a float would drift over thousands of rows.</summary>
        public double Length
        {
            get => _length;
            set
            {
                _length = Math.Max(0, value);
                if (_axis == Axis.Vertical)
                    _element.PreferredHeight = (float)_length;
                else
                    _element.PreferredWidth = (float)_length;
            }
        }
    }

    private LineLayout? _layoutGroup;
    private Part _front = null!, _list = null!, _behind = null!;
    private Axis _axis = Axis.Vertical;
    private Rect _viewRect;
    private float _itemDefaultSize, _spacing, _paddingFront, _paddingBehind;

    private Node _view => scrollRect.Viewport ?? scrollRect.Node;
    private double ContentLength => _front.Length + _list.Length + _behind.Length + _paddingFront + _paddingBehind;
    private float ViewLength => _axis == Axis.Vertical ? _viewRect.Height : _viewRect.Width;
    /// <summary>
    /// How far the content can move: 1500 long in a view of 600 gives 900. Zero or less means that
    /// everything fits.
    /// </summary>
    private double ScrollLength => ContentLength - ViewLength;

    private void Initialize()
    {
        var content = scrollRect.Content ?? throw new InvalidOperationException($"{Node} has no content");
        _layoutGroup = (LineLayout?)content.Get<VerticalLayout>() ?? content.Get<HorizontalLayout>()
            ?? throw new InvalidOperationException($"{content} has no layout");
        // Must be known before NewPart, since each part keeps the axis it is given.
        _axis = _layoutGroup is VerticalLayout ? Axis.Vertical : Axis.Horizontal;
        bool isVertical = _axis == Axis.Vertical;
        var padding = _layoutGroup.Padding;
        (_paddingFront, _paddingBehind) = isVertical ? (padding.Top, padding.Bottom) : (padding.Left, padding.Right);
        // The outer parts pivot on the edge that faces the living rows.
        _front = NewPart("Front", content, isVertical ? (.5f, 0) : (1, .5f));
        _list = NewPart("InnerList", content, Vec2.Half);
        _behind = NewPart("Behind", content, isVertical ? (.5f, 1) : (0, .5f));
        ReadView();
        // Has to be read before TakeOverLayout, which sets the content's spacing to 0.
        _spacing = _layoutGroup.Spacing;
        TakeOverLayout(_layoutGroup);
        _itemDefaultSize = GetItemDefaultSize();
        // A single template needs no chooser; with several, the list cannot tell which one a row
        // takes.
        _initialized = GetItemPrefabIndex != null || _itemPrefabs.Length < 2;
        if (_initialized)
            return;
        Debug.LogError("[VirtualList] Must call RegGetItemPrefabIndex.");
        _error = true;
    }

    private Part NewPart(string name, Node content, Vec2 pivot)
    {
        var part = new Part(new Node(name, content) { Pivot = pivot }.Add<LayoutElement>(), _axis);
        part.Length = 0;
        return part;
    }

    /// <summary>The rows stand as the owner's layout says; that one now only puts the three elements one after the other.</summary>
    private void TakeOverLayout(LineLayout content)
    {
        LineLayout rows = _axis == Axis.Vertical ? _list.Element.Node.Add<VerticalLayout>() : _list.Element.Node.Add<HorizontalLayout>();
        (rows.Spacing, rows.Alignment, rows.ExpandWidth, rows.ExpandHeight) = (content.Spacing, content.Alignment, content.ExpandWidth, content.ExpandHeight);
        (rows.ControlWidth, rows.ControlHeight) = (_axis == Axis.Vertical && content.ControlWidth, _axis == Axis.Horizontal && content.ControlHeight);
        (content.Spacing, content.ControlWidth, content.ControlHeight) = (0, true, true);
    }

    private void ReadView()
    {
        _viewRect = _view.Rect;
        var padding = _layoutGroup!.Padding;
        foreach (var part in (ReadOnlySpan<Part>)[_front, _list, _behind])
        {
            if (_axis == Axis.Vertical)
                part.Element.PreferredWidth = _viewRect.Width - padding.Left - padding.Right;
            else
                part.Element.PreferredHeight = _viewRect.Height - padding.Top - padding.Bottom;
        }
    }

    private float GetItemDefaultSize()
    {
        if (CreatItem(0) is not { } item)
        {
            Debug.LogError("[VirtualList] GetItemDefaultSize item is null");
            return defaultSize;
        }
        Measure(item);
        item.gameObject.SetActive(false);
        // The sample row is not wasted: it waits switched off until TakeItem needs one of template
        // 0.
        _releasedItems[0].Enqueue(item);
        return item.Size;
    }

    private void Measure(VirtualListItem item)
    {
        var node = item.gameObject;
        // A row that fits itself to its text has to do so first.
        if (node.Get<SizeFitter>() != null)
            Layout.Now(node);
        bool isVertical = _axis == Axis.Vertical;
        float own = isVertical ? node.SizeDelta.Y : node.SizeDelta.X, size = own;
        // A positive preferred size wins over the node's own; otherwise the own size stays.
        if (node.Get<LayoutElement>() is { } element && (isVertical ? element.PreferredHeight : element.PreferredWidth) is > 0 and var wish)
            size = wish;
        if (size != own)
            node.SizeDelta = isVertical ? new Vec2(node.SizeDelta.X, size) : new Vec2(size, node.SizeDelta.Y);
        // With a row of 100 and a spacing of 10, the size is 110.
        item.Size = size + _spacing;
    }

    private void MeasureAgain(VirtualListItem? item)
    {
        if (item == null)
            return;
        Measure(item);
        ChangeSize(item.Index, item.Size);
    }

    /// <summary>
    /// Corrects the stored size of a row, living or not. If rows 5 to 9 are alive and row 7 grows
    /// from 110 to 140, the middle part gains 30; for row 3 the front part would. Without living
    /// rows there are no bounds to compare with, so nothing changes.
    /// </summary>
    private void ChangeSize(int index, float size)
    {
        if (index < 0 || index >= ItemCount || _itemSizes[index] == size || _items.Count == 0)
            return;
        _itemSizeChanged = true;
        var part = index < _items[0].Index ? _front : index > _items[^1].Index ? _behind : _list;
        // Needs the old size, so it must run before that is overwritten.
        part.Length += (double)size - _itemSizes[index];
        _itemSizes[index] = size;
        _previousValue = ItemChanged;
    }
}
