/*
 * Shows friends in a scrolling list with search, a share button and an optional last row for
 * inviting. FriendsListWrapper sits in a window, loads the shared FriendsList on first use and
 * keeps calls made earlier until it is there. FriendsList copies the friends it is given, and
 * RebuildForWholeList chooses from them what _shown holds; the virtual list then asks for rows by
 * index into _shown. FriendsListItem fills a friend's row, and FriendsListInviteItem starts the
 * invitation.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A place for a list of friends. The window brings its own row; the rest is the same everywhere.</summary>
public sealed class FriendsListWrapper : Component
{
    private const string Path = "Assets/Common/FriendsList";

    [Child("Friend")] private Template itemPrefab = null!;
    private readonly List<Action<FriendsList>> _waiting = [];
    private FriendsList? _friendsList;
    private bool _showInvite;

    /// <param name="callback">Runs once the list holds them.</param>
    public void SetData<T>(List<T> dataList, bool showInvite, Action? callback) where T : GameFriendData
    {
        // Set before WithList, which may start the load that passes it to Initialize.
        _showInvite = showInvite;
        WithList(list =>
        {
            list.SetData(dataList);
            callback?.Invoke();
        });
    }

    public void SetShareBtnVisible(bool isVisible) => WithList(list => list.SetShareBtnVisible(isVisible));

    private void WithList(Action<FriendsList> use)
    {
        if (_friendsList != null)
        {
            use(_friendsList);
            return;
        }
        // Only the first waiting call starts the load; a second one finds two in the queue and
        // just waits.
        _waiting.Add(use);
        if (_waiting.Count == 1)
            StartRoutine(Load());
    }

    private IEnumerator Load()
    {
        var request = GameAssetsManager.LoadAsset<Template>(Path);
        yield return Wait.Until(request.IsLoadComplete);
        if (request.GetAsset(0) is not Template template)
            yield break;
        _friendsList = template.Create<FriendsList>(Node);
        // Initialize goes first: SetData rebuilds the list, which needs the prefabs and handlers.
        // _friendsList is already set, so a waiting call that comes back to the wrapper runs at
        // once and does not change _waiting during the loop.
        _friendsList.Initialize(itemPrefab, _showInvite);
        foreach (var use in _waiting)
            use(_friendsList);
        _waiting.Clear();
    }
}

/// <summary>Friends to scroll through and to look for, with a way to bring more along.</summary>
public sealed class FriendsList : Component
{
    /// <summary>
    /// Places in the array given to SetItemPrefabs; both must keep the same order.
    /// </summary>
    private const int FriendRow = 0, InviteRow = 1, ConnectRow = 2;
    private const int NameOfSVIP = 4, Name = 8;

    [Child("List")] private VirtualList virtualList = null!;
    [Child("Search")] private SearchField search = null!;
    [Child("Invite")] private Template invitePrefab = null!;
    [Child("Connect")] private Template connectPrefab = null!;
    [Child("Share")] private Button shareBtn = null!;
    [Child("NotFound")] private Node _notFound = null!;
    private readonly List<GameFriendData> _dataList = [];
    /// <summary>
    /// The same object as _dataList without a search, else the list of hits.
    /// </summary>
    private List<GameFriendData> _shown = [];
    private bool _showInvite;

    private bool IsSearching => search.Content.Length > 0;

    protected override void Awake()
    {
        _notFound.SetActive(false);
        shareBtn.OnClick += static () => PlatformSocialMgr.Instance.Share(new ShareParam(ShareType.Common, ShareOpenType.Default, ShareWay.Either));
        search.OnChanged = _ => RebuildForWholeList(resetPosition: true);
        search.OnCleared = () => RebuildForWholeList(resetPosition: true);
    }

    public void Initialize(Template itemPrefab, bool showInvite)
    {
        _showInvite = showInvite;
        virtualList.SetItemPrefabs([itemPrefab, invitePrefab, connectPrefab]);
        // Looks at _shown at each call: with five friends shown, index 5 is the extra row, which
        // is the connect row for a guest and the invite row for others.
        virtualList.GetItemPrefabIndex = index => index < _shown.Count ? FriendRow : Global.IsGuest ? ConnectRow : InviteRow;
        virtualList.OnRequestItem = OnRequestItem;
    }

    public void SetData<T>(List<T> list) where T : GameFriendData
    {
        _dataList.Clear();
        _dataList.AddRange(list);
        RebuildForWholeList(resetPosition: false);
    }

    /// <summary>Without the button the list has its place.</summary>
    public void SetShareBtnVisible(bool isVisible)
    {
        // The size below changes by a difference, so a repeated call must not get there. With a
        // height of 80, showing the button takes 80 off the list and hiding it gives them back.
        if (shareBtn.Node.ActiveSelf == isVisible)
            return;
        shareBtn.Node.SetActive(isVisible);
        virtualList.Node.SizeDelta += (0, isVisible ? -shareBtn.Node.Height : shareBtn.Node.Height);
    }

    /// <summary>All friends, or those who are looked for: whose name begins with it first.</summary>
    private void RebuildForWholeList(bool resetPosition)
    {
        if (IsSearching)
        {
            string keyword = search.Content.ToLowerIgnoreLocation();
            _shown = GameFriendMgr.GetFriendListByName(_dataList, keyword);
            _shown.Sort(new SortNick(keyword));
        }
        else
            _shown = _dataList;
        _notFound.SetActive(IsSearching && _shown.Count == 0);
        // Five friends and the invitation make six rows; during a search only the hits count.
        virtualList.Rebuild(_shown.Count + (_showInvite && !IsSearching ? 1 : 0));
        if (resetPosition)
            virtualList.scrollRect.VerticalNormalizedPosition = 1;
    }

    private void OnRequestItem(VirtualListItem item)
    {
        // The extra row past the friends needs no data.
        if (item.Index < _shown.Count)
            item.gameObject.Get<FriendsListItem>()!.SetData(_shown[item.Index], true, _shown[item.Index].IsSVIP ? NameOfSVIP : Name);
    }
}

/// <summary>A friend's row; windows add what can be done there.</summary>
public class FriendsListItem : Component
{
    private const int ClanName = 6;

    [Child("PlayerInfo")] private PlayerInfoNode nick = null!;

    protected GameFriendData? _data { get; private set; }

    public virtual void SetData(GameFriendData? data, bool hideIconWhenNotVip, int nameMaxLen)
    {
        _data = data;
        // Without data an empty player is shown, so a reused row does not keep the former one.
        nick.SetPlayerData(data ?? new PlayerBaseData(), hideIconWhenNotVip, nameMaxLen);
    }

    protected void SetUnion(Node badge, Text name, Image flag)
    {
        // False for no data as well, so _data can be used below without a check.
        bool hasClan = _data is { Uid: not 0, FamilyId: > 0 };
        badge.SetActive(hasClan);
        if (!hasClan)
            return;
        name.Content = Utils.ShortenNick(_data!.FamilyName ?? "", ClanName);
        flag.Sprite = UserInfoPanel.ClanIcon(_data.FamilyIcon);
    }
}

/// <summary>The row below the friends: there could be more.</summary>
public sealed class FriendsListInviteItem : Component
{
    [Child] private Button _button = null!;

    protected override void Awake() => _button.OnClick += static () => CoroutineProxy.Start(ShareFeature.JumpToInvite());
}
