/*
 * Fills one row with a player who either has sent a request, and can be accepted or ignored, or
 * can be asked. SetItemData may give the row somebody else at any time, so the clicks keep the
 * person they were meant for until AddFriendMgr answers. An answered request is reported through
 * the callback of SetAnsweredCallback, and the owner of the list can then drop the row.
 */
namespace Snoutkin.Client;

/// <summary>Somebody who asks to be a friend, or might like to be asked.</summary>
public sealed class AddFriendListItem : Component
{
    /// <summary>
    /// Start of the keys below, and by itself the key of the add button's text.
    /// </summary>
    private const string Texts = "Friend.AddFriend";

    [Child("Stripe")] private Node _bgGo = null!;
    [Child("PlayerInfo")] private PlayerInfoNode _playerInfo = null!;
    [Child("Desc")] private Text _desc = null!;
    [Child("Add")] private Button _btnAdd = null!;
    [Child("Add/Text")] private Text _btnAddText = null!;
    [Child("Accept")] private Button _btnAccept = null!;
    [Child("Ignore")] private Button _btnIgnore = null!;

    private AddFriendItemData? _itemData;
    private Action<AddFriendItemData>? _answered;

    protected override void Awake()
    {
        _btnAdd.OnClick += OnAdd;
        _btnAccept.OnClick += () => Answer(AddFriendMgr.Instance.AcceptFriendApply);
        _btnIgnore.OnClick += () => Answer(AddFriendMgr.Instance.IgnoreFriendApply);
        _playerInfo.SetAvatarClickHandle(static player => UIManager.Open(WinID.OtherUserProfilePanel, player));
    }

    /// <summary>Accepted or not, the request leaves the list.</summary>
    public void SetAnsweredCallback(Action<AddFriendItemData> callback) => _answered = callback;

    public void SetItemData(AddFriendItemData item, int index)
    {
        _itemData = item;
        // Shades every second row, beginning with the first.
        _bgGo.SetActive(index % 2 == 0);
        _playerInfo.SetPlayerData(item.PlayerData, hideIconWhenNotVip: true, nameMaxLen: 8);
        SetDescription(item);
        SetContent(item);
    }

    /// <summary>
    /// A recommended player's reason is chosen by uid: with 3 texts, uid 7 gives 7 % 3 = 1, the
    /// second text. Relations without a case here leave the text unchanged.
    /// </summary>
    private void SetDescription(AddFriendItemData item) =>
        _desc.Content = item.RlType switch
        {
            AddFriendItemData.RelationType.FriendsFriend => Language.GetText(Texts + ".Tips"),
            AddFriendItemData.RelationType.SameClan => Language.GetText(Texts + ".TipsSameClan"),
            AddFriendItemData.RelationType.Recommend => OneOf(Language.GetArray(Texts + ".TipsRecommend"), item.PlayerData.Uid),
            AddFriendItemData.RelationType.Request => Language.GetText(Texts + ".TipsAddApply"),
            _ => _desc.Content,
        };

    private void SetContent(AddFriendItemData item)
    {
        bool isRequest = item.RlType == AddFriendItemData.RelationType.Request;
        _btnAccept.Node.SetActive(isRequest);
        _btnIgnore.Node.SetActive(isRequest);
        _btnAdd.Node.SetActive(!isRequest);
        // Nobody can be asked twice, and players who find themselves cannot ask themselves.
        Utils.SetButtonLocked(_btnAdd, item.HasSendReq || item.PlayerData.Uid == Global.UserData.Uid);
        _btnAddText.Content = Language.GetText(Texts + (item.HasSendReq ? ".Requested" : ""));
    }

    /// <summary>Somebody's reason stays the same when the list is drawn again.</summary>
    private static string OneOf(string[] texts, long uid) => texts.Length == 0 ? "" : texts[uid % texts.Length];

    private void OnAdd()
    {
        if (_itemData is not { } item)
            return;
        CoroutineProxy.Start(AddFriendMgr.Instance.SendAddFriendRequest(item.PlayerData.Uid, isSent =>
        {
            // A failed attempt brings false, and the |= keeps it from clearing a mark set earlier.
            item.HasSendReq |= isSent;
            // The row may show somebody else by now.
            if (isSent && this.IsAlive() && _itemData == item)
                SetContent(item);
        }, handleResultTips: true));
    }

    /// <summary>
    /// Takes the manager's method for accepting or ignoring, as both have the same form.
    /// </summary>
    private void Answer(Func<int, Action<bool>?, System.Collections.IEnumerator> request)
    {
        if (_itemData is not { } item)
            return;
        // Kept from the moment of the click, so a callback set later does not get this answer. The
        // result is not passed on, because the manager drops the request in either case.
        var answered = _answered;
        CoroutineProxy.Start(request(item.PlayerData.Uid, _ => answered?.Invoke(item)));
    }
}
