/*
 * Loads the player's conversations and shows them in a virtual list, one
 * SettingFeedbackHistoryItem to a row. LoadFeedbackHistory fills _itemDataList but leaves the list
 * on screen empty, so SetContent has to follow it. A tap on a row opens the detail popup and takes
 * the reply off the unread list, which other views learn through an event.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>All conversations that the player has had with the support team.</summary>
public sealed class SettingFeedbackHistoryPanel : Component
{
    [Child("List")] private VirtualList _vList = null!;

    private readonly List<FeedbackHistoryItemData> _itemDataList = [];

    public bool IsNoHistory => _itemDataList.Count == 0;

    protected override void Awake()
    {
        _vList.OnRequestItem = OnRequestItem;
        _vList.GetItemPrefabIndex = static _ => 0;
    }

    /// <summary>
    /// The index is good only while the count given to Rebuild matches _itemDataList.
    /// </summary>
    private void OnRequestItem(VirtualListItem item) => item.gameObject.Get<SettingFeedbackHistoryItem>()!.SetItemData(_itemDataList[item.Index]);

    public void SetContent() => _vList.Rebuild(_itemDataList.Count);

    /// <summary>After a failure the list keeps what it had.</summary>
    public IEnumerator LoadFeedbackHistory()
    {
        // With no rows on screen, none can ask for an entry while the data is being replaced.
        _vList.Rebuild(0);
        JArray? rows = null;
        yield return FeedbackRequests.LoadHistory(reply => rows = reply);
        // Null means failure. A reply without conversations arrives as an empty array and does
        // clear the old entries.
        if (rows == null)
            yield break;
        _itemDataList.Clear();
        _itemDataList.AddRange(rows.Select(static row => new FeedbackHistoryItemData(row)));
    }
}

/// <summary>A conversation in that list; a tap opens it.</summary>
public sealed class SettingFeedbackHistoryItem : Component
{
    [FromTemplate] private Button _button = null!;
    [Child("Title")] private Text _title = null!;
    [Child("Content")] private Text _content = null!;
    [Child("Time")] private Text _time = null!;
    [Child("RedMark")] private Node _redDotGo = null!;

    private FeedbackHistoryItemData? _itemData;

    protected override void Awake()
    {
        _button = Get<Button>()!;
        _button.OnClick += OnButtonClick;
    }

    public void SetItemData(FeedbackHistoryItemData data)
    {
        _itemData = data;
        (_title.Content, _content.Content, _time.Content) = (data.Title, data.Content, data.TimeText);
        _redDotGo.SetActive(Global.UserData.FeedbackReplyMsgIdList.Contains(data.MsgID));
    }

    private void OnButtonClick()
    {
        if (_itemData == null)
            return;
        StartRoutine(UIManager.Instance.OpenWin(WinID.FeedbackDetailPopup, null, _itemData));
        _redDotGo.SetActive(false);
        // Remove is true only if the message was still unread, so a second tap raises no event.
        if (Global.UserData.FeedbackReplyMsgIdList.Remove(_itemData.MsgID))
            EventCenter.Invoke(EventNames.UnreadFeedbackReplyChanged);
    }
}
