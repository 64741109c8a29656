/*
 * Offers a friend request, a private chat or a look at the island for the player given to SetData.
 * Friends get the chat button and others the request button, never both. Each button goes through
 * Do, which runs its action and then asks for the menu to be hidden.
 */
namespace Snoutkin.Client;

/// <summary>What can be done about a player who was tapped.</summary>
public sealed class BadGuyOperationMenu : Component
{
    [Child("AddFriend")] private Button _addFriendBtn = null!;
    [Child("Chat")] private Button _chatBtn = null!;
    [Child("ViewIsland")] private Button _viewOrbelleBtn = null!;
    private PlayerBaseData? _baseData;

    protected override void Awake()
    {
        _addFriendBtn.OnClick += () => Do(player => CoroutineProxy.Start(
            AddFriendMgr.Instance.SendAddFriendRequest(player.Uid, OnFriendAsked, handleResultTips: true)));
        _chatBtn.OnClick += () => Do(static player => Open(WinID.UIChatPrivate, player.Uid));
        _viewOrbelleBtn.OnClick += () => Do(static player => Open(WinID.ViewOrbellePanel, player));
    }

    public void SetData(PlayerBaseData data)
    {
        _baseData = data;
        bool isFriend = GameFriendMgr.Instance.HasFriend(data.Uid);
        _chatBtn.Node.SetActive(isFriend);
        _addFriendBtn.Node.SetActive(!isFriend);
    }

    /// <summary>
    /// The hide event goes out even when no player has been set. It does not wait for the action's
    /// outcome, which is why the routines run on CoroutineProxy and not on this menu.
    /// </summary>
    private void Do(Action<PlayerBaseData> action)
    {
        if (_baseData != null)
            action(_baseData);
        EventCenter.Invoke(EventNames.HideClanOperationMenuEvent);
    }

    private static void Open(WinID id, object param) => CoroutineProxy.Start(JumpInfoHelper.Open(id, param));

    private static void OnFriendAsked(bool isDone)
    {
        if (isDone)
            TopTip.Show(Language.GetText("Friend.AddFriend.Apply.Succ"));
    }
}
