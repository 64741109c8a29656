/*
 * Fills one row of the friends' gift list and passes its clicks on. SetItemData puts a
 * FreeEnergyItemData into the row and picks what the action button shows; whoever uses the row
 * supplies the two callbacks, which run only on a click. The chat mark is worked out apart from
 * the rest, from the item held at that moment, whenever the row is enabled, filled or told of chat
 * events.
 */
namespace Snoutkin.Client;

/// <summary>A friend, and what there is to take or to give.</summary>
public sealed class FreeEnergyListItem : Component
{
    [Child("Stripe")] private Node _bgGo = null!;
    [Child("PlayerInfo")] private PlayerInfoNode _playerInfoNode = null!;
    [Child("Action")] private Button _sendGet = null!;
    [Child("Facebook")] private Node _friendTypeIcon = null!;
    [Child("RedMark")] private Node _redDot = null!;
    [Child("Action/Send")] private Node _sendGo = null!;
    [Child("Action/Get")] private Node _getGo = null!;
    [Child("Action/Complete")] private Node _completeGo = null!;

    private FreeEnergyItemData? _itemData;
    private Action<FreeEnergyItemData>? _callback;
    private Action<PlayerBaseData, Vec2>? _avatarClickcallback;

    protected override void Awake()
    {
        _friendTypeIcon.SetActive(false);
        _sendGet.OnClick += () =>
        {
            // A click before the row holds an item is dropped.
            if (_itemData != null)
                _callback?.Invoke(_itemData);
        };
        this.Hear(EventNames.ChatNewMsg, ShowChatMark);
        this.Hear(EventNames.OpenPrivateChat, ShowChatMark);
    }

    protected override void OnEnable() => ShowChatMark(null);

    /// <summary>The friend has written something that is not read yet.</summary>
    private void ShowChatMark(object? _) => _redDot.SetActive(_itemData != null && MyChatMgr.Instance.PersonalChatHasNewMsg(_itemData.FriendData.Uid));

    public void SetItemClickCallback(Action<FreeEnergyItemData> callback) => _callback = callback;
    public void SetAvatarClickCallback(Action<PlayerBaseData, Vec2> callback) => _avatarClickcallback = callback;

    public void SetItemData(FreeEnergyItemData item, int index)
    {
        _itemData = item;
        ShowChatMark(null);
        _bgGo.SetActive(index % 2 == 0);
        _friendTypeIcon.SetActive(item.FriendData.FriendType == GameFriendType.Fb);
        _playerInfoNode.SetPlayerData(item.FriendData, hideIconWhenNotVip: true, nameMaxLen: 8);
        // The place is worked out at the click, not here, since the row may have scrolled by then.
        _playerInfoNode.SetAvatarClickHandle(player => _avatarClickcallback?.Invoke(player, _playerInfoNode.Avatar.Node.LocalToWorld(Vec2.Zero)));
        _playerInfoNode.ShowNameAlone(item.FriendData.Uid == 0);
        _getGo.SetActive(item.IsCanGet);
        // At most one of the three is shown: taking goes before everything, and an item already
        // sent shows Complete even if IsCanSend is true.
        _completeGo.SetActive(!item.IsCanGet && item.IsAlreadySend);
        _sendGo.SetActive(!item.IsCanGet && !item.IsAlreadySend && item.IsCanSend);
    }
}
