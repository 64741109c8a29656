/*
 * Lists the private talks and opens the one that is tapped. Events and OnEnable only set _refresh;
 * LateUpdate then rebuilds, so several messages in one frame cost one rebuild. Rows are filled by
 * index from MyChatMgr's list through Init.
 */
namespace Snoutkin.Client;

/// <summary>All talks with friends, the latest on top.</summary>
public sealed class UIChatPrivateList : Component
{
    [Child("NoDataHint")] private Node _noMsg = null!;
    [Child("List")] private VirtualList _vlist = null!;

    private bool _refresh;

    protected override void Awake()
    {
        _vlist.OnRequestItem = static item =>
        {
            var talks = MyChatMgr.Instance.PersonalChatList;
            // There may be fewer talks than at the last rebuild; a row past the end is left as it
            // is.
            if (item.Index < talks.Count)
                item.gameObject.Get<UIChatPrivateListItem>()!.Init(talks[item.Index]);
        };
        this.Hear(EventNames.ChatNewMsg, OnChanged);
        this.Hear(EventNames.OpenPrivateChat, OnChanged);
        this.Hear(EventNames.DelFriendEvent, _ => _refresh = true);
    }

    protected override void OnEnable() => _refresh = true;

    /// <summary>
    /// Null comes from OpenPrivateChat, which carries no argument. Messages of rooms change nothing
    /// here, and the |= keeps an earlier request.
    /// </summary>
    private void OnChanged(object? argument) => _refresh |= argument is null or NewPrivateMsgInfo;

    protected override void LateUpdate()
    {
        // Before the chat login the flag stays set, so the rebuild is made up for later.
        if (!_refresh || !MyChatMgr.IsChatLoginSucc)
            return;
        _refresh = false;
        int count = MyChatMgr.Instance.PersonalChatCount;
        _noMsg.SetActive(count < 1);
        _vlist.Rebuild(count);
    }
}

/// <summary>A talk: with whom, its last words, and whether they are new.</summary>
public sealed class UIChatPrivateListItem : Component
{
    private const int NameLength = 8, TextLength = 26;

    [Child] private Button _button = null!;
    [Child("PlayerInfo")] private PlayerInfoNode _playInfo = null!;
    [Child("LastMsg")] private Text _lastMsg = null!;
    [Child("RedMark")] private Node _notice = null!;

    private PersonalChatRecord? _record;

    protected override void Awake() => _button.OnClick += () =>
    {
        // Rows are used again for other talks, so the tap reads the field that Init set last.
        if (_record != null)
            UIManager.Open(WinID.UIChatPrivate, _record.Uid);
    };

    public void Init(PersonalChatRecord record)
    {
        _record = record;
        _playInfo.SetPlayerData(record.BaseData!, hideIconWhenNotVip: true, NameLength);
        var last = record.GetMsg(record.MsgCount - 1);
        _lastMsg.Content = last.IsOwn ? "" : Utils.ShortenNick(last.Words, TextLength);
        _notice.SetActive(record.hasNew);
    }
}
