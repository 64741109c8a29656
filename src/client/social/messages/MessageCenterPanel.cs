/*
 * Runs the inbox window with its two tabs, messages and mails. Opening it, or renewing it, asks
 * the manager for both lists at once; each reply is stored and redraws its own tab if that is the
 * one in view. The mail mark appears on the messages tab while a mail is unread. A collected
 * message is announced by GetMsgCenterReward and then taken out of the list, which is the
 * manager's own object once the first reply is in.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What has happened to the player, and the letters of the makers.</summary>
public sealed class MessageCenterPanel : UIWin
{
    [Child("DropDownPanel")] private CommonDropDownPanel _dropdownPanel = null!;
    [Child("DropDownPanel/Panel/Content/Messages")] private VirtualList _messageVList = null!;
    [Child("DropDownPanel/Panel/Content/Mails")] private MailContent _mailContent = null!;
    [Child("DropDownPanel/Panel/Content/NoDataHint")] private Node _noDataContainer = null!;
    [Child("DropDownPanel/Panel/Content/NoDataHint/Hint")] private Text _noDataTipText = null!;
    [Child("DropDownPanel/Panel/Content/Spinner")] private Node _loading = null!;
    [Child("DropDownPanel/Panel/Content/MailMark")] private Node _mailRedDot = null!;

    private List<JToken> _messageList = [];
    private List<GameMailMsg> _mailList = [];
    private readonly int _curSelectedIdx;

    /// <summary>
    /// Tab 0 holds the messages; any other index is treated as the mails.
    /// </summary>
    private bool IsOnMessages => _dropdownPanel.tabGroup.SelectedIndex == 0;

    protected override void OnAwake()
    {
        _dropdownPanel.onCloseCallback += CloseWithoutParam;
        _dropdownPanel.tabGroup.onChanged = _ => Refresh();
        // The list is handed over as a function, so a later change of _messageList is picked up
        // without filling again.
        _messageVList.Fill(() => _messageList, static (MessageItem row, JToken data) => row.SetData(MessageFactory.Create(data)));
        _loading.SetActive(false);
        _noDataContainer.SetActive(false);
        base.OnAwake();
        this.Hear(EventNames.GetMsgCenterReward, OnGetMsgCenterRewardHandler);
        this.Hear(EventNames.CloseMsgCenterPanel, OnCloseMsgCenterPanelHandler);
        this.Hear(EventNames.NewMailEvent, OnNewMailEventHandle);
        // Raised whenever a count changes or a mail is read, so the mark goes out with the last
        // unread mail.
        this.Hear(EventNames.MainMenuNewsMsgNumChange, _ => _mailRedDot.SetActive(IsOnMessages && IsMailHadUnRead()));
    }

    public override void HandlerForBackButton() => _dropdownPanel.Hide();

    protected override void OnOpen(object? openParams)
    {
        // On before anything is drawn, since RefreshMessageView holds back the "no data" hint
        // while the spinner turns.
        _loading.SetActive(true);
        Ask(openParams != null ? "1" : "click");
        _dropdownPanel.tabGroup.SelectedIndex = _curSelectedIdx;
        _dropdownPanel.Show();
        base.OnOpen(openParams);
    }

    /// <summary>
    /// Leaves the spinner alone, so the present rows stay in view until the replies come.
    /// </summary>
    protected internal override void OnRenew() => Ask("click");

    private void Ask(string way)
    {
        MessageCenterMgr.Instance.GetMessageCenterData(way, OnGetMessageCenterDataHandler);
        StartRoutine(MessageCenterMgr.Instance.RequestMailList(OnGetMailListHandler));
    }

    private void OnGetMessageCenterDataHandler(List<JToken> list)
    {
        // The reply may come after the window is gone or hidden; its messages must not be marked
        // as seen then.
        if (!this.IsAlive() || !Node.IsActive)
            return;
        // Must precede the refresh, or an empty list would show no hint.
        _loading.SetActive(false);
        _messageList = list;
        MessageCenterMgr.Instance.MarkAsSeen();
        if (IsOnMessages)
            RefreshMessageView();
    }

    private void OnGetMailListHandler(List<GameMailMsg>? list)
    {
        // After a failure the mails already shown stay.
        if (list == null)
            return;
        _mailList = list;
        if (IsOnMessages)
            _mailRedDot.SetActive(IsMailHadUnRead());
        else
            RefreshMailView();
    }

    private bool IsMailHadUnRead() => _mailList.Exists(static mail => !mail.Read);

    private void Refresh()
    {
        if (IsOnMessages)
            RefreshMessageView();
        else
            RefreshMailView();
    }

    private void RefreshMessageView()
    {
        // An empty list shows the hint only once loading is over: before the reply, zero messages
        // mean "not known yet".
        Show(isMessages: true, _messageList.Count == 0 && !_loading.ActiveSelf, "MessageCenter.Messages.NoDataTip");
        _mailRedDot.SetActive(IsMailHadUnRead());
        _messageVList.Rebuild(_messageList.Count);
    }

    private void RefreshMailView()
    {
        Show(isMessages: false, _mailList.Count == 0, "MessageCenter.Mails.NoDataTip");
        // The player is looking at the mails now, so the mark has nothing to point to.
        _mailRedDot.SetActive(false);
        _mailContent.SetData(_mailList);
    }

    private void Show(bool isMessages, bool isEmpty, string emptyKey)
    {
        _messageVList.Node.SetActive(isMessages);
        _mailContent.Node.SetActive(!isMessages);
        _noDataContainer.SetActive(isEmpty);
        _noDataTipText.Content = Language.GetText(emptyKey);
    }

    /// <summary>The list is the manager's: what is collected is gone there as well.</summary>
    private void OnGetMsgCenterRewardHandler(object? record)
    {
        if (record is not MessageData message)
            return;
        // Entries without an id are passed over. The index is -1 when the message is already gone,
        // for example after a refill, and then nothing is removed.
        int at = _messageList.FindIndex(entry => JsonUtils.GetJson(entry, "id") != null && JsonUtils.GetInt(entry, "id") == message.id);
        if (at >= 0)
            _messageList.RemoveAt(at);
        if (IsOnMessages)
            RefreshMessageView();
    }

    private void OnCloseMsgCenterPanelHandler(object? _) => _dropdownPanel.Hide();

    private void OnNewMailEventHandle(object? _) => StartRoutine(MessageCenterMgr.Instance.RequestMailList(OnGetMailListHandler));
}
