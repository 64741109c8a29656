/*
 * Shows the talk with one friend, whose uid comes as the window's parameter. OnOpen puts it into
 * the static ChatingUid, where the message list and the foot look up whom they deal with, so it
 * must be set before the list is rebuilt. Closing or disabling the window sets it back to 0, and
 * the window closes itself when that friend is deleted.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The talk with one friend.</summary>
public sealed class UIChatPrivate : UIWin
{
    private const int NameLength = 8;

    [Child("Panel/Content/Nick")] private Text _nick = null!;
    [Child("Panel/Content/Chat")] private UIChatPrivateComponent _chat = null!;
    [Child("Panel/Content/Foot")] private UIChatFoot _chatFoot = null!;
    [Child("Panel/Content/OperationMenuView")] private FriendOperationMenu _operationMenu = null!;

    /// <summary>Whose talk is open; 0 for nobody's.</summary>
    public static int ChatingUid { get; private set; }

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.ChatAvatarClicked, OnAvatarClicked);
        this.Hear(EventNames.DelFriendEvent, uid =>
        {
            if (uid is int gone && gone == ChatingUid)
                CloseWithoutParam();
        });
    }

    protected override void OnWinDisable()
    {
        base.OnWinDisable();
        ChatingUid = 0;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _operationMenu.HideMenu();
        // Going through text accepts the uid as a number or as a string; null or anything
        // unreadable gives 0.
        _ = int.TryParse(Convert.ToString(openParams, CultureInfo.InvariantCulture), NumberStyles.Integer, CultureInfo.InvariantCulture, out int uid);
        ChatingUid = uid;
        GameFriendMgr.Instance.GetFriendData(uid, out var friend);
        _nick.Content = Utils.ShortenNick(friend.Name, NameLength);
        _chatFoot.SetChatType(MyChatMgr.RoomType.Private);
        _chat.SetChatTypeAndRebuildContent(MyChatMgr.RoomType.Private);
        // The tag goes before the event, because the list of talks hears it and redraws its red
        // marks from the records.
        MyChatMgr.Instance.ClearPersonalChatNewTag(uid);
        EventCenter.Invoke(EventNames.OpenPrivateChat);
    }

    protected override void OnClose()
    {
        base.OnClose();
        ChatingUid = 0;
    }

    private void OnAvatarClicked(object? argument)
    {
        if (argument is UIChatCenterUserAvatarClickedParam { baseData.Uid: not 0 } tapped)
            _operationMenu.Show(new FriendOperationMenuParam(tapped.baseData, tapped.position, OprMenuFromType.Private, tapped.content));
    }
}
