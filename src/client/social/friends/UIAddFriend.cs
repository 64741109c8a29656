/*
 * Shows the rows it is given in a virtual list, or the result of a search in their place.
 * _itemDatas holds the full list and _vListData what is on screen; setting a list makes them one
 * object, and a search answer parts them. Emptying the field leads through ShowAll back to the
 * full list. The panel lends its loading sign for the time of a search.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Looks for players by their number, and answers those who ask.</summary>
public sealed class UIAddFriend : Component
{
    [Child("Search")] private SearchField _search = null!;
    [Child("SearchButton")] private Button _searchButton = null!;
    [Child("BtnCopyUid")] private Button _copy = null!;
    [Child("BtnCopyUid/Text")] private Text _copyText = null!;
    [Child("NotFoundView")] private Node _notFoundGo = null!;
    [Child("List")] private VirtualList _vList = null!;

    private List<AddFriendItemData> _itemDatas = [], _vListData = [];
    private UIFriendPanel? _uiFriendPanel;

    protected override void Awake()
    {
        _notFoundGo.SetActive(false);
        Utils.SetButtonLocked(_searchButton, true);
        string uid = Global.UserData.Uid.ToString(CultureInfo.InvariantCulture);
        _copyText.Content = Language.GetText("Friend.AddFriend.CopyUid") + ": " + uid;
        _copy.OnClick += () => Utils.CopyStrToClipboard(uid);
        _searchButton.OnClick += OnSearch;
        _search.OnCleared = ShowAll;
        _search.OnChanged = text =>
        {
            if (text.Length > 0)
                Utils.SetButtonLocked(_searchButton, false);
        };
        _vList.GetItemPrefabIndex = static _ => 0;
        _vList.OnRequestItem = OnRequestItem;
    }

    public void SetFriendPanel(UIFriendPanel panel) => _uiFriendPanel = panel;

    public void SetAddFriendItemDataList(List<AddFriendItemData> list)
    {
        _itemDatas = list;
        Show(list);
    }

    public void ResetView() => _search.Clear();

    private void ShowAll()
    {
        _notFoundGo.SetActive(false);
        Utils.SetButtonLocked(_searchButton, true);
        // Compares references, not contents: a rebuild is needed only while a search result stands
        // in for the full list.
        if (_vListData != _itemDatas)
            Show(_itemDatas);
    }

    private void Show(List<AddFriendItemData> list)
    {
        _vListData = list;
        _vList.Rebuild(list.Count);
    }

    private void OnSearch()
    {
        // When this returns true the text was taken as a command, so the field is emptied and no
        // player is looked for.
        if (GameDebuger.ExcuteCommand(_search.Content))
        {
            _search.Content = "";
            return;
        }
        string wanted = _search.Content;
        _uiFriendPanel?.SetLoadingVisible(true);
        StartRoutine(AddFriendMgr.Instance.SearchPlayer(wanted, found =>
        {
            _uiFriendPanel?.SetLoadingVisible(false);
            // The player may look for somebody else by now, or for nobody.
            if (_search.Content != wanted)
                return;
            _notFoundGo.SetActive(found == null);
            Show(found == null ? [] : [found]);
        }));
    }

    private void OnRequestItem(VirtualListItem item)
    {
        if (item.Index >= _vListData.Count)
            return;
        var row = item.gameObject.Get<AddFriendListItem>()!;
        row.SetItemData(_vListData[item.Index], item.Index);
        row.SetAnsweredCallback(RemoveItem);
    }

    private void RemoveItem(AddFriendItemData request)
    {
        // After a search the two lists are different objects, and the request has to leave both,
        // or it would come back with ShowAll.
        _itemDatas.Remove(request);
        _vListData.Remove(request);
        // The answer can arrive when the view is gone; the lists are still corrected, but nothing
        // is drawn.
        if (this.IsAlive())
            Show(_vListData);
    }
}
