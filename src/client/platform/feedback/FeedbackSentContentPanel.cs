/*
 * Collects the kind of problem and the player's words, then submits them as a new conversation.
 * Awake wires the buttons, OnIssueItemClick records the chosen index, and OnBtnSentClick checks
 * text and choice before it adds the bubble and starts the request. SetContent resets the column
 * to the greeting but keeps the chosen issue and the typed words.
 */
namespace Snoutkin.Client;

/// <summary>Where a new conversation begins.</summary>
public sealed class FeedbackSentContentPanel : Component
{
    private static List<string>? s_issueArray;

    [Child("Column")] private FeedbackColumn _column = null!;
    [Child("Issue")] private Button _btnIssueSelect = null!;
    [Child("Issue/Text")] private Text _selectedIssueText = null!;
    [Child("Issues")] private PointerHandle _issuesPointer = null!;
    [Child("Issues/Panel")] private Node _issueButtons = null!;
    [Child("Input")] private InputFieldEx _inputField = null!;
    [Child("Send")] private Button _btnSent = null!;

    private int _selectedIssueIndex = -1;

    private static string Now => Clock.LocalNow.ToString(Language.DatePattern("yyyy-MM-dd HH:mm"));

    protected override void Awake()
    {
        _btnIssueSelect.OnClick += () => ShowIssues(true);
        _btnSent.OnClick += OnBtnSentClick;
        for (int i = 0; i < _issueButtons.Children.Count; i++)
        {
            // Each handler needs its own copy: a captured i would be shared, and every click would
            // report the count reached after the loop.
            int index = i;
            _issueButtons.Children[i].Get<Button>()!.OnClick += () => OnIssueItemClick(index);
        }
        ShowIssues(false);
    }

    protected override void OnEnable() => _issuesPointer.PointerEventCallback += OnPointerEvent;
    protected override void OnDisable() => _issuesPointer.PointerEventCallback -= OnPointerEvent;

    private void OnPointerEvent(PointEventData data)
    {
        if (data.EventType == PointEventType.Up)
            ShowIssues(false);
    }

    /// <summary>
    /// The issue buttons lie below the pointer node in the tree, so this one switch shows or hides
    /// both.
    /// </summary>
    private void ShowIssues(bool isShown) => _issuesPointer.Node.SetActive(isShown);

    private void OnIssueItemClick(int index)
    {
        s_issueArray ??= [.. Language.GetArray("Settings.SettingFeedback.QuestionType")];
        _selectedIssueIndex = index;
        ShowIssues(false);
        if (index < s_issueArray.Count)
            _selectedIssueText.Content = s_issueArray[index];
    }

    public void SetContent()
    {
        ShowIssues(false);
        _column.Clear();
        _column.AddSupport(FeedbackRequests.Greeting, Now);
    }

    private void OnBtnSentClick()
    {
        string text = _inputField.Content;
        // Text that was taken as a command is cleared and never reaches support.
        if (GameDebuger.ExcuteCommand(text))
        {
            _inputField.Content = "";
            return;
        }
        if (!FeedbackRequests.IsLongEnough(text))
            return;
        if (_selectedIssueIndex < 0)
        {
            TopTip.Show(Language.GetText("Settings.Feedback.SelectProblemTip"), 2);
            return;
        }
        _column.AddOwn(text, Now);
        // The send time in text form becomes the thread of the new conversation. The issue index
        // goes out as fbType, the number from which FeedbackHistoryItemData builds its title.
        StartRoutine(FeedbackRequests.Submit(text, _selectedIssueIndex, FeedbackRequests.SendTime, thanks => _column.AddSupport(thanks, Now)));
        _inputField.Content = "";
    }
}
