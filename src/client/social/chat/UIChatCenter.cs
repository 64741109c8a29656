/*
 * Switches one window between the world's chat and the list of private talks. A change of tab
 * leads to SetChatType, which shows one of the two, tells the foot the room type and rebuilds the
 * world's chat. OnOpen brings the window back to the first tab, while chat events update the mark
 * for new private messages and open the menu for a tapped portrait.
 */
namespace Snoutkin.Client;

/// <summary>The talk of the world, and the way to the talks with friends.</summary>
public sealed class UIChatCenter : UIWin
{
    private const int PrivateTab = 1;

    [Child("Panel/Content/Tabs")] private TabGroup _tabGroup = null!;
    [Child("Panel/Content/PrivateMark")] private Node _privateMark = null!;
    [Child("Panel/Content/World")] private UIChatCenterComponent _chat = null!;
    [Child("Panel/Content/Foot")] private UIChatFoot _chatFoot = null!;
    [Child("Panel/Content/Private")] private UIChatPrivateList _chatPrivateList = null!;
    [Child("Panel/Content/OperationMenuView")] private FriendOperationMenu _operationMenu = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.ChatAvatarClicked, OnAvatarClicked);
        this.Hear(EventNames.ChatNewMsg, OnNewMsg);
        _tabGroup.onChanged = index => SetChatType(index == PrivateTab ? MyChatMgr.RoomType.Private : MyChatMgr.RoomType.Global);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _operationMenu.HideMenu();
        // On the first tab the type is set directly, as the index does not change; from another
        // tab it is left to onChanged.
        if (_tabGroup.SelectedIndex == 0)
            SetChatType(MyChatMgr.RoomType.Global);
        else
            _tabGroup.SelectedIndex = 0;
    }

    private void SetChatType(MyChatMgr.RoomType type)
    {
        bool isWorld = type == MyChatMgr.RoomType.Global;
        MyChatMgr.Instance.IsUnionChating = false;
        _chat.Node.SetActive(isWorld);
        // In the list of friends there is nobody to write to.
        _chatFoot.Node.SetActive(isWorld);
        _chatFoot.SetChatType(type);
        _chatPrivateList.Node.SetActive(!isWorld);
        // The mark is for the world tab only, since the other tab shows the talks themselves.
        _privateMark.SetActive(isWorld && MyChatMgr.Instance.HasNewChat);
        if (!isWorld)
            return;
        MyChatMgr.Instance.CleanGlobalMsgOnOpen();
        _chat.SetChatTypeAndRebuildContent(type);
    }

    private void OnNewMsg(object? argument)
    {
        if (argument is NewPrivateMsgInfo && _tabGroup.SelectedIndex == 0)
            _privateMark.SetActive(MyChatMgr.Instance.HasNewChat);
    }

    private void OnAvatarClicked(object? argument)
    {
        // The window of a private talk hears the same event, so this one answers only while it is
        // on top; otherwise both menus would open.
        if (argument is UIChatCenterUserAvatarClickedParam { baseData.Uid: not 0 } tapped && UIManager.Instance.GetTopWinID() == WinID.UIChatCenter)
            _operationMenu.Show(new FriendOperationMenuParam(tapped.baseData, tapped.position, OprMenuFromType.World, tapped.content));
    }
}
