/*
 * Loads rows for a window and shows them in a virtual list that a search can narrow. OnOpen hides
 * both the list and the hint, then LoadAfterFriends fetches the friends before the subclass runs
 * Load, so Load may rely on them. Fill keeps the full list in _dataSource, and ShowList puts the
 * visible part into _listData, from which the virtual list asks for rows by index.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A list about friends that can be searched by name.</summary>
public abstract class PetFriendListView<T> : UIWin
{
    [Child("Panel/Content/Friends")] protected Node _friendContent = null!;
    [Child("Panel/Content/Friends/Search")] protected SearchField _inputField = null!;
    [Child("Panel/Content/Friends/List")] protected VirtualList _vList = null!;
    [Child("Panel/Content/NoDataHint")] protected Node _noDataTips = null!;
    private List<T> _dataSource = [];

    /// <summary>Those that the search has left.</summary>
    protected List<T> _listData = [];

    protected abstract string NameOf(T row);
    protected abstract void ShowRow(Node row, T data, int index);

    /// <summary>Ends with a call of <see cref="Fill"/>.</summary>
    protected abstract IEnumerator Load();

    protected override void OnAwake()
    {
        base.OnAwake();
        _inputField.OnChanged = Filter;
        _inputField.OnCleared = () => ShowList(_dataSource);
        _vList.OnRequestItem = item =>
        {
            if (item.Index < _listData.Count)
                ShowRow(item.gameObject, _listData[item.Index], item.Index);
        };
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _noDataTips.SetActive(false);
        _friendContent.SetActive(false);
        GameStateUtils.ActiveLoadingUntil(LoadAfterFriends());
    }

    protected internal override void OnRenew()
    {
        // A window that already has rows keeps them; an empty one tries again.
        if (_dataSource.Count == 0)
            StartRoutine(LoadAfterFriends());
    }

    private IEnumerator LoadAfterFriends()
    {
        yield return GameFriendMgr.Instance.LoadFriendData();
        yield return Load();
    }

    protected void Fill(List<T> data)
    {
        // The answer may arrive after the window has been closed or destroyed.
        if (!this.IsAlive() || !IsOpened)
            return;
        _dataSource = data;
        _friendContent.SetActive(data.Count > 0);
        _noDataTips.SetActive(data.Count == 0);
        _inputField.Content = "";
        ShowList(data);
    }

    private void Filter(string words)
    {
        string wanted = words.Trim().ToLowerIgnoreLocation();
        // Empty text is left to OnCleared, and blanks alone show all rows. " An " becomes "an" and
        // finds "Hanna". The rows found are the same objects as in _dataSource, so changes to them
        // outlast a search.
        if (words.Length > 0)
            ShowList(wanted.Length == 0 ? _dataSource : _dataSource.FindAll(row => NameOf(row).ToLowerIgnoreLocation().Contains(wanted, StringComparison.Ordinal)));
    }

    private void ShowList(List<T> rows)
    {
        _listData = rows;
        _vList.Rebuild(rows.Count);
    }
}
