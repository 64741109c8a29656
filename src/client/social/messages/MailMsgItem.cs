/*
 * Shows one mail as a row that folds open, and sends the requests that mark it read or collect its
 * rewards. SetData fills the row and may be called again with another mail, so whether a mail is
 * open is kept by ID in the set of the MailContent above, not in the row. Replies come later,
 * through coroutines: each handler holds on to the mail it asked for, updates that, and repaints
 * only if the row is alive and still shows it.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A letter: its title, and behind a tap its words and what came with it.</summary>
public sealed class MailMsgItem : Component
{
    [Child] private Button _itemBtn = null!;
    [Child("Content")] private Node _content = null!;
    [Child("Content/RewardRow")] private RewardTipsView _rewardList = null!;
    [Child("Content/Button")] private Button _cliamBtn = null!;
    [Child("Content/Button/Text")] private Text _btnText = null!;
    [Child("Content/Text")] private Text _contentText = null!;
    [Child("UnRead")] private Node _unReadIcon = null!;
    [Child("Read")] private Node _readIcon = null!;
    [Child("Title")] private Text _titleText = null!;
    [Child("StartTime")] private Text _startTimeText = null!;
    [Child("EndTime")] private Text _endTimeText = null!;
    [FromTemplate] private readonly float _itemCloseHeight = 138;
    [FromTemplate] private readonly float _itemOpenHeight = 440;

    private GameMailMsg _data = new();

    /// <summary>
    /// Looked up through the parents at each use; a row that is not below a MailContent fails here.
    /// </summary>
    private HashSet<long> Opened => Node.GetInParents<MailContent>()!.Opened;
    private bool IsOpen => Opened.Contains(_data.ID);

    protected override void Awake()
    {
        _itemBtn.OnClick += OnItemClickHandle;
        _cliamBtn.OnClick += OnCliamHandle;
    }

    public void SetData(GameMailMsg mail)
    {
        // Must come first: TextOf, ShowReadState and IsOpen read _data, not the parameter.
        _data = mail;
        _titleText.Content = TextOf(".Title", mail.TitleParams);
        _contentText.Content = TextOf(".Content", mail.ContentParams);
        _startTimeText.Content = StringUtils.FormatLanguage("MessageCenter.Mails.StartTime", DateText(mail.StartTime));
        _endTimeText.Content = StringUtils.FormatLanguage("MessageCenter.Mails.EndTime", DateText(mail.EndTime));
        _rewardList.SetData([.. mail.Rewards.Select(static reward => new RewardItemData(reward))]);
        ShowReadState();
        OnChangeHandle();
    }

    private string TextOf(string part, IList<string> values)
    {
        string text = MessageCenterMgr.Instance.GetLanguageText(_data.LangId + part);
        // Without values the text skips string.Format, so braces in it stay as they are and cannot
        // throw.
        if (values.Count == 0)
            return text;
        try
        {
            return string.Format(CultureInfo.InvariantCulture, text, [.. values]);
        }
        catch (FormatException)
        {
            // The words are written elsewhere and may ask for more than the letter brings.
            return text;
        }
    }

    private static string DateText(long seconds) => Utils.FormatDateTime(seconds, "yyyy/MM/dd HH:mm:ss");

    private void ShowReadState()
    {
        _unReadIcon.SetActive(!_data.Read);
        _readIcon.SetActive(_data.Read);
    }

    private void InitBtnText()
    {
        // A mail without rewards has no button, whatever its AwardStatus.
        _cliamBtn.Node.SetActive(_data.Rewards.Count > 0);
        Utils.SetButtonLocked(_cliamBtn, _data.AwardStatus);
        _btnText.Content = Language.GetText(_data.AwardStatus ? "MessageCenter.Btn.Cliamed" : "MessageCenter.Btn.GetReward");
    }

    private void OnItemClickHandle()
    {
        var mail = _data;
        // Remove returns true if the mail was open, which folds it; otherwise it is added and
        // unfolds.
        if (!Opened.Remove(mail.ID))
            Opened.Add(mail.ID);
        // IsOpen is read after the toggle, so unfolding an unread mail asks, and folding does not.
        if (IsOpen && !mail.Read)
            CoroutineProxy.Start(MessageCenterMgr.Instance.RequestMailRead(mail.ID, reply =>
            {
                // A failed request gives null, which differs from the ID as well: the mail stays
                // unread and the next unfolding asks again.
                if (reply?.ID != mail.ID)
                    return;
                // Set before the event, because MessageCenterPanel answers it by looking for
                // unread mails.
                mail.Read = true;
                EventCenter.Invoke(EventNames.MainMenuNewsMsgNumChange);
                if (this.IsAlive() && _data == mail)
                    ShowReadState();
            }));
        OnChangeHandle();
        // The list has to hear of the new height after OnChangeHandle has set it.
        Node.GetInParents<VirtualList>()?.NotifyItemSizeChanged(Node);
    }

    private void OnChangeHandle()
    {
        Node.Height = IsOpen ? _itemOpenHeight : _itemCloseHeight;
        _content.SetActive(IsOpen);
        // Only what is unfolded takes its grey and its words.
        InitBtnText();
    }

    private void OnCliamHandle()
    {
        var mail = _data;
        // Locked at once, so that a second tap does not ask again while the reply is awaited.
        Utils.SetButtonLocked(_cliamBtn, true, changeColor: false);
        CoroutineProxy.Start(MessageCenterMgr.Instance.RequestMailGetReward(mail.ID, reply =>
        {
            // A null reply leaves the status as it was, and InitBtnText then unlocks the button
            // for another try.
            mail.AwardStatus |= reply != null;
            if (this.IsAlive() && _data == mail)
                InitBtnText();
        }));
    }
}
