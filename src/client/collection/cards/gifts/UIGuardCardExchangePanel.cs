/*
 * Lets the player pick a friend to receive a spare copy of one card. Search decides which friends
 * are in _shown, and the virtual list fills its rows from there. A row sends the card itself and,
 * on success, raises SendGuardCardEvent, by which the panel learns that it can close.
 */
namespace Snoutkin.Client;

/// <summary>Whom to give a spare card.</summary>
public sealed class UIGuardCardExchangePanel : UIWin
{
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/Card")] private GuardCardItem _card = null!;
    [Child("Panel/Content/NotFound")] private Node _notFoundView = null!;
    [Child("Panel/Content/NotFound/Hint")] private Text _tipText = null!;
    [Child("Panel/Content/Input")] private InputField _inputText = null!;
    [Child("Panel/Content/CancelSearch")] private Button _cancelSearchBtn = null!;
    private List<GameFriendData> _friendList = [], _shown = [];
    private GuardCardCardData? cardData;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.SendGuardCardEvent, OnSent);
        _cancelSearchBtn.OnClick += () => _inputText.Content = "";
        _inputText.OnValueChanged = _ => Search();
        // Rows look up their friend by index, so _shown must be set before the list is rebuilt, as
        // Search does.
        _vList.OnRequestItem = item => item.gameObject.Get<GuardCardExchangeItem>()!.SetData(_shown[item.Index], cardData!);
    }

    /// <summary>The answer for another card may come late.</summary>
    private void OnSent(object? card)
    {
        // Compares references: a row raises the event with the very object it got from this panel,
        // so only the card now shown closes it.
        if (card == cardData)
            CloseWithoutParam();
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        cardData = openParams as GuardCardCardData;
        if (cardData == null)
        {
            CloseWithoutParam();
            return;
        }
        _card.SetItem(cardData, GuardCardCardData.CardStatus.Own);
        _friendList = GameFriendMgr.Instance.GetFriendDataList().FindAll(static friend => friend.Uid != Global.UserData.Uid);
        _inputText.Content = "";
        // Called outright, because an input that was already empty may not report a change.
        Search();
    }

    private void Search()
    {
        string wanted = _inputText.Content;
        _cancelSearchBtn.Node.SetActive(wanted.Length > 0);
        _shown = wanted.Length == 0 ? _friendList : GameFriendMgr.GetFriendListByName(_friendList, wanted);
        _notFoundView.SetActive(_shown.Count == 0);
        _tipText.Content = Language.GetText(wanted.Length == 0 ? "GuardCard.Exchange.NoFriends.Tips" : "GuardCard.Exchange.Search.None.Tips");
        _vList.Rebuild(_shown.Count);
    }
}

/// <summary>A friend, and the button that sends the card.</summary>
public sealed class GuardCardExchangeItem : Component
{
    [Child("Name")] private Text _nameText = null!;
    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Send")] private Button _sendBtn = null!;
    private GameFriendData _friendData = null!;
    private GuardCardCardData _cardData = null!;

    protected override void Awake() => _sendBtn.OnClick += OnSend;

    public void SetData(GameFriendData friend, GuardCardCardData card)
    {
        (_friendData, _cardData) = (friend, card);
        _nameText.Content = friend.Name;
        _avatar.SetPlayerData(friend);
    }

    private void OnSend()
    {
        // Off until the answer comes, so that a second tap can't send another copy.
        _sendBtn.Interactable = false;
        // Kept in a local, because the row may be given other data before the answer arrives.
        var card = _cardData;
        GuardCardMgr.Instance.SendCard(card.Id, _friendData.Uid, isSent =>
        {
            // The row can be gone by the time of the answer; the copy must still be taken off
            // below.
            if (_sendBtn.IsAlive())
                _sendBtn.Interactable = true;
            if (!isSent)
                return;
            TopTip.Show(Language.GetText("GuardCard.Exchange.Send.Success"));
            // The count goes down before the event, so listeners already find the new number.
            card.RefreshNum(-1, 0);
            EventCenter.Invoke(EventNames.SendGuardCardEvent, card);
        });
    }
}
