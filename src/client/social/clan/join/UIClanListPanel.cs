/*
 * Shows the clans found for a search text and loads more of them, 50 to a page, as the player
 * scrolls. Search goes back to page 0, Fetch asks for the current page, and OnClans replaces the
 * list for page 0 or extends it for later pages. OnRequestItem fills the rows and triggers the
 * next Fetch at the last loaded one. _asked lets only the answer to the newest question through.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Clans to join, page after page, with those that would suit the player in front.</summary>
public sealed class UIClanListPanel : UIWin
{
    private const int _pageCount = 50;

    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/Create")] private Button _createBtn = null!;
    [Child("Panel/Content/Create/Price/Cost")] private Text _costText = null!;
    [Child("Panel/Content/Search")] private SearchField _search = null!;
    [Child("Panel/Content/Search/InputField")] private InputFieldEx _inputFiled = null!;
    [Child("Panel/Content/SearchButton")] private Button _searchBtn = null!;
    [Child("Panel/Content/NoDataHint")] private Node _noDataView = null!;

    private List<ClanListItemData> _resultList = [];
    private int _currentPage;
    private string _searchStr = "";
    private bool _isFinish;

    /// <summary>Counts the questions: an answer to an earlier one comes too late.</summary>
    private int _asked;

    protected override void OnAwake()
    {
        _createBtn.OnClick += static () => UIManager.Open(WinID.UIClanCreatePanel);
        _searchBtn.OnClick += () => SearchIfNew(_inputFiled.Content);
        _inputFiled.OnEndEdit += Search;
        _search.OnCleared += () => SearchIfNew("");
        _vList.OnRequestItem = OnRequestItem;
        _noDataView.SetActive(false);
        ClanMgr.Instance.GetClanConfig(null);
        base.OnAwake();
        this.Hear(EventNames.ClanInfoChangeEvent, OnClanInfoChange);
    }

    private void OnClanInfoChange(object? _) => CloseWithoutParam();

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        ShowCost();
        // Reopening repeats the last search from page 0, so the list is fresh but the text is
        // kept.
        Search(_searchStr);
    }

    /// <summary>A list whose answer was lost is asked for again.</summary>
    protected internal override void OnRenew()
    {
        if (_resultList.Count == 0)
            Search(_searchStr);
    }

    private void ShowCost() => _costText.Content = ClanMgr.Instance.Config.CreateClanCost.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// The button and the cleared field come through here, so a text that OnEndEdit has just
    /// searched for is not asked for twice.
    /// </summary>
    private void SearchIfNew(string text)
    {
        if (text != _searchStr)
            Search(text);
    }

    private void Search(string text)
    {
        (_currentPage, _isFinish, _searchStr) = (0, false, text);
        Fetch();
    }

    private void Fetch()
    {
        // The number is copied for the callback: if question 4 follows question 3, the answer to 3
        // finds _asked at 4 and is dropped.
        int question = ++_asked;
        var request = ClanMgr.Instance.GetClanList(_currentPage, _pageCount, _searchStr, clans =>
        {
            if (this.IsAlive() && question == _asked)
                OnClans(clans);
        });
        UILoading.ShowLoading(this, () => request.IsDone);
    }

    private void OnClans(List<ClanListItemData> clans)
    {
        if (_currentPage > 0)
        {
            // The clans must be in _resultList before the list learns of new rows, since
            // OnRequestItem looks them up by index.
            _resultList.AddRange(clans);
            _vList.AddItems(clans.Count);
            // Only an empty page ends the loading: a page of 10 clans still leads to one more
            // request.
            _isFinish = clans.Count == 0;
            return;
        }
        _resultList = clans;
        _vList.Rebuild(clans.Count);
        _noDataView.SetActive(clans.Count == 0);
        // The configuration requested in OnAwake may have come since the window opened, so the
        // price is written again.
        ShowCost();
    }

    private void OnRequestItem(VirtualListItem item)
    {
        if (item.Index >= _resultList.Count)
            return;
        item.gameObject.Get<ClanListItem>()!.SetData(_resultList[item.Index]);
        // With 50 clans loaded, index 48 stops here (49 < 50), while index 49 goes on and asks for
        // the next page.
        if (_isFinish || item.Index + 1 < _resultList.Count)
            return;
        _currentPage++;
        Fetch();
    }
}
