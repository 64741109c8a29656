using System.Collections;

namespace Snoutkin.Client;

/// <summary>
/// A list of any length that keeps only the rows around its window alive. It stands beside a scroll view; what is not there
/// is stood in for by two empty elements as long as the missing rows. Its row templates are the <c>Template</c> elements
/// below it, or those of <see cref="SetItemPrefabs"/>.
/// </summary>
[With(typeof(ScrollView))]
public sealed partial class VirtualList : Component
{
    // Values of _previousValue that no scroll position equals.
    public const float ItemChanged = -100;
    public const float Rebuilding = -200;

    private const float ShortestInterval = 0.02f;

    private enum Axis { Horizontal, Vertical }

    private readonly List<VirtualListItem> _items = [];
    private readonly List<float> _itemSizes = [];
    private readonly List<int> _sizeChangingItems = [];
    private Queue<VirtualListItem>[] _releasedItems = [];
    private Template?[] _itemPrefabs = [null];
    private ScrollView? _scrollRect;
    private Routine? _ticks;
    private float _previousValue = ItemChanged;
    private bool _initialized, _itemSizeChanged, _listSizeChanged, _error;

    public float RequestInterval { get; set; } = 0.05f;

    /// <summary>One more than may live. A window that shows more than 14 rows needs its rows plus 6.</summary>
    public int ItemMaxInsCount { get; set; } = 20;

    /// <summary>A list that starts at its far end starts with the last item: chats.</summary>
    public bool AllowReverseRequest { get; set; }

    /// <summary>The size of a row when the first template cannot be built.</summary>
    public float defaultSize = 20;

    public int ItemCount { get; private set; }
    public Action<VirtualListItem>? OnRequestItem { get; set; }
    public Action<VirtualListItem>? OnReleaseItem { get; set; }
    public Func<int, int>? GetItemPrefabIndex { get; set; }
    public Func<int, float>? GetItemSize { get; set; }
    public Action? OnInited { get; set; }

    public ScrollView scrollRect => _scrollRect ??= Get<ScrollView>()!;

    public Template?[] GetItemPrefabs() => _itemPrefabs;

    public void SetItemPrefabs(Template?[]? templates)
    {
        if (templates == null)
        {
            Debug.LogError("[VirtualList] ItemPrefabs cannot be null.");
            return;
        }
        _itemPrefabs = templates;
        if (!_initialized)
            _releasedItems = [.. templates.Select(_ => new Queue<VirtualListItem>())];
    }

    protected override void Awake()
    {
        if (_itemPrefabs is [null] && Node.Children.Select(c => c.Get<InnerTemplate>()?.Template).OfType<Template>().ToArray() is { Length: > 0 } own)
            _itemPrefabs = own;
        SetItemPrefabs(_itemPrefabs);
    }

    protected override void OnEnable() => _ticks = StartRoutine(Ticks());
    protected override void OnDisable() => StopRoutine(_ticks);
    protected override void OnSizeChanged() => _listSizeChanged = true;

    protected override void OnDestroy()
    {
        _items.Clear();
        _itemSizes.Clear();
        _releasedItems = [];
        (OnRequestItem, OnReleaseItem, GetItemPrefabIndex) = (null, null, null);
    }

    /// <summary>Each row shows its entry of a list, which may have become shorter meanwhile.</summary>
    public void Fill<TRow, TData>(Func<IReadOnlyList<TData>> list, Action<TRow, TData> show) where TRow : Component => OnRequestItem = item =>
    {
        if (item.Index < list().Count && item.gameObject.Get<TRow>() is { } row)
            show(row, list()[item.Index]);
    };

