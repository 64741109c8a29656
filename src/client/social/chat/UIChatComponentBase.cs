/*
 * Keeps a virtual list of chat messages filled and scrolled to its lower end.
 * SetChatTypeAndRebuildContent empties the list and starts RebuildContent, which waits behind a
 * spinner until the subclass is ready and then builds all rows; later messages arrive as events
 * and add one row each. The list asks for template and content by index through MsgAt, so nothing
 * is stored here. Subclasses decide where messages come from, when they are ready and which new
 * ones belong here.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A list of messages that stays with the newest one.</summary>
public abstract class UIChatComponentBase : Component
{
    private const float GlideSeconds = .2f;

    [Child("Spinner")] private Node _loading = null!;
    [Child("List")] protected VirtualList _vlist = null!;

    protected MyChatMgr.RoomType _chatType;
    private Routine? _cRebuild, _cNewMsg;

    /// <summary>The list is not filled yet, and will be with everything that has come by then.</summary>
    private bool IsWaiting => _loading.ActiveSelf;

    /// <summary>The connection, or the room, is not there yet.</summary>
    protected abstract bool NeedWait4Rebuild { get; }
    protected abstract int MsgCount { get; }
    protected abstract ChatMsg MsgAt(int index);
    protected abstract bool NeedAddItem(NewMsgInfo info);

    protected override void Awake()
    {
        _vlist.RequestInterval = 0;
        _vlist.AllowReverseRequest = true;
        _vlist.GetItemPrefabIndex = index => GetItemPrefabIndex(MsgAt(index));
        _vlist.OnRequestItem = item => Fill(item.gameObject, MsgAt(item.Index));
        this.Hear(EventNames.ChatNewMsg, OnNewMsg);
        this.Hear(EventNames.ChatJoinRoomSucc, OnRoomJoined);
    }

    /// <summary>The order of the list's templates.</summary>
    private enum Row { Own = 0, Other = 1, System = 2, OwnDungeon = 3, OtherDungeon = 4 }

    /// <summary>
    /// System lines come first, then calls for dungeon help, then plain messages. An own message
    /// with a DungeonHelpExtra gives OwnDungeon, so template 3.
    /// </summary>
    private static Row KindOf(ChatMsg message) => message.isSystem ? Row.System
        : message.extralInfo is DungeonHelpExtra ? message.IsOwn ? Row.OwnDungeon : Row.OtherDungeon
        : message.IsOwn ? Row.Own : Row.Other;

    protected virtual int GetItemPrefabIndex(ChatMsg message) => (int)KindOf(message);

    /// <summary>
    /// The component fetched here must sit on the template that KindOf picks for the same message,
    /// so change both together; a row without it fails on the null.
    /// </summary>
    protected virtual void Fill(Node row, ChatMsg message)
    {
        if (message.isSystem)
        {
            row.Get<UIChatSysMsg>()!.SetMsg(message.msg);
            return;
        }
        var sender = message.IsOwn ? Global.UserData : message.SenderBaseData;
        if (message.extralInfo is DungeonHelpExtra call)
        {
            var dungeon = row.Get<UIChatDungeonMsg>()!;
            dungeon.SetUserInfo(sender);
            dungeon.SetExtraInfo(call);
            return;
        }
        var bubble = row.Get<UIChatNormalMsg>()!;
        bubble.SetUserInfo(sender);
        bubble.SetMsg(message.Words);
    }

    public void SetChatTypeAndRebuildContent(MyChatMgr.RoomType type)
    {
        _vlist.ClearList();
        // Set before the routine starts, because NeedWait4Rebuild and MsgCount may read it.
        _chatType = type;
        _cRebuild?.Stop();
        // An inactive node only gets the type and an empty list, and needs another call once it is
        // active.
        if (Node.IsActive)
            _cRebuild = StartRoutine(RebuildContent());
    }

    private IEnumerator RebuildContent()
    {
        // The spinner is also the state behind IsWaiting, so switching it changes how new messages
        // are treated.
        _loading.SetActive(true);
        yield return Wait.Until(() => !NeedWait4Rebuild);
        _loading.SetActive(false);
        _vlist.Rebuild(MsgCount);
        _vlist.ForceRebuildLayout();
        // The rows come one by one, and each of them may be taller than the list has thought.
        for (double end = GameTime.Now + GlideSeconds * 2; GameTime.Now < end;)
        {
            yield return null;
            _vlist.scrollRect.VerticalNormalizedPosition = 0;
        }
    }

    private void OnNewMsg(object? argument)
    {
        // A message that comes during the wait adds no row here, as Rebuild will count it through
        // MsgCount; adding it too would make one row too many.
        if (argument is not NewMsgInfo info || !NeedAddItem(info) || IsWaiting)
            return;
        _vlist.AddItems(1);
        // A message in the middle of a glide starts a new one from the present position, so that
        // two routines don't move the list at once.
        _cNewMsg?.Stop();
        _cNewMsg = StartRoutine(GlideToBottom());
    }

    private IEnumerator GlideToBottom()
    {
        // The list gets a frame to take in the new row before the starting position is read.
        yield return null;
        float from = _vlist.scrollRect.VerticalNormalizedPosition;
        for (float left = GlideSeconds; left > 0; left -= GameTime.Delta)
        {
            // Moves evenly towards 0, the bottom: from .5, with .1 of the .2 seconds left, the
            // position is .25.
            _vlist.scrollRect.VerticalNormalizedPosition = from * left / GlideSeconds;
            yield return null;
        }
        // The loop ends before it has set exactly 0, so that is done here, and once more a frame
        // later in case the layout has moved.
        _vlist.scrollRect.VerticalNormalizedPosition = 0;
        yield return null;
        _vlist.scrollRect.VerticalNormalizedPosition = 0;
    }

    private void OnRoomJoined(object? type)
    {
        // The server tells the room's talk anew.
        if (type is MyChatMgr.RoomType room && room == _chatType && !IsWaiting)
            SetChatTypeAndRebuildContent(room);
    }
}

/// <summary>A room's talk.</summary>
public sealed class UIChatCenterComponent : UIChatComponentBase
{
    protected override bool NeedWait4Rebuild => !MyChatMgr.IsChatLoginSucc || !MyChatMgr.Instance.IsJoinRoomSucc(_chatType);

    protected override int MsgCount => MyChatMgr.Instance.GetRoomChatCount(_chatType);
    protected override ChatMsg MsgAt(int index) => MyChatMgr.Instance.GetRoomMsg(_chatType, index);
    protected override bool NeedAddItem(NewMsgInfo info) => info.type == _chatType;
}

/// <summary>The talk with one friend.</summary>
public sealed class UIChatPrivateComponent : UIChatComponentBase
{
    /// <summary>
    /// Looked up anew on each use, because ChatingUid changes with the open window. Without a
    /// record there are 0 messages, and MsgAt gives an empty one instead of null.
    /// </summary>
    private static PersonalChatRecord? Record => MyChatMgr.Instance.GetPersonalChatByUID(UIChatPrivate.ChatingUid);

    protected override bool NeedWait4Rebuild => !MyChatMgr.IsChatLoginSucc;
    protected override int MsgCount => Record?.MsgCount ?? 0;
    protected override ChatMsg MsgAt(int index) => Record?.GetMsg(index) ?? new ChatMsg();
    protected override bool NeedAddItem(NewMsgInfo info) => info is NewPrivateMsgInfo message && message.uid == UIChatPrivate.ChatingUid;
}
