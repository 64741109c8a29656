/*
 * Decides which row is created, reused or released as the list scrolls. Each RequestItem call adds
 * at most one row: a first one if none is alive, else a neighbour before or behind the living
 * ones. TakeItem gets the row from the queue of its template or creates it, has the owner fill it
 * and measures it. A row that comes or goes takes its length from one part to another, so the
 * content keeps its length until a measured size differs from the stored one.
 */
namespace Snoutkin.Client;

// Which row comes or goes next.
public sealed partial class VirtualList
{
    /// <summary>Brings one row nearer to the state that the position asks for.</summary>
    /// <returns>Whether a row was added.</returns>
    private bool RequestItem(float position)
    {
        if (_items.Count == 0)
            return RequestFirstItem(position);
        // Negative room means that rows are lacking. When everything fits the view, any length
        // left in an outer part asks for a row.
        double roomFront = -_front.Length, roomBehind = -_behind.Length;
        if (ScrollLength > 0)
        {
            double offset = ScrollLength * position, start = _front.Length + _paddingFront;
            // After a jump no living row touches the view, so starting anew is quicker than
            // walking there row by row.
            if (start > offset + ViewLength || start + _list.Length < offset)
            {
                ReleaseAll();
                return RequestFirstItem(position);
            }
            double margin = 2 * _itemDefaultSize;
            // Rows are kept two default sizes beyond the view. With the offset at 1000, the living
            // rows starting at 900 and a default of 110, the room is 1000 - 900 - 220 = -120, so
            // one is added in front.
            roomFront = offset - start - margin;
            roomBehind = ScrollLength - offset - _behind.Length - _paddingBehind - margin;
        }
        if (roomFront < 0 && RequestBeside(isFront: true))
        {
            // At the limit, the row at the far end makes way for the new one.
            if (_items.Count >= ItemMaxInsCount)
                ReleaseAtEnd(_items.Count - 1, _behind);
            return true;
        }
        if (roomBehind < 0 && RequestBeside(isFront: false))
        {
            if (_items.Count >= ItemMaxInsCount)
                ReleaseAtEnd(0, _front);
            return true;
        }
        return false;
    }

    private bool RequestFirstItem(float position)
    {
        if (_list.Length != 0)
            Debug.LogWarning($"[VirtualList]List is not empty:{_list.Length:F4}");
        // With no row alive, the outer parts together hold the length of all rows, however it was
        // split between them.
        double sum = _front.Length + _behind.Length;
        var (index, before) = FirstIndex(position, sum);
        if (index < 0)
        {
            (_front.Length, _behind.Length) = (before, sum - before);
            return false;
        }
        float size = _itemSizes[index];
        (_front.Length, _behind.Length) = (before, sum - before - size);
        _list.Length += size;
        if (TakeItem(index) is not { } item)
            return false;
        _items.Add(item);
        // The stored size was booked above; this adds the difference to the measured one. The row
        // must already be in _items, or ChangeSize would find no living rows and return.
        ChangeSize(index, item.Size);
        return true;
    }

    /// <summary>The row at the upper edge of the window, and the length of all before it.</summary>
    private (int Index, double Before) FirstIndex(float position, double sum)
    {
        if (position == 1 && AllowReverseRequest)
            return (ItemCount - 1, sum - _itemSizes[^1]);
        if (position == 0 || ScrollLength <= 0)
            return (0, 0);
        double offset = ScrollLength * position, before = 0;
        // Searches from the nearer end to visit fewer rows. Without padding, rows of 100 and an
        // offset of 250 give row 2 with 200 before it.
        if (position <= .5f)
        {
            for (int i = 0; i < ItemCount; i++)
            {
                if (before + _paddingFront + _itemSizes[i] >= offset)
                    return (i, before);
                before += _itemSizes[i];
            }
            return (-1, before);
        }
        before = sum;
        for (int i = ItemCount - 1; i >= 0; i--)
        {
            before -= _itemSizes[i];
            if (before <= offset)
                return (i, before);
        }
        return (-1, before);
    }

    private bool RequestBeside(bool isFront)
    {
        int index = isFront ? _items[0].Index - 1 : _items[^1].Index + 1;
        if (index < 0 || index >= ItemCount || TakeItem(index) is not { } item)
            return false;
        var from = isFront ? _front : _behind;
        _list.Length += _itemSizes[index];
        from.Length -= _itemSizes[index];
        if (isFront)
        {
            _items.Insert(0, item);
            item.gameObject.SetAsFirstSibling();
        }
        else
        {
            _items.Add(item);
            item.gameObject.SetAsLastSibling();
        }
        // Runs after the insertion, so that the difference goes to the living part and not to the
        // outer one. A row stored as 110 and measured as 150 adds 110 above and 40 here.
        ChangeSize(index, item.Size);
        return true;
    }

    private void ReleaseAtEnd(int at, Part towards)
    {
        var item = _items[at];
        _items.RemoveAt(at);
        _list.Length -= item.Size;
        towards.Length += item.Size;
        Release(item);
    }

    private void ReleaseAll()
    {
        foreach (var item in _items)
            Release(item);
        _items.Clear();
        // The split does not matter here, as RequestFirstItem divides the sum anew.
        _behind.Length += _list.Length;
        _list.Length = 0;
    }

    private void Release(VirtualListItem item)
    {
        // The owner hears of it while the row is still switched on and has its index.
        Call(OnReleaseItem, item);
        item.gameObject.SetActive(false);
        _releasedItems[item.PrefabIndex].Enqueue(item);
    }

    /// <summary>
    /// An exception in the owner's code goes to Fail, so the caller can finish its bookkeeping.
    /// </summary>
    private void Call(Action<VirtualListItem>? callback, VirtualListItem item)
    {
        try
        {
            callback?.Invoke(item);
        }
        catch (Exception e)
        {
            Fail(e);
        }
    }

    private VirtualListItem? TakeItem(int index)
    {
        int template = TemplateOf(index);
        if (!_releasedItems[template].TryDequeue(out var item) && (item = CreatItem(template)) == null)
            return null;
        item.Index = index;
        item.gameObject.Name = index.ToString(System.Globalization.CultureInfo.InvariantCulture);
        item.gameObject.SetActive(true);
        // The owner fills the row before it is measured, since its content may decide its size.
        Call(OnRequestItem, item);
        Measure(item);
        return item;
    }

    /// <summary>
    /// Falls back to template 0 without a chooser, when the chooser throws, or when its answer is
    /// out of range; the last also sets _error.
    /// </summary>
    private int TemplateOf(int index)
    {
        int template = 0;
        try
        {
            template = GetItemPrefabIndex?.Invoke(index) ?? 0;
        }
        catch (Exception e)
        {
            Fail(e);
        }
        if (template >= 0 && template < _itemPrefabs.Length)
            return template;
        Debug.LogError(StringUtils.Format("[VirtualList] ItemPrefabIndex out of range. ItemPrefabIndex: {0}, Length: {1}", template, _itemPrefabs.Length));
        _error = true;
        return 0;
    }

    private VirtualListItem? CreatItem(int template)
    {
        // The length check matters for template 0 too, when the list has no templates at all.
        if (template < _itemPrefabs.Length && _itemPrefabs[template] is { } prefab)
            return new VirtualListItem(prefab.Create(_list.Element.Node), template);
        Debug.LogWarning(StringUtils.Format("{0} CreatItem  _itemPrefabs[{1}] is null", "[VirtualList]", template));
        return null;
    }
}