    /// <summary>Shows that many items anew, at the present scroll position.</summary>
    public void Rebuild(int itemCount)
    {
        ItemCount = Math.Max(0, itemCount);
        if (!_initialized)
            return;
        foreach (var item in _items)
            Release(item);
        _items.Clear();
        _itemSizes.Clear();
        for (int i = 0; i < ItemCount; i++)
            _itemSizes.Add(GetItemSize?.Invoke(i) ?? _itemDefaultSize);
        _front.Length = _list.Length = 0;
        _behind.Length = _itemSizes.Sum(static s => (double)s);
        _error = false;
        _previousValue = Rebuilding;
        OnInited?.Invoke();
    }

    /// <summary>While there are as many items as before, the rows in sight stay and only show what they have become.</summary>
    public void Refresh(int itemCount)
    {
        if (itemCount != ItemCount)
            Rebuild(itemCount);
        else
            _items.ForEach(item => OnRequestItem?.Invoke(item));
    }

    public void ClearList() => Rebuild(0);

    /// <summary>More items at the end; what is shown stays.</summary>
    public void AddItems(int count)
    {
        int added = Math.Max(0, count);
        ItemCount += added;
        if (!_initialized)
            return;
        for (int i = 0; i < added; i++)
            _itemSizes.Add(_itemDefaultSize);
        _behind.Length += added * (double)_itemDefaultSize;
        _previousValue = Rebuilding;
    }

    public void NotifyItemSizeChanged(Node itemObject) => MeasureAgain(_items.Find(i => ReferenceEquals(i.gameObject, itemObject)));
    public void NotifyItemSizeChanged(int dataIndex) => MeasureAgain(_items.Find(i => i.Index == dataIndex));

    /// <summary>While it is on, the row is measured at every tick: for rows that unfold.</summary>
    public void NotifyItemSizeChanging(int index, bool isChanging)
    {
        if (index < 0 || index >= ItemCount)
            return;
        _sizeChangingItems.Remove(index);
        if (isChanging)
            _sizeChangingItems.Add(index);
    }

    public void ForceRebuildLayout()
    {
        if (scrollRect.Content is { } content)
            Layout.Now(content);
    }

    /// <summary>Counted from the first living row.</summary>
    public VirtualListItem? GetVirtualListItemIdx(int i) => i >= 0 && i < _items.Count ? _items[i] : null;

    private IEnumerator Ticks()
    {
        var pause = Yielders.GetWaitForSeconds(Math.Max(RequestInterval, ShortestInterval));
        while (true)
        {
            try
            {
                Tick();
            }
            catch (Exception e)
            {
                Fail(e);
            }
            yield return pause;
        }
    }

    private void Fail(Exception e)
    {
        Debug.LogException(e, nameof(VirtualList));
        _error = true;
    }

    /// <summary>At most one row comes and one goes, so that a long list never holds up a frame.</summary>
    private void Tick()
    {
        if (_error)
            return;
        if (!_initialized)
        {
            if (ItemCount <= 0)
                return;
            Initialize();
            Rebuild(ItemCount);
        }
        else if (_listSizeChanged)
        {
            _listSizeChanged = false;
            ReadView();
            _previousValue = Rebuilding;
        }
        else
        {
            foreach (var item in _items)
                if (_sizeChangingItems.Contains(item.Index))
                    MeasureAgain(item);
            Follow();
        }
    }

    private void Follow()
    {
        if (ItemCount <= 0)
            return;
        float position = Position();
        if (position == _previousValue && !_itemSizeChanged)
            return;
        _itemSizeChanged = false;
        _previousValue = RequestItem(position) ? Rebuilding : position;
    }

    /// <summary>0 at the beginning of the list, 1 at its end.</summary>
    private float Position()
    {
        float position = _axis == Axis.Vertical ? 1 - scrollRect.VerticalNormalizedPosition : scrollRect.HorizontalNormalizedPosition;
        // A thousandth of a very long list is more than its window, and rows would come too late.
        double steps = 1000;
        while (ScrollLength / steps > _itemDefaultSize / 2 && steps < 1e7)
            steps *= 10;
        return (float)Math.Clamp(Math.Round(position * steps) / steps, 0, 1);
    }
}
