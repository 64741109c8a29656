/*
 * Lists friends for one of two purposes, set by the parameter the window is opened with: giving a
 * piece, or finding a tree to visit. For giving, the list comes at once from GameFriendMgr; for
 * visiting, it is requested from MagicTreeMgr. Rows don't act themselves: they send
 * MagicTreeFriendListClicked with their friend, and the window then visits or sends. The answer to
 * a send ends in OnSent, which closes the window or tells the player what went wrong.
 */
namespace Snoutkin.Client;

public sealed class MagicTreeFriendsUIParam
{
    /// <summary>The piece to give; without one the player looks for a tree to visit.</summary>
    public int? SendPropId { get; set; }
}

/// <summary>A friend with a tree, or one who gets a piece.</summary>
public sealed class MagicTreeFriendsItem : Component
{
    [Child("PlayerInfo")] private PlayerInfoNode _infoNode = null!;
    [Child("Send")] private Button _sendButton = null!;
    [Child("Visit")] private Button _giftButton = null!;
    private MagicTreeFriendsData? _friendData;

    protected override void Awake()
    {
        _sendButton.OnClick += Choose;
        _giftButton.OnClick += Choose;
    }

    /// <summary>
    /// Both buttons send the same event; which action follows is decided by the window from its
    /// parameter, not by the button.
    /// </summary>
    private void Choose() => EventCenter.Invoke(EventNames.MagicTreeFriendListClicked, _friendData);

    public void SetData(MagicTreeFriendsData friend, bool isSending)
    {
        _friendData = friend;
        _infoNode.SetPlayerData(friend);
        _sendButton.Node.SetActive(isSending);
        // When visiting, a friend whose canShot is false stays in the list but has no button.
        _giftButton.Node.SetActive(!isSending && friend.canShot);
    }
}

/// <summary>Friends whose trees can be visited, or to whom a piece is given.</summary>
public sealed class MagicTreeFriendsUI : UIWin
{
    /// <summary>
    /// Answers to a send that are not left to the general error message. Zero is success and is
    /// handled before these.
    /// </summary>
    private enum SendPropErrorCode { MagicTreeDisabled = -2, MaxSendCount = -20, MaxReceiveCount = -21, GuestLimit = -102, NewFriendLimit = -10000 }

    [Child("Panel/Content/NoDataHint")] private Node _noMsgData = null!;
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/Search")] private SearchField _search = null!;
    /// <summary>
    /// The first list holds everyone, the second what is on view. A search reads the first, so a
    /// changed word can bring back friends that the word before had left out.
    /// </summary>
    private List<MagicTreeFriendsData> _dataSource = [], _listData = [];
    private MagicTreeFriendsUIParam? _param;

    protected override void OnAwake()
    {
        base.OnAwake();
        _vList.OnRequestItem = item => item.gameObject.Get<MagicTreeFriendsItem>()!.SetData(_listData[item.Index], _param != null);
        _search.OnChanged = Filter;
        _search.OnCleared = () => Show(_dataSource);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        AddListener(EventNames.MagicTreeFriendListClicked, OnFriendListClicked);
        _param = openParams as MagicTreeFriendsUIParam;
        _noMsgData.SetActive(false);
        // Both lists start empty, so that rows of an earlier opening can't show while the friends
        // are being requested.
        SetList([]);
        _search.Clear();
        if (_param != null)
            SetList(MagicTreeFriendsData.Sort(GameFriendMgr.Instance.GetFriendDataList().Select(static friend => new MagicTreeFriendsData(friend, false))));
        else
            StartRoutine(MagicTreeMgr.Instance.RequestFriendData(friends => SetList(friends ?? [])));
        if (_param != null)
            _noMsgData.SetActive(_dataSource.Count == 0);
    }

    /// <summary>
    /// Replaces the whole list and the view, while Show changes the view alone and is what a search
    /// uses.
    /// </summary>
    private void SetList(List<MagicTreeFriendsData> friends)
    {
        Show(_dataSource = friends);
        _noMsgData.SetActive(friends.Count == 0);
    }

    private void Show(List<MagicTreeFriendsData> friends)
    {
        // Must be set before Rebuild, because rows fetch their friend from this list by index and
        // the count has to match it.
        _listData = friends;
        _vList.Rebuild(friends.Count);
    }

    private void Filter(string words)
    {
        // Empty words change nothing here; bringing everyone back is left to OnCleared.
        if (words.Length > 0)
            Show(GameFriendMgr.GetFriendListByName(_dataSource, words));
    }

    private void OnFriendListClicked(object? arg)
    {
        if (arg is not MagicTreeFriendsData friend)
            return;
        // Without a piece the tap is a visit. It runs on CoroutineProxy and not on this window,
        // which closes right away. With a piece, a friend who plays as a guest needs a
        // confirmation first, and others are sent to directly.
        if (_param?.SendPropId is not { } piece)
        {
            CoroutineProxy.Start(MagicTreeMgr.Instance.EnterFriendMagicTree(friend));
            CloseWithoutParam();
        }
        else if (friend.PlatformType == ThirdPlatformType.Guest)
            UICommonDialogSnout.Show(new UICommonDialogSnoutParam(Language.GetText("Common.SendProp.WarmTip"), callback: () => Send(friend.Uid, piece)));
        else
            Send(friend.Uid, piece);
    }

    private void Send(int uid, int piece) => MagicTreeMgr.Instance.RequestSendProp(uid, piece, code => OnSent(code, piece));

    private void OnSent(int code, int piece)
    {
        if (code == 0)
        {
            // The event goes out even if the player has closed the window while waiting; only the
            // closing depends on the window still being open.
            EventCenter.Invoke(EventNames.MagicTreeSendPropSuccese, piece);
            if (this.IsAlive() && IsOpened)
                CloseWithoutParam();
            return;
        }
        // An undeclared number survives the cast and ends in the default case. GuestLimit lands
        // there too and is told apart below: -102 leads to the login guide, or to nothing under
        // IsAppStoreVerify, while an undeclared -5 goes to the general error message.
        string? text = (SendPropErrorCode)code switch
        {
            SendPropErrorCode.MagicTreeDisabled => "MagicTree.Disabled",
            SendPropErrorCode.MaxSendCount => "MagicTree.Send.OverLimit",
            SendPropErrorCode.MaxReceiveCount => "MagicTree.Receive.OverLimit",
            SendPropErrorCode.NewFriendLimit => "MagicTree.NewFriendLimit",
            _ => null,
        };
        if (text != null)
            TopTip.Show(Language.GetText(text));
        else if ((SendPropErrorCode)code != SendPropErrorCode.GuestLimit)
            NetworkUtils.Tell(ErrorCodeHelper.GetErrorMessage(code, true) ?? "");
        else if (!Global.IsAppStoreVerify)
            CoroutineProxy.Start(UIGuideFacebookLogin.Show(new UIGuideFacebookLogin.OpenParam(LoginType.Guest, false, "12", "2", "1"), null));
    }
}
