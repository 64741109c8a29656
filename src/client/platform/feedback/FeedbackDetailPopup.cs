/*
 * Shows one stored conversation and lets the player add to it. OnOpen takes the chosen
 * FeedbackHistoryItemData, empties the column and starts Load, which fetches the messages and
 * hands them to Show. OnBtnSentClick appends the player's words and submits them under the same
 * thread. The loading node doubles as a lock: while it is active, nothing can be sent.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>One conversation with the support team, to be gone on with.</summary>
public sealed class FeedbackDetailPopup : UIWin
{
    private const int Support = 1;

    /// <summary>The greeting stands before the first word.</summary>
    private const long GreetingSeconds = 50;

    [Child("Panel/Content/Column")] private FeedbackColumn _column = null!;
    [Child("Panel/Content/Input")] private InputFieldEx _inputFieldEx = null!;
    [Child("Panel/Content/Send")] private Button _btnSent = null!;
    [Child("Panel/Content/Loading")] private Node _loadingGo = null!;

    private FeedbackHistoryItemData? _itemData;

    protected override void OnAwake()
    {
        base.OnAwake();
        _btnSent.OnClick += OnBtnSentClick;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _itemData = openParams as FeedbackHistoryItemData;
        _column.Clear();
        _loadingGo.SetActive(_itemData != null);
        if (_itemData != null)
            StartRoutine(Load(_itemData));
    }

    private IEnumerator Load(FeedbackHistoryItemData item)
    {
        JArray? messages = null;
        yield return FeedbackRequests.LoadDetail(item.Thread, reply => messages = reply);
        // The window may have been opened for another conversation while the reply was under way.
        // The late reply is then dropped, and the loading node stays as the newer opening left it.
        if (item != _itemData)
            yield break;
        _loadingGo.SetActive(false);
        if (messages is { Count: > 0 })
            Show(messages);
    }

    private void Show(JArray messages)
    {
        // Load calls this only with at least one message, so messages[0] exists. A first time of
        // 1700000000 gives 1699999950 for the greeting.
        long first = JsonUtils.GetLong(messages[0], "time") - GreetingSeconds;
        string date = FeedbackHistoryItemData.ToDate(first.ToString(CultureInfo.InvariantCulture));
        _column.AddSupport(FeedbackRequests.Greeting, date);
        foreach (var message in messages)
        {
            string text = JsonUtils.GetString(message, "content");
            if (JsonUtils.GetInt(message, "type") == Support)
                _column.AddSupport(text, date);
            else
                _column.AddOwn(text, date);
        }
    }

    private void OnBtnSentClick()
    {
        // The length check stands last because it shows a tip when it fails, while the other two
        // refuse in silence.
        string text = _inputFieldEx.Content;
        // What was said before comes first.
        if (_itemData == null || _loadingGo.ActiveSelf || !FeedbackRequests.IsLongEnough(text))
            return;
        string today = Utils.GetDate(Language.DatePattern("yyyy-MM-dd"));
        _column.AddOwn(text, today);
        StartRoutine(FeedbackRequests.Submit(text, _itemData.FeedbackType, _itemData.Thread, thanks => _column.AddSupport(thanks, today)));
        _inputFieldEx.Content = "";
    }
}
