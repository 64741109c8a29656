/*
 * Switches between three pages: common questions, a new conversation and the history.
 * OnTabGroupChanged shows the page for the chosen index, and for the history starts
 * ShowFeedbackHistory, which loads first and then shows either the rows or the note that there are
 * none. _lastSelectedIndex is shared by both: it filters repeated selections and tells the waiting
 * routine whether its page is still open.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Answers to common questions, a way to ask one's own, and what was asked before.</summary>
public sealed class SettingFeedbackPopup : UIWin
{
    private const int Faq = 0, NewConversation = 1, History = 2;

    [Child("Panel/Content/Tabs")] private TabGroup _tabGroup = null!;
    [Child("Panel/Content/Faq")] private SettingFAQPanel _faqPanel = null!;
    [Child("Panel/Content/New")] private FeedbackSentContentPanel _feedbackPanel = null!;
    [Child("Panel/Content/History")] private SettingFeedbackHistoryPanel _historyPanel = null!;
    [Child("Panel/Content/Loading")] private Node _loadingGo = null!;
    [Child("Panel/Content/NoHistory")] private Node _noHistoryGo = null!;
    [Child("Panel/Content/HistoryMark")] private Node _historyRedDotGo = null!;

    /// <summary>
    /// -1 matches no page, so the first change to Faq, which is 0, is not taken for a repeat.
    /// </summary>
    private int _lastSelectedIndex = -1;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.UnreadFeedbackReplyChanged, RefreshMark);
        _tabGroup.onChanged = OnTabGroupChanged;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _tabGroup.SelectedIndex = Faq;
        _faqPanel.SetContent();
        RefreshMark(null);
    }

    /// <summary>
    /// Runs on opening and whenever a reply is marked as read, so the mark goes out with the last
    /// unread one.
    /// </summary>
    private void RefreshMark(object? _) => _historyRedDotGo.SetActive(Global.UserData.FeedbackReplyMsgIdList.Count > 0);

    private void OnTabGroupChanged(int index)
    {
        if (index == _lastSelectedIndex)
            return;
        _lastSelectedIndex = index;
        // These three start hidden on each change; ShowFeedbackHistory turns on what the history
        // page needs.
        foreach (var node in (Node[])[_noHistoryGo, _historyPanel.Node, _loadingGo])
            node.SetActive(false);
        _faqPanel.Node.SetActive(index == Faq);
        _feedbackPanel.Node.SetActive(index == NewConversation);
        if (index == NewConversation)
            _feedbackPanel.SetContent();
        if (index == History)
            StartRoutine(ShowFeedbackHistory());
    }

    private IEnumerator ShowFeedbackHistory()
    {
        _loadingGo.SetActive(true);
        _historyPanel.Node.SetActive(true);
        yield return _historyPanel.LoadFeedbackHistory();
        // The player may be reading another page by now.
        if (_lastSelectedIndex != History)
            yield break;
        _loadingGo.SetActive(false);
        _historyPanel.SetContent();
        // After a failed load the earlier entries still count, so the note appears only if there
        // are none.
        _noHistoryGo.SetActive(_historyPanel.IsNoHistory);
    }
}
