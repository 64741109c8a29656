/*
 * Lists the album's news, newly fetched at each opening. The list has two kinds of row, one for
 * cards sent or received and one for expired wild cards, and the type of a message decides which
 * is used. Both take their time from TimeOf.
 */
namespace Snoutkin.Client;

/// <summary>Cards that came and went, and wild cards that ran out.</summary>
public sealed class UIGuardCardMessagePanel : UIWin
{
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/NoDataHint")] private Node _noDataView = null!;
    [Child("Panel/Content/NoDataHint/Hint")] private Text _noDataTipsText = null!;
    private List<GuardCardMessageItemData> _messageList = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _vList.GetItemPrefabIndex = i => _messageList[i].Type == GuardCardMessageType.MagicExpired ? 1 : 0;
        _vList.OnRequestItem = item =>
        {
            var message = _messageList[item.Index];
            // Both components are asked for, and the one that the row's prefab lacks is passed
            // over.
            item.gameObject.Get<GuardCardMessageItem>()?.SetData(message);
            item.gameObject.Get<GuardMagicCardMessageItem>()?.SetItem(message);
        };
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _noDataView.SetActive(false);
        // Emptied before asking, so that rows of an earlier opening don't show while the answer is
        // on its way.
        _vList.Rebuild(0);
        GuardCardMgr.Instance.GetGuardCardMessage(list =>
        {
            // The window may have been closed before the answer came.
            if (!this.IsAlive())
                return;
            // Set before Rebuild, because the rows and their prefab are looked up in it by index.
            _messageList = list;
            _noDataView.SetActive(list.Count == 0);
            _noDataTipsText.Content = Language.GetText(Global.IsGuest ? "GuardCard.Message.NoData.Tips1" : "GuardCard.Message.NoData.Tips2");
            _vList.Rebuild(list.Count);
        });
    }

    /// <summary>
    /// Time is an age, so it is taken from the present: at 1000000, an age of 3600 gives the moment
    /// 996400.
    /// </summary>
    public static string TimeOf(GuardCardMessageItemData message) => Utils.FormatDateTime(NewDays.LocalTimeStamp - message.Time, "yyyy-MM-dd HH:mm:ss");
}

/// <summary>A friend sent or got a card.</summary>
public sealed class GuardCardMessageItem : Component
{
    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Time")] private Text _timeText = null!;
    [Child("Name")] private Text _nameText = null!;
    [Child("Text")] private Text _descText = null!;
    [Child("Card")] private GuardCardItem _cardItem = null!;

    public void SetData(GuardCardMessageItemData message)
    {
        GameFriendMgr.Instance.GetFriendData((int)message.Fuid, out var friend);
        _avatar.SetPlayerData(friend);
        _nameText.Content = friend.Name;
        _timeText.Content = UIGuardCardMessagePanel.TimeOf(message);
        // Any type but Receive reads as sent. Without card data the name stays blank and the card
        // is hidden.
        _descText.Content = StringUtils.FormatLanguage(
            message.Type == GuardCardMessageType.Receive ? "GuardCard.Message.ReceiveCard" : "GuardCard.Message.SendCard", friend.Name, message.CardData?.Name);
        _cardItem.Node.SetActive(message.CardData != null);
        if (message.CardData != null)
            _cardItem.SetItem(message.CardData);
    }
}

/// <summary>The time of a wild card was over.</summary>
public sealed class GuardMagicCardMessageItem : Component
{
    [Child("Time")] private Text _timeText = null!;
    [Child("Icon")] private Image _iconImage = null!;

    public void SetItem(GuardCardMessageItemData message)
    {
        _timeText.Content = UIGuardCardMessagePanel.TimeOf(message);
        StartRoutine(PropertyUtils.SetPropertyIcon(_iconImage, message.PropertyType, 0));
    }
}
